#pragma once
#include "battle/buttons/skill_button_manager.h"
#include "core/panels/base_model.h"
#include "core/panels/panel.h"
#include "core/ui/base_view.h"

// One kind of button, and its current position.
struct SkillButtonPosModel : Object {
    explicit SkillButtonPosModel(SkillType type) : type(type) {}
    const SkillType type;
    Ref<SkillButtonActor> buttonActor;   // null if the hero has no such skill
    int Pos() const { return buttonActor ? buttonActor->uiPosition() : 0; }
};

// Data shared by BattleSkillButtonBusiness and the panel.
class BattleSkillButtonDataMgr : public TDataSingleton<BattleSkillButtonDataMgr> {
public:
    std::vector<Ref<SkillButtonPosModel>> TSN_List;
    TSimpleNotifier<bool> assistBtnState;   // true while the hero is alive
    TSimpleNotifier<bool> Refresh;          // toggled whenever buttons have moved
    void OnRefresh() { Refresh.SetValue(!Refresh.Value()); }

protected:
    void OnUnload() override {
        TSN_List.clear();
        assistBtnState.Clear();
        Refresh.Clear();
    }
};

namespace GameUI {
// One position on the panel, with its button.
class UISkillButtonView final : public GameData::BaseView<SkillButtonPosModel> {
    void OnSetContext(SkillButtonPosModel* place) override;
    Ctl<UIComponent> joystickTran{this, "ListJoystick"};   // drawn above all buttons
};

// The panel "JoystickPanel": the hero's skill buttons in the bottom right corner.
class BattleSkillButtonPanel final : public UIPanelBusinessBase {
    Ctl<UIButton> assistHeroButton{this, "AssistHero", click<&BattleSkillButtonPanel::OnAssistHero>},
        assistSoldierButton{this, "AssistSolider", click<&BattleSkillButtonPanel::OnAssistSoldier>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnEnd() override { ViewClear(); }
    void OnAuxiliaryMode(AuxiliaryMode mode);
    void OnAssistBtnState(bool usable);
    void OnRefresh();
    void ViewClear();
    void OnAssistHero(UIButton& button) { Assist(button, JoystickAttackArgs::AssistHero); }
    void OnAssistSoldier(UIButton& button) { Assist(button, JoystickAttackArgs::AssistSolider); }
    void Assist(UIButton& button, JoystickAttackArgs::AttackType type);

    static constexpr std::size_t positionCount = 16;
    std::vector<Ref<UISkillButtonView>> buttons_;   // by position, starting at 1
};
}   // namespace GameUI
