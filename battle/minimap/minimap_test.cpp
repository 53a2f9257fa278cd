/*
 * Checks what the player sees of the minimap: boss marks and their countdown, the place of the
 * panel beside a notch, and the cover on the talk button. The first test draws without a panel and
 * counts quads in the meshes, the second opens the real panels, and the third builds a small one
 * from text. Each registers the classes first, then sets up its stage.
 */
#include "battle/battle_module.h"
#include "battle/events/battle_args.h"
#include "battle/hud/hud_stage.h"
#include "battle/minimap/events.h"
#include "battle/minimap/image_show_cd_helper.h"
#include "battle/minimap/map_marks.h"
#include "battle/minimap/minimap_drawer.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/watching/timeline.h"
#include "battle/world/battle_time_mgr.h"
#include "core/ui/ui_control.h"
#include "core/ui/ui_root.h"
#include "lobby/players/summoner_mgr.h"
#include <gtest/gtest.h>

namespace {
TEST(Minimap, CountsDownTheLastMinuteBeforeABossComes) {
    HudStage stage;
    RegisterBattleMinimap();
    stage.Data<BattleTimeMgr>()
        .Data<BattleMinimapDataMgr>()
        .Data<MapMarkDataMgr>()
        .Business<MapMarkManager>();
    MinimapDrawer& map = SceneObject::Create("Minimap").Add<MinimapDrawer>();
    // No panel is open here to set the area, so the test does it.
    MinimapHelper::Area = {0, 507, 213, 213};
    // The hero must exist before Start, which expects all actors to be there.
    stage.Hero(7).Frames(2);
    map.Start(SceneType::BattleScene5V5);
    // Draws one frame anew and counts its quads, at four vertices each.
    const auto quads = [&](const char* mesh) {
        map.BeginDraw();
        map.EndDraw();
        return map.Owner().Find(mesh)->Get<MeshRenderer>()->mesh->vertices.size() / 4;
    };
    const auto tell = [](int event, auto args) {
        GameEventManager::Instance().RaiseEvent(event, {}, EventArg::Record(args));
    };
    // Marks are reported by role but birth times by group, so the two events use different numbers
    // for the same boss.
    constexpr int smallBoss = 20001, itsGroup = 121;
    const auto mark = [&](bool shown) {
        MapMarkArgs args;
        args.m_mapMarks.push_back({smallBoss, shown, {5, 0, 5}, MinimapHudElemType::SmallDragon});
        tell(LevelEventDefine::MSG_MAP_MARK, args);
    };
    const std::size_t before = quads("Marks");
    mark(true);
    EXPECT_EQ(quads("Marks"), before + 1);
    mark(false);
    EXPECT_EQ(quads("Marks"), before);
    // A letter takes five quads, one for itself and four for the outline, so dividing by 5 gives
    // the number of letters.
    const auto seconds = [&](int left) {   // letters are drawn with an outline on four sides
        const auto now = int(BattleTimeMgr::Instance().BusinessNow());
        tell(LevelEventDefine::MSG_MAPMARK_BORN_TIME, MapMarkBornTimeArgs{itsGroup, now + left});
        return quads("Font Mesh") / 5;
    };
    // The limits fit whole seconds from 60 to 1: 61.0 s is still too early, 60.9 s counts as 60,
    // 1.0 s as 1, and 0.9 s as 0, which shows nothing. Both digits are expected even for the last
    // second.
    EXPECT_EQ(seconds(61'000), 0u);
    EXPECT_EQ(seconds(60'900), 2u);
    EXPECT_EQ(seconds(1'000), 2u);
    EXPECT_EQ(seconds(900), 0u);

    // Referees see the battle with a delay, and can pause it: countdowns follow what they see.
    constexpr int framesPerSecond = 20;
    Timeline& timeline = Timeline::Instance();
    timeline.FrameNotifier.SetValue(30 * framesPerSecond);
    const auto judge = make<SummonerInfo>();
    // The same Uid makes the referee the player of this client.
    judge->Uid = SummonerMgr::Instance().PlayerUid = "1";
    SummonerCreator::CreateRoomSummoner(judge, nullptr)->Camp = MobaRoom::Camp::Referee;
    EXPECT_EQ(seconds(61'000), 0u);
    // No new event is sent: moving the timeline from second 30 to 31 alone must bring the
    // remaining 61 s down to 60, where the countdown appears.
    timeline.FrameNotifier.SetValue(31 * framesPerSecond);
    EXPECT_EQ(quads("Font Mesh") / 5, 2u);
}

TEST(Minimap, MakesRoomForANotch) {
    HudStage stage;
    RegisterBattleMinimap();
    stage.Data<BattleMinimapDataMgr>().Hero(7);
    // Must be set before the panels open, because MinimapPanel reads it in OnInit.
    UIControl::Instance().SafeArea.x = 64;
    stage.Open("MinimapPanel");
    stage.Open("BattleMinimapControlPanel");
    stage.Frames(2);
    const Rect& map = MinimapHelper::Area;
    // The safe area is in UI units but Area is in pixels, hence the scale.
    EXPECT_NEAR(map.x, 64 * UIRoot::Instance().Scale(), 0.5f);
    const RectObject& button = stage.panels.FindUI("BattleMinimapControlPanel")
                                   ->View()
                                   ->Owner()
                                   .Find("ScaleBtn")
                                   ->Get<GameUI::UIComponent>()
                                   ->rectTransform();
    EXPECT_GT(UIRoot::Instance().Camera()->WorldToScreen(button.WorldCorners()[0]).x, map.x + map.w);
}

TEST(Minimap, TheTalkButtonWaitsBetweenTwoPhrases) {
    using namespace GameUI;
    TestStage stage;
    RegisterBattleMinimap();
    stage.Show(R"(
UIPanel P
    ImageShowCDHelper Wait cdImg=Cover button=Talk eventName=TalkCD
        UIImage Cover sprite=ui/white
            + UIFillMesh
        UIButton Talk
)");
    auto& cover = stage.Find<UIImage>("Cover");
    EXPECT_EQ(cover.fillAmount(), 0);
    ImageExArgs args{.timer = 1};
    const auto raise = [&] { Raise(BattleEvent::BATTLE_IMAGEEX_FILLAMOUNT, args); };
    // The event type still has its default, so the helper must ignore this one.
    raise();   // another kind of cooldown
    EXPECT_TRUE(stage.Find<UIButton>("Talk").Active());
    args.eventType = ImageExArgs::ImageEvent::TalkCD;
    raise();
    EXPECT_FALSE(stage.Find<UIButton>("Talk").Active());
    stage.Frames(25);
    // 25 frames are half of the timer, so one frame is 0.02 of it; the tolerance allows for being
    // one frame off.
    EXPECT_NEAR(cover.fillAmount(), 0.5f, 0.021f);
    // 52 frames in total, just past the 50 that the timer lasts.
    stage.Frames(27);
    EXPECT_EQ(cover.fillAmount(), 0);
    EXPECT_TRUE(stage.Find<UIButton>("Talk").Active());
}
}   // namespace
