#pragma once
#include "battle/events/actor_args.h"
#include "battle/hud/hud_kinds.h"
#include "core/app/universe_parts.h"

// States that prevent actors from acting, such as stuns and silences. If there are several, the
// longest-lasting one is shown.
struct BattleAbnormalData {
    EACTORSTATE actorStateType = STATE_BEGIN;
    int TotalTime = 0;          // milliseconds
    std::int64_t EndTime = 0;   // by the battle's clock
};

class BattleAbnormalDataMgr : public TDataSingleton<BattleAbnormalDataMgr> {
public:
    void Add(const ActorAbnormalArgs& args);
    void Remove(const ActorAbnormalArgs& args);
    const BattleAbnormalData* Get(int instanceID) const;   // null if nothing prevents the actor from acting

protected:
    void OnUnload() override { states_.clear(); }

private:
    std::unordered_map<int, std::vector<BattleAbnormalData>> states_;   // by actor id
};

// Notifies the actor of its current state and, for the player's hero, also the UI.
class BattleAbnormalBusiness : public BaseSceneBusiness {
    void OnStart() override;
    void OnUpdateAbnormal(const EventArg& sender, const ActorAbnormalArgs& report);
};

// The icon for the state, shown above the actor's head; None if it has none.
HeroHudElemType GetAbnormalName(EACTORSTATE state);
