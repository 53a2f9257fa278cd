#include "lobby/rooms/screens/lobby_arena_match_room_panel.h"
#include "core/app/ports.h"
#include "core/events/lobby.h"
#include "core/events/social.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/start/game_app.h"
#include "core/ui/ui_tools.h"
#include "lobby/home/game_ctr_mgr.h"
#include "lobby/home/lobby_panel_manager.h"
#include "lobby/main/lobby_main_part.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/ports/friends.h"
#include "lobby/profile/heads.h"
#include "lobby/rooms/messages/args.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/net_manager.h"

namespace GameUI {
using namespace MobaRoom;
using This = LobbyArenaMatchRoomPanel;
using Mates = RefloatMateEventDefine;

namespace {
constexpr const char* matePanel = "LobbyRefloatMatePanel";

void Send(int id, const GameMsg::Message& request) {
    NetManager::Instance().SendToServerLobbyProtocol(id, request, PackageType::PKG_DATA, true);
}
bool HasAnother() {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    return !room || room->RoomInfo->HasAnother();
}
void StartClock(UIText& text, int seconds, ClockType type, const Callback<void()>& over,
                const std::string& format) {
    UIClockText* const clock = text.Owner().Get<UIClockText>();
    if (!clock) return;
    clock->SetClock(seconds, type, over, format);
    clock->StartClock();
}
}   // namespace

void This::OnInit(UIPanel& panel) {
    LobbyArenaBaseRoomPanel::OnInit(panel);
    refloatImage_ = UITools::FindChild<UIImage>("Image", *refloatBtn);
}
void This::OnStart() {
    LobbyArenaBaseRoomPanel::OnStart();
    LobbyPanelManager::AddPropStatusPanel(*this, "LobbyArenaMatchRoomPanel", "LobbyPropStatusPanel_Match",
                                          "PropPanel", false, 25);
}
void This::OnShow() {
    if (CurRoom())
        btnRule->SetActive(RoomMgr::Instance().Is({RoomType::CustomSingle, RoomType::MatchSingle}));
    LobbyArenaBaseRoomPanel::OnShow();
    Listen<&This::OnShowWaitInviteeArea>(Mates::ShowWaitInviteeArea);
    Listen<&This::OnCatchTeammatesNotify>(Mates::CatchTeammatesNotify);
    Listen<&This::OnRefuseRoleInvite>(Mates::RefuseInviteCallBack);
    Listen<&This::OnSetCatchSwitch>(Mates::SetCatchSwitch);
    Listen<&This::OnCtrUpdateListener>(LobbyEvent::LOBBY_MODEL_CTR);
    if (CurRoom()) RefreshTimerState();
}
void This::OnHide() {
    LobbyArenaBaseRoomPanel::OnHide();
    if (Core()->UI().IsShow(matePanel)) Core()->UI().Hide(matePanel);
}

void This::OnRefreshHeroSlot() {
    LobbyArenaBaseRoomPanel::OnRefreshHeroSlot();
    RefreshTimerState();
}
void This::OnSubstitutionMaster() {
    LobbyArenaBaseRoomPanel::OnSubstitutionMaster();
    if (IsMaster()) RefreshTimerState();
}
void This::OnReconectRefreshHeroSlot() {
    LobbyArenaBaseRoomPanel::OnReconectRefreshHeroSlot();
    Raise(Mates::RefloatTeammatesReconnect);
}
void This::OnMatchStateChange(bool matching) {
    LobbyArenaBaseRoomPanel::OnMatchStateChange(matching);
    if (refloatImage_) UITools::SetGray(*refloatImage_, matching);
}
void This::OnClickStartGame() {
    if (RoomMgr::Instance().CheckPunishStatuses()) LobbyArenaBaseRoomPanel::OnClickStartGame();
}
void This::OnClickRule() { LobbyMainPart::Open(*Core(), "LobbyRoomRuleCommonPanel", {{"RuleIndex", 4}}); }

// ---- Catching mates

void This::OnCtrUpdateListener() {
    if (!CurRoom()) return;
    const bool open = !Ports::NoviceGuideManager::IsGuideFinished() ||
                      GameCtrMgr::Instance().IsModelOpen(CtrModel::NamePlate);
    refloatBtn->SetActive(DefineConfigMgr::CatchMates && RoomMgr::Instance().IsMatch_5v5() && IsMaster() &&
                          open);
}
void This::RefreshTimerState() {
    if (!CurRoom()) return GameLogging::Error("Room is null");
    OnCtrUpdateListener();
    waitInviteeArea->SetActive(false);
    if (!IsMaster()) return;
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    if (player->IsRefloatWait()) {
        waitInviteeArea->SetActive(!HasAnother());
        UITools::SetButtonGray(refloatBtn.get(), true);
        StartClock(*waitTime, player->SummonerInfo->RefloatWaitCD(), ClockType::Custom,
                   bind<&This::OnWaitOver>(this), LocalText("RefloatTeammates_WaitForConfirm"));
    } else if (player->IsRefloatCD()) {
        UITools::SetButtonGray(refloatBtn.get(), true);
        StartClock(*refloatText, player->SummonerInfo->RefloatCD(), ClockType::Seconds,
                   bind<&This::SetRefloatWaitState>(this), "{0}");
    } else {
        if (UIClockText* const clock = refloatText->Owner().Get<UIClockText>()) clock->PauseClock();
        SetRefloatWaitState();
    }
}
void This::OnWaitOver() {
    waitInviteeArea->SetActive(false);
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    UITools::SetButtonGray(refloatBtn.get(), player && (player->IsRefloatWait() || player->IsRefloatCD()));
}
void This::SetRefloatWaitState() {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    const bool waits = player && (player->IsRefloatWait() || player->IsRefloatCD());
    UITools::SetButtonGray(refloatBtn.get(), waits);
    if (refloatImage_) UITools::SetGray(*refloatImage_, waits || HasAnother() || IsStartMatch());
    refloatText->SetText(LocalText("RefloatTeammates"));
}

void This::OnRefloatBtnClick() {
    const Ref<Room> room = CurRoom();
    if (IsStartMatch()) return Window::Hint("Match.Doing");
    if (room && room->RoomInfo->SummonerCount() >= 5) return Window::Hint("RefloatTeammates_HasNotSeat");
    if (HasAnother()) return Window::Hint("RefloatTeammates_CaughtHint");
    if (UserInfoManager::Instance().catchFlag.Value())
        return Send(GameMsg::ELobbyMsgProto::CatchTeammates, GameMsg::CatchTeammatesRequest());
    Window::Confirm("RefloatTeammates.CatchSwitchClose",
                    {.title = "Notice.Friendly",
                     .okCallback = OnCatchSwitchAnswer,
                     .okStr = LocalText("ReflaotTeammates.GotoSetting")});
}
void This::OnCatchSwitchAnswer(bool agreed) {
    if (!agreed) return;
    GameMsg::ChangeCatchSwitchRequest request;
    request.SwitchFlag = 1;
    Send(GameMsg::ELobbyMsgProto::ChangeCatchSwitch, request);
}
void This::OnSetCatchSwitch() {
    Window::Hint("RefloatTeammates_OpenSettingSucc");
    auto& flag = UserInfoManager::Instance().catchFlag;
    flag.SetValue(!flag.Value());
}

void This::OnShowWaitInviteeArea(const EventArg& type) {
    const auto* const shown = type.As<ShowWaitType>();
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    if (shown && *shown == ShowWaitType::InviterSucc && player) {
        SetInviteeData();
        player->SummonerInfo->StartWaitRefloatTime = GameApp::ClientTime().Now();
    }
    RefreshTimerState();
}
void This::SetInviteeData() {
    const std::string uid = Ports::RefloatTeammatesMgr::CurInviteeUid();
    const auto mate = Ports::RefloatTeammatesMgr::TryGetCaughtMate(uid);
    if (!mate) return GameLogging::Error("RefloatTeammatesData is null , uid: {0}", uid);
    // TODO(core/ui): a name bar also shows his VIP level, sex and headgear, and whether he is a voice actor.
    waitName->SetText(mate->Name);
    if (const UserHeadData* const head = UserHeadDataMgr::Instance().GetUserHeadData(mate->LookFace))
        waitHead->SetSpriteAsync(head->headPath, LoadType::Http);
}
void This::OnRefuseRoleInvite() {
    if (const Ref<Summoner> player = SummonerMgr::Instance().Player())
        player->SummonerInfo->StartWaitRefloatTime = 0;
    RefreshTimerState();
}
void This::OnCatchTeammatesNotify(const EventArg& type) {
    RefreshTimerState();
    Core()->UI().Hide(matePanel);
    if (!type.As<RefloatTeammatesArgs::RefloatType>()) return;
    LobbyMainPart::Open(*Core(), matePanel);
    Raise(Mates::CatchTeammatesUpdateView);
}
void This::OnWaitHeadBtnClick() {
    const std::string uid = Ports::RefloatTeammatesMgr::CurInviteeUid();
    if (uid.empty()) return GameLogging::Error("Uid is null or empty !!");
    Raise(SocialityEventDefine::ObserverNpInfoRequest, uid);
}
}   // namespace GameUI
