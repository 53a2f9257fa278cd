#pragma once
#include "battle/actors/character_director.h"
#include "core/behavior/black_board.h"
#include "protocol/messages/battle_kinds.h"

// A lasting state of an actor, as reported by the server: the effect of a skill, or death.
struct SkillActionInfo {
    int SkillActionID = 0;   // kind of state
    int CreatorID = 0, ActorID = 0;
    int Timeleft = 0, Interval = 0, Duration = 0;   // milliseconds
    int nParam = 0, power = 0;
    Vector3 Pos;
    float rotation = 0;
};

// A running state. A behavior tree shows each of its changes; all of them share one blackboard, so that the
// last tree finds what the first one has stored.
class SkillActionState : public Object {
public:
    int InstanceID = 0;
    SkillActionInfo TargetInfo;
    int IntervalTime() const;   // milliseconds since it started

    void Set(const ActorStateArgs& args);
    void Start() { Begin(SK_ADD); }
    void Reset() { Begin(SK_RESET); }
    void Stop();
    void ActionStateSwitch(bool on) { StartStateReactable(on ? SK_ON : SK_OFF); }
    void ActionStateValue(int power);

private:
    void Begin(SkillStage stage);
    void StartStateReactable(SkillStage stage);
    std::string BehaviorPath(const DynamicCharacter& carrier) const;

    std::int64_t startTime_ = 0;   // by the battle's clock
    bool isDone_ = false;
    const Ref<BlackBoard> blackBoard_ = make<BlackBoard>();
};

// All current states. States created by the client, and the lives of actors, are stored separately from the
// server's.
class SkillActionDataMgr : public TDataSingleton<SkillActionDataMgr> {
public:
    // Null if the actor doesn't have that state.
    const SkillActionInfo* GetState(int stateId, int actorId) const;
    void OnState(const ActorStateArgs& args);
    void Clear();   // ends all states

protected:
    void OnUnload() override { server_ = simulated_ = lifeStates_ = {}; }

private:
    using States = std::map<int, Ref<SkillActionState>>;
    void OnSkillState(const ActorStateArgs& args);
    void OnDeathState(const ActorStateArgs& args);

    States server_, simulated_;   // by InstanceID
    States lifeStates_;           // by actor id
};

// Listens to state changes, and notifies actors when they die or revive.
class SkillActionMgr : public BaseSceneBusiness {
protected:
    void OnStart() override;
    void OnEnd() override { listening_.Clear(); }

private:
    void OnActorState(const ActorStateArgs& args);
    void OnActorClearData() { SkillActionDataMgr::Instance().Clear(); }
    void OnDeathSkillMastery(const ActorStateArgs& args);
    DynamicCharacterDirector* director_ = nullptr;
    Subscriptions listening_;
};
