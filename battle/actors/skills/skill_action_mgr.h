#pragma once
#include "battle/actors/charactor_director.h"

// What lasts on actors, as the server tells it: what skills have put there, and death.
struct SkillActionInfo {
    int SkillActionID = 0;   // its kind
    int CreatorID = 0, ActorID = 0;
    int Timeleft = 0, Interval = 0, Duration = 0;   // milliseconds
    int nParam = 0, power = 0;
    Vector3 Pos;
    float rotation = 0;
};
struct SkillActionState : Object {   // one of them, while trees show it
    int InstanceID = 0;
    SkillActionInfo TargetInfo;
};
class SkillActionDataMgr : public TDataSingleton<SkillActionDataMgr> {
public:
    const SkillActionInfo* GetState(int stateId, int actorId) const;   // null: that actor hasn't such a one
    void Apply(const ActorStateArgs& args);
    void Clear() { actions_.clear(); }

protected:
    void OnUnload() override { Clear(); }

private:
    std::map<int, SkillActionInfo> actions_;   // by the ids of the states
};

// Hears of them, and tells actors that they have died, or live again.
// TODO(trees): shows each by its behaviour tree.
class SkillActionMgr : public BaseSceneBusiness {
protected:
    void OnStart() override;
    void OnEnd() override { listening_.Clear(); }

private:
    void _OnActorState(const ActorStateArgs& args);
    void _OnActorClearData() { SkillActionDataMgr::Instance().Clear(); }
    void _OnDeathSkillMastery(const ActorStateArgs& args);
    DynamicCharactorDirector* director_ = nullptr;
    Subscriptions listening_;
};
