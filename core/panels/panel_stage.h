#pragma once
#include "base/system_time.h"
#include "core/app/app_universe.h"
#include "core/app/port.h"
#include "core/app/scene_universe.h"
#include "core/app/scene_universe_mgr.h"
#include "core/panels/panel_classes.h"
#include "core/panels/panels.h"
#include "core/panels/ui_universe.h"
#include "core/panels/ui_universe_manager.h"
#include "core/start/game_app.h"
#include "core/ui/test_stage.h"
#include "core/ui/touch/input_dispatcher.h"
#include "engine/render/picture_screen.h"
#include "engine/text/localization.h"

namespace GameUI {
// A client with nothing but its panels, in a scene with an empty page. For tests, and for the tool that draws
// panels.
//
//     PanelStage stage;
//     auto& mail = stage.Open<LobbyEmailPanel>("LobbyEmailPanel", {letterId = 12});
//     stage.Tap("CloseButton");
//     EXPECT_FALSE(stage.panels.IsShow("LobbyEmailPanel"));
struct PanelStage : TestStage {
    explicit PanelStage(Vector2 size = {1280, 720}, const std::string& language = "en",
                        void (*registerModules)() = RegisterPanels)
        : TestStage(size) {
        for (BaseTime* clock : {&Clocks::Client(), &Clocks::Lobby()}) clock->Init();
        LoadTexts(language);
        static const SceneKind scene[] = {{SceneType::TrainingLoading, "Stage"}};
        SceneUniverseCreator::Add(scene);   // the lobby's own takes its place, if it is registered
        registerModules();
        UniverseClasses::ForgetBusinesses();   // only panels, without the features' businesses
        SceneObject::Create("Client").Add<Client>().time = &time;
        AppUniverse::Instance().Start();
        SceneUniverseMgr::Instance().RunWithScene(SceneType::TrainingLoading);
        InputDispatcher::Instance();
    }

    ~PanelStage() {
        SceneUniverseMgr::Instance().Dispose();
        AppUniverse::Instance().Stop();
        AppUniverse::Instance().Dispose();
        engine.Quit();
    }

    // Opens a panel and returns its logic.
    template <class T = UIPanelBusinessBase> T& Open(const std::string& name, const Intent& intent = {}) {
        panels.Show(name, nullptr, intent);
        Frames(2);
        return Logic<T>(name);
    }

    template <class T = UIPanelBusinessBase> T& Logic(const std::string& name) {
        UIUniverse* const universe = panels.FindUI(name);
        if (!universe || !universe->View()) throw std::invalid_argument(name + " has no view");
        return dynamic_cast<T&>(*universe->View()->ViewLogic());
    }

    void Seconds(int count) {
        while (count-- > 0) {
            time.Pass(1000);
            Frames(2);
        }
    }

    // Saves a picture of the screen, after everything has appeared.
    bool Draw(const std::string& pngFile) {
        Frames(30);
        PictureScreen screen(device.ScreenSize());
        Frames(2);
        return screen.Save(pngFile);
    }

    UIUniverseManager& panels = UIUniverseManager::Instance();
    FakeTime time{1'700'000'000'000};   // 20 ms a frame

private:
    struct Client : Component {
        FakeTime* time = nullptr;

        void EveryFrame() override {
            time->Pass(20);
            GameApp::RunFrameSteps();
        }
    };
};
}   // namespace GameUI
