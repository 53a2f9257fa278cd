#include "lobby/rooms/room_competition.h"
#include "core/events/game_event_manager.h"
#include "core/events/rooms.h"
#include "core/panels/windows/window.h"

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
}
void RoomCompetitionBusiness::OnSystemInviteCpRoom(const EventArg&, const EventArg& argument) {
    const auto* const args = argument.As<RoomSystemInviteCpArgs>();
    if (!args) return;
    RoomCompetitionDataMgr& invites = RoomCompetitionDataMgr::Instance();
    invites.AddInvite({invites.LastIndex() + 1, args->roomId, args->roomsid, args->password, args->roomType,
                       RunningTime(args->time)});
    GameUI::UIHelper::ShowPanel("WindowCpInvitePanel");
}
}   // namespace MobaRoom
