/*
 * Places the hero's skill buttons on the panel's numbered positions and handles the two assist
 * buttons. OnInit creates a view for each position; OnShow subscribes to the shared data and
 * settings, whose changes then drive the rest. OnRefresh hands each placed button to the view at
 * its position, and that view attaches the button's root and joystick to the panel.
 */
#include "battle/buttons/skill_button_panel.h"
#include "battle/buttons/skill_button_effects.h"
#include "battle/world/battle_data_manager.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/effects/ui_effect_define.h"
#include "core/ui/ui_tools.h"

using namespace GameUI;

void UISkillButtonView::OnSetContext(SkillButtonPosModel* place) {
    SetActive(true);
    if (!mainPanel()) return;
    // buttonActor is set here: OnRefresh passes only places whose Pos() is at least 1, and Pos()
    // is 0 without an actor.
    SkillButtonModel& model = place->buttonActor->ButtonModel();
    model.SetParent(*mainPanel());
    joystickTran->AddChild(model.Joystick(), "");
}

void BattleSkillButtonPanel::OnInit(UIPanel& panel) {
    for (std::size_t place = 1; place <= positionCount; ++place) {
        buttons_.push_back(make<UISkillButtonView>());
        // Positions count from 1 and the vector from 0, so "POS1" is buttons_[0] and "POS16" is
        // buttons_[15].
        buttons_.back()->Init(panel, "POS" + std::to_string(place));
    }
}

// There may be several copies of the panel; only the visible one shows the buttons.
void BattleSkillButtonPanel::OnShow() {
    BattleSkillButtonDataMgr& data = BattleSkillButtonDataMgr::Instance();
    SettingMgr::Instance().CurrentSetting().AuxiliaryMode.AddListener(
        whileShown.bind<&BattleSkillButtonPanel::OnAuxiliaryMode>(this));
    data.assistBtnState.AddListener(whileShown.bind<&BattleSkillButtonPanel::OnAssistBtnState>(this));
    data.Refresh.AddListener(whileShown.bind<&BattleSkillButtonPanel::OnRefresh>(this));
}

void BattleSkillButtonPanel::ViewClear() {
    for (const Ref<UISkillButtonView>& view : buttons_) view->model().SetContext(nullptr);
}

// Buttons that are never needed at the same time may share a position. Only positions without a button are
// hidden: a finger may be on any other, and would be lost.
void BattleSkillButtonPanel::OnRefresh() {
    // All views let go of their places first; otherwise a button that has moved would remain at
    // its old position as well. If two places report the same position, the later one in TSN_List
    // gets it.
    ViewClear();
    for (const Ref<SkillButtonPosModel>& place : BattleSkillButtonDataMgr::Instance().TSN_List)
        if (const int position = place->Pos(); position >= 1 && position <= int(buttons_.size()))
            buttons_[position - 1]->model().SetContext(place);
    for (const Ref<UISkillButtonView>& view : buttons_)
        if (!view->model().Context()) view->SetActive(false);
}

void BattleSkillButtonPanel::OnAuxiliaryMode(AuxiliaryMode mode) {
    for (UIButton* const button : {assistHeroButton.get(), assistSoldierButton.get()})
        button->SetActive(mode == AuxiliaryMode::Switch);
}

void BattleSkillButtonPanel::OnAssistBtnState(bool usable) {
    for (UIButton* const button : {assistHeroButton.get(), assistSoldierButton.get()})
        UITools::SetRootGray(*button, !usable, usable);
}

void BattleSkillButtonPanel::Assist(UIButton& button, JoystickAttackArgs::AttackType type) {
    // Without an active hero the click has no result, not even the effect on the button.
    const Ref<DynamicCharacter> hero = BattleDataManager::Instance().ActivePlayer.Value();
    if (!hero) return;
    SkillButtonHelper::AssistButton(type, *hero);
    button.PlayUIEffect(UIEffectDefine::EFFECT_ATTACK);
}
