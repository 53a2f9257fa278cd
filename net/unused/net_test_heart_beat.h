#pragma once
#include "base/subscriptions.h"
#include "net/battle/combat_heart_beat.h"
#include "net/ping/ping_service.h"

// Not used yet: battles have the heartbeat above. For network tests. Also measures the route with the
// system's own pings, and the frame rate, for the report at the end of the battle.
class NetTestHeartBeat final : public CombatHeartBeat {
public:
    explicit NetTestHeartBeat(Remote& remote);
    void Dispose() override;

private:
    void OnBattleStart() override;
    void OnBattleEnd() override;
    void OnHeart(const PingArgs& answer) override;
    void SendServerPing(std::int64_t now) override;
    void OnStartCollect() { isCollecting_ = true; }

    Subscriptions collecting_;
    bool isCollecting_;
    Ref<FPSService> fps_;   // null until a battle is measured
    Ref<PingService> pings_, icmp_;
};
