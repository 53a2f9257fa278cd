#pragma once
#include "base/game_time.h"
#include "base/singleton.h"
#include "core/app/universe_parts.h"
#include <optional>

// The clocks of a battle. Virtual time advances with the server's frames; cooldowns, casts and states use it.
// Business time is the displayed duration of the battle: the server sets it, and it runs on by itself.
class BattleTimeMgr : public TDataSingleton<BattleTimeMgr> {
public:
    static VirtualTime& ServerVirtualTime() { return Clocks::Battle(); }
    RealTime* ServerBusinessTime() { return business_ ? &*business_ : nullptr; }   // null without a battle
    std::int64_t BusinessNow() const;   // in a watched battle: the current playback position

    // Sets the clock to the server's time, which arrived at `read` (SystemTime::Steady()).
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
