#pragma once
#include "battle/events/skill_args.h"
#include "core/panels/panel.h"
#include "core/panels/panel_sections.h"
#include "core/ui/touch/ui_gesture.h"

// Where the player drops a skill that he aims and doesn't want to cast after all. He has the place near the
// buttons or far from them, as he likes.
class BattleCancelSkillPanel final : public GameUI::UIPanelEnableBase {
    GameUI::Ctl<GameUI::UIComponent> cancel{this, "Cancel"};
    GameUI::Ctl<GameUI::UIGesture> nearOne{this, "Cancel_Near"}, farOne{this, "Cancel_Far"};

    void OnEnable() override;
    void OnShow() override;
    void OnDisable() override { listening_.Clear(); }
    void OnCancelKey(bool near, bool);
    void OnSkillInput(const ActorSkillInputArgs& args);
    void OnCancel(GameUI::GestureDragIn& drag);
    Subscriptions listening_;
};

class BattleCancelSkillPanelMultiple final : public GameUI::BaseMultipleModel {
    GameUI::UIPanelEnableBase& modelA() override { return *a_; }
    GameUI::UIPanelEnableBase& modelB() override { return *b_; }
    const Ref<BattleCancelSkillPanel> a_ = make<BattleCancelSkillPanel>(),
                                      b_ = make<BattleCancelSkillPanel>();
};
