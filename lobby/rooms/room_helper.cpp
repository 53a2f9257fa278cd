/*
 * Turns what the player does with rooms into messages to the lobby, and answers questions about
 * the current room. A request is identified by a RoomRequest and a room type: RoomRequestId gives
 * the message id for the pair, and WaitsForResponse whether to wait. Requests made inside a room
 * take the type from the current room and are dropped if there is none; creating, entering and the
 * tournament requests get it from the caller. The last part writes a room as Base64 text for a
 * link and reads it back; both directions must agree on the seven fields and their order.
 */
#include "lobby/rooms/room_helper.h"
#include "base/numbers.h"
#include "engine/web/web.h"
#include "lobby/actors/lobby_skills.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/modes.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/rooms/room_request_ids.h"
#include "native/base64.h"
#include "net/ask_lobby.h"
#include "net/net_manager.h"
#include "net/recovery/server_info_manager.h"
#include "platform/device/device.h"
#include "protocol/limits.h"
#include "protocol/messages/room_requests.h"

namespace MobaRoom {
using namespace GameMsg;
using enum RoomType;

namespace {
Ref<Room> CurRoom() { return RoomMgr::Instance().CurRoom(); }

void Send(RoomRequest request, RoomType type, const Message& message) {
    // An id of 0 means that this type has no such request, and it is dropped without a word.
    if (const int id = RoomRequestId(request, type))
        SendToLobby(id, message, WaitsForResponse(request, type));
}

// For the current room's type.
void Send(RoomRequest request, const Message& message) {
    // The type comes from the current room and not from the id in the message, so callers should
    // pass the current room's id.
    if (const Ref<Room> room = CurRoom()) Send(request, room->RoomInfo->Type, message);
}

// Ends the recursion of the overload below when no fields are left.
template <class M> void Set(M&) {}

// Takes pairs of a member pointer and its value, assigns the first pair and passes on the rest. A
// pointer without a value matches neither overload and doesn't compile.
template <class M, class Field, class Value, class... More>
void Set(M& message, Field field, const Value& value, const More&... more) {
    message.*field = value;
    Set(message, more...);
}

// Sets the room's id and the given fields: Send<RoomKickRequset>(request, roomId, &RoomKickRequset::Pos, pos)
template <class M, class... Fields>
void Send(RoomRequest request, std::int64_t roomId, const Fields&... fields) {
    // Fields that aren't named in the call keep the message's defaults.
    M message;
    message.RoomId = roomId;
    Set(message, fields...);
    Send(request, message);
}

// MatchRank needs a room, unless the player is alone.
bool CanMatchWithoutRoom(RoomType type, int maxPlayerNum) {
    // MatchRank with five players is refused and with one is accepted; other types pass with
    // whatever size.
    return type != MatchRank || maxPlayerNum == int(MaxPlayerNumType::singleType);
}

void FillRequest(CreateRoomRequest& message, RoomType type, const NewRoom& room) {
    message.IsAllowWatch = room.allowWatch;
    message.IsOpenJudge = room.openJudge;
    message.Password = room.password;
    // The caller's map counts only for Custom1V1, and 0 there means the type's usual map. Other
    // types ignore it.
    message.InstanceType = type == Custom1V1 && room.instanceType ? room.instanceType : MapOf(type);
    message.MaxPlayerNum = room.maxPlayerNum;
}
}   // namespace

// ---- Entering a room

void RoomHelper::CreateNewRoom(RoomType roomType, const NewRoom& room) {
    CreateRoomRequest message;
    FillRequest(message, roomType, room);
    // The tournament ids go only with this request; CreateRoomAndMatch leaves them out.
    message.CpId = room.cpId;
    message.CpVsId = room.cpVsId;
    Send(RoomRequest::CreateNewRoom, roomType, message);
}

void RoomHelper::CreateRoomAndMatch(RoomType roomType, const NewRoom& room) {
    // A ranked team is refused here without a message or a log entry.
    if (!CanMatchWithoutRoom(roomType, room.maxPlayerNum)) return;
    CreateRoomRequest message;
    FillRequest(message, roomType, room);
    Send(RoomRequest::CreateRoomAndMatch, roomType, message);
}

void RoomHelper::EnterRoom(std::int64_t roomId, const std::string& password, const std::string& roomsId,
                           RoomType roomType, int LadderLevel, int MaxPlayerNum, int From,
                           bool waitResponse) {
    EnterRoomRequset message;
    message.RoomId = roomId;
    message.Roomsid = roomsId;
    message.MaxPlayerNum = MaxPlayerNum;
    message.Extention.From = From;
    message.Extention.LadderLevel = LadderLevel;
    message.Password = password;
    // Doesn't go through Send, because here the caller decides whether to wait, and not
    // WaitsForResponse.
    if (const int id = RoomRequestId(RoomRequest::EnterRoom, roomType))
        SendToLobby(id, message, waitResponse);
}

void RoomHelper::EnterRoomInTurn(std::int64_t roomId, const std::string& password, const std::string& roomsId,
                                 RoomType roomType, int MaxPlayerNum) {
    // The zeros are the ladder level and the origin, which aren't given in this case.
    EnterRoom(roomId, password, roomsId, roomType, 0, MaxPlayerNum, 0, true);
}

// ---- In the current room

void RoomHelper::ExitRoom(std::int64_t roomId) { Send<ExitRoomRequset>(RoomRequest::ExitRoom, roomId); }

void RoomHelper::CancelMatchAndExit(std::int64_t roomId, int maxPlayerNum) {
    const Ref<Room> room = CurRoom();
    // The message is the same as in LadderCancelTeamMatch, and only the request differs. For a
    // ranked team nothing is sent, so the player stays in the room.
    if (room && CanMatchWithoutRoom(room->RoomInfo->Type, maxPlayerNum))
        Send<LadderCancelTeamMatchRequest>(RoomRequest::CancelMatchAndExit, roomId);
}

void RoomHelper::LadderCancelTeamMatch(std::int64_t roomId) {
    Send<LadderCancelTeamMatchRequest>(RoomRequest::LadderCancelTeamMatch, roomId);
}

void RoomHelper::LadderConfirmEnter(std::int64_t roomId) {
    Send<LadderConfireEnterRequest>(RoomRequest::LadderConfirmEnter, roomId);
}

void RoomHelper::InviteFriend(std::int64_t roomId, const std::string& password,
                              const std::vector<std::string>& friends) {
    const Ref<Room> room = CurRoom();
    if (!room) return;
    RoomHandlerInviteRequest message;
    message.RoomId = roomId;
    message.Friends.assign(friends.begin(), friends.end());
    message.Password = password;
    // Level and size matter only for ranked rooms. If the master's data isn't known, the level
    // keeps its default and the invitation is still sent.
    if (IsMatch_Rank(*room)) {
        if (const auto master = SummonerMgr::Instance().GetSummoner(room->RoomInfo->MasterUid()))
            message.LadderLevel = master->SummonerInfo->LadderLevel;
        message.MaxPlayerNum = room->RoomInfo->MaxPlayerNum;
    }
    Send(RoomRequest::InviteFriend, message);
}

void RoomHelper::OpenInvitePerMission(std::int64_t roomId, const std::string& uid) {
    using M = RoomHandlerOpenInvitePenrmissionRequest;
    Send<M>(RoomRequest::OpenInvitePerMission, roomId, &M::RoomerId, uid);
}

void RoomHelper::KickPlayer(std::int64_t roomId, int pos) {
    Send<RoomKickRequset>(RoomRequest::KickPlayer, roomId, &RoomKickRequset::Pos, pos);
}

void RoomHelper::SwitchPosition(std::int64_t roomId, int pos) {
    Send<SwitchPostionRequest>(RoomRequest::SwitchPosition, roomId, &SwitchPostionRequest::Pos, pos);
}

void RoomHelper::SwitchJudgeSeat(std::int64_t roomId, int pos, bool isOpen) {
    using M = SwitchJudgeSeatRequest;
    Send<M>(RoomRequest::SwitchJudgeSeat, roomId, &M::Pos, pos, &M::Flag, isOpen);
}

void RoomHelper::ReqSwapPosition(std::int64_t roomId, const std::string& target) {
    Send<ReqSwapPostionRequest>(RoomRequest::ReqSwapPosition, roomId, &ReqSwapPostionRequest::Target, target);
}

void RoomHelper::RespSwapPosition(std::int64_t roomId, int agree) {
    Send<RespSwapPostionRequest>(RoomRequest::RespSwapPosition, roomId, &RespSwapPostionRequest::Agree,
                                 agree);
}

bool RoomHelper::SendRoomChat(std::int64_t roomId, const std::string& content, ChatType flag) {
    const Ref<Room> room = CurRoom();
    if (!room) return false;
    RoomChatRequest message;
    message.RoomId = roomId;
    message.Content = content;
    message.Flag = flag;
    constexpr auto chat = RoomRequest::SendRoomChat;
    const RoomType type = room->RoomInfo->Type;
    const int id = RoomRequestId(chat, type);
    // AskLobby and TellLobby are called directly since their result is needed. With an id of 0
    // neither is called, and the result is false.
    const bool sent = id && (WaitsForResponse(chat, type) ? AskLobby(id, message) : TellLobby(id, message));
    // Only after a successful send, so a failed one leaves the chat's state as it was.
    if (sent) ChatManager::Instance().ClearTypeAhead();
    return sent;
}

// ---- Starting the battle

void RoomHelper::StartGame(std::int64_t roomId) { Send<StartGameRequset>(RoomRequest::StartGame, roomId); }

void RoomHelper::SelectHero(std::int64_t roomId, int heroId) {
    Send<SelectHeroRequset>(RoomRequest::SelectHero, roomId, &SelectHeroRequset::HeroId, heroId);
}

void RoomHelper::ConfirmSelectHero(std::int64_t roomId) {
    Send<ConfirmSelectHeroRequset>(RoomRequest::ConfirmSelectHero, roomId);
}

void RoomHelper::ConfirmSelectHeroData(std::int64_t roomId, int heroId, ConfirmDataType type, int value) {
    RoomConfireHeroSelectDataRequest message;
    message.RoomId = roomId;
    auto& hero = message.HeroInfo;
    hero.HeroId = heroId;
    // One choice is sent at a time: just the field for this type is set beside the hero's id, and
    // the others keep their defaults.
    switch (type) {
    case ConfirmDataType::skinId: hero.SkinId = value; break;
    case ConfirmDataType::runePageId: hero.RunePageId = value; break;
    case ConfirmDataType::geniusSkillId: hero.GeniusSkillId = value; break;
    case ConfirmDataType::petId: hero.PetId = value; break;
    case ConfirmDataType::way: hero.Way = value; break;
    }
    Send(RoomRequest::ConfirmSelectHeroData, message);
}

// ---- Tournaments

void RoomHelper::AdjustPosition(RoomType roomType, std::int64_t roomId, int fromId, int toId) {
    RoomAdjustPositionRequest message;
    message.RoomId = roomId;
    message.FromPos = fromId;
    message.ToPos = toId;
    // With the type given by the caller, this also works when the player isn't in the room, as
    // does PenalizeWaiver.
    Send(RoomRequest::AdjustPosition, roomType, message);
}

void RoomHelper::PenalizeWaiver(RoomType roomType, std::int64_t roomId, int cpId,
                                const std::vector<std::string>& teamIds) {
    PenalizeWaiverRequest message;
    message.CpId = cpId;
    message.RoomId = roomId;
    message.TeamIds.assign(teamIds.begin(), teamIds.end());
    Send(RoomRequest::PenalizeWaiver, roomType, message);
}

// ---- About rooms

bool RoomHelper::IsOpenRecommendWay() {
    const Ref<Room> room = CurRoom();
    return room && ModeOf(room->RoomInfo->Type).hasLaneChoice;
}

bool RoomHelper::IsMatch1V1() { return RoomMgr::Instance().Is({Match1V1}); }

bool RoomHelper::IsRankSingle() {
    // The order matters: CurRoom() is dereferenced only after the room has proved to be a ranked
    // one.
    return RoomMgr::Instance().IsMatch_Rank() &&
           CurRoom()->RoomInfo->MaxPlayerNum == int(MaxPlayerNumType::singleType);
}

bool RoomHelper::IsSolo() { return IsRankSingle() || IsMatch1V1(); }

bool RoomHelper::IsCustomRoom() {
    const RoomType type = RoomMgr::Instance().CurRoomType();
    // Custom duels don't count here, though IsCustom holds for them.
    return IsCustom(type) && !IsDuel(type);
}

bool RoomHelper::IsMatch_Rank(const Room& room) { return IsRanked(room.RoomInfo->Type); }

Ref<Summoner> RoomHelper::GetFirstSummoner(const Room& room) {
    // The first in the order of Summoners() who isn't a referee; null if there is nobody else.
    for (const Ref<Summoner>& summoner : room.RoomInfo->Summoners())
        if (!summoner->IsReferee()) return summoner;
    return nullptr;
}

bool RoomHelper::IsPlayerTeammate(const Room* room, int thisSeat, int& playerSeat) {
    // Set first, so that the caller gets -1 whenever the player's seat can't be found.
    playerSeat = -1;
    const char* const missing = !room ? "Room" : !room->RoomInfo ? "Room.RoomInfo" : nullptr;
    if (missing) GameLogging::Error("Can't tell whether a player is a teammate: {0} is missing", missing);
    if (missing) return false;
    const int pos = room->RoomInfo->PlayerSeatIndex();
    if (pos < 0 || !room->RoomInfo->SeatsInfo[pos].Summoner()) return false;
    // Set even if the result turns out false, so the caller learns the player's seat when asking
    // about an opponent too. Whole division then gives the camp: with five seats per camp, seats 3
    // and 4 both give 0 and are teammates, while 4 and 5 give 0 and 1 and aren't. Seats from
    // playerSeats on belong to no camp.
    playerSeat = pos;
    // In a tournament, this holds only once heroes are chosen.
    return thisSeat < playerSeats && playerSeat < playerSeats &&
           thisSeat / seatsPerCamp == playerSeat / seatsPerCamp;
}

void RoomHelper::GetTalentSkillsLs(std::vector<int>& list) {
    // Without a current room the list is left as it was, not emptied.
    if (const Ref<Room> room = CurRoom())
        list = TalentSkillsMgr::Instance().GetTalentLs(room->RoomInfo->Type);
}

void RoomHelper::GetTrainingTalentSkillsLs(std::vector<int>& list) {
    // Uses a fixed type, so unlike the method above it needs no current room.
    list = TalentSkillsMgr::Instance().GetTalentLs(Training);
}

bool RoomHelper::SendSelected(ConfirmDataType type, int value) {
    const Ref<Room> room = CurRoom();
    if (room)
        room->RaiseEvent(RoomEventDefine::ROOM_CONFIRM_SELECT_DATA_REQUEST, RoomConfirmDataArgs{type, value});
    // True says only that there was a room to receive the event, not that the choice was sent or
    // accepted.
    return bool(room);
}

// ---- Rooms as texts: id, password, the server's other id, type, origin, ladder level, size

constexpr int levelOffset = 591, levelUnit = 256;   // how the level is written

int RoomHelper::MasterLadderLevel(const Room& room) {
    const Ref<Summoner> master = SummonerMgr::Instance().GetSummoner(room.RoomInfo->MasterUid());
    // 0 stands for a master whose data isn't known.
    return master ? master->SummonerInfo->LadderLevel : 0;
}

std::string RoomHelper::GetRoomDescByType(RoomType type) {
    const char* const key = ModeOf(type).name;
    // The mode's name is a key for the translated text; a mode without one gives an empty text.
    return *key ? LocalText(key) : "";
}

std::string RoomHelper::GetRoomInfoByBase64() {
    const Ref<Room> room = CurRoom();
    if (!room) return "";
    const RoomInfo& info = *room->RoomInfo;
    constexpr int fromLink = 1;
    // A ladder level of 10 is written as 10 * 256 + 591 = 3151. A change to the fields here needs
    // the same change in EnterRoomByBase64.
    return ToBase64(Format("{0},{1},{2},{3},{4},{5},{6}", info.Id, info.Password, info.RoomsId, info.Type,
                           fromLink, MasterLadderLevel(*room) * levelUnit + levelOffset, info.MaxPlayerNum));
}

void RoomHelper::EnterRoomByBase64(const std::string& text) {
    constexpr std::size_t count = 7;
    const std::vector<std::string> fields = Split(FromBase64(text).value_or(""), ",");
    // Text that can't be decoded becomes an empty string, has too few fields, and is ignored here.
    if (fields.size() != count) return;
    // A field that isn't a number counts as 0 and doesn't stop the request.
    const auto number = [&](int field) { return ParseNumber<int>(fields[field]).value_or(0); };
    // Undoes levelOffset and levelUnit: (3151 - 591) >> 8 is 2560 / 256 = 10, so the shift must
    // change together with levelUnit. The subtraction is done in 64 bits because a very low number
    // would overflow an int.
    const int level = int((std::int64_t(number(5)) - levelOffset) >> 8);
    // Size and origin are fields 6 and 4, as EnterRoom takes them in the opposite order to the
    // text. The last argument means that nothing waits for the answer.
    EnterRoom(ParseNumber<std::int64_t>(fields[0]).value_or(0), fields[1], fields[2], RoomType(number(3)),
              level, number(6), number(4), false);
}

std::string RoomHelper::GetCSRoomURL() {
    const Ref<ServerInfo> server = ServerInfoManager::Instance().GetAnalyticsServer("CSRoom");
    // Callers must expect an empty link while the server isn't known.
    if (!server) return "";
    // The link contains the room's password, so only its beginning is logged.
    GameLogging::Warn("The web shows the room at {0}", server->Domain());
    // Base64 can contain +, / and =, which have meanings of their own in a link, so the key has to
    // be escaped.
    return Format("http://{0}?key={1}&type={2}&CSRoom={3}", server->Domain(),
                  UrlEscaped(GetRoomInfoByBase64()), UrlEscaped(Device::Instance().GetUniqueName()),
                  RoomMgr::Instance().CSRoomID);
}
}   // namespace MobaRoom
