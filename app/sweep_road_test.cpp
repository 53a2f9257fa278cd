#include "app/screens_road.h"
#include "engine/input/clicks.h"

// Presses everything that a finger finds on the main screen, and on the screens that open there. It also
// checks what a single look doesn't show: Escape goes back one step, a screen looks the same when it is
// opened again, and a double click does the same as a single one.
namespace {
using namespace DevServer;

struct Sweep : ScreensRoad {
    void Settle() {
        Wait(25);
        AwaitAnswers();
        Wait(30);
    }

    // Clicks, and returns how many requests were sent.
    int Click(const Button& place, int times = 1) {
        const auto requestCount = [] {
            const Ref<Remote> lobby = NetManager::Instance().GetRemote(RemoteType::LOBBY);
            return lobby ? int(lobby->LastRequestId()) : 0;
        };
        const int before = requestCount();
        Clicks mouse(engine.Input());
        for (int i = 0; i < times; ++i) {
            mouse.OnFrame(100, device.ScreenSize().y);
            mouse.Press(0, place.middle);
            mouse.Lift(0, place.middle);
            Wait(5);
        }
        Settle();
        return requestCount() - before;
    }

    void Escape() {
        for (const bool down : {true, false}) engine.Input().PostKey({.key = "escape"}, down);
        Settle();
    }

    // The open screens, except the bar of the player's party, and whatever comes and goes by itself.
    std::set<std::string> Open() {
        std::set<std::string> open;
        for (const std::string& name : OpenScreens())
            if (!std::ranges::count(usualScreens, name) && !name.starts_with("LobbyRoomShrinkingPanel") &&
                !name.starts_with("MessageNormalTypeBroad") && name != "WindowHintPanel")
                open.insert(name);
        return open;
    }

    static std::string Names(const std::set<std::string>& screens) {
        std::string names;
        for (const std::string& screen : screens) names += screen + " ";
        return names;
    }
};

TEST_F(Sweep, EscapeAndDoubleClicksWorkEverywhere) {
    AwaitLobby();
    Wait(200);
    Raise(LobbyEvent::LOBBY_POP_CLEAR);
    usualScreens = OpenScreens();
    int openedCount = 0;
    for (const Button& place : Buttons()) {
        GoHome();
        Click(place);   // news is only shown once
        GoHome();
        const int requests = Click(place);
        const std::set<std::string> first = Open();
        if (first.empty() || !InLobby()) continue;
        ++openedCount;
        Escape();
        EXPECT_EQ(Names(Open()), "") << "Escape, after " << place.name;
        GoHome();
        EXPECT_LE(Click(place, 2), requests) << "a double click asks more often: " << place.name;
        EXPECT_EQ(Names(Open()), Names(first)) << "a double click: " << place.name;
    }
    EXPECT_GT(openedCount, 25);
}
}   // namespace
