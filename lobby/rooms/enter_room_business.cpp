/*
 * Brings the player into a room that the lobby has sent. OnReceiveEnterRoom builds a Room from the
 * snapshot, seats its members and passes on what only some rooms have; then EnterRoom makes it the
 * current one, or RememberRoom keeps it for a reconnect. OnReceiveEnterNPRoom instead starts from
 * a room that is already known and either rebuilds it as a social room or, during a battle,
 * prepares it for later. Rooms are created hidden, so they can be filled before they are shown.
 */
#include "lobby/rooms/enter_room_business.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "engine/text/told_text.h"
#include "lobby/chat/events.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/lobby_reconnect_manager.h"
#include "lobby/rooms/mates/events.h"
#include "lobby/rooms/messages/args.h"
#include "lobby/rooms/messages/room_member.h"
#include "lobby/rooms/room_creators.h"
#include "lobby/rooms/room_help.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/draft/events.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/rooms.h"

namespace MobaRoom {
namespace {
using namespace GameMsg;
namespace Event = RoomEventDefine;
using Snapshot = EnterRoomResponse::MsgRoomInfo;
using Seat = Snapshot::MsgRoomersInfo;

// Returns null if the factory makes no room for this info; both callers stop there.
Ref<Room> CreateRoom(const Ref<RoomInfo>& info) {
    const Ref<Room> room = RoomCreatorFactory::CreateRoom(info);
    if (!room) return nullptr;
    room->EnableRoom();
    room->EnableView(false);   // until it is the current one
    return room;
}

void TellScreens() {
    Raise(RefloatMateEventDefine::ShowVoiceActorBubble);
    Raise(LobbyEvent::LOBBY_ROOM_STATE_UA);
}

// ---- The members

bool HasConfirmed(const Seat& seat, RoomStates state) {
    // Which field counts depends on the room's state: ConfirmEnter while the match is being
    // confirmed, Confirmed during the two hero selection states. In other states a real player
    // counts as unconfirmed, while an AI is confirmed in every state.
    if (seat.IsAi) return true;
    if (state == RoomStates::ConfirmMatch) return seat.RoomerInfo.ConfirmEnter;
    return (state == RoomStates::SelectHeroSelect || state == RoomStates::SelectHeroReady) &&
           seat.RoomerInfo.Confirmed;
}

// Writes the master and the ready state into RoomInfo before ROOM_POS_INFO_UPDATE, so that its
// listeners find them there. The confirmation is raised earlier still.
void SeatMember(Room& room, int pos, const Seat& seat) {
    const auto& roomer = seat.RoomerInfo;
    RoomInfo& info = *room.RoomInfo;
    const Ref<SummonerInfo> summoner = ReadSummoner(seat);
    const Ref<SummonerBPInfo> bpInfo = make<SummonerBPInfo>();
    bpInfo->SelectPickHero.SetValue(roomer.AdvanceHeroId);
    bpInfo->OftenUseHeroes = roomer.OftenUseHero;
    if (HasConfirmed(seat, info.States)) room.RaiseEvent(Event::ROOM_CONFIRM_ENTER, RoomPosArgs{.pos = pos});
    if (roomer.IsMaster) info.SetMasterUid(summoner->Uid);
    // There may be no seat at this position; the ready state is then dropped, but the update event
    // is still raised.
    if (SeatInfo* const place = info.SeatAt(pos)) place->Readystate = roomer.Readystate;
    room.RaiseEvent(Event::ROOM_POS_INFO_UPDATE,
                    RoomPosArgs{.roomId = info.Id,
                                .pos = pos,
                                .swapPosState = SwapStates(roomer.SwapPosState),
                                .spRoomerId = *roomer.SpRoomerId,
                                .spCountDownTime = roomer.SpCountDownTime,
                                .roomAction = RoomAction::Enter,
                                .summonerInfo = summoner,
                                .summonerBpInfo = bpInfo,
                                .summonerType = seat.IsAi ? SummonerType::AI : SummonerType::RealPlayer});
}

void InitRoomSummoner(Room& room, const Snapshot& snapshot) {
    // Counts entries without a member too, so positions match the snapshot. In a list of a member,
    // an empty seat and another member, the second member gets position 2, not 1.
    int pos = 0;
    for (const Seat& seat : snapshot.RoomersInfo) {
        if (seat.HasRoomerInfo) SeatMember(room, pos, seat);
        // Independent of whether someone sits there, but it needs both fields, so a partly
        // described seat keeps its lock state.
        if (seat.HasIsJudgeSeat && seat.HasIsOpenSeat)
            room.RaiseEvent(Event::ROOM_RESP_LOCK_SEAT, RoomLockSeatArgs{pos, seat.IsOpenSeat != 0});
        ++pos;
    }
}

// ---- What only some rooms have

void SetEnterBSAddress(Room& room, const EnterRoomResponse& answer) {
    const auto& server = answer.BattleInfo;
    // Without a token there is no battle server to join, and the room keeps the bsArgs it has.
    if (answer.HasBattleInfo && !server.Token.value_or("").empty())
        room.bsArgs = {server.HadNotifiedEnter, 0, *server.GateIp, server.GatePort, *server.Token};
}

// Gathers the teams first and raises one event with the complete data; a room without this part
// raises nothing.
void SetCpRoom(Room& room, const Snapshot& snapshot) {
    if (!snapshot.HasCpRoomInfo) return;
    const auto& from = snapshot.CpRoomInfo;
    CpRoomArgs args{from.CpType, from.CpId, from.CpStep, from.CpUseRune == 1, from.CpRoomTime};
    for (const auto& team : from.CpTeamsInfo)
        args.teams.push_back({*team.TeamId, ToldText(*team.Name), *team.NameAbbr, team.Medal, team.Score});
    room.RaiseEvent(Event::ROOM_CP_INFO_SET, args);
}

void SetFireRoomInfo(Room& room, const Snapshot& snapshot) {
    if (snapshot.HasFireRoomInfo)
        room.RaiseEvent(Event::ROOM_FIRE_INFO_SET, FireRoomSetArgs{snapshot.FireRoomInfo.BanHeroes});
}

void ConferenceidAudio(const Snapshot& snapshot) {
    // An invalid id is an error and is logged, whereas a missing conference is normal and just
    // ends the function.
    if (snapshot.RoomId < 1)
        return GameLogging::Error("Can't rejoin the voice chat: invalid room id {0}", snapshot.RoomId);
    if (snapshot.Conferenceid.value_or("").empty()) return;
    VoicedChatArgs voice{*snapshot.Conferenceid, snapshot.RoomId};
    Raise(QJChatEventDefine::QJCHAT_RECONNECT_VOIP_CONFERENCE, voice);
    GameLogging::Debug("Rejoining voice chat {0} of room {1}", voice.Conferenceid, voice.Roomid);
}

// Passes on the draft's data before the open swap requests that belong to it.
void EnterRoomBPBusiness(Snapshot& snapshot) {
    if (snapshot.HasBpMatchInfo)
        Raise(LobbyBPEventDefine::PUSH_EnterRoomBPData, EventArg::Record(snapshot.BpMatchInfo));
    for (const Seat& seat : snapshot.RoomersInfo) {
        const auto& roomer = seat.RoomerInfo;
        // Only swaps in the state Response are passed on. HasRoomerInfo is tested as well, because
        // empty seats are in the list too.
        if (!seat.HasRoomerInfo || SwapStates(roomer.SpHeroState) != SwapStates::Response) continue;
        // The countdown is divided by 1000 and the fraction dropped, so 15900 becomes 15.
        LobbyBPReqSwapArgs args{*roomer.SpHeroRoomerId, *roomer.Uid, int(roomer.SpHeroCountDownTime / 1000)};
        Raise(LobbyBPEventDefine::PUSH_BPReqSwapHero, args);
    }
}

// ---- Entering the room

void EnterRoom(Room& room, const RoomInfo& info) {
    // The room becomes the current one before it is shown and before its events, so listeners that
    // ask RoomMgr for the current room get this one. The state comes after
    // ROOM_QUERY_ROOMINFO_FINISHED, when the members are already seated.
    RoomMgr::Instance().SetCurRoom(info.Id);
    room.EnableView(true);   // also if the lobby sends the current room again
    room.RaiseEvent(Event::ROOM_QUERY_ROOMINFO_FINISHED);
    room.SetRoomStates(info.States);
    TellScreens();
}

void RememberRoom(const RoomInfo& info) {   // LobbyReconnectManager enters one once all have arrived
    RoomMgr::Instance().SaveCacheRoom(info.Id);
    Raise(LobbyEvent::QUERY_CONNECTION_ROOMINFO);
}
}   // namespace

// QUICKLY_ENTER_ROOM_FAIL is also raised by OnReceiveEnterRoom below, so a full room ends up in
// OnFull by way of this subscription.
void EnterRoomBusiness::OnStart() {
    Listen<&EnterRoomBusiness::OnReceiveEnterRoom>(Event::ROOM_RECEIVE_ENTER_ROOM);
    Listen<&EnterRoomBusiness::OnReceiveEnterNPRoom>(Event::ROOM_RECEIVE_ENTER_NPROOM);
    Listen<&EnterRoomBusiness::OnFull>(LobbyEvent::QUICKLY_ENTER_ROOM_FAIL);
    Listen<&EnterRoomBusiness::OnBattleServerDie>(LobbyEvent::BATTLE_SERVER_DIE);
}

void EnterRoomBusiness::OnBattleServerDie() { ReconnectHelper::BattleServerDie(); }

void EnterRoomBusiness::OnFull() {   // the list of rooms offers to create one instead
    if (UserInfoManager::Instance().UserState.Value() != UIEnum::UserState::Lobby_RoomList)
        GameUI::Window::ShowErrorCodeTip(AnswerCode::NoFreeSeat);
}

void EnterRoomBusiness::OnReceiveEnterRoom(EnterRoomResponse& answer) {
    // Tested before ShowIfRefused, which would otherwise handle a full room like any other
    // refusal.
    if (ExitReason(answer.Code) == ExitReason::NO_FREE_SEAT)
        return Raise(LobbyEvent::QUICKLY_ENTER_ROOM_FAIL);
    if (ShowIfRefused(answer.Code)) return;

    RoomMgr& rooms = RoomMgr::Instance();
    // Rooms that are idle or invalid are cleared out before the new one is created.
    for (const RoomStates over : {RoomStates::Idle, RoomStates::Invalid}) rooms.RemoveRoom(over);
    if (!answer.HasRoomInfo)
        return GameLogging::Error("The lobby let the player into a room, but sent no room data");
    Snapshot& snapshot = answer.RoomInfo;
    const Ref<Room> room = CreateRoom(RoomHelp::CreateRoomInfo(answer));
    if (!room) return;
    const Ref<RoomInfo> info = room->RoomInfo;
    const UserInfoManager& user = UserInfoManager::Instance();
    if (user.SeesBattle()) room->fromType = FromType::Battle;
    // The members and the optional parts go in before the room is entered or remembered, so it is
    // complete by the time it is shown.
    InitRoomSummoner(*room, snapshot);
    SetEnterBSAddress(*room, answer);
    SetCpRoom(*room, snapshot);
    SetFireRoomInfo(*room, snapshot);
    // After a reconnect the room isn't made current here; it is remembered and stays hidden.
    if (answer.HasIsReconnect && answer.IsReconnect == 1)
        RememberRoom(*info);
    else
        EnterRoom(*room, *info);
    // This and the draft data follow in both cases, for a remembered room as well as an entered
    // one.
    ConferenceidAudio(snapshot);
    EnterRoomBPBusiness(snapshot);
    // Resets the flag as it reads it, so one request to create such a room raises the event once.
    if (std::exchange(rooms.CreateCSRoom, false)) Raise(LobbyEvent::LOBBY_CSROOM_CREATE);
}

// Needs a room that RoomMgr already knows by this id, since the push brings little more than the
// id and the countdown.
void EnterRoomBusiness::OnReceiveEnterNPRoom(const PushRoomToCatchTeam& push) {
    RoomMgr& rooms = RoomMgr::Instance();
    const UserInfoManager& user = UserInfoManager::Instance();
    const Ref<Room> room = rooms.GetRoom(push.RoomId);
    if (!room)
        return GameLogging::Error("Unknown room {0} for two; {1} rooms are known, player state: {2}",
                                  push.RoomId, rooms.RoomCount(), user.UserState.Value());

    room->RoomInfo->ResetDefaultSeatInfoReady();   // as the lobby does
    // During a battle the existing Room object is kept and merely reset, and the screens aren't
    // told.
    if (user.SeesBattle()) {                       // the player enters it afterwards
        room->RoomInfo->SetLifeTimeMs(push.CountDownTime);
        room->fromType = FromType::Battle;
        room->bsArgs = {};                              // the next battle sends its own
        room->RoomInfo->States = RoomStates::Teaming;   // unless the others have moved on by then
        return room->Clear();
    }
    // The new info is derived from the old room, so this has to come before that room is removed.
    const Ref<RoomInfo> info = RoomHelp::CreateRoomInfo(*room->RoomInfo);
    info->Id = push.RoomId;
    info->SetLifeTimeMs(push.CountDownTime);
    // The old room has the same id as its replacement, so it goes before the new one is created.
    rooms.RemoveRoom(push.RoomId);
    const Ref<Room> social = CreateRoom(info);
    if (!social) return;
    // Set after the factory has run, which therefore doesn't see this target, but before the room
    // becomes the current one.
    info->RoomTarget = RoomTarget::Soclial;
    rooms.SetCurRoom(info->Id);
    social->SetRoomStates(info->States);
    TellScreens();
}
}   // namespace MobaRoom
