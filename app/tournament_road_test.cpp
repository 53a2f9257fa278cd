/*
 * Plays cups between battle teams: Ann uses the lobby's screens, while Bob is a bare connection on
 * the server. The constructor gives both of them heroes, founds and signs up Bob's team, and asks
 * for Ann's, which most tests await first. The tests push the cup on with SkipWaiting instead of
 * letting its clock run, and poll with Until for what the client shows or has stored. Code inside
 * server.Do works on the server's state, the code around it on the client's.
 */
#include "app/battle_road.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/forms/ui_radio.h"
#include "devserver/connection.h"
#include "devserver/goods.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/teams/screens/team_panels.h"
#include "lobby/teams/team_requests.h"
#include "lobby/tournaments/tournament_model.h"
#include "protocol/messages/battle_results.h"
#include "protocol/messages/battle_teams.h"
#include "protocol/messages/room_requests.h"
#include "protocol/messages/tournaments.h"

namespace {
namespace Id = GameMsg::ELobbyMsgProto;

// Ann is in the lobby, and leads a team; Bob leads the other one.
class TournamentRoadThreadsTest : public BattleRoad {
protected:
    TournamentRoadThreadsTest() {
        // Answers each confirmation window that has a callback with OK, so that no test has to
        // press it.
        GameUI::Window::player = [](const GameUI::WindowConfirmStruct& question) {
            if (question.okCallback) question.okCallback(true);
        };
        BobComes();
        server.Do([&](DevServer::World& world) {
            for (const char* const name : {"ann", "bob"})
                for (int hero = 1001; hero <= 1010; ++hero)
                    DevServer::Give(world, world.accounts.RoleOf(name), {DevServer::GoodsKind::Hero, hero});
            // Bob's team is the first and has the id 1, with which he signs it up in the next
            // line. Ann's comes second and is team 2, as the test of the final relies on.
            bob->Answer(Id::CreateBattleTeam, R"({"name":"Sea Dogs","nameAbbr":"SEA","medal":2})");
            bob->Answer(Id::SignCompetition, R"({"battleTeamId":"1","cpId":1,"flag":1})");
        });
        AwaitLobby();
        // This only sends the request. A test that needs the team waits until the member list is
        // no longer empty.
        BattleTeamMsgMgr::SendCreateMsgToServer(3, "Night Owls", "OWL");
    }

    // The player is global and would otherwise go on answering windows after this test.
    ~TournamentRoadThreadsTest() override { GameUI::Window::player = nullptr; }

    // Asks the manager anew at each call, so that a polled condition sees the message that is
    // current at that moment. As it is static, lambdas without captures can use it.
    static const TournamentSettingMsg& Cup() {
        return TournamentSettingMsgMgr::Instance().CurrentActiveMsg();
    }
};

TEST_F(TournamentRoadThreadsTest, TwoTeamsSignUpPlayAndOneAdvances) {
    const std::string now = "LobbyBattleteamTournamentMsgPanel", call = "WindowCpInvitePanel",
                      room = "LobbyArenaCompetitionRoomPanel", end = "CompetitionEndPanel";
    ASSERT_TRUE(Until([] { return !BattleTeamMemberMgr::Instance().MemberList().empty(); }));
    Press("LobbyMainNewPanel", "TournamentBtn");
    Picture("cup_show");
    Press("LobbyBattleTeamTournamentShowPanel", "JointBtn");
    Await(now, "ApplyNoCostBth");
    Picture("cup_open");
    // Bob's team is already signed up, so he first withdraws with flag 2, which gives 0/8, and
    // then signs up again with flag 1, which gives 1/8. Each step thus changes the number that Ann
    // sees.
    for (const auto& [flag, teams] : {std::pair(2, "0/8"), {1, "1/8"}}) {   // Ann sees what other teams do
        server.Do([&](DevServer::World&) {
            bob->Answer(Id::SignCompetition, Format(R"({{"battleTeamId":"1","cpId":1,"flag":{0}}})", flag));
        });
        EXPECT_TRUE(Until([&] { return Text(now, "AlreadyApplyNumText") == teams; }));
    }
    Press(now, "ApplyNoCostBth");
    Await(now, "CancelApplyBth");
    // Bob's team and now her own.
    EXPECT_EQ(Text(now, "AlreadyApplyNumText"), "2/8");
    Picture("cup_signed");

    // The cup begins, and calls Ann to her match.
    server.Do([](DevServer::World& world) { world.cups.SkipWaiting(); });
    Picture("cup_call");
    Press(call, "OkButton");
    Await(room, "BlueName");
    Picture("cup_room");
    EXPECT_TRUE(Visible(room, "OwnRed"));
    // A captain can drag players to other seats, and can still take an empty one by tapping it.
    const auto second = [&](const char* control) {
        // The row at index 1 is looked up at each call, because the list may have changed since
        // the last one.
        GameUI::UIList& seats = *In(room, "CompetitionSeats")->Get<GameUI::UIList>();
        return seats.GetListItemAtIndex(1)->Owner().Find(control)->Get<GameUI::UIComponent>();
    };
    finger.Tap(MiddleOf(*second("SwitchBtn")));
    // The bar shows that somebody now sits on the second seat.
    EXPECT_TRUE(Until([&] { return second("HasBar")->Active(); }));
    // Joining the names checks both sides at once: Bob's team is blue and Ann's red, which agrees
    // with OwnRed above.
    EXPECT_EQ(Text(room, "BlueName") + Text(room, "RedName"), "Sea Dogs (SEA)Night Owls (OWL)");
    server.Do([&](DevServer::World& world) {
        // Bob isn't told here which room is his, so all open ones are searched for one that has a
        // seat for him; SeatFor is negative where there is none. He enters with that room's own
        // password.
        for (const auto& [id, open] : world.rooms.All())
            if (world.cups.SeatFor(open, *bob->role) >= 0)
                bob->Answer(
                    Id::CpRoom_Enter,
                    Format(
                        R"({{"roomId":{0},"password":"{1}","roomsid":"","extention":{{"from":0,"ladderLevel":0}}}})",
                        id, open.password));
        // Only now, with both captains in the room, does the match go on to the choice of heroes.
        world.cups.SkipWaiting();
    });

    // Computers fill both sides. When Bob's connection breaks, the seat is kept, and the computer takes over.
    AwaitChoice();
    // This destroys his connection, and does it in the server's turn, as the server uses it too.
    server.Do([&](DevServer::World&) { bob = nullptr; });
    ChooseHero();
    server.Do([](DevServer::World& world) {   // nobody waits for Bob
        const auto room = world.rooms.TeamRoomOf(world.accounts.RoleOf("ann"));
        // A deadline of 1 is long past, so the room goes on without waiting for him.
        room->until = 1;
    });
    ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle); }));
    // Each poll lets the server compute another 100 frames, so the battle runs to its natural end
    // much faster than it would by the clock.
    ASSERT_TRUE(Until([&] {
        server.Do([](DevServer::World& world) { world.battles.RunFrames(100); });
        return Visible("BattleEndShowEffect", "continueBtn");
    }));
    Press("BattleEndShowEffect", "continueBtn");
    Picture("cup_end");
    Press(end, "ContinueBtn");
    ReadResults();

    // The table shows the result.
    Await("LobbyMainNewPanel", "TournamentBtn");
    Wait(60);   // until the lobby has appeared
    Press("LobbyMainNewPanel", "TournamentBtn");
    // Which of the two buttons is there depends on whether her team is still in the cup, and may
    // change, so it is asked for at each use.
    const auto table = [&] {   // her team may be out
        return Visible(now, "HaveApplyPromotedTableBth") ? "HaveApplyPromotedTableBth"
                                                         : "NoApplyPromotedTableBth";
    };
    ASSERT_TRUE(Until([&] { return Visible(now, table()) && Cup().IsPunish; }));
    Picture("cup_on");
    // Presses again at each poll, with the button chosen anew, until the table is really open.
    ASSERT_TRUE(Until([&] {   // the other button may take its place at any moment
        TryPress(now, table());
        return Visible("LobbyBattleTeamPromotedTablePanel", "ChampionTree");
    }));
    Picture("cup_table");
    // The two teams of the match stand side by side in the tree, at places 0 and 1 of row 3.
    const auto node = [](int place) { return Cup().PromotedTableMsg.GetNodeFromChampionTree(3, place); };
    EXPECT_EQ(node(0).Team.TeamSName + node(1).Team.TeamSName, "SEAOWL");
    // Who wins the battle isn't fixed, so this only asks that exactly one of the two is marked as
    // the winner.
    EXPECT_NE(node(0).Is(TeamMsgStateEnum::Win), node(1).Is(TeamMsgStateEnum::Win));
}

// Ann's next match is called while she is still looking at the results of the last one.
TEST_F(TournamentRoadThreadsTest, AdvancingTeamsAreCalledToTheirNextMatch) {
    const std::string call = "WindowCpInvitePanel", room = "LobbyArenaCompetitionRoomPanel";
    ASSERT_TRUE(Until([] { return !BattleTeamMemberMgr::Instance().MemberList().empty(); }));
    BattleTeamMsgMgr::SignCompetition(1, SignFlag::SignUp);
    ASSERT_TRUE(Until([] { return Cup().IsHaveApplyTeam; }));
    // Takes the cup one step further; the test calls it for the start, for the missing opponent
    // and for the next match.
    const auto hurry = [&] { server.Do([](DevServer::World& world) { world.cups.SkipWaiting(); }); };
    hurry();
    Press(call, "OkButton");
    Await(room, "BlueName");
    hurry();   // Bob doesn't come, so there is no battle
    Await("CompetitionEndPanel", "ContinueBtn");
    Picture("cup_alone");
    EXPECT_EQ(Text("CompetitionEndPanel", "RiseText"), "Your team goes on!");
    Press("CompetitionEndPanel", "ContinueBtn");
    Await("LobbyMainNewPanel", "TournamentBtn");
    // No battle is fought here: the state alone is set, to make the client believe that she is in
    // one when the call comes.
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Battle);
    hurry();
    // The call must have had time to arrive, or its absence in the next check would mean nothing.
    AwaitAnswers();
    Wait(10);
    EXPECT_FALSE(Shown(call.c_str()));   // there are no calls during a battle
    // The scenes pass as they do after a real battle, results first and then the lobby, where the
    // call that was held back has to appear.
    SceneUniverseMgr::Instance().RunWithScene(SceneType::BattleResult);
    Wait(30);
    SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
    Await(call, "OkButton");
    Picture("cup_called_late");
    Press(call, "OkButton");
    Await(room, "BlueName");
    Picture("cup_next_room");
}

TEST_F(TournamentRoadThreadsTest, PastTournamentsAndTeamRanksAreShown) {
    const std::string now = "LobbyBattleteamTournamentMsgPanel", seasons = "LobbyBattleTeamSeasonPanel",
                      ranks = "LobbyBattleTeamRankPanel", dates = "LobbyBattleTeamTournamentSchedulePanel";
    ASSERT_TRUE(Until([] { return !BattleTeamMemberMgr::Instance().MemberList().empty(); }));
    BattleTeamMsgMgr::SignCompetition(1, SignFlag::SignUp);
    ASSERT_TRUE(Until([] { return Cup().IsHaveApplyTeam; }));
    // Nobody comes to the matches, until the cup is over.
    ASSERT_TRUE(Until([&] {
        // Looks before it skips, so that nothing is pushed on any more once the cup is over.
        bool isOver = false;
        server.Do([&](DevServer::World& world) {
            isOver = world.cups.All().back().IsOver();
            if (!isOver) world.cups.SkipWaiting();
        });
        return isOver;
    }));
    // Her team was called to matches as well, and the window would lie over the screens that
    // follow.
    Press("WindowCpInvitePanel", "CancelButton");
    Wait(100);   // the final has just begun, and counts from the next second on
    GameUI::UIHelper::ShowPanel("LobbyBattleTeamPanel_Captain", {teamTab = "TournamentTab"});
    ASSERT_TRUE(Until([&] { return Text(now, "DateLabel") == "This tournament is over."; }));
    Press(now, "NoApplySessionMsgBtn");
    Await(dates, "DynamicSlider");
    Picture("cup_dates");
    Press(dates, "closeBtn");
    // The dates must be gone before the tab beneath them can be pressed.
    ASSERT_TRUE(Until([&] { return !Visible(dates, "closeBtn"); }));

    Press("LobbyBattleTeamTournamentPanel", "RecordTab");
    ASSERT_TRUE(Until([&] { return Text(seasons, "NameText") == LocalText("Cup.1"); }));
    Picture("cup_past");
    // The row of a past cup has one of these boxes, depending on its state. Pressing it opens the
    // list of battles.
    for (const char* const box : {"NormalStateCheck", "HotStateCheck"})
        if (Visible(seasons, box)) Press(seasons, box);
    ASSERT_TRUE(Until([&] { return Text(seasons, "BattleNameText") != ""; }));
    Picture("cup_battles");

    GameUI::UIHelper::ShowPanel("LobbyRankListPanel");
    ASSERT_TRUE(Until([&] { return In("LobbyRankListPanel", "ToggleGroup"); }));
    Wait(60);   // until it has its first list
    In("LobbyRankListPanel", "ToggleGroup")->Get<GameUI::UIRadioGroup>()->SelectRadio("BattleTeam");
    // The panel can be there before its data, so a score other than 0 is awaited, too.
    ASSERT_TRUE(Until([&] { return Visible(ranks, "LNameText") && Text(ranks, "ScoreNumText") != "0"; }));
    Picture("cup_ranks");
}

// Ann's team wins each of its matches without her.
TEST_F(TournamentRoadThreadsTest, WinningTheFinalAnnouncesTheCup) {
    using namespace DevServer;
    const std::string end = "CompetitionEndPanel";
    ASSERT_TRUE(Until([] { return !BattleTeamMemberMgr::Instance().MemberList().empty(); }));
    BattleTeamMsgMgr::SignCompetition(1, SignFlag::SignUp);
    ASSERT_TRUE(Until([] { return Cup().IsHaveApplyTeam; }));
    // With eight places there are three rounds, 8 to 4 to 2 to 1, so two victories lead on and the
    // third wins the cup.
    for (const char* const resultText :
         {"Your team goes on!", "Your team goes on!", "You have won the cup!"}) {
        // Skips until team 2, Ann's, has a match without a winner. Then the match is ended on the
        // spot, with a result made up for it, and the loop stops.
        ASSERT_TRUE(Until([&] {
            bool isPlaying = false;
            server.Do([&](World& world) {
                const Cups::Match* const match = world.cups.All().back().Last(2);
                isPlaying = match && match->winner < 0;
                if (!isPlaying) return world.cups.SkipWaiting();
                GameMsg::MsgPvpBattleResult result;
                // The comparison gives the side's number: 1 if Ann's team is second in the match,
                // otherwise 0. For the teams {1, 2} it is 1, and that side's camp wins.
                result.WinCamp = std::uint32_t(Room::CampOf(match->teams[1] == 2));
                const Room& room = *world.rooms.Find(match->room);
                // The cup takes the result first, while the room still exists; closing it earlier
                // would leave the reference dangling.
                world.cups.End(room, &result);
                world.rooms.Close(room, Rooms::Reason::BATTLE_END);
            });
            return isPlaying;
        }));
        // The call to the match may come up at any time before the results do, so it is declined
        // whenever it is there.
        ASSERT_TRUE(Until([&] {
            TryPress("WindowCpInvitePanel", "CancelButton");
            return Visible(end, "RiseText");
        }));
        EXPECT_EQ(Text(end, "RiseText"), resultText);
        Picture("cup_won");
        // Closes the results, so that the next round can't mistake this text for its own.
        Press(end, "ContinueBtn");
    }
}

// Ann runs the cup, in which only Bob's team plays.
TEST_F(TournamentRoadThreadsTest, TheOrganizerOpensARoomForTwoTeams) {
    const std::string create = "LobbyArenaCreatePanel", select = "LobbyCustomMatchCpSelectPanel",
                      room = "LobbyArenaCpCustomRoomPanel", waiver = "LobbyPenalizeWaiverPanel";
    // This switch is global, and is turned off again at the end for the tests that follow.
    DefineConfigMgr::SupportCompotition = true;
    server.Do([](DevServer::World& world) { world.cups.SkipWaiting(); });
    GameUI::UIHelper::ShowPanel(create);
    Press(create, "Compotition");
    // Gives the first visible button, or null as long as the list or its buttons are missing,
    // which lets Until wait for it directly.
    const auto open = [&]() -> GameUI::UIButton* {   // for the match that is waiting
        SceneObject* const list = In(select, "TeamMsgContent");
        for (auto* const button :
             list ? list->GetAllBelow<GameUI::UIButton>() : std::vector<GameUI::UIButton*>())
            if (button->Visiable()) return button;
        return nullptr;
    };
    ASSERT_TRUE(Until(open));
    Picture("cup_matches");
    // Asks for the button again, as the list may have been filled anew since it was found.
    finger.Tap(MiddleOf(*open()));
    Press(room, "PenalizeWaiverBtn");
    Press(waiver, "Team1Check");
    Picture("cup_waiver");
    Press(waiver, "WaiverBtn");
    EXPECT_TRUE(Until([&] { return !Visible(waiver, "WaiverBtn"); }));
    DefineConfigMgr::SupportCompotition = false;
}

// Ann's match is called while she plays with friends, in whose party she is afterwards. From the results, one
// press leads to the match's room.
TEST_F(TournamentRoadThreadsTest, AMatchCallWaitsUntilAnotherBattleEnds) {
    ASSERT_TRUE(Until([] { return !BattleTeamMemberMgr::Instance().MemberList().empty(); }));
    BattleTeamMsgMgr::SignCompetition(1, SignFlag::SignUp);
    ASSERT_TRUE(Until([] { return Cup().IsHaveApplyTeam; }));
    Press("LobbyMainNewPanel", "zidingyiButton");
    Press("LobbyArenaCreatePanel", "CreateButton");
    Press("LobbyArenaCustomRoomPanel", "StartButton");
    ChooseHero();
    ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle); }));
    server.Do([](DevServer::World& world) { world.cups.SkipWaiting(); });
    // The client knows of the match from here on. Without this, a missing window could just mean
    // that the news was still on its way.
    ASSERT_TRUE(Until([] { return Cup().RoomInfo.has_value(); }));
    Wait(20);
    EXPECT_FALSE(Shown("WindowCpInvitePanel"));
    server.Do([](DevServer::World& world) { world.battles.EndAll(); });
    Press("BattleEndShowEffect", "continueBtn");
    Picture("cup_call_in_results");
    Press("WindowCpInvitePanel", "OkButton");
    Await("LobbyArenaCompetitionRoomPanel", "BlueName");
    Wait(20);
    EXPECT_FALSE(Shown("WindowCpInvitePanel"));
    // Following the call must have taken her out of the room of her friends, so that only the
    // match's room is left.
    server.Do([](DevServer::World& world) {
        EXPECT_EQ(world.rooms.RoomsOf(world.accounts.RoleOf("ann")).size(), 1u);
    });
    Picture("cup_room_after_battle");
}
}   // namespace
