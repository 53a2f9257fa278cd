/*
 * Applies room events to the room's data: master, countdown, seats, invite permissions and the
 * players' own details. The handlers are grouped into one table per Feature, and
 * AddDataControllers gives a room a controller for each feature its type lists. Most handlers
 * write to RoomInfo and its seats. Those about the match and hero selection also raise
 * ROOM_FSM_STATE events, which the state controller answers. When the player leaves or is kicked
 * out, the room is taken out of RoomMgr before the ROOM_VM event is raised.
 */
#include "base/fatal_define.h"
#include "base/game_time.h"
#include "core/events/ui_event_manager.h"
#include "lobby/players/events.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/unused/rooms/events.h"
#include "lobby/unused/rooms/room_controllers.h"
#include "lobby/unused/rooms/room_mgr.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

// Records what the lobby reports about a room, before the room's screens are notified.
namespace GameRoom {
namespace {
namespace Event = GameRoomEventDefine;

// ---- Master, time, players

void SetMasterUid(Room& room, const RoomMasterArgs& args) { room.RoomInfo->MasterUid = args.masterUid; }

// Takes milliseconds, and restarts the countdown as well as changing its length.
void SetLifeTime(Room& room, const RoomLifeTimeArgs& args) {
    room.RoomInfo->SetStateLifeTimeMs(args.lifeTime);
}

void OnEnter(Room& room, const RoomEnterArgs& args) {
    SeatInfo* const seat = room.RoomInfo->GetSeatInfo(args.pos);
    // An entry without player data, or for a seat that doesn't exist, changes nothing; GetSeatInfo
    // has already reported the bad position.
    if (!seat || !args.summonerInfo) return;
    const Ref<Summoner> summoner =
        SummonerCreator::CreateRoomSummoner(args.summonerInfo, args.summonerBPInfo.get());
    summoner->SummonerType = args.summonerType;
    // The seat keeps just the id. SeatInfo::Summoner looks the player up by it whenever it is
    // asked.
    seat->SummonerUid = summoner->InstanceID();
}

// Withdraws the player's invite permission and frees the seat; either part can be missing. An
// empty uid, as from a seat that was already free, is skipped because SetInvitePermission would
// log an error.
void Leave(Room& room, SeatInfo* seat, const std::string& uid) {
    if (!uid.empty()) room.RoomRelationship.SetInvitePermission(uid, false);
    if (seat) seat->Clear();
}

// Finds the seat by position, so a wrong position is reported as a fault.
void OnExitOthers(Room& room, const RoomExitArgs& args) {
    Leave(room, room.RoomInfo->GetSeatInfo(args.pos), args.uid);
}

// Finds the seat by player. If the player isn't seated, the lookup quietly gives null and just the
// permission is withdrawn.
void OnKickOutOthers(Room& room, const RoomKickArgs& args) {
    Leave(room, room.RoomInfo->GetSeatInfo(args.uid), args.uid);
}

void OnExitSelf(Room& room, const RoomBeExitArgs& args) {
    RoomMgr::Instance().RemoveRoom(room.RoomInfo->Id);
    // The room has left RoomMgr by now, so the news goes out through Raise and not as an event of
    // the room.
    Raise(Event::ROOM_VM_EXIT_SELF, args);
}

void OnKickOutSelf(Room&, const RoomBeKickOutArgs& args) {
    RoomMgr::Instance().RemoveRoom(args.roomId);
    Raise(Event::ROOM_VM_KICKOUT_SELF, args);
}

// Passes changed details on to the player in the seat, as one event per detail. A 0 or an empty
// text counts as not told: with level 30, an empty name and zeros elsewhere, SUMMONER_LEVEL is the
// one event raised.
void OnSummonerInfo(Room& room, const RoomSummonerInfoArgs& args) {
    constexpr int faultCode = FatalDefine::RoomBaseControllerNullException;
    const SeatInfo* const seat = room.RoomInfo->GetSeatInfo(args.pos);
    const Ref<Summoner> summoner = seat ? seat->Summoner() : nullptr;
    const auto set = [&](EventWith<SummonerConfirmArgs, Summoner> event, SummonerConfirmArgs change) {
        // This check comes first so that details that weren't told don't cause a fault report for
        // an empty seat.
        if (!change.value && change.strValue.empty()) return;
        if (summoner) return summoner->RaiseEvent(event, change);
        GameLogging::Fatal(faultCode, "Ignoring a choice for a seat that {0}",
                           seat ? "is empty" : "doesn't exist");
    };
    set(SummonerEventDefine::SUMMONER_LEVEL, {args.level});
    set(SummonerEventDefine::SUMMONER_NAME, {0, args.name});
    set(SummonerEventDefine::SUMMONER_VIPLEV, {args.vipLevel});
    set(SummonerEventDefine::SUMMONER_LOOKFACE, {args.lookFace});
    set(SummonerEventDefine::SUMMONER_HEADFRAME, {args.headBox});
}

void OnPermissionAnswer(Room& room, const RoomInvitePermissionsArgs& args) {
    // OnPermissionGiven takes the player for the answer from InvitePermissionsUid. Emptying it
    // here keeps a later answer from being applied to the same player.
    room.InvitePermissionsUid.clear();
    room.RoomRelationship.SetInvitePermission(args.uid, args.open);
}

void OnPermission(Room& room, const RoomInvitePermissionsArgs& args) {
    room.RoomRelationship.SetInvitePermission(args.uid, args.open);
}

// ---- From the match to the selection of heroes

template <auto event> void Go(Room& room) { room.RaiseEvent(event); }

void OnMatchCancelled(Room& room, const RoomLifeTimeArgs& args) {
    // The new length is stored before the state changes, so that listeners to the Teaming view
    // event already find it. The state controller then stamps the start time again.
    SetLifeTime(room, args);
    room.RaiseEvent(Event::ROOM_FSM_STATE_TEAMING);
}

void OnMatchFailed(Room& room) {
    // The state controller requests Idle with force, unlike the other states that have an event of
    // their own.
    room.RaiseEvent(Event::ROOM_FSM_STATE_IDLE);
    RoomMgr::Instance().BackLastRoom();
}

// Shared by both confirmations; the second template argument says which flag of the seat is
// written. A position of -1, which PlayerSeatIndex gives for a player without a seat, is reported
// by GetSeatInfo and changes nothing.
template <class Args, bool SeatInfo::* confirmed> void Confirm(Room& room, const Args& args) {
    if (SeatInfo* const seat = room.RoomInfo->GetSeatInfo(args.pos)) seat->*confirmed = args.confirm;
}

// ---- Seats

void OnSwapAtEntry(Room& room, const RoomSwapEnterArgs& args) {
    // Restores the state of a swap for a seat when entering. The time since the request isn't
    // told, so the interval counts from now.
    SeatInfo* const seat = room.RoomInfo->GetSeatInfo(args.pos);
    const SwapStates state = args.swapPosState;
    if (!seat) return;
    // Normal wipes the record; a value outside the three known states leaves it as it was.
    if (state == SwapStates::Normal) seat->Swap = {};
    if (state == SwapStates::Request || state == SwapStates::Response)
        seat->Swap = {state, Clocks::Lobby().Now(), args.spCountDownTime, args.swapSummonerUid};
}

// Just the observers' seats can be locked. Closing seat 10 locks it, while closing seat 3 leaves
// IsLock false, because its camp is CampA.
void OnLock(Room& room, const RoomLockSeatArgs& args) {
    if (SeatInfo* const seat = room.RoomInfo->GetSeatInfo(args.pos))
        seat->IsLock = seat->Camp == Camp::Observer && !args.open;
}

void OnSwapAsked(Room& room, const RoomSwapReqArgs& args) {
    if (args.roomId != room.RoomInfo->Id) return;
    // Read once, so that both seats count the interval from the same moment.
    const std::int64_t now = Clocks::Lobby().Now();
    // The two records mirror each other: the asking player's seat names the other player, and the
    // other seat names the asking one. A player who isn't seated is skipped.
    if (SeatInfo* const seat = room.RoomInfo->GetSeatInfo(args.reqRoomerUid))
        seat->Swap = {SwapStates::Request, now, args.swapInterval, args.respRoomerUid};
    if (SeatInfo* const seat = room.RoomInfo->GetSeatInfo(args.respRoomerUid))
        seat->Swap = {SwapStates::Response, now, args.swapInterval, args.reqRoomerUid};
}

void OnSwapAnswered(Room& room, const RoomSwapRespArgs& args) {
    if (args.roomId != room.RoomInfo->Id || !args.agree) return;
    SeatInfo* const one = room.RoomInfo->GetSeatInfo(args.reqRoomerUid);
    SeatInfo* const other = room.RoomInfo->GetSeatInfo(args.respRoomerUid);
    // Both players must still be seated. SwapSeatInfo also ends the pending swap on both seats.
    if (one && other) SeatInfo::SwapSeatInfo(*one, *other);
}

void OnSwapFailed(Room& room, const RoomSwapFailArgs& args) {
    // Either player may have left meanwhile, so each seat is looked up and cleared separately.
    for (const std::string& uid : {args.reqUid, args.respUid})
        if (SeatInfo* const seat = room.RoomInfo->GetSeatInfo(uid)) seat->Swap = {};
}

void OnSwitch(Room& room, const RoomSwitchPosArgs& args) {
    // Checked before the lookups because their results are dereferenced at once, and GetSeatInfo
    // gives null for a position outside 0 to 11.
    const auto exists = [](int pos) { return pos >= 0 && pos < RoomInfo::seats; };
    if (!exists(args.originPos) || !exists(args.newPos)) return;
    SeatInfo& from = *room.RoomInfo->GetSeatInfo(args.originPos);
    SeatInfo& to = *room.RoomInfo->GetSeatInfo(args.newPos);
    // MoveTo overwrites the target, so it has to be free. A repeated message does nothing, since
    // the first one left the origin empty.
    if (from.HasSummoner() && !to.HasSummoner()) from.MoveTo(to);
}

// ---- Mates met by chance, and drawn heroes

void StopCatching() {
    // Sets both refloat times to 0; without a player there is nothing to reset.
    if (const Ref<Summoner> player = SummonerMgr::Instance().Player())
        player->SummonerInfo->StartRefloatTime = player->SummonerInfo->StartWaitRefloatTime = 0;
}

void OnMateEntered(Room&, const RoomEnterArgs& args) {
    // The player's own entry doesn't count; the entry of anyone else ends the catching.
    if (args.summonerInfo && args.summonerInfo->Uid != SummonerMgr::Instance().PlayerUid) StopCatching();
}

// Handles both leaving and being kicked out, whose arguments each have a uid. The player is looked
// up by id and not by seat, so it doesn't matter whether Leave has already emptied the seat for
// the same event.
template <class Args> void OnMateLeft(Room& room, const Args& args) {
    const Ref<Summoner> summoner = SummonerMgr::Instance().GetSummoner(args.uid);
    // CatchUid names the one who caught this player, so catching stops here if the player's own
    // catch has left.
    if (summoner && summoner->SummonerInfo->CatchUid == SummonerMgr::Instance().PlayerUid) StopCatching();
    // The other direction: those the leaving player had caught lose their mark.
    room.RoomInfo->ClearSummonerCatcher(args.uid);
}

void OnReady(Room& room, const RoomStartReadyArgs& args) {
    room.RoomInfo->SetSeatInfoReady(args.uid, args.curReady);
}

// Who is ready by default depends on who is master. SetMasterUid handles the same event, and
// match5V5 lists Master ahead of Catch.
void OnMasterChanged(Room& room, const RoomMasterArgs&) { room.RoomInfo->ResetDefaultSeatInfoReady(); }

void OnRolled(Room&, const RoomRollHeroArgs& args) {
    constexpr std::size_t maxHeroes = 3;
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    if (!player) return;
    std::vector<int>& heroes = player->SummonerInfo->RollHeroes();
    for (const int hero : args.heroIds) {
        // With three heroes held, a new one replaces the last. Starting from none, the ids 1, 2,
        // 3, 4 leave 1, 2, 4.
        if (heroes.size() == maxHeroes) heroes.pop_back();
        heroes.push_back(hero);
    }
}

// An event may stand in several tables: ROOM_MSG_ENTER seats the player through sumInOut and ends
// catching through catching. A room without the Catch feature does just the first.
constexpr RoomEventHandler
    master[] = {On<SetMasterUid>(Event::ROOM_MSG_MASTER_SUBSTITUTION),
                On<SetMasterUid>(Event::ROOM_MSG_MASTER_ENTER)},
    lifeTime[] = {On<SetLifeTime>(Event::ROOM_MSG_SET_STATE_LIFE_TIME)},
    sumInOut[] = {On<OnEnter>(Event::ROOM_MSG_ENTER), On<OnExitOthers>(Event::ROOM_MSG_EXIT_OTHERS),
                  On<OnKickOutOthers>(Event::ROOM_MSG_KICKOUT_OTHERS),
                  On<OnExitSelf>(Event::ROOM_MSG_EXIT_SELF), On<OnKickOutSelf>(Event::ROOM_MSG_KICKOUT_SELF)},
    sumInfo[] = {On<OnSummonerInfo>(Event::ROOM_MSG_SUMMONERINFO_UPDATE)},
    invitePermi[] = {On<OnPermissionAnswer>(Event::ROOM_MSG_INVITE_PERMISSIONS_RESP),
                     On<OnPermission>(Event::ROOM_MSG_INVITE_PERMISSIONS_PUSH)},
    match[] = {On<Go<Event::ROOM_FSM_STATE_MATCHING>>(Event::ROOM_MSG_START_MATCH),
               On<OnMatchCancelled>(Event::ROOM_MSG_CANCEL_MATCH),
               On<OnMatchFailed>(Event::ROOM_MSG_MATCH_FAIL),
               On<Go<Event::ROOM_FSM_STATE_CONFIRM_MATCH>>(Event::ROOM_MSG_ENTER_CONFIRM_MATCH),
               On<Confirm<RoomConfirmMatchArgs, &SeatInfo::ConfirmMatch>>(Event::ROOM_MSG_CONFIRM_MATCH)},
    selectHero[] = {On<Go<Event::ROOM_FSM_STATE_SELECTHERO_SELECT>>(Event::ROOM_MSG_ENTER_SELECT_HERO),
                    On<Confirm<RoomConfirmHeroArgs, &SeatInfo::ConfirmSelect>>(Event::ROOM_MSG_CONFIRM_HERO)},
    swapseat[] = {On<OnSwapAtEntry>(Event::ROOM_MSG_SWAP_ENTER),
                  On<OnLock>(Event::ROOM_MSG_LOCK_SEAT_RESP),
                  On<OnSwapAsked>(Event::ROOM_MSG_SWAP_POS_REQ),
                  On<OnSwapAnswered>(Event::ROOM_MSG_SWAP_POS_RESP),
                  On<OnSwapFailed>(Event::ROOM_MSG_SWAP_POS_FAIL),
                  On<OnSwitch>(Event::ROOM_MSG_SWITCH_POS)},
    rollHero[] = {On<OnRolled>(Event::ROOM_MSG_ROLL_HERO)},
    catching[] = {
        On<OnMateEntered>(Event::ROOM_MSG_ENTER), On<OnMateLeft<RoomExitArgs>>(Event::ROOM_MSG_EXIT_OTHERS),
        On<OnMateLeft<RoomKickArgs>>(Event::ROOM_MSG_KICKOUT_OTHERS),
        On<OnReady>(Event::ROOM_MSG_START_READY), On<OnMasterChanged>(Event::ROOM_MSG_MASTER_SUBSTITUTION)};

// The table is a template argument, so every table has a controller type of its own and New needs
// no parameters. That lets the functions share one signature in the array below.
template <const auto& handlers> Ref<ActorController<Room>> New() { return make<TableController<handlers>>(); }
// Indexed by Feature, so the order here must match the enum's values.
constexpr Ref<ActorController<Room>> (*controllers[])() = {
    New<master>, New<lifeTime>,   New<sumInOut>, New<sumInfo>,  New<invitePermi>,
    New<match>,  New<selectHero>, New<swapseat>, New<rollHero>, New<catching>};
}   // namespace

void AddDataControllers(Room& room, std::span<const Feature> features) {
    for (const Feature feature : features) room.AddController(controllers[int(feature)]());
}
}   // namespace GameRoom
