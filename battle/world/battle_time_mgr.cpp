/*
 * Runs a battle's two clocks, the virtual and the displayed one, from load to unload.
 */
#include "battle/world/battle_time_mgr.h"
#include "base/system_time.h"
#include "battle/watching/timeline.h"
#include "lobby/players/summoner_mgr.h"

void BattleTimeMgr::OnLoad() {
    ServerVirtualTime().Init();
    business_.emplace().Init();
}

void BattleTimeMgr::OnUnload() {
    ServerVirtualTime().Dispose();
    business_.reset();
}

std::int64_t BattleTimeMgr::BusinessNow() const {
    if (SummonerMgr::Instance().IsReferee()) return Timeline::Instance().Time();
    return business_ ? business_->Now() : 0;
}

// Adds the time that has passed since the arrival: 60000 read at 5000 and applied at 5040 sets
// 60040.
void BattleTimeMgr::Calibrate(std::int64_t serverTime, std::int64_t read) {
    if (business_) business_->Calibration(serverTime + SystemTime::Steady() - read);
}

void BattleTimeMgr::OnUpdate() {
    if (business_) business_->Update();
}
