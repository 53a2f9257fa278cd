#pragma once
#include "engine/scene_object.h"
#include <functional>

// A scene that is to be loaded or unloaded, within the next frames.
struct SceneOperation : Object {
    std::string name;
    bool loading = true;
    float progress = 0;   // 0 to 1
    bool done = false;
};

// Loads whole scenes from files. Each one becomes an object with the scene's name, beside the existing ones.
class Scenes {
public:
    // Finds a scene's file by name; nothing if there is no such scene.
    struct File {
        std::string path, text;
    };

    std::function<std::optional<File>(const std::string& name)> Source;

    bool Load(const std::string& name);   // logs an error and returns false if there is none
    void Unload(const std::string& name);
    // Null if there is no such scene.
    Ref<SceneOperation> LoadAsync(const std::string& name);
    Ref<SceneOperation> UnloadAsync(const std::string& name);
    SceneObject* Find(const std::string& name) const;   // the latest of that name

    void OnFrameEnd();   // handles one scene at a time

private:
    std::vector<Ref<SceneObject>> loaded_;
    std::vector<Ref<SceneOperation>> pending_;
};
