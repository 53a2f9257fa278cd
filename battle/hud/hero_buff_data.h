#pragma once
#include "battle/effects/buff_data.h"
#include "battle/events/actor_args.h"
#include "core/app/universe_parts.h"

// What helps or hinders an actor for some time, as the server says. Several reports of one name are one buff.
struct HeroBuffData {
    const BuffData* StaticBuffData = nullptr;
    int Level = 0, TotalTime = 0;   // milliseconds; 0: it has no end
    std::int64_t EndTime = 0;       // by the client's clock
    int RefCount = 0;               // reports
};
struct HeroBuffPack {   // BattleEvent::Battle_RefreshBuff
    int instanceID = 0;
    std::vector<HeroBuffData> listBuff;   // in the order in which they came
};

class HeroBuffDataMgr : public TDataSingleton<HeroBuffDataMgr> {
public:
    HeroBuffPack* GetBuff(int actor);   // null: it has none
    bool HasBuff(int actor, int stateID);

    // These give what the actor has then; null: nothing is known of it.
    HeroBuffPack* AddBuff(const ActorStateArgs& args, const BuffData& buff);
    HeroBuffPack* ResetBuff(const ActorStateArgs& args, const BuffData& buff);   // another time and level
    HeroBuffPack* DelBuff(const ActorStateArgs& args, const BuffData& buff);
    std::vector<int> ClearBuff();   // gives who had some

protected:
    void OnUnload() override { ClearBuff(); }

private:
    std::unordered_map<int, HeroBuffPack> dictBuff_;
};

class HeroBuffBusiness : public BaseSceneBusiness {
    void OnStart() override;
    void OnActorState(const ActorStateArgs& args);
    void OnActorClearData();
    void RefreshBuffInstanceID(int actor);
};
