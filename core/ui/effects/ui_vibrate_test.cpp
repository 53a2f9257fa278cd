#include "base/game_time.h"
#include "core/events/ui_event_manager.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/effects/ui_vibrate.h"
#include "core/ui/events.h"
#include "core/ui/test_stage.h"
#include <gmock/gmock.h>

namespace {
using namespace GameUI;

TEST(UIVibrate, ShakesAndComesBack) {
    TestStage stage;
    stage.Show("UIPanel P\n UIVibrate Prize at=10,20 ySpace=0,0;0.1,8;0.3,0 xSpace=0,4;0.5,4");
    auto& prize = stage.Find<UIVibrate>("Prize");
    const auto after = [&](int milliseconds) {
        Clocks::Client().Calibration(Clocks::Client().Now() + milliseconds);
        stage.Frames();
        return prize.UiRect().PositionUi();
    };
    EXPECT_EQ(after(100), Vector2(10, 20));
    prize.PlayVibrate();
    EXPECT_EQ(after(50), Vector2(14, 24));
    EXPECT_EQ(after(300), Vector2(14, 20));   // only sideways
    EXPECT_TRUE(prize.Vibrating());
    EXPECT_EQ(after(150), Vector2(10, 20));
    EXPECT_FALSE(prize.Vibrating());
}

TEST(UIAnimationEvent, ADiceClipReportsTheRolledNumber) {
    TestStage stage;
    struct Ear : Object {
        void Hear(int roll) { shown = roll; }
        int shown = 0;
    };
    const Ref<Ear> ear = make<Ear>();
    UIEventManager::Instance().AddEventListener(LobbyEvent::LOBBY_RICHBOSS_ROLLOVER,
                                                bind<&Ear::Hear>(ear.get()));
    stage.Show("UIPanel P\n UIImage Die\n  + UIAnimationEvent\n  + Animation clip=Roll\n"
               "  + AnimationTrack clip=Roll of=scale keys=\"0:1 0.1:2\"\n"
               "  + AnimationEvent clip=Roll time=0.01 call=OnPointFinish with=4");
    stage.Frames(10);
    EXPECT_EQ(ear->shown, 4);
}

TEST(UISound, IsHeardWhenItsControlComesAndGoes) {
    TestStage stage;
    WwiseController::Instance().InitWwise(false);
    const auto panel =
        stage.Show("UIPanel P\n UIImage Chest\n  + UISound show=ui_open,ui_glitter hide=ui_close\n"
                   "  + UIAlphaAnimationController");
    auto& chest = stage.Find<UIImage>("Chest");
    chest.SetActive(false);
    std::vector<std::string> sounds;
    for (const auto& sound : WwiseController::Instance().Sound().Recent()) sounds.push_back(sound.event);
    EXPECT_THAT(sounds, testing::ElementsAre("ui_open", "ui_glitter", "ui_close"));

    chest.SetActive(true);
    stage.Find<UIAlphaAnimationController>("Chest").NowAlphaValue = 0.25f;
    stage.Frames();
    EXPECT_EQ(chest.color(), Color(1, 1, 1, 0.25f));
}
}   // namespace
