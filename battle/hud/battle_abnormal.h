#pragma once
#include "battle/events/actor_args.h"
#include "battle/hud/hud_kinds.h"
#include "core/app/universe_parts.h"

// What keeps actors from acting: stuns, silence and the like. Of several, the one that lasts longest is
// shown.
struct BattleAbnormalData {
    EACTORSTATE actorStateType = STATE_BEGIN;
    int TotalTime = 0;          // milliseconds
    std::int64_t EndTime = 0;   // by the battle's clock
};
class BattleAbnormalDataMgr : public TDataSingleton<BattleAbnormalDataMgr> {
public:
    void Add(const ActorAbnormalArgs& args);
    void Remove(const ActorAbnormalArgs& args);
    const BattleAbnormalData* Get(int instanceID) const;   // null: he can act

protected:
    void OnUnload() override { dictAbnormal_.clear(); }

private:
    std::unordered_map<int, std::vector<BattleAbnormalData>> dictAbnormal_;   // by the actor's id
};

// Tells the actor and, of the player's hero, the screens what he has now.
class BattleAbnormalBusiness : public BaseSceneBusiness {
    void OnStart() override;
    void OnUpdateAbnormal(const EventArg& sender, const EventArg& e);
};

// The picture over an actor's head that names the state; None: it has none.
HeroHudElemType GetAbnormalName(EACTORSTATE state);
