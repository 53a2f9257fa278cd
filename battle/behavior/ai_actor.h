#pragma once
#include "battle/actors/actor_base.h"
#include "battle/actors/models/role_skin.h"
#include "battle/actors/skills/skill_behaviour_data.h"
#include "battle/behavior/ai_types.h"

struct AICharacterData : CharacterData {
    AICharacterType Type = AICharacterType::AICharacterNone;
    float Speed = 0;                   // meters per second; if negative, the curve runs back from the target
    float LifeTime = 0, FadeOut = 0;   // seconds
    int JumpCount = 0;
    float JumpDistanceTimes = 0;   // length of the later hops, relative to the first one
    float JumpEachTime = 0;        // seconds
    AIRotationType RotationType = AIRotationType::Rot_Y;
    HAS_FIELDS;
};

struct AICharacterDataObject {
    AICharacterData Data;
    HAS_FIELDS;
};

struct AICharacterDataMgr : RowFilesMgr<AICharacterDataMgr, &AICharacterDataObject::Data> {
    static constexpr const char* path = "Assets/EditorResources/configs/ai/ai_{0}.asset";
    const AICharacterData* GetData(int id) { return Get(id); }
};

// An object that only exists on the client to show a cast, such as a shot or something thrown. Its movement
// is a controller, see ai_actor_movers.cpp.
class AIActor final : public ActorBase<AIActor, AICharacterData> {
public:
    enum EAIObjectState { EAIOS_ACTIVE, EAIOS_FINISHED, EAIOS_STATE_CYCLE } State = EAIOS_ACTIVE;
    TeamType Team = TeamNone;
    int StartID = 0;   // the caster's id; ParentID is the actor that it belongs to
    Vector3 SkillPosition;
    Ref<RoleSkin> CurSkin;
    RoleModelBase* RoleModel() const { return CurSkin ? CurSkin->curModel().get() : nullptr; }

    void SetParam(const CharacterCreateInfo& info, const DynamicCharacterDirector& director,
                  const SkillBehaviourData* cast, int mapEffectID);
    void SetPosition(const Vector3& position) override;   // also moves its model
    void Turn(const Quaternion& rotation);                // also turns its model
    void SetAlpha(float alpha);

    void OnEnter() override;
    void OnUpdate(float elapse) override;
    void OnExit() override;
    void Stop();   // it has arrived; its trail stays visible for a while

private:
    int mapEffectID_ = 0;   // effect to play where it ends
    std::int64_t stoppedAt_ = 0;
};

// Creates, updates and removes all AIActors.
class AIActorDirector final : public BaseGameTool {
public:
    // Creates one object for each target of the cast, or a single one if its kind only moves to a position.
    // Does nothing if the table has no such row.
    void PlayAI(const CharacterCreateInfo& info, const SkillBehaviourData& cast, int mapEffectID = 0);
    void PlayAI(const CharacterCreateInfo& info, const std::vector<int>& targets,
                const SkillBehaviourData* cast = nullptr, int mapEffectID = 0);
    static void CacheSkins(CoreUtil& core, int role, int count);   // preloads skins
    void RemoveActor(AIActor& actor);
    const std::vector<Ref<AIActor>>& AIActorAll() const { return actors_; }
    void Update(float elapse);

protected:
    void OnDispose() override;

private:
    Ref<AIActor> Create(const AICharacterData& data);
    std::vector<Ref<AIActor>> actors_;
};

class AIActorBusiness final : public BaseSceneBusiness, public IUpdate {
    void OnUpdate(float elapse) override;
};

Ref<ActorController<AIActor>> CreateMover(AICharacterType type);   // null if the type has none
