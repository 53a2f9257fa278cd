/*
 * Checks that a factory makes the class added under exactly the given name, and that the same name
 * without its prefix gives null and one logged line.
 */
#include "base/class_factory.h"
#include "base/log.h"
#include <gmock/gmock.h>

namespace {
struct View : Object {
    virtual int Kind() const { return 0; }
};

struct RoomView : View {
    int Kind() const override { return 1; }
};

TEST(ClassFactory, MakesAnObjectByItsClassName) {
    ClassFactory<View> views;
    views.Add<View>("View");
    views.Add<RoomView>("GameLogic.RoomView");
    EXPECT_EQ(views.Create("GameLogic.RoomView")->Kind(), 1);
    const LogCapture log;
    EXPECT_FALSE(views.Create("RoomView"));
    EXPECT_THAT(log.Lines(), testing::ElementsAre("No class is registered as RoomView"));
}
}   // namespace
