/*
 * Turns the lobby's answers and pushes about suggested teammates into events. Where a message
 * needs no decision, its table entry raises the event directly; the handlers cover a choice
 * between two lists, a refusal and a changed switch.
 */
#include "protocol/messages/teammate_catching.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/common/events.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/mates/events.h"
#include "lobby/rooms/messages/args.h"
#include "lobby/rooms/messages/room_messages.h"
#include "net/ask_lobby.h"

// A player fills their room with teammates the lobby suggests.
namespace {
using namespace GameMsg;
namespace Event = RefloatMateEventDefine;

void OnCaught(const CatchTeammatesResponse& answer) {
    // Computer players take precedence if both lists are filled. If both are empty, Type keeps its
    // initial value and the event is raised all the same, so listeners must cope with a result
    // that has no mates.
    RefloatTeammatesArgs mates;
    if (!answer.Aimates.empty()) {
        mates.Type = RefloatTeammatesArgs::AI;
        mates.AIMates = answer.Aimates;
    } else if (!answer.Rolemates.empty()) {
        mates.Type = RefloatTeammatesArgs::RealRole;
        mates.RoleMates = answer.Rolemates;
    }
    Raise(Event::CatchTeammatesSuccess, mates);
}

void OnRefused(const CaughtRoleRefuseInviteResponse& answer) {
    if (answer.Code == 0) Raise(Event::RefuseRoleInvite);   // errors don't concern the player
}

void OnSwitched(const ChangeCatchSwitchResponse& answer) {
    const bool done = !ShowIfRefused(answer.Code);
    // The new flag is taken from the request that this answer belongs to, so without that request
    // the stored flag stays as it was.
    if (const auto request = AnsweredRequest<ChangeCatchSwitchRequest>(); done && request)
        UserInfoManager::Instance().catchFlag.SetValue(request->SwitchFlag);
    // Raised after a refusal too, so that whoever waits for the answer learns of it;
    // SetCatchSwitch follows only on success.
    Raise(LobbyEvent::SWITCH_ANSWERED, int(ELobbyMsgProto::ChangeCatchSwitch));
    if (done) Raise(Event::SetCatchSwitch);
}

constexpr Receiver receivers[] = {
    Receive<CatchTeammatesResponse>().Tip().Call<OnCaught>(),
    // The panel has a text for each code.
    Receive<InviteCaughtRoleResponse>().Raise<&InviteCaughtRoleResponse::Code>(Event::InviteCaughtRoleBack),
    Receive<InviteCaughtAIResponse>().Tip().Raise<&InviteCaughtAIResponse::Code>(Event::InviteCaughtAIBack),
    Receive<GetCaughtRoleDocResponse>().Tip().RaiseMessage(Event::GetInviterDataCallback),
    Receive<EnterCaughtRoleResponse>().Tip().Raise(Event::AgreeRoleInvite),
    Receive<CaughtRoleRefuseInviteResponse>().Call<OnRefused>(),
    Receive<PushRefuseCaughtInvite>().Raise<&PushRefuseCaughtInvite::RoleId>(Event::RefuseInviteCallBack),
    Receive<ChangeCatchSwitchResponse>().Call<OnSwitched>(),
    Receive<PushRoomToCatchTeam>().RaiseMessage(RoomEventDefine::ROOM_RECEIVE_ENTER_NPROOM),
    Receive<PushRoomGreeter>().Raise(Event::ShowIntelligentGreetings),
};
}   // namespace

std::span<const Receiver> TeammateCatchingReceivers() { return receivers; }
