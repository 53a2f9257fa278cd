#pragma once
#include "base/update.h"
#include "core/app/universe_parts.h"
#include <set>

struct ActorCreateArgs;
struct ReConnectArgs;

// Handles a reconnect to a running battle: the server sends everything again, and actors that it doesn't
// mention are removed. Before that, it tells players when the server is silent.
class BattleReconnectBusiness final : public BaseSceneBusiness, public IUpdate {
    void OnInit() override;
    void OnUpdate(float) override;
    void OnEnd() override { TellSilence(false); }
    void OnDispose() override { whileThere_.Clear(); }

    void OnBattleReconnect(const ReConnectArgs& args);
    void OnMonsterCreate(const ActorCreateArgs& args);
    void PrepareReConnect();
    static void ApplyStatistics(const ReConnectArgs& args);
    void FinishReConnect();
    void TellSilence(bool isSilent);

    bool isReconnecting_ = false, isSilent_ = false;
    std::set<int> monsters_;   // created since the reconnect started
    Subscriptions whileThere_;
};
