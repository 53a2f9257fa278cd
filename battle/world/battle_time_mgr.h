#pragma once
#include "base/game_time.h"
#include "base/singleton.h"
#include "core/app/universe_parts.h"
#include <optional>

// The clocks of a battle. Its virtual time goes with the server's frames: cooldowns, casts and states go by
// it. The other one shows how long the battle lasts; messages set it, and it runs on by itself.
class BattleTimeMgr : public TDataSingleton<BattleTimeMgr> {
public:
    static VirtualTime& ServerVirtualTime() { return Clocks::Battle(); }
    RealTime* ServerBusinessTime() { return business_ ? &*business_ : nullptr; }   // null: no battle runs
    std::int64_t BusinessNow() const;   // of a watched battle: how far the player is in it

    // Sets it to what the server said; `read` is when that came, by SystemTime::Steady().
    void Calibrate(std::int64_t serverTime, std::int64_t read);
    void OnUpdate();

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    std::optional<RealTime> business_;
};

class BattleTimeBusiness : public BaseSceneBusiness, public IUpdate {
    void OnUpdate(float) override { BattleTimeMgr::Instance().OnUpdate(); }
};
