#pragma once
#include "base/object.h"
#include <string>

// A scene to be loaded by the engine, which knows it by its name.
class SceneAsset final : public Object {
public:
    enum class SceneType { Resources, AssetBundle };
    SceneAsset(SceneType t, std::string p)
        : type(t), path(std::move(p)), name(path.substr(path.rfind('/') + 1)) {}
    const SceneType type;
    const std::string path, name;
};
