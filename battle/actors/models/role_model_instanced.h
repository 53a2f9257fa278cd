#pragma once
#include "battle/actors/models/role_model.h"
#include "battle/actors/models/texture_motion.h"

// The model of a soldier. All soldiers with the same model share one loaded object, which is never visible
// itself: ClusterRenderManager draws its mesh once for each soldier, at that soldier's animation frame.
class RoleModel_Instanced final : public RoleModelBase, public IDataEvent {
public:
    RoleModel_Instanced() { IsInstanced = true; }
    Vector3 Position() const override { return position_; }
    void SetPosition(const Vector3& position) override;
    Quaternion Rotation() const override { return rotation_; }
    void SetRotation(const Quaternion& rotation) override;
    // From the shared object.
    ::Dummys* Dummys() const override { return dummys_ ? dummys_.get() : nullptr; }
    void Show(bool show) override;
    void Dispose() override;
    Vector3 GetObjSpaceDummyPosition(DummyType dummy) const override;
    void AttachParticle(DummyType dummy, IBodyEffect& fx) override;
    void DetachParticle(IBodyEffect& fx) override;
    void SetShader(unsigned) override {}   // the renderer selects the shader by the actor's flags
    void SetShaderList(const std::vector<unsigned>&) override {}

    const Ref<Mesh>& GetMesh() const;   // null until it is loaded
    Ref<Texture> GetTexture() const;
    // Values for this soldier in the shared drawing.
    void GetMPB(unsigned ShaderFlag, MaterialValues& values) const;
    // The current clip's state, frame and speed; -1 if the model isn't loaded.
    int GetStateIndex() const { return State() ? int(State()->stateIndex()) : -1; }
    float GetCurFrame() const { return State() ? State()->curFrameInU() : -1; }
    float GetModelSpeed() const { return State() ? State()->GetSpeed() : -1; }

    void OnDataChange(int dataIndex, int value, int lastValue) override;

private:
    bool LoadEngine() override;
    void OnFirstCallBack(Ref<SceneObject> shared);
    void OnGetRes(Ref<SceneObject> shared);
    void OnSetContext(DynamicCharacter& actor) override;
    void OnRemoveContext(DynamicCharacter& actor) override;
    void AttackSpeedUpdate();
    void SetStateSpeed(MotionState state, float speed);
    const TexBaseAnimMotionState* State() const;

    struct Attachment {
        IBodyEffect* fx;
        Vector3 dummyOffset;
        Quaternion dummyRotation;
    };

    std::vector<Attachment> attachments_;
    Weak<RoleModel_InstancedBehaviors> behaviors_;
    Weak<::Dummys> dummys_;
    Weak<AnimationSpeed> animationSpeed_;
    int loadId_ = 0;
    int ATK_SPEED_IBS_ = 0, ATK_SPEED_ = 0;
};
