#pragma once
#include "engine/scene_object.h"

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
