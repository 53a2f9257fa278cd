#pragma once
#include "base/files.h"
#include "base/singleton.h"
#include "core/assets/asset_bundle_manifest.h"
#include "engine/engine.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include "native/packages/test_folder.h"

// Files for a test, as if they were in assets/. Files written before the first load are found by it; later
// ones after the next Open().
class TestFiles {
public:
    TestFiles() {
        FileManager::SetFolders({folder_ / "app", folder_ / "data", folder_ / "cache", folder_ / "lib"});
        Open();
    }

    ~TestFiles() { IFS_Uninit(); }
    void Write(const std::string& path, const std::string& content) { folder_.Write("app/" + path, content); }

    void Open() {
        IFS_Init(folder_ / "app", FileManager::GetIFSWorkPath(), folder_ / "data/RuntimeAssets/UpdateAssets");
    }

    std::string operator/(const std::string& path) const { return folder_ / path; }

private:
    TestFolder folder_{"app"};
};

// Files of a test, which take precedence over those of the client.
class OwnFiles {
public:
    OwnFiles() { Open(); }
    ~OwnFiles() { IFS_Uninit(); }
    void Write(const std::string& path, const std::string& content) { folder_.Write(path, content); }

    void Add(const std::string& path, const std::string& content) {   // for files added while the client runs
        Write(path, content);
        Open();
        AssetBundleManifest::Instance().LoadManifest();
    }

private:
    void Open() { IFS_Init(AssetFolder(), FileManager::GetIFSWorkPath(), folder_ / ""); }
    TestFolder folder_;
};

// Files and an engine, for tests of code that loads assets:
//
//     TestAssets assets;
//     assets.Write("configs/Item/Hero/heroes.json", R"({"staticData": [{"id": 1}]})");
class TestAssets : public TestFiles {
public:
    ~TestAssets() { ResetSingletons(); }

private:
    Engine engine_;
};
