/*
 * Runs the test program twice against one server, so that two complete clients meet in drafts,
 * duels, rooms and cups. Ann's program owns the server and starts Bob's with the same test; both
 * go through the same body and branch on IsGuest() where their parts differ. A pair of sockets
 * keeps them in step frame by frame, and a future brings back Bob's exit code. Each test begins
 * with CallBob and Gather and ends with AwaitBob, so that a failure on Bob's side also fails
 * Ann's.
 */
#include "app/battle_road.h"
#include "base/descriptor.h"
#include "battle/actors/character_director.h"
#include "battle/panels/team/battle_talk_log.h"
#include "devserver/calendar.h"
#include "devserver/connection.h"
#include "devserver/goods.h"
#include "devserver/ladder.h"
#include "devserver/player.h"
#include "devserver/signin.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/signin/weekly_login.h"
#include "lobby/teams/team_requests.h"
#include "lobby/tournaments/competition_end.h"
#include <fcntl.h>
#include <future>
#include <sys/socket.h>

namespace {
// Ann and Bob play against one another. Bob has a separate program, which also runs this test; Ann's starts
// it. After each frame, either program waits for the other's, so that time passes equally for both.
struct TwoPlayersRoadThreadsTest : BattleRoad {
    void TearDown() override {
        if (HasFatalFailure()) AwaitBob();   // Bob's output may say why
        BattleRoad::TearDown();
        // One of the tests moves the lobby's clock by three hours; the offset is global, so it is
        // put back here.
        DevServer::lobbyUtcOffsetHours = zone_;
    }

    // Both programs send a byte first and then wait for the other's, so neither can block the
    // other for good. What the byte says doesn't matter. Without a line, or once the other end is
    // closed, send fails and the program runs on alone; MSG_NOSIGNAL makes that an error instead
    // of a signal that would end it.
    void UpdateServer() override {
        BattleRoad::UpdateServer();
        char frame = 0;
        if (send(friend_.Get(), &frame, 1, MSG_NOSIGNAL) == 1) recv(friend_.Get(), &frame, 1, 0);
    }

    // The server handles everything that must happen for both in turn; its clock is Ann's.
    void Rank(DevServer::World& world) {
        // The last argument counts a victory for each of them; Gather then waits for the score
        // that results from it.
        for (const char* const name : {"ann", "bob"})
            DevServer::CountRanked(world, world.accounts.RoleOf(name), true);
    }

    void CallBob() {
        // Bob's program runs the same test, and without this it would start another one, and so
        // on.
        if (IsGuest()) return;
        // The account has to exist before his program tries to log in.
        server.Do([](DevServer::World& world) { world.accounts.Register("bob", "secret1"); });
        int ends[2];
        // Both ends are closed on exec at first, and only Bob's is then released from that. If he
        // also inherited Ann's end, the line would stay open in his program after hers had ended.
        ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends), 0);
        friend_ = Descriptor(ends[0]);
        const int bobsEnd = ends[1];
        fcntl(bobsEnd, F_SETFD, 0);   // his program inherits it
        // The shard variables are removed because they could sort out the one test that the filter
        // selects. The path names Ann's process by its number, as "self" would mean the process
        // that looks it up. Everything Bob's program prints goes to a file, which is shown when
        // something fails.
        const std::string start =
            Format("env -u GTEST_TOTAL_SHARDS -u GTEST_SHARD_INDEX PLAYER=bob SERVER={0} FRIEND={1} "
                   "/proc/{2}/exe --gtest_filter='*.{3}' > {4} 2>&1",
                   server.LoginPort(), bobsEnd, getpid(),
                   testing::UnitTest::GetInstance()->current_test_info()->name(), folder / "bob");
        // The call blocks until Bob's program ends, so it has a thread of its own. Ann's program
        // holds a copy of Bob's end all that time, and until it is closed her recv wouldn't notice
        // that he is gone.
        bob_ = std::async(std::launch::async, [=] {
            const int exitCode = std::system(start.c_str());
            close(bobsEnd);   // Ann's program no longer waits for his
            return exitCode;
        });
    }

    // Ann's frames go on while she waits, because Bob's program needs a byte from hers after each
    // of its own; simply blocking on the future would stop both. It does nothing in Bob's program,
    // or when the exit code has been fetched already.
    void AwaitBob() {
        if (!bob_.valid()) return;
        while (bob_.wait_for(std::chrono::seconds(0)) == std::future_status::timeout) Wait(1);
        EXPECT_EQ(bob_.get(), 0) << folder.Read("bob");
    }

    std::future<int> bob_;   // the exit code of Bob's program
    // The line to the other program. Bob's has none if it was started by hand.
    Descriptor friend_{std::getenv("FRIEND") ? std::atoi(std::getenv("FRIEND")) : -1};
    // The offset from before the test, for TearDown to restore.
    const int zone_ = DevServer::lobbyUtcOffsetHours;

    // Both are in the lobby, with a victory behind them.
    void Gather() {
        AwaitLobby();
        if (!IsGuest())
            ASSERT_TRUE(Until([&] {
                // Bob must be connected and also have a player in the database before anything can
                // be counted for him. The victories are added in the same call that finds him, and
                // so exactly once.
                bool isThere = false;
                server.Do([&](DevServer::World& world) {
                    const auto bob = world.accounts.RoleOf("bob");
                    isThere = world.Find(bob) && DevServer::FindPlayer(world.database, bob);
                    if (isThere) Rank(world);
                });
                return isThere;
            })) << folder.Read("bob");
        // Both programs wait here until their own client has heard of the new score.
        ASSERT_TRUE(Until([] { return UserInfoManager::Instance().RankScore.Value() > 1000; }));
    }

    // Bans and chooses the first hero in the list whenever it is this player's turn.
    void PlayDraft() {
        const std::string heroes = "LobbyBPHeroListPanel";
        Await("LobbyBPPanel");
        Picture(Account() + "_draft");
        // Doesn't count the turns: each poll acts if the button is there, and the draft is over
        // when the battle starts to load. Bans and choices are thus handled alike.
        ASSERT_TRUE(Until([&] {
            if (In(UIEnum::UserState::BattleLoading)) return true;
            if (!Visible(heroes, "Button_Confirm")) return false;
            GameUI::UIList& list = *In(heroes, "HeroList")->Get<GameUI::UIList>();
            // Skips the heroes that can't be selected: if the first two of three are taken, it
            // stops at 2. The index never leaves the list, as the last entry is used without being
            // tested.
            int free = 0;
            while (free + 1 < list.Count() && !list.GetListItemAtIndex(free)->Selectable()) ++free;
            PressRow(heroes, "HeroList", free);
            Wait(10);
            TryPress(heroes, "Button_Confirm");
            Wait(10);
            return false;
        }));
    }

    void Say(const char* text, bool toAll) {
        const std::string talk = "BattleTalkPanel";
        // The talk can only be opened when its button is visible and nothing lies over it, so this
        // tries until the input field is there.
        ASSERT_TRUE(Until([&] {
            const bool open =
                Visible("BattleMinimapControlPanel", "OpenBtn") && !Shown("AutoHideableRaycastPanel");
            if (open && !Shown("BattleTalkPanel")) Press("BattleMinimapControlPanel", "OpenBtn");
            return Visible(talk, "InputField");
        }));
        // The button switches between the two channels, so it may only be pressed if the present
        // one is wrong.
        const bool isToAll = Text(talk, "ChannelName") == LocalText("BattleChat.World");   // as it was left
        if (toAll != isToAll) Press(talk, "ChannelBtn");
        Type(talk, "InputField", text);
        engine.Input().PostKey({.key = "return"}, true);
        engine.Input().PostKey({.key = "return"}, false);
        // The panel closes once the line is sent; the next Say starts from there.
        ASSERT_TRUE(Until([&] { return !Shown("BattleTalkPanel"); }));
    }

    // Looks for the text as a part of each line, so anything that surrounds it doesn't matter.
    static bool Heard(std::string_view text) {
        return std::ranges::any_of(
            BattleTalkLogDataMgr::Instance().BattleTalkLogList,
            [&](const BattleTalkLogData& line) { return line.content.find(text) != std::string::npos; });
    }

    void AwaitBattle() {
        // The state can change before the player's own character exists, and the tests go on to
        // use Own().
        ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle) && Own(); }));
    }
};

TEST_F(TwoPlayersRoadThreadsTest, MeetInARankedDraftAndInADuel) {
    CallBob();
    Gather();
    AwaitMenu("RankButton");
    Press("LobbyMainNewPanel", "RankButton");
    // The news of the season may lie over the page, and is closed if it appears.
    ASSERT_TRUE(Until([&] {
        TryPress("LobbyNewSeasonPanel", "CloseBtn");
        return Visible("LobbyArenaRankInfoPanel", "SingleMatchButton");
    }));
    Picture(Account() + "_ranked");
    Press("LobbyArenaRankInfoPanel", "SingleMatchButton");
    Press("LobbyMatchSurePanel", "AcceptButton");
    ASSERT_TRUE(Until([&] { return !Shown("LobbyMatchSurePanel"); }));
    PlayDraft();
    AwaitBattle();
    Picture(Account() + "_battle");

    // Bob must not see what Ann writes to her own side.
    if (IsGuest()) {
        ASSERT_TRUE(Until([] { return Heard("Good luck!"); }));
        // Ann wrote this line before "Good luck!", so it would have arrived by now if it were sent
        // to Bob at all.
        EXPECT_FALSE(Heard("They sleep"));
        Say("You too!", true);
    } else {
        Say("They sleep", false);
        Say("Good luck!", true);
        // Ann stays until Bob has answered; if she gave up earlier, the battle could end before he
        // had written.
        ASSERT_TRUE(Until([] { return Heard("You too!"); }));

        // After five minutes Ann surrenders, and so do the computers on her side.
        AwaitSurrender();
        EXPECT_FALSE(Visible("BattleBaseSetPanel", "ExitButton"));   // a battle can't just be left
        Press("BattleBaseSetPanel", "SurrenderButton");
        Press("WindowConfirmPanel", "OkButton");
        Await("SurrenderSmallPanel", "Title");
    }
    const int score = UserInfoManager::Instance().RankScore.Value();
    ReturnToLobby();
    EXPECT_EQ(UserInfoManager::Instance().RankScore.Value() > score, IsGuest());   // only Bob has won

    // 1 v 1
    Press("LobbyMainNewPanel", "MoreButton");
    Press("LobbyMorePatterns", "ModelMatch1V1");
    Press("WindowConfirmPanel", "OkButton");
    Picture(Account() + "_duel found");
    Press("LobbySoloConfirmMatchPanel", "ConfirmBtn");
    ChooseHero();
    AwaitBattle();
    int heroes = 0;
    // In a duel there is just one hero on each side.
    DynamicCharacterDirector::Current()->ForEach(EROLE_HERO, [&](DynamicCharacter&) { ++heroes; });
    EXPECT_EQ(heroes, 2);
    Picture(Account() + "_duel");
    if (!IsGuest()) {
        Wait(100);   // until Bob is there, too
        server.Do([](DevServer::World& world) { world.battles.EndAll(); });
    }
    ReturnToLobby();
    AwaitBob();
}

TEST_F(TwoPlayersRoadThreadsTest, InviteOneAnotherToADuel) {
    using MobaRoom::RoomMgr;
    const std::string room = "LobbyArena1v1CustomRoomPanel";
    CallBob();
    Gather();
    AwaitMenu("MoreButton");
    if (IsGuest()) {
        Press("UserCheckPanel", "OkButton");
    } else {
        MobaRoom::RoomHelper::CreateNewRoom(MobaRoom::RoomType::Custom1V1, {.instanceType = 100000010});
        Await(room, "StartButton");
        std::string uid;
        server.Do([&](DevServer::World& world) { uid = std::to_string(world.accounts.RoleOf("bob")); });
        ASSERT_TRUE(Until([&] {   // until Bob is free for it
            // Invites him again at each poll, with a pause for his answer, and stops when the room
            // counts two players.
            MobaRoom::RoomHelper::InviteFriend(RoomMgr::Instance().curRoomId(), "", {uid});
            Wait(50);
            return RoomMgr::Instance().CurRoom()->RoomInfo->SummonersUid().size() == 2;
        }));
    }
    ASSERT_TRUE(Until([&] {
        const auto seats = RoomMgr::Instance().CurRoom();
        // The duel's two seats have the numbers 0 and 5. CurRoom() can still be null in Bob's
        // program, until he has joined.
        return seats && seats->RoomInfo->SeatAt(0)->Summoner() && seats->RoomInfo->SeatAt(5)->Summoner();
    }));
    Wait(30);
    Picture(Account() + "_friends");
    if (!IsGuest()) Press(room, "StartButton");
    ChooseHero();
    AwaitBattle();

    EXPECT_TRUE(Shown("QJVoipPanel_Battle"));   // voice chat is available

    // Ann is the first to leave the results, and starts a new match, which fetches Bob.
    if (IsGuest()) {
        Press("BattleEndShowEffect", "continueBtn");
    } else {
        Wait(100);   // until Bob is there, too
        server.Do([](DevServer::World& world) { world.battles.EndAll(); });
        SeeResults();
        Press(room, "StartButton");
    }
    ChooseHero();
    AwaitBattle();

    if (!IsGuest()) {
        Wait(100);   // until Bob is there, too
        server.Do([](DevServer::World& world) { world.battles.EndAll(); });
    }
    Await("BattleEndShowEffect", "continueBtn");
    AwaitBob();
}

TEST_F(TwoPlayersRoadThreadsTest, PlayACupTogetherAfterMidnight) {
    using namespace DevServer;
    auto& days = WeeklyLoginMgr::Instance();
    const auto hasSigned = [&] { return days.PerWeekSignIn == WeeklyLoginMgr::SignIn; };
    // Polls a condition on the server, which gets the world and Bob's role. The server lives in
    // Ann's program, so Bob can't ask this way.
    const auto onServer = [&](const auto& condition) {   // only called by Ann
        return Until([&] {
            bool isMet = false;
            server.Do([&](World& world) { isMet = condition(world, world.accounts.RoleOf("bob")); });
            return isMet;
        });
    };
    CallBob();
    Gather();
    AwaitMenu("MoreButton");
    days.SendPerWeekSignIn();
    ASSERT_TRUE(Until(hasSigned));
    if (!IsGuest()) {
        // Bob's sign-in must be counted before the clock moves, or it would fall on the new day
        // and the last wait below would fail.
        ASSERT_TRUE(onServer([](World& world, Role bob) { return SignInsThisWeek(world, bob) == 1; }));
        Wait(100);                                             // until Bob sees it, too
        server.Do([](World&) { lobbyUtcOffsetHours += 3; });   // it is past midnight there
    }
    // Both clients have to notice by themselves that the new day has no sign-in yet.
    ASSERT_TRUE(Until([&] { return !hasSigned(); }));

    // Ann founds a team, and invites Bob.
    if (IsGuest()) {
        Picture("bob_invited");
        Press("UserCheckPanel", "OkButton");
    } else {
        std::string bobUid;
        server.Do([&](World& world) {
            for (const char* const name : {"ann", "bob"})
                for (const int hero : {1005, 1006})
                    Give(world, world.accounts.RoleOf(name), {GoodsKind::Hero, hero});
            bobUid = std::to_string(world.accounts.RoleOf("bob"));
        });
        BattleTeamMsgMgr::SendCreateMsgToServer(3, "Night Owls", "OWL");
        // The team must exist before anybody can be invited to it.
        ASSERT_TRUE(Until([] { return BattleTeamMemberMgr::Instance().MemberList().size() == 1; }));
        BattleTeamMsgMgr::SendFriendSuggestMsgToServer({bobUid}, "");
    }
    // Each sees it from his own side: Bob has a team now, and Ann's has two members.
    ASSERT_TRUE(Until([] {
        return IsGuest() ? !BattleTeamDataMgr::Instance().TeamID().empty()
                         : BattleTeamMemberMgr::Instance().MemberList().size() == 2;
    })) << folder.Read("bob");
    if (!IsGuest()) {
        BattleTeamMsgMgr::SignCompetition(1, SignFlag::SignUp);
        // The cup may only be pushed on when the server has the sign-up, or it would begin without
        // their team.
        ASSERT_TRUE(onServer([](World& world, Role) { return !world.cups.All().back().signedUp.empty(); }));
        server.Do([](World& world) { world.cups.SkipWaiting(); });
    }
    Press("WindowCpInvitePanel", "OkButton");
    Await("LobbyArenaCompetitionRoomPanel", "BlueName");
    const std::string blue = Text("LobbyArenaCompetitionRoomPanel", "BlueName");
    if (!IsGuest()) {
        // Bob has to be in the room before the match goes on, or he would miss the choice of
        // heroes.
        ASSERT_TRUE(onServer([](World& world, Role bob) { return !world.rooms.RoomsOf(bob).empty(); }))
            << folder.Read("bob");
        Wait(30);
        Picture("cup_both");
        server.Do([](World& world) { world.cups.SkipWaiting(); });
    }
    // They play on the same side here, so each asks for a different hero.
    ChooseHero(IsGuest() ? 3 : 4);
    AwaitBattle();
    const bool isBlue = SummonerMgr::Instance().Player()->Camp == MobaRoom::Camp::CampA;
    EXPECT_EQ(Own()->Team, isBlue ? blueTeam : redTeam);
    if (!IsGuest()) {
        Wait(100);   // until Bob is there, too
        server.Do([](World& world) { world.battles.EndAll(); });
    }
    // A reference to the manager's own field, which is still empty here and is filled when the
    // result arrives.
    const auto& end = CompetitionEndDataMgr::Instance().CpEndData;
    ASSERT_TRUE(Until([&] { return end && end->GetBlueTeam(); }));
    // The room shows the short name behind the full one, as in "Night Owls (OWL)", while the
    // result has only the full one.
    EXPECT_TRUE(blue.starts_with(end->GetBlueTeam()->Name)) << blue;
    EXPECT_EQ(end->SelfCamp, isBlue ? blueTeam : redTeam);
    ReturnToLobby();
    AwaitBob();
}
}   // namespace
