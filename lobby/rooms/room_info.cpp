/*
 * Keeps the state of one room: who sits where, who is ready or has confirmed, and how long the
 * current stage lasts. Seats store only a uid and look the summoner up in SummonerMgr whenever it
 * is needed, so a summoner should be registered there before it gets a seat. Most methods find a
 * seat by uid through SummonerSeatIndex() and treat a missing one as a harmless case. Countdowns
 * run on the client's clock, while times to compare with the lobby use the lobby's clock.
 */
#include "lobby/rooms/room_info.h"
#include "base/fatal_define.h"
#include "base/game_time.h"
#include "base/numbers.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/select/recommend_way_mgr.h"
#include "protocol/limits.h"
#include "protocol/mode_rules.h"

namespace MobaRoom {
// With 5 seats per camp, positions 0 to 4 are camp A, 5 to 9 camp B, and the rest are for referees
// and start locked. IsLock reads the member Camp, which is declared earlier and therefore already
// set.
SeatInfo::SeatInfo(int pos, int campSize)
    : PosIndex(pos),
      Camp(pos < campSize       ? Camp::CampA
           : pos < 2 * campSize ? Camp::CampB
                                : Camp::Referee),
      IsLock(Camp == Camp::Referee) {}

void SeatInfo::StartSwap(SwapStates state, int interval, const std::string& uid) {
    Swap = {state, Clocks::Lobby().Now(), interval, uid};
}

// The uid is kept even if the player is unknown; then the seat counts as taken although Summoner()
// returns null.
void SeatInfo::SetSummonerUid(const std::string& uid) {
    summonerUid_ = uid;
    // Freeing a seat doesn't change the camp of the summoner who had it.
    if (uid.empty()) return;
    if (const Ref<::Summoner> summoner = Summoner())
        summoner->Camp = Camp;
    else
        GameLogging::Fatal(FatalDefine::SummonerUserHeroNull, "Unknown player {0} has a seat in the room",
                           uid);
}

Ref<Summoner> SeatInfo::Summoner() const {
    return summonerUid_.empty() ? nullptr : SummonerMgr::Instance().GetSummoner(summonerUid_);
}

RunningTime::RunningTime(std::int64_t milliseconds) : length_(milliseconds), start_(Clocks::Client().Now()) {}
// Adds before dividing, so part of a second is dropped: 10000 ms set 3500 ms ago gives 6. The
// result isn't limited at zero.
int RunningTime::LeftTime() const { return int((length_ + Clocks::Client().Left(start_)) / 1000); }

RoomInfo::RoomInfo(RoomType type) : Type(type) {
    // Cups have substitutes inside each camp's range, so camp B and the referees start at higher
    // positions there.
    const int campSize = seatsPerCamp + (IsCup(type) ? substitutesPerCamp : 0);
    for (int pos = 0; pos < 2 * campSize + refereeSeats; ++pos) SeatsInfo.emplace_back(pos, campSize);
}

void RoomInfo::SetMasterUid(const std::string& uid) {
    masterUid_ = uid;
    if (!MasterName.empty()) return;
    // The name comes from the seated summoner, so it stays empty if the master has no seat yet.
    const SeatInfo* const seat = GetSeatInfo(uid);
    if (const Ref<Summoner> master = seat ? seat->Summoner() : nullptr)
        MasterName = master->SummonerInfo->Name;
}

void RoomInfo::SetLifeTime(int seconds) {
    // The same moment is stored by both clocks: the client's for SurplusLeftTime(), the lobby's
    // for CreateRoomTimes().
    lifeTime_ = seconds;
    startTimes_ = Clocks::Client().Now();
    createRoomTime_ = Clocks::Lobby().Now();
}

// Dividing by 1000.0 keeps the fraction for rounding: 1600 ms become 2 s, not 1.
void RoomInfo::SetLifeTimeMs(int milliseconds) { SetLifeTime(RoundHalfEven(milliseconds / 1000.0)); }
// Only whole elapsed seconds are taken off: 2500 ms after setting 30 s, 28 are left. It becomes
// negative once the time is over.
int RoomInfo::SurplusLeftTime() const { return lifeTime_ + Clocks::Client().Left(startTimes_) / 1000; }

int RoomInfo::PlayerSeatIndex() const { return SummonerSeatIndex(SummonerMgr::Instance().PlayerUid); }

int RoomInfo::SummonerSeatIndex(const std::string& uid) const {
    // Free seats have an empty uid, so without this check an empty uid would find the first free
    // seat.
    if (uid.empty()) return -1;
    for (int pos = 0; pos < int(SeatsInfo.size()); ++pos)
        if (SeatsInfo[pos].SummonerUid() == uid) return pos;
    return -1;
}

bool RoomInfo::IsPlayerReferee() const {
    const int pos = PlayerSeatIndex();
    return pos >= 0 && SeatsInfo[pos].Camp == Camp::Referee;
}

SeatInfo* RoomInfo::GetSeatInfo(const std::string& uid) { return SeatAt(SummonerSeatIndex(uid)); }

bool RoomInfo::SetSeatInfoReadyState(const std::string& uid, bool ready) {
    SeatInfo* const seat = GetSeatInfo(uid);
    if (seat) seat->Readystate = ready;
    return seat;
}

bool RoomInfo::GetSeatInfoReadyState(const std::string& uid) {
    const SeatInfo* const seat = GetSeatInfo(uid);
    return seat && seat->Readystate;
}

void RoomInfo::ResetDefaultSeatInfoReady() {
    // Seats without a known summoner keep their state.
    for (SeatInfo& seat : SeatsInfo)
        if (const Ref<Summoner> summoner = seat.Summoner())
            seat.Readystate =
                seat.SummonerUid() == masterUid_ || summoner->SummonerType != SummonerType::RealPlayer;
}

int RoomInfo::GetSeatInfoRate(const std::string& uid) {
    const SeatInfo* const seat = GetSeatInfo(uid);
    return seat ? seat->Rate : 0;
}

void RoomInfo::SetSeatInfoRate(const std::string& uid, int rate) {
    // Otherwise every free seat would get the rate.
    if (uid.empty()) return;
    for (SeatInfo& seat : SeatsInfo)
        if (seat.SummonerUid() == uid) seat.Rate = rate;
}

int RoomInfo::ConfirmCount() const {
    return int(
        std::count_if(SeatsInfo.begin(), SeatsInfo.end(), [](const auto& seat) { return seat.Confirm; }));
}

int RoomInfo::EnemyCampConfirmCount() const {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    return player ? int(std::count_if(SeatsInfo.begin(), SeatsInfo.end(),
                                      [&](const SeatInfo& seat) {
                                          if (!seat.Confirm) return false;
                                          // The camp is read from the summoner, so a confirmed
                                          // seat whose player is unknown isn't counted.
                                          const Ref<Summoner> summoner = seat.Summoner();
                                          return summoner && summoner->Camp != player->Camp;
                                      }))
                  : 0;
}

void RoomInfo::ClearEnter() {
    for (SeatInfo& seat : SeatsInfo) seat.Confirm = false;
}

void RoomInfo::ClearConfirm() {
    // Members keep their seats and their Readystate; only confirmations and choices go.
    ClearEnter();
    for (const Ref<Summoner>& summoner : Summoners()) summoner->Clear();
    GameData::RecommendWay::RecommendWayMgr::Instance().ClearAllSelectWay();
}

void RoomInfo::ClearSummonerCatcher(const std::string& catcherUid) {
    for (const Ref<Summoner>& summoner : Summoners())
        if (summoner->SummonerInfo->CatchUid == catcherUid) summoner->SummonerInfo->CatchUid.clear();
}

std::vector<std::string> RoomInfo::SummonersUid() const {
    std::vector<std::string> uids;
    // Includes players the client doesn't know, so this list can be longer than Summoners().
    for (const SeatInfo& seat : SeatsInfo)
        if (!seat.SummonerUid().empty()) uids.push_back(seat.SummonerUid());
    return uids;
}

std::vector<Ref<Summoner>> RoomInfo::Summoners() const {
    std::vector<Ref<Summoner>> summoners;
    for (const SeatInfo& seat : SeatsInfo)
        if (const Ref<Summoner> summoner = seat.Summoner()) summoners.push_back(summoner);
    return summoners;
}

bool RoomInfo::HasAnother() const {
    const std::string& player = SummonerMgr::Instance().PlayerUid;
    return std::any_of(SeatsInfo.begin(), SeatsInfo.end(), [&](const SeatInfo& seat) {
        return !seat.SummonerUid().empty() && seat.SummonerUid() != player;
    });
}

bool RoomInfo::IsInRoom(const std::string& uid) const {
    const int pos = SummonerSeatIndex(uid);
    // A seat alone isn't enough: the client must also know the player.
    return pos >= 0 && SeatsInfo[pos].Summoner();
}
}   // namespace MobaRoom
