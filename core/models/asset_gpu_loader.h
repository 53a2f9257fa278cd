#pragma once
#include "core/engine_object.h"
#include "engine/render/camera.h"

// Draws objects once while a battle loads, so that the device has their textures and shaders before they are
// needed. It stands beside a camera in a scene; without one, nothing is drawn ahead.
class AssetGPULoader : public Component {
public:
    static AssetGPULoader* Instance() { return instance_ ? instance_.get() : nullptr; }
    static void PreLoadObject(SceneObject* object);   // with the others
    static void PreLoadObjects();                     // once; the loader goes then
    void SnapshotObject(const SceneObject& object);   // a picture of it, from above

    void WhenStarted() override;

private:
    void Draw();
    static inline Weak<AssetGPULoader> instance_;
    Ref<Camera> activeCamera_;
    std::vector<Ref<SceneObject>> listObjects_;
};
