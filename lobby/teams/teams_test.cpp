/*
 * Plays through the life of a battle team with a real client, Ann, against a development server,
 * while Bob acts by raw messages. Ann's side is mostly driven through the panels, and Until or
 * Await bridges the time until an answer has changed the data or the screen. Some steps reach
 * straight into the server's world to create states that would take long to play. The fixture
 * prepares the friendship, the heroes and the automatic consent that the scenarios build on.
 */
#include "core/panels/windows/window.h"
#include "devserver/connection.h"
#include "devserver/goods.h"
#include "devserver/mail.h"
#include "lobby/friends/friend_requests.h"
#include "lobby/mail/email_data_mgr.h"
#include "lobby/mail/message_system_email_panel.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/road_test.h"
#include "lobby/teams/screens/team_panels.h"
#include "lobby/teams/team_requests.h"
#include "protocol/messages/battle_teams.h"
#include "protocol/messages/friend_requests.h"

namespace {
namespace Id = GameMsg::ELobbyMsgProto;

// Ann is in the lobby; her friend Bob is on the other side. Ann accepts every question.
class TeamsThreadsTest : public RoadTest {
protected:
    // The order matters: Bob must have come before he can be befriended, and his role must exist
    // before its number is turned into text.
    TeamsThreadsTest() {
        // Stands in for a player at confirmation windows. A window without a callback for OK is
        // left alone.
        GameUI::Window::player = [](const GameUI::WindowConfirmStruct& window) {
            if (window.okCallback) window.okCallback(true);
        };
        BobComes();
        BefriendBob();
        bobUid = std::to_string(*bob->role);
        AwaitLobby();
        // Gives both players the same ten heroes, 1001 to 1010.
        server.Do([](DevServer::World& world) {
            for (const char* const name : {"ann", "bob"})
                for (int hero = 1001; hero <= 1010; ++hero)
                    DevServer::Give(world, world.accounts.RoleOf(name), {DevServer::GoodsKind::Hero, hero});
        });
    }

    // The hook is static and would otherwise stay in place for tests that come later.
    ~TeamsThreadsTest() override { GameUI::Window::player = nullptr; }

    // Null until Bob is in Ann's member list, so waiting for a non-null result means waiting for
    // him to join.
    const TeamMemberMsg* Bob() { return BattleTeamMemberMgr::Instance().GetTeamMember(bobUid); }

    // Bob's role number as text, the form that both the messages and the member list use.
    std::string bobUid;
};

// Needs no server: it checks only how status, count and read mark combine.
TEST(BattleTeamTest, NewManagersSeeUnreadApplications) {
    BattleTeamBaseInfo team;
    team.SetStatus(TeamMemberStatus::Captain);
    team.SetApplyNum(3);
    EXPECT_TRUE(team.HasNewApplies());
    // Reading clears the mark although the count is still 3.
    team.SetApplyListHadRead();
    EXPECT_FALSE(team.HasNewApplies());
    // An ordinary member isn't told about applications, read or not.
    team.SetStatus(TeamMemberStatus::Member);
    EXPECT_FALSE(team.HasNewApplies());
    // A new manager hasn't seen the list, so the same 3 applications count as new again.
    team.SetStatus(TeamMemberStatus::ViceCaptain);
    EXPECT_TRUE(team.HasNewApplies());
    // Falling from 3 to 2 means that one was dealt with, not that one arrived.
    team.SetApplyNum(2);
    EXPECT_FALSE(team.HasNewApplies());
}

// Ann founds a team, invites Bob, promotes him, changes his position and the declaration, and
// finally dismisses the team. Each part relies on the one before.
TEST_F(TeamsThreadsTest, FoundATeamAndLeadIt) {
    const std::string create = "LobbyBattleTeamCreatePanel", info = "LobbyBattleTeamInfoPanel_Self",
                      invite = "LobbyBattleTeamInviteFriendPanel",
                      places = "LobbyBattleTeamMemberPosMgrPanel", post = "LobbyBattleTeamRecruitMgrPanel",
                      words = "LobbyBattleTeamEditorDeclarationPanel";
    GameUI::UIHelper::ShowPanel("LobbyBattleTeamJoinPanel", {joinTabIndex = 1});
    Type(create, "LNameInput", "Night Owls");
    Type(create, "SNameInput", "OWL");
    // Rows count from 0, so this is the third medal, which is checked as number 3 below.
    PressRow(create, "content", 2);
    Picture("team_create");
    Press(create, "createBtn");
    ASSERT_TRUE(Until([&] { return Text(info, "SelfTeamNameText").find("Night Owls") != std::string::npos; }))
        << Text(info, "SelfTeamNameText");
    BattleTeamDataMgr& team = BattleTeamDataMgr::Instance();
    EXPECT_EQ(team.TeamBaseInfo()->TeamMedal, 3);
    // Ann could look for members right away.
    Press(post, "CancelBtn");

    // There is room for others beside Ann.
    ASSERT_TRUE(Until([] { return !BattleTeamMemberMgr::Instance().MemberList().empty(); }));
    // Row 0 is Ann's own; row 1 is still free and offers the button for inviting. Once Bob has
    // joined, the same row is his.
    PressRow(info, "Content", 1, "AddFriendBtn");
    Press(invite, "heroHeadBtn");
    Picture("team_invite");
    Press(invite, "SuggestBtn");
    EXPECT_TRUE(BobHears(R"("recName":"Ann")"));
    // Names a team that didn't invite Bob, and himself as the inviter; the server has to refuse it
    // with code 1.
    const std::string wrongRequest = R"({"battleTeamId":"77","recId":")" + bobUid + R"(","recContent":""})";
    EXPECT_NE(BobSays(Id::AgreeJoinTeamInvitation, wrongRequest).find(R"("code":1)"), std::string::npos);
    std::string annUid;
    server.Do([&](DevServer::World& world) { annUid = std::to_string(world.accounts.RoleOf("ann")); });
    // Doubled braces stand for single ones in the result, while {0} and {1} are replaced by the
    // team's and Ann's ids.
    const std::string request =
        Format(R"({{"battleTeamId":"{0}","recId":"{1}","recContent":""}})", team.TeamID(), annUid);
    EXPECT_NE(BobSays(Id::AgreeJoinTeamInvitation, request).find(R"("code":0)"), std::string::npos);
    ASSERT_TRUE(Until([&] { return Bob(); }));
    // The panel may have closed by itself by now, so it is hidden only if it is still there.
    if (Shown(invite.c_str())) GameUI::UIHelper::HidePanel(invite);

    PressRow(info, "Content", 1);
    Picture("team_member");
    Press(info, "ButtonSetViceCaptain");
    // Bob is looked up afresh on each try, so no pointer is kept while the member list changes.
    ASSERT_TRUE(Until([&] { return Bob()->memberStatus == TeamMemberStatus::ViceCaptain; }));
    Press(info, "MgrBtn");
    Picture("team_menu");
    Press(info, "MemberPosMgrBtn");
    PressRow(places, "Content", 1, "mainPosBtn");
    Picture("team_places");
    Press(places, "Position2");
    ASSERT_TRUE(Until([&] { return Bob()->mainPos == int(TeamPosDef::ADC); }));
    Press(places, "closeBtn");
    ASSERT_TRUE(Until([&] { return !Visible(places, "closeBtn"); }));
    Wait(120);   // a hint covers it

    Wait(120);   // until no hint covers the button
    Press(info, "EditorBtn");
    Type(words, "DeclarationEditorInput", "We play late.");
    Press(words, "CheckBtn");
    // Waits for both, as the new text and the closing of the editor needn't come at the same
    // moment.
    ASSERT_TRUE(Until(
        [&] { return Text(info, "SelfDeclarationInput") == "We play late." && !Shown(words.c_str()); }));
    Picture("team_info");

    // The button is part of the menu behind MgrBtn, which is pressed only if the menu isn't open
    // yet.
    if (!Visible(info, "DissmissTeamBtn")) Press(info, "MgrBtn");
    Press(info, "DissmissTeamBtn");
    // Losing the team has to show in the data and also bring back the panel for finding one.
    ASSERT_TRUE(Until(
        [&] { return !team.IsHaveBattleTeam() && Visible("LobbyBattleTeamRecruitPanel", "SearchBtn"); }));
    EXPECT_TRUE(BobHears(R"("type":3)"));
}

// Friends come and go while Ann chooses whom to invite.
TEST_F(TeamsThreadsTest, InviteAFriendMadeInTheMeantime) {
    const std::string invite = "LobbyBattleTeamInviteFriendPanel";
    std::string annUid;
    server.Do([&](DevServer::World& world) { annUid = std::to_string(world.accounts.RoleOf("ann")); });
    // Serves both of Bob's messages, since each needs only Ann's id as its target.
    const std::string toAnn = Format(R"({{"targetId":"{0}"}})", annUid);
    GameUI::UIHelper::ShowPanel(invite);
    Await(invite, "heroHeadBtn");
    // The panel is already open, so it has to notice by itself that its only friend is gone.
    BobSays(Id::FriendDelFriend, toAnn);
    Await(invite, "TxtNoFriendHint");
    FriendRequests::MakeFriend(bobUid, "Hello!");
    // Ann's request may not have reached the server yet. Bob's acceptance fails until then and is
    // repeated until it returns code 0.
    ASSERT_TRUE(Until(
        [&] { return BobSays(Id::FriendAcceptMakeFriend, toAnn).find(R"("code":0)") != std::string::npos; }));
    Await(invite, "heroHeadBtn");
    EXPECT_FALSE(Visible(invite, "TxtNoFriendHint"));
}

// Bob leads a team that is looking for members: Ann applies, writes a letter, withdraws and applies again.
TEST_F(TeamsThreadsTest, ApplyToATeam) {
    const std::string teams = "LobbyBattleTeamRecruitPanel", letter = "LobbyBattleTeamRecommendMailPanel";
    BobSays(Id::CreateBattleTeam, R"({"name":"Night Owls","nameAbbr":"OWL","medal":2})");
    // This is the first team in the test's world, hence the id 1 here and in the messages below.
    BobSays(
        Id::SetBattleTeamPostRecruit,
        R"({"battleTeamId":"1","switchFlag":1,"reqLadderLevel":0,"reqPosWay":[1,3],"reqExplain":"We play late."})");
    GameUI::UIHelper::ShowPanel("LobbyBattleTeamJoinPanel");
    ASSERT_TRUE(Until([&] { return Text(teams, "TxtDeclaration") == "We play late."; }));
    Picture("team_find");
    std::string hint;
    // The reader refers to a local variable, so it is removed again before the test ends.
    GameUI::Window::reader = [&](const std::string& text) { hint = text; };
    // True means that the hint about an empty search appeared, in other words that nothing was
    // found. The old hint is cleared first, or it would answer for the new search.
    const auto find = [&](const char* name) {
        hint.clear();
        Type(teams, "InputName", name);
        Press(teams, "SearchBtn");
        return Until([&] { return hint == "BattleTeamRec_SearchCantFind"; }, 2);
    };
    EXPECT_TRUE(find("Larks"));   // the list stays, and Ann can join from there
    Press(teams, "BtnJoin");
    Await(letter, "MailMsgINput");
    EXPECT_TRUE(BobHears(R"("applyNum":1)"));
    Type(letter, "MailMsgINput", "I play every day.");
    Press(letter, "CommitButton");
    Await(teams, "MailBtn");
    Picture("team_applied");
    EXPECT_TRUE(find("Larks"));   // the team that Ann has applied to doesn't count as a result
    // "Owls" is only a part of "Night Owls", so this also shows that a partial name is enough. No
    // hint comes, and the call waits until its limit runs out.
    EXPECT_FALSE(find("Owls"));
    GameUI::Window::reader = nullptr;
    const std::string applicants = BobSays(Id::QueryTeamApplyList, R"({"battleTeamId":"1"})");
    EXPECT_NE(applicants.find(R"("reqContent":"I play every day.")"), std::string::npos) << applicants;

    Press(teams, "BtnCanelJoin");
    // The withdrawal has to be confirmed before Ann can apply again.
    ASSERT_TRUE(Until([&] { return RecruitDataMgr::Instance().HaveApplyTeamCount() == 0; }));
    Press(teams, "BtnJoin");
    Await(letter, "MailMsgINput");
    // Skipping the letter doesn't withdraw the application: Bob can still accept Ann below.
    Press(letter, "CancelButton");
    std::string annUid;
    server.Do([&](DevServer::World& world) { annUid = std::to_string(world.accounts.RoleOf("ann")); });
    BobSays(Id::AgreeApplyMsg, R"({"battleTeamId":"1","targetId":")" + annUid + R"("})");
    Await("LobbyBattleTeamInfoPanel_Self", "QuitBtn");
    Picture("team_joined");
}

// Ann is looking for members; Bob applies, and she reads his letter and accepts him.
TEST_F(TeamsThreadsTest, FindAMember) {
    const std::string info = "LobbyBattleTeamInfoPanel_Self", post = "LobbyBattleTeamRecruitMgrPanel",
                      applies = "LobbyBattleTeamApplyMgrPanel";
    // Sent directly, since the panel for creating a team is covered by another test.
    BattleTeamMsgMgr::SendCreateMsgToServer(1, "Early Birds", "BIRD");
    BattleTeamDataMgr& team = BattleTeamDataMgr::Instance();
    ASSERT_TRUE(Until([&] { return team.IsHaveBattleTeam(); }));
    GameUI::UIHelper::ShowPanel("LobbyBattleTeamPanel_Captain");
    Press(info, "MgrBtn");
    Press(info, "RecruitMgrBtn");
    Await(post, "SwitchButton");
    Wait(20);
    const auto& switchButton = *In(post, "SwitchButton")->Get<GameUI::UIComponent>();
    // Taps 40 to the right of the middle and repeats that until the switch shows On, because a
    // single tap might come too early.
    ASSERT_TRUE(Until([&] {   // at the right end of the switch
        finger.Tap(MiddleOf(switchButton) + Vector2{40, 0});
        Wait(20);
        return Visible(post, "On");
    }));
    Press(post, "Add");
    Press(post, "Minus");
    Press(post, "Position4");
    Picture("team_post");
    Press(post, "CheckBtn");
    ASSERT_TRUE(Until([&] { return !Shown(post.c_str()); }));

    // A copy, so that the messages below don't depend on what the manager holds later.
    const std::string id = team.TeamID();
    EXPECT_NE(
        BobSays(Id::ApplyBattleTeam, Format(R"({{"battleTeamId":"{0}","flag":1}})", id)).find(R"("code":0)"),
        std::string::npos);
    BobSays(Id::CommitApplyContent, Format(R"({{"battleTeamId":"{0}","reqContent":"Take me"}})", id));
    ASSERT_TRUE(Until([&] { return team.IsHaveApplyListToHandle(); }));
    Press(info, "MgrBtn");
    Press(info, "ApplyMgrBtn");
    Await(applies, "AgreeBtn");
    Picture("team_applies");
    // Opening the list is enough to count as having seen it, even though Bob's application is
    // still undecided.
    EXPECT_FALSE(team.IsHaveApplyListToHandle());
    PressRow(applies, "Content", 0, "selfMail");
    Await(applies, "selfMailReadTag");
    // Cutting happens on the server's side, so the client has to notice it first. Otherwise the
    // following steps could still run against the old connection.
    const auto loseConnection = [&] {
        server.Do(CutConnections);
        ASSERT_TRUE(Until([] { return !NetManager::Instance().GetRemote(RemoteType::LOBBY)->Ready(); }));
        AwaitAnswers();
    };
    loseConnection();   // she can still decide
    // While Ann's team is full, Bob has to wait.
    const auto fill = [&](std::initializer_list<const char*> statements) {
        server.Do([&](DevServer::World& world) {
            for (const char* const statement : statements) world.database.Do(statement);
        });
    };
    // The recursion counts from 100 to 130, which makes 31 accounts. Their roles are 5100 to 5130,
    // and these become ordinary members of team 1. Accounts come first because the roles are
    // selected from them, and the members from the roles.
    fill({"INSERT INTO accounts (id, name, salt, digest) WITH RECURSIVE n(i) AS (SELECT 100 UNION SELECT i + "
          "1 "
          "FROM n WHERE i < 130) SELECT i, 'member' || i, '', '' FROM n",
          "INSERT INTO roles (id, account) SELECT 5000 + id, id FROM accounts WHERE id >= 100",
          "INSERT INTO teamMembers (role, team, title, time) SELECT id, 1, 3, 0 FROM roles WHERE id > 5000"});
    PressRow(applies, "Content", 0, "AgreeBtn");
    ASSERT_TRUE(Until([&] {
        return Shown("WindowHintPanel") && Text("WindowHintPanel", "ContentText") == "This team is full.";
    }));
    // The refusal must not use up the application.
    EXPECT_TRUE(Visible(applies, "AgreeBtn"));
    // Removes just the 31 extra members; the condition matches the range of their role numbers.
    fill({"DELETE FROM teamMembers WHERE role > 5000"});
    PressRow(applies, "Content", 0, "AgreeBtn");
    ASSERT_TRUE(Until([&] { return Bob(); }));

    fill({"DELETE FROM teamMembers WHERE title = 1"});   // she is removed without hearing of it
    // Nothing has told the client about the removal, so the new connection is what makes it find
    // out and show the search for teams.
    loseConnection();
    Await("LobbyBattleTeamRecruitPanel", "SearchBtn");
}

// Ann has a letter with an invitation and also gets a direct one. Accepting the direct one must
// leave the letter alone; only answering the letter itself removes it.
TEST_F(TeamsThreadsTest, ALetterIsRemovedOnlyWithItsOwnInvitation) {
    const std::string letter = "MessageSystemEmailPanel";
    // A reference to the live list, so the sizes below follow later changes.
    const auto& letters = EmailDataMgr::Instance().GetEmailList();
    BobSays(Id::CreateBattleTeam, R"({"name":"Night Owls","nameAbbr":"OWL","medal":2})");
    std::string annUid;
    server.Do([&](DevServer::World& world) {
        const DevServer::Role ann = world.accounts.RoleOf("ann");
        annUid = std::to_string(ann);
        // The command makes this letter an invitation to team 1 from Bob, which the wait below
        // confirms through TeamInvitation.
        SendMail(world, ann, {.title = "Night Owls", .command = {"100", "1", bobUid, "Come"}});
    });
    ASSERT_TRUE(Until([&] { return !letters.empty() && letters[0]->TeamInvitation; }));
    letters[0]->read = 1;
    const std::size_t count = letters.size();
    GameUI::UIHelper::ShowPanel(letter, {openedLetter = letters[0]});
    // While Ann reads it, a request arrives, too.
    BobSays(Id::InviteFriendToJoinBattleTeam,
            R"({"battleTeamId":"1","uids":[")" + annUid + R"("],"recContent":""})");
    Await("UserCheckPanel", "OkButton");
    Wait(40);   // before that, the tap would have been for something else
    Press("UserCheckPanel", "OkButton");
    ASSERT_TRUE(Until([] { return BattleTeamDataMgr::Instance().IsHaveBattleTeam(); }));
    // Leaves time for a wrong removal to show, as the next two checks would pass too easily right
    // away.
    Wait(10);
    ASSERT_TRUE(Visible(letter, "AgreeButton"));
    EXPECT_EQ(letters.size(), count);

    // From an ordinary member: Ann only applies to the team.
    server.Do([&](DevServer::World& world) {
        // Only Bob stays, and he loses the captain's title in the next statement. The invitation
        // is then entered by hand, so that the letter has something to answer.
        world.database.Do("DELETE FROM teamMembers WHERE role != ?", *bob->role);
        world.database.Do("UPDATE teamMembers SET title = 3");
        world.database.Do("INSERT INTO teamInvitations (role, team, inviter) VALUES (?, 1, ?)",
                          world.accounts.RoleOf("ann"), *bob->role);
    });
    std::string hint;
    GameUI::Window::reader = [&](const std::string& text) { hint = text; };
    Press(letter, "AgreeButton");
    // The hint is printed on failure, since it tells how the server answered.
    EXPECT_TRUE(Until([&] { return letters.size() < count; })) << hint;
    EXPECT_EQ(hint, "Lobby.Legion.ChatApply");
    EXPECT_FALSE(Shown(letter.c_str()));
    GameUI::Window::reader = nullptr;
}
}   // namespace
