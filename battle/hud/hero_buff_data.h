#pragma once
#include "battle/effects/buff_data.h"
#include "battle/events/actor_args.h"
#include "core/app/universe_parts.h"

// A temporary buff or debuff of an actor, as reported by the server. Several reports with the same name form
// one buff.
struct HeroBuffData {
    const BuffData* StaticBuffData = nullptr;
    int Level = 0, TotalTime = 0;   // TotalTime in milliseconds; 0: permanent
    std::int64_t EndTime = 0;       // by the client's clock
    int RefCount = 0;               // number of reports
};

struct HeroBuffPack {   // BattleEvent::Battle_RefreshBuff
    int instanceID = 0;
    std::vector<HeroBuffData> listBuff;   // in the order in which they started
};

class HeroBuffDataMgr : public TDataSingleton<HeroBuffDataMgr> {
public:
    HeroBuffPack* GetBuff(int actor);   // null if there are none
    bool HasBuff(int actor, int stateID);

    // These return the actor's current buffs; null if none are known.
    HeroBuffPack* AddBuff(const ActorStateArgs& args, const BuffData& buff);
    // Sets a new duration and level.
    HeroBuffPack* ResetBuff(const ActorStateArgs& args, const BuffData& buff);
    HeroBuffPack* DelBuff(const ActorStateArgs& args, const BuffData& buff);
    std::vector<int> ClearBuff();   // returns the actors that had buffs

protected:
    void OnUnload() override { ClearBuff(); }

private:
    std::unordered_map<int, HeroBuffPack> buffs_;
};

class HeroBuffBusiness : public BaseSceneBusiness {
    void OnStart() override;
    void OnActorState(const ActorStateArgs& args);
    void OnActorClearData();
    void RefreshBuffInstanceID(int actor);
};
