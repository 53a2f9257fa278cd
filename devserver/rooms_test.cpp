/*
 * Tests rooms from the outside: players send JSON requests through their connections, and the
 * tests compare the answers, the pushes and the state in world.rooms. Time moves only when a test
 * passes it and world.Update() runs, so countdowns are exact and no test really waits. RoomsTest
 * adds helpers for that to the lobby's fixture, and CupRoomsTest starts from a tournament that has
 * already begun. Pushed() also empties a player's queue, so tests often call it just to forget
 * earlier pushes.
 */
#include "base/files.h"
#include "base/format.h"
#include "devserver/calendar.h"
#include "devserver/friends.h"
#include "devserver/goods.h"
#include "devserver/heroes.h"
#include "devserver/ladder.h"
#include "devserver/service.h"
#include "devserver/teams.h"
#include "devserver/test_lobby.h"
#include "protocol/messages.h"
#include "protocol/messages/ban_pick.h"
#include "protocol/messages/battle_teams.h"
#include "protocol/messages/room_pushes.h"
#include "protocol/messages/room_requests.h"
#include "protocol/messages/teammate_catching.h"
#include "protocol/messages/tournaments.h"

namespace {
using namespace DevServer;
using namespace AnswerCode;
namespace Id = GameMsg::ELobbyMsgProto;

// Its Ask and Code hide other things of the same name: the fixture's own Ask needs a qualified
// call in here.
struct RoomsTest : LobbyServicesTest {
    // Updates the world after every single second, so that several countdowns run out one after
    // the other as they would on a real server. One big step would reach them all in the same
    // update.
    void Pass(int seconds) {
        while (seconds-- > 0) {
            time.Pass(1000);
            world.Update();
        }
    }

    // Looks for a match with a team of this size.
    static int LookFor(Connection& player, int id, int players) {
        // Only sends the request with the given id. Whether the search really begins depends on
        // that id: the CreateAndMatch ones start it, the Create ones just open the room.
        return Code(player.Answer(
            id, Format(R"({{"instanceType":100000003,"type":1,"maxPlayerNum":{0}}})", players)));
    }

    static int Code(const std::string& answer) {
        // The searched text is seven characters long, so the number starts right behind it, and
        // atoi stops at the next comma or brace: {"code":2,"currentState":1} gives 2. The answer
        // must contain a code.
        return std::atoi(answer.c_str() + answer.find(R"("code":)") + 7);
    }

    // The room of the player's match, or else of their team.
    Room& RoomOf(const Connection& player) {
        // The last room in the list is the match's, if there is one. It is looked up again by id
        // to get a room that tests can change. The player must be in some room.
        return *world.rooms.Find(world.rooms.RoomsOf(*player.role).back()->id);
    }

    // Sends the request for the player's latest room, or for room 1 if they are in none, which
    // lets a guest enter the first room of a test. Additional fields must begin with a comma, as
    // they are put right behind the type.
    int Ask(Connection& player, int id, const std::string& more = "") {
        const auto rooms = world.rooms.RoomsOf(*player.role);
        return Code(player.Answer(
            id, Format(R"({{"roomId":{0},"type":1{1}}})", rooms.empty() ? 1 : rooms.back()->id, more)));
    }
};

// Follows one custom room from opening to closing: Bob finds it, chats, changes seats with Ann and
// stays behind when she leaves.
TEST_F(RoomsTest, PlayersGatherInRooms) {
    const std::string create = R"({"instanceType":100000003,"password":"","type":1,"maxPlayerNum":0})",
                      list = R"({"type":1,"state":0,"pageNum":1})", firstRoom = R"({"roomId":1,"type":1})",
                      done = R"({"code":0})";
    EXPECT_EQ(ann.Answer(Id::CustomCreateRoom, create), done);
    EXPECT_EQ(Ids(Pushed(ann)), "10011 ");
    // Ann already has a party, so she gets Busy together with its state.
    EXPECT_EQ(ann.Answer(Id::CustomCreateRoom, create), R"({"code":2,"currentState":1})");
    EXPECT_NE(bob.Answer(Id::RoomGetList, list).find(R"("roomNumber":1,"roomsInfo":[{)"), std::string::npos);
    EXPECT_EQ(bob.Answer(Id::RoomEnterQuickly, R"({"roomsid":""})"), done);
    const std::string room = Pushed(bob);
    EXPECT_NE(room.find(R"("name":"Ann","uid":"1001")"), room.npos) << room;
    // Compares just the beginning, which shows that Bob has got seat 1, next to Ann on seat 0.
    EXPECT_EQ(Pushed(ann).substr(0, 27), R"(10015{"action":0,"pos":1,"r)");

    EXPECT_EQ(bob.Answer(Id::CustomRoomChat, R"({"roomId":1,"content":"hi","flag":0})"), done);
    EXPECT_EQ(Ids(Pushed(ann)), "10034 ");
    EXPECT_EQ(bob.Answer(Id::CustomSwitchPosition, R"({"roomId":1,"pos":5,"type":1})"), done);
    // Bob is on seat 5 now. Ann's seat is taken, and -1 is no seat at all, so the two requests
    // fail for different reasons.
    EXPECT_EQ(bob.Answer(Id::CustomSwitchPosition, R"({"roomId":1,"pos":0,"type":1})"), R"({"code":4104})");
    EXPECT_EQ(bob.Answer(Id::CustomSwitchPosition, R"({"roomId":1,"pos":-1,"type":1})"), R"({"code":1})");
    EXPECT_EQ(bob.Answer(Id::CustomReqSwapPosition, R"({"roomId":1,"target":"1001"})"), done);
    // The request is noted on Ann's seat and not on Bob's, so he has nothing to answer and can't
    // agree in her place.
    EXPECT_EQ(bob.Answer(Id::CustomRespSwapPosition, R"({"roomId":1,"agree":1})"), R"({"code":4036})");
    EXPECT_EQ(ann.Answer(Id::CustomRespSwapPosition, R"({"roomId":1,"agree":1})"), done);
    EXPECT_EQ(world.rooms.Find(1)->SeatOf(*bob.role), 0);

    // Sitting on seat 0 doesn't make Bob the master. That is still Ann.
    EXPECT_EQ(bob.Answer(Id::CustomStartGame, firstRoom), R"({"code":4103})");
    EXPECT_EQ(bob.Answer(Id::CustomKick, R"({"roomId":1,"type":1,"pos":5})"), R"({"code":4103})");
    Pushed(ann);
    Pushed(bob);
    EXPECT_EQ(ann.Answer(Id::CustomExit, firstRoom), done);
    EXPECT_EQ(Ids(Pushed(ann)), "10043 10012 ");
    EXPECT_EQ(Ids(Pushed(bob)), "10015 10032 ");
    // The seat of a player who is gone is kept for about half a minute. After 32 seconds Bob has
    // lost it, and the empty room is closed.
    bob.closed = true;
    Pass(32);
    EXPECT_TRUE(world.rooms.All().empty());
}

// CpCustom is missing from the list as a tournament's room, and Match5V5 because it isn't a custom
// one.
TEST_F(RoomsTest, TheRoomListShowsOnlyOpenRooms) {
    using enum RoomType;
    for (const auto& [type, listed] : {std::pair(CustomSingle, true),
                                       {T5V5_RANK_BP_CUSTOM, true},
                                       {Custom1V1, true},
                                       {CpCustom, false},
                                       {Match5V5, false}}) {
        // Opened directly, without a request, so that each kind is set up in the same way.
        world.rooms.Open({.type = type, .instance = 100000003, .master = *ann.role});
        const std::string rooms = bob.Answer(Id::RoomGetList, R"({"type":1,"state":0,"pageNum":1})");
        EXPECT_EQ(rooms.find(Format(R"("roomType":{0})", int(type))) != rooms.npos, listed) << rooms;
        // Without this the next kind would share the list with this one, and Ann would be in two
        // parties.
        world.rooms.Close(RoomOf(ann), Rooms::Reason::None);
    }
}

// Goes through two searches of a single player: in the first she confirms the match and then
// leaves it, in the second she lets it pass.
TEST_F(RoomsTest, TeamsFindAMatchAndChooseTheirHeroes) {
    const std::string firstRoom = R"({"roomId":1,"type":1})", done = R"({"code":0})";
    // Unlike Pass, this takes one big step with a single update. It returns only the ids of what
    // Ann was sent since the last look.
    const auto wait = [&](int seconds) {
        time.Pass(seconds * 1000);
        world.Update();
        return Ids(Pushed(ann));
    };
    bob.closed = true;   // nobody else could join
    ann.Answer(Id::LadderCreateRoom, R"({"instanceType":100000003,"type":1,"maxPlayerNum":0})");
    EXPECT_EQ(ann.Answer(Id::LadderStartGame, firstRoom), done);
    EXPECT_EQ(ann.Answer(Id::LadderCancelTeamMatch, firstRoom), done);
    EXPECT_EQ(ann.Answer(Id::LadderStartGame, firstRoom), done);
    // One push for opening the room, then one each for start, cancel and the second start.
    EXPECT_EQ(Ids(Pushed(ann)), "10011 10024 10025 10024 ");
    // The search fills up with computer players after five seconds, so there is nothing yet after
    // three.
    EXPECT_EQ(wait(3), "");
    EXPECT_EQ(wait(2), "10011 ");   // with nine computer players
    // The match gets a room of its own, with the next number, while the team keeps room 1.
    const std::string match = R"({"roomId":2,"type":1})";
    EXPECT_EQ(ann.Answer(Id::LadderConfireEnter, match), done);
    EXPECT_EQ(Ids(Pushed(ann)).substr(0, 12), "10015 10016 ");
    EXPECT_EQ(ann.Answer(Id::LadderConfirmSelectHero, match), R"({"code":4114})");   // no hero chosen
    EXPECT_EQ(ann.Answer(Id::LadderSelectHero, R"({"roomId":2,"type":1,"heroId":1001})"), done);
    EXPECT_EQ(ann.Answer(Id::LadderConfireSelectData, R"({"roomId":2,"heroInfo":{"heroId":1001,"way":3}})"),
              done);
    EXPECT_EQ(ann.Answer(Id::LadderConfirmSelectHero, match), done);
    EXPECT_TRUE(Ids(Pushed(ann)).ends_with("10015 10017 "));   // the computer players have chosen, too
    // Leaving the match closes its room, since only computer players are left, and takes Ann back
    // to room 1.
    EXPECT_EQ(ann.Answer(Id::LadderExit, match), done);
    EXPECT_EQ(Ids(Pushed(ann)), "10018 10043 10042 10020 ");   // back in the team
    EXPECT_EQ(world.rooms.All().size(), 1u);

    ann.Answer(Id::LadderStartGame, firstRoom);
    wait(5);
    // The pushes are the same as after leaving, because a match that isn't confirmed within 16
    // seconds also ends in the team's room.
    EXPECT_EQ(wait(16), "10018 10043 10042 10020 ");   // Ann hasn't confirmed the match
    // Players who only watch can't start a match.
    EXPECT_EQ(ann.Answer(Id::CustomSwitchJudgeSeat, R"({"roomId":1,"pos":10,"flag":1})"), done);
    // The referee's seat had to be opened first. With Ann on it, nobody is left to play, and the
    // start is refused.
    EXPECT_EQ(ann.Answer(Id::LadderSwitchPosition, R"({"roomId":1,"pos":10,"type":1})"), done);
    EXPECT_EQ(ann.Answer(Id::LadderStartGame, firstRoom), R"({"code":4122})");
    ann.closed = true;
    Pass(32);
    EXPECT_TRUE(world.rooms.All().empty());
}

// Checks the way into the battle, and which token of a player is valid after she logs in again.
TEST_F(RoomsTest, PlayersEnterTheBattleOnceTheyHaveAHero) {
    world.rooms.Open({.type = RoomType::Custom5V5, .instance = 100000003, .master = *ann.role});
    Room& room = *world.rooms.TeamRoomOf(*ann.role);
    // Puts a computer player on the other side without a search or an invitation.
    room.seats[5].isComputer = true;
    world.rooms.ChooseHeroes(room);
    world.rooms.Confirm(room, 0);
    time.Pass(11'000);
    // Empties the queue before the update, so that the text examined below comes from the step
    // into the battle.
    Pushed(ann);
    world.Update();
    const std::string pushes = Pushed(ann);
    EXPECT_NE(pushes.find(R"( 10021{"roomId":1,"gate_ip":"127.0.0.1","gate_port":)"), pushes.npos) << pushes;
    EXPECT_TRUE(room.isInBattle);
    // On another device Ann gets a new token; the old one only works if she hasn't logged in since.
    const std::string lobbyToken = world.accounts.IssueToken(*ann.role);
    std::vector<std::string> tokens;
    // Each round notes the token that the battle expects, checks that Ann would be told the same
    // one, and then logs her in again. So tokens[0] is from before the first login, tokens[1] from
    // after it and tokens[2] from after the second.
    for (int i = 0; i < 3; ++i) {
        world.battles.Do([&](Combat::Session& battle) { tokens.push_back(battle.GetSetup().tokens[0]); });
        GameMsg::RoomEnterBsResponse address;
        world.battles.Describe(room, *ann.role, address);
        EXPECT_EQ(*address.Token, tokens.back());
        // The qualified name is needed because RoomsTest::Ask hides the one that takes an entry
        // request.
        LobbyServicesTest::Ask(ann, EntryRequest(*ann.role, lobbyToken, true));
    }
    // The first login makes a new token. The second leaves it alone, so a client that only
    // reconnects can go on with the one it has.
    EXPECT_NE(tokens[0], tokens[1]);
    EXPECT_EQ(tokens[1], tokens[2]) << "her connection was lost";
    ann.closed = true;   // only the connection to the lobby is lost
    world.Update();
    // Losing the lobby doesn't cost a player the seat in a running battle.
    EXPECT_EQ(room.SeatOf(*ann.role), 0);
}

// Ann's team signs up but nobody enters its room, so the whole tournament runs to its end without
// a human player.
TEST_F(RoomsTest, TeamsPlayForTheCup) {
    for (int hero = 1001; hero <= 1010; ++hero) Give(world, *ann.role, {GoodsKind::Hero, hero});
    Give(world, *ann.role, {GoodsKind::Diamonds, 0, 5000});
    ann.Answer(Id::CreateBattleTeam, R"({"name":"Owls","nameAbbr":"OWL","medal":1})");
    const char* const signUp = R"({"battleTeamId":"1","cpId":1,"flag":1})";
    // Both players send the same text. Only the sender decides whether the team with this number
    // can be signed up.
    EXPECT_EQ(Code(bob.Answer(Id::SignCompetition, signUp)), NoSuchTeam);   // not Bob's team
    EXPECT_EQ(ann.Answer(Id::SignCompetition, signUp), R"({"code":0,"cpId":1,"signTeamNum":1,"flag":1})");
    Pushed(ann);
    // Waits until the tournament has begun and its rooms are open.
    Pass(181);
    const std::string pushes = Pushed(ann);
    EXPECT_NE(pushes.find(R"("state":1,"roomType":5000)"), std::string::npos) << pushes;
    // Both cases must bring the invitation again, since a client that has just started knows
    // nothing about the pushes before.
    for (const bool isReturning : {true, false}) {   // after a lost connection, or at the game's start
        ann.isReturning = ann.hasProgress = isReturning;
        ann.hasChanges = true;
        world.Update();
        EXPECT_NE(Pushed(ann).find(Format("{0}{{", int(Id::PushRoomSystemInviteCp))), std::string::npos);
    }
    // Once the matches have begun, the list of teams is fixed.
    EXPECT_EQ(Code(ann.Answer(Id::SignCompetition, signUp)), TooLate);
    EXPECT_NE(ann.Answer(Id::QueryCpVersusList, R"({"cpId":1,"lookTopStep":8})")
                  .find(R"({"step":1,"list":[{"flag":1},{"flag":1}]})"),
              std::string::npos);
    EXPECT_EQ(ann.Answer(Id::QueryBattleteamRaceRanks, "{}"), R"({"code":0})");   // no team has a place yet

    // Nobody of Ann's team is there, so the others go on without it.
    Pass(250);
    // Tournaments are kept after their end, so the results can still be read here.
    const Cups::Cup& cup = *world.cups.Find(1);
    ASSERT_EQ(cup.matches.size(), 8u);
    // A winner below 0 would mean that a match is still undecided. The step is printed to show
    // where the tournament got stuck.
    for (const Cups::Match& match : cup.matches) EXPECT_GE(match.winner, 0) << match.step;
    // The team has a place although it never fought, because a match that nobody comes to counts
    // as lost.
    EXPECT_EQ(cup.PlaceOf(1), 5);
    const std::string table = ann.Answer(Id::QueryCpVersusList, R"({"cpId":1,"lookTopStep":8})");
    // The table that clients see must agree: it names Ann's team and a computer's team with
    // different flags.
    EXPECT_NE(table.find(R"({"flag":5,"teamId":"1")"), std::string::npos) << table;
    EXPECT_NE(table.find(R"({"flag":2,"teamId":"computer1")"), std::string::npos) << table;
    EXPECT_NE(Pushed(ann).find(Format("{0}{{", int(Id::PushCpRoundScoreUpdate))), std::string::npos)
        << "she hears that it is lost";
    // The content is a text's key and its argument, separated by a tab, which is char(9). Counting
    // exactly one mail also catches a mail that is sent again with every update.
    EXPECT_EQ(Number(world.database.Query("SELECT count(*) FROM mails WHERE role = ? AND content = "
                                          "'Told.Mail.CupMissed' || char(9) || '<Told.Team.1>'",
                                          *ann.role)),
              1)
        << "and why";
    // Rooms of finished matches must not stay open.
    EXPECT_TRUE(world.rooms.All().empty());
}

// Seven come and five fight: the captain decides who replaces the missing ones.
TEST_F(RoomsTest, SubstitutesReplaceMissingPlayersInACup) {
    for (int hero = 1001; hero <= 1010; ++hero) Give(world, *ann.role, {GoodsKind::Hero, hero});
    Give(world, *ann.role, {GoodsKind::Diamonds, 0, 5000});
    ann.Answer(Id::CreateBattleTeam, R"({"name":"Owls","nameAbbr":"OWL","medal":1})");
    ann.Answer(Id::SignCompetition, R"({"battleTeamId":"1","cpId":1,"flag":1})");
    // The pointers keep each connection at the same address while the vector grows.
    std::vector<std::unique_ptr<Connection>> others;
    for (const char* const name : {"Cid", "Dora", "Eve", "Finn", "Gus", "Hob"}) {
        others.push_back(std::make_unique<Connection>(world, Connection::Port::Lobby));
        others.back()->role = Create(world, name);
        // Joins the team directly, which skips the invitation and its answer.
        Teams::Join(world, 1, *others.back()->role, TeamMemberStatus::Member);
    }
    Pass(181);
    // The tournament has several rooms. The right one is where it would give Ann a seat.
    const auto openRoom = std::ranges::find_if(
        world.rooms.All(), [&](const auto& each) { return world.cups.SeatFor(each.second, *ann.role) >= 0; });
    ASSERT_NE(openRoom, world.rooms.All().end());
    Room& room = *world.rooms.Find(openRoom->first);
    const std::string enter =
        Format(R"({{"roomId":{0},"password":"{1}","roomsid":"","extention":{{"from":0,"ladderLevel":0}}}})",
               room.id, room.password);
    EXPECT_EQ(Code(ann.Answer(Id::CpRoom_Enter, enter)), Done);
    // The order decides who fights: Ann, Cid, Dora, Eve and Finn take the five seats, and Gus and
    // Hob become substitutes.
    for (const auto& player : others) EXPECT_EQ(Code(player->Answer(Id::CpRoom_Enter, enter)), Done);
    // The requests below use the clients' numbers of the seats, so the seats are converted before
    // they are compared.
    const auto placeOf = [&](const Connection& player) {
        return room.ToClientSeat(room.SeatOf(*player.role));
    };
    Pass(1);
    // With a full team the countdown could be short, but it has to stay long enough for changes
    // among the seven.
    EXPECT_GT(room.TimeLeft(), 15'000) << "the captain has time to choose who plays";
    Connection &gus = *others[4], &hob = *others[5];
    const int annsPlace = placeOf(ann);
    // In the clients' numbers the substitutes follow right after the five who play, so Gus is five
    // places behind Ann and Hob six.
    EXPECT_EQ(placeOf(gus), annsPlace + 5);
    EXPECT_EQ(placeOf(hob), annsPlace + 6);
    Pushed(gus);
    // Leaves and comes back, to show that a substitute can enter again while the room still waits.
    hob.Answer(Id::CpRoom_Exit, Format(R"({{"roomId":{0},"type":5000}})", room.id));
    EXPECT_EQ(Code(hob.Answer(Id::CpRoom_Enter, enter)), Done);
    const auto swap = [&](Connection& player, int from, int to) {
        return Code(
            player.Answer(Id::CpRoom_AdjustPosition,
                          Format(R"({{"roomId":{0},"fromPos":{1},"toPos":{2}}})", room.id, from, to)));
    };
    // Gus is on the right side, but he doesn't lead the team.
    EXPECT_EQ(swap(gus, annsPlace + 5, annsPlace), OnlyMaster);
    // Ann gives Gus her own place and sits among the substitutes. The same request then swaps them
    // back, which works only if her right doesn't depend on her seat.
    EXPECT_EQ(swap(ann, annsPlace + 5, annsPlace), Done);
    EXPECT_EQ(placeOf(gus), annsPlace);
    EXPECT_EQ(swap(ann, annsPlace + 5, annsPlace),
              Done);   // the captain is a substitute now, and still decides

    // Cid leaves, so one of the five places is empty when the gathering ends.
    others[0]->Answer(Id::CpRoom_Exit, Format(R"({{"roomId":{0},"type":5000}})", room.id));
    // The limit of 200 seconds keeps the test from running forever if the match never begins.
    for (int i = 0; i < 200 && room.IsGathering(); ++i) Pass(1);
    // Cid had the second seat of his side, which is 1 on the first side and 6 on the second. Gus
    // gets it because he comes before Hob.
    EXPECT_EQ(room.SeatOf(*gus.role), annsPlace ? 6 : 1) << "in Cid's place";
    // The substitute who isn't needed loses his seat once the match begins, and is told so.
    EXPECT_EQ(room.SeatOf(*hob.role), -1);
    const std::string pushes = Pushed(hob);
    EXPECT_NE(pushes.find("10019{"), pushes.npos) << pushes;
}

// Ann and Bob each lead a team, and both teams play in the tournament.
struct CupRoomsTest : RoomsTest {
    // Both teams are signed up before time passes, so that they are in the same tournament. It has
    // begun when a test's body starts.
    CupRoomsTest() {
        for (Connection* const player : {&ann, &bob}) {
            for (int hero = 1001; hero <= 1010; ++hero) Give(world, *player->role, {GoodsKind::Hero, hero});
            Give(world, *player->role, {GoodsKind::Diamonds, 0, 5000});
            // Teams are numbered in the order of their creation, so Ann's is 1 and Bob's is 2. The
            // sign-up below relies on that.
            const int team = player == &ann ? 1 : 2;
            player->Answer(Id::CreateBattleTeam,
                           Format(R"({{"name":"Team {0}","nameAbbr":"T{0}","medal":1}})", team));
            player->Answer(Id::SignCompetition,
                           Format(R"({{"battleTeamId":"{0}","cpId":1,"flag":1}})", team));
        }
        Pass(181);
    }

    // The latest match of team 1, which is Ann's. It has to be called again after a step of the
    // tournament, as the team may have another match by then.
    const Cups::Match& Match() { return *world.cups.All().back().Last(1); }

    // Takes number and password from the room itself, so a refusal is never due to the password.
    // The id chooses between a tournament's own rooms and training rooms.
    int Enter(Connection& player, const Room& room, int id = Id::CpRoom_Enter) {
        return Code(player.Answer(
            id,
            Format(
                R"({{"roomId":{0},"password":"{1}","roomsid":"","extention":{{"from":0,"ladderLevel":0}}}})",
                room.id, room.password)));
    }
};

// The countdown gets shorter when everybody is there. It has to go back to the long one if
// somebody leaves, and the time that has passed still counts.
TEST_F(CupRoomsTest, TheMatchWaitsAgainIfAPlayerLeaves) {
    Room& room = *world.rooms.Find(Match().room);
    // The long countdown, read before anybody comes. The check after Bob's exit is relative to it.
    const int latest = room.TimeLeft();
    // Both enter the same room, as the two teams meet in their first match.
    for (Connection* const player : {&ann, &bob}) ASSERT_EQ(Enter(*player, room), Done);
    Pushed(ann);
    Pass(2);
    EXPECT_LE(room.TimeLeft(), 5000);
    EXPECT_NE(Pushed(ann).find(Format("{0}{{", int(Id::PushCpRoomInfoUpdate))), std::string::npos);
    EXPECT_EQ(Ask(bob, Id::CpRoom_Exit), Done);
    Pass(1);
    // Three seconds have passed since the start, two before Bob left and one after, so the long
    // countdown goes on as if it had never been shortened.
    EXPECT_EQ(room.TimeLeft(), latest - 3000);
    EXPECT_EQ(Enter(bob, room), Done);
    // More than the short countdown of five seconds, which began again when Bob came back.
    Pass(7);
    EXPECT_EQ(room.status, Room::ChoosingHeroes);

    Pushed(bob);
    // From here on leaving doesn't stop the match. Only the player goes, and also has to leave the
    // voice channel.
    EXPECT_EQ(Ask(bob, Id::CpRoom_Exit), Done);
    EXPECT_EQ(room.status, Room::ChoosingHeroes) << "the computer plays for him";
    EXPECT_NE(Pushed(bob).find(Format("{0}{{", int(Id::PushRoomLeaveVoice))), std::string::npos);
}

// Everybody has left the battle, so it has no result.
TEST_F(CupRoomsTest, TheTeamThatStayedLongerAdvances) {
    Room& first = *world.rooms.Find(Match().room);
    for (Connection* const player : {&ann, &bob}) ASSERT_EQ(Enter(*player, first), Done);
    // The times only matter relative to each other: Bob's connection was lost later than Ann's, so
    // his side wins.
    first.seats[first.SeatOf(*ann.role)].disconnectedAt = 1000;
    first.seats[first.SeatOf(*bob.role)].disconnectedAt = 2000;
    // The null pointer stands for a battle without a result, so the tournament has to decide by
    // who stayed.
    world.cups.End(first, nullptr);
    // Winners are sides and not teams. Bob's team is on side 1 here.
    EXPECT_EQ(Match().winner, 1);
    world.rooms.Close(first, Rooms::Reason::BATTLE_END);
    // Bob's latest match stays the decided one until the next is set up. Skipping the waiting time
    // saves many updates.
    while (world.cups.All().back().Last(2)->winner >= 0) {
        world.cups.SkipWaiting();
        Pass(1);
    }
    const Cups::Match& next = *world.cups.All().back().Last(2);
    Room& second = *world.rooms.Find(next.room);
    ASSERT_EQ(Enter(bob, second), Done);
    // Bob is the only human player and the battle again has no result.
    world.cups.End(second, nullptr);
    // Bob's team has number 2, so a negative number shows that his opponents have won.
    EXPECT_LT(next.teams[next.winner], 0);
}

// In custom rooms, teams train on their own sides, and everybody may watch.
TEST_F(CupRoomsTest, TeamsKeepTheirSidesInTrainingRooms) {
    Connection cid(world, Connection::Port::Lobby);   // has no team
    cid.role = Create(world, "Cid");
    const auto create = [&](Connection& player) {
        // The cpVsId "0" makes this a room for the first match. Without it the teams would have no
        // sides to keep.
        return Code(player.Answer(
            Id::Custom_CpRoom_Create,
            R"({"instanceType":100000003,"type":1,"maxPlayerNum":0,"isAllowWatch":1,"cpId":1,"cpVsId":"0"})"));
    };
    ASSERT_EQ(create(bob), Done);
    Room& room = RoomOf(bob);
    // Bob opens the room but still gets a seat on his team's side and not the first one.
    EXPECT_EQ(room.SeatOf(*bob.role), 5);
    EXPECT_EQ(Enter(cid, room, Id::Custom_CpRoom_Enter), Done);
    EXPECT_EQ(Enter(ann, room, Id::Custom_CpRoom_Enter), Done);
    // Cid belongs to neither team, so the only seats for him are the referees', which begin at 10.
    EXPECT_EQ(room.SeatOf(*cid.role), 10);
    EXPECT_EQ(room.SeatOf(*ann.role), 0);
    const auto move = [&](Connection& player, int seat) {
        return Ask(player, Id::Custom_CpRoom_SwitchPosition, Format(R"(,"pos":{0})", seat));
    };
    // Kept as text to compare it after the move: referees must not share the channel of the side
    // that Bob came from.
    const std::string voices = room.VoiceChannelOf(5);
    // Neither Cid, who has no team, nor Bob can sit on the side of Ann's team.
    EXPECT_EQ(move(cid, 1), SeatsStay);
    EXPECT_EQ(move(bob, 1), SeatsStay);
    EXPECT_EQ(move(bob, 11), Done);
    EXPECT_NE(room.VoiceChannelOf(room.SeatOf(*bob.role)), voices);
    // The way over the referees' seats doesn't lead to the other side either. From there Bob can
    // only go back to his own.
    EXPECT_EQ(move(bob, 1), SeatsStay);
    EXPECT_EQ(move(bob, 6), Done);
}

// Somebody who joins the team during the tournament can play at once, and somebody who is removed
// from it loses the seat, too.
TEST_F(CupRoomsTest, TeamMembershipControlsAccessToTheRoom) {
    Connection cid(world, Connection::Port::Lobby);
    cid.role = Create(world, "Cid");
    Teams::Join(world, 1, *cid.role, TeamMemberStatus::Member);
    const std::string pushes = Pushed(cid);
    // The names are searched from this position on, because earlier pushes could contain them as
    // well.
    const std::size_t list = pushes.find(Format("{0}{{", int(Id::PushTeamJoinSomeMember)));
    ASSERT_NE(list, pushes.npos) << pushes;
    for (const char* const name : {R"("Ann")", R"("Cid")"})
        EXPECT_NE(pushes.find(name, list), pushes.npos) << pushes;
    // A new member has missed the invitation to the match and must get it when joining.
    EXPECT_NE(pushes.find(Format("{0}{{", int(Id::PushRoomSystemInviteCp))), pushes.npos) << pushes;
    Room& room = *world.rooms.Find(Match().room);
    ASSERT_EQ(Enter(cid, room), Done);
    EXPECT_EQ(
        Code(ann.Answer(Id::KickOneMember, Format(R"({{"battleTeamId":"1","targetId":"{0}"}})", *cid.role))),
        Done);
    // Only the team has removed Cid. That he is gone from the room as well must follow from it.
    EXPECT_EQ(room.SeatOf(*cid.role), -1);
}

// Players who looked for a match alone are back in the lobby when they stop, and can start again.
TEST_F(RoomsTest, CancelingASoloSearchClosesTheRoom) {
    // Each pair is a request that opens a room and searches, and the one that stops both. The
    // pairs use the same player, so a room left over from one would make the next fail with Busy.
    for (const auto& [look, stop] :
         {std::pair(Id::RankLadderCreateAndMatch, Id::RankLadderCancelMatchAndExit),
          {Id::BP_LadderHandler_CreateAndMatch, Id::BP_LadderHandler_CancelMatchAndExit},
          {Id::Match1V1CreateAndMatch, Id::Match1V1CancelMatchAndExit}}) {
        EXPECT_EQ(LookFor(ann, look, 1), Done);
        EXPECT_EQ(Ask(ann, stop), Done);
        // Empty means that the party is closed, too, and not only the search.
        EXPECT_TRUE(world.rooms.RoomsOf(*ann.role).empty()) << int(look);
    }
}

// Bob misses three matches in a row. Ann only plays without him after the second.
TEST_F(RoomsTest, FriendsWhoMissAMatchMeetInTheNext) {
    for (Connection* const player : {&ann, &bob}) EXPECT_EQ(LookFor(*player, Id::LadderCreateRoom, 5), Done);
    // Ann starts just once. She confirms every match, so her search goes on by itself, while Bob
    // falls back into his team and has to start again each time.
    EXPECT_EQ(Ask(ann, Id::LadderStartGame), Done);
    // Whether the two should share a match in each round: twice they do, and after Bob's second
    // miss they don't.
    for (const bool meet : {true, true, false}) {
        EXPECT_EQ(Ask(bob, Id::LadderStartGame), Done);
        Pass(12);
        // Compares addresses, as both are in the same match only if it is the same room object.
        EXPECT_EQ(&RoomOf(ann) == &RoomOf(bob), meet);
        EXPECT_EQ(Ask(ann, Id::LadderConfireEnter), Done);
        // Longer than the time for confirming, so Bob misses the match.
        Pass(16);
    }
}

// Two players who look for a match meet in it; the computer takes the other seats.
TEST_F(RoomsTest, TwoSearchingPlayersBecomeOpponents) {
    EXPECT_EQ(LookFor(ann, Id::RankLadderCreateAndMatch, 1), Done);
    // Ann waits first and Bob comes later. The search has to add him instead of giving Ann only
    // computer players.
    Pass(5);
    EXPECT_EQ(LookFor(bob, Id::RankLadderCreateAndMatch, 1), Done);
    Pass(3);
    ASSERT_EQ(&RoomOf(ann), &RoomOf(bob));
    const Room& match = RoomOf(ann);
    EXPECT_EQ(match.status, Room::ConfirmingMatch);
    // A seat divided by Room::half gives the side, 0 or 1, so a sum of 1 means that they are on
    // different sides.
    EXPECT_EQ(match.SeatOf(*ann.role) / Room::half + match.SeatOf(*bob.role) / Room::half, 1);
    // No seat is left, since the computer has taken the other eight.
    EXPECT_EQ(match.FreeSeat(), -1);

    // Bob doesn't confirm, so Ann continues to look for a match.
    EXPECT_EQ(Ask(ann, Id::RankLadderConfireEnter), Done);
    Pass(16);
    EXPECT_EQ(RoomOf(ann).status, Room::Matching);
    // Bob was alone in his party, so he is in no room at all after missing the match.
    EXPECT_TRUE(world.rooms.RoomsOf(*bob.role).empty());
    // For some minutes Bob can't play ranked matches, and is matched without Ann, so that he can't do this to
    // her again and again.
    EXPECT_EQ(LookFor(bob, Id::RankLadderCreateAndMatch, 1), LetOthersDown);
    // Opening a ranked room is still allowed. The waiting time is checked when the search starts,
    // here by a separate request.
    EXPECT_EQ(LookFor(bob, Id::RankLadderCreateRoom, 1), Done);
    EXPECT_EQ(Ask(bob, Id::RankLadderStartGame), LetOthersDown);
    // Players in a party with him have to wait, too, and are told for whom.
    Connection eve(world, Connection::Port::Lobby);
    eve.role = Create(world, "Eve");
    Room& party = RoomOf(bob);
    // Writes Eve straight into the party, past the checks for entering. She has to be the master
    // because only the master can start, and Bob keeps his seat, so the refusal is about a mate.
    party.master = party.seats[1].player = *eve.role;
    EXPECT_EQ(Ask(eve, Id::RankLadderStartGame), MateLetOthersDown);
    // Restores the party, so that Bob can start it himself at the end.
    party.master = *bob.role;
    party.seats[1] = {};
    Pass(13);
    EXPECT_EQ(Ask(ann, Id::RankLadderConfireEnter), Done);
    // Ann's search has brought a second match without Bob. With only computer players beside her,
    // her confirmation is enough.
    EXPECT_EQ(RoomOf(ann).status, Room::ChoosingHeroes);
    // Three more minutes are enough for Bob's waiting time to end.
    Pass(180);
    EXPECT_EQ(Ask(bob, Id::RankLadderStartGame), Done);
}

// If somebody else leaves, players who haven't confirmed yet get the full time again in their next match.
TEST_F(RoomsTest, LeavingAMatchDoesntStopTheOthersSearch) {
    for (Connection* const player : {&ann, &bob}) LookFor(*player, Id::RankLadderCreateAndMatch, 1);
    // Neither of them confirms. Ann must still go on searching, because Bob's leaving ended the
    // match before her time was up.
    Pass(13);
    ASSERT_EQ(&RoomOf(ann), &RoomOf(bob));
    // Leaves without a request, straight from the match's room. Bob isn't in his own party
    // afterwards either.
    world.rooms.Leave(RoomOf(bob), *bob.role);
    EXPECT_EQ(RoomOf(ann).status, Room::Matching);
    EXPECT_TRUE(world.rooms.RoomsOf(*bob.role).empty());
}

// The room's number isn't enough, and its kind decides where the match takes place.
TEST_F(RoomsTest, OnlyInvitedPlayersCanJoinATeam) {
    ann.Answer(Id::RankLadderCreateRoom,
               R"({"instanceType":100000010,"password":"","type":1,"maxPlayerNum":2})");
    const Room& team = RoomOf(ann);
    // The request asked for another map, but only custom rooms may choose theirs.
    EXPECT_EQ(team.instance, 100000003);
    const auto enter = [&](const std::string& password) {
        return Code(
            bob.Answer(Id::RankLadderEnter, Format(R"({{"roomId":{0},"type":1,"password":"{1}","roomsid":"",)"
                                                   R"("extention":{{"from":0,"ladderLevel":0}}}})",
                                                   team.id, password)));
    };
    // Ann sent an empty password, yet the room has one, as parties that look for a match always
    // get a random text.
    EXPECT_EQ(enter(""), WrongPassword);
    Ask(ann, Id::RankLadderInvite, Format(R"(,"ladderLevel":0,"friends":["{0}"])", *bob.role));
    // Bob learns the password from the invitation.
    EXPECT_NE(Pushed(bob).find(team.password), std::string::npos);
    // Teaming has to be the last: it is the case in which Bob gets in, and then he couldn't be
    // refused anymore.
    for (const auto& [status, code] :
         {std::pair(Room::Matching, PartyMatches), {Room::InMatch, MatchHasBegun}, {Room::Teaming, Done}}) {
        // Sets only the status, without a search or a match behind it.
        RoomOf(ann).Begin(status);
        EXPECT_EQ(enter(team.password), code);
    }
}

// Invited players must meet the same conditions as those who open such a party. Every answer counts, so that
// they can be invited again at once.
TEST_F(RoomsTest, PartiesCheckLevelAndRankedPoints) {
    const auto set = [&](const char* change, int value) { world.database.Do(change, value, *bob.role); };
    // Forgets older pushes first, so the result tells whether this very invitation has arrived.
    const auto invite = [&] {
        Pushed(bob);
        Ask(ann, Id::RankLadderInvite, Format(R"(,"ladderLevel":0,"friends":["{0}"])", *bob.role));
        return !Pushed(bob).empty();
    };
    // The points are changed with UPDATE below, which does nothing for a player without a row of
    // the current season.
    world.database.Do("INSERT INTO ladder (role, season, score, highest) VALUES (?, ?, 0, 0)", *bob.role,
                      Seasons().back().id);
    // Each limit is tried from both sides: ranked parties want level 10 and fewer than 2400
    // points, parties for one lane want level 6 and don't care about points.
    for (const auto& [type, level, points, code] :
         {std::tuple(RoomType::MatchRank, 9, 0, int(LevelTooLowForRanked)),
          {RoomType::MatchRank, 10, 2400, TooManyPoints},
          {RoomType::MatchRank, 10, 2399, Done},
          {RoomType::MatchSingle, 5, 0, LevelTooLowForOneLane},
          {RoomType::MatchSingle, 6, 2400, Done}}) {
        SCOPED_TRACE(Format("{0} {1} {2}", int(type), level, points));
        set("UPDATE roles SET level = ? WHERE id = ?", level);
        set("UPDATE ladder SET score = ? WHERE role = ?", points);
        // Opened directly and therefore without a password, so only the level and the points can
        // stop Bob.
        world.rooms.Open({.type = type, .maxPlayerNum = 2, .master = *ann.role});
        // Works in every round without a pause, because even a refused attempt to enter has
        // answered the invitation before.
        EXPECT_TRUE(invite());
        EXPECT_EQ(Code(bob.Answer(Id::RankLadderEnter,
                                  Format(R"({{"roomId":{0},"type":1,"password":"","roomsid":"",)"
                                         R"("extention":{{"from":0,"ladderLevel":0}}}})",
                                         RoomOf(ann).id))),
                  code);
        // Bob is inside after some rounds and outside after others. Closing the room gives all of
        // them the same start.
        world.rooms.Close(RoomOf(ann), Rooms::Reason::None);
    }
}

// Players who return while choosing heroes on one lane find the same heroes, and can only use what is open at
// their level.
TEST_F(RoomsTest, HeroSelectionResumesWithTheSameOffers) {
    // Has no condition on purpose of the whole table: every player gets level 1, where few talents
    // are open.
    world.database.Do("UPDATE roles SET level = 1");
    ann.Answer(Id::CustomSingleCreateRoom, R"({"instanceType":100000004,"type":1,"maxPlayerNum":0})");
    world.rooms.ChooseHeroes(RoomOf(ann));
    // A reference, so the checks below see the list grow with each roll.
    const auto& offers = RoomOf(ann).seats[0].offeredHeroes;
    Pushed(ann);
    world.rooms.SendTo(*ann.role, RoomOf(ann), true);
    // Before the first roll a player is offered the first two heroes of the list.
    EXPECT_NE(Pushed(ann).find(Format(R"("rolledHeroes":[{0},{1}])", offers[0], offers[1])),
              std::string::npos);
    for (int i = 0; i < 2; ++i) ASSERT_EQ(world.rooms.Roll(RoomOf(ann), 0), Done);
    world.rooms.SendTo(*ann.role, RoomOf(ann), true);
    // The first roll brought offers[2], and the second put offers[3] in its place. The two
    // original offers stay.
    EXPECT_NE(Pushed(ann).find(
                  Format(R"("rolledHeroes":[{0},{1},{2}],"rollTimes":2)", offers[0], offers[1], offers[3])),
              std::string::npos);
    // The list still contains the replaced hero, but only those on offer now can be chosen.
    EXPECT_EQ(world.rooms.Choose(RoomOf(ann), 0, offers[2]), HeroNotOwned);   // was replaced
    Give(world, *ann.role, {GoodsKind::Diamonds, 0, 1000});
    for (int i = 0; i < 20; ++i)   // there are only sixteen heroes: those that were replaced come again
        ASSERT_EQ(world.rooms.Roll(RoomOf(ann), 0), Done) << i;
    // Sends just a talent. The hero is 0 in this request, which means that it isn't part of the
    // choice.
    const auto take = [&](int talent) {
        return Ask(ann, Id::CustomSingleConfireSelectData,
                   Format(R"(,"heroInfo":{{"heroId":0,"geniusSkillId":{0}}})", talent));
    };
    // At level 1 the first talent is open and the second isn't. The third is no talent at all,
    // which gets the same answer.
    EXPECT_EQ(take(700300), Done);
    EXPECT_EQ(take(701200), NotOwned);
    EXPECT_EQ(take(1), NotOwned);
    ASSERT_EQ(world.rooms.Choose(RoomOf(ann), 0, offers[0]), Done);

    world.rooms.ReturnToTeam(RoomOf(ann));   // the next choice starts from the beginning
    Pushed(ann);
    world.rooms.SendTo(*ann.role, RoomOf(ann), true);
    const std::string room = Pushed(ann);
    // Ids of heroes and skins begin with 1, so these texts would appear if an old offer or skin
    // were still there.
    EXPECT_EQ(room.find(R"("rolledHeroes":[1)"), room.npos) << room;
    EXPECT_EQ(room.find(R"("skinId":1)"), room.npos) << room;
}

TEST_F(RoomsTest, AChoiceThatBeginsOrEndsOnAFreeEveningOffersAllHeroes) {
    // The card would make every hero available on any day and hide what is tested here.
    ASSERT_TRUE(Take(world, *ann.role, {GoodsKind::Item, AllHeroCard}));   // makes all heroes available
    while (LobbyNow().DayOfWeek() != 6) time.Pass(3600 * 1000);
    world.rooms.Open({.type = RoomType::Match5V5, .instance = 100000003, .master = *ann.role});
    Room& room = RoomOf(ann);
    // The free time begins at 18 and ends at 22, and both edges are tried.
    for (const int hour : {18, 22}) {
        // Goes to one second before the full hour: the start of the day plus the hours in
        // milliseconds, minus 1000, minus the present time.
        time.Pass((StartOfToday() + hour * 3600) * 1000 - 1000 - SystemTime::Utc());
        world.rooms.ChooseHeroes(room);
        // The choice began one second before the edge and the hero is taken one second after it.
        // At 18 only the end is free, at 22 only the beginning, and both must be enough.
        time.Pass(2000);
        EXPECT_EQ(world.rooms.Choose(room, 0, LadderHero()), Done) << hour;
    }
}

// Three teams of one kind: the strongest player gets the weakest as an ally.
TEST_F(RoomsTest, SidesAreBalancedByPoints) {
    std::vector<std::unique_ptr<Connection>> players;
    // From the strongest to the weakest, so the index of a player is also their rank.
    for (const int score : {1400, 1300, 1200, 1100}) {
        players.push_back(std::make_unique<Connection>(world, Connection::Port::Lobby));
        players.back()->role = Create(world, std::to_string(score).c_str());
        // Written before the search begins, since the sides are divided by these points.
        world.database.Do("INSERT INTO ladder (role, season, score, highest) VALUES (?, ?, ?, ?)",
                          *players.back()->role, Seasons().back().id, score, score);
        LookFor(*players.back(), Id::RankLadderCreateAndMatch, 1);
    }
    Pass(13);
    const Room& match = RoomOf(*players[0]);
    const auto side = [&](int player) { return match.SeatOf(*players[player]->role) / Room::half; };
    // 1400 + 1100 and 1300 + 1200 both make 2500, so this division is the even one.
    EXPECT_EQ(side(0), side(3));
    EXPECT_EQ(side(1), side(2));
    EXPECT_NE(side(0), side(1));
}

TEST_F(RoomsTest, ADuelHasTwoSeats) {
    const char* const create = R"({"instanceType":100000010,"type":1,"maxPlayerNum":0})";
    ann.Answer(Id::Custom1V1Create, create);
    // Bob is in no room yet, so Ask sends room number 1, which is Ann's.
    EXPECT_EQ(Ask(bob, Id::Custom1V1Enter,
                  R"(,"password":"","roomsid":"1","extention":{"from":0,"ladderLevel":0})"),
              Done);
    // A duel uses the first seat of each side, 0 and 5. Nobody can take the seats between them.
    EXPECT_EQ(RoomOf(bob).SeatOf(*bob.role), 5);
    // With both seats taken the room is full, although it has the same numbering as the big ones.
    EXPECT_EQ(RoomOf(bob).FreeSeat(), -1);
    EXPECT_EQ(Ask(ann, Id::Custom1V1StartGame), Done);
    EXPECT_EQ(RoomOf(ann).VoiceChannelOf(0), RoomOf(ann).VoiceChannelOf(5));   // both share one voice channel
    EXPECT_EQ(Ask(bob, Id::Custom1V1Exit), Done);
    EXPECT_EQ(Ask(ann, Id::Custom1V1Exit), Done);

    for (Connection* const player : {&ann, &bob})
        EXPECT_EQ(LookFor(*player, Id::Match1V1CreateAndMatch, 0), Done);
    // Two waiting players are enough for a duel, so it is found at once instead of after the five
    // seconds of a lonely search.
    Pass(1);
    EXPECT_EQ(RoomOf(ann).Count(), 2);
    // The seats are 0 and 5, but who gets which is left open.
    EXPECT_EQ(RoomOf(ann).SeatOf(*ann.role) + RoomOf(ann).SeatOf(*bob.role), 5);
}

// Players who find no seat to play can watch if they were invited, or if the master allows it.
TEST_F(RoomsTest, PlayersWithoutASeatMayWatch) {
    Connection cleo{world, Connection::Port::Lobby};
    cleo.role = Create(world, "Cleo");
    // First Cleo needs an invitation to watch, then the master allows it to everybody. The
    // referees' seats are open in both rounds.
    for (const bool watch : {false, true}) {
        ann.Answer(
            Id::Custom1V1Create,
            Format(
                R"({{"instanceType":100000010,"type":1,"maxPlayerNum":0,"isOpenJudge":1,"isAllowWatch":{0}}})",
                int(watch)));
        const auto enter = [&](Connection& player) {
            return Code(player.Answer(Id::Custom1V1Enter,
                                      Format(R"({{"roomId":{0},"type":1,"password":"","roomsid":"",)"
                                             R"("extention":{{"from":0,"ladderLevel":0}}}})",
                                             RoomOf(ann).id)));
        };
        EXPECT_EQ(enter(bob), Done);
        if (!watch) {
            // An open referee's seat alone doesn't let her in.
            EXPECT_EQ(enter(cleo), NoFreeSeat);
            EXPECT_EQ(
                Ask(ann, Id::Custom1V1Invite, Format(R"(,"ladderLevel":0,"friends":["{0}"])", *cleo.role)),
                Done);
        }
        EXPECT_EQ(enter(cleo), Done);
        // Watching means the first seat behind those of the players.
        EXPECT_EQ(RoomOf(ann).SeatOf(*cleo.role), Room::players);
        // Everybody leaves so that the next round starts without rooms. The check skips those who
        // no longer have one, as Ask would then send a request for room 1.
        for (Connection* const player : {&cleo, &bob, &ann})
            if (world.rooms.TeamRoomOf(*player->role)) Ask(*player, Id::Custom1V1Exit);
    }
}

// From the choice of heroes on, each side has its own chat.
TEST_F(RoomsTest, OpponentsDontHearOneAnother) {
    const std::string message = R"(,"content":"middle","flag":0)";
    ann.Answer(Id::CustomCreateRoom, R"({"instanceType":100000003,"type":1,"maxPlayerNum":0})");
    // Seat 5 is on the other side, so the two are opponents as soon as the sides matter.
    world.rooms.Enter(RoomOf(ann), 5, *bob.role);
    // While the room gathers, both sides still talk in one channel.
    EXPECT_EQ(RoomOf(ann).VoiceChannelOf(0), RoomOf(ann).VoiceChannelOf(5));
    Pushed(bob);
    EXPECT_EQ(Ask(ann, Id::CustomRoomChat, message), Done);
    EXPECT_EQ(Ids(Pushed(bob)), "10034 ");
    // A custom room doesn't search for opponents, so the choice of heroes begins at once.
    EXPECT_EQ(Ask(ann, Id::CustomStartGame), Done);
    Pushed(bob);
    EXPECT_EQ(Ask(ann, Id::CustomRoomChat, message), Done);
    // Ann is told Done as before, but the message no longer reaches Bob.
    EXPECT_EQ(Pushed(bob), "");
    EXPECT_NE(RoomOf(ann).VoiceChannelOf(0), RoomOf(ann).VoiceChannelOf(5));
}

// Whoever chooses last could otherwise take the hero that beats them.
TEST_F(RoomsTest, OpponentsHeroesAreSecretUntilTheBattle) {
    // Bob is Ann's ally, Cid is an opponent and Dora a referee, so every relation to Ann is
    // covered.
    Connection cid(world, Connection::Port::Lobby), dora(world, Connection::Port::Lobby);
    cid.role = Create(world, "Cid");
    dora.role = Create(world, "Dora");
    ann.Answer(Id::CustomCreateRoom,
               R"({"instanceType":100000003,"type":1,"maxPlayerNum":0,"isAllowWatch":1})");
    Room& room = RoomOf(ann);
    world.rooms.Enter(room, 1, *bob.role);
    world.rooms.Enter(room, 5, *cid.role);
    world.rooms.Enter(room, Room::players, *dora.role);   // the referee
    world.rooms.ChooseHeroes(room);
    // Returns the initials of those who were sent the hero 1005. It empties their queues on the
    // way, so each call covers only the time since the last one.
    const auto whoKnows = [&] {
        std::string names;
        for (const auto& [player, name] : {std::pair(&bob, 'B'), {&cid, 'C'}, {&dora, 'D'}})
            if (Pushed(*player).find(R"("heroId":1005)") != std::string::npos) names += name;
        return names;
    };
    // Called only to forget the pushes so far.
    whoKnows();
    ASSERT_EQ(world.rooms.Choose(room, 0, 1005), Done);
    EXPECT_EQ(whoKnows(), "BD");
    // Sends the complete state of the room, as after a lost connection. That must not tell more
    // than the single pushes did.
    const auto reconnect = [&] {
        for (const Connection* const player : {&bob, &cid, &dora})
            world.rooms.SendTo(*player->role, room, true);
    };
    reconnect();
    EXPECT_EQ(whoKnows(), "BD");
    // Nobody confirms a hero, so this waits until the time for choosing has run out and the battle
    // begins.
    Pass(71);
    EXPECT_TRUE(room.isInBattle);
    EXPECT_EQ(whoKnows(), "BCD") << "the loading screen shows it";
    reconnect();
    EXPECT_EQ(whoKnows(), "BCD");
}

TEST_F(RoomsTest, DisconnectedPlayersKeepTheirSeatForAWhile) {
    ann.Answer(Id::CustomCreateRoom, R"({"instanceType":100000003,"type":1,"maxPlayerNum":0})");
    Room& room = RoomOf(ann);
    world.rooms.Enter(room, 5, *bob.role);
    // Kept here because dropping the connection clears the role in Bob's connection.
    const Role bobsRole = *bob.role;
    // Without a role the world no longer finds Bob online, while his seat in the room stays.
    const auto drop = [&] { bob.role.reset(); };
    drop();
    Pass(29);
    bob.role = bobsRole;   // Bob is back
    // Makes 58 seconds in all, far more than a seat is kept. Bob still has his because the time
    // starts again whenever he comes back.
    Pass(29);
    EXPECT_EQ(room.SeatOf(bobsRole), 5);
    EXPECT_EQ(Ask(ann, Id::CustomStartGame), Done);
    drop();
    // Nearly twice the time that is allowed in a gathering room. During the choice of heroes
    // nobody is removed.
    Pass(59);
    EXPECT_EQ(room.SeatOf(bobsRole), 5);
    // Now 71 seconds have passed since the start, so the choice is over.
    Pass(12);
    EXPECT_TRUE(room.isInBattle);   // the computer plays for Bob
    EXPECT_EQ(room.SeatOf(bobsRole), 5);
    bob.role = bobsRole;   // back in the same battle
    bob.closed = false;
    Pass(1);
    EXPECT_GT(BattleBegin(world, bobsRole), 0);
    EXPECT_EQ(BattleBegin(world, bobsRole), BattleBegin(world, *ann.role));
    // Refused for Ann's own battle, and she keeps her seat.
    EXPECT_EQ(Ask(ann, Id::CustomExit), MustFight);
    EXPECT_EQ(room.SeatOf(*ann.role), 0);

    drop();
    // Longer than a seat is kept in a gathering room. Time in the battle must not count against
    // Bob.
    Pass(40);
    // Ends the battle by hand, as no real one has to be fought for this test.
    room.isInBattle = false;   // the battle is over
    world.rooms.ReturnToTeam(room, true);
    // The time runs from the return to the team: after 29 seconds the seat is still Bob's, and
    // after 31 it is free.
    Pass(29);
    EXPECT_EQ(room.SeatOf(bobsRole), 5);
    Pass(2);
    EXPECT_EQ(room.SeatOf(bobsRole), -1);
}

// Bob has closed his game and confirms no match, however often the others look for one.
TEST_F(RoomsTest, ClosingTheGameLeavesTheParty) {
    ann.Answer(Id::LadderCreateRoom, R"({"instanceType":100000003,"type":1,"maxPlayerNum":0})");
    Room& party = RoomOf(ann);
    world.rooms.Enter(party, 1, *bob.role);
    bob.closed = true;
    // Starts the search again each time the party falls back to gathering, as impatient mates
    // would do. Bob must be removed even though the room never gathers for long.
    for (int second = 0; second < 40; ++second, Pass(1))
        if (party.status == Room::Teaming) world.rooms.Match(party);
    EXPECT_EQ(party.SeatOf(*bob.role), -1);
    EXPECT_EQ(party.SeatOf(*ann.role), 0);
    // Ann is told why the search has stopped.
    EXPECT_NE(Pushed(ann).find(std::to_string(Id::PushRoomCancelMatch) + '{'), std::string::npos);
}

TEST_F(RoomsTest, PartyMembersSeeUpdatedScores) {
    ann.Answer(Id::RankLadderCreateRoom, R"({"instanceType":100000003,"type":1,"maxPlayerNum":2})");
    world.rooms.Enter(RoomOf(ann), 1, *bob.role);
    // Sends out the first state, which is then thrown away, so the score below can only come from
    // the change.
    ann.hasChanges = true;
    world.Update();
    Pushed(bob);
    // Counts a won ranked match for Ann without playing one. Bob has to see the new score in their
    // party without asking.
    CountRanked(world, *ann.role, true);
    world.Update();
    const std::string pushes = Pushed(bob);
    EXPECT_NE(pushes.find(R"("score":1030)"), pushes.npos) << pushes;
}

// The master leaves. The caught mate becomes the master, and nobody has to be ready anymore.
TEST_F(RoomsTest, ACaughtMateLeftAloneCanStart) {
    ann.Answer(Id::LadderCreateRoom, R"({"instanceType":100000003,"type":1,"maxPlayerNum":0})");
    Room& room = RoomOf(ann);
    // The fourth argument names who caught the player. It is what makes Start wait until Bob is
    // ready.
    world.rooms.Enter(room, 1, *bob.role, *ann.role);
    EXPECT_EQ(Ask(ann, Id::LadderStartGame), MateNotReady);
    EXPECT_EQ(Ask(ann, Id::LadderExit), Done);
    // Bob never got ready. The start works because there is no longer anybody who waits for him.
    EXPECT_EQ(Ask(bob, Id::LadderStartGame), Done);
}

// Clients show the mate as not ready after a battle, so the master couldn't know that the next one would
// begin.
TEST_F(RoomsTest, ACaughtMateGetsReadyForEachMatch) {
    ann.Answer(Id::LadderCreateRoom, R"({"instanceType":100000003,"type":1,"maxPlayerNum":0})");
    Room& room = RoomOf(ann);
    world.rooms.Enter(room, 1, *bob.role, *ann.role);
    EXPECT_EQ(Code(bob.Answer(Id::LadderTeamReady, R"({"readystate":true})")), Done);
    // Takes the place of a battle that has just ended, which must reset the mate's readiness.
    world.rooms.ReturnToTeam(room, true);
    EXPECT_EQ(Ask(ann, Id::LadderStartGame), MateNotReady);
    EXPECT_EQ(Code(bob.Answer(Id::LadderTeamReady, R"({"readystate":true})")), Done);
    EXPECT_EQ(Ask(ann, Id::LadderStartGame), Done);
}

// Otherwise the mate couldn't get ready.
TEST_F(RoomsTest, ACaughtMateReturnsToARoomForTwo) {
    ann.Answer(Id::LadderCreateRoom, R"({"instanceType":100000003,"type":1,"maxPlayerNum":0})");
    world.rooms.Enter(RoomOf(ann), 1, *bob.role, *ann.role);
    Pushed(bob);
    // Sends the complete state again, as after a lost connection. It has to say that the room is
    // one for two.
    world.rooms.SendTo(*bob.role, RoomOf(ann), true);
    EXPECT_NE(Pushed(bob).find(R"("roomTarget":1)"), std::string::npos);
}

// Clients show only the master and the mate there, so the two wouldn't see anybody else.
TEST_F(RoomsTest, OnlyCaughtMatesComeIntoARoomForTwo) {
    Connection cleo{world, Connection::Port::Lobby};
    cleo.role = Create(world, "Cleo");
    ann.Answer(Id::LadderCreateRoom, R"({"instanceType":100000003,"type":1,"maxPlayerNum":0})");
    world.rooms.Enter(RoomOf(ann), 1, *bob.role, *ann.role);
    // Contains the right password, so the refusals below can only come from the kind of room.
    const std::string link = Format(R"({{"roomId":{0},"password":"{1}","roomsid":"","type":1,)"
                                    R"("extention":{{"from":0,"ladderLevel":0}}}})",
                                    RoomOf(ann).id, RoomOf(ann).password);
    EXPECT_EQ(Code(cleo.Answer(Id::LadderEnter, link)), NoFreeSeat);
    EXPECT_EQ(Ask(bob, Id::LadderExit), Done);
    // The mate's seat is empty again, but the room stays one for two.
    EXPECT_EQ(Code(cleo.Answer(Id::LadderEnter, link)), NoFreeSeat);

    const std::string mate = Format(R"({{"roomId":"","targetId":"{0}","password":""}})", *bob.role);
    EXPECT_EQ(Code(bob.Answer(Id::ChangeCatchSwitch, R"({"switchFlag":0})")), Done);
    // The mate doesn't want to be caught at the moment. After he turns the switch on again, the
    // same request works, so the refusal leaves nothing behind.
    EXPECT_EQ(Code(ann.Answer(Id::InviteCaughtRole, mate)), WantsNoInvitations);
    EXPECT_EQ(Code(bob.Answer(Id::ChangeCatchSwitch, R"({"switchFlag":1})")), Done);
    EXPECT_EQ(Code(ann.Answer(Id::InviteCaughtRole, mate)), Done);
}

TEST_F(RoomsTest, AComputerMateHasTheNameOnItsCard) {
    ann.Answer(Id::LadderCreateRoom, R"({"instanceType":100000003,"type":1,"maxPlayerNum":0})");
    EXPECT_EQ(Code(ann.Answer(Id::InviteCaughtAI, R"({"npId":1})")), Done);
    EXPECT_EQ(RoomOf(ann).seats[1].name, "Kai");
}

TEST_F(RoomsTest, ACaughtMateInAnotherPartyCantJoin) {
    // Eve needs no connection, because she only has to own a party.
    const Role eve = Create(world, "Eve");
    ann.Answer(Id::LadderCreateRoom, R"({"instanceType":100000003,"type":1,"maxPlayerNum":0})");
    const Room& room = RoomOf(ann);
    world.rooms.Open({.type = RoomType::Match5V5, .instance = 100000003, .master = eve});
    // Bob is in a gathering party, which he would have to leave first.
    world.rooms.Enter(*world.rooms.TeamRoomOf(eve), 1, *bob.role);
    const std::string request =
        Format(R"({{"roomId":"{0}","roomsid":"{0}","password":"{1}","catchUid":"{2}"}})", room.id,
               room.password, *ann.role);
    // The invitation by catching doesn't take a player out of another party without being asked.
    EXPECT_EQ(Code(bob.Answer(Id::EnterCaughtRole, request)), Busy);
}

// In the last stage of a draft, two pairs swap heroes at the same time. Everybody keeps to skins they own.
TEST_F(RoomsTest, TwoPairsCanSwapHeroesAtTheSameTime) {
    // Two on each side, so that both sides have a pair of human players who can swap.
    world.rooms.Open({.type = RoomType::T5V5_RANK_BP_CUSTOM, .instance = 100000003, .master = *ann.role});
    Room& room = RoomOf(ann);
    Connection cid(world, Connection::Port::Lobby), dora(world, Connection::Port::Lobby);
    cid.role = Create(world, "Cid");
    dora.role = Create(world, "Dora");
    world.rooms.Enter(room, 1, *bob.role);
    world.rooms.Enter(room, 5, *cid.role);
    world.rooms.Enter(room, 6, *dora.role);
    for (const Connection* const player : {&ann, &bob, &cid, &dora})
        for (int hero = 1001; hero <= 1016; ++hero) Give(world, *player->role, {GoodsKind::Hero, hero});
    // Remembers a skin for a hero that Ann doesn't have yet. She gets hero 1002 from Bob, and this
    // skin should come with it.
    world.database.Do("INSERT INTO heroSkins (role, hero, skin) VALUES (?, 1002, 100201)", *ann.role);
    world.rooms.ChooseHeroes(room);
    // Waits until all ten turns are over, when swapping begins, but for no more than 400 seconds.
    for (int i = 0; i < 400 && room.draft->turn < 10; ++i) Pass(1);
    // Overwrites what the draft has chosen, so that the results are known: Ann on seat 0 has 1001
    // and Bob on seat 1 has 1002.
    for (int seat = 0; seat < Room::players; ++seat) {
        room.seats[seat].hero = 1001 + seat;
        room.seats[seat].skin = DefaultSkin(1001 + seat);
    }
    const auto ask = [&](Connection& player, const Connection& other) {
        return Ask(player, Id::BP_RoomHandler_RequestSwapHero,
                   Format(R"(,"targetId":"{0}","data1":0)", *other.role));
    };
    EXPECT_EQ(ask(ann, bob), Done);
    EXPECT_EQ(ask(cid, dora), Done);
    // Cid has just asked Dora, so she has to answer before she can ask him.
    EXPECT_EQ(ask(dora, cid), SwapWaits);
    EXPECT_EQ(ask(ann, cid), TooLate);   // an opponent
    Pushed(ann);
    Pushed(bob);
    // The open request must be in the complete state of the room, or else a player who comes back
    // couldn't answer it.
    world.rooms.SendTo(*bob.role, room, true);   // they come back and can still answer
    const std::string requestByAnn = Format(R"("spHeroRoomerId":"{0}")", *ann.role);
    EXPECT_NE(Pushed(bob).find(requestByAnn), std::string::npos);
    EXPECT_EQ(Ask(bob, Id::BP_RoomHandler_AgreeSwapHero, R"(,"agree":1)"), Done);
    // Ann now has hero 1002 in the skin that she used for it. Bob gets hero 1001 in its default
    // skin and not in whatever Ann wore.
    EXPECT_EQ(room.seats[0].skin, 100201);
    EXPECT_EQ(room.seats[1].skin, 100100);
    world.rooms.SendTo(*ann.role, room, true);
    EXPECT_NE(Pushed(ann).find(R"("spHeroPosList":[1,)"), std::string::npos);
    while (room.TimeLeft() > 3000) Pass(1);
    // A new request in the last three seconds, which stays without an answer until the time is up.
    EXPECT_EQ(ask(ann, bob), Done);
    while (room.status == Room::ChoosingHeroes) Pass(1);
    world.rooms.SendTo(*ann.role, room, true);
    const std::string countdown = Pushed(ann);
    EXPECT_NE(countdown.find(R"("step":4)"), std::string::npos);
    // The unanswered request must not be shown in the last step, where nobody can accept it
    // anymore.
    EXPECT_EQ(countdown.find(requestByAnn), std::string::npos) << "it is too late to swap";
}

// Players whose request comes at the wrong time, from the wrong place or for the wrong thing are told why.
TEST_F(RoomsTest, EachRefusalSaysWhy) {
    const std::string texts = ReadFile(AssetFolder() + "/texts/en/errors.txt").value() +
                              ReadFile(AssetFolder() + "/texts/en/rooms.txt").value() +
                              ReadFile(AssetFolder() + "/texts/en/shop.txt").value();
    // Has every field that any of the handlers reads, so one text suits all requests. Ask puts the
    // room's number and type in front of it.
    const std::string everything =
        R"(,"instanceType":100000003,"maxPlayerNum":0,"pageNum":1,"state":0,"ladderLevel":0,"friends":["1"],)"
        R"("pos":1,"heroId":1001,"target":"1","targetId":"1","roomerId":"1","agree":1,"content":"x","flag":1,)"
        R"("fromPos":1,"toPos":2,"cpId":1,"teamIds":["1"],"operate":1,"data1":1,"heroInfo":{"heroId":1001},)"
        R"("password":"","roomsid":"1","extention":{"from":0,"ladderLevel":0})";
    // Takes the first room again and again instead of walking through the list, as closing a room
    // removes it from there.
    const auto leave = [&] {
        while (!world.rooms.All().empty())
            world.rooms.Close(world.rooms.All().begin()->second, Rooms::Reason::None);
    };
    // Bob is the master and Ann an opponent without special rights, so requests that only a master
    // may send are refused as well.
    const auto enter = [&](RoomType type) -> Room& {   // a room of Bob's
        world.rooms.Open({.type = type, .instance = 100000003, .master = *bob.role});
        world.rooms.Enter(RoomOf(bob), 5, *ann.role);
        return RoomOf(bob);
    };
    const std::pair<const char*, std::function<void()>> places[] = {
        {"nowhere", [] {}},
        {"a room", [&] { enter(RoomType::Custom5V5); }},
        {"the choice", [&] { world.rooms.ChooseHeroes(enter(RoomType::Custom5V5)); }},
        {"a draft", [&] { world.rooms.ChooseHeroes(enter(RoomType::T5V5_RANK_BP_CUSTOM)); }},
        {"a battle", [&] {
             Room& room = enter(RoomType::Custom5V5);
             // Only pretends that a battle runs, which is enough for the checks in the handlers.
             room.Begin(Room::InMatch);
             room.isInBattle = true;
         }}};
    for (const auto& [place, go] : places)
        for (const Service& service : RoomsServices()) {
            if (service.id == Id::OB_RequestHeroSkin) continue;   // the response has no code
            // Builds the place anew for each request, because an accepted one may have changed or
            // closed the room.
            leave();
            go();
            const int code = Ask(ann, service.id, everything);
            if (code == Done || code == 2) continue;   // 2 is sent with what the player is doing
            const std::string name = Format("{0} in {1}: {2}", Id::GetIdString(service.id), place, code);
            // Codes stand at the beginning of a line, followed by a space. The line break in front
            // keeps 104 from being found inside 4104.
            EXPECT_NE(texts.find(Format("\n{0} ", code)), texts.npos) << name;
            // The client learns about bans and wishes only from pushes.
            const bool isDraftRequest = name.find("bidHero") != name.npos ||
                                        name.find("AdvanceHero") != name.npos ||
                                        name.find("BanHero") != name.npos;
            // Refused is the code without a reason, so a handler that returns it for a common
            // situation fails here.
            EXPECT_TRUE(code != Refused || isDraftRequest) << name;
        }
}
}   // namespace
