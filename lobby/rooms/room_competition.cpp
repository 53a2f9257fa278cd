/*
 * Keeps one open invitation into a tournament's room and brings the player there once they are
 * free. OnSystemInviteCpRoom stores it in call_; OnUpdate then decides whether to close it, enter
 * the room, or show or hide the panel. The static Enter and Refuse reach the running business only
 * through answer_, which the next OnUpdate acts on. RoomCompetitionDataMgr numbers the invitations
 * as they are shown and keeps them until it is unloaded.
 */
#include "lobby/rooms/room_competition.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/teams/events.h"
#include "lobby/training/hero_practice.h"
#include "lobby/training/training_state.h"
#include "net/net_manager.h"

using namespace GameUI;

namespace MobaRoom {
void RoomCompetitionDataMgr::AddInvite(const CpInvite& invite) {
    invites_[invite.Index] = invite;
    lastIndex_ = invite.Index;
}

// The pointer stays valid until OnUnload, since a std::map doesn't move its elements when others
// are added.
const CpInvite* RoomCompetitionDataMgr::GetInvite(int index) const {
    const auto found = invites_.find(index);
    return found == invites_.end() ? nullptr : &found->second;
}

void RoomCompetitionDataMgr::OnUnload() {
    invites_.clear();
    lastIndex_ = 0;
}

static bool IsPracticing() {
    const SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene();
    return TrainingArenaSelectInfoMgr::bTrainSelect ||
           (scene && TrainingStateHelper::IsTrainingScene(scene->sceneType()));
}

static bool IsWatchingBattle() {
    return SummonerMgr::Instance().IsReferee() &&
           (UserInfoManager::Instance().IsInBattle() || UserMessageBusiness::IsEnteringBattle());
}

void LeaveWatchedBattle() {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    if (!room || room->RoomInfo->States == RoomStates::Invalid)   // the battle itself has ended
        return SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
    room->RaiseEvent(RoomEventDefine::ROOM_Exit_ROOM_REQUEST);   // the response leads to the lobby
    if (!NetManager::Instance().IsConnect(RemoteType::LOBBY, true)) Window::Hint("Socket.Error");
}

void AskToLeaveWatchedBattle() {
    Window::Confirm("ExitBattleWatch", {.okCallback = [](bool sure) {
                        if (sure) LeaveWatchedBattle();
                    }});
}

void RoomCompetitionBusiness::OnStart() {
    Listen<&RoomCompetitionBusiness::OnSystemInviteCpRoom>(RoomEventDefine::ROOM_SYSTEM_INVITE_CP_ROOM);
    Listen<&RoomCompetitionBusiness::OnLeaveTeam>(BattleTeamEvent::LOBBYBATTLETEAM_BUSINESS_LEAVETEAM);
}

void RoomCompetitionBusiness::OnLeaveTeam() {
    if (call_) CloseInvite();
}

void RoomCompetitionBusiness::CloseInvite() {
    call_.reset();
    UIHelper::HidePanel(panel);
}

void RoomCompetitionBusiness::OnSystemInviteCpRoom(const RoomSystemInviteCpArgs& args) {
    call_ = CpInvite{0, args.roomId, args.roomsid, args.password, args.roomType, RunningTime(args.time)};
    // answer_ is static and may still hold the answer to the previous invitation; an old refusal
    // would close this one at once.
    answer_ = Open;
    secondsToEnter_ = 0;
    UIHelper::HidePanel(panel);   // which may show the previous invitation
    OnUpdate(0);
}

void RoomCompetitionBusiness::OnUpdate(float elapse) {
    if (!call_) return;
    const UserInfoManager& user = UserInfoManager::Instance();
    // Until the lobby has sent the player's rooms, the known room may be another server's, with the same id.
    const bool isInRoom = user.IsGetRoomData && RoomMgr::Instance().IsCurRoom(call_->RoomId);
    // Checked before entering, so that an accepted invitation whose time has run out is dropped.
    if (answer_ == Refused || user.IsInLogin() || call_->CpRoomTime.LeftTime() < 1 || isInRoom)
        return CloseInvite();
    if (answer_ == Accepted && user.IsInLobby()) {
        RoomHelper::EnterRoomInTurn(call_->RoomId, call_->Password, call_->Roomsid, call_->RoomType);
        // Open again, so that the next update doesn't send a second request. The 3 seconds hold
        // the panel back meanwhile; it returns if the player still isn't in the room afterwards.
        answer_ = Open;
        secondsToEnter_ = 3;
    }
    secondsToEnter_ -= elapse;
    const bool canBeAsked = !UserMessageBusiness::IsBusy() || IsPracticing() || IsWatchingBattle(),
               showsInvite = answer_ == Open && secondsToEnter_ <= 0 && canBeAsked;
    // Acts only when the panel has to change. Otherwise ShowInvite would add another numbered
    // entry on each update.
    if (showsInvite == UIUniverseManager::Instance().IsShow(panel)) return;
    if (showsInvite)
        ShowInvite();
    else
        UIHelper::HidePanel(panel);
}

void RoomCompetitionBusiness::ShowInvite() {
    RoomCompetitionDataMgr& invites = RoomCompetitionDataMgr::Instance();
    // An invitation that was hidden and is shown again gets a new number, such as 2 after 1, so
    // the last entry is the one on the panel.
    call_->Index = invites.LastIndex() + 1;
    invites.AddInvite(*call_);
    UIHelper::ShowPanel(panel);
}

bool RoomCompetitionBusiness::Enter(const CpInvite& call) {
    // An open question, such as whether to leave the current room, would then apply to the new one.
    Window::CloseAlert();
    const UserInfoManager& user = UserInfoManager::Instance();
    const bool isWatching = IsWatchingBattle();
    // answer_ stays as it is here; OnUpdate closes the invitation when it finds the player in the
    // room.
    if (!isWatching && !user.SeesBattle()) {
        RoomHelper::EnterRoomInTurn(call.RoomId, call.Password, call.Roomsid, call.RoomType);
        return true;
    }
    // Leaves the entering to OnUpdate, which does it as soon as the player is in the lobby.
    answer_ = Accepted;
    if (isWatching)
        LeaveWatchedBattle();
    else
        SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
    return false;
}
}   // namespace MobaRoom
