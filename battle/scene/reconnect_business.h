#pragma once
#include "core/app/universe_parts.h"
#include <set>

struct ActorCreateArgs;
struct ReConnectArgs;

// Handles a reconnect to a running battle: the server sends everything again, and actors that it doesn't
// mention are removed.
class BattleReconnectBusiness final : public BaseSceneBusiness {
    void OnInit() override;
    void OnDispose() override { whileThere_.Clear(); }

    void OnBattleReconnect(const ReConnectArgs& args);
    void OnMonsterCreate(const ActorCreateArgs& args);
    void PrepareReConnect();
    static void ApplyStatistics(const ReConnectArgs& args);
    void FinishReConnect();

    bool isReconnecting_ = false;
    std::set<int> monsters_;   // created since the reconnect started
    Subscriptions whileThere_;
};
