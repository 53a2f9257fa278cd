/*
 * Plays through letters, friend requests and the level announcement with a client that is logged
 * in as Ann and a development server. The tests press controls on the panels and compare what is
 * shown with the client's stored data. They prepare the other side inside server.Do, where Bob's
 * requests are also sent. Answers take time to reach the client, so a check usually waits with
 * Until or Await first, and a check that nothing happens needs a wait before it.
 */
#include "core/panels/windows/window.h"
#include "devserver/connection.h"
#include "devserver/mail.h"
#include "lobby/friends/summoner_friend_mgr.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/goods_look.h"
#include "lobby/mail/email_data_mgr.h"
#include "lobby/mail/events.h"
#include "lobby/road_test.h"
#include "protocol/messages/friend_requests.h"

namespace {
namespace Id = GameMsg::ELobbyMsgProto;
const std::string boxes = "LobbyEmailPanelTab", box = "LobbyEmailPanel", letter = "MessageSystemEmailPanel";

class MailRoadThreadsTest : public RoadTest {
protected:
    MailRoadThreadsTest() {
        // Keeps the latest hint for comparison. The reader is shared and holds a pointer to this
        // test, so the destructor has to remove it.
        GameUI::Window::reader = [this](const std::string& text) { hint = text; };
    }

    ~MailRoadThreadsTest() override { GameUI::Window::reader = nullptr; }

    // Bob comes in on the first call and stays for later ones. The content goes into the JSON text
    // as it is, so it must not contain quotes or backslashes.
    void BobAsks(const std::string& content) {
        if (!bob) BobComes();
        server.Do([&](DevServer::World& world) {
            bob->Answer(Id::FriendRequestMakeFriend, R"({"targetId":")" +
                                                         std::to_string(world.accounts.RoleOf("ann")) +
                                                         R"(","content":")" + content + R"("})");
        });
    }

    static const auto& Asking() { return SummonerFriendMgr::Instance().MFriendMsnList; }
    int Gold() const { return UserInfoManager::Instance().Money.Value(); }

    std::string hint;
};

TEST_F(MailRoadThreadsTest, ANewPlayerClaimsTheGiftInALetterOnce) {
    AwaitLobby();
    const int gold = Gold();
    Await("LobbyMainMoneyPanel", "newEmailHint");
    Press("LobbyMainMoneyPanel", "btnEmail");
    Await(box, "Grid");
    EXPECT_TRUE(Until([&] { return Text(box, "EmailSum") == "1/100"; }));
    EXPECT_TRUE(Visible(boxes, "SystemRedImage"));
    Picture("box");
    // The letter still has its gift, so the button gives a hint instead of deleting it. The next
    // step opens the same letter.
    Press(box, "ButtonDelEmail");
    EXPECT_EQ(hint, "Email.DelHint");
    PressRow(box, "Grid", 0);
    Picture("letter");
    Press(letter, "GetItemButton");
    CloseRewards();
    EXPECT_EQ(Gold(), gold + 1000);
    // The red point goes out only when the update of the letter has arrived, which may be after
    // the reward is shown.
    ASSERT_TRUE(Until([&] { return !Visible(boxes, "SystemRedImage"); }));
    EXPECT_FALSE(Visible(box, "ButtonGetItem"));

    // The same letter, now without a gift, offers to be deleted instead.
    PressRow(box, "Grid", 0);
    Await(letter, "DelButton");
    EXPECT_FALSE(Visible(letter, "GetItemButton"));
    Press(letter, "DelButton");
    Await(box, "NotEmail");
    Picture("empty");

    // Takes the attachments of two letters at once: each has a window, and both letters are deleted.
    const auto sendTwo = [&] {
        server.Do([](DevServer::World& world) {
            // The letters hold 1 and 2 gold, so each call of sendTwo is worth 3.
            for (const int count : {1, 2})
                SendMail(world, world.accounts.RoleOf("ann"),
                         {.title = "For you", .goods = {{DevServer::GoodsKind::Gold, 0, count}}});
        });
    };
    sendTwo();
    ASSERT_TRUE(Until([&] { return Text(box, "EmailSum") == "2/100"; }));
    Press(box, "ButtonGetItem");
    Press("WindowGetItemPanel", "BtnOk");   // the second window opens at once
    CloseRewards();
    Await(box, "NotEmail");
    // 1000 from the first letter and 1 + 2 from these two.
    EXPECT_EQ(Gold(), gold + 1003);

    // Two requests at the same time: both succeed.
    sendTwo();
    ASSERT_TRUE(Until([&] { return Text(box, "EmailSum") == "2/100"; }));
    // A copy, because the box may change while the answers come in. Its Refs still point to the
    // stored letters, so the check below sees their attachments disappear.
    const std::vector<Ref<EmailData>> letters = EmailDataMgr::Instance().GetEmailList();
    for (const Ref<EmailData>& one : letters) Raise(LobbyEvent::LOBBY_EMAIL_FETCH_REQUEST, one);
    CloseRewards();
    for (const Ref<EmailData>& one : letters) EXPECT_FALSE(one->HasAttachments());
    // Another 1 + 2 on top of 1003. A lost request would leave less, and one granted twice would
    // give more.
    EXPECT_EQ(Gold(), gold + 1006);
}

TEST_F(MailRoadThreadsTest, ALetterShowsAndGivesAHeroASkinAndAPet) {
    constexpr int hero = 1016, skin = 101601, pet = 2;
    AwaitLobby();
    server.Do([](DevServer::World& world) {
        using Kind = DevServer::GoodsKind;
        SendMail(world, world.accounts.RoleOf("ann"),
                 {.title = "For you", .goods = {{Kind::Hero, hero}, {Kind::Skin, skin}, {Kind::Pet, pet}}});
    });
    Press("LobbyMainMoneyPanel", "btnEmail");
    // The gift letter for new players is the other one.
    ASSERT_TRUE(Until([&] { return Text(box, "EmailSum") == "2/100"; }));
    PressRow(box, "Grid", 0);   // the latest
    // The slots 0, 1 and 2 follow the order of the goods in the letter.
    int slot = 0;
    for (const auto& [kind, id] :
         {std::pair(ShopItemType::Hero, hero), {ShopItemType::Skin, skin}, {ShopItemType::Pet, pet}})
        EXPECT_EQ(Text(letter, Format("ItemIcon_{0}NameText", slot++)), LookOf(kind, id)->name);
    Picture("heroes");
    Press(letter, "GetItemButton");
    Await("WindowGetItemPanel", "ImgIcon");
    Picture("heroes_taken");
    CloseRewards();
    const SummonerUserHero* const owned = SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(hero);
    EXPECT_TRUE(owned && owned->IsOwnThisSkinForever(skin));
}

// The player has to log in again while a request is open. Other questions still appear then.
TEST_F(MailRoadThreadsTest, RequestsCloseWhenThePlayerLogsOut) {
    AwaitLobby();
    BobAsks("Hello");
    Await("UserCheckPanel", "CancelButton");
    Wait(40);                                          // it ignores keys until then
    engine.Input().PostKey({.key = "escape"}, true);   // doesn't answer
    engine.Input().PostKey({.key = "escape"}, false);
    ASSERT_TRUE(Until([] { return !Shown("UserCheckPanel"); }));
    // Closing the question with the key leaves the request in the list, unlike an answer.
    EXPECT_EQ(Asking().size(), 1u);
    server.Do([](DevServer::World& world) { world.invitations = {}; });   // some time later
    BobAsks("Hello?");
    Await("UserCheckPanel", "CancelButton");
    UserEnterMgr::BackReLogin();
    ASSERT_TRUE(Until([] { return !Shown("UserCheckPanel"); }));
    // Logging out must close only the request. A window that is opened afterwards still has to
    // appear.
    GameUI::Window::Confirm("Do you want to leave?", {.fromLanguage = false});
    EXPECT_TRUE(Until([&] { return Visible("WindowConfirmPanel", "OkButton"); }));
}

// Ann has asked Bob, too, and Bob accepts first.
TEST_F(MailRoadThreadsTest, AFriendRequestClosesOnceBothAreFriends) {
    AwaitLobby();
    BobAsks("Hello");
    Await("UserCheckPanel", "CancelButton");
    // The repeated request must not leave a second entry behind, or the list wouldn't be empty at
    // the end.
    SummonerFriendMgr::Instance().KeepRequest({std::to_string(*bob->role), "Bob", "Hello"});   // sent again
    server.Do([&](DevServer::World& world) {
        const auto ann = world.accounts.RoleOf("ann");
        // Ann's own request is written straight into the database: Bob is the one asked, and Ann
        // is the asker.
        world.database.Do("INSERT INTO friendRequests (role, asker, content) VALUES (?, ?, '')", *bob->role,
                          ann);
        // Format turns the doubled braces into single ones, so for role 12 the text is
        // {"targetId":"12"}.
        bob->Answer(Id::FriendAcceptMakeFriend, Format(R"({{"targetId":"{0}"}})", ann));
    });
    EXPECT_TRUE(Until([] { return !Shown("UserCheckPanel"); }));
    EXPECT_TRUE(Asking().empty());
}

TEST_F(MailRoadThreadsTest, FriendRequestsWaitDuringAMatch) {
    AwaitLobby();
    BobAsks("<size=90>Hello</size>");
    Await("UserCheckPanel", "CancelButton");
    Wait(10);
    Picture("asked");
    EXPECT_EQ(Text("UserCheckPanel", "Content"), "<size=90>Hello</size>");
    // Without rich text, the tags in another player's message are shown as typed and can't change
    // the size of the text.
    EXPECT_FALSE(In("UserCheckPanel", "Content")->Get<GameUI::UIText>()->supportRichText());
    server.Do([](DevServer::World& world) { world.invitations = {}; });
    BobAsks("<size=90>Hello</size>");   // sent again, as after a short time offline
    AwaitAnswers();
    // A single press must be enough, although the request came twice.
    Press("UserCheckPanel", "CancelButton");
    ASSERT_TRUE(Until([] { return !Shown("UserCheckPanel"); }));

    Press("LobbyMainNewPanel", "5V5Button");
    Press("LobbyArenaMatchRoomPanel", "StartButton");
    BobAsks("Please");
    // The request may show while Ann waits for a match. It has to give way once the match is
    // found.
    Await("UserCheckPanel");
    Await("LobbyMatchSurePanel", "AcceptButton");
    EXPECT_FALSE(Shown("UserCheckPanel"));   // it would cover the match
    // The request is only hidden. It stays in the list without an answer.
    EXPECT_EQ(Asking().size(), 1u);
    BobAsks("Please, please");
    AwaitAnswers();
    // Gives a panel that opens by mistake the time to appear, as the check would otherwise pass
    // too early.
    Wait(10);
    EXPECT_FALSE(Shown("UserCheckPanel"));
}

// Friends who play several matches in a row see the main screen only behind the question about the next one.
TEST_F(MailRoadThreadsTest, ANewLevelIsAnnouncedAfterTheMatch) {
    const std::string room = "LobbyArenaMatchRoomPanel";
    server.Do([](DevServer::World& world) {
        // Ann is registered before the client reaches the lobby, so that her role exists and
        // already has level 20 when the client loads it.
        world.accounts.Register("ann", "secret1");
        world.database.Do("UPDATE roles SET level = 20 WHERE id = ?", world.accounts.RoleOf("ann"));
    });
    AwaitLobby();
    Press("LobbyMainNewPanel", "5V5Button");
    Await(room, "StartButton");
    server.Do([](DevServer::World& world) {
        // The experience arrives while Ann is in the room, so the new level is known before the
        // search for a match starts.
        Give(world, world.accounts.RoleOf("ann"), {DevServer::GoodsKind::Exp, 0, 7000});
    });
    AwaitAnswers();
    Press(room, "StartButton");
    Await("LobbyMatchSurePanel", "AcceptButton");
    // Long enough for the announcement to show up if it weren't held back.
    Wait(200);
    EXPECT_FALSE(Shown("LobbyUserUpgradePanel")) << "nobody would see it behind the question";
    Press(room, "BackButton");   // once the time to accept is up
    EXPECT_TRUE(Until([] { return Shown("LobbyUserUpgradePanel"); }));
}
}   // namespace
