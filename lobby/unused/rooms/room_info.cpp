/*
 * Holds the data of a room: its seats, countdown, and the list of players who may invite. Seats
 * store player ids, and the players themselves are looked up in SummonerMgr on demand, so a seat
 * can be taken by someone the client doesn't know. Queries therefore come in two kinds: those that
 * go by id count such a player, and those that go by Summoner leave them out. Questions about the
 * player's own seat or camp start from SummonerMgr's PlayerUid.
 */
#include "lobby/unused/rooms/room_info.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "base/game_time.h"
#include "lobby/players/summoner_mgr.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

namespace GameRoom {
// The names stand in the order of RoomStates, and the state must be one of its eight values.
const char* NameOf(RoomStates state) {
    constexpr const char* names[] = {"Idle",         "Teaming",          "Matching",
                                     "ConfirmMatch", "SelectHeroSelect", "SelectHeroReady",
                                     "EnterBS",      "Invalid"};
    return names[int(state)];
}

// ---- A seat

SeatInfo::SeatInfo(int index)
    : Index(index),
      Camp(GameRoom::Camp(index / RoomInfo::campSeats)),
      IsLock(Camp == GameRoom::Camp::Observer) {}

Ref<Summoner> SeatInfo::Summoner() const { return SummonerMgr::Instance().GetSummoner(SummonerUid); }

// Index, Camp and IsLock describe the place and not the player, so they stay.
void SeatInfo::Clear() {
    IsReady = ConfirmSelect = false;
    SummonerUid.clear();
    Swap = {};
}

// Overwrites what the target holds, so it must be another, free seat; OnSwitch checks that.
// Clearing comes last because it empties the values being copied.
void SeatInfo::MoveTo(SeatInfo& seat) {
    seat.SummonerUid = SummonerUid;
    seat.Swap = Swap;
    seat.IsReady = IsReady;
    seat.ConfirmMatch = ConfirmMatch;
    seat.ConfirmSelect = ConfirmSelect;
    Clear();
}

void SeatInfo::SwapSeatInfo(SeatInfo& one, SeatInfo& other) {
    std::swap(one.ConfirmSelect, other.ConfirmSelect);
    std::swap(one.ConfirmMatch, other.ConfirmMatch);
    std::swap(one.IsReady, other.IsReady);
    std::swap(one.SummonerUid, other.SummonerUid);
    // The flags went along with the players, but the swap itself is done, so neither seat keeps a
    // record of it.
    one.Swap = other.Swap = {};
}

// ---- The room

RoomInfo::RoomInfo() {
    // The index decides the camp by division by 5: 0 to 4 are CampA, 5 to 9 CampB, and 10 and 11
    // Observer, which start locked.
    for (int index = 0; index < seats; ++index) SeatsInfo.emplace_back(index);
}

// Also restarts the countdown, so a new length counts from now.
void RoomInfo::SetStateLifeTime(int seconds) {
    stateLifeTime_ = seconds;
    StateStartTime = Clocks::Client().Now();
}

float RoomInfo::LeftTime() const {
    // Begun at 10000 ms with 15 s to run, the clock at 12500 gives -2.5 + 15 = 12.5 s. The times
    // are subtracted as integers first, since a float can't hold a large millisecond count
    // exactly.
    return float(StateStartTime - Clocks::Client().Now()) / 1000 + float(stateLifeTime_);
}

void RoomInfo::Clear() {
    Id = StateStartTime = stateLifeTime_ = LocalBs = InstanceType = 0;
    Password.clear();
    MasterUid.clear();
    IsCatch = false;
    // A cleared room is Custom5V5, whereas a newly made one starts as None.
    Type = RoomType::Custom5V5;
    State = RoomStates::Idle;
    // The seats are emptied in place, which keeps their number, camps and locks.
    for (SeatInfo& seat : SeatsInfo) seat.Clear();
}

SeatInfo* RoomInfo::GetSeatInfo(int index) {
    constexpr int faultCode = FatalDefine::RoomInfoExtendNullException;
    if (index >= 0 && index < seats) return &SeatsInfo[index];
    GameLogging::Fatal(faultCode, "The room has no seat {0}", index);
    return nullptr;
}

// Gives null without a report, unlike the lookup by index, as a player without a seat is an
// ordinary case.
SeatInfo* RoomInfo::GetSeatInfo(const std::string& uid) {
    const int index = SummonerSeatIndex(uid);
    return index < 0 ? nullptr : &SeatsInfo[index];
}

int RoomInfo::SummonerSeatIndex(const std::string& uid) const {
    const auto seat = std::ranges::find(SeatsInfo, uid, &SeatInfo::SummonerUid);
    // Free seats have an empty uid, so a search for an empty one would find the first free seat;
    // it must count as not seated.
    return uid.empty() || seat == SeatsInfo.end() ? -1 : seat->Index;
}

int RoomInfo::PlayerSeatIndex() const { return SummonerSeatIndex(SummonerMgr::Instance().PlayerUid); }

const SeatInfo* RoomInfo::PlayerSeat() const {
    const int index = PlayerSeatIndex();
    return index < 0 ? nullptr : &SeatsInfo[index];
}

bool RoomInfo::IsPlayerMaster() const { return IsMaster(SummonerMgr::Instance().PlayerUid); }

bool RoomInfo::IsPlayerReferee() const {
    const SeatInfo* const seat = PlayerSeat();
    return seat && seat->Camp == Camp::Observer;
}

std::vector<std::string> RoomInfo::LsSummonersUid() const {
    std::vector<std::string> uids;
    for (const SeatInfo& seat : SeatsInfo)
        if (seat.HasSummoner()) uids.push_back(seat.SummonerUid);
    return uids;
}

std::vector<Ref<Summoner>> RoomInfo::LsSummoners() const {
    std::vector<Ref<Summoner>> summoners;
    for (const SeatInfo& seat : SeatsInfo)
        if (const Ref<Summoner> summoner = seat.Summoner()) summoners.push_back(summoner);
    return summoners;
}

// Includes the player, and is empty if the player has no seat.
std::vector<Ref<Summoner>> RoomInfo::LsPlayerCampSummoners() const {
    std::vector<Ref<Summoner>> summoners;
    if (const SeatInfo* const ownSeat = PlayerSeat())
        for (const SeatInfo& seat : SeatsInfo)
            if (const Ref<Summoner> summoner = seat.Summoner(); summoner && seat.Camp == ownSeat->Camp)
                summoners.push_back(summoner);
    return summoners;
}

// Goes by known players: someone seated whom the client doesn't know gives false here, though
// SummonerSeatIndex finds them.
bool RoomInfo::IsInRoom(const std::string& uid) const {
    return std::ranges::any_of(LsSummoners(),
                               [&](const auto& summoner) { return summoner->InstanceID() == uid; });
}

bool RoomInfo::HasAnother() const {
    const std::string& playerUid = SummonerMgr::Instance().PlayerUid;
    return std::ranges::any_of(LsSummonersUid(), [&](const std::string& uid) { return uid != playerUid; });
}

int RoomInfo::ConfirmSelectCount() const {
    return int(std::ranges::count(SeatsInfo, true, &SeatInfo::ConfirmSelect));
}

int RoomInfo::ConfirmMatchCount() const {
    return int(std::ranges::count(SeatsInfo, true, &SeatInfo::ConfirmMatch));
}

// The player's seat decides which camp is the own one; without a seat the count is 0.
int RoomInfo::CampConfirmCount(bool isOwn) const {
    const SeatInfo* const player = PlayerSeat();
    return player
               ? int(std::ranges::count_if(SeatsInfo,
                                           [&](const SeatInfo& seat) {
                                               // With isOwn false this takes every seat outside the
                                               // player's camp, observers included. If the player
                                               // is in CampA and known players in seats 1, 6 and 7
                                               // have confirmed, the own count is 1 and the other
                                               // 2.
                                               return seat.ConfirmSelect &&
                                                      (seat.Camp == player->Camp) == isOwn && seat.Summoner();
                                           }))
               : 0;
}

bool RoomInfo::GetSeatInfoReadyState(const std::string& uid) const {
    const int index = SummonerSeatIndex(uid);
    return index >= 0 && SeatsInfo[index].IsReady;
}

bool RoomInfo::SetSeatInfoReady(const std::string& uid, bool ready) {
    SeatInfo* const seat = GetSeatInfo(uid);
    if (seat) seat->IsReady = ready;
    return seat;
}

void RoomInfo::ResetDefaultSeatInfoReady() {
    // Seats without a known player keep the value they have.
    for (SeatInfo& seat : SeatsInfo)
        if (const Ref<Summoner> summoner = seat.Summoner())
            seat.IsReady = summoner->IsMaster() || summoner->SummonerType != SummonerType::RealPlayer;
}

void RoomInfo::ClearSummonerCatcher(const std::string& catcherUid) {
    for (const Ref<Summoner>& summoner : LsSummoners())
        if (summoner->SummonerInfo->CatchUid == catcherUid) summoner->SummonerInfo->CatchUid.clear();
}

// ---- Permission to invite

void RoomRelationship::SetInvitePermission(const std::string& uid, bool permissions) {
    if (uid.empty()) return GameLogging::Error("Can't set an invite permission: no player id");
    // Adding checks CanInvite first, so an id stands in the list once however often permission is
    // given. Withdrawing a permission that wasn't given does nothing.
    if (!permissions)
        std::erase(uids_, uid);
    else if (!CanInvite(uid))
        uids_.push_back(uid);
}

bool RoomRelationship::CanInvite(const std::string& uid) const {
    // Reported but not returned early: SetInvitePermission keeps empty ids out of the list, so the
    // count below is 0.
    if (uid.empty()) GameLogging::Error("Can't check an invite permission: no player id");
    return std::ranges::count(uids_, uid) > 0;
}
}   // namespace GameRoom
