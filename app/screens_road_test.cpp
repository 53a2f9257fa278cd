#include "app/battle_road.h"
#include "core/ui/touch/finger_hit.h"
#include "devserver/goods.h"
#include "devserver/ladder.h"
#include "devserver/mail.h"
#include "devserver/records.h"
#include "devserver/room.h"
#include "lobby/home/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "net/messages/battle_results.h"
#include "platform/sdk/any_sdk_mono.h"
#include <regex>

namespace {
using namespace DevServer;

// Ann has played for a while: heroes, skins, runes and battles are hers, she has friends, a legion, a battle
// team and mail.
struct ScreensRoadThreadsTest : BattleRoad {
    ScreensRoadThreadsTest() {
        server.Do([](World& world) {
            const Role ann = Create(world, "ann", "");
            std::vector<Role> others;
            for (const char* const name : {"Bob", "Cleo", "Dag", "Edda", "Finn", "Gwen the Undefeated"})
                others.push_back(Create(world, name, name));
            Equip(world, ann);
            Befriend(world, ann, others);
            Fight(world, ann, others);
        });
    }

    static std::vector<std::string> OpenScreens() {
        std::vector<std::string> open;
        for (const std::string& name : PanelClasses::Built())
            if (UIUniverseManager::Instance().IsShow(name)) open.push_back(name);
        return open;
    }
    // Back to the main screen, with nothing open but what is usual there.
    void GoHome(const std::vector<std::string>& usual) {
        if (!InLobby()) SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
        ASSERT_TRUE(Until(InLobby)) << Story();
        for (MobaRoom::RoomMgr& rooms = MobaRoom::RoomMgr::Instance(); rooms.CurRoom();) {
            MobaRoom::RoomHelper::ExitRoom(rooms.curRoomId());
            if (!Until([&] { return !rooms.CurRoom(); }, 1)) break;
        }
        SceneUniverse& lobby = *SceneUniverseMgr::Instance().FocusScene();
        lobby.SwitchPage(lobby.Kind().mainPage);
        Wait(5);
        for (const std::string& name :
             PanelClasses::Built())   // those that wait, too: they remember their tabs
            if (!std::ranges::count(usual, name)) UIUniverseManager::Instance().Destroy(name);
        Wait(5);
    }

    void LogIn(const std::string& account) {
        const std::string window = "WinMoniSDKPanel", start = "LobbyHomePanel";
        ASSERT_TRUE(Until([&] { return Visible(window, "btnEnter"); })) << Story();
        Type(window, "inputLoginAccount", account);
        Type(window, "inputLoginPassword", "secret1");
        Press(window, "btnEnter");
        ASSERT_TRUE(Until([&] { return Visible(start, "btnOpenList"); })) << Story();
        Press(start, "btnStartGame");
    }
    static Role Create(World& world, const std::string& account, const std::string& name) {
        world.accounts.Register(account, "secret1");
        const Role role = world.accounts.RoleOf(account);
        if (!name.empty()) world.database.Do("UPDATE roles SET name = ? WHERE id = ?", name, role);
        return role;
    }

private:
    static void Equip(World& world, Role ann) {
        for (int hero = 1001; hero <= 1009; ++hero) Give(world, ann, {GoodsKind::Hero, hero});
        for (const int skin : {100101, 100301, 100901}) Give(world, ann, {GoodsKind::Skin, skin});
        for (int rune = 600110; rune <= 600210; rune += 10) Give(world, ann, {GoodsKind::Rune, rune, 4});
        for (const int item :
             {int(BagOfGold), int(Chest), int(OldKey), int(GiftBox), int(SealedChest), int(Token),
              int(GoldCard), int(ExpCard), int(RenameCard), int(PetStone), int(Horn), int(SkinChip),
              int(HeroChip), int(RuneChip), int(RuneEssence), int(Die), int(StarShard)})
            Give(world, ann, {GoodsKind::Item, item, 25});
        for (int pet = 1; pet <= 2; ++pet) Give(world, ann, {GoodsKind::Pet, pet});
        Give(world, ann, {GoodsKind::EyeSkin, HandLamp});
        Give(world, ann, {GoodsKind::HeadBox, 180010});
        Give(world, ann, {GoodsKind::Nameplate, 181010});
        Give(world, ann, {GoodsKind::Decoration, 183030});
        SendMail(world, ann,
                 {.title = "Thank you",
                  .content = "You have helped us to find a fault. This is for you.",
                  .goods = {{GoodsKind::Diamonds, 0, 20}, {GoodsKind::Item, Chest, 2}}});
    }
    static void Befriend(World& world, Role ann, const std::vector<Role>& others) {
        Database& data = world.database;
        for (int i = 0; i < 3; ++i)
            data.Do("INSERT INTO friends (role, friend) VALUES (?1, ?2), (?2, ?1)", ann,
                    others[std::size_t(i)]);
        for (int i = 3; i < 5; ++i)
            data.Do("INSERT INTO friendRequests (role, asker, content) VALUES (?, ?, 'Good game!')", ann,
                    others[std::size_t(i)]);
        data.Do("INSERT INTO legions (name, medal, manifesto, until, formed) VALUES ('Owls', 3, 'We play at "
                "night', 0, 1)");
        data.Do("INSERT INTO legions (name, medal, manifesto, until, formed) VALUES ('Larks', 2, 'Up early', "
                "0, 1)");
        data.Do("INSERT INTO teams (name, short, medal, announcement) VALUES ('Night Owls', 'OWL', 2, 'We "
                "play late.')");
        data.Do("INSERT INTO teams (name, short, medal, recruits) VALUES ('Morning Larks', 'LRK', 3, 1)");
        const std::int64_t now = SystemTime::Utc() / 1000;
        const auto join = [&](Role role, int group, bool leads) {
            data.Do(
                "INSERT INTO legionMembers (role, legion, title, joined, weekNumber) VALUES (?, ?, ?, ?, 0)",
                role, group, leads ? 1 : 13, now);
            data.Do("INSERT INTO teamMembers (role, team, title, time) VALUES (?, ?, ?, ?)", role, group,
                    leads ? 1 : 3, now);
        };
        join(ann, 1, true);
        for (int i = 0; i < 3; ++i) join(others[std::size_t(i)], 1, false);
        join(others[3], 2, true);
        data.Do("INSERT INTO legionApplications (role, legion, invitor, time) VALUES (?, 1, 0, ?)", others[4],
                now);
        data.Do(
            "INSERT INTO teamApplications (role, team, time, letter) VALUES (?, 1, ?, 'I play the jungle.')",
            others[4], now);
    }
    static void Fight(World& world, Role ann, const std::vector<Role>& others) {
        std::uint32_t minutes = 15;
        for (const bool ranked : {false, true, true, false})
            for (const std::uint32_t winner : {1u, 2u, 1u}) {
                Room room;
                room.type = ranked ? MobaRoom::RoomType::T5V5_RANK_BP : MobaRoom::RoomType::Match5V5;
                GameMsg::MsgPvpBattleResult result;
                result.BattleTime = 60 * minutes++;
                result.WinCamp = winner;
                for (std::uint32_t i = 0; i < 10; ++i) {
                    auto& player = result.UserData.emplace_back();
                    const Role role = i == 0 ? ann : i <= others.size() ? others[i - 1] : 0;
                    if (role) room.seats[i].player = role;
                    player.Psid = role ? std::to_string(role) : "computer" + std::to_string(i);
                    player.UserName = i == 0 ? "Ann" : "Rival " + std::to_string(i);
                    player.UserId = i + 1;
                    player.Camp = 1 + i / 5;
                    player.HeroId = 1001 + (i + winner) % 9;
                    player.BattleLevel = 12 + i % 4;
                    player.BattleScore = 60 + i * 7 + winner * 10;
                    player.KillNum = (i * 5 + winner) % 9;
                    player.DieNum = (i * 3) % 7;
                    player.AssistNum = (i * 4) % 11;
                    player.MaxOnceKill = i == 0 ? 3 : 1;
                    player.MaxSerialKill = 4;
                    player.MoneyAmount = 8000 + i * 321;
                    player.DamageAmount = player.DamageHeroAmount = 21000 + i * 1234;
                    player.BeHurtAmount = 15000 + i * 777;
                }
                result.MvpUser = result.KillMaxUser = 1;
                Settle(world, room, result);
            }
    }
};

// To look at: SHOW=folder SCREENS='Lobby[A-L].*' SIZE=1560x720 TEXTS=zh ./test app ScreensRoad
TEST_F(ScreensRoadThreadsTest, AreLookedAt) {
    const char* const wanted = std::getenv("SCREENS");
    if (!wanted) GTEST_SKIP() << "SCREENS names those to open";
    const std::regex names(wanted);
    StandInLobby();
    Wait(200);
    Raise(LobbyEvent::LOBBY_POP_CLEAR);
    const std::vector<std::string> usual = OpenScreens();
    for (const std::string& name : PanelClasses::Built()) {
        if (!std::regex_match(name, names) || std::ranges::count(usual, name)) continue;
        std::printf("%s\n", name.c_str());
        std::fflush(stdout);
        GameUI::UIHelper::ShowPanel(name);
        Wait(30);
        Until([] { return !AwaitsServer(); }, 2);
        Picture(name);
        GoHome(usual);
    }
}

struct NextPlayer : ScreensRoadThreadsTest {};   // long, and nothing new for threads

// Zoe is new. No screen tells her anything after Ann that it didn't when she was the first on this program.
TEST_F(NextPlayer, SeesNothingOfTheLast) {
    server.Do([](World& world) {
        Create(world, "ann", "Ann");
        Create(world, "zoe", "Zoe");
    });
    using Texts = std::set<std::string>;
    const std::regex looked("Lobby.*"), clock("\\d+:\\d\\d(:\\d\\d)?"),
        changing(   // by chance, by day, or once for each player
            ".*(CreateRole|FriendRequestsList|LeaderCheck|SeasonAdvertise|NamePlate|PersonalInfo).*");
    const auto play = [&](const std::string& account, const std::string& name, int looks) {
        std::map<std::string, Texts> seen;
        LogIn(account);
        EXPECT_TRUE(Until([&] {
            return InLobby() && Text("LobbyMainNewPanel", "NameText") == name && !Shown("LoadingPanel");
        })) << Story();
        Wait(200);
        Raise(LobbyEvent::LOBBY_POP_CLEAR);
        const std::vector<std::string> usual = OpenScreens();
        while (looks-- > 0)
            for (const std::string& screen : PanelClasses::Built()) {
                if (!std::regex_match(screen, looked) || std::regex_match(screen, changing)) continue;
                const bool open = std::ranges::count(usual, screen);
                if (!open) GameUI::UIHelper::ShowPanel(screen);
                Wait(5);
                Until([] { return !AwaitsServer(); }, 2);
                Wait(2);
                const UIUniverse* const universe = UIUniverseManager::Instance().FindUI(screen);
                if (universe && universe->View())
                    for (auto* const text : universe->View()->Owner().GetAllBelow<GameUI::UIText>())
                        if (text->Visiable() && !text->text().empty())
                            seen[screen].insert(std::regex_replace(text->text(), clock, "(time)"));
                if (!open) GoHome(usual);
            }
        AnySDKMono::Instance().onOfficalLogout();
        UserEnterMgr::BackReLogin();
        return seen;
    };
    const auto first = play("zoe", "Zoe", 2);   // some answers come after the first look
    play("ann", "Ann", 1);
    const auto second = play("zoe", "Zoe", 1);
    EXPECT_GT(second.size(), 100u);
    for (const auto& [screen, texts] : second)
        for (const std::string& text : texts)
            EXPECT_TRUE(first.contains(screen) && first.at(screen).contains(text)) << screen << ": " << text;
}

// What a finger can be put on, by its place in its screen; of a list the first row.
struct Place {
    std::string name;
    Vector2 middle;
};
std::vector<Place> Places(Engine& engine, Vector2 size) {
    std::vector<Place> places;
    for (auto* const control : engine.Root().GetAllBelow<GameUI::UIComponent>()) {
        const auto* const asks = dynamic_cast<GameUI::UIInteractableComponent*>(control);
        if ((!asks && !dynamic_cast<GameUI::UIListItem*>(control)) || !control->Visiable()) continue;
        if (asks && !asks->Interactable()) continue;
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

// What no finger reaches, because something else lies over it, and by what.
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

// The same, by a finger that goes from the main screen through whatever it finds, once: FINGER=folder ./test
// app ScreensRoad. SCREENS names what it begins with there. The way to each picture is printed, and what lies
// covered there.
TEST_F(ScreensRoadThreadsTest, AreReached) {
    const char* const to = std::getenv("FINGER");
    if (!to) GTEST_SKIP() << "FINGER says where the pictures go";
    const char* const wanted = std::getenv("SCREENS");
    const std::regex first(wanted ? wanted : ""), leaves("Close|close|Back|Exit|exit|Quit|Account|Logout");
    StandInLobby();
    Wait(200);
    Raise(LobbyEvent::LOBBY_POP_CLEAR);
    const std::vector<std::string> usual = OpenScreens();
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
        Until([] { return !AwaitsServer(); }, 1);
        return true;
    };
    std::set<std::string> known, told;
    std::deque<std::vector<std::string>> ways{{}};   // the nearest first
    for (int pictures = 1000; !ways.empty(); ways.pop_front()) {
        const std::vector<std::string> way = ways.front();
        GoHome(usual);
        bool there = true;
        for (std::size_t i = 0; there && i + 1 < way.size(); ++i)
            there = find(way[i + 1]) || press(way[i]);   // a menu may still be open
        const std::vector<std::string> before = OpenScreens();
        if (!there || (!way.empty() && !press(way.back())) || !InLobby()) continue;

        bool isNew = way.empty();
        for (const Place& place : Places(engine, device.ScreenSize())) {
            if (std::regex_search(place.name, leaves) || !known.insert(place.name).second) continue;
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
            if (told.insert(control).second) std::printf("    covered: %s\n", control.c_str());
        std::fflush(stdout);
        PictureScreen screen(device.ScreenSize());
        Wait(2);
        EXPECT_TRUE(screen.Save(std::string(to) + "/" + file + ".png"));
    }
}
}   // namespace
