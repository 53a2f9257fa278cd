#pragma once
#include "engine/scene_object.h"
#include <functional>

// A scene on its way in or out, over the frames that follow.
struct SceneOperation : Object {
    std::string name;
    bool loading = true;
    float progress = 0;   // 0 to 1
    bool done = false;
};

// Whole scenes from files, each below an object of its own name, beside what is there already.
class Scenes {
public:
    // Finds a scene's file by name; none: there is no such scene.
    struct File {
        std::string path, text;
    };
    std::function<std::optional<File>(const std::string& name)> Source;

    bool Load(const std::string& name);   // false, with a line in the log: there is none
    void Unload(const std::string& name);
    // None where there is no such scene.
    Ref<SceneOperation> LoadAsync(const std::string& name);
    Ref<SceneOperation> UnloadAsync(const std::string& name);
    SceneObject* Find(const std::string& name) const;   // the latest of that name

    void OnFrameEnd();   // one scene at a time

private:
    std::vector<Ref<SceneObject>> loaded_;
    std::vector<Ref<SceneOperation>> underWay_;
};
