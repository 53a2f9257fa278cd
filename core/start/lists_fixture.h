#pragma once
#include "core/app/app_universe.h"
#include "core/app/scene_universe.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "core/start/app_fixture.h"

// For tests of what the lists of a universe name.
class Lists : public App {
protected:
    // Turns on only this feature, or none.
    static void TurnOn(const std::string& feature) {
        DefineConfigMgr::Instance().SetDefineConfigs({feature});
        ServerConfig& server = SettingMgr::Instance().ServerSetting();
        server.NetDataCollect = feature == "NetDataCollect";
        server.CloudNetMonitor = feature == "CloudNetMonitor";
    }

    // Returns whether the application (Root) or a scene uses the class of that name.
    static bool Wants(SceneType scene, const std::string& name) {
        UniverseClasses::ForgetAll();
        UniverseClasses::Add<AnyData>(name);
        UniverseClasses::Add<AnyTool>(name);
        UniverseClasses::Add<AnyBusiness>(name);
        isUsed = false;
        if (scene == SceneType::Root)
            AppUniverse::Instance().Dispose();
        else
            SceneUniverseCreator::Create(scene)->Dispose();
        return isUsed;
    }

    static void ExpectOnlyWith(const char* feature, SceneType scene, const char* name) {
        TurnOn("");
        EXPECT_FALSE(Wants(scene, name)) << ToString(scene) << " " << name;
        TurnOn(feature);
        EXPECT_TRUE(Wants(scene, name)) << ToString(scene) << " " << name;
    }

private:
    static inline bool isUsed = false;

    // These stand for classes of any feature.
    struct AnyData final : CountedData {
        static AnyData& Instance() {
            static AnyData data;
            isUsed = true;
            return data;
        }
    };

    struct AnyTool : BaseGameTool {
        AnyTool() { isUsed = true; }
    };

    struct AnyBusiness : BaseGameBusiness {
        AnyBusiness() { isUsed = true; }
    };
};
