/*
 * Runs the settings that open during a battle, and the buttons there for giving up or leaving. The
 * tab compares the shopping option on opening and closing, and raises one event if it differs. The
 * first page checks in OnUpdate whether surrendering is possible. Its buttons close the settings
 * and ask for confirmation, and the static callbacks then send the request with TellBattle.
 */
#include "battle/panels/settings/battle_settings.h"
#include "battle/buttons/battle_skill_position.h"
#include "battle/events/battle_ui_panel_helper.h"
#include "battle/panels/events.h"
#include "battle/panels/settings/settings_test_menu.h"
#include "battle/panels/team/battle_setting_data.h"
#include "battle/world/battle_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/panels/events.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/sound/wwise_controller.h"
#include "lobby/settings/setting_views.h"
#include "lobby/training/training_state.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_actions.h"
#include "protocol/messages/battle_results.h"

using namespace GameUI;
static void CloseSettings() { BattleUIPanelHelper::BattleUIPanel("BattleSettingPanelTab", false); }

// ---- The panel

void BattleSettingPanelTab::OnInit(UIPanel& panel) {
    BaseSettingPanelTab::OnInit(panel);
    testPanel->SetActive(false);
    testMenu->SetActive(DefineConfigMgr::SupportPM);
    // test_ stays null in this case, which is why OnStart and OnShow check it.
    if (!DefineConfigMgr::SupportPM) return;
    test_ = make<SettingsTestMenu>();
    test_->OnInit(panel);
}

void BattleSettingPanelTab::OnStart() {
    if (test_) test_->OnStart();
}

void BattleSettingPanelTab::OnShow() {
    BaseSettingPanelTab::OnShow();
    if (test_) test_->OnShow();
    shopValue_ = CurrentSetting().ShoppingOptions.Value();
    Raise(BattleEvent::Battle_BattleSettingPanelTab_OnShow);
}

void BattleSettingPanelTab::OnHide() {
    BaseSettingPanelTab::OnHide();
    Core()->UI().Hide("MessageImgPanel");   // pictures that explain a setting
    // Compares the ends: an option that was changed and changed back while the panel was open
    // raises nothing.
    if (CurrentSetting().ShoppingOptions.Value() != shopValue_)
        Raise(BattleEvent::Battle_ShoppingOptions_Change);
    Raise(BattleEvent::Battle_BattleSettingPanelTab_OnHide);
}

// ---- The first page

BattleBaseSetPanel::BattleBaseSetPanel() {
    Add<DiySkillSettingView>("DiySkillSettingView");
    Add<VibrationView<&SettingConfig::AliveVibrate>>("AliveShakeView", "AliveShakeSlider",
                                                     PrefsDefine::SettingAliveVibrate);
    Add<LivePushView>("LivePushView");
}

void BattleBaseSetPanel::OnStart() {
    BaseSetPanel::OnStart();
    const SceneType scene = Core()->SceneType();
    exitButton->SetActive(SceneHelper::IsLesson(scene));
    exitTrainingButton->SetActive(scene == SceneType::BattleHeroPractice);
    surrenderButton->SetActive(!TrainingStateHelper::IsTrainingScene(scene));
    OnTimer();
}

void BattleBaseSetPanel::OnShow() {
    BaseSetPanel::OnShow();
    BattleSettingDataMgr::Instance().SurrenderCDStartTime.AddListener(
        whileShown.bind<&BattleBaseSetPanel::OnSurrenderCD>(this));
}

void BattleBaseSetPanel::OnHide() {
    BaseSetPanel::OnHide();
    // The timer is bound to the page directly and would go on after the page is hidden, so it is
    // removed here. OnTimer then clears timer_ and puts back the plain text.
    if (timer_) Core()->Timer().RemoveTimer(timer_);
    OnTimer();
}

void BattleBaseSetPanel::OnSurrenderCD() {
    // The extra second makes the label round up and end at 1, not 0: with 4200 ms left the timer
    // gets 5200, so the text runs from 5 to 1. During the last 1000 ms OnUpdate leaves text and
    // button alone until OnTimer is called.
    const auto left = int(BattleSettingDataMgr::Instance().GetLeftTime()) + 1000;
    if (left < 1) return;
    // With two timers at once the older one would end the new countdown early, as OnTimer clears
    // timer_ whichever of them fires.
    if (timer_) Core()->Timer().RemoveTimer(timer_);
    timer_ = Core()->Timer().AddTimer(left, bind<&BattleBaseSetPanel::OnTimer>(this));
}

void BattleBaseSetPanel::OnTimer() {
    timer_ = nullptr;
    surrenderText->SetText(LocalText("Surrender"));
}

void BattleBaseSetPanel::OnUpdate() {
    // Without a countdown the button depends on the running vote alone.
    if (!timer_) return surrenderButton->SetInteractable(!BattleSettingDataMgr::Instance().IsVoting.Value());
    if (timer_->Left() < 1000) return;
    surrenderText->SetText(LocalText("Surrender.CD", timer_->Left() / 1000));
    surrenderButton->SetInteractable(false);
}

static void Surrender(bool isConfirmed) {
    if (!isConfirmed) return;
    GameMsg::MsgCapitulateAction request;
    request.ActionType = GameMsg::MsgCapitulateAction::ACTION_APPLY;
    TellBattle(request);
}

// Asks for confirmation, as a vote can't be withdrawn and computer players soon agree.
void BattleBaseSetPanel::OnClickSurrender() {
    CloseSettings();
    WwiseHelper::PostUISoundEvent("ui_common_tiny_btn");
    Window::Confirm("Battle.GiveUp", {.okCallback = Surrender});
}

static void Leave(bool isConfirmed) {
    if (!isConfirmed) return;
    GameMsg::MsgAction request;
    // A negative id would turn into a huge unsigned number, -1 into 4294967295, so 0 is sent
    // instead.
    request.IdUser = std::uint32_t(std::max(0, BattleDataManager::Instance().ActivePlayerID()));
    request.Action = GameMsg::MsgAction::actionExitIns;
    TellBattle(request);
}

void BattleBaseSetPanel::OnClickExitBattle() {
    CloseSettings();
    Window::Confirm("Game.ExitTraining", {.okCallback = Leave});
}
