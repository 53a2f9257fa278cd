#pragma once
#include "battle/events/skill_args.h"
#include "core/panels/panel.h"
#include "core/panels/panel_sections.h"
#include "core/panels/parts/ui_transformers.h"
#include "core/ui/touch/ui_gesture.h"

namespace GameUI {
// The area where the player drops a skill to cancel it while aiming. A setting places it near the buttons or
// far from them.
class BattleCancelSkillPanel final : public UIPanelEnableBase {
    using This = BattleCancelSkillPanel;

public:
    explicit BattleCancelSkillPanel(TransformersEnum layout) : layout_(layout) {}

private:
    Ctl<UITransformers> transformers{this, "uiTransformers"};
    Ctl<UIComponent> cancel{this, "Cancel"};
    Ctl<UIGesture> nearGesture{this, "Cancel_Near"}, farGesture{this, "Cancel_Far"};

    void OnEnable() override;
    void OnShow() override;
    void OnDisable() override { listening_.Clear(); }
    void OnCancelKey(bool near);
    void OnSkillInput(const ActorSkillInputArgs& args);
    void OnClick();
    void OnCancel(GestureDragIn& drag);
    const TransformersEnum layout_;
    Subscriptions listening_;
};

class BattleCancelSkillPanelMultiple final : public BaseMultipleModel {
    UIPanelEnableBase& modelA() override { return *a_; }
    UIPanelEnableBase& modelB() override { return *b_; }
    // In layout B the shop is on the right.
    const Ref<BattleCancelSkillPanel> a_ = make<BattleCancelSkillPanel>(TransformersEnum::LayoutA),
                                      b_ = make<BattleCancelSkillPanel>(TransformersEnum::LayoutB);
};
}   // namespace GameUI
