/*
 * Turns the lobby's room messages into changes of a room's RoomInfo and into events. The table at
 * the end ties each message type either straight to an event or to a handler above it, and
 * RoomPushReceivers hands that table out. Handlers find the room by the pushed id, or take the
 * current one where they don't look at an id, and do without the room's event if there is none.
 * Some events are raised on the room itself, others globally. While the player is in a battle, an
 * exit takes a path of its own through OnExitInBattle.
 */
#include "protocol/messages/room_pushes.h"
#include "base/game_time.h"
#include "base/numbers.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/chat/events.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/lobby_reconnect_manager.h"
#include "lobby/rooms/mates/events.h"
#include "lobby/rooms/messages/args.h"
#include "lobby/rooms/messages/room_messages.h"
#include "lobby/rooms/room_fsm_view_controller.h"
#include "lobby/select/draft/events.h"
#include "protocol/messages/rooms.h"

using namespace GameUI;

// The lobby's pushes to the members of a room, except those about seats.
namespace {
using namespace GameMsg;
using namespace MobaRoom;

// With no scene in focus the answer is false, so callers treat that moment like being outside the
// lobby.
bool InLobbyScene() {
    const SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene();
    return scene && scene->sceneType() == SceneType::Lobby;
}

// ---- Joining and leaving

// Whether the player can be asked: not in a battle or shortly before it, and only while their own room is in
// one of these states.
bool CanBeInvited(std::initializer_list<RoomStates> states) {
    if (UserMessageBusiness::IsBusy()) return false;
    const auto room = RoomMgr::Instance().CurRoom();
    // Without a current room every list of states passes, and only IsBusy can refuse.
    return !room || std::ranges::find(states, room->RoomInfo->States) != states.end();
}

// A room that is Teaming turns down a normal invitation, while CanRefloatInvite accepts just that
// state. Without a room both pass.
bool CanNormalInvite() { return CanBeInvited({RoomStates::Idle, RoomStates::Invalid}); }
bool CanRefloatInvite() { return CanBeInvited({RoomStates::Teaming}); }

// An invitation that suits the player's present state is raised as an event, and the return there
// keeps it from being shown a second time. Otherwise it goes to ShowWhenFree. For example, a
// Normal invitation that arrives while the player's room is Teaming fails CanNormalInvite, isn't
// of the second kind either, and so ends up waiting.
void OnInvited(const PushRoomInviteGame& push) {
    constexpr int minGuideStep = 5;   // friends' invitations are ignored before that step
    // Both conditions must hold for an invitation to be dropped: a player with an unfinished guide
    // at step 5 still gets it, one at step 4 doesn't.
    if (!NoviceGuideManager::IsGuideFinished() && UserInfoManager::Instance().GuideStep < minGuideStep)
        return;
    const auto invite = make<InviteGameData>();
    invite->roomId = push.RoomId;
    invite->uid = *push.Invitation;
    invite->name = *push.InvitationName;
    invite->password = *push.Password;
    invite->roomsid = *push.Roomsid;
    invite->type = RoomType(push.Type);
    invite->MaxPlayerNum = push.MaxPlayerNum;
    invite->inviteType = InviteGameData::InviteType(push.BeCaught);
    if (push.BeCaught == InviteGameData::Normal && CanNormalInvite())
        return Raise(LobbyEvent::ROOM_INVITEGAME, invite);
    if (push.BeCaught == InviteGameData::RefloatTeammates && CanRefloatInvite())
        return Raise(RefloatMateEventDefine::RefloatInviteGame, invite);
    // Kinds numbered above RefloatTeammates are dropped here without an event. An invitation whose
    // check failed above goes on to wait.
    if (push.BeCaught > InviteGameData::RefloatTeammates) return;
    UserMessageDataMgr::ShowWhenFree(invite);
    // In a battle on their own device, players are told immediately, and may leave it to join.
    const auto room = RoomMgr::Instance().CurRoom();
    // The invitation has already been handed to ShowWhenFree, so this hint comes on top of it and
    // doesn't replace it.
    if (UserInfoManager::Instance().IsInBattle() && room && room->IsLocalBSRoom())
        Window::Hint(invite->GetMessageContext());
}

// The permission is stored before the event, so listeners that look at the player's SummonerInfo
// find it set. The event is raised even if there is no player object yet, and it carries the
// address of the push itself.
void OnInvitePermission(PushRoomOpenInvitePermission& push) {
    const auto player = SummonerMgr::Instance().Player();
    if (player) player->SummonerInfo->InvitePermission = true;
    Raise(LobbyEvent::OPEN_INVITE_PERMISSION, &push);
}

// The room isn't removed here, only marked Invalid, a state in which CanNormalInvite lets
// invitations through again. Events that belong to a particular reason come first;
// BATTLE_EXIT_ROOM follows for every reason, even if the room is unknown.
void OnExitInBattle(const PushRoomExit& push) {
    if (const auto room = RoomMgr::Instance().GetRoom(push.RoomId))
        room->RoomInfo->States = RoomStates::Invalid;
    const ExitReason reason = push.Code;
    if (reason == ExitReason::BATTLE_DIE) Raise(LobbyEvent::BATTLE_SERVER_DIE);
    if (reason == ExitReason::LOCALBS_SERVER_ERROR) {
        BattleErrorInfo error{"LocalBs.Error", UIEnum::WindowsPriority::BattleEnd};
        Raise(BattleEvent::BATTLE_END_BACK_LOBBY, error);
    }
    Raise(BattleEvent::BATTLE_EXIT_ROOM);
}

// The battle is checked first, so ROOM_BE_EXIT isn't raised on a room while its player is
// fighting. The room's type and size go into the arguments, which spares listeners from looking up
// the room for them.
void OnExit(const PushRoomExit& push) {
    if (UserInfoManager::Instance().IsInBattle()) return OnExitInBattle(push);
    if (const auto room = RoomMgr::Instance().GetRoom(push.RoomId))
        room->RaiseEvent(
            RoomEventDefine::ROOM_BE_EXIT,
            RoomExitArgs{push.RoomId, push.Code, room->RoomInfo->Type, room->RoomInfo->MaxPlayerNum});
}

// The player has left the current room, as requested.
void OnLeft(const PushRoomReqExit&) {
    if (const auto room = RoomMgr::Instance().CurRoom()) {
        const Ref<RoomInfo> info = room->RoomInfo;
        // Read before the event, so that nothing its listeners do to the room can change the
        // answer used below.
        const bool isReferee = info->IsPlayerReferee();
        room->RaiseEvent(RoomEventDefine::ROOM_EXIT_ROOM_RESPONSE,
                         RoomInfoArgs{.type = info->Type, .MaxPlayerNum = info->MaxPlayerNum});
        // A referee in the lobby scene has no battle to leave, so this second event is left out
        // there.
        if (isReferee && !InLobbyScene()) Raise(BattleEvent::BATTLE_REFEREE_EXIT_ROOM);
    }
}

void OnKicked(const PushRoomBeKicked& push) {
    GameLogging::Info("The player was kicked from room {0}", push.RoomId);
    // An unknown room leaves just the log line above, because the event needs the room both as its
    // source and for its type and size.
    if (const auto room = RoomMgr::Instance().GetRoom(push.RoomId))
        room->RaiseEvent(RoomEventDefine::ROOM_EXIT_BE_KICKOUT,
                         RoomPosArgs{.roomId = push.RoomId,
                                     .reason = push.Reason,
                                     .type = room->RoomInfo->Type,
                                     .MaxPlayerNum = room->RoomInfo->MaxPlayerNum});
}

void OnBackToLobby(const PushBackToLobby&) {
    // Outside the lobby scene this push is treated like a dead battle server, and none of the
    // clearing below takes place.
    if (!InLobbyScene()) return Raise(LobbyEvent::BATTLE_SERVER_DIE);
    // The order matters: the rooms go first, then their windows, then the user's state, so that
    // the main panel opens last, with no room left and the state already Lobby_Main.
    RoomMgr::Instance().Clear();
    HideRoomWindows();
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Lobby_Main);   // no longer busy
    UIHelper::ShowPanel("LobbyMainNewPanel");
}

// ---- The members

void OnMaster(const PushRoomSubstitutionMaster& push) {
    // The new master travels in the event's arguments alone; RoomInfo isn't changed at this point.
    if (const auto room = RoomMgr::Instance().GetRoom(push.RoomId))
        room->RaiseEvent(RoomEventDefine::ROOM_SUBSTITUTION_MASTER, RoomMasterArgs{*push.MasterId});
}

void OnReady(const PushRoomUpdateReadyState& push) {
    // Without this field the push says nothing about readiness, so the seat keeps its state.
    if (!push.HasReadystate) return;
    const auto room = RoomMgr::Instance().CurRoom();
    if (!room) return GameLogging::Error("Ignoring a ready state: the player has left the room");
    // Must be read before the setter overwrites it, since the event reports the earlier state.
    // When a member goes from not ready to ready, listeners get false. If the setter returns
    // false, no event follows.
    const bool wasReady = room->RoomInfo->GetSeatInfoReadyState(*push.RoomerId);
    if (room->RoomInfo->SetSeatInfoReadyState(*push.RoomerId, push.Readystate))
        Raise(RefloatMateEventDefine::UpdateOtherReadyState, wasReady);
}

void OnChat(PushRoomChat& push) {
    const auto room = RoomMgr::Instance().GetRoom(push.RoomId);
    if (!room) return GameLogging::Error("Ignoring a chat message: the player has left the room");
    const RoomStates state = room->RoomInfo->States;
    // In these two states the event gets the whole push; in the others, a different event gets
    // just the sender's id and the text.
    if (state == RoomStates::Teaming || state == RoomStates::Matching)
        return Raise(LobbyEvent::LOBBY_ROOMCHAT_ADDCHATDATA, &push);
    RoomChatArgs chat{*push.Uid, *push.Content};
    Raise(LobbyEvent::LOBBY_PUSH_ROOM_CHAT, chat);
}

// A template because the joining and leaving pushes are unrelated types that share the field names
// used here. The room's id arrives as text: "42" becomes 42, and text that can't be parsed becomes
// 0, so the event is raised in any case.
template <class Push> void RaiseVoice(const Push& push, EventWith<VoicedChatArgs> event) {
    VoicedChatArgs voice{*push.Conferenceid, ParseNumber<std::int64_t>(*push.Roomid).value_or(0)};
    Raise(event, voice);
}

void OnJoinVoice(const PushRoomJoinVoice& push) {
    GameLogging::Debug("The room's voice chat opened: {0}", push.Conferenceid);
    RaiseVoice(push, QJChatEventDefine::QJCHAT_ENTER_VOIP_CONFERENCE);
}

void OnLeaveVoice(const PushRoomLeaveVoice& push) {
    GameLogging::Debug("The room's voice chat closed: {0}", push.Conferenceid);
    RaiseVoice(push, QJChatEventDefine::QJCHAT_EXIT_VOIP_CONFERENCE);
}

// ---- From the match to the battle

// Only the current room handles its events. A player who still sees a battle's results returns to the party
// later.
bool HandlesEvents(const Room& room) { return RoomMgr::Instance().IsCurRoom(room.InstanceID()); }

// The current room gets an event. For another room the state and the start time are written
// directly, so that they are right when the player comes back to it.
void OnMatch(const PushRoomTeamMatch& push) {
    const auto room = RoomMgr::Instance().GetRoom(push.RoomId);
    if (!room) return;
    if (HandlesEvents(*room)) return room->RaiseEvent(RoomEventDefine::ROOM_START_MATCH);
    room->RoomInfo->States = RoomStates::Matching;
    // The start is taken from this device's clock at the moment the push arrives.
    room->RoomInfo->StartMatchTime = Clocks::Client().Now();
}

void OnMatchCancelled(const PushRoomCancelMatch& push) {
    const auto room = RoomMgr::Instance().GetRoom(push.RoomId);
    if (!room) return;
    if (HandlesEvents(*room))
        return room->RaiseEvent(RoomEventDefine::ROOM_CANCEL_MATCH,
                                RoomLifeTimeArgs{push.RoomId, push.CountDownTime});
    // Takes a room that isn't current from Matching back to Teaming, as OnMatch did the other way,
    // and gives it a new countdown in milliseconds.
    room->RoomInfo->States = RoomStates::Teaming;
    room->RoomInfo->SetLifeTimeMs(push.CountDownTime);
}

void OnMatchFailed(const PushMatchFail&) {
    if (const auto room = RoomMgr::Instance().CurRoom()) room->RaiseEvent(RoomEventDefine::ROOM_MATCH_FAIL);
}

// The room's id stays at its default in these arguments; the event is raised on the room itself,
// which already tells listeners which one is meant.
void SetLifeTime(Room& room, int countDown) {
    room.RaiseEvent(RoomEventDefine::ROOM_SET_LIFE_TIME, RoomLifeTimeArgs{.lifeTime = countDown});
}

void OnBackToTeam(const PushRoomGoesBackToWaitState& push) {
    const auto room = RoomMgr::Instance().GetRoom(push.RoomId);
    if (!room) return;
    // Both events share these arguments. The countdown is announced before the return to waiting,
    // so that it has been dealt with when listeners react to the new state.
    RoomLifeTimeArgs time{push.RoomId, push.CountDownTime};
    room->RaiseEvent(RoomEventDefine::ROOM_SET_LIFE_TIME, time);
    room->RaiseEvent(RoomEventDefine::ROOM_GO_BACK_WAIT, time);
}

void OnSelectHero(const RoomEnterSelectHeroResponse& push) {
    // Raised before the room is looked up, so it reaches its listeners even if the room is unknown
    // here.
    Raise(LobbyEvent::LOBBY_EXIT_MATCHSURE, true);
    if (const auto room = RoomMgr::Instance().GetRoom(push.RoomId)) {
        // The countdown comes before the start event, the same order as in OnBackToTeam and
        // OnLastSeconds.
        SetLifeTime(*room, push.CountDownTime);
        room->RaiseEvent(RoomEventDefine::ROOM_START_GAME);
    }
}

void OnRolled(const PushRoomRollHero& push) {
    if (const auto room = RoomMgr::Instance().CurRoom())
        room->RaiseEvent(RoomEventDefine::ROOM_ROLLHERO, RoomRollHeroArgs{push.HeroIds});
}

void OnLastSeconds(const RoomEnterBsCountDownResponse& push) {
    // This global event carries the countdown even if the room is unknown; the room's own events
    // follow only for a known one.
    Raise(LobbyBPEventDefine::PUSH_BSCountDown, push.CountDownTime);
    const auto room = RoomMgr::Instance().GetRoom(push.RoomId);
    if (!room) return;
    SetLifeTime(*room, push.CountDownTime);
    room->RaiseEvent(RoomEventDefine::ROOM_BS_COUNTDOWNTIME);
}

void OnBattle(const RoomEnterBsResponse& push) {
    // The gate's address, port and token aren't stored here but travel in the event alone. Without
    // a room to raise it on they would vanish silently, hence the error in the log.
    const auto room = RoomMgr::Instance().GetRoom(push.RoomId);
    if (!room)
        return GameLogging::Error("The battle of room {0} is starting, but the player has left the room",
                                  push.RoomId);
    room->RaiseEvent(RoomEventDefine::ROOM_FSM_STATE_ENTERBS, RoomEnterBsArgs{.hadNotifiedEnter = 1,
                                                                              .gateIp = *push.GateIp,
                                                                              .gatePort = push.GatePort,
                                                                              .token = *push.Token});
}

// A handler above is reached through its entry here, so a new push needs both. Entries without a
// handler raise their event directly, as their messages need no lookup or decision first.
constexpr Receiver receivers[] = {
    Receive<EnterRoomResponse>().RaiseMessage(RoomEventDefine::ROOM_RECEIVE_ENTER_ROOM),
    Receive<PushRoomInviteGame>().Call<OnInvited>(),
    Receive<PushRoomOpenInvitePermission>().Call<OnInvitePermission>(),
    Receive<PushRoomExit>().Call<OnExit>(),
    Receive<PushRoomReqExit>().Call<OnLeft>(),
    Receive<PushRoomBeKicked>().Call<OnKicked>(),
    Receive<PushBackToLobby>().Call<OnBackToLobby>(),

    Receive<PushRoomSubstitutionMaster>().Call<OnMaster>(),
    Receive<PushRoomUpdateReadyState>().Call<OnReady>(),
    Receive<PushRemindReady>().Raise(RefloatMateEventDefine::ShowRemindReadyBubble),
    Receive<PushRoomChat>().Call<OnChat>(),
    Receive<PushRoomJoinVoice>().Call<OnJoinVoice>(),
    Receive<PushRoomLeaveVoice>().Call<OnLeaveVoice>(),

    Receive<PushRoomTeamMatch>().Call<OnMatch>(),
    Receive<PushRoomCancelMatch>().Call<OnMatchCancelled>(),
    Receive<PushMatchFail>().Call<OnMatchFailed>(),
    Receive<PushRoomGoesBackToWaitState>().Call<OnBackToTeam>(),
    Receive<RoomEnterSelectHeroResponse>().Call<OnSelectHero>(),
    Receive<PushRoomRollHero>().Call<OnRolled>(),
    Receive<RoomEnterBsCountDownResponse>().Call<OnLastSeconds>(),
    Receive<RoomEnterBsResponse>().Call<OnBattle>(),
};
}   // namespace

// The table has static storage, so the span stays valid for the whole run and callers may keep it.
std::span<const Receiver> RoomPushReceivers() { return receivers; }
