/*
 * Plays the lobby's JSON messages to the tournament handlers, then checks what they leave in the
 * shared managers, which events they raise and what the result screen shows. The first fixture
 * registers the handlers, picks the events to record and sets the lobby's clock to a fixed moment,
 * so that dates can be given relative to it. Tests that need a tournament send a list first and
 * then look at the current one. The second fixture needs no messages: it builds the bracket's tree
 * from a small layout.
 */
#include "base/system_time.h"
#include "core/ui/test_stage.h"
#include "lobby/lobby_module.h"
#include "lobby/login/message_stage.h"
#include "lobby/teams/events.h"
#include "lobby/teams/team_model.h"
#include "lobby/tournaments/competition_end.h"
#include "lobby/tournaments/events.h"
#include "lobby/tournaments/screens/binary_tree.h"
#include "lobby/tournaments/screens/match_panels.h"
#include "lobby/tournaments/tournament_records.h"
#include <gtest/gtest.h>

namespace {
namespace Event = BattleTeamEvent;
using enum SettingMsgState;

struct Tournaments : testing::Test, MessageStage {
    Tournaments() {
        RegisterTournaments();
        // ReactionTo returns as text what a message has set off: the numbers of the events named
        // here, or an error code such as "12001 ". An event that is missing here would go
        // unnoticed.
        Listen({Event::LOBBYBATTLETEAM_REFRESHREDPOINT, Event::LOBBYBATTLETEAM_TOURNAMENTSIGNRESPONSE,
                Event::LOBBYBATTLETEAM_REFRESHSETTINGDATA, Event::LOBBYBATTLETEAM_NSGSTATECHANGE,
                Event::LOBBYBATTLETEAM_REQPROMOTED_RESPONSE, Event::LOBBYBATTLETEAM_REQSCHEDULE_RESPONSE,
                Event::LOBBYBATTLETEAM_TOURNAMENT_RESPONSE, Event::LOBBYBATTLETEAM_SHOWROOMALERTMSG});
        // The clock is set in milliseconds, while the dates in messages and FromStamp count
        // seconds.
        Clocks::Lobby().Calibration(now * 1000);
    }

    static TournamentSettingMsgMgr& All() { return TournamentSettingMsgMgr::Instance(); }

    // Signing up is open for an hour.
    std::string List(std::initializer_list<int> ids, const char* more = "") {
        // Each entry is open for signing up from a minute before now until an hour after it, and
        // the match dates all fall on that last moment. The text in more goes inside each entry,
        // so it has to begin with a comma. The separator goes before an entry and is empty for the
        // first, while text is still empty.
        std::string text;
        for (const int id : ids)
            text +=
                Format(R"({4}{{"cpId":{0},"signStartTime":{1},"signEndTime":{2},"matchStartTime":{2},)"
                       R"("matchEndTime":{2},"spendType":0,"spendNum":0,"reqLadderLevel":0,"teamLimit":8,)"
                       R"("signTeamNum":3,"reqMemberNum":5{3}}})",
                       id, now - 60, now + 3600, more, text.empty() ? "" : ",");
        return ReactionTo("QueryAllCompetitionResponse", R"({"code":0,"res":[)" + text + "]}");
    }

    // 64 bits wide because the constructor multiplies it by 1000, which gives 1,790,000,000,000
    // and would overflow an int.
    static constexpr std::int64_t now = 1'790'000'000;
};

TEST_F(Tournaments, FollowTheClock) {
    // The end is moved up to the next midnight, so 18:30 on March 1 becomes 0:00 on March 2, while
    // the date to show stays at 18:30. An end that is already at midnight must not move on by
    // another day.
    const DateTime start(2026, 3, 1, 10), evening(2026, 3, 1, 18, 30);
    TournamentDateGroup dates;
    dates.UpdateDateTimeSpecial(start, evening);
    EXPECT_EQ(dates.EndDateTime, DateTime(2026, 3, 2));
    EXPECT_EQ(dates.ShowEndDateTime, evening);
    dates.UpdateDateTimeSpecial(start, DateTime(2026, 3, 2));
    EXPECT_EQ(dates.EndDateTime, DateTime(2026, 3, 2));

    TournamentSettingMsg tournament;
    const auto at = [](int seconds) { return DateTime::FromStamp(now + seconds); };
    // Seconds from now. The zeros test the limits: a period includes its first moment but not its
    // last. In the second row signing up and the match have both begun, and signing up wins; in
    // the third, signing up ends right now and the match is a second away, so the teams wait.
    const struct {
        int signUp, signEnd, begin, end;
        SettingMsgState state;
    } cases[] = {{1, 2, 3, 4, BeforeApply},
                 {0, 1, 0, 4, DuringApply},
                 {-1, 0, 1, 4, DuringWaitingBegin},
                 {-2, 0, 0, 4, DuringGaming},
                 {-4, -3, -2, 0, GameEnd}};
    // One tournament goes through the rows in turn. SetCurrentState returns whether the state has
    // changed, so neighbouring rows need different states, and a second call with the same dates
    // returns false.
    for (const auto& [signUp, signEnd, begin, end, state] : cases) {
        tournament.ApplyDateGroup.UpdateDateTime(at(signUp), at(signEnd));
        tournament.GamingDateGroup.UpdateDateTime(at(begin), at(end));
        EXPECT_TRUE(tournament.SetCurrentState());
        EXPECT_EQ(tournament.CurrentSettingState(), state);
        EXPECT_FALSE(tournament.SetCurrentState());
    }
}

// The first entry of a list becomes the current tournament. The red point shows only once there is
// one that the team has not signed up for.
TEST_F(Tournaments, FollowTheLatestListFromTheLobby) {
    List({1, 2}, R"(,"isSign":1)");
    EXPECT_EQ(All().CurrentActiveMsg().TournamentId, 1);
    EXPECT_TRUE(All().CurrentActiveMsg().IsHaveApplyTeam);
    EXPECT_FALSE(All().CanShowRedPoint());
    // This time the entry has no isSign, which has to undo the sign-up from the first list.
    // Tournament 1 is no longer listed but can still be looked up.
    List({2});
    EXPECT_EQ(All().CurrentActiveMsg().TournamentId, 2);
    EXPECT_FALSE(All().CurrentActiveMsg().IsHaveApplyTeam);
    EXPECT_TRUE(All().CanShowRedPoint());
    EXPECT_TRUE(All().TryGetSettingMsg(1));

    // A failed sign-up only reports its code and leaves the tournament as it was. The successful
    // one marks the team as signed up and replaces the 3 teams from the list with 4.
    EXPECT_EQ(ReactionTo("SignCompetitionResponse", R"({"code":12001})"), "12001 ");
    EXPECT_FALSE(All().CurrentActiveMsg().IsHaveApplyTeam);
    EXPECT_EQ(ReactionTo("SignCompetitionResponse", R"({"code":0,"cpId":2,"signTeamNum":4,"flag":1})"),
              Words(int(Event::LOBBYBATTLETEAM_TOURNAMENTSIGNRESPONSE)));
    EXPECT_TRUE(All().CurrentActiveMsg().IsHaveApplyTeam);
    EXPECT_EQ(All().CurrentActiveMsg().HaveApplyNum, 4);
}

TEST_F(Tournaments, ARoomStaysUntilTheLobbyClosesIt) {
    List({1});
    // The optional room is a piece of JSON that begins with a comma, as in List.
    const auto push = [&](int flag, const char* room = "") {
        return ReactionTo("PushCpRoomInfoUpdate",
                          Format(R"({{"cpType":1,"cpId":1,"flag":{0}{1}}})", flag, room));
    };
    // 0 stands for no room.
    const auto room = [] {
        return All().CurrentActiveMsg().RoomInfo ? All().CurrentActiveMsg().RoomInfo->roomId : 0;
    };
    // An alert can come before there is a room to enter.
    EXPECT_EQ(push(1), Words(int(Event::LOBBYBATTLETEAM_SHOWROOMALERTMSG)));
    EXPECT_EQ(room(), 0);
    push(1, R"(,"cpRoomInfo":{"roomId":7,"roomsid":"s","password":"p","time":1,"state":1,"roomType":5000})");
    EXPECT_TRUE(All().CurrentActiveMsg().IsRoomOpen());
    // A push without a room must not remove the one that is known; here only flag 3 does.
    push(1);
    EXPECT_EQ(room(), 7);
    push(3);
    EXPECT_EQ(room(), 0);
}

TEST_F(Tournaments, TheBracketShowsWhoAdvances) {
    List({1});
    // Ends with a comma so that nodes can be strung together; the last comma is removed below, as
    // JSON does not allow it.
    const auto node = [](int flag, int score, const char* team = R"("teamId":"t",)") {
        return Format(R"({{"flag":{0},{2}"score":{1}}},)", flag, score, team);
    };
    // Neighbours play each other, which gives four pairs: 1 to 2, a draw at 2 to 2, a team without
    // an opponent, and a team whose opponent has flag 5.
    std::string nodes = node(4, 1) + node(4, 2) + node(4, 2) + node(4, 2) + node(2, 0) + node(2, 0, "") +
                        node(4, 3) + node(5, 0);
    nodes.pop_back();
    EXPECT_EQ(
        ReactionTo("QueryCpVersusListResponse",
                   R"({"code":0,"cpId":1,"lookTopStep":8,"versusList":[{"step":8,"list":[)" + nodes + "]}]}"),
        Words(Format("{0}=1", int(Event::LOBBYBATTLETEAM_REQPROMOTED_RESPONSE))));
    using enum TeamMsgStateEnum;
    // The higher score wins, and in a draw the first of the pair. The team without an opponent is
    // Lucky. Where the opponent has flag 5, only that side gets a result, Abstention, and the
    // other stays at None.
    const TeamMsgStateEnum results[] = {
        Lose, Win, Win, Lose, Lucky, TeamMsgStateEnum::None, TeamMsgStateEnum::None, Abstention};
    const auto& table = All().CurrentActiveMsg().PromotedTableMsg;
    // The level is the power of two in the step: step 8 is level 3, with nodes 0 to 7.
    for (int i = 0; i < 8; ++i) EXPECT_EQ(table.GetNodeFromChampionTree(3, i).teamMsgState, results[i]) << i;
    EXPECT_EQ(table.GetNodeFromChampionTree(3, 5).NodeState, TreeNodeState::Dirty);
    // Nothing was sent about third place, so that tree stays empty. The steps still go from 1 to
    // 8, although only step 8 was sent, because lookTopStep gives the size of the table.
    EXPECT_EQ(table.GetNodeFromThirdTree(1, 0).NodeState, TreeNodeState::None);
    EXPECT_EQ(table.Steps(), (std::vector{1, 2, 4, 8}));

    // The response only contains the stages that have changed.
    const char* const goesOn =
        R"({"code":0,"cpId":1,"lookTopStep":8,"versusList":[{"step":4,"list":[{"flag":1}]}]})";
    // Level 3 keeps its teams although this response leaves it out, and level 2 gets a node that
    // has no team yet.
    ReactionTo("QueryCpVersusListResponse", goesOn);
    EXPECT_EQ(table.GetNodeFromChampionTree(3, 0).NodeState, TreeNodeState::CatchTeam);
    EXPECT_EQ(table.GetNodeFromChampionTree(2, 0).NodeState, TreeNodeState::Empty);
    // A response without any versusList, on the other hand, empties the table.
    ReactionTo("QueryCpVersusListResponse", R"({"code":0,"cpId":1,"lookTopStep":8})");
    EXPECT_EQ(table.GetNodeFromChampionTree(3, 0).NodeState, TreeNodeState::None);
}

TEST_F(Tournaments, RecordsComeInPages) {
    BattleTeamTournamentDataMgr& records = BattleTeamTournamentDataMgr::Instance();
    // Set first so that the false below can only come from the response.
    records.CanContinueQuery = true;
    // This response, with code 12030, ends the paging, yet the two tournaments in it have to be
    // stored.
    ReactionTo("QueryCpRecordsResponse",
               R"({"code":12030,"offset":2,"list":[{"cpId":1,"matchStartTime":1,"matchEndTime":2,"rank":3},)"
               R"({"cpId":2,"matchStartTime":1,"matchEndTime":2}]})");
    EXPECT_FALSE(records.CanContinueQuery);
    ASSERT_EQ(records.Tournament().size(), 2u);
    // Fills in the matches of tournament 1 from the page above. The final comes last here and has
    // neither teams nor a record.
    ReactionTo(
        "QueryCpVersusesResponse",
        R"({"code":0,"cpId":1,"list":[{"step":8,"startTime":5,"expendTime":1,"winTeamId":"a","battleRecordId":"9",)"
        R"("rType":1,"records":[{"teamId":"a","name":"A","nameAbbr":"A","medal":1,"kill":4},)"
        R"({"teamId":"b","name":"B","nameAbbr":"B","medal":1,"kill":2,"camp":1}]},)"
        R"({"step":1,"startTime":7,"expendTime":1,"winTeamId":"a","battleRecordId":"","rType":1}]})");
    // A copy, so that sorting does not change the order in the manager.
    BattleTeamTournament tournament = *records.GetOneTournament(1);
    tournament.SortSession();
    ASSERT_EQ(tournament.Sessions.size(), 2u);
    EXPECT_EQ(tournament.Sessions[0].SessionType, 1);
    // winTeamId decides isWin. Team a has no camp in the message and keeps the default of -1,
    // while b gets 1.
    const auto* const ownTeam = tournament.Sessions[1].GetSessionInfoByTeamID("a");
    ASSERT_TRUE(ownTeam);
    EXPECT_TRUE(ownTeam->isWin);
    EXPECT_EQ(ownTeam->Camp, -1);
    EXPECT_EQ(tournament.Sessions[1].GetSessionInfoExceptTeamID("a")->Camp, 1);
}

// The wait depends on the outcome for camp 1, the player's own: 4 seconds if it goes on, 3 if it
// does not. A WinCamp of 7 belongs to neither team, and then the button is there at once. The step
// selects the words, and a null word leaves the text unchecked.
TEST_F(Tournaments, TheResultScreenOffersAContinueButton) {
    const struct {
        int won, rises, seconds;   // until the button appears
        int step;
        const char* word;
    } cases[] = {{1, 1, 4, 1, "You have won the cup!"},
                 {1, 1, 4, 2, "Third place is yours!"},
                 {1, 1, 4, 4, "Your team goes on!"},
                 {1, 0, 3, 1, nullptr},
                 {7, 1, 0, 1, nullptr}};
    for (const auto& [won, rises, seconds, step, word] : cases) {
        CompetitionEndData end;
        end.WinCamp = won;
        end.RiseCamp = rises;
        end.SelfCamp = 1;
        end.CpStep = step;
        end.TeamInfos = {{.Camp = 1, .Name = "Foxes", .Score = 2}, {.Camp = 0, .Name = "Ravens", .Score = 1}};
        CompetitionEndDataMgr::Instance().CpEndData = end;
        Open("CompetitionEndPanel");
        const auto goesOn = [&] { return Find<GameUI::UIButton>("ContinueBtn").Visiable(); };
        EXPECT_EQ(goesOn(), seconds == 0);
        // 50 frames make a second, so a wait of 4 seconds takes 200 of them.
        for (int frame = 0; frame < seconds * 50; ++frame) Frames(1);
        EXPECT_TRUE(goesOn()) << won << rises;
        if (word) EXPECT_EQ(Find<GameUI::UIText>("RiseText").text(), word);
        // Closed after each case so that the next one opens it with its own data.
        panels.HideUI("CompetitionEndPanel");
        EXPECT_EQ(TakeWords().find("null"), std::string::npos);
    }
}

// ---- The tree of a table

struct Tree : testing::Test, GameUI::TestStage {};

TEST_F(Tree, PutsAnItemOnEachNode) {
    RegisterComponents<GameUI::BinaryTree, GameUI::BinaryTreeLinesDrawer, GameUI::TreeNode>();
    // A root with two children: A is to the left and 50 off the root's line, B is on the same
    // line. The item is the template that gets copied for each node.
    Show("UIPanel P\n"
         " BinaryTreeLinesDrawer Lines size=400,200 lineWidth=4\n"
         " BinaryTree Table size=400,200 rootNode=Root template=Item content=Items\n"
         "  UIComponent Items anchor=fill\n"
         "  UIListItem Item size=10,10\n"
         "  TreeNode Root childNodes=A,B\n"
         "  TreeNode A at=-100,50 levelIndex=1\n"
         "  TreeNode B at=100,0 levelIndex=1");
    // Static because the methods of a local class cannot use the other variables of the function
    // around it.
    static std::string story;
    struct Node : GameUI::AbstractTreeNodeBusiness {
        void OnInit(GameUI::UIListItem& item) override {
            const Vector2 position = item.UiRect().PositionUi();
            story += Format("new {0},{1} ", int(position.x), int(position.y));
        }

        void OnRefresh(int level, int node) override { story += Format("{0}.{1} ", level, node); }

        void RefreshState(int, int, const Vector2&, const Vector2& parent) override {
            story += Format("<{0} ", int(parent.x));
        }
    };
    auto& table = Find<GameUI::BinaryTree>("Table");
    table.BindNodeBusiness = [] { return make<Node>(); };
    table.ShowTree();
    // Each node is created, told its state and then refreshed, the root first. Both children
    // report 0, the x of their parent. The exchange empties the story for the next check.
    EXPECT_EQ(std::exchange(story, {}), "new 0,0 <0 0.0 new -100,50 <0 1.0 new 100,0 <0 1.1 ");
    // Showing the tree again reuses the items, so nothing is new.
    table.ShowTree();
    EXPECT_EQ(std::exchange(story, {}), "<0 0.0 <0 1.0 <0 1.1 ");
    table.RefreshNode(1, 1);
    // There is no level 2, and asking for it has to do nothing. The refresh of 1.1 also leaves out
    // RefreshState.
    table.RefreshNode(2, 0);
    EXPECT_EQ(std::exchange(story, {}), "1.1 ");

    // An elbow and a straight line.
    Find<GameUI::BinaryTreeLinesDrawer>("Lines").DrawLines(table.Links());
    // The link to A bends and takes two pieces, the one to B takes one. With 4 corners each, that
    // makes 12, counted once a frame has drawn them.
    Frames();
    std::size_t corners = 0;
    for (const DrawCall& call : DrawnBy("Lines")) corners += call.mesh->vertices.size();
    EXPECT_EQ(corners, 3u * 4);
    table.DisposeTree();
}
}   // namespace
