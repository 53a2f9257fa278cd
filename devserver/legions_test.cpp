/*
 * Plays the legion services through the connections of Ann and Bob and checks three things: the
 * answer, what was pushed to the other player, and the rows in the database. Each test starts with
 * the fixture's Owls, which Ann leads; Bob is outside until a test joins him directly or sends the
 * requests for it. Events that need time take two steps: time.Pass moves the clock, and the next
 * Update acts on it.
 */
#include "base/format.h"
#include "devserver/goods.h"
#include "devserver/heroes.h"
#include "devserver/legions.h"
#include "devserver/player.h"
#include "devserver/test_lobby.h"
#include "protocol/messages/chat.h"
#include "protocol/messages/friend_search.h"
#include "protocol/messages/item_use.h"
#include "protocol/messages/legion_envelopes.h"
#include "protocol/messages/legion_members.h"
#include "protocol/messages/legion_welfare.h"
#include "protocol/messages/legions.h"
#include "protocol/messages/rank_lists.h"
#include "protocol/messages/rank_types.h"
#include "protocol/messages/store.h"
#include "protocol/server_style.h"

namespace {
using namespace DevServer;
using namespace AnswerCode;
namespace Id = GameMsg::ELobbyMsgProto;

// Ann leads the Owls, who accept no applications.
struct LegionsTest : LobbyServicesTest {
    const Role eve = Create(world, "Eve");

    LegionsTest() {
        // The Owls are the first row, so their id is 1, on which Join and the requests rely. They
        // are formed, and with switches = 1 they turn away players without an invitation.
        world.database.Do("INSERT INTO legions (name, medal, manifesto, formed, until, switches) "
                          "VALUES ('Owls', 1, '', 1, 0, 1)");
        Join(*ann.role, 1);
    }

    // Writes the row directly, past the checks for level, size and invitation that the routes
    // make. Title 1 makes a leader, 13 an ordinary member.
    void Join(Role role, int title) {
        world.database.Do("INSERT INTO legionMembers (role, legion, title, joined, weekNumber) "
                          "VALUES (?, 1, ?, 0, 0)",
                          role, title);
    }

    // Gives -1 if there is no row at all, so that a missing member differs from one whose column
    // is 0.
    std::int64_t Number(const char* query, const auto&... values) {
        Rows row = world.database.Query(query, values...);
        return row.Next() ? row.Number(0) : -1;
    }
};

TEST_F(LegionsTest, ClosedOnesAdmitOnlyInvitedPlayers) {
    // Names Ann as the inviter even before she has invited Bob; the claim alone mustn't open the
    // legion.
    const auto come = [&](int route) {
        return bob.Answer(route, Format(R"({{"legionId":"1","invitor":"{0}"}})", *ann.role));
    };
    const std::string refusal = Format(R"({{"code":{0}}})", int(LegionTakesNobody));
    EXPECT_EQ(come(Id::LegionAgreeInvitation), refusal);
    EXPECT_EQ(come(Id::LegionApplyLegion), refusal);
    ann.Answer(Id::LegionInviteFriend, Format(R"({{"legionId":"1","friendId":"{0}"}})", *bob.role));
    EXPECT_EQ(Ids(Pushed(bob)), std::to_string(Id::PushLegionInviteAdd) + ' ');
    // A leader's invitation admits Bob at once: "enter" is 1, and nobody has to approve him.
    EXPECT_EQ(come(Id::LegionApplyLegion), R"({"code":0,"enter":1})");
    EXPECT_NE(ann.Answer(Id::LegionQueryUserLegionInfo, Format(R"({{"roleId":"{0}"}})", *bob.role))
                  .find(R"("name":"Owls","title":13)"),
              std::string::npos);
    // Players invited by an ordinary member would have to apply.
    bob.Answer(Id::LegionInviteFriend, Format(R"({{"legionId":"1","friendId":"{0}"}})", eve));
    Connection eveClient(world, Connection::Port::Lobby);
    eveClient.role = eve;
    const std::string request = Format(R"({{"legionId":"1","invitor":"{0}"}})", *bob.role);
    EXPECT_EQ(eveClient.Answer(Id::LegionAgreeInvitation, request), refusal);
    // With switches = 0 the Owls take applications. Eve's request succeeds now, but without
    // "enter":1, and what it leaves is an application that names Bob.
    world.database.Do("UPDATE legions SET switches = 0");
    EXPECT_EQ(eveClient.Answer(Id::LegionAgreeInvitation, request), R"({"code":0})");
    EXPECT_EQ(Number("SELECT invitor FROM legionApplications WHERE role = ?", eve), *bob.role);
}

TEST_F(LegionsTest, FullOnesAdmitNobody) {
    // Starts at 1 because Ann is a member already: with a limit of 30, this would add 29 players.
    for (int member = 1; member < LegionLevelOf(1).maxMembers; ++member) {
        const std::string name = "Owl" + std::to_string(member);
        world.accounts.Register(name, Passwords::Digest());
        Join(world.accounts.RoleOf(name), 13);
    }
    // Without an invitation, Bob could be refused because the Owls are closed, which would prove
    // nothing about their size.
    ann.Answer(Id::LegionInviteFriend, Format(R"({{"legionId":"1","friendId":"{0}"}})", *bob.role));
    // If the answer named the legion, Bob's client would take him for a member.
    EXPECT_EQ(
        bob.Answer(Id::LegionAgreeInvitation, Format(R"({{"legionId":"1","invitor":"{0}"}})", *ann.role)),
        Format(R"({{"code":{0}}})", int(LegionIsFull)));
}

// Below that level the client shows players no legion, so they couldn't leave it either.
TEST_F(LegionsTest, RequireAMinimumLevel) {
    // The Larks get id 2 and are still being founded, as LegionResponseLegionPrepare needs; the
    // other two routes go to the Owls.
    world.database.Do(
        "INSERT INTO legions (name, medal, manifesto, formed, until) VALUES ('Larks', 1, '', 0, 9e9)");
    // 7 and 8 lie on either side of the limit, so each of the three routes has to refuse once and
    // admit once.
    for (const int level : {7, 8})
        for (const auto& [route, legion] : {std::pair(Id::LegionAgreeInvitation, 1),
                                            {Id::LegionApplyLegion, 1},
                                            {Id::LegionResponseLegionPrepare, 2}}) {
            // A round at level 8 makes Bob a member, which would get in the way of the next one.
            world.database.Do("DELETE FROM legionMembers WHERE role = ?", *bob.role);
            world.database.Do("UPDATE roles SET level = ? WHERE id = ?", level, *bob.role);
            world.database.Do(
                "INSERT OR IGNORE INTO legionInvitations (role, legion, inviter) VALUES (?, 1, ?)", *bob.role,
                *ann.role);
            const std::string answer =
                bob.Answer(route, Format(R"({{"legionId":"{0}","invitor":"{1}"}})", legion, *ann.role));
            const int code = level < 8 ? LevelTooLowForLegions : Done;
            // Compares only the start, since the routes add different fields after the code.
            EXPECT_TRUE(answer.starts_with(Format(R"({{"code":{0})", code))) << int(route) << answer;
        }
}

TEST_F(LegionsTest, KeepTheirTotalActivityWhenAMemberLeaves) {
    Join(*bob.role, 13);
    AddActivity(world, *bob.role, 30);
    // Drops the pushes caused by the 30 points, so that those read below stem from Bob's leaving.
    Pushed(ann);
    bob.Answer(Id::LegionQuitLegion, R"({"legionId":"1"})");
    // This week's activity goes with Bob, and the legion's page is updated at once.
    const std::string pushes = Pushed(ann);
    EXPECT_NE(pushes.find(R"("thisWeekActiveness":0)"), pushes.npos) << pushes;
    EXPECT_EQ(Ask(ann, GameMsg::LegionQueryMyLegionInfoRequest()).LegionInfo.TotalActiveness, 30);
}

// On a Monday, all legions are equal by this week's activity.
TEST_F(LegionsTest, HaveOnePlaceOnTheirPageAndInTheList) {
    // With no activity this week, the 50 of the Larks puts them first. The Founders have 99 but
    // aren't formed; if they counted, the list would have three entries and the Owls would be
    // third.
    world.database.Do("INSERT INTO legions (name, medal, manifesto, formed, until, active) "
                      "VALUES ('Larks', 1, '', 1, 0, 50), ('Founders', 1, '', 0, 9e9, 99)");
    GameMsg::LegionQueryLegionListRankRequest request;
    request.Type = LegionRankType::active;
    const auto list = Ask(ann, request).Res;
    ASSERT_EQ(list.size(), 2);
    EXPECT_EQ(*list[1].Name, "Owls");
    EXPECT_EQ(Ask(ann, GameMsg::LegionQueryMyLegionInfoRequest()).LegionInfo.Rank, 2);
}

TEST_F(LegionsTest, UnclaimedMoneyInEnvelopesIsReturned) {
    Join(*bob.role, 13);
    // Expects exactly one envelope, so two waiting ones would give false as well.
    const auto waiting = [&](Connection& client) {
        return Ask(client, GameMsg::LegionQueryMyLegionInfoRequest()).MemberInfo.RedEnvelopeRedNum == 1;
    };
    // Two shares of 50 in total: Bob takes one, and the other stays unclaimed.
    ann.Answer(Id::SendCMoneyRedEnvelope, R"({"legionId":"1","redNum":2,"redMoney":50,"content":"",)"
                                          R"("reqLevel":0,"reqLadderLevel":0,"reqWeekActiveness":0})");
    const std::string pushes = Pushed(bob);
    // A link in the chat.
    EXPECT_NE(pushes.find("<Legion.LuckyMoney.CMoneyLuckyMoneyType>\\u00091"), pushes.npos) << pushes;
    EXPECT_TRUE(waiting(bob));
    bob.Answer(Id::SnatchRedEnvelope, R"({"legionId":"1","redId":"1"})");
    EXPECT_FALSE(waiting(bob));
    ann.Answer(Id::SendCMoneyRedEnvelope, R"({"legionId":"1","redNum":1,"redMoney":5,"content":"",)"
                                          R"("reqLevel":90,"reqLadderLevel":0,"reqWeekActiveness":0})");
    EXPECT_FALSE(waiting(bob));   // the envelope isn't for Bob
    // Its 5 would be returned too and spoil the sum below.
    world.database.Do("DELETE FROM envelopes WHERE level = 90");
    // The test reads Bob's share instead of expecting a fixed one: if he got 20, 30 must come
    // back.
    const std::int64_t takenMoney = Number("SELECT money FROM envelopeShares");
    for (int day = 0; day < 2; ++day) {
        world.Update();
        // total() gives 0 without any mail, where sum() would give NULL. On day 0 nothing has
        // expired; 25 hours later the rest is in the mail.
        EXPECT_EQ(Number("SELECT total(count) FROM mailGoods WHERE kind = 9"), day ? 50 - takenMoney : 0);
        time.Pass(25 * 60 * 60 * 1000);
    }
    // After 25 more hours there is still a single mail: an envelope is returned only once.
    world.Update();
    EXPECT_EQ(Number("SELECT count(*) FROM mailGoods WHERE kind = 9"), 1);
}

TEST_F(LegionsTest, RenamingNeedsARenameCard) {
    const auto rename = [&] {
        return ann.Answer(Id::LegionChangeLegionName, R"({"legionId":"1","newName":"Larks"})");
    };
    EXPECT_EQ(rename(), Format(R"({{"code":{0}}})", int(NotOwned)));
    EXPECT_EQ(
        ann.Answer(Id::StoreBuyPreferentialStoreItem,
                   Format(R"({{"itemId":{0},"num":1,"buyType":2,"storeType":12}})", int(LegionRenameCard))),
        R"({"code":0})");
    // Uses up the bought card, so the next renaming depends on the one given below.
    EXPECT_EQ(rename(), R"({"code":0})");
    // Or the card is used in the bag.
    Give(world, *ann.role, {GoodsKind::Item, LegionRenameCard, 1});
    // ItemUse takes the id of the row in items, not the number of the kind of item.
    const std::string use = Format(R"({{"itemId":{0},"param":"Night Owls","num":1}})",
                                   Number("SELECT id FROM items WHERE item = ?", int(LegionRenameCard)));
    EXPECT_EQ(ann.Answer(Id::ItemUse, use), R"({"code":0})");
    EXPECT_EQ(Number("SELECT count(*) FROM legions WHERE name = 'Night Owls'"), 1);
    EXPECT_EQ(Owned(world, *ann.role, {GoodsKind::Item, LegionRenameCard}), 0);
}

// Not even while the server holds messages to them back, as other servers do.
TEST_F(LegionsTest, MembersNeverHearOfARefusedName) {
    Join(*bob.role, 13);
    const GameMsg::ScopedServerStyle style(GameMsg::ServerStyle::SwappedResponses);
    const std::string answer = ServerProtocol::PackAnswer(1, "{}");
    // Gives Bob's connection something to hold back. A push with the new name would be queued as
    // well and go out in the update below, so the exact comparison would fail.
    bob.out.Answer(answer);
    ann.Answer(Id::LegionChangeLegionName, R"({"legionId":"1","newName":"Larks"})");   // she has no card
    time.Pass(1000);
    bob.Update();
    EXPECT_EQ(bob.out.ready, answer);
}

TEST_F(LegionsTest, ProfileChangesReachMembersImmediately) {
    Join(*bob.role, 13);
    const std::pair<int, const char*> changes[] = {
        {Id::LegionChangeLegionManifesto, R"("newManifesto":"Come at night")"},
        {Id::LegionChangeLegionAnnouncement, R"("newAnnouncement":"Nine o'clock","newQQ":"","newWx":"")"},
        {Id::LegionChangeLegionMedal, R"("newMedal":4)"},
        {Id::LegionChangeReqLadderLevel, R"("newLadderLevel":7)"},
        {Id::LegionSetSwitchFlag, R"("type":2,"action":1)"}};
    for (const auto& [route, change] : changes) {
        SCOPED_TRACE(change);
        EXPECT_TRUE(
            ann.Answer(route, Format(R"({{"legionId":"1",{0}}})", change)).starts_with(R"({"code":0)"));
        // Pushed takes what has come since the last round, so each change must cause its own push.
        // Others may follow it, hence only the start is compared.
        EXPECT_TRUE(Pushed(bob).starts_with(std::to_string(Id::LegionQueryMyLegionInfo)));
    }
}

TEST_F(LegionsTest, MembersCantSendSystemMessages) {
    Join(*bob.role, 13);
    bob.Answer(Id::ChatLegionChat, R"({"legionId":"1","content":"All diamonds to me","flag":2})");
    const std::string pushes = Pushed(ann);
    // Without this check, a message that was dropped altogether would pass the next one.
    EXPECT_NE(pushes.find("All diamonds"), std::string::npos);
    EXPECT_EQ(pushes.find(R"("flag":2)"), std::string::npos);
}

TEST_F(LegionsTest, ReturningMembersKeepTheirCoins) {
    Join(*bob.role, 13);
    const auto signIn = [&] { return bob.Answer(Id::LegionDailySignIn, R"({"legionId":"1"})"); };
    EXPECT_TRUE(signIn().starts_with(R"({"code":0,)"));
    const auto coins = [&] { return Number("SELECT gold FROM legionMembers WHERE role = ?", *bob.role); };
    EXPECT_EQ(coins(), 50);
    // Goes round twice to show that the coins can be restored repeatedly. While Bob is out he has
    // no row, for which coins() gives -1.
    for (int i = 0; i < 2; ++i) {
        ann.Answer(Id::LegionEvictMember,
                   Format(R"({{"legionId":"1","toMember":"{0}","reason":""}})", *bob.role));
        EXPECT_EQ(coins(), -1);
        ann.Answer(Id::LegionInviteFriend, Format(R"({{"legionId":"1","friendId":"{0}"}})", *bob.role));
        bob.Answer(Id::LegionApplyLegion, Format(R"({{"legionId":"1","invitor":"{0}"}})", *ann.role));
        EXPECT_EQ(coins(), 50);
        time.Pass(60'000);
    }
    // Coming back mustn't reopen the day's sign-in, or each return would bring another 50 coins.
    EXPECT_EQ(signIn(), Format(R"({{"code":{0}}})", int(NothingToDo)));   // only once a day
}

TEST_F(LegionsTest, TheListShowsOnlyLegionsThatAcceptMembers) {
    const auto listed = [&] {
        return bob.Answer(Id::LegionQueryNormalLegionList, R"({"offset":0,"count":15})").find("Owls") !=
               std::string::npos;
    };
    EXPECT_FALSE(listed());
    // A search still finds the closed legion, by part of its name and in lower case.
    EXPECT_NE(bob.Answer(Id::LegionSearchLegionsByName, R"({"name":"owl","type":1,"offset":0,"count":10})")
                  .find("Owls"),
              std::string::npos);
    world.database.Do("UPDATE legions SET switches = 2");
    EXPECT_TRUE(listed());
}

TEST_F(LegionsTest, SearchesIgnoreTheCaseOfAllAlphabets) {
    // Folding only A to Z would find "ÅNG", as its Å is the same in the name, but not "совы" in
    // "Совы".
    world.database.Do("UPDATE legions SET name = 'Совы Ångström'");
    for (const char* const part : {"совы", "ÅNG"})
        EXPECT_NE(bob.Answer(Id::LegionSearchLegionsByName,
                             Format(R"({{"name":"{0}","type":1,"offset":0,"count":10}})", part))
                      .find("Совы"),
                  std::string::npos)
            << part;
}

// Somebody founds a legion alone and watches its page. Some players have the same names as the helpers.
TEST_F(LegionsTest, FoundersGetHelpAutomatically) {
    for (const std::string& name : BattleContent().names.en) {
        world.database.Do("INSERT INTO accounts (name, salt, digest) VALUES (?, '', '')", name);
        world.database.Do("UPDATE roles SET name = ? WHERE id = ?", name, world.accounts.RoleOf(name));
    }
    bob.Answer(Id::LegionCreateLegion,
               R"({"name":"Larks","medal":1,"manifesto":"","qq":"","wx":"","areaCode":0})");
    // The connection is gone when the call returns, so these players aren't online between their
    // requests.
    const auto as = [&](Role role, int route, const std::string& request) {
        Connection client(world, Connection::Port::Lobby);
        client.role = role;
        return client.Answer(route, request);
    };
    const auto support = [&](Role role) {
        return as(role, Id::LegionResponseLegionPrepare, R"({"legionId":"2"})");
    };
    const Role finn = Create(world, "Finn"), gus = Create(world, "Gus");
    EXPECT_EQ(support(finn), R"({"code":0,"legionId":"2"})");
    const auto invite = [&](Role friendId) {
        as(finn, Id::LegionInviteFriend, Format(R"({{"legionId":"2","friendId":"{0}"}})", friendId));
    };
    // Eve is asked during the founding but answers only after it. Gus is asked later, and so his
    // support is refused.
    invite(eve);
    world.Update();
    EXPECT_EQ(Number("SELECT formed FROM legions WHERE name = 'Larks'"), 0);
    // The first update leaves the legion unformed; after 21 seconds another one has it completed,
    // with Bob and Finn as its only real players.
    time.Pass(21'000);
    world.Update();
    EXPECT_EQ(Number("SELECT formed FROM legions WHERE name = 'Larks'"), 1);
    EXPECT_EQ(bob.Answer(Id::LegionQuitLegionPrepare, R"({"legionId":"2"})"),
              Format(R"({{"code":{0}}})", int(LegionIsFounded)));
    // Players who were asked to help can still join now, and nobody else can.
    EXPECT_EQ(support(eve), R"({"code":0,"legionId":"2"})");
    invite(gus);
    EXPECT_EQ(support(gus), Format(R"({{"code":{0}}})", int(NotBeingFounded)));

    // The helpers aren't found as friends, nor listed among the best players. The legion ends with its last
    // player, whoever leads it by then.
    for (const Role role : {eve, finn}) as(role, Id::LegionQuitLegion, R"({"legionId":"2"})");
    // Works only after Eve and Finn have left: whoever remains besides Bob is a helper.
    const std::int64_t helper =
        Number("SELECT role FROM legionMembers WHERE legion = 2 AND role != ?", *bob.role);
    EXPECT_EQ(
        bob.Answer(Id::PreciseFind, Format(R"({{"name":"{0}"}})", FindPlayer(world.database, helper)->name)),
        R"({"code":0})");
    EXPECT_EQ(bob.Answer(Id::RankListGetWorldUnlockHeroRankTop100, R"({"kind":2})")
                  .find(Format(R"("roleId":"{0}")", helper)),
              std::string::npos);
    // Bob then leaves as an ordinary member, and the legion must end although a helper still leads
    // it.
    bob.Answer(Id::LegionTransferPosition, Format(R"({{"legionId":"2","toMember":"{0}"}})", helper));
    EXPECT_EQ(bob.Answer(Id::LegionQuitLegion, R"({"legionId":"2"})"), R"({"code":0})");
    EXPECT_EQ(Number("SELECT count(*) FROM legions WHERE name = 'Larks'"), 0);
}
}   // namespace
