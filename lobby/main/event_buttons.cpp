/*
 * Shows and hides the buttons of the lobby's features, sets their red marks, and opens a feature
 * when its button is clicked. Subscriptions come in two groups: those in whileStarted are made
 * once in OnStart, those in whileShown each time the screen is shown. OnShow therefore also calls
 * many of the handlers directly, to catch up with the present state. OnUpdate polls the features
 * whose state has to be checked again and again. Most handlers read the managers rather than rely
 * on the event, so they can be called at any time.
 */
#include "lobby/main/event_buttons.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/lobby_timer_format.h"
#include "core/settings/setting_mgr.h"
#include "core/start/game_app.h"
#include "core/ui/ui_tools.h"
#include "lobby/activities/events.h"
#include "lobby/activities/login_activities.h"
#include "lobby/common/jumps.h"
#include "lobby/common/lobby_data.h"
#include "lobby/games/bet/bet_game.h"
#include "lobby/games/bet/events.h"
#include "lobby/games/dice_board.h"
#include "lobby/games/events.h"
#include "lobby/games/shooter.h"
#include "lobby/heropages/events.h"
#include "lobby/heropages/hero_booking.h"
#include "lobby/heropages/lobby_hero_booking_panels.h"
#include "lobby/login/events.h"
#include "lobby/lottery/lucky_dial.h"
#include "lobby/mail/questions.h"
#include "lobby/main/lobby_introduce_panel.h"
#include "lobby/shop/discounts.h"
#include "lobby/shop/events.h"
#include "lobby/signin/ad_rewards.h"
#include "lobby/signin/task_bound.h"
#include "lobby/tasks/world_task.h"
#include "lobby/teams/team_model.h"
#include "lobby/tournaments/events.h"
#include "lobby/tournaments/tournament_model.h"
#include "net/ask_lobby.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/messages/bet_game.h"
#include "protocol/messages/task_states.h"
using namespace GameUI;
static TournamentSettingMsgMgr& Tournaments() { return TournamentSettingMsgMgr::Instance(); }

void EventButtons::OnStart() {
    // Hidden before the subscriptions below are made, so that a state they deliver is not
    // overwritten.
    for (const Button* const button :
         {&newBirdSignInButton, &betGameButton, &easterEggButton, &powerfulShooterButton, &richBossButton,
          &luckyDialButton, &adRewardButton, &questionnaireButton})
        (*button)->SetActive(false);   // until their features are known to be open
    newBirdSignInRedImage->SetActive(false);
    Listen<&EventButtons::OnShowNewBirdSignInBtn>(whileStarted, LobbyEvent::SHOW_NEWBIRD_SIGNIN_BTN);
    Listen<&EventButtons::OnRefreshDiscountBtn>(whileStarted, LobbyEvent::LOBBY_REFRESH_DISCOUNT_BTN);
    Listen<&EventButtons::OnShowDiscountRedPoint>(whileStarted, LobbyEvent::LOBBY_DISCOUNT_SHOP);
    Listen<&EventButtons::RefreshBookingButton>(whileStarted, LobbyEvent::LOBBY_REFRESH_MAIN_ACTIVITY_ACTIVE);
    Follow<&EventButtons::QuestionnaireState>(whileStarted, &QuestionMgr::Instance().questionnaireBtnState);
    Follow<&EventButtons::OnPowerfulShooterBtn>(whileStarted,
                                                &LobbyPowerfulShooterDataMgr::Instance().model->ActivityBtn);
    Follow<&EventButtons::OnLuckyDialBtn>(whileStarted,
                                          &LobbyLuckyDialDataMgr::Instance().model->ActivityBtn);
    Follow<&EventButtons::OnAdRewardBtn>(whileStarted, &LobbyAdRewardDataMgr::Instance().model->ActivityBtn);
    Follow<&EventButtons::OnAdRewardRedPoint>(whileStarted,
                                              &LobbyAdRewardDataMgr::Instance().model->isRedPoint);
}

void EventButtons::OnShow() {
    namespace Event = LobbyEvent;
    Listen<&EventButtons::OnRichBoss>(whileShown, Event::LOBBY_RICHBOSS_ACTIVE);
    Listen<&EventButtons::OnRichBossTaskReset>(whileShown, Event::LOBBY_RICHBOSS_TASK_UPSERT,
                                               Event::LOBBY_RICHBOSS_TASKRESET,
                                               Event::LOBBY_RICHBOSS_DICENUM_UPDATE);
    Listen<&EventButtons::SetIntroduceState>(whileShown, Event::LOBBY_INTRODUCE_INIT);
    Listen<&EventButtons::OnIntroduceDataRefresh>(whileShown, Event::LOBBY_INTRODUCE_UPDATE);
    Listen<&EventButtons::OnBetGameActiveState>(whileShown, Event::LOBBY_BETGAME_STATE_CHANGE);
    Listen<&EventButtons::OnBetGameRedpointRefresh>(whileShown, Event::LOBBY_BETGAME_REDPOINT_REFRESH);
    Listen<&EventButtons::OnBetGameGuessingDataFull>(whileShown, Event::LOBBY_BETGAME_GUESSINGDATA_FULL);
    Listen<&EventButtons::OnTournamentDataPrepare>(whileShown,
                                                   BattleTeamEvent::LOBBYBATTLETEAM_TOURNAMENTDATA_PREPARE);
    Listen<&EventButtons::RefreshTournamentBroadCastRedPoint>(
        whileShown, BattleTeamEvent::LOBBYBATTLETEAM_TOURNAMENTBROADCASTREDPOINT);
    Listen<&EventButtons::OnShowRoomAlertMsg>(whileShown, BattleTeamEvent::LOBBYBATTLETEAM_SHOWROOMALERTMSG);

    Follow<&EventButtons::OnFirstRecharge>(whileShown, &UserInfoManager::Instance().payRewardState);
    // The activity may not exist, in which case the button stays as it was, hidden at first by
    // OnStart.
    if (const auto* const signIn =
            ActivityManager::Instance().GetActivity<NewBirdSignInActivity>(int(EActivityType::NewBirdSignIn)))
        signIn->SetNewBirdSignInBtnState();
    SetRichBossState();
    SetIntroduceState();
    TaskBindActiveDataMgr& activities = TaskBindActiveDataMgr::Instance();
    // One button serves two features. OnClickEasterEgg picks its panel by the same flag, so state,
    // red mark and panel have to be switched together.
    const bool usesEggs = DefineConfigMgr::IsOpenEasterEgg;
    Follow<&EventButtons::OnEasterEggBtnState>(whileShown, usesEggs ? activities.EasterEggActiveState()
                                                                    : activities.BestWizardActiveState());
    Follow<&EventButtons::OnShowEasterEggRedPoint>(whileShown, usesEggs ? activities.EasterEggRedPoint()
                                                                        : activities.BestWizardRedPoint());
    RefreshBookingButton();
    OnRefreshDiscountBtn();
    OnShowDiscountRedPoint();
    // Asks StateNow() when the screen is shown, while the handler of the change event reads the
    // stored ActiveState. In both cases only InProgress shows the button.
    betGameButton->SetActive(BetGameDataMgr::Instance().StateNow() == BetGameDataMgr::InProgress);
    OnBetGameRedpointRefresh();
    // Paired with EndRedPointTimeMachine in OnHide, so it runs only while the screen is shown.
    Tournaments().StartRedPointTimeMachine();
    OnTournamentDataPrepare();
    RefreshTournamentBroadCastRedPoint();
    OnShowRoomAlertMsg();
}

void EventButtons::OnHide() { Tournaments().EndRedPointTimeMachine(); }

void EventButtons::OnUpdate() {
    // The result is not used here, as the button follows questionnaireBtnState.
    QuestionMgr::Instance().GetState();
    // Compared with the button first, so SetActive is called only when the state has changed.
    if (const bool open = RichBossDataMgr::Instance().IsActiveOpen(); open != richBossButton->Active())
        richBossButton->SetActive(open);
    TaskBindActiveDataMgr::Instance().TickState();
    HeroBookingDataMgr::Instance().TickState();
    FullScaleTaskMgr::Instance().TickState();
    // Repeated each frame, so the button also follows a discount that starts or ends without an
    // event.
    OnRefreshDiscountBtn();
}

void EventButtons::OnShowNewBirdSignInBtn(int state) {
    // The values are 0, 1 and 2, and only 1 hides the button. State 2 does not light the mark by
    // itself, since that is read from the red point system.
    enum NewBirdSignInState { IsOpen, Close, RedPoint };
    newBirdSignInButton->SetActive(state != Close);
    newBirdSignInRedImage->SetActive(IsLit(RedPointType::NewBirdSignInRed));
}

void EventButtons::SetIntroduceState() {
    const GameIntroduceData& data = GameIntroduceData::Instance();
    introduceButton->SetActive(!data.AllIntroduceDatas.empty());
    // Without introductions the button is hidden, and its red mark and icon are left as they are.
    if (data.AllIntroduceDatas.empty()) return;
    OnIntroduceDataRefresh();
    // An empty address keeps the icon that the image already has.
    if (!data.IconUrl.empty()) introduceImage->SetSpriteAsync(data.IconUrl, LoadType::Http);
}

void EventButtons::OnIntroduceDataRefresh() {
    const GameIntroduceData& data = GameIntroduceData::Instance();
    // New data that still has to pop up by itself gets no mark; the mark appears once IsNeedPop is
    // false.
    introduceRedImage->SetActive(data.IsNewData && !data.IsNeedPop);
}

// One button stands for both hero booking and the full scale task, so either of them can show it
// or light its mark.
void EventButtons::RefreshBookingButton() {
    using enum PanelActiveState;
    const PanelActiveState booking = HeroBookingDataMgr::Instance().PanelState.Value(),
                           task = FullScaleTaskMgr::Instance().PanelState.Value();
    const bool hasReward = FullScaleTaskMgr::Instance().GetRewardState();
    const auto runs = [](PanelActiveState state) {
        return state == PanelActiveState::Open || state == GetReward || state == Rewardok;
    };
    // BuyOutTimes counts for the booking but not for the task. With booking at BuyOutTimes, the
    // task not running and no reward, the button shows without a mark; a reward alone is enough
    // for both.
    heroBookingButton->SetActive(runs(booking) || booking == BuyOutTimes || runs(task) || hasReward);
    heroBookingRedImage->SetActive(booking == GetReward || task == GetReward || hasReward);
}

void EventButtons::OnClickIntroduce() {
    // Tells the panel that the player opened it with the button.
    Open("LobbyIntroducePanel", {introductionOpener = IntroductionOpener::Button});
}

void EventButtons::OnClickHeroBooking() { Open("LobbyHeroBookingTabPanel", {bookingTab = "HeroTimeLimit"}); }

void EventButtons::OnBetGameActiveState() {
    betGameButton->SetActive(BetGameDataMgr::Instance().ActiveState == BetGameDataMgr::InProgress);
}

// Sends a request to the lobby and opens no panel itself.
void EventButtons::OnClickBetGame() { TellLobby(GameMsg::QueryBetGameGuessingRequest()); }

// Handles the states of whichever feature OnShow chose. A state other than these three leaves the
// button unchanged.
void EventButtons::OnEasterEggBtnState(int state) {
    using Bound = TaskBindActiveDataMgr;
    if (state == Bound::Open) easterEggButton->SetActive(true);
    if (state == Bound::Close || state == Bound::OutOfDate) easterEggButton->SetActive(false);
}

void EventButtons::OnClickEasterEgg() {
    Open(DefineConfigMgr::IsOpenEasterEgg ? "LobbyEasterEggActivePanel" : "LobbyBestWizardActivePanel");
}

void EventButtons::OnClickShooter() {
    PowerFulShooterHelper::Notification(PowerfulShooterAction::SHOW_LobbyPowerfulShooterPanel);
}

void EventButtons::OnClickLuckyDial() { LobbyLuckyDialHelper::Notification(LuckyDialAction::SHOW_PANEL); }

void EventButtons::SetRichBossState() {
    // Set before the red mark, because OnRichBossTaskReset looks at whether the button is active.
    richBossButton->SetActive(RichBossDataMgr::Instance().IsActiveOpen());
    OnRichBossTaskReset();
}

void EventButtons::OnRichBoss(bool isOpen) {
    // An opening event is not enough to show the button: SetRichBossState asks IsActiveOpen again.
    // A closing event hides it without asking.
    if (isOpen)
        SetRichBossState();
    else
        richBossButton->SetActive(false);
}

void EventButtons::OnRichBossTaskReset() {
    // The mark needs both conditions, dice that may still be got and a task that can be claimed.
    // While the button is hidden the mark is not updated, which is why SetRichBossState calls this
    // after showing it.
    if (richBossButton->Active())
        richBossRedImage->SetActive(RichBossDataMgr::Instance().MayGetDice() &&
                                    RichBossDataMgr::Instance().IsHaveTaskCanGot());
}

void EventButtons::OnRefreshDiscountBtn() {
    discountShopButton->SetActive(DiscountActivityManager::Instance().CheckActivityState());
}

void EventButtons::OnShowDiscountRedPoint() {
    discountShopRedPoint->SetActive(DiscountActivityManager::Instance().IsRedPoint());
}

void EventButtons::OnTournamentDataPrepare() { tournamentButton->SetActive(Tournaments().IsHaveActiveMsg()); }

void EventButtons::RefreshTournamentBroadCastRedPoint() {
    // Players without a battle team get no mark, whatever the tournament has to show.
    tournamentRedImage->SetActive(BattleTeamDataMgr::Instance().IsHaveBattleTeam() &&
                                  Tournaments().CanShowMainNewRedPoint());
}

void EventButtons::OnClickTournament() {
    // Only a team that has already applied goes to tournamentJump; a player without a team, or
    // with one that has not applied, sees the tournament panel. The team is checked first, so the
    // tournament is not looked up without one.
    if (BattleTeamDataMgr::Instance().IsHaveBattleTeam() && Tournaments().CurrentActiveMsg().IsHaveApplyTeam)
        UIHelper::UISkip(tournamentJump);
    else
        Open("LobbyBattleTeamTournamentShowPanel");
}

void EventButtons::OnShowRoomAlertMsg() {
    constexpr int shown = 5000;
    const TournamentSettingMsg& tournament = Tournaments().CurrentActiveMsg();
    cpAlertTag->SetActive(tournament.IsRoomOpen());
    // RoomInfo is read only after this check, so the start time is needed only for an open room.
    if (!cpAlertTag->Active()) return;
    cpAlertTagText->SetText(
        LocalText("BattleTeam_CpRoomAtlerMsg",
                  LobbyTimerFormat::StampToDateTime(tournament.RoomInfo->startTime).ToString("HH:mm")));
    // The earlier timer would hide a repeated alert too soon: if it came again after 3000, the tag
    // would vanish 2000 later instead of after the full 5000.
    Core().Timer().RemoveTimer(cpAlertMonitorTimer_);
    cpAlertMonitorTimer_ = Core().Timer().AddTimer(shown, bind<&EventButtons::HideRoomAlert>(this));
}

void EventButtons::OnClickRoomAlert() {
    // Without a timer there is no alert to close. The handle is emptied as the timer is removed,
    // so a second click ends here.
    if (!cpAlertMonitorTimer_) return;
    Core().Timer().RemoveTimer(std::exchange(cpAlertMonitorTimer_, nullptr));
    HideRoomAlert();
}

void EventButtons::OnFirstRecharge(int state) {
    // Three conditions have to hold: the feature is supported, the reward is not yet claimed, and
    // the server has not set AppStoreApprovalVersion. The mark depends on the state alone, so a
    // state above 0 sets it even if the button is hidden.
    firstRechargeButton->SetActive(DefineConfigMgr::SupportFirstRecharge &&
                                   state < FirstRechargeState::Claimed &&
                                   !SettingMgr::Instance().ServerSetting().AppStoreApprovalVersion);
    firstRechargeRedImage->SetActive(state > 0);
}

// A closed questionnaire both grays the icon and hides the button; opening it undoes both.
void EventButtons::QuestionnaireState(bool open) {
    UITools::SetGray(*questionnaireImage, !open);
    questionnaireButton->SetActive(open);
}

void EventButtons::OnClickQuestionnaire() {
    // The state is asked again on the click, as the questionnaire may have closed since the button
    // was shown. The question data is read only after this check.
    if (!QuestionMgr::Instance().GetState()) return Window::Hint("LobbyQuestionnaireHint");
    AnySDK::Instance().WebLoadUrl(AnySDK::WebViewStyle::NewPageWebView, AnySDK::WebUrlType::WebLink,
                                  QuestionMgr::Instance().GetQuestionData()->url);
}
