#pragma once
#include "core/models/actor_model_helper.h"
#include "engine/render/renderer.h"
#include "engine/scene_object.h"

struct RotateAnimation : Component {
    HAS_FIELDS;
    Vector3 mySpeeds{0, 100, 0};   // degrees per second about its own axes
    void EveryFrame() override;
};

// Follows its parent's position, but never rotates.
struct IgnoreRotation : Component {
    void EveryFrameLate() override;
};

// Keeps its object at a bone's position and rotation, after all animations.
class AttachBone : public Component {
public:
    HAS_FIELDS;
    Weak<SceneObject> IdentityBone;
    void EveryFrameLate() override;
};

// The bones that are scaled while a body is frozen.
struct IcedBoneConfig : Component {
    struct IcedBoneScale {
        std::string boneName;
        float boneScale = 1;
        HAS_FIELDS;
    };

    HAS_FIELDS;
    std::vector<IcedBoneScale> IcedBoneScaleList;
    std::vector<IcedBoneScale> IcedBoneConfigs{{"Bip01 L Thigh", 1.2f},
                                               {"Bip01 R Thigh", 1.2f},
                                               {"Bip01 Spine", 1.2f},
                                               {"Bip01 L Forearm", 1.2f},
                                               {"Bip01 R Forearm", 1.2f}};
};

// Keeps a bone at a fixed rotation in world space.
class BodyRotate : public Component {
public:
    HAS_FIELDS;
    Weak<SceneObject> Body;
    Vector3 eulerAngles;
    void EveryFrameLate() override;
};

// Sits above an effect among controls, and scales it to the screen from the first frame on.
class SceneFXUI : public Component {
public:
    void WhenStarted() override {
        if (auto* const uiHelper = Owner().GetBelow<UIActorModelHelper>()) uiHelper->SetScale(1);
    }
};

// Moves its object to the next of a fixed series of offsets each time its renderer is shown.
class RandomInCircle : public Component {
public:
    HAS_FIELDS;
    void EveryFrame() override;

private:
    Weak<MeshRenderer> relatedRenderer_;
    // Seconds to get there; share of the way that is covered at once.
    float duration_ = 0.15f, initAlpha_ = 0.2f;
    float timer_ = 0;   // seconds since the offset was chosen; 0: choose the next
    Vector3 targetPos_;
    static inline std::size_t index = 0;   // the next offset, shared by all
};

// Hides its object when it starts, and shows it again after a while.
class Delay : public Component {
public:
    HAS_FIELDS;
    void WhenStarted() override;

private:
    void DelayFunc() { Owner().SetActive(true); }
    float delayTime_ = 1;
};
