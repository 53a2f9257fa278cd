#pragma once
#include "core/app/universe_parts.h"
#include <set>

struct ActorCreateArgs;
struct ReConnectArgs;

// A player comes back into the running battle: the server tells everybody anew, and who isn't named has gone
// meanwhile.
class BattleReconnectBusiness final : public BaseSceneBusiness {
    void OnInit() override;
    void OnDispose() override { whileThere_.Clear(); }

    void OnBattleReconnect(const ReConnectArgs& args);
    void OnMonsterCreate(const ActorCreateArgs& args);
    void PrepareReConnect();
    static void TakeStatistics(const ReConnectArgs& args);
    void FinishReConnect();

    bool bAllUint_ = false;    // it is on
    std::set<int> monsters_;   // that have come since then
    Subscriptions whileThere_;
};
