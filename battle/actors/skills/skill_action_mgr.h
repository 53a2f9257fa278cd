#pragma once
#include "battle/actors/character_director.h"
#include "core/behavior/black_board.h"
#include "lobby/actors/skill_define.h"

// What lasts on actors, as the server tells it: what skills have put there, and death.
struct SkillActionInfo {
    int SkillActionID = 0;   // its kind
    int CreatorID = 0, ActorID = 0;
    int Timeleft = 0, Interval = 0, Duration = 0;   // milliseconds
    int nParam = 0, power = 0;
    Vector3 Pos;
    float rotation = 0;
};

// A state of a skill that is under way. Each change of it is shown by a behaviour tree of its own; they share
// its blackboard, so that the tree of its end finds what that of its beginning has left.
class SkillActionState : public Object {
public:
    int InstanceID = 0;
    SkillActionInfo TargetInfo;
    int IntervalTime() const;   // milliseconds that have passed of it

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

// All that last now. Those that the client makes up, and the lives of actors, are apart from the server's.
class SkillActionDataMgr : public TDataSingleton<SkillActionDataMgr> {
public:
    const SkillActionInfo* GetState(int stateId, int actorId) const;   // null: that actor hasn't such a one
    void OnState(const ActorStateArgs& args);
    void Clear();   // they all end

protected:
    void OnUnload() override { server_ = simulated_ = lives_ = {}; }

private:
    using States = std::map<int, Ref<SkillActionState>>;
    void OnSkillState(const ActorStateArgs& args);
    void OnDeathState(const ActorStateArgs& args);

    States server_, simulated_;   // by their own ids
    States lives_;                // by those of their actors
};

// Hears of them, and tells actors that they have died, or live again.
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
