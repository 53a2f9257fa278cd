#include "base/format.h"
#include "devserver/goods.h"
#include "devserver/test_lobby.h"
#include "net/messages/lobby_msg_proto.h"

namespace {
using namespace DevServer;
using Id = GameMsg::ELobbyMsgProto;

// Ann leads the Owls, who take no applications.
struct LegionsTest : LobbyServicesTest {
    const Role eve = Create(world, "Eve");
    LegionsTest() {
        world.database.Do("INSERT INTO legions (name, medal, manifesto, formed, until, switches) "
                          "VALUES ('Owls', 1, '', 1, 0, 1)");
        Join(*ann.role, 1);
    }
    void Join(Role role, int title) {
        world.database.Do("INSERT INTO legionMembers (role, legion, title, joined, weekNumber) "
                          "VALUES (?, 1, ?, 0, 0)",
                          role, title);
    }
    std::int64_t Number(const char* query, const auto&... values) {
        Rows row = world.database.Query(query, values...);
        return row.Next() ? row.Number(0) : -1;
    }
};

TEST_F(LegionsTest, OnlyWhomTheyInviteComesIn) {
    const auto come = [&](int route) {
        return bob.Answer(route, Format(R"({{"legionId":"1","invitor":"{0}"}})", *ann.role));
    };
    const std::string refused = R"({"code":1})";
    EXPECT_EQ(come(Id::LegionAgreeInvitation), refused);
    EXPECT_EQ(come(Id::LegionApplyLegion), refused);
    ann.Answer(Id::LegionInviteFriend, Format(R"({{"legionId":"1","friendId":"{0}"}})", *bob.role));
    EXPECT_EQ(Ids(Pushed(bob)), std::to_string(Id::PushLegionInviteAdd) + ' ');
    EXPECT_EQ(come(Id::LegionApplyLegion), R"({"code":0,"enter":1})");
    // Whom an ordinary member wants would have to apply.
    bob.Answer(Id::LegionInviteFriend, Format(R"({{"legionId":"1","friendId":"{0}"}})", eve));
    Connection eves(world, Connection::Port::Lobby);
    eves.role = eve;
    const std::string agree = Format(R"({{"legionId":"1","invitor":"{0}"}})", *bob.role);
    EXPECT_EQ(eves.Answer(Id::LegionAgreeInvitation, agree), refused);
    world.database.Do("UPDATE legions SET switches = 0");
    EXPECT_EQ(eves.Answer(Id::LegionAgreeInvitation, agree), R"({"code":0})");
    EXPECT_EQ(Number("SELECT invitor FROM legionApplications WHERE role = ?", eve), *bob.role);
}

TEST_F(LegionsTest, WhatNobodyTakesFromAnEnvelopeComesBack) {
    Join(*bob.role, 13);
    const auto waiting = [&](Connection& who) {
        return who.Answer(Id::LegionQueryMyLegionInfo, "{}").find(R"("redEnvelopeRedNum":1)") !=
               std::string::npos;
    };
    ann.Answer(Id::SendCMoneyRedEnvelope, R"({"legionId":"1","redNum":2,"redMoney":50,"content":"",)"
                                          R"("reqLevel":0,"reqLadderLevel":0,"reqWeekActiveness":0})");
    EXPECT_TRUE(waiting(bob));
    bob.Answer(Id::SnatchRedEnvelope, R"({"legionId":"1","redId":"1"})");
    EXPECT_FALSE(waiting(bob));
    const std::int64_t taken = Number("SELECT money FROM envelopeShares");
    for (int day = 0; day < 2; ++day) {
        world.Update();
        EXPECT_EQ(Number("SELECT total(count) FROM mailGoods WHERE kind = 9"), day ? 50 - taken : 0);
        time.Pass(25 * 60 * 60 * 1000);
    }
    world.Update();
    EXPECT_EQ(Number("SELECT count(*) FROM mailGoods WHERE kind = 9"), 1);
}

TEST_F(LegionsTest, ANewNameTakesACardFromTheShop) {
    const auto rename = [&] {
        return ann.Answer(Id::LegionChangeLegionName, R"({"legionId":"1","newName":"Larks"})");
    };
    EXPECT_EQ(rename(), R"({"code":1})");
    EXPECT_EQ(
        ann.Answer(Id::StoreBuyPreferentialStoreItem,
                   Format(R"({{"itemId":{0},"num":1,"buyType":2,"storeType":12}})", int(LegionRenameCard))),
        R"({"code":0})");
    EXPECT_EQ(rename(), R"({"code":0})");
}

// Who founds a legion alone, and watches its page.
TEST_F(LegionsTest, HelpComesByItself) {
    bob.Answer(Id::LegionCreateLegion,
               R"({"name":"Larks","medal":1,"manifesto":"","qq":"","wx":"","areaCode":0})");
    world.Update();
    EXPECT_EQ(Number("SELECT formed FROM legions WHERE name = 'Larks'"), 0);
    time.Pass(21'000);
    world.Update();
    EXPECT_EQ(Number("SELECT formed FROM legions WHERE name = 'Larks'"), 1);
}
}   // namespace
