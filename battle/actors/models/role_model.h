#pragma once
#include "battle/actors/character.h"
#include "battle/actors/models/actor_model.h"
#include "battle/actors/models/motion_machine.h"
#include "battle/actors/models/role_model_define.h"
#include "core/models/actor_model_helper.h"
#include "core/models/effect_switch_groups.h"
#include "core/models/shader_mgr.h"

// An effect attached to a model.
struct IBodyEffect {
    virtual int EffectID() const = 0;
    virtual void SetParent(SceneObject* parent) = 0;   // null: detaches it
    virtual void SetPosition(const Vector3& position) = 0;
    virtual void SetRotation(const Quaternion& rotation) = 0;

protected:
    ~IBodyEffect() = default;
};

// The model of an actor: either a RoleModel, or a RoleModel_Instanced, which is drawn together with others.
class RoleModelBase : public ActorModel<CharacterModelData> {
public:
    bool Enable = false;   // follows the actor's movements and animations
    bool IsInstanced = false;
    Ref<RoleModelBase> Driver;   // for a mount: its rider

    DynamicCharacter* Context() const { return context_.get(); }
    void SetContext(DynamicCharacter* actor);
    IMotionStateMachine* MotionMachine() const { return motionMachine_.get(); }   // null: not animated
    virtual ::Dummys* Dummys() const = 0;   // null if it has no scene object
    void Show(bool show) override;
    void SetScale(float scale);
    void Dispose() override;

    bool Equals(const RoleModelBase* other) const {
        return other && engineObject() && engineObject() == other->engineObject();
    }

    // Turning parts and trails.
    virtual void SetDesiredRot(const Quaternion&) {}   // for the part that aims
    virtual void SmoothReset() {}
    virtual bool HasTrailRender() { return false; }
    virtual int TrialTime() { return 0; }   // milliseconds
    virtual float GetAttackSpeed(const std::string& clip);
    virtual float EvaluateAttackSpeed(float inAttackSpeed);
    // Offset of that point of the body from the model's position, as if the model faced north.
    virtual Vector3 GetObjSpaceDummyPosition(DummyType dummy) const;

    virtual void AttachParticle(DummyType dummy, IBodyEffect& fx);
    virtual void DetachParticle(IBodyEffect& fx);
    bool HasFX(int id) const { return std::ranges::find(effects_, id) != effects_.end(); }

    void SwitchEffectGroups(int index) {   // shows the first `index` groups
        if (effectGroups_) effectGroups_->SwitchEffectGroups(index);
    }

    // Set ShaderFlags: for all parts, in addition to each part's own; separately for each part; and for all
    // parts, replacing their own.
    virtual void SetShader(unsigned flag);
    virtual void SetShaderList(const std::vector<unsigned>& flags);
    void SetShaderOverwrite(unsigned flag);
    const std::vector<unsigned>& initShaderFlag() const { return initShaderFlag_; }
    unsigned firstShaderFlag() const { return initShaderFlag_.empty() ? 0 : initShaderFlag_[0]; }
    void SetMaterialParam(std::string_view name, const MaterialValues::Value& value) const;

    // Seats this model on a mount, at the mount's point `dummy`. The mount then becomes the actor's model;
    // see CharacterSkinHelper::Mount.
    void Mount(RoleModelBase& vehicle, DummyType dummy, const Vector3& relativePos,
               const Quaternion& relativeRot);
    void UnMount();
    void DetachFromAny();
    void OnModelMotionEvent(MotionEvent event);

protected:
    void InitEngineObject(SceneObject& object) override;
    void InitDummyRenderer();
    virtual void OnSetContext(DynamicCharacter&) {}
    virtual void OnRemoveContext(DynamicCharacter&) { effects_.clear(); }

    // Calls use(index, material) for each part that has its own material.
    template <class Do> void ForEachPart(Do use) const {
        if (const ::Dummys* const dummys = Dummys())
            for (std::size_t i = 0; i < dummys->PartRenderers.size(); ++i)
                if (dummys->PartRenderers[i])
                    if (Material* const material = dummys->PartRenderers[i]->OwnMaterial()) use(i, *material);
    }

    Ref<IMotionStateMachine> motionMachine_;

private:
    void Draw(std::size_t part, Material& material, unsigned flag);
    Weak<DynamicCharacter> context_;
    std::vector<unsigned> initShaderFlag_;   // initial flags of each part
    std::vector<FlowLightInfo> initFlowLightInfo_;
    std::vector<int> effects_;   // ids of the attached effects
    Weak<EffectSwitchGroups> effectGroups_;
};

// A model with its own scene object.
class RoleModel final : public RoleModelBase {
public:
    ::Dummys* Dummys() const override { return dummys_ ? dummys_.get() : nullptr; }
    void Show(bool show) override;
    void SetRotation(const Quaternion& rotation) override;
    void SetDesiredRot(const Quaternion& rotation) override;
    void SmoothReset() override;
    bool HasTrailRender() override { return Helper() && Helper()->HasTrailRender(); }
    int TrialTime() override { return Helper() ? int(Helper()->TrialTime() * 1000) : 0; }
    float GetAttackSpeed(const std::string& clip) override;
    float EvaluateAttackSpeed(float inAttackSpeed) override;
    void AttachParticle(DummyType dummy, IBodyEffect& fx) override;
    void DetachParticle(IBodyEffect& fx) override;

private:
    bool LoadEngine() override;
    void InitEngineObject(SceneObject& object) override;
    void OnSetContext(DynamicCharacter& actor) override;
    void OnRemoveContext(DynamicCharacter& actor) override;
    ActorModelHelper* Helper() const { return modelHelper_ ? modelHelper_.get() : nullptr; }
    Weak<ActorModelHelper> modelHelper_;
    Weak<::Dummys> dummys_;
};

class DynamicCharacterDirector;

struct RoleModelHelper {
    // Where an actor with this model appears.
    static Vector3 GetBirthPosition(const RoleModelBase* model, int parentActorId, const Vector3& position,
                                    const DynamicCharacterDirector& director);
    // Sets the actor's layer, or a layer that no camera draws.
    static void ChangeDummyRenderLayer(const RoleModelBase& model, bool visible);
    // Sets the color of the flash after a hit, also on the rider, like SetVector.
    static void SetTintColor(const RoleModelBase& model, float hitFrame);
    static void SetVector(const RoleModelBase& model, std::string_view name, const Vector4& vector);
};
