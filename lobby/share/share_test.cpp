/*
 * Tests invitation codes and shared pictures, mostly by playing through the real lobby panels
 * against a development server that runs inside the test. The first test checks the text format
 * alone; the others press controls, wait until a panel or text appears, and take pictures on the
 * way. Where a second player is needed, or a request that the panels wouldn't send, the test talks
 * to the server through a connection of its own inside server.Do. The fixture diverts hints, the
 * browser and the pictures folder, so that the tests can see what the player would get.
 */
#include "base/files.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "devserver/connection.h"
#include "engine/video/fake_camera.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/records/battle_end.h"
#include "lobby/records/personal_records.h"
#include "lobby/road_test.h"
#include "lobby/share/events.h"
#include "lobby/share/friend_invites.h"
#include "lobby/share/qr_helper.h"
#include "lobby/share/share_data.h"
#include "platform/sdk/standalone_sdk.h"
#include "protocol/json.h"
#include "protocol/messages/honors.h"
#include "protocol/messages/invite_codes.h"
#include "protocol/messages/tasks.h"

namespace {
namespace Id = GameMsg::ELobbyMsgProto;

// Each pair holds a scanned text and what Read makes of it. The uid ends at the first plus sign
// and the code at the first asterisk after it, so the name "Ki*te+1" keeps its own signs. Without
// an asterisk only the uid is kept, and without a uid, or without a plus sign as in the web
// address, nothing is read.
TEST(Invitations, AreParsedFromScannedCodes) {
    for (const auto& [text, expected] : std::initializer_list<std::pair<std::string, std::string>>{
             {FriendInviteHelp::Write("1001", "K7aB", "Mira"), "1001|K7aB|Mira"},
             {"1001+K7*Ki*te+1", "1001|K7|Ki*te+1"},
             {"1001+K7", "1001||"},
             {"+K7*Mira", "none"},
             {"https://example.org/?a=b", "none"},
             {"", "none"}}) {
        const auto read = FriendInviteHelp::Read(text);
        // The word "none" stands for a text that wasn't read, so that one comparison covers both
        // outcomes.
        EXPECT_EQ(read ? read->uid + '|' + read->code + '|' + read->name : "none", expected) << text;
    }
}

// Hints, opened addresses and saved pictures end up in places that the tests can read.
class ShareRoadThreadsTest : public RoadTest {
protected:
    ShareRoadThreadsTest() {
        // This function holds a pointer to the fixture, so the destructor has to remove it before
        // the fixture is gone.
        GameUI::Window::reader = [this](const std::string& text) { hint = text; };
        // Saved pictures go to the test's own folder instead of the user's; the 1 replaces a value
        // that is already set.
        setenv("XDG_PICTURES_DIR", (folder / "pictures").c_str(), 1);
        AnySDK::Browser = [](const std::string& url) { opened = url; };
        AnySDK::Instance().Features().ShareSDK = std::make_unique<StandaloneShareSDK>();
    }

    ~ShareRoadThreadsTest() override {
        GameUI::Window::reader = nullptr;
        unsetenv("XDG_PICTURES_DIR");
    }

    std::string hint;
    // Static, so that the browser function captures nothing and stays valid after the fixture that
    // set it is destroyed.
    static inline std::string opened;
};

// On a desktop, the picture is saved with the player's other pictures.
TEST_F(ShareRoadThreadsTest, SharingAPictureSavesItToAFile) {
    // Goes from the friend panel to the player's own code and from there to the share dialog, then
    // checks the file that sharing leaves behind.
    const std::string circle = "LobbyMainFriendPanel", own = "LobbyFriendToInvitePanel",
                      share = "LobbySharePanel";
    AwaitLobby();
    Press("LobbyMainMoneyPanel", "Friend");
    Press(circle, "InviteTab");
    Picture("invites");
    Press("LobbyFriendInviteTabPanel", "To");
    Await(own, "ImgInviteCode");
    Picture("own_code");
    Press(own, "BtShare");
    Await(share, "ShareBtn");
    Wait(10);
    Picture("share");
    // Lives from before the button is pressed until the success hint has come, because the shared
    // picture is drawn between the two.
    std::optional<PictureScreen> screen;   // the shared picture must really be drawn
    screen.emplace(device.ScreenSize());
    Press(share, "ShareBtn");
    ASSERT_TRUE(Until([&] { return hint == "Share.Result.Success"; }));
    screen.reset();
    ASSERT_TRUE(opened.starts_with("file://" + (folder / "pictures"))) << opened;
    const auto file = ReadFile(opened.substr(7));
    ASSERT_TRUE(file);
    const auto picture = DecodeImage({reinterpret_cast<const std::uint8_t*>(file->data()), file->size()});
    ASSERT_TRUE(picture);
    // The shared picture is as wide as the whole screen, not just as wide as the dialog.
    EXPECT_EQ(picture->width, int(Size().x));
    // With SHOW set to a folder, a copy is kept there for looking at.
    if (const char* const to = std::getenv("SHOW")) WriteFile(std::string(to) + "/shared.jpg", *file);
    EXPECT_FALSE(Shown("LoadingPanel"));
}

// Ann scans Bob's code and then types it, and Cleo enters Ann's: Ann gets the reward for that only once.
TEST_F(ShareRoadThreadsTest, InvitingPlayersIsRewardedOnce) {
    // Ann plays through the panels, while Bob and Cleo exist only as connections to the server.
    const std::string pages = "LobbyFriendInviteTabPanel", rewards = "LobbyFriendInviteRwardPanel";
    AwaitLobby();
    // The share data comes from the server; it has to be there before Ann's own code is read from
    // it further down.
    ASSERT_TRUE(Until([] { return FriendInviteMgr::Instance().share; }));
    Press("LobbyMainMoneyPanel", "Friend");
    Press("LobbyMainFriendPanel", "InviteTab");
    Await("LobbyFriendHasInvitePanel", "PanelSearchTip");
    // Declared out here because two separate server.Do blocks use them: the first creates them,
    // the second lets Cleo answer and then destroys both.
    std::unique_ptr<DevServer::Connection> bob, cleo;
    std::string bobCode;
    server.Do([&](DevServer::World& world) {
        for (const auto& [player, account, name] :
             {std::tuple(&bob, "bob", "Bob"), std::tuple(&cleo, "cleo", "Cleo")}) {
            world.accounts.Register(account, "secret1");
            *player = std::make_unique<DevServer::Connection>(world, DevServer::Connection::Port::Lobby);
            (*player)->role = world.accounts.RoleOf(account);
            // The panels show names, so each new role gets a readable one.
            world.database.Do("UPDATE roles SET name = ? WHERE id = ?", name, *(*player)->role);
        }
        // Bob asks for his code as a client would, with a message id and a JSON body; the answer
        // is JSON text as well.
        const GameMsg::JsonBody answer(bob->Answer(Id::UserGetInviteCode, "{}"));
        bobCode = answer["inviteCode"].GetString();
    });
    // The same text that a shared invitation carries, drawn as a QR code for the fake camera to
    // show.
    const Ref<Texture> picture =
        QRHelper::Encode(FriendInviteHelp::Write("1", bobCode, "Bob"), 640, 480, {.bord = 20});
    // Puts the fake camera in place and keeps the real function, to be put back below. The
    // replacement refers to the local picture, so it must not outlive this test.
    const auto open = std::exchange(DeviceCamera::Open,
                                    [&](int, int, int) { return std::make_unique<FakeCamera>(picture); });
    Press("LobbyFriendHasInvitePanel", "BtnScanCode");
    // An expectation rather than an assertion: a failed assertion would leave the test here, and
    // the fake camera would stay in place for later tests.
    EXPECT_TRUE(Until([] { return Shown("WindowFriendInviteCodePanel"); }));
    DeviceCamera::Open = open;
    // The scanned code is only recognised, not accepted, so that the same invitation can then be
    // entered by typing.
    Press("WindowFriendInviteCodePanel", "CancelButton");
    // Typing the code opens this same window again, so the first one must be gone before its
    // button is pressed below.
    ASSERT_TRUE(Until([] { return !Shown("WindowFriendInviteCodePanel"); }));
    Type("LobbyFriendHasInvitePanel", "InputMessage", bobCode);
    Press("LobbyFriendHasInvitePanel", "BtnOK");
    Picture("invitor");
    Press("WindowFriendInviteCodePanel", "OkButton");
    // Once the invitation is accepted, there is nothing more to enter and the input field goes
    // away.
    ASSERT_TRUE(Until([&] { return !Visible("LobbyFriendHasInvitePanel", "InputMessage"); }));
    Picture("invited_by");
    const std::string code = FriendInviteMgr::Instance().share->inviteCode;
    // Cleo enters Ann's code directly at the server, naming Ann by her role id; code 0 means that
    // it was accepted.
    server.Do([&](DevServer::World& world) {
        EXPECT_EQ(cleo->Answer(Id::UserReportInviteUidAndCode,
                               R"({"roleId":")" + std::to_string(world.accounts.RoleOf("ann")) +
                                   R"(","inviteCode":")" + code + R"("})"),
                  R"({"code":0})");
        bob.reset();
        cleo.reset();
    });
    // Ann's panel has to learn of Cleo without any press: the tip that was there at the start
    // disappears.
    ASSERT_TRUE(Until([&] { return !Visible("LobbyFriendHasInvitePanel", "PanelSearchTip"); }));
    Picture("invited");
    Press(pages, "Reward");
    // With one player invited, the first goal reads "(1/1)" and its reward can be taken.
    ASSERT_TRUE(
        Until([&] { return Visible(rewards, "BtnGet") && Text(rewards, "TxtName").ends_with("(1/1)"); }));
    Picture("rewards");
    Press(rewards, "BtnGet");
    CloseRewards();
    // After the reward is taken the next goal follows, and the same single invitation now counts
    // as 1 of 3.
    ASSERT_TRUE(Until([&] { return Text(rewards, "TxtName").ends_with("(1/3)"); }));
    // Asks for the first task's reward again, past the panel, on a new connection with Ann's role.
    // The server itself must refuse, whatever the panel offers.
    server.Do([&](DevServer::World& world) {
        DevServer::Connection again(world, DevServer::Connection::Port::Lobby);
        again.role = world.accounts.RoleOf("ann");
        EXPECT_EQ(again.Answer(Id::TaskRewardInviteRewardTask, R"({"taskId":1})"), R"({"code":8010})");
    });
}

// Raises the event for each kind of sharing and compares one text that belongs to that kind.
TEST_F(ShareRoadThreadsTest, EachKindHasItsOwnPicture) {
    const std::string share = "LobbySharePanel";
    AwaitLobby();
    // A won battle for the honor picture: the player's record has the winning camp, and its 12
    // kills and 3 deaths give the expected "12 : 3".
    const Ref<BattleRecordsData> battle = make<BattleRecordsData>();
    battle->rType = 2;
    battle->winCamp = 1;
    battle->records = {
        {.uid = SummonerMgr::Instance().PlayerUid, .camp = 1, .heroId = 1002, .skinId = 100201},
        {.uid = "9", .camp = 2}};
    battle->records[0].kill = 12;
    battle->records[0].dead = 3;
    battle->records[0].onceKill = 5;
    battle->records[0].honor = EHONOR_MVP;
    // The honor event carries no argument, so the battle has to be in place before that event is
    // raised.
    LobbyPersonalRecordsMgr::Instance().OtherTmpData = battle;
    // Each row holds the event, its argument, the section that must appear, and a control with the
    // text expected in it.
    for (const auto& [event, argument, section, control, text] :
         std::initializer_list<std::tuple<int, EventArg, const char*, const char*, const char*>>{
             {LobbyEvent::SHARE_TYPE_GETHERO_SHARE, 1002, "GetHeroSharePanel", "TxtName", "Wrenna"},
             {LobbyEvent::SHARE_TYPE_GETSKIN_SHARE, 100201, "GetHeroSharePanel", "TxtSubNameSkin", "Wrenna"},
             {LobbyEvent::SHARE_TYPE_HONOR_SHARE, {}, "HonorSharePanel", "MsScoreText", "12 : 3"},
             {LobbyEvent::SHARE_TYPE_RANK_UPGRADE_SHARE, {}, "RankUpgradeSharePanel", "rankUserName", "Ann"},
             {LobbyEvent::SHARE_TYPE_GETALCHEMY, 30, "GetAichemySharePanel", "AichemyNumberTxt", "30"}}) {
        UIEventManager::Instance().RaiseUIEvent(event, argument);
        Await("LobbySharePanel", section);
        Wait(10);
        Picture("share_" + std::to_string(event));
        EXPECT_EQ(Text(share, control), text);
        Press(share, "OKButton");
        // All rows use the same panel, so it has to be closed before the next event opens it.
        ASSERT_TRUE(Until([] { return !Shown("LobbySharePanel"); }));
    }
    // This kind is opened directly instead of by an event, and is checked only by its section
    // appearing; the picture is for looking at.
    GameUI::UIHelper::ShowPanel("LobbySharePanel", {sharedKind = ShareType::NamePlateUpgradeShare});
    Await("ShareGetNameplateUpgaredPanel");
    Picture("share_nameplate");
}
}   // namespace
