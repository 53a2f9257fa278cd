#include "core/app/app_universe.h"
#include "core/app/ports.h"
#include "core/app/scene_universe.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "core/start/app_fixture.h"
#include "core/start/game_app.h"

namespace {
int datas = 0, tools = 0, businesses = 0;

// Stand for the classes of all features.
struct AnyData final : CountedData {
    static AnyData& Instance() {
        static AnyData data;
        ++datas;
        return data;
    }
};
struct AnyTool : BaseGameTool {
    AnyTool() { ++tools; }
};
struct AnyBusiness : BaseGameBusiness {
    AnyBusiness() { ++businesses; }
};

class Lists : public App {
protected:
    void SetUp() override {
        std::set<std::string> names;
        AppUniverse::FindMissing(names);
        SceneUniverseCreator::FindMissing(names);
        for (const std::string& name : names) {
            UniverseClasses::Add<AnyData>(name);
            UniverseClasses::Add<AnyTool>(name);
            UniverseClasses::Add<AnyBusiness>(name);
        }
    }
    // How many of each a universe wants.
    template <class Make> static std::string Count(const Make& create) {
        datas = tools = businesses = 0;
        create()->Dispose();
        return std::to_string(datas) + " " + std::to_string(tools) + " " + std::to_string(businesses);
    }
};

TEST_F(Lists, FollowTheFeatureSwitches) {
    struct Case {
        SceneType scene;
        const char *off, *on;
    };
    using enum SceneType;
    const Case cases[] = {
        {Root, "107 0 28", "113 0 31"},
        {Login, "5 1 7", "5 1 9"},
        {Lobby, "88 1 59", "88 1 61"},
        {MobaLoading, "11 0 6", "11 0 7"},
        {TrainingLoading, "11 0 3", "11 0 3"},
        {WatchLoadingScene, "13 0 5", "13 0 5"},
        {BattleResult, "9 1 10", "9 1 10"},
        {BattleScene5V5, "56 6 58", "57 6 62"},
        {BattleHeroPractice, "56 6 58", "57 6 61"},
    };
    const std::vector<std::string> switches = {
        "SupportDataCollect", "SupportGamepad",          "SupportLivePush",
        "SupportLogCollect",  "SupportRecord",           "SupportStatistics",
        "SupportVoip",        "SupportWatchWriteToFile", "SupportPlayLocalBattleServerWatch"};
    const auto turn = [&](bool on) {
        DefineConfigMgr::Instance().SetDefineConfigs(on ? switches : std::vector<std::string>());
        ServerConfig& server = SettingMgr::Instance().ServerSetting();
        server.CloudNetMonitor = server.NetDataCollect = on;
    };
    for (const Case& c : cases) {
        const auto create = [&]() -> Ref<BaseUniverse> {
            if (c.scene == Root) return &AppUniverse::Instance();
            return SceneUniverseCreator::Create(c.scene);
        };
        turn(false);
        EXPECT_EQ(Count(create), c.off) << ToString(c.scene);
        turn(true);
        EXPECT_EQ(Count(create), c.on) << ToString(c.scene);
    }
    Ports::Device::IsSimulatorMachine = [] { return true; };
    EXPECT_EQ(Count([] { return &AppUniverse::Instance(); }), "113 0 30");
    Ports::SummonerMgr::IsReferee = [] { return true; };
    EXPECT_EQ(Count([] { return SceneUniverseCreator::Create(BattleScene5V5); }), "57 6 53");
}
}   // namespace
