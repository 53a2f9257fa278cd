#pragma once
#include "base/data_value.h"
#include "base/subscriptions.h"
#include "battle/actors/actor_base.h"
#include "battle/actors/actor_states.h"
#include "battle/events/actor_args.h"
#include "core/engine_object.h"
#include "core/models/shader_flag.h"
#include "lobby/actors/actor_tables.h"
#include "lobby/actors/skill_define.h"

class DynamicCharacterDirector;
class HeroSkillModel;
class RoleModelBase;
class RoleSkin;

// Everything in a battle that the server knows by an id: heroes, soldiers, monsters, buildings, pets, wards,
// what skills put there; and the forms of riders, which the client makes up. It has what others want to know
// of it; what it does is in its controllers, see creators.cpp.
class DynamicCharacter final : public ActorBase<DynamicCharacter, DynamicCharacterData>,
                               public IVisibleEvent,
                               public IActivePlayerEvent,
                               public IEngineHandler {
public:
    DynamicCharacter();
    ~DynamicCharacter() override;

    // ---- Who it is
    TSimpleNotifier<std::string> ActorName;
    TeamType Team = TeamNone;
    Ref<Summoner> Owner;   // the player whose hero it is
    bool IsSimulate = false, IsRiderSystem = false;
    int RiderParentID = 0;   // of a rider's other forms: the rider

    bool Is(int roles) const { return roles & StaticData().RoleType; }   // bits of EACTORROLETYPE
    bool IsAlly() const;
    bool IsActivePlayerAlly() const;   // of whom the player watches
    bool IsPlayerHero() const;         // the local player's own
    bool IsActivePlayerHero() const;   // whom he steers or watches just now
    bool IsActivePlayerSummoned() const;
    bool IsPlayerPet() const;

    // ---- How it is
    DecorateDataGroup DynamicData;   // its numbers, by EACTORDATA
    int Value(EACTORDATA type) const { return DynamicData.GetValue(type).value_or(0); }
    ActorStates State;
    std::vector<Ref<HeroSkillModel>> LstSkill;
    int AttackID = 0;              // of its basic attack, 0: it has none
    std::vector<int> ItemSkills;   // of heroes: what its six places for items' skills hold, 0 for nothing
    TSimpleNotifier<int> RecommendSkillPoint;   // of heroes
    AliveNotifier Alive;
    MoveNotifier Moving;
    AmbientStateNotifier AmbientState;
    std::int64_t LastAttackTime = -1, DeathMoment = 0;   // by the battle's clock
    bool AutoRun = false;                                // along a way drawn on the minimap

    // ---- Its targets
    TSimpleNotifier<ActorRef> CurrentTarget, LastHitTarget;
    ActorRef PreSelectTarget;
    SelectNotifier Selected;
    TSimpleNotifierEnum<EGestureType> GestureType;   // shown over it
    bool IsGestureGreyed = false;

    // ---- Whether it is seen
    VisibleNotifier Visiable;              // not hidden by fog, grass or magic
    ScreenVisibleNotifier ScreenVisible;   // within the camera's view
    int FOWVisibleCause = 0;
    TSimpleNotifier<bool> Grass, InWater, BackLight;
    enum EDISAPPEARTYPE : unsigned {
        EDISAPPEARTYPE_NONE = 0,
        EDISAPPEARTYPE_MODEL = 1,
        EDISAPPEARTYPE_BLOOD = 2,
        EDISAPPEARTYPE_MINIMAP = 4,
        EDISAPPEARTYPE_FXACTOR = 8,
        EDISAPPEARTYPE_BATTLEHEAD = 22
    };
    TSimpleNotifier<std::uint32_t> Disappear;   // what of it a skill hides

    // ---- Its body
    Ref<RoleSkin> CurSkin;
    RoleModelBase* RoleModel() const;              // null: it has none now
    const CharacterModelData* ModelData() const;   // null: it has no model
    SceneObject* graphic() const;
    int DefaultLayer = 0;
    MotionPauseNotifier IsMotionPause;
    float HitFrame = -1;   // since it was hit, of 30 a second; it flashes for some
    bool bHaste = false;
    ::HasteInfo HasteInfo;
    float FRotation() const { return f_Rotation_; }   // degrees about the vertical axis
    void SetFRotation(float degrees);
    float Scale() const;
    void SetScale(float scale);
    void EnableRender(bool render);

    // ---- How its body is drawn
    std::uint32_t ShaderFlags() const { return shaderFlag_; }
    std::uint32_t SetShaderFlags(std::uint32_t flags) { return shaderFlag_ = flags; }
    bool Outline() const { return Drawn(ShaderFlag_OutterOutline); }
    void SetOutline(bool on) { Draw(ShaderFlag_OutterOutline, on); }
    bool WriteStencil() const { return Drawn(ShaderFlag_WriteStencil); }
    void SetWriteStencil(bool on) { Draw(ShaderFlag_WriteStencil, on); }
    bool Desaturate() const { return Drawn(ShaderFlag_Desaturation); }
    void SetDesaturate(bool on) { Draw(ShaderFlag_Desaturation, on); }
    bool RealShadow() const { return Drawn(ShaderFlag_Shadow); }
    void SetRealShadow(bool on) { Draw(ShaderFlag_Shadow, on); }
    bool FogEffect() const { return Drawn(ShaderFlag_Fog); }
    void SetFogEffect(bool on) { Draw(ShaderFlag_Fog, on); }
    ::FlowLightInfo FlowLightInfo;
    bool FlowLight() const { return Drawn(ShaderFlag_FlowLight); }
    void SetFlowLight(bool on);
    float Alpha() const { return alpha_; }
    void SetAlpha(float alpha);
    void SetRimLight(bool on, const Color& color = {}, float width = 0, float intensity = 0);

    // ---- Its life, for the director
    bool Init(const DynamicCharacterData& data) override;
    void SetParam(const CharacterCreateInfo& info, DynamicCharacterDirector& director);
    DynamicCharacterDirector* director() const { return director_; }   // null: it has left
    void OnEnter() override;
    void OnExit() override;
    void OnUpdate(float elapse) override;
    void Dispose() override;
    void SwapInstanceID(DynamicCharacter& other) { std::swap(instanceID_, other.instanceID_); }
    void CopyID(const DynamicCharacter& actor) {
        ParentID = actor.ParentID;
        TargetID = actor.TargetID;
    }

    void SetScreenVisible(bool visible);
    void OnEngineObjectChange(SceneObject* object) override;

private:
    void OnVisibleChange(bool cur, bool last) override;
    void OnActivePlayerChange(ActorRef cur, ActorRef last) override;
    void OnGrass(bool cur, bool last);
    void OnWater(bool cur, bool last);
    bool Drawn(unsigned flag) const { return shaderFlag_ & flag; }
    void Draw(unsigned flag, bool on) { shaderFlag_ = on ? shaderFlag_ | flag : shaderFlag_ & ~flag; }

    DynamicCharacterDirector* director_ = nullptr;
    Subscriptions listening_;
    bool wasInWater_ = false;
    float f_Rotation_ = 0, scale_ = 0;   // 0: that of the model's row
    std::uint32_t shaderFlag_ = 0;
    float alpha_ = 1;
};
