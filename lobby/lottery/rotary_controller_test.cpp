/*
 * Plays whole draws on a small stage and checks which places the frame passes, which events are
 * heard and in what order, and on which row the frame ends. Hear writes down the calls as text, so
 * that one comparison covers both their number and their order.
 */
#include "core/events/ui_event_manager.h"
#include "core/ui/test_stage.h"
#include "engine/template.h"
#include "lobby/lottery/events.h"
#include "lobby/lottery/rotary_controller.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

// A wheel of four prizes, whose places are in another order than the list's rows.
struct Wheels : testing::Test, TestStage {
    struct Hear : Object {
        void OnIndex(int index) { places += std::to_string(index); }
        void OnReward() { said += "reward "; }
        void OnCallback() { said += "end "; }
        void OnComplete() { said += "complete "; }
        std::string places, said;
    };

    Wheels() {
        RegisterComponents<RotaryController>();
        Show(R"(
UIPanel P
    UIList Prizes size=400,100
        + UIGridLayout
        UIListItem Prize size=100,100
    UIComponent Frame size=100,100
    RotaryController GoodsView rotate=Light trans=Frame uiList=Prizes
        Object Light
            + RotateSelected totalCount=4 speed=0.5)");
        // The rows have to exist before Refresh, which looks up an item for each place.
        Find<UIList>("Prizes").SetCount(4);
        wheel = &Find<RotaryController>("GoodsView");
        wheel->draw = make<RotaryDraw>();
        // Places 2 and 3 are swapped against the rows, so a mix-up of place and row would show.
        wheel->draw->to = {0, 1, 3, 2};
        wheel->Refresh(wheel->draw->to);
        wheel->IndexEvent = bind<&Hear::OnIndex>(listener.get());
        wheel->CompleteEvent = bind<&Hear::OnComplete>(listener.get());
        UIEventManager& events = UIEventManager::Instance();
        events.AddEventListener(LobbyEvent::SHOP_GOLD_STORE_SHOW_DOWNPANEL_REWARD,
                                bind<&Hear::OnReward>(listener.get()));
        events.AddEventListener(LobbyEvent::SHOP_GOLD_STORE_ROTARY_CALLBACK,
                                bind<&Hear::OnCallback>(listener.get()));
    }

    int FrameAt() {   // the row that the frame is on
        const auto* const rows = &Find<UIList>("Prizes");
        for (int i = 0; i < 4; ++i)
            if (rows->GetListItemAtIndex(i)->Owner().WorldPosition() == Object("Frame").WorldPosition())
                return i;
        // The frame is on none of the rows.
        return -1;
    }

    const Ref<Hear> listener = make<Hear>();
    Ref<RotaryController> wheel;
};

TEST_F(Wheels, StopAtThePrizeWon) {
    // Prize 4 is row 3, which is at place 2.
    wheel->draw->won = {4};
    wheel->StartRotate(1, wheel->GetGoldIndex(0));
    Frames(60);
    EXPECT_EQ(listener->places, "012301230122");   // the last 2: the frame stays there
    // No reward is heard, as that event is only for draws of several prizes.
    EXPECT_EQ(listener->said, "end complete ");
    EXPECT_EQ(FrameAt(), 3);
    wheel->StartRotate(0, 1);   // starts where the frame is
    EXPECT_EQ(listener->places.back(), '2');
    wheel->JumpToIndex(0);
    EXPECT_EQ(FrameAt(), 0);
}

TEST_F(Wheels, ShowOnePrizeAfterTheOther) {
    // Rows 0 and 2, which are at places 0 and 3.
    wheel->draw->won = {1, 3};
    wheel->StartRotate(1, 0);
    Frames(60);
    // The end isn't heard yet: the wheel is waiting to go on to the second prize.
    EXPECT_EQ(listener->said, "reward ");
    EXPECT_EQ(FrameAt(), 0);
    // The wait is 2000 milliseconds; the short second update takes the clock past it.
    TimerManager::StaticUpdate(2);
    TimerManager::StaticUpdate(0.01f);
    Frames(60);
    // There is no "complete", because the wheel dropped that callback after the first prize.
    EXPECT_EQ(listener->said, "reward reward end ");
    EXPECT_EQ(FrameAt(), 2);
    // Key 2 is past the two prizes won, so the result falls back to 0.
    EXPECT_EQ(wheel->GetGoldIndex(2), 0);
}
}   // namespace
