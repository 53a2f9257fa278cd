#pragma once
#include "core/assets/prefs_data_manager.h"
#include "engine/engine.h"
#include "engine/web/test_server.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs_module.h"
#include "native/packages/test_folder.h"
#include "platform/update/apk_asset_version.h"
#include "platform/update/check_update_panel.h"
#include "platform/update/delete_update_file.h"
#include "platform/update/unzip_package_panel.h"
#include <mutex>

// One start of the client for tests, from its first scene to the login or to its end, on the files in a
// folder: "app" the application package, "data" what outlasts the run.
class UpdateRoad {
public:
    explicit UpdateRoad(const std::string& folder) {
        FileManager::SetFolders({folder + "/app", folder + "/data", folder + "/cache", folder + "/libs"});
        PrefsDataManager::Open(folder + "/settings");
        IFSModule::SetMainThread([this](std::function<void()> task) {
            const std::lock_guard lock(mutex_);
            posted_.push_back(std::move(task));
        });
        IFS_Init(folder + "/app", FileManager::GetIFSWorkPath(), FileManager::Instance().GetIFSUpdatePath());
        APKAssetVersion::Instance().Load();
        DeleteUpdateFile::Instance().Load();

        UpdatePorts::RunWithScene = [this](int scene) {
            scenes.push_back(scene);
            next_ = true;
        };
        UpdatePorts::ReLoadGameData = [] {
            IFS_LoadManifest("Android/manifest.dat");
            for (CountedData* data : std::initializer_list<CountedData*>{&APKAssetVersion::Instance(),
                                                                         &DeleteUpdateFile::Instance()}) {
                data->Unload();
                data->Load();
            }
        };
        UpdatePorts::Quit = [this] { end = "quit"; };
        UpdatePorts::RestartApp = [this] { end = "restart"; };
        UpdatePorts::InstallPackage = [this](const std::string& package) { end = "install " + package; };
        UpdatePorts::SetValue = [this](const std::string&, const std::string& key) { steps += key + ' '; };
        UpdatePorts::Ask = [this](const UpdatePorts::Question& question, const UpdatePorts::Closed& closed) {
            asked.push_back(question.text);
            closed(agrees);
        };
    }
    ~UpdateRoad() {
        panel = nullptr;
        ResetSingletons();
        IFSModule::SetMainThread([](const std::function<void()>&) {});
        AnyPort::CloseAll();
        IFS_Uninit();
    }

    // Until the login scene, an end, or `until`.
    void Run(const std::function<bool()>& until = [] { return false; }) {
        if (scenes.empty()) UpdatePorts::RunWithScene(-3);
        for (int frame = 0; frame < 20000 && end.empty() && !until(); ++frame) {
            if (std::exchange(next_, false)) {
                if (scenes.back() == 1) {
                    end = "login";
                    return;
                }
                panel = scenes.back() == -3   ? Ref<UpdatePanel>(make<UnZipPackagePanel>())
                        : scenes.back() == -2 ? Ref<UpdatePanel>(make<CheckApkUpdatePanel>())
                                              : Ref<UpdatePanel>(make<CheckAssetUpdatePanel>());
                panel->OnStart();
            }
            engine.Frame(0.01f);
            std::vector<std::function<void()>> now;
            {
                const std::lock_guard lock(mutex_);
                now.swap(posted_);
            }
            for (const auto& task : now) task();
            const Ref<UpdatePanel> current = panel;
            if (!next_) current->OnUpdate(0.1f);
            usleep(500);
        }
    }

    Engine engine;
    Ref<UpdatePanel> panel;
    std::vector<int> scenes;
    std::vector<std::string> asked;
    std::string steps, end;
    bool agrees = true;

private:
    bool next_ = false;
    std::mutex mutex_;
    std::vector<std::function<void()>> posted_;
};
