#pragma once
#include "battle/actors/character.h"
#include "battle/actors/models/actor_model.h"
#include "battle/actors/models/motion_machine.h"
#include "battle/actors/models/role_model_define.h"
#include "core/models/actor_model_helper.h"
#include "core/models/effect_switch_groups.h"
#include "core/models/shader_mgr.h"

// An effect that sits on a body.
struct IBodyEffect {
    virtual int EffectID() const = 0;
    virtual void SetParent(SceneObject* parent) = 0;   // null: it goes its own way
    virtual void SetPosition(const Vector3& position) = 0;
    virtual void SetRotation(const Quaternion& rotation) = 0;

protected:
    ~IBodyEffect() = default;
};

// The body of an actor: a RoleModel, or a RoleModel_Instanced that is drawn with many others.
class RoleModelBase : public ActorModel<CharacterModelData> {
public:
    bool Enable = false;   // it follows what the actor does
    bool IsInstanced = false;
    Ref<RoleModelBase> Driver;   // of a mount: who sits on it

    DynamicCharacter* Context() const { return context_.get(); }
    void SetContext(DynamicCharacter* actor);
    IMotionStateMachine* MotionMachine() const { return m_MotionMachine_.get(); }   // null: it isn't moved
    virtual ::Dummys* Dummys() const = 0;                                           // null: it has no object
    void Show(bool show) override;
    void SetScale(float scale);
    void Dispose() override;
    bool Equals(const RoleModelBase* other) const {
        return other && engineObject() && engineObject() == other->engineObject();
    }

    // What of it turns and trails.
    virtual void SetDesiredRot(const Quaternion&) {}   // the part that aims
    virtual void SmoothReset() {}
    virtual bool HasTrailRender() { return false; }
    virtual int TrialTime() { return 0; }   // milliseconds
    virtual float GetAttackSpeed(const std::string& clip);
    virtual float EvaluateAttackSpeed(float inAttackSpeed);
    // The way from the model's place to that point of its body, as if it looked north.
    virtual Vector3 GetObjSpaceDummyPosition(DummyType dummy) const;

    virtual void AttachParticle(DummyType dummy, IBodyEffect& fx);
    virtual void DetachParticle(IBodyEffect& fx);
    bool HasFX(int id) const { return std::ranges::find(ListFX_, id) != ListFX_.end(); }
    void SwitchEffectGroups(int index) {   // shows the first ones
        if (effectGroups_) effectGroups_.get()->SwitchEffectGroups(index);
    }

    // Sets of ShaderFlag: for all its parts, besides those that each has by itself; for each; and nothing
    // else.
    virtual void SetShader(unsigned flag);
    virtual void SetShaderList(const std::vector<unsigned>& flags);
    void SetShaderOverwrite(unsigned flag);
    const std::vector<unsigned>& initShaderFlag() const { return initShaderFlag_; }
    unsigned firstShaderFlag() const { return initShaderFlag_.empty() ? 0 : initShaderFlag_[0]; }
    void SetMaterialParam(std::string_view name, const MaterialValues::Value& value) const;

    // Sits down on a mount, at that point of it. The mount becomes the actor's model then: see
    // CharacterSkinHelper::Mount.
    void Mount(RoleModelBase& vehicle, DummyType dummy, const Vector3& relativePos,
               const Quaternion& relativeRot);
    void UnMount();
    void DetachFromAny();
    void OnModelMotionEvent(MotionEvent event);

protected:
    void InitEngineObject(SceneObject& object) override;
    void InitDummyRenderer();
    virtual void OnSetContext(DynamicCharacter&) {}
    virtual void OnRemoveContext(DynamicCharacter&) { ListFX_.clear(); }
    template <class Do> void EachPart(Do use) const {   // of the body: its number, and its own material
        if (const ::Dummys* const dummys = Dummys())
            for (std::size_t i = 0; i < dummys->PartRenderers.size(); ++i)
                if (dummys->PartRenderers[i])
                    if (Material* const material = dummys->PartRenderers[i].get()->OwnMaterial())
                        use(i, *material);
    }
    Ref<IMotionStateMachine> m_MotionMachine_;

private:
    void Draw(std::size_t part, Material& material, unsigned flag);
    Weak<DynamicCharacter> context_;
    std::vector<unsigned> initShaderFlag_;   // of each part, as it was loaded
    std::vector<FlowLightInfo> initFlowLightInfo_;
    std::vector<int> ListFX_;   // the effects on it
    Weak<EffectSwitchGroups> effectGroups_;
};

// A body with an object of its own.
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
    ActorModelHelper* Helper() const { return m_ActorModelHelper_ ? m_ActorModelHelper_.get() : nullptr; }
    Weak<ActorModelHelper> m_ActorModelHelper_;
    Weak<::Dummys> dummys_;
};

class DynamicCharacterDirector;
struct RoleModelHelper {
    // Where an actor with this model is born.
    static Vector3 GetBirthPosition(const RoleModelBase* model, int parentActorId, const Vector3& position,
                                    const DynamicCharacterDirector& director);
    // The layer of the actor, or the one that no camera sees.
    static void ChangeDummyRenderLayer(const RoleModelBase& model, bool visible);
    // How the body flashes, so many frames after a hit; its rider, too, as with the next.
    static void SetTintColor(const RoleModelBase& model, float hitFrame);
    static void SetVector(const RoleModelBase& model, std::string_view name, const Vector4& vector);
};
