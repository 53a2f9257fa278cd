#pragma once
#include "engine/scene_object.h"

// These change a model's pose after its clips have been applied.

class BoneControllerBase : public Component {
public:
    Weak<SceneObject> transBone;   // the bone; its own object if the model names none
    virtual void Init();
    void WhenStarted() override { Ready(); }

protected:
    void Ready() {
        if (!std::exchange(ready_, true)) Init();
    }

private:
    bool ready_ = false;
};

// Makes other bones follow its own rigidly.
class BoneControl_Link : public Component {
public:
    HAS_FIELDS;
    std::vector<Weak<SceneObject>> LinkedBones;
    bool LinkActive = true, LinkRotation = true;
    void DoTransform(const Vector3& position, const Quaternion& rotation);
    void WhenStarted() override;

private:
    struct Delta {
        Vector3 position;
        Quaternion rotation;
    };

    std::vector<Delta> deltas_;   // one per linked bone, at rest
};

// Simulates a tail, a braid or a rope: a chain of bones, each the first child of the one before, that follow
// their first bone like on a spring.
class BoneControl_ChainSimulate : public BoneControllerBase {
public:
    HAS_FIELDS;
    enum Axis : std::int32_t { AXIS_X, AXIS_Y, AXIS_Z };
    Axis Forward_Axis = AXIS_X, Up_Axis = AXIS_Y;
    float LerpParam = 1;        // 0: frozen
    float springValue = 0.7f;   // share of the speed that is left at the tip
    float springMultiplier = 33;
    float delay = 0.7f;

    struct Node {
        Weak<SceneObject> transNode;
        Vector3 Pos;
        Quaternion Rot;
        Weak<BoneControl_Link> LinkControl;   // may be null
        Quaternion rest, written;             // local rotation without and with this effect
    };

    std::vector<Node> nodes;

    void Init() override;
    void Link() { SetLinks(true); }
    void DeLink() { SetLinks(false); }
    float GetMultiplier(int index) const;
    static float GetEuler(float value, float part);   // a part of an angle, where 350 counts as -10
    static float Mass() { return 1; }
    Vector3 localforward() const { return AxisVector(Forward_Axis); }
    Vector3 localup() const { return AxisVector(Up_Axis); }
    Vector3 localright() const { return Cross(localup(), localforward()); }
    void EveryFrameLate() override;

private:
    static Vector3 AxisVector(Axis axis);
    void SetLinks(bool active);
};

// Turns a bone toward something, such as a tower's head toward its target.
class BoneControl_Rotate : public BoneControllerBase {
public:
    HAS_FIELDS;
    enum ROTATE_MODE : std::int32_t { ROTATE_FACE, ROTATE_VERTICAL };
    float rotateSpeed = 180;   // degrees per second
    ROTATE_MODE rotMode = ROTATE_FACE;

    void Init() override;
    void SetDesiredRot(Quaternion rotation);   // in world space
    void SmoothReset();
    void Reset();   // without turning back gradually
    void EveryFrameLate() override;

private:
    Quaternion cacheRot_, newRot_;
    bool dirty_ = false;
};
