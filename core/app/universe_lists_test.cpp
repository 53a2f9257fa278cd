#include "core/app/app_universe.h"
#include "core/app/ports.h"
#include "core/app/scene_universe.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "core/start/app_fixture.h"
#include "core/start/game_app.h"

namespace {
bool made = false;

// These stand for classes of any feature.
struct AnyData final : CountedData {
    static AnyData& Instance() {
        static AnyData data;
        made = true;
        return data;
    }
};
struct AnyTool : BaseGameTool {
    AnyTool() { made = true; }
};
struct AnyBusiness : BaseGameBusiness {
    AnyBusiness() { made = true; }
};

struct Lists : App {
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
        made = false;
        if (scene == SceneType::Root)
            AppUniverse::Instance().Dispose();
        else
            SceneUniverseCreator::Create(scene)->Dispose();
        return made;
    }
};

TEST_F(Lists, FollowTheFeatureSwitches) {
    using enum SceneType;
    const struct {
        SceneType scene;
        const char *name, *feature;
    } cases[] = {
        {Root, "LivePushManager", "SupportLivePush"},
        {Root, "RecordDataMgr", "SupportRecord"},
        {Root, "SimulationPlayBusiness", "SupportRecord"},
        {Root, "QJChatBusiness", "SupportVoip"},
        {Root, "GamePadBusiness", "SupportGamepad"},
        {Login, "LobbyAuxBusiness", "SupportDataCollect"},
        {Login, "LivePushBusiness", "SupportLivePush"},
        {Lobby, "LivePushBusiness", "SupportLivePush"},
        {Lobby, "LogFileManager", "SupportLogCollect"},
        {MobaLoading, "LivePushBusiness", "SupportLivePush"},
        {BattleScene5V5, "LivePushBusiness", "SupportLivePush"},
        {BattleScene5V5, "AuxDataManager", "SupportDataCollect"},
        {BattleScene5V5, "PingWriteBusiness", "NetDataCollect"},
        {BattleScene5V5, "CloudMonitorBusiness", "CloudNetMonitor"},
        {BattleScene5V5, "ActorResStatisticsManager", "SupportStatistics"},
    };
    for (const auto& [scene, name, feature] : cases) {
        TurnOn("");
        EXPECT_FALSE(Wants(scene, name)) << ToString(scene) << " " << name;
        TurnOn(feature);
        EXPECT_TRUE(Wants(scene, name)) << ToString(scene) << " " << name;
    }

    Ports::Device::IsSimulatorMachine = [] { return true; };
    TurnOn("SupportVoip");
    EXPECT_FALSE(Wants(Root, "QJChatBusiness"));
}

TEST_F(Lists, DifferForReferees) {
    const auto wants = [](const char* name) { return Wants(SceneType::BattleScene5V5, name); };
    TurnOn("");
    EXPECT_TRUE(wants("BattleInputBusiness") && !wants("PullWatchDataBusiness"));
    Ports::SummonerMgr::IsReferee = [] { return true; };
    EXPECT_TRUE(!wants("BattleInputBusiness") && wants("PullWatchDataBusiness") &&
                !wants("WatchWriteBusiness"));
    TurnOn("SupportPlayLocalBattleServerWatch");
    EXPECT_FALSE(wants("PullWatchDataBusiness"));
    TurnOn("SupportWatchWriteToFile");
    EXPECT_TRUE(wants("WatchWriteBusiness"));
}
}   // namespace
