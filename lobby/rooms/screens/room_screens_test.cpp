/*
 * Plays through the lobby's room screens the way a player would: the tests press controls by panel
 * and control name, then poll with Until or Await until the client has caught up. The other side
 * of a scene is arranged in server.Do, which hands the test the server's World, so that seats can
 * be filled, rooms opened and messages pushed without a second client. The fixture keeps the
 * latest window text in hint. The order of the steps matters, as a step starts from the room and
 * the panels that the one before has left.
 */
#include "base/test_listener.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/ui_universe.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/lists/ui_attach_content.h"
#include "devserver/connection.h"
#include "lobby/items/prop_status.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/name_bar.h"
#include "lobby/records/battle_details.h"
#include "lobby/records/personal_records.h"
#include "lobby/road_test.h"
#include "lobby/rooms/mates/events.h"
#include "lobby/rooms/mates/refloat_teammates_mgr.h"
#include "lobby/rooms/room_creators.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/rooms/screens/lobby_tenant_custom_room_slot_index.h"
#include "lobby/rooms/screens/seat_actions.h"
#include "lobby/windows/rule_data.h"
#include "protocol/messages/room_pushes.h"
#include "protocol/messages/room_requests.h"
#include "protocol/messages/teammate_catching.h"

namespace {
using namespace MobaRoom;

// A control of a seat, in the given container.
GameUI::UIComponent& Control(SceneObject& seat, std::string_view part, std::string_view control = {}) {
    // With an empty control name, the part itself is the target. A name that isn't found ends the
    // test with an exception that tells both names, instead of a null dereference.
    SceneObject* const found = seat.Find(part);
    SceneObject* const inner = found && !control.empty() ? found->Find(control) : found;
    if (!inner)
        throw std::invalid_argument("a seat has no " + std::string(part) + " " + std::string(control));
    return *inner->Get<GameUI::UIComponent>();
}

// Catches the texts of windows and switches referee support on while a test runs. Both are static
// settings that would outlive the fixture, so the destructor resets them.
class RoomScreensThreadsTest : public RoadTest {
protected:
    RoomScreensThreadsTest() {
        // Each text replaces the one before, so hint holds only the latest.
        GameUI::Window::reader = [this](const std::string& text) { hint = text; };
        // The custom room's test needs this for seat 10, the referee's.
        DefineConfigMgr::SupportReferee = true;
    }

    ~RoomScreensThreadsTest() override {
        // The reader captures this fixture, so a text that came after its end would be written
        // into a destroyed string.
        GameUI::Window::reader = nullptr;
        DefineConfigMgr::SupportReferee = false;
    }

    // The index counts from 0 in the order of the scroller's content. The seat is looked up at
    // each call, so the result needn't be kept while the list changes.
    SceneObject& SeatOf(const std::string& panel, int index) {
        return (*In(panel, "TenantSlotScroller")->Get<GameUI::UIAttachContent>())[index]->Owner();
    }

    // Taps a place on the screen, not the control itself, so something that lies above the control
    // gets the tap instead. A failed assertion here only leaves this method; the test goes on.
    void Tap(const GameUI::UIComponent& control) {
        ASSERT_TRUE(control.Visiable()) << control.Name();
        finger.Tap(MiddleOf(control));
        Wait(4);
    }

    // Invalid also stands for having no room, so waiting for Invalid is how the tests wait until a
    // room has been left.
    static RoomStates State() {
        const Ref<Room> room = RoomMgr::Instance().CurRoom();
        return room ? room->RoomInfo->States : RoomStates::Invalid;
    }

    // Only for a room with other players in it. Alone, the back button leaves at once and there is
    // no window to confirm.
    void LeaveOthers(const std::string& panel) {
        Press(panel, "BackButton");
        Press("WindowConfirmPanel", "OkButton");
    }

    // It isn't cleared between steps: a test that expects the same text twice must empty it in
    // between, or the second check passes on the old text.
    std::string hint;
};

// Opens a room, adds a computer player, and starts.
TEST_F(RoomScreensThreadsTest, FromTheLobbyToACustomRoom) {
    const std::string create = "LobbyArenaCreatePanel", room = "LobbyArenaCustomRoomPanel",
                      list = "LobbyArenaRoomListPanel", bar = "LobbyRoomShrinkingPanel_Teaming";
    AwaitLobby();
    Press("LobbyMainNewPanel", "zidingyiButton");
    Picture("create");
    // Other players' rooms, opened without a connection, appear as soon as there is one.
    server.Do(CutConnections);
    // The list has to be opened while the connection is down, so wait until the client has noticed
    // the cut.
    ASSERT_TRUE(Until([] { return !NetManager::Instance().GetRemote(RemoteType::LOBBY)->Ready(); }));
    GameUI::UIHelper::ShowPanel(list);
    PressRow(list, "lstContent", 0, "CreateButton");
    Press(create, "CreateButton");
    Await("LobbyArenaCustomRoomPanel");
    Wait(10);
    Picture("room");
    EXPECT_TRUE(Visible(room, "StartButton"));
    // Reads the name from the screen, not from the room's data, and finds the seat again at each
    // call so that Until can poll it. An empty name means that nobody sits there.
    const auto name = [&](int seat) {
        return Control(SeatOf(room, seat), "HeroFrame", "UINameBar")
            .Owner()
            .Get<GameUI::UINameBar>()
            ->RoleName();
    };
    EXPECT_EQ(name(0), "Ann");

    server.Do([](DevServer::World& world) {   // as the developers' command does
        // Takes the first room on the server, which has to be the one Ann has just opened for the
        // checks of its seats to hold.
        DevServer::Room& opened = *world.rooms.Find(world.rooms.All().begin()->first);
        for (const int seat : {1, 6}) {
            // The seat is changed before it is announced, so that the announcement already finds a
            // computer player there.
            opened.seats[seat].isComputer = true;
            world.rooms.TellSeat(opened, RoomAction::SelectAI, seat);
        }
    });
    // Seat 6 is announced last and is the one used below, so it is the one to wait for.
    ASSERT_TRUE(Until([&] { return name(6) == LocalText("Room.AI"); }));
    // A free seat offers its button in NullHeroFrame, a taken one shows HeroFrame. Tapping the
    // free seat moves Ann there from seat 0.
    Tap(Control(SeatOf(room, 7), "NullHeroFrame", "SeatButton"));
    ASSERT_TRUE(Until([&] { return name(7) == "Ann"; }));
    Tap(Control(SeatOf(room, 10), "NullRefereeFrame", "SeatButton"));   // unlocks it
    // Both taps go to the same button, and the second opens the referee's menu only on an unlocked
    // seat. Wait for the unlocking to reach the client, or the second tap might still count as the
    // first.
    ASSERT_TRUE(Until([&] { return !RoomMgr::Instance().CurRoom()->RoomInfo->SeatAt(10)->IsLock; }));
    Tap(Control(SeatOf(room, 10), "NullRefereeFrame", "SeatButton"));
    Picture("referee");
    EXPECT_TRUE(Control(SeatOf(room, 10), "RefereeArea").Visiable());
    Tap(Control(SeatOf(room, 6), "HeroFrame", "IconButton"));   // the first tap beside a menu closes it
    // That tap was used up by closing the referee's menu, so seat 6 has to be tapped again to open
    // its own.
    EXPECT_FALSE(Control(SeatOf(room, 10), "RefereeArea").Visiable());
    Tap(Control(SeatOf(room, 6), "HeroFrame", "IconButton"));
    Picture("menu");
    Tap(Control(SeatOf(room, 6), "OperateArea", "ButtonKick"));
    Picture("kick");
    Press("WindowConfirmPanel", "OkButton");
    // Kicking needs the confirmation above and a round trip to the server; after that the seat's
    // name is empty.
    ASSERT_TRUE(Until([&] { return name(6).empty(); }));

    // The player can look around in the meantime.
    Press(bar, "MainButton");
    // Ann is still in the room here. Only the page has changed, and the bar's RoomButton leads
    // back.
    Await("LobbyMainNewPanel", "HeadButton");
    Picture("lobby");
    Press(bar, "RoomButton");
    Press(room, "StartButton");
    ASSERT_TRUE(Until([] { return State() == RoomStates::SelectHeroSelect; }));
    // Once heroes are being chosen, there is no team room to return to, so the bar must be gone.
    EXPECT_FALSE(Shown("LobbyRoomShrinkingPanel_Teaming"));
    ChooseHero();
    EXPECT_TRUE(Until([] { return State() == RoomStates::SelectHeroReady; }));
}

// The last seat's menu lies above the friends who can be invited.
TEST_F(RoomScreensThreadsTest, TheLastSeatsMenuIsntCovered) {
    using namespace DevServer;
    AwaitLobby();
    const std::string bar = "LobbyRoomShrinkingPanel_Teaming";
    // The connections are made and destroyed inside server.Do, since they work on the server's
    // world.
    std::vector<std::unique_ptr<Connection>> others;
    server.Do([&](World& world) {
        for (const char* const name : {"bob", "cleo", "dag", "edda"}) {
            world.accounts.Register(name, "secret1");
            others.push_back(std::make_unique<Connection>(world, Connection::Port::Lobby));
            // Setting the role by hand takes the place of a login. The name is written to the
            // database as well, so that the seats have one to show.
            others.back()->role = world.accounts.RoleOf(name);
            world.database.Do("UPDATE roles SET name = ?1 WHERE id = ?2", name, *others.back()->role);
        }
    });
    // The number of places matters as well as the type: MatchRank opens one panel for 2 places and
    // another for 5.
    const struct {
        RoomType type;
        int places;
        const char* panel;
    } rooms[] = {{RoomType::FireMatch5V5, 5, "LobbyArenaFireRoomPanel"},
                 {RoomType::MatchRank, 2, "LobbyArenaRankRoomPanel"},
                 {RoomType::MatchRank, 5, "LobbyArena5RankRoomPanel"},
                 {RoomType::Match5V5, 5, "LobbyArenaMatchRoomPanel"},
                 {RoomType::Custom5V5, 10, "LobbyArenaCustomRoomPanel"}};
    for (const auto& [type, places, panel] : rooms) {
        server.Do([&, type = type, places = places](World& world) {
            DevServer::Room room{.type = type, .master = world.accounts.RoleOf("ann")};
            room.maxPlayerNum = places;
            DevServer::Room& opened = *world.rooms.Find(world.rooms.Open(room));
            // Ann is the master, so the others start at seat 1, and others[seat - 1] sits on it.
            // With 2 places only bob enters; with 5 or 10 places, seats 1 to 4 take all four.
            for (int seat = 1; seat < std::min(places, 5); ++seat)
                world.rooms.Enter(opened, seat, *others[seat - 1]->role);
        });
        // Finds the rightmost visible button that has one of the names, as the panels name the
        // same button differently. Of two at the same x, the later one wins. The result is null
        // while the panel is hidden or has no such button, so it can be polled.
        const auto last = [&, panel = panel](std::set<std::string_view> names) {
            GameUI::UIButton* found = nullptr;
            if (Shown(panel))
                for (auto* const button : UIUniverseManager::Instance()
                                              .FindUI(panel)
                                              ->View()
                                              ->Owner()
                                              .GetAllBelow<GameUI::UIButton>())
                    if (names.contains(button->Name()) && button->Visiable() &&
                        (!found || MiddleOf(*button).x >= MiddleOf(*found).x))
                        found = button;
            return found;
        };
        ASSERT_TRUE(Until([&] { return last({"HeadBtn", "IconButton"}); })) << panel;
        // The wait above ends with the first head that appears. Give the others time, or the
        // rightmost one found might not be the last seat's.
        Wait(30);
        Tap(*last({"HeadBtn", "IconButton"}));
        Picture(std::string("menu_") + panel);
        auto* const kickButton = last({"KickOutBtn", "ButtonKick"});
        ASSERT_TRUE(kickButton) << panel;
        Tap(*kickButton);
        // This is the real check: the tap went to the middle of the kick button, so the question
        // appears only if nothing lies above it there.
        ASSERT_TRUE(Until([] { return Shown("WindowConfirmPanel"); }, 2)) << panel;
        // Hidden without an answer, so nobody is kicked and the room is still shared for the next
        // steps.
        GameUI::UIHelper::HidePanel("WindowConfirmPanel");
        Press(bar, "MainButton");
        ASSERT_TRUE(Until([&] { return Visible(bar, "RoomButton"); })) << panel;
        Press(bar, "CloseButton");   // the others are still there, so the player is asked
        ASSERT_TRUE(Until([] { return Shown("WindowConfirmPanel"); }, 2)) << panel;
        // Asking alone must not leave the room; only the confirmation does.
        EXPECT_TRUE(RoomMgr::Instance().CurRoom());
        Press("WindowConfirmPanel", "OkButton");
        ASSERT_TRUE(Until([] { return !RoomMgr::Instance().CurRoom(); })) << panel;
        // Ann's leaving doesn't send the others away. They have to be free before they can enter
        // the next round's room, and one without a team room is skipped.
        server.Do([&](World& world) {
            for (const auto& other : others)
                if (auto* const room = world.rooms.TeamRoomOf(*other->role))
                    world.rooms.Leave(*room, *other->role);
        });
        Wait(20);
    }
    // Emptied on the server's side, before the vector itself goes out of scope in the test.
    server.Do([&](World&) { others.clear(); });
}

// The bar that leads back to the room is on every page, below the windows that open there.
TEST_F(RoomScreensThreadsTest, LeavingAPartyInTheShopKeepsTheShopOpen) {
    constexpr const char* bar = "LobbyRoomShrinkingPanel_Teaming";
    constexpr const char* shop = "LobbyShopPanel";
    constexpr const char* rules = "LobbyRuleDesPanel";
    // A screen with a higher order lies above one with a lower order. The screen must be open, as
    // the result of FindUI is used unchecked.
    const auto order = [](const char* screen) {
        return UIUniverseManager::Instance().FindUI(screen)->Order();
    };
    AwaitLobby();
    Press("LobbyMainNewPanel", "5V5Button");
    Await("LobbyArenaMatchRoomPanel", "StartButton");
    Press(bar, "MainButton");
    Wait(10);
    GameUI::UIHelper::ShowPanel("LobbyBetGamePanel");   // its title is in the middle
    // The title's width is measured below, so its text must be there first.
    ASSERT_TRUE(Until([&] { return !Text("LobbyBetGamePanel", "GameSessionTitle").empty(); }));
    Wait(40);
    // A centred title reaches half its width to the right of the middle. If it is 300 wide, the
    // bar has to be anchored beyond 150 to leave it readable.
    EXPECT_GT(In(bar, "Bar")->Get<GameUI::UIComponent>()->rectTransform().AnchoredPosition().x,
              In("LobbyBetGamePanel", "GameSessionTitle")->Get<GameUI::UIText>()->preferredWidth() / 2);
    GameUI::UIHelper::ShowPanel("LobbyMainNewPanel");
    Press("LobbyMainNewPanel", "ShopButton");
    Await(shop);
    Wait(10);
    // The order checked here and below is the shop, then the bar, then the rules window on top.
    EXPECT_GT(order(bar), order(shop));
    GameUI::UIHelper::ShowPanel(rules, {ruleType = ERuleType::GoldStore});
    Wait(10);
    EXPECT_GT(order(rules), order(bar));
    GameUI::UIHelper::HidePanel(rules);
    // Ann is alone in this party, so the bar's button leaves without asking.
    Press(bar, "CloseButton");
    ASSERT_TRUE(Until([] { return State() == RoomStates::Invalid; }));
    Wait(10);
    // Leaving from the bar must not lead to another page.
    EXPECT_TRUE(Shown(shop));
    EXPECT_FALSE(Shown(bar));
}

// Finds opponents, and accepts.
TEST_F(RoomScreensThreadsTest, AMatchIsFoundAndConfirmed) {
    const std::string room = "LobbyArenaMatchRoomPanel", sure = "LobbyMatchSurePanel";
    AwaitLobby();
    Press("LobbyMainNewPanel", "5V5Button");
    Await(room, "StartButton");
    Picture("team");
    Press(room, "BackButton");
    // Both conditions are polled together, because the room may be gone before the lobby's page is
    // back.
    ASSERT_TRUE(Until([] { return State() == RoomStates::Invalid && Shown("LobbyMainNewPanel"); }));
    EXPECT_FALSE(Shown("LobbyRoomShrinkingPanel_Teaming"));
    // Opening the room a second time shows that leaving it has left nothing in the way.
    Press("LobbyMainNewPanel", "5V5Button");
    Press(room, "StartButton");
    Await(room, "CancelMatchBtn");
    EXPECT_FALSE(Visible(room, "StartButton"));
    Picture("matching");
    Press(room, "BtnShareRoomLink");
    // While a search runs, sharing is refused with a hint. The hint is compared with the text's
    // key, unlike the label below, which is compared with its translation.
    EXPECT_EQ(hint, "Match.Doing");
    Press(room, "CancelMatchBtn");
    // A cancelled search must not hinder the next one, so the match is found by the second search.
    Press(room, "StartButton");
    Await(sure, "AcceptButton");
    Wait(30);
    Picture("found");
    EXPECT_EQ(Text(sure, "AcceptTxt"), LocalText("LobbyMatchSureGoGame"));
    Press(sure, "AcceptButton");
    ASSERT_TRUE(Until([] { return State() == RoomStates::SelectHeroSelect; }));
    Picture("accepted");
    // The window has to close by itself when the choice of heroes begins.
    EXPECT_TRUE(Until([] { return !Shown("LobbyMatchSurePanel"); }));
}

// Lets two matches go by without accepting, then cuts the connection. The second round shows that
// the first miss doesn't block another search, and the reconnection that the server doesn't lead
// Ann back into a lost match.
TEST_F(RoomScreensThreadsTest, MissingARankedMatchAllowsAnotherSearch) {
    const std::string ranked = "LobbyArenaRankInfoPanel";
    AwaitLobby();
    Press("LobbyMainNewPanel", "RankButton");
    ASSERT_TRUE(Until([&] {
        // The new season's window can open above the page at some point while it loads, so closing
        // it is tried at each poll.
        TryPress("LobbyNewSeasonPanel", "CloseBtn");
        return Visible(ranked, "SingleMatchButton");
    }));
    for (const char* const time : {"first", "second"}) {
        Press(ranked, "SingleMatchButton");
        ASSERT_TRUE(Until([&] { return Visible("LobbyMatchSurePanel", "AcceptButton"); })) << time;
        // Nobody accepts, so this waits until the window closes by itself.
        ASSERT_TRUE(Until([] { return !Shown("LobbyMatchSurePanel"); })) << time;
        Wait(30);
        Picture(std::string("missed_") + time);
        // A missed match may end on the lobby's main page or on the ranked page. Go back to the
        // ranked page only in the first case.
        if (Visible("LobbyMainNewPanel", "RankButton")) Press("LobbyMainNewPanel", "RankButton");
        ASSERT_TRUE(Until([&] { return Visible(ranked, "SingleMatchButton"); })) << time;
    }
    // Nothing is left of the search: after a lost connection, she is still on this page.
    server.Do(CutConnections);
    // Wait for the loss to be noticed; otherwise the checks below could still run on the old
    // connection.
    ASSERT_TRUE(Until([] { return !NetManager::Instance().GetRemote(RemoteType::LOBBY)->Ready(); }));
    AwaitAnswers();
    Wait(10);
    EXPECT_TRUE(Shown(ranked.c_str()));
    // A room for two can still be opened, so the client and the server agree that Ann is free.
    Press(ranked, "DoubleMatchButton");
    Await("LobbyArenaRankRoomPanel", "StartButton");
    Picture("as_two");
}

// Ann and Bob are friends and invite each other into their rooms.
TEST_F(RoomScreensThreadsTest, FriendsInviteOneAnother) {
    using namespace DevServer;
    const std::string room = "LobbyArenaCustomRoomPanel", invite = "LobbyInviteFriendPanel";
    BobComes();
    BefriendBob();
    AwaitLobby();
    Press("LobbyMainNewPanel", "zidingyiButton");
    Press("LobbyArenaCreatePanel", "CreateButton");
    Picture("invite");
    Press(invite, "InviteButton");
    // Bob has no screen. What reaches him is checked in the text of the messages sent to him.
    ASSERT_TRUE(BobHears(R"("invitationName":"Ann")"));
    server.Do([&](World& world) {
        DevServer::Room& annsRoom = *world.rooms.TeamRoomOf(world.accounts.RoleOf("ann"));
        // Bob enters directly on the server, in place of a client that would answer the
        // invitation.
        world.rooms.Enter(annsRoom, annsRoom.FreeSeat(), *bob->role);
    });
    // The client has to know both players before their seats can be acted on.
    ASSERT_TRUE(Until([&] { return RoomMgr::Instance().CurRoom()->RoomInfo->SummonersUid().size() == 2; }));
    const std::string bobUid = std::to_string(*bob->role);
    for (const std::string& uid :
         {bobUid, SummonerMgr::Instance().PlayerUid})   // without awaiting the answer
        GameUI::SeatActions::AllowInvite(uid);
    // Bob's request was the first of two, so his permission must survive a second request that was
    // sent before the answer came.
    EXPECT_TRUE(
        Until([&] { return SummonerMgr::Instance().GetSummoner(bobUid)->SummonerInfo->InvitePermission; }));
    server.Do([&](World& world) {
        // The message holds only Bob's uid, so the name in front of the text has to come from what
        // Ann's client knows of him.
        GameMsg::PushRoomChat push;
        push.RoomId = world.rooms.TeamRoomOf(*bob->role)->id;
        push.Uid = std::to_string(*bob->role);
        push.Content = "shit!";
        Push(world, world.accounts.RoleOf("ann"), push);
    });
    // The bad word's four letters become four stars, while the exclamation mark stays.
    ASSERT_TRUE(Until([&] { return Text("LobbyMiniRoomChatPanel", "ChatContent") == "Bob: ****!"; }))
        << Text("LobbyMiniRoomChatPanel", "ChatContent");
    Press("LobbyMiniRoomChatPanel", "ButtonSpeedy");
    Picture("phrases");
    Press("LobbyRoomSpeedyChatPanel", "SendBtn");
    // Which phrase was sent doesn't matter, only that a message with content has reached Bob.
    EXPECT_TRUE(BobHears(R"("content":")"));
    Press(room, "BtnShareRoomLink");
    Picture("share");
    EXPECT_FALSE(Visible("LobbyShareRoomPanel", "BtnOut"));   // there are no web pages
    Press("LobbyShareRoomPanel", "BtnClose");
    // With an address for web pages, the same window offers the button that was hidden before.
    SettingMgr::Instance().ServerSetting().WebServer = "http://pages.example/";
    Press(room, "BtnShareRoomLink");
    Picture("share by link");
    Press("LobbyShareRoomPanel", "BtnOut");
    EXPECT_EQ(hint, "Room.ShareRoomOutLink");

    LeaveOthers(room);
    ASSERT_TRUE(Until([] { return State() == RoomStates::Invalid; }));
    server.Do([&](World& world) {
        // Bob leaves Ann's room first, so that TeamRoomOf finds his new room for the invitation
        // below.
        world.rooms.Leave(*world.rooms.TeamRoomOf(*bob->role), *bob->role);
        world.rooms.Open({.type = RoomType::Match5V5, .master = *bob->role});
        GameMsg::PushRoomInviteGame push;
        push.RoomId = world.rooms.TeamRoomOf(*bob->role)->id;
        push.Invitation = std::to_string(*bob->role);
        push.InvitationName = "Bob";
        push.Password = push.Roomsid = "";
        push.Type = int(RoomType::Match5V5);
        Push(world, world.accounts.RoleOf("ann"), push);
    });
    Picture("invited");
    Press("UserCheckPanel", "OkButton");
    Await("LobbyArenaMatchRoomPanel");
    // Ann has joined Bob's room as a guest, so the role of master from her own room must be gone.
    EXPECT_FALSE(SummonerMgr::Instance().Player()->IsMaster());
    // Bob's connection belongs to the server's side, so it is released there.
    server.Do([&](World&) { bob = nullptr; });
}

// Ann catches Bob, who comes and gets ready. Then he catches her.
TEST_F(RoomScreensThreadsTest, PlayersCatchEachOtherAsTeammates) {
    using namespace DevServer;
    namespace Id = GameMsg::ELobbyMsgProto;
    const std::string match = "LobbyArenaMatchRoomPanel", ball = "LobbyRefloatMatePanel",
                      two = "LobbyDetachedRoomPanel";
    BobComes();
    const std::string bobUid = std::to_string(*bob->role);
    // Reads the room's id and password on the server and sends the request only after server.Do
    // has returned. The result is the server's answer to Bob.
    const auto comeToAnn = [&] {   // as Ann's invitation says
        std::string request;
        server.Do([&](World& world) {
            const DevServer::Room& room = *world.rooms.TeamRoomOf(world.accounts.RoleOf("ann"));
            // Doubled braces give a single one: a room with the id 7 begins as {"roomId":"7".
            request = Format(R"({{"roomId":"{0}","roomsid":"","password":"{1}","catchUid":"{2}"}})", room.id,
                             room.password, room.master);
        });
        return BobSays(Id::EnterCaughtRole, request);
    };
    AwaitLobby();
    const std::string annUid = SummonerMgr::Instance().PlayerUid;
    Press("LobbyMainNewPanel", "5V5Button");
    Press(match, "RefloatBtn");
    Await(ball, "Ball");
    Picture("ball");
    Picture("caught");
    Press(ball, "InviteBtn");
    Await(match, "WaitInviteeArea");
    Wait(10);
    Picture("asked");
    Raise(RefloatMateEventDefine::RefuseInviteCallBack, std::string("1"));   // a friend refuses
    // The refusal came from someone else than the player Ann has caught, so she must still be
    // waiting.
    EXPECT_TRUE(Visible(match, "WaitInviteeArea"));
    EXPECT_EQ(comeToAnn(), R"({"code":0})");
    // With Bob's arrival, the room for five gives way to the screen for two. His signature is
    // awaited too, as it may be filled in later than the button.
    ASSERT_TRUE(Until([&] { return Visible(two, "StartButton") && Visible(two, "SignatureText"); }));
    Wait(20);
    Picture("two");
    // Both places are taken, so there is nobody left to catch.
    EXPECT_FALSE(Visible(two, "RefloatBtn"));
    // After a battle, its scoreboard can be opened there.
    const auto battle = make<BattleRecordsData>();
    battle->recordId = "last";
    battle->records.emplace_back().uid = annUid;
    LobbyPersonalRecordsMgr::Instance().LastBattle = battle;
    // The battle and the room's origin are both set before the event is raised, because the view
    // is refreshed from them.
    RoomMgr::Instance().CurRoom()->fromType = FromType::Battle;
    Raise(RefloatMateEventDefine::RefreshDetachRoomView);
    Press(two, "BattleDetailBtn");
    Await("BattleDetailsPanel", "DetachedBtn");
    EXPECT_EQ(BaseDetailsDataMgr::Instance().detailsModel->recordId, "last");
    Picture("two_scoreboard");
    Press("BattleDetailsPanel", "DetachedBtn");
    Press(two, "StartButton");
    // Ann can't start while Bob isn't ready, and the hint tells her so.
    ASSERT_TRUE(Until([&] { return hint == "Msg_ParnerNotPrepare"; })) << hint;
    EXPECT_EQ(BobSays(Id::LadderTeamReady, R"({"readystate":true})"), R"({"code":0})");
    // Wait until Ann's client knows that Bob is ready, so that the next press isn't met by the
    // same refusal.
    ASSERT_TRUE(
        Until([&] { return RoomMgr::Instance().CurRoom()->RoomInfo->GetSeatInfoReadyState(bobUid); }));
    Press(two, "StartButton");
    Picture("matching");
    Press(two, "CancelMatchBtn");
    Await(two, "StartButton");
    LeaveOthers(two);
    ASSERT_TRUE(Until([] { return State() == RoomStates::Invalid; }));

    server.Do([&](World& world) {
        world.rooms.Leave(*world.rooms.TeamRoomOf(*bob->role), *bob->role);
        world.rooms.Open({.type = RoomType::Match5V5, .master = *bob->role});
    });
    // Bob catches Ann, and the card about him must fill up. It is used twice: Ann refuses the
    // first time and agrees the second, so a refusal must not keep Bob from asking again.
    const auto catchAnn = [&] {
        EXPECT_EQ(BobSays(Id::InviteCaughtRole,
                          Format(R"({{"roomId":"","targetId":"{0}","password":""}})", annUid)),
                  R"({"code":0})");
        return Until([&] {
            return Text("LobbyBeRefloatPanel", "IgnoreText").find('9') != std::string::npos &&
                   Visible("LobbyBeRefloatPanel", "SignatureText");
        });
    };
    ASSERT_TRUE(catchAnn());
    Picture("invited");
    Press("LobbyBeRefloatPanel", "IgnoreBtn");
    EXPECT_TRUE(BobHears(Format(R"({{"roleId":"{0}"}})", annUid)));   // the refusal
    // A player whom Ann refused may sit with her after a battle: the card must still be filled.
    bool isRefreshed = false;
    // The listener refers to isRefreshed, which is declared first and so outlives it.
    const TestListener onRefresh = [&] { isRefreshed = true; };
    // Listening starts before the request, so that the refresh can't be missed.
    UIEventManager::Instance().AddEventListener(RefloatMateEventDefine::RefreshDetachRoomView, onRefresh);
    Raise(RefloatMateEventDefine::RequestCaughtDoc, bobUid);
    EXPECT_TRUE(Until([&] { return isRefreshed; }));
    // The list of rooms stays open below the room for two.
    GameUI::UIHelper::ShowPanel("LobbyArenaRoomListPanel");
    ASSERT_TRUE(catchAnn());
    Press("LobbyBeRefloatPanel", "AgreeBtn");
    // Ann is the guest this time, so she has a button to get ready instead of one to start.
    // Pressed once, it offers to take that back.
    Press(two, "ReadyBtn");
    EXPECT_TRUE(Until([&] { return Text(two, "ReadyBtnText") == LocalText("Msg_CancelPrepare"); }));
    Picture("ready");
    // Bob has no screen to press on, so the server starts the search for his room.
    server.Do([&](World& world) { world.rooms.Match(*world.rooms.TeamRoomOf(*bob->role)); });
    Await(two, "CancelMatchBtn");
    EXPECT_FALSE(Visible(two, "ReadyBtn"));
    server.Do([&](World& world) { world.rooms.CancelMatch(*world.rooms.TeamRoomOf(*bob->role)); });
    // A cancelled search must give Ann her ready button back.
    EXPECT_TRUE(Until([&] { return Visible(two, "ReadyBtn"); }));
    server.Do([&](World& world) { world.rooms.Match(*world.rooms.TeamRoomOf(*bob->role)); });
    Press("LobbyMatchSurePanel", "AcceptButton");
    // Her seat may be missing while rooms change, so null counts as not accepted yet.
    const auto annHasAccepted = [] {
        const SeatInfo* const seat = RoomMgr::Instance().MySeatInfo();
        return seat && seat->Confirm;
    };
    ASSERT_TRUE(Until(annHasAccepted));
    server.Do([&](World& world) {   // Bob doesn't
        // Bob is in two rooms now, and the latest is the match's. He leaves only that one, so the
        // room for two remains.
        const auto match = world.rooms.RoomsOf(*bob->role).back()->id;
        world.rooms.Leave(*world.rooms.Find(match), *bob->role);
    });
    // The match has failed, and Ann must be back in the room for two.
    EXPECT_TRUE(Until([&] { return Visible(two, "ReadyBtn"); }));
    LeaveOthers(two);
    ASSERT_TRUE(Until([] { return State() == RoomStates::Invalid; }));

    server.Do([&](World&) { bob = nullptr; });   // only computer players are left
    Press("LobbyMainNewPanel", "5V5Button");
    Press(match, "RefloatBtn");
    Picture("computers");
    Press(ball, "InviteBtn");
    // A computer player needs no step from the test to join, unlike Bob.
    Await(two, "StartButton");
    EXPECT_TRUE(RefloatTeammatesMgr::IsAI());
    // Both players' messages need a portrait.
    for (const std::string& uid : RoomMgr::Instance().CurRoom()->RoomInfo->SummonersUid())
        EXPECT_NE(SummonerMgr::Instance().GetSummoner(uid)->SummonerInfo->LookFace, 0) << uid;
    Picture("computer");
}
}   // namespace
