#pragma once
#include "engine/engine.h"
#include "engine/render/renderer.h"

// Small helpers on scene objects.
struct EngineObjectUtilityEx {
    static void CustomSetActive(SceneObject* object, bool active) {   // of one that may be missing
        if (object) object->SetActive(active);
    }
    // Puts the object and everything below it onto that layer.
    static void ChangeLayersRecursively(SceneObject& object, std::string_view layer);
    // Puts them onto that layer, too, but what distorts the picture behind it onto "PostProcess".
    static void ChangeLayersRecursivelyExceptPPS(SceneObject& object, std::string_view layer);
    static std::string GetPath(const SceneObject& object) { return ::GetPath(object); }
    // Puts it at the parent's own place.
    static void SetParentEX(SceneObject& child, SceneObject& parent);
};

// What stands for one object of the scene.
struct IEngineHolder {
    virtual SceneObject* engineObject() const = 0;

protected:
    ~IEngineHolder() = default;
};
class EngineBase : public Object, public IEngineHolder {
public:
    virtual void Dispose() = 0;
};

// Who hears that what stands in the scene for an actor is another object now.
struct IEngineHandler {
    virtual void OnEngineObjectChange(SceneObject* object) = 0;

protected:
    ~IEngineHandler() = default;
};

// Shakes its object aside each time its renderer is shown, to the next of a fixed row of places.
class RandomInCircle : public Component {
public:
    HAS_FIELDS;
    void EveryFrame() override;

private:
    Weak<MeshRenderer> relatedRenderer_;
    float duration_ = 0.15f, initAlpha_ = 0.2f;   // seconds to get there; how much of the way at once
    float timer_ = 0;                             // since the place was chosen; 0: one is due
    Vector3 targetPos_;
    static inline std::size_t index = 0;   // everybody's next place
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
