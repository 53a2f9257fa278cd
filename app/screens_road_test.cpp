#include "app/screens_road.h"
#include "core/ui/touch/finger_hit.h"
#include <deque>

namespace {
using namespace DevServer;

struct ScreensRoadThreadsTest : ScreensRoad {};

// Saves pictures of screens: SHOW=folder SCREENS='Lobby[A-L].*' SIZE=1560x720 TEXTS=zh ./test app ScreensRoad
TEST_F(ScreensRoadThreadsTest, AreCapturedByName) {
    const char* const pattern = std::getenv("SCREENS");
    if (!pattern) GTEST_SKIP() << "SCREENS names those to open";
    const std::regex names(pattern);
    AwaitLobby();
    Wait(200);
    Raise(LobbyEvent::LOBBY_POP_CLEAR);
    usualScreens = OpenScreens();
    for (const std::string& name : PanelClasses::Built()) {
        if (!std::regex_match(name, names)) continue;
        std::printf("%s\n", name.c_str());
        std::fflush(stdout);
        const bool isOpen = std::ranges::count(usualScreens, name);
        if (!isOpen) Open(name);
        Picture(name);
        if (!isOpen) GoHome();
    }
}

struct NextPlayer : ScreensRoad {};   // takes long, and tests nothing new for threads

// Zoe is new. After Ann, no screen may show Zoe anything that it doesn't show on a new client.
TEST_F(NextPlayer, SeesNothingOfThePreviousOne) {
    server.Do([](World& world) {
        Create(world, "ann", "Ann");
        Create(world, "zoe", "Zoe");
    });
    const std::regex changing(   // differ by chance, by day, or once for each player
        ".*(CreateRole|FriendRequestsList|LeaderCheck|LobbyHome|SeasonAdvertise|NamePlate|PersonalInfo).*");
    const auto play = [&](const std::string& account, const std::string& name, int times) {
        Pages pages;
        Come(account, name);
        while (times-- > 0) ReadPages(pages, changing);
        LogOut();
        return pages;
    };
    const Pages first = play("zoe", "Zoe", 2);   // some responses arrive after the first look
    play("ann", "Ann", 1);
    const Pages second = play("zoe", "Zoe", 1);
    EXPECT_GT(second.size(), 100u);
    for (const auto& [screen, texts] : second)
        for (const std::string& text : texts)
            EXPECT_TRUE(first.contains(screen) && first.at(screen).contains(text)) << screen << ": " << text;
}

// A control that a finger can touch, by its path in its screen; in lists only the first row.
struct Place {
    std::string name;
    Vector2 middle;
};

std::vector<Place> Places(Engine& engine, Vector2 size) {
    std::vector<Place> places;
    for (auto* const control : engine.Root().GetAllBelow<GameUI::UIComponent>()) {
        const auto* const interactable = dynamic_cast<GameUI::UIInteractableComponent*>(control);
        if ((!interactable && !dynamic_cast<GameUI::UIListItem*>(control)) || !control->Visiable()) continue;
        if (interactable && !interactable->Interactable()) continue;
        std::string name;
        for (const SceneObject* part = &control->Owner(); part; part = part->Parent()) {
            name = part->Name() + "." + name;
            if (part->Get<GameUI::UIPanel>()) break;
        }
        const Vector2 middle = RoadTest::MiddleOf(*control);
        if (middle.x < 0 || middle.y < 0 || middle.x > size.x || middle.y > size.y) continue;
        if (std::ranges::none_of(places, [&](const Place& place) { return place.name == name; }))
            places.push_back({name, middle});
    }
    return places;
}

// The controls that can't be touched because something covers them, and what does.
std::set<std::string> Covered(Engine& engine) {
    using namespace GameUI;
    std::set<std::string> covered;
    const auto inOne = [](const SceneObject& one, const SceneObject& other) {
        return &one == &other || one.IsBelow(other) || other.IsBelow(one);
    };
    for (auto* const control : engine.Root().GetAllBelow<UIInteractableComponent>()) {
        if (!control->Visiable() || !control->Interactable() || !control->HotArea()) continue;
        const Vector2 middle = RoadTest::MiddleOf(*control);
        if (!control->HotArea()->Raycast(middle, UIRoot::Instance().Camera())) continue;   // scrolled away
        const Ref<UIHotArea> hit = HitByFinger(middle);
        if (hit && !inOne(hit->Owner(), control->Owner()))
            covered.insert(GetPath(control->Owner()) + "\n        by " + GetPath(hit->Owner()));
    }
    return covered;
}

// Saves pictures of all screens that a finger finds: it starts on the main screen, and presses everything
// once. FINGER=folder ./test app ScreensRoad; SCREENS selects what it presses first. Prints the way to each
// picture, and which controls are covered there.
TEST_F(ScreensRoadThreadsTest, AreCapturedByTapping) {
    const char* const to = std::getenv("FINGER");
    if (!to) GTEST_SKIP() << "FINGER says where the pictures go";
    const char* const pattern = std::getenv("SCREENS");
    const std::regex first(pattern ? pattern : ""),
        exitNames("Close|close|Back|Exit|exit|Quit|Account|Logout");
    AwaitLobby();
    Wait(200);
    Raise(LobbyEvent::LOBBY_POP_CLEAR);
    usualScreens = OpenScreens();
    const auto find = [&](const std::string& name) -> std::optional<Vector2> {
        for (const Place& place : Places(engine, device.ScreenSize()))
            if (place.name == name) return place.middle;
        return std::nullopt;
    };
    const auto press = [&](const std::string& name) {
        const std::optional<Vector2> middle = find(name);
        if (!middle) return false;
        finger.Tap(*middle);
        Wait(25);
        AwaitAnswers();
        return true;
    };
    std::set<std::string> queued, reported;
    std::deque<std::vector<std::string>> ways{{}};   // nearest first
    for (int pictures = 1000; !ways.empty(); ways.pop_front()) {
        const std::vector<std::string> way = ways.front();
        GoHome();
        bool isThere = true;
        // A menu may still be open.
        for (std::size_t i = 0; isThere && i + 1 < way.size(); ++i)
            isThere = find(way[i + 1]) || press(way[i]);
        const std::vector<std::string> before = OpenScreens();
        if (!isThere || (!way.empty() && !press(way.back())) || !InLobby()) continue;

        bool isNew = way.empty();
        for (const Place& place : Places(engine, device.ScreenSize())) {
            if (std::regex_search(place.name, exitNames) || !queued.insert(place.name).second) continue;
            if (way.empty() && !std::regex_search(place.name, first)) continue;
            ways.push_back(way);
            ways.back().push_back(place.name);
            isNew = true;
        }
        const std::vector<std::string> after = OpenScreens();
        if (!isNew && before == after) continue;
        std::string file = std::to_string(pictures++);
        for (const std::string& name : after)
            if (!std::ranges::count(before, name)) file += "+" + name;
        std::printf("%s:", file.c_str());
        for (const std::string& step : way) std::printf(" %s", step.c_str());
        std::printf("\n");
        for (const std::string& control : Covered(engine))
            if (reported.insert(control).second) std::printf("    covered: %s\n", control.c_str());
        std::fflush(stdout);
        PictureScreen screen(device.ScreenSize());
        Wait(2);
        EXPECT_TRUE(screen.Save(std::string(to) + "/" + file + ".png"));
    }
}
}   // namespace
