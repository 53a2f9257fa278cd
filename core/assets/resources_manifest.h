#pragma once
#include "base/singleton.h"
#include <string_view>

// Lists the assets that are built into the program, including its scenes.
class ResourcesManifest : public TSingleton<ResourcesManifest> {
public:
    static constexpr std::string_view ManifestPath = "ResManifest.dat", AssetKey = "Assets/Resources/";
    void Init() override { Load(); }
    void Load();                               // also called when an update has added assets
    bool Exist(std::string_view path) const;   // without the AssetKey folder and the extension
};
