/*
 * Runs the client inside a test, with fake time and with ports that record what would happen to
 * the program and the device. The constructor sets the folders, registers the classes, replaces
 * the ports and creates the GameApp; Run then advances frame by frame until `end` says how the
 * start ended. `steps` collects the reported steps along the way. Call Pack before a road that
 * needs the package's screens, and UseServer between construction and Run.
 */
#pragma once
#include "base/system_time.h"
#include "core/app/ports.h"
#include "core/app/scene_universe.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/universe_classes.h"
#include "core/assets/prefs_data_manager.h"
#include "core/panels/panel_classes.h"
#include "core/panels/panels.h"
#include "core/panels/ui_universe.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "core/start/game_app.h"
#include "core/start/scene_businesses.h"
#include "core/ui/controls.h"
#include "core/ui/ui_root.h"
#include "engine/render/picture_screen.h"
#include "engine/web/test_server.h"
#include "native/packages/test_folder.h"
#include "net/recovery/server_info_manager.h"
#include "platform/device/device_module.h"
#include "platform/update/apk_asset_version.h"
#include "platform/update/check_update_panel.h"
#include "platform/update/delete_update_file.h"
#include "platform/update/unzip_package_panel.h"
#include "platform/update/update_ports.h"
#include "platform/update/updates.h"

// One start of the client, for tests: from its first scene to the login or its end, using the files in a
// folder. "app" is the application package, "data" survives a restart.
class UpdateRoad {
public:
    // Creates what every package contains: its screens.
    static void Pack(const std::string& package) {
        // The package folder should be new: copying throws if a file already exists at its
        // destination.
        std::filesystem::create_directories(package + "/configs");
        for (const char* const part : {"/configs/UI", "/configs/UAItems", "/layouts", "/ui"})
            std::filesystem::copy(AssetFolder() + part, package + part,
                                  std::filesystem::copy_options::recursive);
    }

    explicit UpdateRoad(const std::string& folder) {
        // The names are appended without a separator, so `folder` has to end with one.
        FileManager::SetFolders({folder + "app", folder + "data", folder + "cache", folder + "libs"});
        PrefsDataManager::Open(folder + "settings");
        RegisterFrameClasses();
        GameUI::RegisterControls();
        RegisterPanels();
        RegisterDevice();
        RegisterUpdates();
        // A bare scene takes the place of the login; reaching it is one of the ways in which Run
        // ends.
        static const SceneKind login[] = {{SceneType::Login, "Login"}};
        SceneUniverseCreator::Add(login);
        // Quitting, restarting and installing merely set `end`, so the test goes on and can look
        // at the outcome. The ports are replaced before the GameApp is created, so that its start
        // already meets them.
        Ports::GameApp::Quit = [this] { end = "quit"; };
        Ports::Device::RestartApp = [this] { end = "restart"; };
        Ports::Device::InstallsPackages = [] { return true; };
        Ports::Device::InstallPackage = [this](const std::string& package) { end = "install " + package; };
        // Questions are answered at once with `agrees`, which a test can change between two runs.
        GameUI::Window::player = [this](const GameUI::WindowConfirmStruct& question) {
            question.okCallback(agrees);
        };
        // A space follows every key, which Run relies on when it looks at the last step.
        Ports::AnySDK::SetValue = [this](const std::string&, const std::string& key) { steps += key + ' '; };
        // Patches whose base version is above 1000 are therefore refused by APKUpdateManager.
        Ports::Device::GetVersionCode = [] { return 1000; };
        WwiseController::Instance().InitWwise(false);
        SceneObject::Create("GameApp").Add<GameApp>();
    }

    ~UpdateRoad() {
        // The engine is a member and would be destroyed only after this body, so it is told to
        // quit before the singletons go. The player function captures this object and is cleared
        // as well.
        engine.Quit();
        ResetSingletons();
        GameUI::Window::player = nullptr;
    }

    // Downloads all updates from the server at that port.
    void UseServer(int port) {
        const Ref<ServerInfo> server = make<ServerInfo>(ServerIPort("localhost", port), false);
        // These names must equal those that the two managers pass to BaseUpdateManager, or
        // HasServer() won't find the server.
        for (const char* const updates : {"APK", "Assets"})
            ServerInfoManager::Instance().SetUpdateServer(updates, server);
    }

    // Runs until the login scene is open, the client ends, or `until` returns true.
    void Run(const std::function<bool()>& until = [] { return false; }) {
        // The limit stops a start that hangs; `end` is then still empty. Since a set `end` also
        // stops the loop, a finished road can't be run further.
        for (int frame = 0; frame < 20000 && end.empty() && !until(); ++frame) {
            // Responses arrive in time, however slow this machine is.
            const bool isAwaitingServer = steps.ends_with("1014 ") || steps.ends_with("1018 ");
            // While the client waits for a response, fake time stands still so that it can't run
            // into a timeout. With `answers` false time passes, and a test can observe that
            // timeout.
            time_.Pass(isAwaitingServer && answers ? 0 : 100);
            GameApp::Instance().SetTargetFrameRate(1000);
            // A real pause, since the server's response needs real time, which the fake clock
            // doesn't give it.
            usleep(200);
            engine.Frame(0.1f);
            if (Scene() == SceneType::Login) end = "login";
        }
    }

    SceneType Scene() const {
        const SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene();
        // Before a scene has the focus, this reports Root.
        return scene ? scene->sceneType() : SceneType::Root;
    }

    bool HasScreen() const {
        for (const char* const name :
             {"UnZipPackagePanel", "CheckUpdatePanel_APK", "CheckUpdatePanel_Asset", "GameRepairPanel"})
            if (const UIUniverse* const screen = UIUniverseManager::Instance().FindUI(name))
                if (screen->View()) return true;
        return false;
    }

    // The text that the player sees there; empty if it isn't visible.
    std::string Text(const char* control) {
        const auto* const text = Find<GameUI::UIText>(control);
        return text && text->Visiable() ? const_cast<GameUI::UIText*>(text)->text() : "";
    }

    void Tap(const char* control) {
        // Two opposite corners are averaged to hit the button's middle: (0, 0) and (200, 80) give
        // (100, 40). The button must exist, as the result of Find is used without a test.
        const auto corners = Find<GameUI::UIButton>(control)->rectTransform().WorldCorners();
        const auto& camera = *UIRoot::Instance().Camera();
        ScriptedFinger().Tap(camera.WorldToScreen((corners[0] + corners[2]) / 2).XY());
    }

    // With SHOW=FOLDER, saves pictures of the screen there, in three shapes.
    void Draw(const std::string& name) {
        const char* const folder = std::getenv("SHOW");
        // Without the variable nothing is drawn, so tests can call this unconditionally.
        if (!folder) return;
        for (const Vector2 size : {Vector2{1280, 720}, Vector2{960, 720}, Vector2{1560, 720}}) {
            PictureScreen screen(size);
            // The frames let the layout adapt to the new size, with a time step of 0 so that the
            // pictures show the same moment.
            for (int i = 0; i < 3; ++i) engine.Frame(0);
            screen.Save(Format("{0}/{1}-{2}.png", folder, name, size.x));
        }
    }

    template <class T> T* Find(const char* control) {
        // Gives null both for an unknown name and for a control without a component of this type.
        SceneObject* const object = engine.Root().Find(control);
        return object ? object->Get<T>() : nullptr;
    }

    Engine engine;
    // `steps` holds the reported keys, separated by spaces. `end` is empty while the client runs,
    // then "login", "quit", "restart" or "install " with the package's path.
    std::string steps, end;
    bool agrees = true;    // the player, to every question
    bool answers = true;   // the server responds

private:
    FakeTime time_;
};
