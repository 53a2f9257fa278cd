#pragma once
#include "battle/events/skill_args.h"
#include "core/panels/panel.h"
#include "core/panels/panel_sections.h"
#include "core/panels/parts/ui_transformers.h"
#include "core/ui/touch/ui_gesture.h"

// The area where the player drops a skill to cancel it while aiming. A setting places it near the buttons or
// far from them.
class BattleCancelSkillPanel final : public GameUI::UIPanelEnableBase {
    using This = BattleCancelSkillPanel;

public:
    explicit BattleCancelSkillPanel(GameUI::TransformersEnum layout) : layout_(layout) {}

private:
    GameUI::Ctl<GameUI::UITransformers> uiTransformers{this, "uiTransformers"};
    GameUI::Ctl<GameUI::UIComponent> cancel{this, "Cancel"};
    GameUI::Ctl<GameUI::UIGesture> nearOne{this, "Cancel_Near"}, farOne{this, "Cancel_Far"};

    void OnEnable() override;
    void OnShow() override;
    void OnDisable() override { listening_.Clear(); }
    void OnCancelKey(bool near, bool);
    void OnSkillInput(const ActorSkillInputArgs& args);
    void OnCancel(GameUI::GestureDragIn& drag);
    const GameUI::TransformersEnum layout_;
    Subscriptions listening_;
};

class BattleCancelSkillPanelMultiple final : public GameUI::BaseMultipleModel {
    GameUI::UIPanelEnableBase& modelA() override { return *a_; }
    GameUI::UIPanelEnableBase& modelB() override { return *b_; }
    // In layout B the shop is on the right.
    const Ref<BattleCancelSkillPanel> a_ = make<BattleCancelSkillPanel>(GameUI::TransformersEnum::LayoutA),
                                      b_ = make<BattleCancelSkillPanel>(GameUI::TransformersEnum::LayoutB);
};
