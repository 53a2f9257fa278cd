#pragma once
#include "base/log.h"
#include "core/app/port.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/universe_classes.h"
#include "core/assets/test_assets.h"
#include "core/sound/wwise_controller.h"
#include <gtest/gtest.h>

// For tests: an engine, and a client with only those modules that the test adds.
class App : public testing::Test {
protected:
    App() { WwiseController::Instance().InitWwise(false); }

    void TearDown() override {
        engine.Quit();
        ResetSingletons();
        said.clear();
    }

    bool Logged(std::string_view text) const {
        for (const std::string& line : log.Lines())
            if (line.find(text) != line.npos) return true;
        return false;
    }

    // The scenes that exist, with a plus behind each that has started.
    static std::string AllScenes() {
        std::string all;
        for (const auto& scene : SceneUniverseMgr::Instance().AllScenes())
            all += ToString(scene->sceneType()) + (scene->Started() ? "+ " : " ");
        return all;
    }

    LogCapture log;
    TestAssets assets;
    Engine& engine = Engine::Get();

    static std::string Taken() { return std::exchange(said, {}); }
    static inline std::string said;

public:
    // Records what the test's classes and functions do, in words.
    static void Say(const std::string& word) { said += word + ' '; }
};
