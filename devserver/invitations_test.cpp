/*
 * Plays lobby clients against a test world and checks what they may ask of each other, how often,
 * and what they are sent. Ann and Bob make requests with Answer, and Pushed takes what has reached
 * a connection since the last call, so a bare call drops earlier messages before the step under
 * test. Most waits follow from Invitations, and time.Pass moves the clock in milliseconds. Steps
 * within a test build on earlier ones.
 */
#include "base/format.h"
#include "devserver/mail.h"
#include "devserver/teams.h"
#include "devserver/test_lobby.h"
#include "protocol/messages/activity_pushes.h"
#include "protocol/messages/battle_teams.h"
#include "protocol/messages/chat.h"
#include "protocol/messages/friend_requests.h"
#include "protocol/messages/friends.h"
#include "protocol/messages/pets.h"
#include "protocol/messages/room_pushes.h"
#include "protocol/messages/room_requests.h"
#include "protocol/messages/settings.h"
#include "protocol/messages/teammate_catching.h"

namespace {
using namespace DevServer;
namespace Id = GameMsg::ELobbyMsgProto;

struct Reconnects : LobbyServicesTest {
    Reconnects() : LobbyServicesTest(10) {}
};

// Messages sent while a connection was breaking may not have arrived: they are repeated unless the player has
// sent something since.
TEST_F(Reconnects, RepeatPossiblyMissedMessages) {
    constexpr int second = 1000;
    std::unique_ptr<Connection> line;   // Bob's connection
    const auto speak = [&](PackageType type) {
        line->Receive(PackageProtocol::encode(type, "{}"));
        EXPECT_TRUE(line->Next());
    };
    // Bob's new connection sends its entry request while the old one still exists; only the
    // assignment to line ends that one. Returns what the new connection has been sent, with any
    // repeated messages.
    const auto comeBack = [&] {
        auto next = std::make_unique<Connection>(world, Connection::Port::Lobby);
        const std::string token = world.accounts.IssueToken(*bob.role);
        world.accounts.IsNew(*bob.role);   // the token has been used
        Ask(*next, EntryRequest(*bob.role, token, true));
        line = std::move(next);
        speak(PackageType::PKG_HANDSHAKE);
        world.Update();
        return Pushed(*line);
    };
    const auto tells = [](const std::string& pushes, int id) {
        return pushes.find(std::to_string(id) + '{') != pushes.npos;
    };
    const auto invite = [&] {
        ann.Answer(Id::CustomCreateRoom, R"({"instanceType":100000003,"type":1,"maxPlayerNum":0})");
        // ASSERT_TRUE leaves only this lambda, not the test, but keeps the next lines from using a
        // room that doesn't exist.
        ASSERT_TRUE(world.rooms.TeamRoomOf(*ann.role));
        EXPECT_EQ(ann.Answer(Id::CustomInvite, Format(R"({{"roomId":{0},"ladderLevel":0,"friends":["{1}"]}})",
                                                      world.rooms.TeamRoomOf(*ann.role)->id, *bob.role)),
                  R"({"code":0})");
    };
    comeBack();
    // Both passes break the connection 18 s after the pushes. A heartbeat 13 s after them doesn't
    // confirm them. The first pass sends another at 18 s, which does; in the second the one at 13
    // s stays the last, so both messages must come again.
    for (const bool isConfirmed : {true, false}) {
        time.Pass(24 * 60 * 60 * second);
        for (int i = 0; i < 3; ++i) {
            time.Pass(10 * second);
            speak(PackageType::PKG_HEARTBEAT);
        }
        invite();   // also, a new day has begun
        world.Update();
        const std::string firstPushes = Pushed(*line);
        EXPECT_TRUE(tells(firstPushes, Id::PushRoomInviteGame) &&
                    tells(firstPushes, Id::PushMonthLoginUpdate));
        time.Pass(13 * second);
        speak(PackageType::PKG_HEARTBEAT);   // may have been under way since the connection broke
        time.Pass(5 * second);
        if (isConfirmed) speak(PackageType::PKG_HEARTBEAT);
        const std::string repeatedPushes = comeBack();
        EXPECT_EQ(tells(repeatedPushes, Id::PushRoomInviteGame), !isConfirmed);
        EXPECT_EQ(tells(repeatedPushes, Id::PushMonthLoginUpdate), !isConfirmed);
        EXPECT_TRUE(tells(repeatedPushes, Id::PetQuery));
    }
}

// Each invitation opens a window on somebody's screen, so there is only one at a time from each player.
TEST_F(LobbyServicesTest, RepeatedInvitationsAreLimited) {
    ann.Answer(Id::CustomCreateRoom, R"({"instanceType":100000003,"type":1,"maxPlayerNum":0})");
    // Names Bob twice in one request: the second mention finds the invitation just opened by the
    // first, so he gets one message at most. The code is 4115 when none reaches him.
    const auto invite = [&] {
        const std::string friends = Format(R"("{0}","{0}","9")", *bob.role);
        const std::string answer =
            ann.Answer(Id::CustomInvite, Format(R"({{"roomId":{0},"ladderLevel":0,"friends":[{1}]}})",
                                                world.rooms.TeamRoomOf(*ann.role)->id, friends));
        const std::string ids = Ids(Pushed(bob));
        EXPECT_EQ(answer, ids.empty() ? R"({"code":4115})" : R"({"code":0})");
        return ids;
    };
    const std::string invitationId = invite();
    EXPECT_EQ(invitationId.size(), 6u) << invitationId;   // a single id
    EXPECT_EQ(invite(), "");
    // Ask refuses while less than 20,000 ms have passed since the unanswered invitation, so
    // exactly that many are enough.
    time.Pass(20'000);
    EXPECT_EQ(invite(), invitationId);

    Pushed(ann);
    const auto refuse = [&](Connection& client, Role inviter) {
        EXPECT_EQ(client.Answer(Id::CaughtRoleRefuseInvite, Format(R"({{"invitation":"{0}"}})", inviter)),
                  R"({"code":0})");
    };
    refuse(ann, *bob.role);   // Bob never asked
    EXPECT_EQ(Pushed(bob), "");
    // The first refusal closes the invitation, so the second finds none open and neither counts
    // nor reaches Ann. If both counted, her next invitation would have to wait 40 s.
    refuse(bob, *ann.role);
    refuse(bob, *ann.role);
    EXPECT_EQ(Ids(Pushed(ann)), std::to_string(Id::PushRefuseCaughtInvite) + ' ');

    // After one refusal Ann may ask again; after the second Bob is left alone, longer each time.
    EXPECT_EQ(invite(), invitationId);
    // The second refusal makes the wait 20 s << 1 = 40 s, the third 20 s << 2 = 80 s, counted from
    // the last invitation that got through. The attempt 1 ms too early must not restart the wait,
    // or the next one would fail too.
    for (const int waitMs : {40'000, 80'000}) {
        refuse(bob, *ann.role);
        time.Pass(waitMs - 1);
        EXPECT_EQ(invite(), "");
        time.Pass(1);
        EXPECT_EQ(invite(), invitationId);
    }
    // Players who accept can be invited into the next room at once.
    for (int time = 0; time < 4; ++time) {
        // The loop counter hides the fixture's clock, and no time passes here. Three refusals
        // stand at the start, so Ann can invite again only because Bob's entry counts as
        // acceptance and resets them.
        const DevServer::Room& room = *world.rooms.TeamRoomOf(*ann.role);
        EXPECT_EQ(bob.Answer(Id::RoomEnter, Format(R"({{"roomId":{0},"password":"","roomsid":"",)"
                                                   R"("extention":{{"from":0,"ladderLevel":0}}}})",
                                                   room.id)),
                  R"({"code":0})");
        world.rooms.Leave(*world.rooms.TeamRoomOf(*bob.role), *bob.role);
        Pushed(bob);
        EXPECT_EQ(invite(), invitationId);
    }
}

// Players who want no invitations get none, except for the match of their tournament.
TEST_F(LobbyServicesTest, PlayersCanTurnOffInvitations) {
    ann.Answer(Id::CustomCreateRoom, R"({"instanceType":100000003,"type":1,"maxPlayerNum":0})");
    const auto invite = [&] {
        Pushed(bob);
        const std::string answer = ann.Answer(
            Id::CustomInvite, Format(R"({{"roomId":1,"ladderLevel":0,"friends":["{0}"]}})", *bob.role));
        return answer + Ids(Pushed(bob));
    };
    bob.Answer(Id::SetSwitchFlag, R"({"flag":2,"action":1})");
    EXPECT_EQ(invite(), R"({"code":4120})");
    // Match 0 is already a tournament match; -1 means none. No time has passed since the blocked
    // attempt, so that one must not have started a pause.
    world.rooms.Find(1)->match = 0;
    EXPECT_EQ(invite(), Format(R"({{"code":0}}{0} )", int(Id::PushRoomInviteGame)));
    world.rooms.Find(1)->match = -1;
    // The tournament invitation is still open, so without this pause the next would come too
    // early, whatever Bob's setting is.
    time.Pass(20'000);
    bob.Answer(Id::SetSwitchFlag, R"({"flag":2,"action":2})");
    EXPECT_EQ(invite(), Format(R"({{"code":0}}{0} )", int(Id::PushRoomInviteGame)));
}

TEST_F(LobbyServicesTest, RepeatedSeatSwapRequestsAreLimited) {
    ann.Answer(Id::CustomCreateRoom, R"({"instanceType":100000003,"type":1,"maxPlayerNum":0})");
    EXPECT_EQ(bob.Answer(Id::RoomEnterQuickly, R"({"roomsid":""})"), R"({"code":0})");
    const std::string request = Format(R"({{"roomId":1,"target":"{0}"}})", *ann.role);
    int times = 0;
    // Requests get through at 0 s and, as one refusal brings no wait, at 1 s. The second refusal
    // makes Bob wait 40 s, until 41 s; the third would hold him until 121 s, after the loop has
    // ended.
    for (int second = 0; second < 60; ++second, time.Pass(1000)) {
        Pushed(ann);
        bob.Answer(Id::CustomReqSwapPosition, request);
        times += !Pushed(ann).empty();
        // Ann also answers in seconds when no request reached her. Those answers must not count as
        // refusals, or the wait would keep doubling.
        ann.Answer(Id::CustomRespSwapPosition, R"({"roomId":1,"agree":0})");
    }
    EXPECT_EQ(times, 3);   // as Ann has answered each time
}

TEST_F(LobbyServicesTest, AFriendRequestCanBeRepeatedAfterRefuseAll) {
    const std::string request = Format(R"({{"targetId":"{0}","content":""}})", *ann.role);
    // No time passes between the rounds, so the second request gets through only if refusing all
    // has closed the first. One refusal brings no wait yet.
    for (int time = 0; time < 2; ++time) {
        EXPECT_EQ(bob.Answer(Id::FriendRequestMakeFriend, request), R"({"code":0})");
        EXPECT_EQ(Ids(Pushed(ann)), std::to_string(Id::PushReqMakeFriend) + ' ');
        EXPECT_EQ(ann.Answer(Id::FriendRefuseAllMakeFriend, "{}"), R"({"code":0})");
        EXPECT_EQ(Ids(Pushed(bob)), std::to_string(Id::PushRefuseMakeFriend) + ' ');
    }
}

// Bob has applied to two battle teams, and one accepts.
TEST_F(LobbyServicesTest, JoiningATeamWithdrawsOtherApplications) {
    world.database.Do(
        "INSERT INTO teams (name, short, medal) VALUES ('Owls', 'OWL', 1), ('Larks', 'LRK', 1)");
    world.database.Do("INSERT INTO teamMembers (role, team, title, time) VALUES (?, 2, 1, 0)", *ann.role);
    for (const int team : {1, 2}) Teams::Apply(world, team, *bob.role);
    EXPECT_NE(Pushed(ann).find(R"("applyNum":1)"), std::string::npos);
    // Ann is in team 2, so joining team 1 must lower the number that she sees for her own team.
    Teams::Join(world, 1, *bob.role, TeamMemberStatus::Member);
    EXPECT_NE(Pushed(ann).find(R"("applyNum":0)"), std::string::npos);
}

TEST_F(LobbyServicesTest, ApplicantsLearnTheTeamsDecision) {
    world.database.Do("INSERT INTO teams (name, short, medal) VALUES ('Owls', 'OWL', 1)");
    world.database.Do("INSERT INTO teamMembers (role, team, title, time) VALUES (?, 1, 1, 0)", *ann.role);
    const Role eve = Create(world, "Eve");
    const auto answers = [&](Role role) {
        return Number(
            world.database.Query("SELECT count(*) FROM mails WHERE title = 'Owls' AND box = ? AND role = ?",
                                 int(Mail::BattleTeam), role));
    };
    const auto decide = [&](int id, Role role) {
        Teams::Apply(world, 1, role);
        return ann.Answer(id, Format(R"({{"battleTeamId":"1","targetId":"{0}"}})", role));
    };
    EXPECT_EQ(decide(Id::RefuseApplyMsg, *bob.role), R"({"code":0})");
    EXPECT_EQ(decide(Id::RefuseAllApplyMsg, *bob.role), R"({"code":0})");
    EXPECT_EQ(answers(*bob.role), 2);
    for (int hero = 1001; hero <= 1010; ++hero)
        for (const Role role : {*bob.role, eve}) Give(world, role, {GoodsKind::Hero, hero});
    EXPECT_EQ(decide(Id::AgreeApplyMsg, *bob.role), R"({"code":0})");
    EXPECT_EQ(decide(Id::AgreeApplyMsg, eve), R"({"code":0})");
    EXPECT_EQ(answers(*bob.role), 2) << "Bob is in the lobby and sees it";
    // Eve has no connection in this test, so her acceptance has to reach her by mail.
    EXPECT_EQ(answers(eve), 1);
    const Role fay = Create(world, "Fay");
    Teams::Apply(world, 1, fay);
    ann.Answer(Id::DissmissBattleTeam, R"({"battleTeamId":"1"})");
    EXPECT_EQ(answers(fay), 1) << "nobody is left to answer Fay";
}

// The players who write most can't keep others from writing.
TEST_F(LobbyServicesTest, StoredLettersAndMailsAreLimited) {
    const auto write = [&](Connection& client, const std::string& content) {
        return client.Answer(
            Id::ChatPrivateChat,
            Format(R"({{"targetId":"{0}","content":"{1}","flag":0,"type":0}})", *ann.role, content));
    };
    EXPECT_EQ(write(bob, "It's me"), R"({"code":0})");
    // Eve's 499 letters and Bob's first make 500, so his second needs room. One of Eve's has to
    // go, although Bob's first was stored before them: the total stays 500 and his letter can
    // still be read.
    world.database.Do("WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 499) "
                      "INSERT INTO letters SELECT ?, ?, 'x', 0, 0 FROM n",
                      *ann.role, Create(world, "Eve"));
    EXPECT_EQ(write(bob, "Are you there?"), R"({"code":0})");
    const std::string letters = ann.Answer(Id::FriendUnreadMessage, "{}");
    EXPECT_NE(letters.find("It's me"), letters.npos);
    EXPECT_EQ(Number(world.database.Query("SELECT count(*) FROM letters")), 500);
    EXPECT_EQ(write(bob, std::string(5000, 'x')), R"({"code":1})");

    // As many letters are kept as a client shows in a box.
    for (int i = 0; i < 120; ++i)
        SendMail(world, *ann.role, {.title = Format("L{0}", i), .content = "", .box = Mail::Legion});
    // Of L0 to L119, 100 remain, and the newest must be among them: a full box still takes new
    // mail.
    EXPECT_EQ(Number(world.database.Query("SELECT count(*) FROM mails WHERE box = 1")), 100);
    EXPECT_EQ(Number(world.database.Query("SELECT count(*) FROM mails WHERE title = 'L119'")), 1);
}
}   // namespace
