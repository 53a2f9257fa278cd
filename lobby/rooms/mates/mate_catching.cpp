/*
 * Handles the catch button of the rooms' screens: whether it is shown, its countdown, and the area
 * for an invited mate who hasn't answered. Init binds the controls, then OnShow subscribes to the
 * events and OnHide drops them. The waiting times are kept with the player, and RefreshTimerState
 * derives the view from them after a catch, an invitation or a refusal. The ball and the cards
 * belong to the mate panel, which is opened here and shares Catch.
 */
#include "lobby/rooms/mates/mate_catching.h"
#include "base/game_time.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/game_ctr_mgr.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/heads.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/mates/events.h"
#include "lobby/rooms/mates/refloat_teammates_business.h"
#include "lobby/rooms/mates/refloat_teammates_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "net/ask_lobby.h"

namespace GameUI {
using namespace MobaRoom;
namespace Event = RefloatMateEventDefine;

namespace {
constexpr const char* matePanel = RefloatTeammatesBusiness::matePanel;

Ref<Room> CurRoom() { return RoomMgr::Instance().CurRoom(); }
Ref<Summoner> Player() { return SummonerMgr::Instance().Player(); }
bool IsMaster() { return Player() && Player()->IsMaster(); }
// No room counts as a taken place, so nobody can be caught without one.
bool HasAnother() { return !CurRoom() || CurRoom()->RoomInfo->HasAnother(); }
bool MustWait() { return Player() && (Player()->IsRefloatWait() || Player()->IsRefloatCD()); }

void StartClock(UIText& text, int seconds, ClockType type, const Callback<void()>& over,
                const std::string& format) {
    // Without a clock component the text stays as it is, and over isn't called.
    UIClockText* const clock = text.Owner().Get<UIClockText>();
    if (!clock) return;
    clock->SetClock(seconds, type, over, format);
    clock->StartClock();
}
}   // namespace

MateCatching::MateCatching(const UIPanelBusinessBase& screen, Place place)
    : screen_(screen), place_(place), waitTimeText(this, place == MatchRoom ? "WaitTime" : "WaitClock") {}

void MateCatching::Init(UIPanel& panel) {
    BindControls(panel);
    // Needs the bound button, and may find nothing; SetMatching checks for that.
    refloatImage_ = UITools::FindChild<UIImage>("Image", *refloatButton);
}

void MateCatching::OnShow() {
    ListenTo<&This::OnShowWaitInviteeArea>(whileShown_, this, Event::ShowWaitInviteeArea);
    ListenTo<&This::OnCatchTeammatesNotify>(whileShown_, this, Event::CatchTeammatesNotify);
    ListenTo<&This::OnRefuseRoleInvite>(whileShown_, this, Event::RefuseInviteCallBack);
    ListenTo<&This::OnSetCatchSwitch>(whileShown_, this, Event::SetCatchSwitch);
    // Only a team's room asks in OnCtrUpdateListener whether the feature is open, so a room for
    // two needn't follow its changes.
    if (place_ == MatchRoom)
        ListenTo<&This::OnCtrUpdateListener>(whileShown_, this, LobbyEvent::LOBBY_MODEL_CTR);
}

void MateCatching::OnHide() {
    whileShown_.Clear();
    IUIUtil& screens = screen_.Core()->UI();
    if (screens.IsShow(matePanel)) screens.Hide(matePanel);
}

void MateCatching::SetMatching(bool matching) {
    if (refloatImage_) UITools::SetGray(*refloatImage_, matching || MustWait() || HasAnother());
}

// ---- The button, and its waiting time

void MateCatching::OnCtrUpdateListener() {
    if (!CurRoom()) return;
    // The NamePlate model counts only once the guide is finished: before that, CatchMates alone
    // decides.
    const auto isOpen = [] {
        return DefineConfigMgr::CatchMates && (!NoviceGuideManager::IsGuideFinished() ||
                                               GameCtrMgr::Instance().IsModelOpen(CtrModel::NamePlate));
    };
    refloatButton->SetActive(RoomMgr::Instance().IsMatch_5v5() && IsMaster() &&
                             (place_ == SocialRoom ? !HasAnother() : isOpen()));
}

void MateCatching::RefreshTimerState() {
    if (!CurRoom()) return GameLogging::Error("Can't catch mates: there is no room");
    OnCtrUpdateListener();
    waitInviteeArea->SetActive(false);
    // IsMaster also proves that there is a player, so the pointer below isn't checked. Anyone else
    // leaves with the area hidden.
    if (!IsMaster()) return;
    const Ref<Summoner> player = Player();
    // The wait for an answer goes before the cooldown when both run, so its clock is started and
    // not the button's.
    if (player->IsRefloatWait()) {
        waitInviteeArea->SetActive(!HasAnother());
        UITools::SetButtonGray(refloatButton.get(), true);
        StartClock(*waitTimeText, player->SummonerInfo->RefloatWaitCD(), ClockType::Custom,
                   bind<&This::OnWaitOver>(this), LocalText("RefloatTeammates_WaitForConfirm"));
    } else if (player->IsRefloatCD()) {
        UITools::SetButtonGray(refloatButton.get(), true);
        StartClock(*refloatText, player->SummonerInfo->RefloatCD(), ClockType::Seconds,
                   bind<&This::SetRefloatWaitState>(this), "{0}");
    } else {
        // Stops a countdown left from before, which could otherwise write over the label set next.
        if (UIClockText* const clock = refloatText->Owner().Get<UIClockText>()) clock->PauseClock();
        SetRefloatWaitState();
    }
}

void MateCatching::OnWaitOver() {
    waitInviteeArea->SetActive(false);
    // The cooldown may outlast the wait, so the state is asked again and the button isn't simply
    // enabled.
    UITools::SetButtonGray(refloatButton.get(), MustWait());
}

void MateCatching::SetRefloatWaitState() {
    UITools::SetButtonGray(refloatButton.get(), MustWait());
    // MustWait knows nothing of matching or of another player, so the picture gets a check of its
    // own.
    SetMatching(RoomMgr::Instance().IsMatching());
    refloatText->SetText(LocalText("UI.RefloatTeammates"));
}

// ---- The ball

void MateCatching::Catch() {
    // Agreeing to the question below only asks the lobby to change the switch. No catch follows by
    // itself: OnSetCatchSwitch shows a hint, and the player has to press again.
    if (UserInfoManager::Instance().catchFlag.Value())
        return AskLobbyInTurn(GameMsg::CatchTeammatesRequest());
    Window::Confirm("RefloatTeammates.CatchSwitchClose",
                    {.title = "Notice.Friendly",
                     .okCallback = SwitchOn,
                     .okStr = LocalText("ReflaotTeammates.GotoSetting")});
}

void MateCatching::SwitchOn(bool agreed) {
    if (!agreed) return;
    AskLobbyInTurn<&GameMsg::ChangeCatchSwitchRequest::SwitchFlag>(1);
}

void MateCatching::OnSetCatchSwitch() {
    if (UserInfoManager::Instance().catchFlag.Value()) Window::Hint("RefloatTeammates_OpenSettingSucc");
}

void MateCatching::OnRefloatBtnClick() {
    const Ref<Room> room = CurRoom();
    if (RoomMgr::Instance().IsMatching()) return Window::Hint("Match.Doing");
    if (place_ == MatchRoom && room && room->RoomInfo->SummonerCount() >= 5)
        return Window::Hint("RefloatTeammates_HasNotSeat");
    if (HasAnother()) return Window::Hint("RefloatTeammates_CaughtHint");
    Catch();
}

void MateCatching::OnCatchTeammatesNotify() {
    // StartRefloatTime was set before this event, so the refresh already sees the cooldown. The
    // panel may still be open from an earlier throw and is hidden first to start afresh.
    // CatchTeammatesUpdateView comes last, because the panel subscribes to it in OnShow.
    RefreshTimerState();
    screen_.Core()->UI().Hide(matePanel);
    screen_.Core()->UI().Show(matePanel);
    Raise(Event::CatchTeammatesUpdateView);
}

// ---- The invited mate

void MateCatching::OnShowWaitInviteeArea(ShowWaitType type) {
    if (type == ShowWaitType::InviterSucc && Player()) {
        SetInviteeData();
        // Starts the wait before the refresh, which would otherwise find none and leave the area
        // hidden.
        Player()->SummonerInfo->StartWaitRefloatTime = Clocks::Client().Now();
    }
    RefreshTimerState();
}

void MateCatching::SetInviteeData() {
    const std::string& uid = RefloatTeammatesMgr::Instance().CurInviteeUid;
    const RefloatTeammatesData* const mate = RefloatTeammatesMgr::Instance().TryGetCaughtMate(uid);
    if (!mate) return GameLogging::Error("Invited player {0} isn't among the caught mates", uid);
    waitName->SetPlayer(*mate);
    if (const UserHeadData* const head = UserHeadDataMgr::Instance().GetUserHeadData(mate->lookFace))
        waitHead->SetSpriteAsync(head->headPath, LoadType::Http);
}

void MateCatching::OnRefuseRoleInvite(const std::string& uid) {
    if (uid != RefloatTeammatesMgr::Instance().CurInviteeUid) return;
    // Clears the start of the wait, so that the refresh can fall back to the cooldown or the ready
    // button. CurInviteeUid stays set, because RefloatTeammatesBusiness compares with it on the
    // same event.
    if (Player()) Player()->SummonerInfo->StartWaitRefloatTime = 0;
    RefreshTimerState();
}

void MateCatching::OnWaitHeadBtnClick() {
    const std::string& uid = RefloatTeammatesMgr::Instance().CurInviteeUid;
    if (uid.empty()) return GameLogging::Error("Can't show the invited player: there is none");
    Raise(SocialityEventDefine::ObserverNpInfoRequest, uid);
}
}   // namespace GameUI
