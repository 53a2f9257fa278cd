/*
 * Checks the sound controller from outside: which banks it keeps, and which events, states and
 * parameters reach the sound engine. Most tests share a fixture that starts the controller
 * inaudibly on test assets; they drive it through its public methods and read the results from the
 * engine's own record. One test reaches the controller indirectly, through the business that
 * follows the player's state. The last test leaves the controller out and compares the sound files
 * on disk with the banks that name them.
 */
#include "base/files.h"
#include "base/log.h"
#include "core/app/universe.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/assets/test_assets.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/ui_universe.h"
#include "core/panels/ui_universe_registry.h"
#include "core/settings/events.h"
#include "core/settings/setting_mgr.h"
#include "core/sound/wwise_controller.h"
#include "core/sound/wwise_state.h"
#include "engine/sound/opus_sound.h"
#include <filesystem>
#include <gmock/gmock.h>

namespace {
using testing::ElementsAre;

// Members are set up before the constructor's body runs, so the test assets exist by the time the
// settings and the sound engine start.
class Sounds : public testing::Test {
protected:
    Sounds() {
        SettingMgr::Instance();
        sound.InitWwise(false);
    }

    std::vector<std::string> Posted() const {
        std::vector<std::string> events;
        for (const auto& posted : sound.Sound().Recent()) events.push_back(posted.event);
        return events;
    }

    TestAssets assets;
    WwiseController& sound = WwiseController::Instance();
};

TEST_F(Sounds, FollowTheSettingsFromTheStart) {
    // Written before Start, but it is the volume for a plugged-in headset, so the bus first gets
    // the default of 0.5.
    PrefsDataManager::WriteData(PrefsDefine::SettingMusicVolumePlugIn, 0.25f);
    SettingMgr::Instance().CurrentSetting().MusicEnable.SetValue(false);
    sound.Start();
    EXPECT_THAT(sound.Banks(BankType::Global),
                ElementsAre("Theme_Control_event", "Audio_Control", "Music_Lobby"));
    const SoundEngine& engine = sound.Sound();
    // Joined from "Off", "On" and "Close": music is disabled, sounds are enabled, and voice chat
    // is closed.
    EXPECT_EQ(engine.State("Music") + engine.State("SFX") + engine.State("Voip"), "OffOnClose");
    EXPECT_EQ(engine.Parameter("Music_Bus_Volume_RTPC"), 0.5f);
    sound.HeadsetPlugState.SetValue(true);
    EXPECT_EQ(engine.Parameter("Music_Bus_Volume_RTPC"), 0.25f);
    SettingMgr::Instance().CurrentSetting().Voip.SetValue(true);
    sound.SetBusState(BusState::HighcutOn);
    // A second Start must keep the headset's volume and post the current bus state again. Hence
    // two Bus_Highcut_On events below: one from SetBusState, one from here.
    sound.Start();
    EXPECT_EQ(engine.Parameter("Music_Bus_Volume_RTPC"), 0.25f);
    EXPECT_EQ(engine.State("Voip"), "Open");
    EXPECT_THAT(Posted(), ElementsAre("Bus_Highcut_Off", "Bus_Highcut_On", "Bus_Highcut_On"));
}

TEST_F(Sounds, BanksStayLoadedWhileInUse) {
    sound.LoadBank("Lobby", BankType::Lobby);
    sound.LoadBank("Lobby", BankType::Battle);
    sound.LoadBank("Hero", BankType::Lobby);
    // The bank was loaded for two types, so ending its use in battle leaves the lobby's use in
    // place.
    sound.UnloadBanks(BankType::Battle, 0);
    EXPECT_TRUE(sound.Sound().IsBankLoaded("Lobby"));
    sound.UnloadBanks(BankType::Lobby, 5);
    Engine::Get().Frame(4);
    // This request comes after the call of UnloadBanks, so it takes the bank out of the pending
    // unload. Hero was requested before that call and goes when the 5 seconds are over.
    sound.LoadBank("Lobby", BankType::Lobby);   // requested again before it was unloaded
    EXPECT_TRUE(sound.Sound().IsBankLoaded("Hero"));
    Engine::Get().Frame(2);
    EXPECT_TRUE(sound.Sound().IsBankLoaded("Lobby"));
    EXPECT_FALSE(sound.Sound().IsBankLoaded("Hero"));
    sound.UnloadAllBanks();
    EXPECT_FALSE(sound.Sound().IsBankLoaded("Lobby"));
}

TEST_F(Sounds, TheLeastRecentlyUsedBankIsUnloaded) {
    for (int i = 1; i <= 10; ++i) sound.LoadVoicePackageSoundBank(i);
    // Ten voice packages fill the limit. Requesting the first again, here by its bank name, makes
    // number 2 the oldest, so Ayla pushes out number 2. Numbers 3 to 10 then take places 0 to 7,
    // followed by these two.
    sound.LoadHeroSoundBank("game_state_voc_1");
    sound.LoadHeroSoundBank("Ayla");
    const auto banks = sound.Banks(BankType::Limit);
    EXPECT_EQ(banks.size(), 10u);
    EXPECT_EQ(banks.front() + " " + banks[8] + " " + banks[9], "game_state_voc_3 game_state_voc_1 Ayla");
}

TEST_F(Sounds, WorldEventsCanBeMuted) {
    SceneObject& hero = SceneObject::Create("Hero");
    hero.SetPosition({1, 2, 3});
    // While this panel is started, a battle counts as loading, so the first step is dropped and
    // the one after Stop is posted.
    const auto loading = make<UIUniverse>("BattleLoadingPanel", UIUniverseInfo());
    loading->Initialize();
    UIUniverseRegistry::Instance().Register(*loading);
    loading->Start();
    sound.Post3DEvent("step", &hero);
    loading->Stop();
    sound.Post3DEvent("step", &hero);
    sound.Post3DEvent("", &hero);
    sound.Post3DEvent("gone", nullptr);
    // Mutes events in the world but not those of the interface: ui_click still arrives, with
    // object 0 instead of a scene object's id.
    sound.SetEnableSound(false);
    sound.Post3DEvent("off", &hero);
    sound.PostUIEvent("ui_click");
    sound.PostUIEvent("");
    EXPECT_THAT(Posted(), ElementsAre("step", "ui_click"));
    EXPECT_EQ(sound.Sound().Recent()[0].object, hero.Id());
    EXPECT_EQ(sound.Sound().Recent()[1].object, 0);
}

TEST_F(Sounds, VoicePackagesHaveTheirOwnEvents) {
    auto& package = UserInfoManager::Instance().voicePackage;
    package.SetValue(2);
    sound.IsVoicePackageEvent = [](const std::string& event) { return event == "first_blood"; };
    sound.PostUIEvent("first_blood");
    package.SetValue(3);
    // The name found for package 2 is remembered, so the change to package 3 has no effect until
    // ClearVoicePackage.
    sound.PostUIEvent("first_blood");
    sound.ClearVoicePackage();
    sound.PostUIEvent("first_blood");
    sound.PostUIEvent("other");
    EXPECT_THAT(Posted(), ElementsAre("first_blood_2", "first_blood_2", "first_blood_3", "other"));
}

TEST_F(Sounds, ThemesLoadTheirBanks) {
    const AudioTheme spring{"Spring", {"Drums"}}, winter{"Winter", {"Bells"}};
    sound.ApplyTheme(&spring);
    // Replacing a theme must also drop the banks of the one before, so only Bells is left.
    sound.ApplyTheme(&winter);
    EXPECT_EQ(sound.Sound().State("Theme_Control"), "Winter");
    EXPECT_THAT(sound.Banks(BankType::Global), ElementsAre("Bells"));
    sound.ApplyTheme(nullptr);
    EXPECT_EQ(sound.Sound().State("Theme_Control"), "");
    EXPECT_THAT(sound.Banks(BankType::Global), ElementsAre());
}

TEST_F(Sounds, MusicFollowsThePlayersState) {
    const auto universe = make<BaseUniverse>();
    universe->Initialize();
    WwiseStateDataMgr::Instance().Load();
    universe->BusinessSet().AddBusiness<WwiseStateBusiness>();
    universe->Start();
    const auto state = [&] { return sound.Sound().State("PlayerState"); };
    // No event has been raised yet: the business passes on the current value when it starts.
    EXPECT_EQ(state(), "menu_def");
    Raise(UILogicEventDefine::UILogicEvent_Ins_Start);
    // No scene has the focus in this test, so the battle counts as a guided one.
    EXPECT_EQ(state(), "guiding_zhanchang");
    GameEventManager::Instance().RaiseEvent(int(LevelEventDefine::BATTLE_INS_END));
    EXPECT_EQ(state(), "menu_main");
}

// Checks the files made by tools/sounds.py.
TEST(SoundFiles, MatchTheBanks) {
    // Relative to the working directory, so the test must run where assets is a subfolder.
    const std::filesystem::path folder = "assets/Audio";
    LogCapture log;
    SoundEngine engine;
    ASSERT_TRUE(engine.SetBasePath(folder));
    std::set<std::string> named, there;
    std::uintmax_t size = 0;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        size += entry.file_size();
        const std::string name = entry.path().filename(), text = ReadFile(entry.path()).value_or("");
        if (name.ends_with(".bank")) {
            // Complaints about a bank end up in the captured log, which must be empty at the end.
            engine.LoadBank(entry.path().stem());
            for (const std::string& word : SplitNonEmpty(text, " \n"))
                if (word.ends_with(".opus")) named.insert(word);
        } else {
            there.insert(name);
            EXPECT_TRUE(ReadOpus(text)) << name;
        }
    }
    // This works both ways: a bank that names an absent file fails, and so does a file that no
    // bank names.
    EXPECT_EQ(named, there);
    EXPECT_LT(size, 8'000'000) << "bytes in each player's package";
    EXPECT_THAT(log.Lines(), ElementsAre());
}
}   // namespace
