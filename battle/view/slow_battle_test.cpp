/*
 * Tests when a slow battle makes the game ask the player to lower the graphics quality. The
 * fixture sets up fog, water and hero 7, supplies the frame rate from fps, and collects the
 * questions that a window would show together with the callback for the answer. Play calls the
 * watcher directly, so many seconds of battle pass at once. The hero starts out dead, because a
 * living one holds the question back.
 */
#include "battle/battle_stage.h"
#include "battle/view/dynamic_check_quality_module.h"
#include "battle/view/fow_drawer.h"
#include "battle/view/water_manager.h"
#include "core/app/ports.h"
#include "core/assets/prefs_data_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/events.h"
#include "core/settings/setting_mgr.h"
#include "platform/device/device.h"
#include <gmock/gmock.h>

namespace {
using testing::ElementsAre;
using Prefs = PrefsDataManager;

// A battle whose frame rate is set by the test.
class SlowBattle : public BattleStage, public testing::Test {
protected:
    SlowBattle() {
        Ports::Device::EstimateRank = [](int, int, int, int) { return int(AppQuality::Normal); };
        Ports::Device::GetRamTotalMemSize = [] { return 4000; };
        SettingMgr::Instance().Dispose();   // it has rated the device without these
        DefineConfigMgr::Instance().SetDefineConfigs({"SupportRecord"});
        Ports::SimulationInput::FPS = [this] { return std::optional(fps); };
        GameUI::Window::player = [this](const GameUI::WindowConfirmStruct& question) {
            questions.push_back(question.content);
            answer = question.okCallback;
        };
        Device::Instance().SetHighEndGPU(true);
        SceneObject::Create("Screen").Add<FOWDrawer>();
        SceneObject::Create("Water").Add<WaterManager>();
        Hero(7).Frames(2);
        SetDead(true);
        SceneObject::Create("GameApp").Add<GameApp>();
        universe->Initialize();
        universe->BusinessSet().AddBusiness(watcher);
    }

    ~SlowBattle() override {
        GameUI::Window::player = nullptr;
        universe->Dispose();
        WaterManager::StaticClear();
    }

    void SetDead(bool dead) { (*this)[7].Alive.SetValue(!dead); }

    void Battle() {
        if (!universe->Started()) universe->Start();
        Raise(UILogicEventDefine::UILogicEvent_Ins_Start);
    }

    // Replaces the watcher with a new one, so whatever must carry over to the next battle has to
    // be kept outside it. The tests stop the universe first, and Battle then starts it again.
    void Begin() {   // starts the next battle
        universe->BusinessSet().RemoveBusiness<DynamicCheckQualityModule>();
        watcher = make<DynamicCheckQualityModule>();
        universe->BusinessSet().AddBusiness(watcher);
    }

    // Steps of half a second are exact in binary, so no rounding adds or drops an update: 15.5
    // seconds are 31 updates.
    void Play(float rate, float seconds) {
        fps = rate;
        for (float time = 0; time < seconds; time += 0.5f) watcher->OnUpdate(0.5f);
    }

    float fps = 60;
    std::vector<std::string> questions;
    GameUI::Answer<bool> answer;
    Ref<DynamicCheckQualityModule> watcher = make<DynamicCheckQualityModule>();
    Ref<BaseUniverse> universe = make<BaseUniverse>();
};

TEST_F(SlowBattle, AsksOnceWhetherToLowerTheQuality) {
    universe->Start();
    Play(10, 100);   // the battle hasn't begun
    Battle();
    // Seven slow spells of 8 seconds, 56 seconds in all, aren't enough for a question although the
    // hero is dead. The half second at 18 separates them; 15.5 slow seconds in a row do suffice in
    // a test below.
    for (int i = 0; i < 7; ++i) {
        Play(17.9f, 8);
        Play(18, 0.5f);
    }
    EXPECT_THAT(questions, ElementsAre());
    SetDead(false);
    Play(17, 5);                             // 61 seconds in all
    EXPECT_THAT(questions, ElementsAre());   // not in the middle of a fight
    SetDead(true);
    // The frame rate is good again, but the question that was held back still comes once the hero
    // is dead.
    Play(60, 1);
    EXPECT_THAT(questions, ElementsAre("Content.DynamicQualityDegrade"));
    Play(5, 100);
    EXPECT_EQ(questions.size(), 1u);

    const AppQuality before = SettingMgr::Instance().GetCurrentQuality();
    // Both must be on beforehand, or the check after the answer would prove nothing.
    EXPECT_TRUE(WaterManager::Instance()->ReflectEnable && FOWDrawer::Instance()->RT());
    answer(true);
    EXPECT_EQ(int(SettingMgr::Instance().GetCurrentQuality()), int(before) - 1);
    EXPECT_FALSE(WaterManager::Instance()->ReflectEnable || FOWDrawer::Instance()->RT());
    EXPECT_EQ(watcher->Sampled().count, 0);
    GameEventManager::Instance().RaiseEvent(int(LevelEventDefine::BATTLE_INS_END));
    EXPECT_FALSE(SettingMgr::Instance().BeDegraded);
}

TEST_F(SlowBattle, AsksAfterTheBattleIfUnanswered) {
    // A dead hero gets the question during the battle, one still alive doesn't. Both get it after
    // the battle, as neither has answered.
    for (const bool died : {false, true}) {
        Battle();
        SetDead(died);
        Play(10, 100);
        EXPECT_EQ(std::exchange(questions, {}).size(), died);
        SetDead(true);
        GameEventManager::Instance().RaiseEvent(int(LevelEventDefine::BATTLE_INS_END));
        Play(10, 100);
        EXPECT_THAT(questions, ElementsAre()) << "not over the victory";
        universe->Stop();
        EXPECT_THAT(std::exchange(questions, {}), ElementsAre("Content.DynamicQualityDegrade"));
        Begin();
    }
}

TEST_F(SlowBattle, DoesntAskInTheBattleAfterANo) {
    Battle();
    Play(17, 15.5f);
    ASSERT_EQ(questions.size(), 1u);
    answer(false);
    // The count stays at 1 in the battle after the refusal and rises to 2 in the one after that.
    // The default of 9 shows that the 0 was really stored.
    for (const std::size_t questionCount : {1u, 2u}) {
        universe->Stop();
        Begin();
        Battle();
        Play(17, 20);
        EXPECT_EQ(questions.size(), questionCount);
        EXPECT_EQ(Prefs::ReadInt("CheckQuality_CoolDown", 9), 0);
    }
}

TEST_F(SlowBattle, RecordsTheFrameRate) {
    Battle();
    Play(10, 2);
    Play(18, 3);
    Play(31, 1);
    const auto& sampled = watcher->Sampled();
    // Four updates of half a second count as 2, so the unit is seconds. The average below is (2 *
    // 10 + 3 * 18 + 1 * 31) / 6 = 105 / 6.
    EXPECT_EQ(sampled.upTo10, 2);
    EXPECT_EQ(sampled.from11To18, 3);
    EXPECT_FLOAT_EQ(watcher->AvgFps(), 105 / 6.0f);
}
}   // namespace
