#pragma once
#include "battle/buttons/skill_button_manager.h"
#include "core/panels/base_model.h"
#include "core/panels/panel.h"
#include "core/ui/base_view.h"

// One kind of button, and where it stands now.
struct SkillButtonPosModel : Object {
    explicit SkillButtonPosModel(SkillType type) : type(type) {}
    const SkillType type;
    Ref<SkillButtonActor> buttonActor;   // none: the hero has no such skill
    int Pos() const { return buttonActor ? buttonActor->uiPosition() : 0; }
};

// What the business of the buttons and their panel share.
class BattleSkillButtonDataMgr : public TDataSingleton<BattleSkillButtonDataMgr> {
public:
    std::vector<Ref<SkillButtonPosModel>> TSN_List;
    TSimpleNotifier<bool> assistBtnState;   // the hero is alive
    TSimpleNotifier<bool> Refresh;          // each change of it: the buttons stand elsewhere
    void OnRefresh() { Refresh.SetValue(!Refresh.Value()); }

protected:
    void OnUnload() override {
        TSN_List.clear();
        assistBtnState.Clear();
        Refresh.Clear();
    }
};

// One of the panel's places, with the button that stands there.
class UISkillButtonView final : public GameData::BaseView<SkillButtonPosModel> {
    void OnSetContext(SkillButtonPosModel* place) override;
    void OnRemoveContext(SkillButtonPosModel*) override { SetActive(false); }
    GameUI::Ctl<GameUI::UIComponent> joystickTran{this, "ListJoystick"};   // over all buttons
};

// The panel "JoystickPanel": the buttons of the hero's skills, under the player's right thumb.
class BattleSkillButtonPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIButton> assistHeroButton{this, "AssistHero",
                                                   GameUI::click<&BattleSkillButtonPanel::OnAssistHero>},
        assistSoldierButton{this, "AssistSolider", GameUI::click<&BattleSkillButtonPanel::OnAssistSoldier>};

    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;
    void OnEnd() override { ViewClear(); }
    void OnAuxiliaryMode(AuxiliaryMode mode, AuxiliaryMode);
    void OnAssistBtnState(bool usable, bool);
    void OnRefresh();
    void ViewClear();
    void OnAssistHero(GameUI::UIButton& button) { Assist(button, JoystickAttackArgs::AssistHero); }
    void OnAssistSoldier(GameUI::UIButton& button) { Assist(button, JoystickAttackArgs::AssistSolider); }
    void Assist(GameUI::UIButton& button, JoystickAttackArgs::AttackType whom);

    static constexpr std::size_t places = 16;
    std::vector<Ref<UISkillButtonView>> dictPos_;   // by the numbers of the places, from 1 on
};
