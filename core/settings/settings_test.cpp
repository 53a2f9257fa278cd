/*
 * Tests the settings from startup to quality changes, and also the switches, version files and
 * time formats. The Settings fixture writes small tables, replaces the device's answers with its
 * own members and records questions to the player; a test changes those members or the store and
 * then calls Start to see what a new start makes of them. The expected values follow the desktop
 * row and the four levels written in the fixture. One test reads the shipped files instead.
 */
#include "base/fake_zone.h"
#include "base/log.h"
#include "core/app/ports.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/test_assets.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "core/settings/time_helper.h"
#include "core/sound/wwise_controller.h"
#include "protocol/limits.h"
#include <gmock/gmock.h>

namespace {
using testing::ElementsAre;
using testing::HasSubstr;
using Prefs = PrefsDataManager;

// A device on which the client starts, with its tables and its answers to the client.
class Settings : public testing::Test {
protected:
    // The iPhone row comes first, so that code which merely took the first row would fail on a
    // desktop. The desktop row has the scores 30, 20, 10 and 5, and the levels Low to High are the
    // ranks 0 to 3.
    Settings() {
        assets.Write("configs/Set/Setting.json", R"({"m_listSetting": [
            {"platform": 8, "virbate": 8},
            {"platform": 2, "virbate": 3, "operatorMode": "ESIT_Click", "m_ShoppingOptions": "RightShopping",
             "highScore": 30, "normalScore": 20, "midScore": 10, "gpuScore": 5}]})");
        assets.Write("configs/Set/AppSetting.json", R"({"setting": {"listQuality": [
            {"quality": "Low", "bones": 1},
            {"quality": "Mid", "outline": true, "sfx": "Normal", "role": "Normal", "bones": 1},
            {"quality": "Normal", "outline": true, "shadow": true, "sfx": "Normal", "role": "High", "bones": 2},
            {"quality": "High", "hd": true, "outline": true, "shadow": true, "highCamera": true, "sfx": "High",
             "role": "High", "bones": 4}]}})");
        namespace Device = Ports::Device;
        Device::GetRamTotalMemSize = [this] { return ram; };
        Device::EstimateRank = [this](int high, int normal, int mid, int gpu) {
            // Checks that the scores arrive in their places: 30 - 20 + 10 - 5 is 15, while
            // swapping the first two would give -5.
            EXPECT_EQ(high - normal + mid - gpu, 15);
            // Each estimate finds a fast GPU, so DynamicFoliage shows whether the flag of a rating
            // was kept.
            fastGpu = true;
            return rank;
        };
        Device::HighEndGPU = [this] { return fastGpu; };
        Device::SetHighEndGPU = [this](bool fast) { fastGpu = fast; };
        Device::IsNewVersion = [this] { return newVersion; };
        Device::GetGpuName = [this] { return graphicsCard; };
        WwiseController::Instance().InitWwise(false);
        // Records the question and keeps its callback, so a test can answer later, even more than
        // once.
        GameUI::Window::player = [this](const GameUI::WindowConfirmStruct& question) {
            questions.push_back(question.content);
            answer = question.okCallback;
        };
    }

    // The function set above captures this fixture, so it mustn't outlive it.
    ~Settings() override { GameUI::Window::player = nullptr; }

    // Starts the client with the stored settings.
    SettingConfig& Start() {
        // After this, Instance() creates the manager anew and reads the store again, as a
        // restarted client would.
        SettingMgr::Instance().Dispose();
        questions.clear();
        return SettingMgr::Instance().CurrentSetting();
    }

    static std::string LastSound() { return WwiseController::Instance().Sound().Recent().back().event; }

    TestAssets assets;
    // Rank 2 is the level Normal, and 4000 is well above the 1024 up to which effects and roles
    // are forced to Low.
    int rank = 2, ram = 4000;
    bool fastGpu = false, newVersion = false;
    std::string graphicsCard = "Radeon";
    std::vector<std::string> questions;
    GameUI::Answer<bool> answer;
    SettingMgr& mgr() { return SettingMgr::Instance(); }
};

// With an empty store, the values come from the desktop row, from built-in numbers and from the
// level Normal.
TEST_F(Settings, StartWithDefaultsForPlatformAndDevice) {
    const SettingConfig& c = Start();
    EXPECT_EQ(c.Platform.Value(), 2);
    // The iPhone row would give 8.
    EXPECT_EQ(c.Vibrate.Value(), 3);
    EXPECT_EQ(c.OperatorMode.Value(), ESkillInputType::ESIT_Click);
    EXPECT_EQ(c.RemindType.Value(), RemindOptions::FOCUS);   // its default is the number of the shop's side
    EXPECT_EQ(c.JoystickSensitivity.Value(), 6.6f);
    EXPECT_TRUE(c.MusicEnable.Value() && c.RealShadow.Value() && c.DynamicFoliage.Value());
    EXPECT_FALSE(c.HighCamera.Value() || c.FulHD);
    EXPECT_EQ(c.ViewQuality.Value(), RoleQuality::High);
    EXPECT_EQ(mgr().AppSetting().RecommendQuality, AppQuality::Normal);
    // The rank 2 and the GPU flag 1 make 3; if either weren't stored, it would count as 0.
    EXPECT_EQ(Prefs::ReadInt("CheckQuality_Recommend", 0) + Prefs::ReadInt("HighEngGPU", 0), 3);
    EXPECT_EQ(LastSound(), "Rank_Low");   // there is no event for Normal

    // The version and the card are unchanged, so the stored rating holds: the flag comes back from
    // the store although the device now says false.
    rank = 0;   // isn't estimated again
    fastGpu = false;
    EXPECT_TRUE(Start().DynamicFoliage.Value());
}

TEST_F(Settings, KeepWhatThePlayerChose) {
    Prefs::WriteData("Setting_Music", 2);   // only 1 means on
    Prefs::WriteData("Setting_OperatorMode", 77);
    Prefs::WriteData("Setting_RotateSpeed", 1.5f);
    Prefs::WriteData("Setting_Outline", 0);
    // Counts as not set, so the shadow of the level Normal stays on.
    Prefs::WriteData("Setting_RealShadow", -1);
    Prefs::WriteData("Setting_FullHD", 1);
    // Higher than the effects of the level Normal, so the check below shows that the player's
    // choice wins in this direction too.
    Prefs::WriteData("Setting_EffectQuality", 2);
    const SettingConfig& c = Start();
    EXPECT_FALSE(c.MusicEnable.Value() || c.Outline.Value());
    EXPECT_EQ(int(c.OperatorMode.Value()), 77);
    EXPECT_EQ(c.RotateSpeed.Value(), 1.5f);
    EXPECT_TRUE(c.RealShadow.Value() && c.FulHD);
    EXPECT_EQ(c.EffectQuality.Value(), EffectQuality::High);

    Prefs::WriteData("Account", "Kai");
    // Refills the same objects, so the reference from Start still shows the current values.
    mgr().InitSet(false);
    EXPECT_FALSE(c.Outline.Value());
    // Erasing removes the player's choices along with the account, so the outline returns to the
    // level's value and the resolution to off.
    mgr().InitSet(true);
    EXPECT_TRUE(c.MusicEnable.Value() && c.Outline.Value());
    EXPECT_FALSE(c.FulHD);
    EXPECT_EQ(Prefs::ReadString("Account"), "");
}

TEST_F(Settings, UseBuiltInDefaultsWithoutTheirFiles) {
    assets.Write("configs/Set/Setting.json", R"({"m_listSetting": [{"platform": 8, "virbate": 8}]})");
    assets.Write("configs/Set/AppSetting.json", "{");
    assets.Open();
    LogCapture log;
    const SettingConfig& c = Start();
    EXPECT_EQ(c.Vibrate.Value(), 0);
    EXPECT_EQ(c.JoystickSensitivity.Value(), 6.6f);
    EXPECT_FALSE(c.Outline.Value());
    mgr().InitSet(false);
    EXPECT_THAT(log.Lines(), testing::Contains(HasSubstr("The quality level table is missing")));
    // Without a table there is no row to compare with, and High is the answer.
    EXPECT_EQ(mgr().GetCurrentQuality(), AppQuality::High);
}

TEST_F(Settings, OptionsDetermineTheQualityLevel) {
    // The first two cases lie on either side of the memory limit: at 1024 the role quality drops
    // to Low, but the sound still belongs to the level High.
    const struct {
        int rank, ram;
        RoleQuality role;
        const char* sound;
    } cases[] = {{3, 1025, RoleQuality::High, "Rank_High"},
                 {3, 1024, RoleQuality::Low, "Rank_High"},
                 {1, 1025, RoleQuality::Normal, "Rank_Middle"},
                 {7, 1025, RoleQuality::Low, "Rank_Low"}};   // there is no such level: everything is off
    for (const auto& device : cases) {
        Prefs::Erase();
        rank = device.rank;
        ram = device.ram;
        EXPECT_EQ(Start().ViewQuality.Value(), device.role);
        EXPECT_EQ(LastSound(), device.sound);
    }

    Prefs::Erase();
    // The memory is still 1025 from the last case, so the row Mid applies in full.
    rank = 1;
    SettingConfig& c = Start();
    EXPECT_EQ(mgr().GetCurrentQuality(), AppQuality::Mid);
    EXPECT_EQ(mgr().CompareQuality(0), 1);
    EXPECT_EQ(mgr().CompareQuality(2), -1);
    // There are only the rows 0 to 3.
    EXPECT_EQ(mgr().CompareQuality(4), -1);
    c.FulHD = true;   // doesn't count
    EXPECT_EQ(mgr().CompareQuality(1), 0);
    c.Outline.SetValue(false);   // outweighs all other options
    EXPECT_EQ(mgr().CompareQuality(1), -1);
    c.HighCamera.SetValue(true);
    c.Outline.SetValue(true);
    c.RealShadow.SetValue(true);
    c.EffectQuality.SetValue(EffectQuality::High);
    // More than the 4 bones of the last row, so the options exceed all levels and the result is
    // High without a match.
    mgr().AppSetting().BonesPerVertex = 5;
    c.ViewQuality.SetValue(RoleQuality::High);
    EXPECT_EQ(mgr().GetCurrentQuality(), AppQuality::High);
}

// Each step down starts from the level that the options match at that moment, and must not raise
// an option.
TEST_F(Settings, LoweringQualityKeepsTheResolution) {
    rank = 3;
    SettingConfig& c = Start();
    mgr().DegradeAppQuality();
    EXPECT_TRUE(c.FulHD && mgr().BeDegraded);
    EXPECT_EQ(mgr().GetCurrentQuality(), AppQuality::Normal);
    // With these two changes the options exceed Normal and count as High, so the next step ends at
    // Normal once more. It must still be applied although it is the current level already.
    c.EffectQuality.SetValue(EffectQuality::High);   // higher than the current level
    c.HighCamera.SetValue(true);
    mgr().DegradeAppQuality();
    EXPECT_EQ(mgr().AppSetting().CurrentQuality.Value(), AppQuality::Normal);
    EXPECT_EQ(c.EffectQuality.Value(), EffectQuality::Normal);
    c.RealShadow.SetValue(true);
    c.HighCamera.SetValue(false);   // lower than in all levels but the lowest
    // Mid, the next level, has the role quality Normal, but the player's lower value must remain.
    c.ViewQuality.SetValue(RoleQuality::Low);
    mgr().DegradeAppQuality();
    EXPECT_FALSE(c.RealShadow.Value() || c.HighCamera.Value());
    EXPECT_EQ(c.ViewQuality.Value(), RoleQuality::Low);
    // The first step reaches Low, the second must stay there and not go below 0.
    for (int i = 0; i < 2; ++i) mgr().DegradeAppQuality();
    EXPECT_EQ(mgr().GetCurrentQuality(), AppQuality::Low);
    EXPECT_FALSE(mgr().IsAlreadyLowestQuality());   // the resolution can still be lowered
    // Returns to the rated level, which is High for rank 3, and not merely one step up.
    mgr().RestoreAppQuality();
    EXPECT_EQ(mgr().GetCurrentQuality(), AppQuality::High);
}

TEST_F(Settings, ANewVersionCanSuggestLowerQuality) {
    Start();
    const auto install = [&](int newRank) {
        newVersion = true;
        rank = newRank;
        mgr().CheckNewApp();
        return Prefs::ReadInt("CheckQuality_Recommend", -1);
    };
    // No update has been installed yet, so this call must neither rate nor ask.
    mgr().CheckNewApp();
    // A rise from 2 to 3 is stored without a question, and the next rank is compared with 3.
    EXPECT_EQ(install(3), 3);
    EXPECT_THAT(questions, ElementsAre());
    EXPECT_EQ(install(1), 1);
    EXPECT_THAT(questions, ElementsAre("Content.SettingQualityRestore"));
    // Declining keeps the level Normal from startup, although the stored rank is 1 by now.
    answer(false);
    EXPECT_EQ(mgr().GetCurrentQuality(), AppQuality::Normal);
    // Agreeing applies the latest rating, rank 1, which is Mid.
    answer(true);
    EXPECT_EQ(mgr().GetCurrentQuality(), AppQuality::Mid);
}

TEST_F(Settings, AnotherVersionOrGraphicsCardIsRatedWithoutAQuestion) {
    // Stored by versions that rated a desktop once and for all.
    Prefs::WriteData("CheckQuality_Recommend", 1);
    // The old flag says that the GPU is slow. A new rating must replace it, or DynamicFoliage
    // would be off.
    Prefs::WriteData("HighEngGPU", 0);
    // The levels for the ranks 3 and 2 turn the shadow on, so this shows that a new rating leaves
    // the player's choice alone.
    Prefs::WriteData("Setting_RealShadow", 0);
    const auto levelAfterStart = [&](const char* card, int newRank) {
        graphicsCard = card;
        rank = newRank;
        const SettingConfig& c = Start();
        // Does nothing here, as newVersion is false; the rating has already happened at the start.
        mgr().CheckNewApp();
        EXPECT_TRUE(c.DynamicFoliage.Value());
        EXPECT_FALSE(c.RealShadow.Value()) << "the player has chosen that";
        EXPECT_THAT(questions, ElementsAre());
        return int(mgr().AppSetting().RecommendQuality);
    };
    // The store has a rank but no rated device, so the rank 1 is out of date and 3 replaces it.
    EXPECT_EQ(levelAfterStart("Radeon", 3), 3);
    EXPECT_EQ(levelAfterStart("Radeon", 2), 3);   // isn't rated again
    // The new card alone is enough for a new rating, even a lower one, and no question appears.
    EXPECT_EQ(levelAfterStart("Intel", 1), 1);
    Prefs::WriteData("CheckQuality_RatedDevice", "12 Intel");   // by an older version
    EXPECT_EQ(levelAfterStart("Intel", 2), 2);
}

TEST_F(Settings, KnowWhichGpusFilterBilinearly) {
    // The last name contains words of both groups, and Adreno wins. Mali belongs to neither group
    // and counts as smoothing.
    for (const char* const name : {"Adreno (TM) 530", "Mali-T880", "NVIDIA Adreno"})
        EXPECT_TRUE(SettingMgr::IsRGBABilinear(name)) << name;
    for (const char* const name : {"PowerVR Rogue", "NVIDIA Tegra", "SGX 544"})
        EXPECT_FALSE(SettingMgr::IsRGBABilinear(name)) << name;
}

TEST_F(Settings, KeysOfEachPlayerEndWithTheUid) {
    EXPECT_EQ(SettingHelper::GetKey("A"), "A");
    Ports::SummonerMgr::Player = [] { return std::pair<std::string, std::string>("123", "Kai"); };
    EXPECT_EQ(SettingHelper::GetKey("A"), "A123");
}

class Switches : public testing::Test {
protected:
    // Wraps the elements in a complete XML file, then loads the switches from it. Assets must be
    // opened again after writing.
    DefineConfigMgr& Read(const std::string& defines) {
        assets.Write("XML/DefineConfig.xml", "<?xml version='1.0'?><any>" + defines + "</any>");
        assets.Open();
        mgr().Load();
        return mgr();
    }

    DefineConfigMgr& mgr() { return DefineConfigMgr::Instance(); }
    TestAssets assets;
};

// Only the word "true" turns a switch on, in upper or lower case and with spaces around it, but
// not "1". A later false doesn't turn SupportVIP off again, and elements other than define are
// ignored.
TEST_F(Switches, AreReadFromTheFile) {
    const DefineConfigMgr& defines = Read(R"(
        <define name="SupportVIP" value="True"/><define name="SupportVIP" value="false"/>
        <define name="SupportH5" value="1"/><define name="" value="true"/><other name="PushSet" value="true"/>
        <define name="CatchMates" value=" true "/><define name="SupporLogionHelpPermission" value="true"/>
        <define name="Mine" value="false"/>)");
    using D = DefineConfigMgr;
    EXPECT_TRUE(D::SupportVIP && D::CatchMates && D::SupportLoginHelpPermission && D::Supports("SupportVIP"));
    EXPECT_FALSE(D::SupportH5 || D::PushSet || D::SupportRecord || D::Supports("Mine"));
    // HasDefine doesn't depend on whether a switch is on: it finds SupportH5, which is off here,
    // but not Mine, even after another file sets that to true.
    EXPECT_FALSE(defines.HasDefine("Mine", true));
    EXPECT_TRUE(defines.HasDefine("SupportH5", true));

    assets.Write("more.xml",
                 R"(<a><define name="Mine" value="true"/><define name="SupportH5" value="true"/></a>)");
    assets.Open();
    // A second file adds to the switches: SupportH5 goes on, and SupportVIP stays on from the
    // first.
    EXPECT_TRUE(mgr().LoadConfig("more.xml"));
    EXPECT_TRUE(D::SupportH5 && D::SupportVIP);
    EXPECT_FALSE(defines.HasDefine("Mine", true));
    LogCapture log;
    EXPECT_FALSE(mgr().LoadConfig("none.xml"));
    EXPECT_THAT(log.Lines(), ElementsAre("The settings file is missing: none.xml"));
}

TEST_F(Switches, CanBeReplacedFromOutside) {
    // This stored value turns on SupportRecord and DebugUser, though the file names neither.
    Prefs::WriteData("Setting_RecordAction", 1);
    Read(R"(<define name="SupportVIP" value="true"/>)");
    using D = DefineConfigMgr;
    EXPECT_TRUE(D::SupportRecord && D::DebugUser);
    // The list replaces what the file has set, so SupportVIP goes off, while SupportRecord
    // survives because it comes from the store. Afterwards the manager no longer wants to load the
    // file.
    mgr().SetDefineConfigs({"SupportPM"});
    EXPECT_TRUE(D::SupportPM && D::SupportRecord);
    EXPECT_FALSE(D::SupportVIP || mgr().NeedLoad());
}

TEST_F(Switches, DevelopersGetTheirConsoleOnce) {
    assets.Write("Prefabs/Debug/DebugConsole.prefab", "Node DebugConsole\n");
    Read("");
    const auto consoles = [] { return Engine::Get().Root().ChildCount(); };
    // Without SupportPM no console may appear.
    mgr().StartConsole();
    EXPECT_EQ(consoles(), 0u);
    mgr().SetDefineConfigs({"SupportPM"});
    mgr().StartConsole();
    // The second call must not add another console to the root.
    mgr().StartConsole();
    EXPECT_EQ(consoles(), 1u);
}

// For a repeated name the last value counts, so svnVersion is 8, but an empty versionName doesn't
// replace 2.1. A code that isn't a number, such as "12a", gives 0.
TEST(Versions, AreReadFromTheirFiles) {
    TestAssets assets;
    assets.Write("XML/VersionConfig.xml", R"(<a><version name="versionCode" value="12a"/>
        <version name="svnVersion" value="7"/><version name="svnVersion" value="8"/><other name="versionCode" value="3"/>
        <version name="versionName" value="2.1"/><version name="versionName" value=""/></a>)");
    // Names no versionName, so the default 1.0 remains.
    assets.Write("XML/ResVersionConfig.xml", R"(<a><version name="versionCode" value="5"/></a>)");
    // The space and the line end around the number must not matter.
    assets.Write("XML/BSVersion.txt", " 1234\r\n");
    SettingDataMgr::Instance().Load();
    const VersionConfig& version = SettingMgr::VersionConfig();
    EXPECT_EQ(version.VersionName, "2.1");
    EXPECT_EQ(version.SvnVersion, 8);
    EXPECT_EQ(version.VersionCode, 0);
    EXPECT_EQ(SettingMgr::ResVersionConfig().VersionName, "1.0");
    EXPECT_EQ(SettingMgr::ResVersionConfig().VersionCode, 5);
    EXPECT_EQ(SettingMgr::BSVersionConfig().Version, 1234);

    // Unusable files give 0 or an empty name, and each leaves one line in the log.
    assets.Write("XML/BSVersion.txt", "new");
    assets.Write("XML/VersionConfig.xml", "<a>");
    assets.Open();
    LogCapture log;
    EXPECT_EQ(BSVersionConfig::Read().Version, 0);
    EXPECT_EQ(VersionConfig::Read().VersionName, "");
    EXPECT_THAT(log.Lines(), ElementsAre("XML/BSVersion.txt contains no battle server version: new",
                                         HasSubstr("Can't read an XML file")));
}

// The files shipped with the client.
TEST(Settings_, ShippedFilesAreComplete) {
    // Uses the real file system instead of TestAssets, which needs a running engine.
    Engine engine;
    ASSERT_TRUE(IFS_Init("assets", FileManager::GetIFSWorkPath(), "none"));
    LogCapture log;
    SettingDataMgr::Instance().Load();
    DefineConfigMgr::Instance().Load();
    // Missing or unreadable files would be logged, so an empty log shows that the managers found
    // theirs.
    EXPECT_THAT(log.Lines(), ElementsAre());
    for (const int platform : {SettingData::desktop, SettingData::iPhone, SettingData::android})
        EXPECT_TRUE(SettingDataMgr::Instance().GetSettingData(platform));
    const auto& levels = SettingDataMgr::Instance().GetAppSettingData()->listQuality;
    // GetCurrentQuality returns a row's position as the level, so position and level must agree.
    // With fewer than four rows, at() throws and the test fails.
    for (int i = 0; i < 4; ++i) EXPECT_EQ(int(levels.at(i).quality), i);
    EXPECT_GT(SettingMgr::VersionConfig().VersionCode, 0);
    // Drops the managers with the shipped tables, so that they don't carry over into other tests.
    ResetSingletons();
    IFS_Uninit();
}

TEST(ServerTimes, AreFormattedByConfiguredPatterns) {
    TestAssets assets;
    assets.Write("configs/timeconfig.json",
                 R"({"timeZone": 8, "timeFormats": [{"key": "Mail", "value": "yyyy-MM-dd HH:mm"}]})");
    assets.Open();
    const LogCapture log;
    // The patterns aren't loaded yet. This text stands for any unknown pattern, and nothing is
    // logged.
    EXPECT_EQ(TimeHelper::GetTimeString(0, "Mail"), "UnknowFormater");
    TimeHelper::Instance().Load();
    // The stamp 0 is midnight in UTC, and the asset's time zone 8 makes it 08:00.
    EXPECT_EQ(TimeHelper::GetTimeString(0, "Mail"), "1970-01-01 08:00");
    EXPECT_EQ(TimeHelper::GetTimeString(DateTime::FromStamp(0), "Mail"), "1970-01-01 08:00");
    EXPECT_EQ(TimeHelper::GetTimeString(0, "Letter"), "UnknowFormater");
    // In this notation the sign is reversed: the zone is two hours ahead of UTC.
    const FakeZone zone("EET-2");
    // If the lobby sends no time zone, days and hours use the device's, and texts the asset's.
    for (const auto& [offset, hour, textHour] :
         {std::tuple(3, 3, 3), {0, 2, 8}, {99, 2, 8}, {utcMarker, 0, 0}}) {
        // An offset of 3 applies to hours and texts alike. Both 0 and 99 count as not sent, giving
        // hour 2 from the device and 8 from the asset; real UTC therefore needs utcMarker.
        TimeHelper::Instance().SetLobbyUtcOffset(offset);
        EXPECT_EQ(TimeHelper::At(0), DateTime(1970, 1, 1, hour)) << offset;
        EXPECT_EQ(TimeHelper::GetTimeString(0, "Mail"), Format("1970-01-01 {0:D2}:00", textHour)) << offset;
    }
    // The digits are year, month and day: 2026, 12, 24.
    EXPECT_EQ(TimeHelper::CreateClientDataTime(20261224), DateTime(2026, 12, 24));
    EXPECT_TRUE(log.Lines().empty());
    // Neither 0 nor the month 13 is a date. Both give the first day of 1970, and the two calls
    // together log two lines.
    for (const int wrong : {0, 20261324})
        EXPECT_EQ(TimeHelper::CreateClientDataTime(wrong), DateTime(1970, 1, 1));
    EXPECT_EQ(log.Lines().size(), 2u);
}
}   // namespace
