#pragma once
#include "base/singleton.h"
#include <string_view>

// Which assets come with the program itself, its scenes among them.
class ResourcesManifest : public TSingleton<ResourcesManifest> {
public:
    static constexpr std::string_view ManifestPath = "ResManifest.dat", AssetKey = "Assets/Resources/";
    void Init() override { Load(); }
    void Load();                               // again, when an update has brought others
    bool Exist(std::string_view path) const;   // without that folder
};
