#pragma once
#include "battle/actors/models/motion_machine.h"
#include "core/models/animation_speed.h"
#include "engine/render/material.h"
#include "engine/render/mesh.h"

// Data of a model whose animations are stored in textures: one column per frame, 24 frames a second.
class TextureAnimConfig : public Component {
public:
    static constexpr int framesPerSecond = 24, columns = 512;

    struct WeaponPoint {
        int frame = 0;   // frame of the attack clip
        Vector3 position, tangent;
    };

    std::array<int, 10> StartFrame, EndFrame;   // by MotionState; -1: no clip
    Ref<Texture> texAnim, texNormal;
    std::vector<WeaponPoint> arrWeaponPoint;

    TextureAnimConfig() {
        StartFrame.fill(-1);
        EndFrame.fill(-1);
    }

    // Converts a model with clips: writes its animations into textures, and adds what an instanced model
    // needs: a single mesh and these textures.
    static void Bake(SceneObject& model);
};

// The parts of an instanced model that all its instances share.
class RoleModel_InstancedBehaviors : public Component {
public:
    Ref<Texture> TexAlbedo;
    Ref<Mesh> mesh;
};

// Computes the current frame of a clip.
class TexBaseAnimMotionState : public BaseActorState, public IScreenVisibleEvent {
public:
    TexBaseAnimMotionState(MotionState index, TextureAnimConfig& config, bool loop)
        : bLoop(loop), stateIndex_(index), animConfig_(&config) {}

    bool bLoop;
    void SetSpeed(float speed) { animSpeed_ = speed; }
    float GetSpeed() const { return animSpeed_; }
    MotionState stateIndex() const { return stateIndex_; }
    float curFrameInU() const { return curFrameInU_; }

    bool OnEnter() override;
    bool OnExit() override;
    void OnUpdate() override;
    void SetupMpb(MaterialValues& values) const;
    std::optional<Vector3> GetWeaponPosition() const;   // relative to the model; only during an attack
    static Vector3 CubicHermitInterp(const Vector3& p0, const Vector3& m0, const Vector3& p1,
                                     const Vector3& m1, float t);

protected:
    int FrameCount() const;
    void OnScreenVisibleChange(bool isVisible, bool wasVisible) override;

private:
    float GetFrameInU(float frame) const;
    float getScale() const;
    MotionState stateIndex_;
    Weak<TextureAnimConfig> animConfig_;
    std::int64_t startTime_ = 0;
    float curFrameInU_ = 0, animSpeed_ = 1;
    Subscriptions listening_;
};

// Plays its clip once, then requests the next state.
class TexBaseAnimMotionState_AutoSwitch : public TexBaseAnimMotionState {
public:
    TexBaseAnimMotionState_AutoSwitch(MotionState index, MotionState next, TextureAnimConfig& config)
        : TexBaseAnimMotionState(index, config, false), nextStateIndex_(next) {}

    bool OnEnter() override;
    bool OnExit() override;

private:
    void OnMotionFinish();
    MotionState nextStateIndex_;
    Ref<ITimer> finishTimer_;
};
