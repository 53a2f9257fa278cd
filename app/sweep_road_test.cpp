#include "app/screens_road.h"
#include "core/ui/touch/finger_hit.h"
#include <deque>

// Goes from the main screen through whatever a finger finds, and tries at each place what a single look
// doesn't: Escape goes one step back, the second opening looks as the first one, a double click does what one
// click does, Enter does no harm. SWEEP=pattern of the first control.
namespace {
using namespace DevServer;
struct Sweep : ScreensRoad {
    struct Place {
        std::string name;
        Vector2 middle;
    };
    static std::string NameOf(const SceneObject& object) {
        std::string name;
        for (const SceneObject* part = &object; part; part = part->Parent()) {
            name = part->Name() + "." + name;
            if (part->Get<GameUI::UIPanel>()) break;
        }
        return name;
    }
    std::vector<Place> Places() {
        std::vector<Place> places;
        const Vector2 size = device.ScreenSize();
        for (auto* const control : engine.Root().GetAllBelow<GameUI::UIComponent>()) {
            const auto* const asks = dynamic_cast<GameUI::UIInteractableComponent*>(control);
            if ((!asks && !dynamic_cast<GameUI::UIListItem*>(control)) || !control->Visiable()) continue;
            if (asks && !asks->Interactable()) continue;
            const std::string name = NameOf(control->Owner());
            const Vector2 middle = MiddleOf(*control);
            if (middle.x < 0 || middle.y < 0 || middle.x > size.x || middle.y > size.y) continue;
            if (std::ranges::none_of(places, [&](const Place& place) { return place.name == name; }))
                places.push_back({name, middle});
        }
        return places;
    }
    std::optional<Vector2> Where(const std::string& name) {
        for (const Place& place : Places())
            if (place.name == name) return place.middle;
        return std::nullopt;
    }
    void Settle() {
        Wait(25);
        Until([] { return !AwaitsServer(); }, 1);
        Wait(5);
    }
    bool PressAt(const std::string& name, bool twice = false) {
        const std::optional<Vector2> middle = Where(name);
        if (!middle) return false;
        finger.Tap(*middle);
        if (twice) {
            Wait(5);
            engine.Input().PostAxis("DoubleClick", 1);
            finger.Tap(*middle);
            engine.Input().PostAxis("DoubleClick", 0);
        }
        Settle();
        return true;
    }
    void Key(const char* key) {
        for (const bool down : {true, false}) engine.Input().PostKey({.key = key}, down);
        Settle();
    }
    using Look = std::multiset<std::string>;
    // All that new screens show: what, where, and what it says.
    Look See(const std::vector<std::string>& without) {
        static const std::regex changing(
            "\\d+:\\d\\d(:\\d\\d)?|Just went offline|Offline.*|\\d+ ?(s|sec|seconds)\\b");
        Look look;
        for (const std::string& name : OpenScreens()) {
            if (std::ranges::count(without, name) || std::ranges::count(usual, name) ||
                name.starts_with("MessageNormalTypeBroad"))
                continue;
            const UIUniverse* const universe = UIUniverseManager::Instance().FindUI(name);
            if (!universe || !universe->View()) continue;
            for (auto* const control : universe->View()->Owner().GetAllBelow<GameUI::UIComponent>()) {
                if (!control->Visiable()) continue;
                const Vector2 middle = MiddleOf(*control);
                if (middle.x < 0 || middle.y < 0 || middle.x > 1280 || middle.y > 720) continue;
                std::string line = name + " " + NameOf(control->Owner()) + " @" +
                                   std::to_string(int(std::lround(middle.x / 4) * 4)) + "," +
                                   std::to_string(int(std::lround(middle.y / 4) * 4));
                if (auto* const text = dynamic_cast<GameUI::UIText*>(control))
                    line += ": " + std::regex_replace(text->text(), changing, "(time)");
                if (auto* const asks = dynamic_cast<GameUI::UIInteractableComponent*>(control))
                    if (!asks->Interactable()) line += " (off)";
                look.insert(line);
            }
        }
        return look;
    }
    static std::string List(const std::vector<std::string>& names) {
        std::string list;
        for (const std::string& name : names) list += " " + name;
        return "[" + list + " ]";
    }
    std::vector<std::string> Beyond() {
        std::vector<std::string> open = OpenScreens();
        std::erase_if(open, [&](const std::string& name) { return std::ranges::count(usual, name); });
        return open;
    }
    bool Walk(const std::vector<std::string>& way, std::size_t steps) {
        GoHome();
        for (std::size_t i = 0; i < steps; ++i)
            if (!(i + 1 < way.size() && Where(way[i + 1])) && !PressAt(way[i])) return false;
        return InLobby();
    }
};

// A double click does what one click does: as many requests leave, and the same screens are open.
TEST_F(Sweep, Doubles) {
    const char* const wanted = std::getenv("SWEEP");
    if (!wanted) GTEST_SKIP() << "SWEEP names the first controls";
    const std::regex first(wanted), leaves("Close|close|Back|Exit|exit|Quit|Account|Logout");
    const std::size_t deepest = std::getenv("DEEP") ? std::atoi(std::getenv("DEEP")) : 4;
    StandInLobby();
    Wait(200);
    Raise(LobbyEvent::LOBBY_POP_CLEAR);
    usual = OpenScreens();
    int part = 0, parts = 1, nth = 0;
    if (const char* const given = std::getenv("PART")) std::sscanf(given, "%d/%d", &part, &parts);
    std::set<std::string> known;
    std::deque<std::vector<std::string>> ways{{}};
    const auto tell = [](const std::string& line) {
        std::printf("%s\n", line.c_str());
        std::fflush(stdout);
    };
    const auto sent = [] {
        const Ref<Remote> lobby = NetManager::Instance().GetRemote(RemoteType::LOBBY);
        return lobby ? int(lobby->LastRequest()) : 0;
    };
    for (; !ways.empty(); ways.pop_front()) {
        const std::vector<std::string> way = ways.front();
        if (way.size() > deepest) break;
        if (!Walk(way, way.empty() ? 0 : way.size() - 1)) continue;
        Wait(20);
        const int before = sent();
        if (!way.empty() && !PressAt(way.back())) continue;
        Wait(30);
        if (!InLobby()) continue;
        const int one = sent() - before;
        const std::vector<std::string> after = Beyond();
        for (const Place& place : Places()) {
            if (std::regex_search(place.name, leaves) || !known.insert(place.name).second) continue;
            if (way.empty() && (!std::regex_search(place.name, first) || nth++ % parts != part)) continue;
            ways.push_back(way);
            ways.back().push_back(place.name);
        }
        if (way.empty()) continue;
        if (!Walk(way, way.size() - 1)) continue;
        Wait(20);
        const int again = sent();
        if (!PressAt(way.back(), true)) continue;
        Wait(30);
        const int two = sent() - again;
        std::string story;
        for (const std::string& step : way) story += " > " + step;
        if (two > one || Beyond() != after)
            tell("DOUBLE " + std::to_string(one) + " " + std::to_string(two) + story +
                 "\n    one: " + List(after) + "\n    two: " + List(Beyond()));
        else
            tell("same" + story);
    }
    tell("DONE");
}

TEST_F(Sweep, Everything) {
    const char* const wanted = std::getenv("SWEEP");
    if (!wanted) GTEST_SKIP() << "SWEEP names the first controls";
    const std::regex first(wanted), leaves("Close|close|Back|Exit|exit|Quit|Account|Logout");
    const std::size_t deepest = std::getenv("DEEP") ? std::atoi(std::getenv("DEEP")) : 4;
    StandInLobby();
    Wait(200);
    Raise(LobbyEvent::LOBBY_POP_CLEAR);
    usual = OpenScreens();
    int part = 0, parts = 1, nth = 0;
    if (const char* const given = std::getenv("PART")) std::sscanf(given, "%d/%d", &part, &parts);
    std::set<std::string> known;
    std::deque<std::vector<std::string>> ways{{}};
    const auto tell = [](const std::string& line) {
        std::printf("%s\n", line.c_str());
        std::fflush(stdout);
    };
    for (; !ways.empty(); ways.pop_front()) {
        const std::vector<std::string> way = ways.front();
        if (way.size() > deepest) break;
        if (!Walk(way, way.empty() ? 0 : way.size() - 1)) continue;
        const std::vector<std::string> before = Beyond();
        if (!way.empty() && !PressAt(way.back())) continue;
        if (!InLobby()) {
            tell("LEAVES " + way.back());
            continue;
        }
        const std::vector<std::string> after = Beyond();
        bool isNew = way.empty();
        for (const Place& place : Places()) {
            if (std::regex_search(place.name, leaves) || !known.insert(place.name).second) continue;
            if (way.empty() && (!std::regex_search(place.name, first) || nth++ % parts != part)) continue;
            ways.push_back(way);
            ways.back().push_back(place.name);
            isNew = true;
        }
        if (way.empty()) continue;
        std::string story;
        for (const std::string& step : way) story += " > " + step;
        if (before == after && !isNew) {   // only what two clicks do
            if (!Walk(way, way.size() - 1) || !PressAt(way.back(), true)) continue;
            if (Beyond() != after)
                tell("DOUBLE" + story + "\n    one: " + List(after) + "\n    two: " + List(Beyond()));
            continue;
        }
        tell("AT" + story + "\n    " + List(before) + " -> " + List(after));
        const Look once = See(before);
        if (before != after) {
            Key("escape");
            const std::vector<std::string> left = Beyond();
            if (left != before)
                tell("ESCAPE" + story + "\n    from " + List(after) + " to " + List(left) + ", was " +
                     List(before));
            if (InLobby() && left == before && PressAt(way.back())) {
                if (Beyond() != after)
                    tell("AGAIN" + story + "\n    first " + List(after) + ", then " + List(Beyond()));
                const Look again = See(before);
                std::vector<std::string> gone, come;
                std::ranges::set_difference(once, again, std::back_inserter(gone));
                std::ranges::set_difference(again, once, std::back_inserter(come));
                if (!gone.empty() || !come.empty()) {
                    tell("SECOND" + story);
                    for (std::size_t i = 0; i < std::min<std::size_t>(gone.size(), 6); ++i)
                        tell("    - " + gone[i]);
                    for (std::size_t i = 0; i < std::min<std::size_t>(come.size(), 6); ++i)
                        tell("    + " + come[i]);
                }
                Key("return");
                if (Beyond() != after)
                    tell("ENTER" + story + "\n    from " + List(after) + " to " + List(Beyond()));
            }
        }
        if (!Walk(way, way.size() - 1) || !PressAt(way.back(), true)) continue;
        if (!InLobby() || Beyond() != after)
            tell("DOUBLE" + story + "\n    one: " + List(after) + "\n    two: " + List(Beyond()));
    }
    tell("DONE");
}
}   // namespace
