#pragma once
#include "core/engine_object.h"
#include "engine/render/camera.h"

// Draws objects once while a battle loads, so that the GPU has their textures and shaders before they are
// needed. Sits on a camera of a scene. No scene has one yet, so nothing is drawn ahead.
class AssetGPULoader : public Component {
public:
    static AssetGPULoader* Instance() { return instance_ ? instance_.get() : nullptr; }
    static void PreLoadObject(SceneObject* object);   // adds an object to the list
    static void PreLoadObjects();                     // draws the list, and destroys the loader
    void SnapshotObject(const SceneObject& object);   // draws it once, from above

    void WhenStarted() override;

private:
    void Draw();
    static inline Weak<AssetGPULoader> instance_;
    Ref<Camera> activeCamera_;
    std::vector<Ref<SceneObject>> objects_;
};
