#pragma once
#include "engine/engine.h"
#include "engine/render/renderer.h"

// Not used yet. Small helper functions for scene objects.
struct EngineObjectUtilityEx {
    static void CustomSetActive(SceneObject* object, bool active) {   // `object` may be null
        if (object) object->SetActive(active);
    }

    // Moves the object and everything below it to a layer.
    static void ChangeLayersRecursively(SceneObject& object, std::string_view layer);
    // The same, but objects that distort the picture behind them are moved to "PostProcess".
    static void ChangeLayersRecursivelyExceptPPS(SceneObject& object, std::string_view layer);
    static std::string GetPath(const SceneObject& object) { return ::GetPath(object); }
    // Attaches the child at the parent's own position.
    static void SetParentEX(SceneObject& child, SceneObject& parent);
};

// Represents one object of the scene.
struct IEngineHolder {
    virtual SceneObject* engineObject() const = 0;

protected:
    ~IEngineHolder() = default;
};

class EngineBase : public Object, public IEngineHolder {
public:
    virtual void Dispose() = 0;
};

// Notified when another object of the scene represents an actor.
struct IEngineHandler {
    virtual void OnEngineObjectChange(SceneObject* object) = 0;

protected:
    ~IEngineHandler() = default;
};

// Not used yet. Moves its object to the next of a fixed series of offsets each time its renderer is shown.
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

// Not used yet. Hides its object when it starts, and shows it again after a while.
class Delay : public Component {
public:
    HAS_FIELDS;
    void WhenStarted() override;

private:
    void DelayFunc() { Owner().SetActive(true); }
    float delayTime_ = 1;
};
