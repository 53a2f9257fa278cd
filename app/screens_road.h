/*
 * Gives tests a lobby full of data, and the means to walk through its screens, read their texts
 * and find their buttons. The constructor writes the players, goods, groups and battles straight
 * into the server's world, so they exist before anyone logs in. Come enters the lobby and notes in
 * usualScreens what is open there; GoHome and ReadPages rely on that list, so Come has to run
 * first. ReadPages opens one page after another through Open, collects its texts through ReadPage,
 * and returns to the main screen with GoHome.
 */
#pragma once
#include "app/battle_road.h"
#include "core/ui/touch/finger_hit.h"
#include "core/ui/ui_button.h"
#include "devserver/goods.h"
#include "devserver/ladder.h"
#include "devserver/mail.h"
#include "devserver/records.h"
#include "devserver/room.h"
#include "lobby/common/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "platform/sdk/any_sdk_mono.h"
#include "protocol/messages/battle_results.h"
#include <map>
#include <regex>
#include <set>

// Ann has played for a while: she has heroes, skins, runes, battles, friends, a legion, a battle team and
// mail.
struct ScreensRoad : BattleRoad {
    using World = DevServer::World;
    using Role = DevServer::Role;

    // The roles are created first, since the other steps store their ids. Ann's name is empty
    // here, so Create leaves her role's name as it is.
    ScreensRoad() {
        server.Do([](World& world) {
            const Role ann = Create(world, "ann", "");
            std::vector<Role> others;
            for (const char* const name : names) others.push_back(Create(world, name, name));
            Equip(world, ann);
            Befriend(world, ann, others);
            Fight(world, ann, others);
        });
    }

    // The order matters to Befriend: the first three become Ann's friends, Edda and Finn ask for
    // her friendship, and Edda leads the other groups. At least five names are needed.
    static constexpr const char* names[] = {"Bob", "Cleo", "Dag", "Edda", "Finn", "Gwen the Undefeated"};

    static std::vector<std::string> OpenScreens() {
        std::vector<std::string> open;
        for (const std::string& name : PanelClasses::Built())
            if (UIUniverseManager::Instance().IsShow(name)) open.push_back(name);
        return open;
    }

    // Returns to the main screen, and closes everything that isn't usually open there.
    void GoHome() {
        if (!InLobby()) SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
        ASSERT_TRUE(Until(InLobby));
        // Leaves rooms until none is current. If a room doesn't go away in time, the loop gives
        // up, so that it can't run forever.
        for (MobaRoom::RoomMgr& rooms = MobaRoom::RoomMgr::Instance(); rooms.CurRoom();) {
            MobaRoom::RoomHelper::ExitRoom(rooms.curRoomId());
            if (!Until([&] { return !rooms.CurRoom(); }, 1)) break;
        }
        SceneUniverse& lobby = *SceneUniverseMgr::Instance().FocusScene();
        // Brings up the main page before the others are destroyed below; the usual screens are
        // spared there.
        lobby.SwitchPage(lobby.Kind().mainPage);
        Wait(5);
        // Also destroys hidden panels, since they remember their tabs.
        for (const std::string& name : PanelClasses::Built())
            if (!std::ranges::count(usualScreens, name)) UIUniverseManager::Instance().Destroy(name);
        Wait(5);
    }

    // All texts on the lobby's pages, by page, except times and whatever comes and goes by itself.
    using Texts = std::set<std::string>;
    using Pages = std::map<std::string, Texts>;

    static void ReadPage(const std::string& page, Texts& texts) {
        // The first expression replaces times inside a line: "Left: 2 h 5 min" becomes "Left:
        // (time)", so that two readings at different moments are equal. The second must match a
        // whole line, which is then dropped. Both are static, so they are compiled only once for
        // all pages.
        static const std::regex clock(
            "\\d+:\\d\\d(:\\d\\d)?|(\\d+ d )?(\\d+ h )?\\d+ min( \\d+ s)?|Just went offline|Offline.*"),
            passing("(ChatContent|TxtDes): .*|Label: Rewards are waiting for you!");
        const UIUniverse* const universe = UIUniverseManager::Instance().FindUI(page);
        // A page that isn't open adds nothing, and ReadPages takes the empty set as a reason to
        // try again.
        if (!universe || !universe->View()) return;
        SceneObject& view = universe->View()->Owner();
        const SceneObject* const suggestions = view.Find("FriendScrollPanel");   // random friend suggestions
        for (auto* const text : view.GetAllBelow<GameUI::UIText>()) {
            if (!text->Visiable() || text->text().empty()) continue;
            if (suggestions && text->Owner().IsBelow(*suggestions)) continue;
            // The object's name is put in front, so equal texts in different controls stay apart,
            // while equal lines of one list's rows merge in the set.
            const std::string line = text->Owner().Name() + ": " + text->text();
            if (!std::regex_match(line, passing)) texts.insert(std::regex_replace(line, clock, "(time)"));
        }
    }

    // Opens a page, and waits for everything that it requests.
    void Open(const std::string& page, const Intent& intent = {}) {
        // Gives 0 while there is no connection to the lobby.
        const auto lastRequest = [] {
            const Ref<Remote> lobby = NetManager::Instance().GetRemote(RemoteType::LOBBY);
            return lobby ? lobby->LastRequestId() : 0;
        };
        // Read before the page is shown, so that requests sent during the opening already make a
        // difference.
        auto last = lastRequest();
        GameUI::UIHelper::ShowPanel(page, intent);
        Wait(8);
        // If the last request was 40 and opening the page sends 41 and 42, the loop waits for the
        // answers and notes 42. Should an answer cause request 43 during the short wait, it goes
        // round again; otherwise it ends.
        while (last != lastRequest()) {   // an answer may lead to further requests
            AwaitAnswers();
            last = lastRequest();
            Wait(6);
        }
    }

    void ReadPages(Pages& pages, const std::regex& except) {
        for (const std::string& page : PanelClasses::Built()) {
            // The expression has to match the whole name, so a mere part of it excludes nothing.
            if (!page.starts_with("Lobby") || std::regex_match(page, except)) continue;
            // Pages of the main screen are left open after reading; for the others, GoHome clears
            // the way for the next one.
            const bool open = std::ranges::count(usualScreens, page);
            // Tries twice at most, and stops once a text was found. Asking for pages[page] creates
            // an empty entry, which is why the unread ones are erased at the end.
            for (int attempt = 0; attempt < 2 && pages[page].empty();
                 ++attempt) {   // news may have appeared instead
                if (!Shown(page.c_str())) Open(page);
                ReadPage(page, pages[page]);
                if (!open) GoHome();
            }
        }
        std::erase_if(pages, [](const auto& page) { return page.second.empty(); });   // not read
    }

    // The buttons that a finger can press.
    struct Button {
        std::string name;
        Vector2 middle;
    };

    // Builds the path from the object up to the nearest panel, which is included: a button "OK" in
    // "Row" on the panel "Shop" gives "Shop.Row.OK". An object without a panel above it gets the
    // path from the root.
    static std::string PathOf(const SceneObject& object) {
        std::string name;
        for (const SceneObject* part = &object; part; part = part->Parent()) {
            name = name.empty() ? part->Name() : part->Name() + "." + name;
            if (part->Get<GameUI::UIPanel>()) break;
        }
        return name;
    }

    std::vector<Button> Buttons() {
        std::vector<Button> places;
        const Vector2 size = device.ScreenSize();
        for (auto* const button : engine.Root().GetAllBelow<GameUI::UIButton>()) {
            const Vector2 middle = MiddleOf(*button);
            // The limits themselves don't count as on screen, so a middle exactly on the edge is
            // left out.
            const bool isOnScreen = middle.x > 0 && middle.y > 0 && middle.x < size.x && middle.y < size.y;
            if (!isOnScreen || !button->Visiable() || !button->Interactable()) continue;
            // The touch must reach this button's own hot area. This leaves out buttons that are
            // covered by another control, though they are visible and active.
            if (GameUI::HitByFinger(middle).get() != button->HotArea()) continue;
            places.push_back({PathOf(button->Owner()), middle});
        }
        return places;
    }

    // Enters the lobby, and waits until it has sent everything.
    void Come(const std::string& account, const std::string& name) {
        // Waits for the player's name as well as for the lobby, so a main panel that isn't filled
        // yet, or still shows another player, doesn't count as arrived.
        LogIn(account);
        ASSERT_TRUE(Until([&] {
            return InLobby() && Text("LobbyMainNewPanel", "NameText") == name && !Shown("LoadingPanel");
        }));
        Wait(200);
        AwaitAnswers();
        Raise(LobbyEvent::LOBBY_POP_CLEAR);
        ASSERT_TRUE(Until([&] {   // another page may have opened by itself
            GameUI::UIHelper::ShowPanel("LobbyMainNewPanel");
            Wait(30);
            return Shown("LobbyMainNewPanel");
        }));
        // Taken last, after the pop-ups were cleared: whatever is open now counts as usual, and
        // GoHome will never close it.
        usualScreens = OpenScreens();
    }

    static void LogOut() {
        AnySDKMono::Instance().onOfficalLogout();
        UserEnterMgr::BackReLogin();
    }

    // The account is registered first, because the role is looked up by it. An empty name keeps
    // the one that the role already has.
    static Role Create(World& world, const std::string& account, const std::string& name) {
        world.accounts.Register(account, "secret1");
        const Role role = world.accounts.RoleOf(account);
        if (!name.empty()) world.database.Do("UPDATE roles SET name = ? WHERE id = ?", name, role);
        return role;
    }

    std::vector<std::string> usualScreens;   // screens that are open on the main screen

    // Adds some battles that Ann has played.
    static void Fight(World& world, Role ann, const std::vector<Role>& others) {
        using namespace DevServer;
        // Four groups of three give twelve battles, lasting 15 to 26 minutes, stored in seconds as
        // 900 to 1560. Ann's camp 1 wins the first and third of each group, so she wins eight and
        // loses four.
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
                    // Place 0 is Ann, the next ones are the others in order, and 0 marks a
                    // computer player. With six others, places 7 to 9 are computers named
                    // "computer7" to "computer9", whose seats stay without a player.
                    const Role role = i == 0 ? ann : i <= others.size() ? others[i - 1] : 0;
                    if (role) room.seats[i].player = role;
                    player.Psid = role ? std::to_string(role) : "computer" + std::to_string(i);
                    player.UserName = i == 0 ? "Ann" : "Rival " + std::to_string(i);
                    player.UserId = i + 1;
                    // The integer division puts places 0 to 4 into camp 1 and 5 to 9 into camp 2.
                    player.Camp = 1 + i / 5;
                    // Keeps the heroes between 1001 and 1009, the ones that Equip gives to Ann.
                    // She plays 1002 when camp 1 wins and 1003 when it loses; place 9 always has
                    // the same hero as she.
                    player.HeroId = 1001 + (i + winner) % 9;
                    player.BattleLevel = 12 + i % 4;
                    player.BattleScore = 60 + i * 7 + winner * 10;
                    // The numbers come from the place and the winner, not from chance, so the
                    // screens show the same on each run. In a battle won by camp 1, Ann has 1 kill
                    // and no deaths.
                    player.KillNum = (i * 5 + winner) % 9;
                    player.DieNum = (i * 3) % 7;
                    player.AssistNum = (i * 4) % 11;
                    player.MaxOnceKill = i == 0 ? 3 : 1;
                    player.MaxSerialKill = 4;
                    player.MoneyAmount = 8000 + i * 321;
                    player.DamageAmount = player.DamageHeroAmount = 21000 + i * 1234;
                    player.BeHurtAmount = 15000 + i * 777;
                }
                // These refer to UserId, which starts at 1 for place 0, so both mean Ann.
                result.MvpUser = result.KillMaxUser = 1;
                Settle(world, room, result);
            }
    }

private:
    static void Equip(World& world, Role ann) {
        using namespace DevServer;
        for (int hero = 1001; hero <= 1009; ++hero) Give(world, ann, {GoodsKind::Hero, hero});
        for (const int skin : {100101, 100301, 100901}) Give(world, ann, {GoodsKind::Skin, skin});
        // Eleven kinds of runes, 600110 to 600210 in steps of ten, and four of each.
        for (int rune = 600110; rune <= 600210; rune += 10) Give(world, ann, {GoodsKind::Rune, rune, 4});
        // The casts give all entries one type, which the loop needs to deduce the type of the
        // list.
        for (const int item :
             {int(BagOfGold), int(Chest), int(OldKey), int(GiftBox), int(SealedChest), int(Token),
              int(GoldCard), int(ExpCard), int(RenameCard), int(PetStone), int(Horn), int(SkinFragment),
              int(HeroFragment), int(RuneFragment), int(RuneEssence), int(Die), int(StarShard)})
            Give(world, ann, {GoodsKind::Item, item, 25});
        for (int pet = 1; pet <= 2; ++pet) Give(world, ann, {GoodsKind::Pet, pet});
        Give(world, ann, {GoodsKind::EyeSkin, HandLamp});
        Give(world, ann, {GoodsKind::HeadBox, BrassFrame});
        Give(world, ann, {GoodsKind::Nameplate, MeadowNameplate});
        Give(world, ann, {GoodsKind::Decoration, AnchorDecoration});
        SendMail(world, ann,
                 {.title = "Thank you",
                  .content = "You have helped us to find a fault. This is for you.",
                  .goods = {{GoodsKind::Diamonds, 0, 20}, {GoodsKind::Item, Chest, 2}}});
    }

    static void Befriend(World& world, Role ann, const std::vector<Role>& others) {
        DevServer::Database& data = world.database;
        // The numbered parameters are used twice, so one call stores the friendship in both
        // directions.
        for (int i = 0; i < 3; ++i)
            data.Do("INSERT INTO friends (role, friend) VALUES (?1, ?2), (?2, ?1)", ann, others[i]);
        for (int i = 3; i < 5; ++i)
            data.Do("INSERT INTO friendRequests (role, asker, content) VALUES (?, ?, 'Good game!')", ann,
                    others[i]);
        // The code below refers to the legions and teams as 1 and 2, in the order of their
        // insertion, so the Owls must stay ahead of the Larks in both tables.
        data.Do("INSERT INTO legions (name, medal, manifesto, until, formed) VALUES ('Owls', 3, 'We play at "
                "night', 0, 1)");
        data.Do("INSERT INTO legions (name, medal, manifesto, until, formed) VALUES ('Larks', 2, 'Up early', "
                "0, 1)");
        data.Do("INSERT INTO teams (name, short, medal, announcement) VALUES ('Night Owls', 'OWL', 2, 'We "
                "play late.')");
        data.Do("INSERT INTO teams (name, short, medal, recruits) VALUES ('Morning Larks', 'LRK', 3, 1)");
        // Read once, so that all memberships and applications carry the same time.
        const std::int64_t now = SystemTime::UtcSeconds();
        // Puts a role into the legion and the team of the same number. The title 1 marks the
        // leader in both tables, but other members get 13 in a legion and 3 in a team.
        const auto join = [&](Role role, int group, bool leads) {
            data.Do(
                "INSERT INTO legionMembers (role, legion, title, joined, weekNumber) VALUES (?, ?, ?, ?, 0)",
                role, group, leads ? 1 : 13, now);
            data.Do("INSERT INTO teamMembers (role, team, title, time) VALUES (?, ?, ?, ?)", role, group,
                    leads ? 1 : 3, now);
        };
        join(ann, 1, true);
        for (int i = 0; i < 3; ++i) join(others[i], 1, false);
        join(others[3], 2, true);
        // Finn is in no group himself and applies to both that Ann leads, so her screens have
        // applications to show.
        data.Do("INSERT INTO legionApplications (role, legion, invitor, time) VALUES (?, 1, 0, ?)", others[4],
                now);
        data.Do(
            "INSERT INTO teamApplications (role, team, time, letter) VALUES (?, 1, ?, 'I play the jungle.')",
            others[4], now);
    }
};
