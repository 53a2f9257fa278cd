#include "lobby/rooms/room_competition.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"

namespace MobaRoom {
void RoomCompetitionDataMgr::AddInvite(const CpInvite& invite) {
    invites_[invite.Index] = invite;
    lastIndex_ = invite.Index;
}
const CpInvite* RoomCompetitionDataMgr::GetInvite(int index) const {
    const auto found = invites_.find(index);
    return found == invites_.end() ? nullptr : &found->second;
}
void RoomCompetitionDataMgr::OnUnload() {
    invites_.clear();
    lastIndex_ = 0;
}

void RoomCompetitionBusiness::OnStart() {
    GameEventManager::Instance().AddEventListener(
        RoomEventDefine::ROOM_SYSTEM_INVITE_CP_ROOM,
        whileRunning.bind<&RoomCompetitionBusiness::OnSystemInviteCpRoom>(this));
    UserInfoManager::Instance().UserState.AddListener(
        whileRunning.bind<&RoomCompetitionBusiness::OnUserState>(this));
}
void RoomCompetitionBusiness::OnSystemInviteCpRoom(const EventArg&, const EventArg& argument) {
    const auto* const args = argument.As<RoomSystemInviteCpArgs>();
    if (!args) return;
    call_ = CpInvite{0, args->roomId, args->roomsid, args->password, args->roomType, RunningTime(args->time)};
    accepted = false;
    if (!UserInfoManager::Instance().IsInBattle()) Ask();
}
void RoomCompetitionBusiness::Ask() {
    RoomCompetitionDataMgr& invites = RoomCompetitionDataMgr::Instance();
    call_->Index = invites.LastIndex() + 1;
    invites.AddInvite(*call_);
    if (UserInfoManager::Instance().IsInLobby()) call_.reset();
    GameUI::UIHelper::ShowPanel("WindowCpInvitePanel");
}
// He is back from a battle, or from its results.
void RoomCompetitionBusiness::OnUserState(UIEnum::UserState state, UIEnum::UserState) {
    if (state == UIEnum::UserState::Login) {   // somebody else may come next
        call_.reset();
        accepted = false;
    }
    if (state != UIEnum::UserState::Lobby_Main || !call_) return;
    if (call_->CpRoomTime.LeftTime() < 1 || RoomMgr::Instance().CurRoom()) return call_.reset();
    if (!std::exchange(accepted, false)) return Ask();
    RoomHelper::EnterRoomInTurn(call_->RoomId, call_->Password, call_->Roomsid, call_->RoomType);
    call_.reset();
}
bool RoomCompetitionBusiness::Enter(const CpInvite& call) {
    return RoomHelper::EnterRoom(call.RoomId, call.Password, call.Roomsid, call.RoomType, 0, 0, 0, true);
}
}   // namespace MobaRoom
