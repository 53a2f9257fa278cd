/*
 * Handles the lobby's answers to the player's room requests, from entering a room to starting a
 * battle. The table at the end gives each response its steps: a tip, an event, a handler from this
 * file, or several of these. Handlers whose row has Tip() leave the code to it; the others look at
 * the code themselves. Those that need the current room look it up when the answer arrives and
 * return quietly without one, since the player may have left in the meantime.
 */
#include "base/fatal_define.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/chat/chat_messages.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/mates/events.h"
#include "lobby/rooms/messages/room_messages.h"
#include "lobby/rooms/room_creators.h"
#include "lobby/rooms/room_help.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/room_requests.h"

// The lobby's responses to players' requests about rooms. Most only report errors: changes arrive as pushes
// to all members.
namespace {
using namespace GameMsg;
using namespace MobaRoom;
using GameUI::Window;

// ---- Entering a room

void ShowOpenTip(const ModuleOpenData& rule, const char* standard) {
    // The standard text is the fallback for a rule that doesn't answer with a tip of its own.
    Window::Hint(rule.IsMsgResponse() ? rule.OpenTip() : standard);
}

void OnEnter(const EnterNewRoomResponse& answer) {
    // Ordered by CurrentState, which counts from 1: state 3 shows busy[2], "Room.PlayerFighting".
    // A new state's text must go to the matching place.
    static constexpr const char* busy[] = {"Room.PlayerTeaming", "Room.PlayerMatching", "Room.PlayerFighting",
                                           "Room.PlayerOutLine", "Room.PlayerBeFight"};
    const UserInfoManager& user = UserInfoManager::Instance();
    switch (answer.Code) {
    case 0: return;   // the room itself follows
    case AnswerCode::NoFreeSeat: return Raise(LobbyEvent::QUICKLY_ENTER_ROOM_FAIL);
    case AnswerCode::RankClosed: return ShowOpenTip(*user.RankOpenData, "LimitedOpen.RankTip");
    case AnswerCode::SingleClosed: return ShowOpenTip(*user.SingleOpenData, "LimitedOpen.SingleTip");
    case AnswerCode::Busy:
        // States outside 1 to 5, including a missing one that reads as 0, leave the switch and get
        // the general tip for the code.
        if (const int state = int(answer.CurrentState); state >= 1 && state <= int(std::size(busy)))
            return Window::Hint(busy[state - 1]);
    }
    Window::ShowErrorCodeTip(answer.Code);
}

void OnRoomList(const GetRoomListResponse& answer) {
    // Returns before anything is stored, so the earlier count and rooms stay as they were.
    if (UserInfoManager::Instance().UserState.Value() == UIEnum::UserState::Lobby_MatchRoom)
        return GameLogging::Warn("Ignoring the room list: the player is already in a room");
    // The lobby's own total, which may exceed the rows it sends: 37 can come with a single room.
    RoomMgr::Instance().roomListCount = answer.RoomNumber;
    for (const auto& row : answer.RoomsInfo)
        RoomCreatorFactory::CreateRoom(RoomHelp::CreateRoomInfo({.id = row.RoomId,
                                                                 .name = *row.MasterName,
                                                                 .type = RoomType(row.RoomType),
                                                                 .number = row.Number,
                                                                 .maxNumber = row.MaxNumber,
                                                                 .locked = row.Locked}));
    // Raised after the loop, so that listeners find the count and the new rooms in place.
    Raise(LobbyEvent::GET_ROOM_LIST);
}

// ---- In a room

void OnAdjusted(const RoomAdjustPositionResponse& answer) {
    if (answer.Code == 0) return;
    Raise(RoomEventDefine::ROOM_ADJUST_POSITION_ERROR_REFRESH);   // the dragged member returns to their seat
    Window::ShowErrorCodeTip(answer.Code);
}

void OnChat(const RoomChatResponse& answer) {
    if (!RoomMgr::Instance().CurRoom()) return;
    // Outside teaming and matching, success and refusal alike go out as a result event with the
    // code, and no tip is shown here.
    if (!IsGathering()) return RaiseResult(ELobbyMsgProto::LadderRoomChat, answer.Code);
    // False means that the lobby accepted the message. After a refusal, which has then been shown,
    // GiveBack runs instead of the event.
    if (!ShowIfRefused(answer.Code))
        return Raise(LobbyEvent::LOBBY_ROOMCHAT_ADDCHATDATA);   // the player's message
    GiveBack<RoomChatRequest>();
}

void OnInvitePermission(const RoomHandlerOpenInvitePenrmissionResponse&) {
    const auto room = RoomMgr::Instance().CurRoom();
    if (!room) return;
    // The master may have allowed another member since.
    room->uid = *AnsweredRequest<&RoomHandlerOpenInvitePenrmissionRequest::RoomerId>(room->uid);
    // Comes after uid is set, so that listeners on the room can read from it whom the answer
    // concerns.
    room->RaiseEvent(RoomEventDefine::ROOM_OPEN_INVITE_MISSION_RESPONSE);
}

// ---- Finding a match

// TooLate isn't an error: the match has just been found, and asks the player to accept.
template <class Answer> void OnCancelled(const Answer& answer) {
    if (answer.Code != AnswerCode::TooLate) ShowIfRefused(answer.Code);
}

void OnMatchConfirmed(const LadderConfireEnterResponse&) {
    const auto room = RoomMgr::Instance().CurRoom();
    // An answer that arrives in another state is dropped, as the room is no longer, or not yet,
    // waiting for players to accept.
    if (!room || room->RoomInfo->States != RoomStates::ConfirmMatch) return;
    room->RaiseEvent(RoomEventDefine::ROOM_CONFIRM_ENTER,
                     RoomPosArgs{.pos = room->RoomInfo->PlayerSeatIndex()});
    Raise(LobbyEvent::Room_SURE_MATCH);
}

void OnReady(const LadderTeamReadyResponse&) {
    const auto room = RoomMgr::Instance().CurRoom();
    // Null covers two cases: there is no current room, or the player has no seat in it.
    SeatInfo* const seat = room ? room->RoomInfo->GetSeatInfo(SummonerMgr::Instance().PlayerUid) : nullptr;
    if (!seat) return;
    // The new state isn't read from the answer but made by flipping the local one. Each accepted
    // request must therefore be handled once: a second pass would undo the first.
    seat->Readystate = !seat->Readystate;
    Raise(RefloatMateEventDefine::UpdatePlayerReadyState);
}

// ---- Starting the battle

// The names of the players the client knows.
template <class List> std::string NamesOf(const List& players) {
    // Players without a summoner are left out, so the result can be shorter than the list, or
    // empty. With uids 1, 9 and 2, where 9 is unknown, it is "Ann, Bob".
    std::string names;
    for (const auto& player : players)
        if (const auto summoner = SummonerMgr::Instance().GetSummoner(*player.Uid)) {
            const std::string& name = summoner->SummonerInfo->Name;
            // The text joins two parts at a time: the names so far and the next one.
            names = names.empty() ? name : LocalText("Text.List", names, name);
        }
    return names;
}

void OnStart(const StartGameResponse& answer) {
    enum {
        BattleError = 100,
        PlayerPunished = 4032,
        MembersPunished = 4033,
        BadReputation = 4040,
        MembersReputation = 4041
    };
    const int reputation = UserInfoManager::Instance().ReqRankReputation;
    switch (answer.Code) {
    case 0: return;
    case PlayerPunished:
        if (!RoomMgr::Instance().CheckPunishStatuses()) return;   // a window has said why
        GameLogging::Fatal(FatalDefine::startGameCode4032,
                           "The lobby says that the player is punished, but the punishment is unknown");
        // Leads to the general tip below, so the player still sees the code when no window could
        // explain it.
        break;
    case MembersPunished:
        // Without the list there is nobody to name, and nothing is shown. A list that is present
        // but empty differs: then the names come from ForbidUids.
        if (!answer.HasPunishUids) return;
        return Window::Alert(answer.PunishUids.empty() ? LocalText("ServerForbid", NamesOf(answer.ForbidUids))
                                                       : LocalText("4033", NamesOf(answer.PunishUids)));
    case BattleError: return Window::Hint("Tip.BattleError");
    case BadReputation: return Window::Hint(LocalText("Room.UserReputationNotEnough", reputation));
    case MembersReputation:
        if (!answer.HasRepLackUids) return;
        return Window::Hint(
            LocalText("Room.FriendReputationNotEnough", NamesOf(answer.RepLackUids), reputation));
    case AnswerCode::MateNotReady: return Window::Hint("Msg_ParnerNotPrepare");
    }
    Window::ShowErrorCodeTip(answer.Code);
}

// A refusal is both shown and raised as a result: code 3 gives the tip and then the event, code 0
// only the event.
void OnHeroConfirmed(const ConfirmSelectHeroResponse& answer) {
    ShowIfRefused(answer.Code);
    RaiseResult(ELobbyMsgProto::AILadderConfirmSelectHero, answer.Code);
}

void OnHeroDeselected(const RankLadderDeselectHeroResponse& answer) {
    GameLogging::Debug("The lobby answered a hero's deselection: {0}", answer.Code);
    ShowIfRefused(answer.Code);
    RaiseResult(ELobbyMsgProto::RankLadderDeselectHero, answer.Code);
}

void OnRolled(const RoomRollResponse& answer) {
    if (answer.Code != 0) return Window::Alert(std::to_string(answer.Code));
    if (const auto player = SummonerMgr::Instance().Player()) {
        auto& count = player->SummonerInfo->RolledCount();
        // Adds to the number that ReadSummoner took from the whole room's RollTimes; a refused
        // roll has returned above and doesn't count.
        count.SetValue(count.Value() + 1);
    }
}

void OnVoiceOpened(const OpenBattleVoiceResponse& answer) {
    // Failures of voice chat go to the log alone; the player gets no tip.
    if (answer.Code != 0) GameLogging::Error("Can't open the battle's voice chat: {0}", answer.Code);
}

void OnVoiceClosed(const CloseBattleVoiceResponse& answer) {
    if (answer.Code != 0) GameLogging::Error("Can't close the battle's voice chat: {0}", answer.Code);
}

// A row without Tip() needs a handler that checks the code, or a refusal would pass unnoticed.
constexpr Receiver receivers[] = {
    Receive<EnterNewRoomResponse>().DropOutdated().Call<OnEnter>(),
    Receive<GetRoomListResponse>().DropOutdated().Tip().Call<OnRoomList>(),

    Receive<ExitRoomResponse>().DropOutdated().Tip(),
    Receive<RoomKickResponse>().Tip(),
    Receive<SwitchPostionResponse>().Tip(),
    Receive<SwitchJudgeSeatResponse>().Tip(),
    Receive<ReqSwapPostionResponse>().Tip(),
    Receive<RespSwapPostionResponse>().Tip(),
    Receive<RoomAdjustPositionResponse>().Call<OnAdjusted>(),
    Receive<RoomChatResponse>().Call<OnChat>(),
    Receive<RoomHandlerInviteResponse>().Tip(),
    Receive<RoomHandlerOpenInvitePenrmissionResponse>().Tip().Call<OnInvitePermission>(),
    Receive<PenalizeWaiverResponse>().Tip(),

    Receive<LadderCancelTeamMatchResponse>().Call<OnCancelled<LadderCancelTeamMatchResponse>>(),
    Receive<LadderCancelMatchAndExitResponse>().Call<OnCancelled<LadderCancelMatchAndExitResponse>>(),
    Receive<LadderConfireEnterResponse>().Tip().Call<OnMatchConfirmed>(),
    Receive<LadderTeamReadyResponse>().Tip().Call<OnReady>(),

    Receive<StartGameResponse>().DropOutdated().Call<OnStart>(),
    Receive<SelectHeroResponse>().Tip(),
    Receive<ConfirmSelectHeroResponse>().Call<OnHeroConfirmed>(),
    Receive<RankLadderDeselectHeroResponse>().Call<OnHeroDeselected>(),
    Receive<RoomRollResponse>().Call<OnRolled>(),
    Receive<RoomConfireHeroSelectDataResponse>().Tip().Raise(LobbyEvent::REFRESH_CONFIRMHERO_SELECTDATA),

    Receive<OpenBattleVoiceResponse>().Call<OnVoiceOpened>(),
    Receive<CloseBattleVoiceResponse>().Call<OnVoiceClosed>(),
};
}   // namespace

// The table has static storage, so the span stays valid after the return.
std::span<const Receiver> RoomAnswerReceivers() { return receivers; }
