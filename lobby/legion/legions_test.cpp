/*
 * Plays the part of Ann, whose client presses controls and types in the legion windows, while a
 * development server answers from a database that the code here reads and changes directly. Other
 * players have no client; they are connections kept by name, and their requests and answers are
 * JSON text. A result is looked for in up to three places: the text of a window, the data in
 * LegionUIDataMgr, and the rows in the database. Since answers reach the client later, steps that
 * depend on one wait for a visible effect before going on. Only the check of invitations does
 * without the server and hands answers straight to the client's receivers.
 */
#include "core/panels/windows/window.h"
#include "core/ui/forms/ui_switch.h"
#include "core/ui/lists/ui_scroll.h"
#include "devserver/calendar.h"
#include "devserver/connection.h"
#include "devserver/goods.h"
#include "devserver/legions.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/legion/legion_module.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/legion/screens/lobby_legion_info_panel.h"
#include "lobby/login/message_stage.h"
#include "lobby/road_test.h"
#include "net/ask_lobby.h"
#include "protocol/messages/items.h"
#include "protocol/messages/legion_envelopes.h"
#include "protocol/messages/legion_members.h"
#include "protocol/messages/legion_welfare.h"
#include "protocol/messages/legions.h"
#include "protocol/messages/mail.h"

namespace {
namespace Id = GameMsg::ELobbyMsgProto;
using namespace DevServer;

// The answer to an invitation names the legion if the player has joined it, whatever its code is.
TEST(LegionInvitations, AreAcceptedIfTheAnswerNamesTheLegion) {
    MessageStage client;
    GameMsg::Receivers::Add(LegionMessages());
    bool& isMember = LegionUIDataMgr::Instance().IsInLegion;
    for (const auto& [answer, joined] : {std::pair(R"({"code":0,"legionId":"7"})", true),
                                         {R"({"code":5,"legionId":"7"})", true},
                                         {R"({"code":5})", false},
                                         {R"({"code":0})", false}}) {
        // The flag lives in a singleton and keeps its value from one answer to the next. Without
        // the reset, the second answer would pass on the `true` left by the first, and the third
        // would fail because of it.
        isMember = false;
        client.ReactionTo("LegionAgreeInviteLegionResponse", answer);
        EXPECT_EQ(isMember, joined) << answer;
    }
}

// Ann is in the lobby; the others only talk to the server.
class LegionsThreadsTest : public RoadTest {
protected:
    LegionsThreadsTest() {
        // Keeps the last message shown to the player. It is compared where a refusal is expected,
        // and printed when a wait fails, as it often tells why the client didn't get further.
        GameUI::Window::reader = [this](const std::string& text) { hint = text; };
    }

    // The reader is static and its lambda holds `this`, so it has to go before the fixture does; a
    // message shown later would otherwise write to a destroyed string.
    ~LegionsThreadsTest() override { GameUI::Window::reader = nullptr; }

    // The connections were built with a reference to the server's world. They are destroyed inside
    // server.Do, and before the base class tears down its part; left to the destructor of the map,
    // they would go after that and outside server.Do.
    void TearDown() override {
        server.Do([&](World&) { others.clear(); });
        RoadTest::TearDown();
    }

    static LegionUIDataMgr& Legion() { return LegionUIDataMgr::Instance(); }

    // Registers an account, opens a lobby connection for it and gives the connection its role
    // directly, with no login message. The role gets the same name as the account, so one name
    // serves as the key in `others`, in SQL and in the member list. Must come before Says for that
    // name: `others[name]` yields a null pointer for a name that hasn't come yet.
    void Comes(const std::string& name) {
        server.Do([&](World& world) {
            world.accounts.Register(name, "secret1");
            auto& other = others[name] = std::make_unique<Connection>(world, Connection::Port::Lobby);
            other->role = world.accounts.RoleOf(name);
            world.database.Do("UPDATE roles SET name = ? WHERE id = ?", name, *other->role);
        });
    }

    // Hands the request to the player's connection and returns the JSON it answers. The answer is
    // a local variable filled by reference, so this relies on server.Do coming back only after the
    // function has run, as Number does too.
    std::string Says(const std::string& name, int id, const std::string& request) {
        std::string answer;
        server.Do([&](World&) { answer = others[name]->Answer(id, request); });
        return answer;
    }

    // Gives the first column of the first row, or 0 if there is no row. A 0 can therefore mean
    // "nothing there yet", which lets a query be repeated within Until before its row exists.
    std::int64_t Number(const std::string& sql) {
        std::int64_t number = 0;
        server.Do([&](World& world) {
            Rows row = world.database.Query(sql);
            if (row.Next()) number = row.Number(0);
        });
        return number;
    }

    // Founds a legion of Ann and four others.
    void FoundLegion() {
        server.Do(
            [](World& world) { Give(world, world.accounts.RoleOf("ann"), {GoodsKind::Diamonds, 0, 1000}); });
        // Read after the gift of 1000, so that later checks can subtract only what was spent: 200
        // for the founding, then 250 for a donation. The account is "ann", but the role that owns
        // the diamonds is "Ann".
        diamonds = Number("SELECT emoney FROM roles WHERE name = 'Ann'");
        GameUI::UIHelper::ShowPanel(screen);
        Press(screen, "LegionCreate");
        Type("LobbyLegionCreatePanel", "InputName", "Owls");
        Type("LobbyLegionCreatePanel", "InputDeclaration", "We play at night");
        PressRow("LobbyLegionCreatePanel", "Content", 2);
        Picture("legion_create");
        Press("LobbyLegionCreatePanel", "BtnCreate");
        ASSERT_TRUE(Until([&] { return Visible("LobbyLegionPrepareListPanel", "BtnCanelResponse"); }))
            << hint;
        Picture("legion_founding");
        // No WHERE is needed because this is the only legion at this point. Its id goes into the
        // requests of the four others, whose consent makes five members together with Ann and so
        // completes the founding.
        const std::string legion = std::to_string(Number("SELECT id FROM legions"));
        for (const char* const name : {"Bob", "Cleo", "Dag", "Edda"}) {
            Comes(name);
            EXPECT_EQ(Says(name, Id::LegionResponseLegionPrepare, R"({"legionId":")" + legion + R"("})"),
                      R"({"code":0,"legionId":")" + legion + R"("})");
        }
        // A visible name isn't enough: callers read LegionId from the client's data to build
        // requests of their own, so that has to have arrived as well.
        ASSERT_TRUE(Until([&] {
            return Visible("LobbyLegionInfoPanel", "TxtLegionName") &&
                   !Legion().myLegionInfoData.LegionId.empty();
        }));
    }

    // Returns once the control can be used, so the caller may press or read it at once. The tabs
    // all belong to `screen`, whereas the control is looked for in the panel that the tab opens.
    void PressTab(const std::string& tab, const std::string& panel, const char* control) {
        Press(screen, tab);
        Await(panel, control);
    }

    // Needs FoundLegion first, as Bob joins there. He is given 100 pebbles and puts 30 of them
    // into an envelope of two shares, so two players can take one and a third gets nothing. The
    // legion's id may stay empty, as the expected code 0 shows.
    void BobSendsEnvelope() {
        server.Do([&](World& world) { Give(world, *others["Bob"]->role, {GoodsKind::Pebbles, 0, 100}); });
        EXPECT_EQ(
            Says(
                "Bob", Id::SendCMoneyRedEnvelope,
                R"({"legionId":"","redNum":2,"redMoney":30,"content":"Good luck","reqLevel":1,"reqLadderLevel":0,)"
                R"("reqWeekActiveness":0})"),
            R"({"code":0})");
    }

    std::map<std::string, std::unique_ptr<Connection>> others;
    const std::string screen = "LobbyLegionPanel";
    std::string hint;            // the last hint
    std::int64_t diamonds = 0;   // before the legion was founded
};

TEST_F(LegionsThreadsTest, FoundALegion) {
    const std::string info = "LobbyLegionInfoPanel", members = "LobbyLegionMemberPanel",
                      applicants = "LobbyLegionRequireListPanel", donation = "LobbyLegionDonatePanel";
    AwaitLobby();
    FoundLegion();
    EXPECT_EQ(In("LobbyLegionCreatePanel", "InputName")->Get<GameUI::UIInputField>()->Text(), "");
    EXPECT_EQ(Text(info, "TxtLegionName"), "Owls");
    EXPECT_EQ(Text(info, "TxtMemberCount"), "5/50");
    EXPECT_EQ(Text(info, "TxtDeclaration"), "We play at night");
    EXPECT_EQ(Number("SELECT emoney FROM roles WHERE name = 'Ann'"), diamonds - 200);
    Picture("legion_info");

    // Funds: the amount typed is donated, and too little is refused.
    Press(info, "BtnDonate");
    // An amount of 5 has to be refused with a hint while the window stays open; the next amount is
    // typed into the same field. Only after the 250 does the window close, and funds and diamonds
    // must then differ by exactly that amount, with no trace of the 5.
    Type(donation, "InputField", "5");
    Press(donation, "BtnSend");
    EXPECT_EQ(hint, "LobbyLegionInfo.DonateMoreTen");
    Type(donation, "InputField", "250");
    Picture("legion_donation");
    Press(donation, "BtnSend");
    ASSERT_TRUE(Until([&] { return !Shown(donation.c_str()); })) << hint;
    EXPECT_EQ(Number("SELECT funds FROM legions"), 250);
    EXPECT_EQ(Number("SELECT emoney FROM roles WHERE name = 'Ann'"), diamonds - 200 - 250);
    CloseRewards();

    // An applicant is accepted.
    Comes("Finn");
    const std::string legion = Legion().myLegionInfoData.LegionId;
    EXPECT_EQ(Says("Finn", Id::LegionApplyLegion, R"({"legionId":")" + legion + R"(","invitor":""})"),
              R"({"code":0})");
    // The red point shows that the client has heard of the application. Once the only applicant is
    // accepted, the list is empty and the red point has to be gone too.
    Await(screen, "LegionRequireListRedImage");
    PressTab("LegionRequireList", applicants, "ListContent");
    Picture("legion_applicants");
    PressRow(applicants, "ListContent", 0, "BtnAgree");
    ASSERT_TRUE(Until([&] { return Visible(applicants, "NoMore"); })) << hint;
    EXPECT_FALSE(Visible(screen, "LegionRequireListRedImage"));

    // A member is removed.
    PressTab("LegionMember", members, "ListScrollViewContent");
    // Six are the five founders and Finn.
    ASSERT_TRUE(Until([&] { return Legion().GetMemberList().size() == 6; }));
    Picture("legion_members");
    // This reference is valid only until the members change, so it is used at once to find Bob's
    // row and not after his removal, where GetMemberList is called again. His position serves as
    // the row to press, which requires the window to list members in the same order.
    const auto& list = Legion().GetMemberList();
    const auto bob = std::ranges::find(list, "Bob", [](const auto& member) { return member->PlayerName; });
    ASSERT_NE(bob, list.end());
    PressRow(members, "ListScrollViewContent", int(bob - list.begin()));
    Picture("legion_operations");
    Press("LobbyLegionMemberListOperationPanel", "BtnOut");
    Type("LobbyLegionOutMemberPanel", "InputReason", "Sold our runes");
    Press("LobbyLegionOutMemberPanel", "BtnCommit");
    ASSERT_TRUE(Until([&] { return Legion().GetMemberList().size() == 5; })) << hint;
    EXPECT_EQ(Number("SELECT count(*) FROM legionMembers"), 5);
    EXPECT_EQ(Number("SELECT count(*) FROM mails WHERE content LIKE '%Sold our runes'"), 1);

    PressTab("LegionShop", "LobbyLegionShopPanel", "Content");
    ASSERT_TRUE(Until([&] { return Legion().store.goods.size() == 6; }));
    Picture("legion_shop");
    PressTab("LegionWelfare", "LobbyLegionWelfarePanel", "signBtn");
    Press("LobbyLegionWelfarePanel", "signBtn");
    ASSERT_TRUE(Until([&] { return Visible("LobbyLegionWelfarePanel", "hasSignText"); })) << hint;
    CloseRewards();
    Picture("legion_welfare");
    // The sign-in accounts for 100, as ShowOtherMembersActivity shows with Bob; the other 250
    // match the diamonds donated above. Changing the donation would thus change this text as well.
    const auto activeToday = [&] {
        return Text("LobbyLegionWelfarePanel", "activenessText") == "Today: 350";
    };
    EXPECT_TRUE(Until(activeToday));
    PressTab("LegionLog", "LobbyLegionLogPanel", "ListContent");
    ASSERT_TRUE(Until([&] { return Legion().lstLegionLogData.size() > 6; }));
    Picture("legion_log");

    // The lobby reports today's activity, too.
    Legion().myLegionInfoData.myLegionWelfareListItemData = {};
    // The client's copy was emptied just before, so the old 350 can't satisfy the check. The
    // number can only return with a new answer from the lobby.
    PressTab("LegionWelfare", "LobbyLegionWelfarePanel", "hasSignText");
    EXPECT_TRUE(Until(activeToday));
}

// What she did just before the connection broke has happened, though the response is lost: the open page
// shows it.
TEST_F(LegionsThreadsTest, UpdateOpenPagesAfterReconnecting) {
    const std::string shop = "LobbyLegionShopPanel", envelopes = "LobbyLegionRedListPanel",
                      donation = "LobbyLegionDonatePanel", mail = "LobbyLegionSendEmailPanel",
                      nextLevel = "LobbyLegionLevelUpPanel";
    AwaitLobby();
    FoundLegion();
    // Changes the database and cuts the connections within one server.Do, as if the action had
    // succeeded and only its response were lost. Each statement must have exactly one placeholder,
    // which receives today's number. Where no day is needed, `? > 0` uses it up and yields 1: `1 +
    // (? > 0)` sets the level to 2.
    const auto breakOff = [&](const char* sql) {
        server.Do([&](World& world) {
            world.database.Do(sql, Today());
            CutConnections(world);
        });
    };
    const auto open = [&](const std::string& window) {   // once no pending request covers it
        ASSERT_TRUE(
            Until([] { return UserInfoManager::Instance().isLoginMsgReceiveFinish && !AwaitsServer(); }));
        GameUI::UIHelper::ShowPanel(window);
        Wait(20);
    };
    PressTab("LegionShop", shop, "Content");
    ASSERT_TRUE(Until([&] { return Text(shop, "TxtCount") == "Refreshed today: 0"; }));
    breakOff("UPDATE legionMembers SET refreshed = 1, refreshDay = ?");
    EXPECT_TRUE(Until([&] { return Text(shop, "TxtCount") == "Refreshed today: 1"; }));

    // As when a new week begins at midnight.
    PressTab("LegionWelfare", "LobbyLegionWelfarePanel", "signBtn");
    // Here the connection stays up, and the new data comes as a pushed answer. Connections without
    // a role are skipped, as there is no player whose legion could be reported.
    server.Do([&](World& world) {
        world.database.Do("UPDATE legionMembers SET lastWeek = 1500");
        for (Connection* const each : world.connections)
            if (each->role) each->PushAnswer(Id::LegionQueryMyLegionInfo);
    });
    EXPECT_TRUE(Until([&] { return Visible("LobbyLegionWelfarePanel", "weekRewardBtn"); }));

    GameUI::UIHelper::ShowPanel(envelopes);
    Await(envelopes, "NoMore");
    // The SELECT supplies the legion and the sender from the row with title 1, which is Ann's, so
    // exactly one envelope is added.
    breakOff("INSERT INTO envelopes (legion, sender, kind, shares, money, content, level, ladder, activity, "
             "time) SELECT legion, role, 2, 2, 10, '', ? > 0, 0, 0, 0 FROM legionMembers WHERE title = 1");
    EXPECT_TRUE(Until([&] { return Legion().lstLegionLuckyMoneyInfosInHistory.size() == 1; }));

    // She doesn't donate twice.
    open(donation);
    // The long delay holds the response back until the connection is cut, so the client can't know
    // whether the donation counted. The changed funds tell it after reconnecting, and the window
    // has to close instead of sending again. The delay is lifted before that, or the new login
    // would suffer from it too.
    server.Set({.delayMs = 12'000});
    Press(donation, "BtnSend");
    Wait(4);
    breakOff("UPDATE legions SET funds = ?");
    server.Set({});
    EXPECT_TRUE(Until([&] { return !Shown(donation.c_str()); }));

    // Nor does she send a letter to all twice, or pay for a level that the legion already has.
    open(mail);
    Type(mail, "InputContent", "Battle at eight");
    server.Set({.delayMs = 12'000});
    Press(mail, "BtnSend");
    Wait(4);
    breakOff("UPDATE legionMembers SET mails = ? > 0");
    server.Set({});
    EXPECT_TRUE(Until([&] { return !Shown(mail.c_str()); })) << hint;
    // Opened anew to show that the free letter is used up, and then left open beneath the window
    // for the next level. The last check needs it there, to see it close when Ann is no longer a
    // member.
    GameUI::UIHelper::ShowPanel(mail);
    EXPECT_FALSE(Visible(mail, "TxtReamian"));   // no free letter is left
    GameUI::UIHelper::ShowPanel(nextLevel);
    EXPECT_EQ(Text(nextLevel, "TxtLegionLev"), "1");
    breakOff("UPDATE legions SET level = 1 + (? > 0)");
    EXPECT_TRUE(Until([&] { return Text(nextLevel, "TxtLegionLev") == "2"; }));
    EXPECT_TRUE(Shown(mail.c_str()));

    // She has been removed from the legion, and with it from its chat. The windows for members close.
    EXPECT_TRUE(ChatManager::Instance().LegionChannel());
    // Deletes just Ann's row, since she holds title 1. The others stay, so the legion itself still
    // exists when its chat channel disappears from her client.
    breakOff("DELETE FROM legionMembers WHERE title = 1 AND ? > 0");
    EXPECT_TRUE(Until([] { return !ChatManager::Instance().LegionChannel(); }));
    EXPECT_FALSE(Shown(mail.c_str()));
}

// The leaders' window shows what the lobby has, also after a refusal or a lost request.
TEST_F(LegionsThreadsTest, SettingsThatWereNotChangedAreNotShownAsChanged) {
    const std::string window = "LobbyLegionManagePanel";
    AwaitLobby();
    FoundLegion();
    // Alters the title only in the database and tells the client nothing. The window therefore
    // still lets Ann use the switch, and it is the server that refuses.
    const auto leads = [&](bool isLeader) {
        server.Do([&](World& world) {
            world.database.Do("UPDATE legionMembers SET title = ? WHERE role = ?",
                              int(isLeader ? LegionJobType::MainLeader : LegionJobType::Member),
                              world.accounts.RoleOf("ann"));
        });
    };
    const auto takesNobody = [&] {
        return In(window, "SwitchButtonApply")->Get<GameUI::UISwitch>()->SwitchBar()->ScrollValue();
    };
    Wait(20);   // until the news about the new legion have arrived
    GameUI::UIHelper::ShowPanel(window);
    const std::string noRank = Text(window, "TxtReqLadderLevel");

    leads(false);
    Press(window, "SwitchButtonApply");
    Await("WindowConfirmPanel");
    EXPECT_TRUE(Until([&] { return takesNobody() == 0; }));
    leads(true);
    PressText("OK");

    server.Set({.delayMs = 12'000});
    Press(window, "SwitchButtonApply");
    Press(window, "BtnReqLadderLevelUp");
    Wait(4);
    // Proves that the window shows a new rank before the lobby has confirmed it. Without this, the
    // final check could pass simply because nothing had ever changed.
    EXPECT_NE(Text(window, "TxtReqLadderLevel"), noRank);
    // Both values are set back to 0 in case a request got through before the cut. What the window
    // shows after reconnecting must then come from the lobby, not from Ann's last presses.
    server.Do([](World& world) {
        CutConnections(world);
        world.database.Do("UPDATE legions SET switches = 0, ladder = 0");
    });
    server.Set({});
    EXPECT_TRUE(Until([&] { return takesNobody() == 0 && Text(window, "TxtReqLadderLevel") == noRank; }));
}

// A player who is removed sees other legions, and no complaint about not having one.
TEST_F(LegionsThreadsTest, KickAMemberWithoutAnErrorMessage) {
    AwaitLobby();
    FoundLegion();
    PressTab("LegionWelfare", "LobbyLegionWelfarePanel", "signBtn");
    GameUI::UIHelper::ShowPanel("LobbyLegionRedListPanel");
    Wait(60);
    const std::string ann = std::to_string(Number("SELECT id FROM roles WHERE name = 'Ann'"));
    // Bob takes over title 1 from Ann so that he may remove her. Ann's client isn't told; her
    // welfare page and the list of envelopes are open at this moment, which are the places where a
    // late request could bring up an error.
    server.Do([&](World& world) {
        world.database.Do("UPDATE legionMembers SET title = 13 WHERE role = ?", ann);
        world.database.Do("UPDATE legionMembers SET title = 1 WHERE role = ?", *others["Bob"]->role);
    });
    Says("Bob", Id::LegionEvictMember, R"({"legionId":"","toMember":")" + ann + R"(","reason":""})");
    ASSERT_TRUE(Until([&] { return Visible("LobbyLegionListPanel", "BtnOneKeyJoin"); })) << hint;
    // An error could still arrive after the list of legions has appeared. That no window has
    // opened means something only when the outstanding answers are in.
    AwaitAnswers();
    Wait(10);
    EXPECT_FALSE(Shown("WindowConfirmPanel"));
}

// The open list shows what other members do.
TEST_F(LegionsThreadsTest, ShowOtherMembersActivity) {
    AwaitLobby();
    FoundLegion();
    PressTab("LegionMember", "LobbyLegionMemberPanel", "ListScrollViewContent");
    Says("Bob", Id::LegionDailySignIn, R"({"legionId":""})");
    // Exactly one member may have 100: Bob, who signed in. Ann didn't, so a count of 2 would mean
    // that the activity was credited to the wrong row as well.
    EXPECT_TRUE(Until([&] {
        return std::ranges::count(Legion().GetMemberList(), 100,
                                  [](const auto& member) { return member->thisWeekActiveness; }) == 1;
    }));

    // New leaders learn of applicants, even if the lobby only sends the title.
    Comes("Finn");
    // The application goes straight into the table, so no message announces it. Ann is first made
    // an ordinary member and then a deputy, because as the founder she would otherwise not gain
    // any rights. The pushes carry only her id and title, so the client has to ask for the
    // applicants itself to arrive at 1.
    server.Do([&](World& world) {
        const Role ann = world.accounts.RoleOf("ann");
        world.database.Do("INSERT INTO legionApplications VALUES (?, (SELECT id FROM legions), 0, 0)",
                          *others["Finn"]->role);
        GameMsg::PushLegionMemberUpdate push;
        push.RoleId = std::to_string(ann);
        for (const LegionJobType title : {LegionJobType::Member, LegionJobType::SubLeader}) {
            world.database.Do("UPDATE legionMembers SET title = ? WHERE role = ?", int(title), ann);
            push.Title = title;
            Push(world, ann, push);
        }
    });
    EXPECT_TRUE(Until([] { return Legion().ApplyNew.Value() == 1; }));
}

TEST_F(LegionsThreadsTest, OpenARedEnvelope) {
    const std::string opening = "LobbyGetLuckyMoneyPanel", all = "LobbyLegionRedListPanel";
    AwaitLobby();
    FoundLegion();
    GameUI::UIHelper::ShowPanel(all);
    Await(all, "NoMore");
    // The envelope waits until she is free.
    auto& userState = UserInfoManager::Instance().UserState;
    const UIEnum::UserState lobby = userState.Value();
    // While she is in a battle, the envelope may be stored but not opened. The check that nothing
    // is shown comes after it has arrived; earlier it would hold in any case. Restoring the saved
    // state is what opens the window.
    userState.SetValue(UIEnum::UserState::Battle);
    BobSendsEnvelope();
    ASSERT_TRUE(Until([] { return !Legion().lstLegionLuckyMoneyShowReadyToGet.empty(); }));
    EXPECT_FALSE(Shown(opening.c_str()));
    EXPECT_TRUE(Until([] { return Legion().lstLegionLuckyMoneyInfosInHistory.size() == 1; }));
    GameUI::UIHelper::HidePanel(all);
    userState.SetValue(lobby);
    Picture("envelope");
    Press(opening, "BtnOpen");
    ASSERT_TRUE(Until([&] { return Visible(opening, "OKButton"); })) << hint;
    // Ann is the first to take a share, so the table has a single row and no WHERE is needed.
    const std::int64_t share = Number("SELECT money FROM envelopeShares");
    EXPECT_EQ(Text(opening, "ItemIcon_NumText"), std::to_string(share));
    Picture("envelope_open");
    Press(opening, "OKButton");
    ASSERT_TRUE(Until([&] { return Number("SELECT reply != '' FROM envelopeShares") == 1; }));
    ASSERT_TRUE(Until([&] { return !Shown(opening.c_str()); }));
    // Cleo takes the second and last share. However the money was divided, both must add up to 30:
    // if Ann got 12, Cleo gets 18. Dag then comes third for two shares and is refused.
    Says("Cleo", Id::SnatchRedEnvelope, R"({"legionId":"","redId":"1"})");
    EXPECT_EQ(Number("SELECT sum(money) FROM envelopeShares"), 30);
    EXPECT_NE(Says("Dag", Id::SnatchRedEnvelope, R"({"legionId":"","redId":"1"})").find(R"("code":10104)"),
              std::string::npos);

    const ChatData* const line = ChatManager::Instance().GetLegionMessageByIndex(0);   // opens the envelope
    ASSERT_TRUE(line);
    EXPECT_TRUE(line->ShowText().starts_with("Bob ")) << line->ShowText();
    EXPECT_EQ(line->GetClickInfoParams().clickIdType, ClickIdType::Red);
    GameUI::UIHelper::ShowPanel("LobbyLegionRedListPanel");
    ASSERT_TRUE(Until([&] { return Legion().lstLegionLuckyMoneyInfosInHistory.size() == 1; }));
    Picture("envelopes");
    PressRow("LobbyLegionRedListPanel", "InfoPageViewContent", 0, "BtnItemClick");
    Picture("envelope_takers");
    Press("LobbyLuckyMoneyInfoPanel", "BtnDetail");
    EXPECT_EQ(Text("LobbyLuckyMoneyInfoPanel", "ItemIcon_SumText"), "30");
    Picture("envelope_detail");

    // The next page comes as soon as the last envelope can be seen.
    Press("LobbyLuckyMoneyInfoPanel", "CloseButton");
    GameUI::UIHelper::HidePanel("LobbyLegionRedListPanel");
    // Copies one existing envelope twenty times, which makes 21 with the original. The copies keep
    // its two shares but have no takers yet.
    server.Do([](World& world) {
        for (int i = 0; i < 20; ++i)
            world.database.Do(
                "INSERT INTO envelopes (legion, sender, kind, shares, money, content, level, ladder, "
                "activity, time) SELECT legion, sender, kind, shares, money, content, level, ladder, "
                "activity, time FROM envelopes LIMIT 1");
    });
    GameUI::UIHelper::ShowPanel("LobbyLegionRedListPanel");
    EXPECT_TRUE(Until([] { return Legion().lstLegionLuckyMoneyInfosInHistory.size() >= 9; }));

    // Others are faster: the list then shows that nothing is left.
    for (const char* const other : {"Cleo", "Dag"})
        Says(other, Id::SnatchRedEnvelope,
             Format(R"({{"legionId":"","redId":"{0}"}})",
                    Legion().lstLegionLuckyMoneyInfosInHistory[0]->RedId));
    // Cleo and Dag have just taken both shares of this envelope. Ann's press comes too late, and
    // the row has to change its state from the refusal. The list is checked for being empty first,
    // as it may be loading again.
    PressRow("LobbyLegionRedListPanel", "InfoPageViewContent", 0, "BtnItemClick");
    EXPECT_TRUE(Until([] {
        const auto& envelopes = Legion().lstLegionLuckyMoneyInfosInHistory;
        return !envelopes.empty() && envelopes[0]->GetType == LuckyMoneyGetType::DrawOver;
    }));

    // She has sent as many as she may: the next ones come with the lobby's next day.
    const std::string sending = "LobbySendLuckyMoneyPanel";
    Legion().myMemberInfoData.RedCMoneyNum = 100;
    GameUI::UIHelper::ShowPanel(sending);
    Press(sending, "BtnChangeType");
    EXPECT_TRUE(Until([&] {
        // Calculated afresh at each try, since the clock goes on: a value taken once could fall
        // behind the text at the turn of a minute. An hour before the lobby's day ends, this gives
        // 3600.
        const auto left = int(StartOfToday() + 24 * 3600 - SystemTime::UtcSeconds());
        return Text(sending, "TxtCountDown")
            .starts_with("Again in " + LobbyTimerFormat::SetClockFormatHM(left));
    })) << Text(sending, "TxtCountDown");
    Picture("envelope_limit");
    Press(sending, "CloseButton");

    // The list of ranks opens at the selected one.
    GameUI::UIHelper::ShowPanel("LobbyLegionMoreLadderLevelPanel", {selectedRank = 20});
    // The row has to exist without any scrolling here, which shows that the list has moved to the
    // selected rank by itself.
    EXPECT_TRUE(Until([&] {
        return In("LobbyLegionMoreLadderLevelPanel", "ListScrollViewContent")
            ->Get<GameUI::UIList>()
            ->GetListItemAtIndex(20);
    }));
    Picture("envelope_ranks");
}

TEST_F(LegionsThreadsTest, AnEnvelopeClosesWhenItsSharesAreUnavailable) {
    const std::string opening = "LobbyGetLuckyMoneyPanel";
    AwaitLobby();
    FoundLegion();
    BobSendsEnvelope();
    Press(opening, "BtnOpen");
    ASSERT_TRUE(Until([&] { return Visible(opening, "LookButton"); })) << hint;
    // Affects only the client's data; the server still counts her as a member. The envelope is
    // open at this point, and after a look at its shares it must still be possible to close it.
    Legion().Leave();   // she is removed from the legion
    Press(opening, "LookButton");
    Press(opening, "CloseSubButton");
    EXPECT_TRUE(Until([&] { return !Shown(opening.c_str()); }));
}

// Each page is loaded once, however many there are.
TEST_F(LegionsThreadsTest, LookAtManyLegions) {
    const std::string legions = "LobbyLegionListPanel";
    // Done before the client enters the lobby, so its first page already comes from the full
    // table. The loop counter doubles as the legion's id for its leader, which requires a table
    // that was empty before. The medal stays between 1 and 8: legion 8 gets 1, legion 45 gets 6.
    server.Do([](World& world) {
        for (int i = 1; i <= 45; ++i) {
            world.database.Do(
                "INSERT INTO legions (name, medal, manifesto, formed, until) VALUES (?, ?, '', 1, 0)",
                "Legion " + std::to_string(i), i % 8 + 1);
            const std::string leader = "leader" + std::to_string(i);
            world.accounts.Register(leader, "secret1");
            const Role role = world.accounts.RoleOf(leader);
            world.database.Do("UPDATE roles SET name = ? WHERE id = ?", leader, role);
            world.database.Do("INSERT INTO legionMembers (role, legion, title, joined, weekNumber) "
                              "VALUES (?, ?, 1, 0, 0)",
                              role, i);
        }
    });
    AwaitLobby();
    GameUI::UIHelper::ShowPanel(screen);
    for (int i = 0; i < 8; ++i) {   // the lobby is busy, as after a lost connection
        AskLobbyInTurn(GameMsg::ItemQueryRequest());
        AskLobbyInTurn(GameMsg::EmailQueryEmailsRequest());
    }
    ASSERT_TRUE(Until([&] { return !Legion().lstLegionListItemData.empty(); }));
    Wait(20);
    Picture("legions");
    // The first suitable legion is selected instead of the third, which can be selected again.
    PressRow(legions, "ListScrollViewContent", 2);
    Press(legions, "BtnOneKeyJoin");
    ASSERT_TRUE(Until([&] { return Visible(legions, "BtnCanelJoin"); })) << hint;
    PressRow(legions, "ListScrollViewContent", 2);
    EXPECT_TRUE(Visible(legions, "BtnJoin"));
    auto& list = *In(legions, "ListScrollViewContent")->Get<GameUI::UIList>();
    // Scrolls again at each try, because every page that arrives makes the list longer and moves
    // its end down. It stops when the lobby has no further page.
    ASSERT_TRUE(Until([&] {
        In(legions, "ListScrollView")->Get<GameUI::UIScroll>()->ScrollToBottom();
        return !Legion().Pages(LegionPages::Formed).HasMoreItem;   // input is blocked until then
    })) << list.Count();
    // The two counts complement each other: a legion loaded twice would raise the number of rows
    // but not of names, and a missing one would lower the names.
    std::set<std::string> names;
    for (const auto& legion : Legion().lstLegionListItemData) names.insert(legion.LegionName);
    EXPECT_EQ(names.size(), 45u);
    EXPECT_EQ(list.Count(), 45);
    // Only one name contains this text. "Legion 3" would also find 30 to 39, eleven in all.
    Type(legions, "InputName", "Legion 33");
    Press(legions, "BtnName");
    ASSERT_TRUE(Until([&] { return list.Count() == 1 && !AwaitsServer(); }));
    Press(legions, "BtnJoin");
    ASSERT_TRUE(Until([&] { return Visible(legions, "BtnCanelJoin"); })) << hint;
    // The maximum is used because BtnOneKeyJoin has already left an application to another legion.
    // This works as long as that one has a lower id than 33.
    EXPECT_EQ(Number("SELECT max(legion) FROM legionApplications"), 33);
    Wait(20);
    Picture("legion_applied");
    // Searching for it again, she can withdraw her application.
    Wait(200);
    Legion().lstLegionListItemData.clear();
    // The list was emptied first because it already held this very legion; only a new answer can
    // fill it again. That answer must still mark her application, or the button to withdraw it
    // wouldn't appear.
    Press(legions, "BtnName");
    ASSERT_TRUE(Until([&] { return !Legion().lstLegionListItemData.empty(); }));
    EXPECT_TRUE(Visible(legions, "BtnCanelJoin"));
    // Data alone doesn't prove that anything is drawn, so the row itself is checked. It is null if
    // the list has no item there; the position is printed to tell whether the list was scrolled
    // away.
    GameUI::UIListItem* const row = list.GetListItemAtIndex(0);
    EXPECT_TRUE(row && row->Visiable())
        << list.rectTransform().AnchoredPosition().y << " " << list.Visiable();
}
}   // namespace
