#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/assets/test_assets.h"
#include "core/sound/wwise_controller.h"
#include <gmock/gmock.h>

namespace {
using testing::ElementsAre;

class Sounds : public testing::Test {
protected:
    Sounds() { sound.InitWwise(false); }
    std::vector<std::string> Posted() const {
        std::vector<std::string> events;
        for (const auto& posted : sound.Sound().Recent()) events.push_back(posted.event);
        return events;
    }
    TestAssets assets;
    WwiseController& sound = WwiseController::Instance();
};

TEST_F(Sounds, FollowSettingsFromTheStartOn) {
    PrefsDataManager::WriteData(PrefsDefine::SettingMusicVolumePlugIn, 0.25f);
    sound.Settings.MusicEnable.SetValue(false);
    sound.Start();
    EXPECT_THAT(sound.Banks(BankType::Global),
                ElementsAre("Theme_Control_event", "Audio_Control", "Music_Lobby"));
    const SoundEngine& engine = sound.Sound();
    EXPECT_EQ(engine.State("Music") + engine.State("SFX") + engine.State("Voip"), "OffOnClose");
    EXPECT_EQ(engine.Parameter("Music_Bus_Volume_RTPC"), 0.5f);
    sound.Settings.HeadsetPlugState.SetValue(true);
    sound.Settings.Voip.SetValue(true);
    sound.SetBusState(BusState::HighcutOn);
    sound.Start();
    EXPECT_EQ(engine.Parameter("Music_Bus_Volume_RTPC"), 0.25f);
    EXPECT_EQ(engine.State("Voip"), "Open");
    EXPECT_THAT(Posted(), ElementsAre("Bus_Highcut_Off", "Bus_Highcut_On"));
}

TEST_F(Sounds, BanksBelongToTheirPartOfTheGame) {
    sound.LoadBank("Lobby", BankType::Lobby);
    sound.LoadBank("Lobby", BankType::Battle);
    sound.LoadBank("Hero", BankType::Lobby);
    sound.UnloadBanks(BankType::Battle, 0);
    EXPECT_TRUE(sound.Sound().BankLoaded("Lobby"));
    sound.UnloadBanks(BankType::Lobby, 5);
    Engine::Get().Frame(4);
    sound.LoadBank("Lobby", BankType::Lobby);   // back before it went
    EXPECT_TRUE(sound.Sound().BankLoaded("Hero"));
    Engine::Get().Frame(2);
    EXPECT_TRUE(sound.Sound().BankLoaded("Lobby"));
    EXPECT_FALSE(sound.Sound().BankLoaded("Hero"));
    sound.UnloadAllBanks();
    EXPECT_FALSE(sound.Sound().BankLoaded("Lobby"));
}

TEST_F(Sounds, TheBankAskedForLongestAgoMakesRoom) {
    for (int i = 1; i <= 10; ++i) sound.LoadVoicePackageSoundBank(i);
    sound.LoadHeroSoundBank("game_state_voc_1");
    sound.LoadHeroSoundBank("Ayla");
    const auto banks = sound.Banks(BankType::Limit);
    EXPECT_EQ(banks.size(), 10u);
    EXPECT_EQ(banks.front() + " " + banks[8] + " " + banks[9], "game_state_voc_3 game_state_voc_1 Ayla");
}

TEST_F(Sounds, EventsAreHeardWhereTheyShould) {
    SceneObject& hero = SceneObject::Create("Hero");
    hero.SetPosition({1, 2, 3});
    bool loading = true;
    sound.IsBattleLoading = [&] { return loading; };
    sound.Post3DEvent("step", &hero);
    loading = false;
    sound.Post3DEvent("step", &hero);
    sound.Post3DEvent("", &hero);
    sound.Post3DEvent("gone", nullptr);
    sound.SetEnableSound(false);
    sound.Post3DEvent("off", &hero);
    sound.PostUIEvent("ui_click");
    sound.PostUIEvent("");
    EXPECT_THAT(Posted(), ElementsAre("step", "ui_click"));
    EXPECT_EQ(sound.Sound().Recent()[0].object, hero.Id());
    EXPECT_EQ(sound.Sound().Recent()[1].object, 0);
}

TEST_F(Sounds, VoicePackagesHaveTheirOwnEvents) {
    int package = 2;
    sound.IsVoicePackageEvent = [](const std::string& event) { return event == "first_blood"; };
    sound.VoicePackage = [&] { return package; };
    sound.PostUIEvent("first_blood");
    package = 3;
    sound.PostUIEvent("first_blood");
    sound.ClearVoicePackage();
    sound.PostUIEvent("first_blood");
    sound.PostUIEvent("other");
    EXPECT_THAT(Posted(), ElementsAre("first_blood_2", "first_blood_2", "first_blood_3", "other"));
}

TEST_F(Sounds, ThemesBringTheirBanks) {
    const AudioTheme spring{"Spring", {"Drums"}}, winter{"Winter", {"Bells"}};
    sound.ApplyTheme(&spring);
    sound.ApplyTheme(&winter);
    EXPECT_EQ(sound.Sound().State("Theme_Control"), "Winter");
    EXPECT_THAT(sound.Banks(BankType::Global), ElementsAre("Bells"));
    sound.ApplyTheme(nullptr);
    EXPECT_EQ(sound.Sound().State("Theme_Control"), "");
    EXPECT_THAT(sound.Banks(BankType::Global), ElementsAre());
}
}   // namespace
