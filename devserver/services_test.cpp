#include "base/format.h"
#include "base/system_time.h"
#include "devserver/service.h"
#include "net/messages/lobby_msg_proto.h"
#include <gtest/gtest.h>

namespace {
using namespace DevServer;
using Id = GameMsg::ELobbyMsgProto;

// Ann and Bob are in the lobby.
struct LobbyServicesTest : testing::Test {
    static Role Create(World& world, const char* name) {
        world.accounts.Register(name, "secret");
        const Role role = world.accounts.RoleOf(name);
        world.database.Do("UPDATE roles SET name = ? WHERE id = ?", name, role);
        return role;
    }
    // What the player was told besides the answer, each as id and message.
    static std::string Pushed(Connection& player) {
        std::string told;
        std::string_view rest = player.out;
        while (const auto package = TakePackage(rest)) {
            const std::string_view push = package->body;
            if (package->type != PackageType::Data) continue;
            told += std::to_string(std::uint8_t(push[1]) << 8 | std::uint8_t(push[2]));
            told.append(push.substr(3)) += ' ';
        }
        player.out.clear();
        return told;
    }

    FakeTime time{1'790'000'000'000};
    World world{{}};
    Connection ann{world, Connection::Port::Lobby}, bob{world, Connection::Port::Lobby};
    LobbyServicesTest() {
        ann.role = Create(world, "Ann");
        bob.role = Create(world, "Bob");
    }
};

TEST_F(LobbyServicesTest, KeepWhatPlayersChange) {
    const struct {
        int id;
        const char *request, *answer, *pushed;
    } exchanges[] = {
        {Id::ChangeLookFace, R"({"lookFace":3})", R"({"code":0})", R"(10501{"lookFace":3} )"},
        {Id::ChangeLookFace, R"({"lookFace":99})", R"({"code":1})", ""},
        {Id::ChangeHeadBox, R"({"headboxId":2})", R"({"code":0})", R"(10501{"headFrame":2} )"},
        {Id::QueryUsingEyeSkin, R"({"eyeSkinId":2})", R"({"code":0,"eyeSkinId":2})", ""},
        {Id::QueryAllEyeSkins, "{}", R"({"code":0,"freeEyeSkin":[1,2,3],"eyeSkinUsing":2})", ""},
        {Id::SetSwitchFlag, R"({"flag":2,"action":1})", R"({"code":0,"switchFlag":2})", ""},
        {Id::SetPushSetting, R"({"setting":32})", R"({"code":0,"setting":32})", ""},
        {Id::GetPushSetting, "{}", R"({"code":0,"setting":32})", ""},
        {Id::UserSaveSettionInfo, R"({"type":7,"data":"'); DROP TABLE roles; --"})",
         R"({"code":0,"type":7,"version":1,"data":"'); DROP TABLE roles; --"})", ""},
        {Id::UserQuerySettingInfo, R"({"setting":[{"type":7,"version":0},{"type":8,"version":0}]})",
         R"({"code":0,"setting":[{"flag":0,"type":7,"version":1,"data":"'); DROP TABLE roles; --"},{"flag":1,"type":8}]})",
         ""},
        {Id::UserSetHeroSuperiorityEquip, R"({"heroId":5,"equips":[11,12]})", R"({"code":0})", ""},
        {Id::HeroPutOnHeroSkin, R"({"heroId":1002,"skinId":100201})", R"({"code":0})",
         R"(10908{"heroId":1002,"skinId":100201} )"},
        {Id::HeroPutOnHeroSkin, R"({"heroId":1001,"skinId":100201})", R"({"code":1})", ""},
        {Id::HeroPutOnHeroSkin, R"({"heroId":1005,"skinId":100501})", R"({"code":1})", ""},
        {Id::HeroQuerySelectData, "{}",
         R"({"code":0,"selectData":[{"heroId":1002,"skinId":100201,"skillPageId":0}]})", ""},
        {Id::GetAdReward, "{}", R"({"code":0,"times":1,"rewardArr":[{"type":2,"data":0,"num":100}]})",
         R"(10501{"money":100} )"},
        {Id::EntryCreateRole, R"({"roleId":"1","token":"","name":"","lookFace":1,"jewelry":0})",
         R"({"code":3001})", ""},
    };
    for (const auto& [id, request, answer, pushed] : exchanges) {
        EXPECT_EQ(ann.Answer(id, request), answer) << id;
        EXPECT_EQ(Pushed(ann), pushed) << id;
    }
    const std::string token = world.accounts.GiveToken(*ann.role),
                      role = ann.Answer(Id::EnterEnter,
                                        Format(R"({{"roleId":"{0}","token":"{1}","isReConnect":0,)"
                                               R"("ua":"","netMode":"","os":""}})",
                                               *ann.role, token));
    for (const char* const kept :
         {R"("lookFace":3)", R"("headFrame":2)", R"("switchFlag":2)", R"("money":100)"})
        EXPECT_NE(role.find(kept), role.npos) << kept;
    EXPECT_NE(bob.Answer(Id::UserQueryHeroSuperiorityEquip, R"({"heroId":5})").find(R"("equips":[11,12])"),
              std::string::npos);
}

TEST_F(LobbyServicesTest, BringPlayersTogether) {
    const std::string code = bob.Answer(Id::UserGetInviteCode, "{}").substr(24, 8);
    const auto accept = [&](Connection& player, Role invitor) {
        return player.Answer(Id::UserReportInviteUidAndCode,
                             Format(R"({{"roleId":"{0}","inviteCode":"{1}"}})", invitor, code));
    };
    EXPECT_EQ(accept(bob, *bob.role), R"({"code":1})");
    EXPECT_EQ(accept(ann, *ann.role), R"({"code":1})");
    EXPECT_EQ(accept(ann, *bob.role), R"({"code":0})");
    EXPECT_EQ(accept(ann, *bob.role), R"({"code":1})");
    EXPECT_NE(bob.Answer(Id::UserGetInviteInfo, "{}").find(R"("invites":[{"uid":"1001","name":"Ann")"),
              std::string::npos);
    EXPECT_NE(ann.Answer(Id::UserGetInviteInfo, "{}").find(R"("invitor":{"uid":"1002","name":"Bob")"),
              std::string::npos);

    const auto near = [](Connection& player, double longitude) {
        return player.Answer(Id::GetNeadByPeople,
                             Format(R"({{"longitude":{0},"latitude":50,"roleId":""}})", longitude));
    };
    EXPECT_EQ(near(ann, 10), R"({"code":0})");
    EXPECT_NE(near(bob, 10.1).find(R"("dist":7.1)"), std::string::npos);
    EXPECT_EQ(near(bob, 20), R"({"code":0})");
    EXPECT_EQ(near(bob, 200), R"({"code":1})");

    EXPECT_EQ(ann.Answer(Id::UserBroadcast, R"({"content":"hello"})"), R"({"code":0})");
    EXPECT_EQ(Pushed(bob).substr(0, 47), R"(10607{"msg":[{"content":"hello","roleId":"1001")");
    const char* const praise = R"({"targetId":"1002","battleRecordId":"b"})";
    EXPECT_EQ(ann.Answer(Id::UserPraiseOther, praise), R"({"code":0,"targetId":"1002"})");
    EXPECT_EQ(Pushed(bob), R"(12000{"msg":"Ann +1"} 10501{"praise":1} )");
    EXPECT_EQ(ann.Answer(Id::UserPraiseOther, praise), R"({"code":1})");
}

TEST_F(LobbyServicesTest, KnowTheirNotices) {
    const std::string config = ann.Answer(Id::QueryServerConfig, "{}"),
                      notice = ann.Answer(Id::DownLoadNotice, R"({"id":1,"md5":""})");
    const std::string md5 = notice.substr(notice.find(R"("md5":)"), 40);
    EXPECT_NE(config.find(md5), config.npos);
    EXPECT_EQ(ann.Answer(Id::DownLoadNotice, R"({"id":9,"md5":""})"), R"({"code":1})");
}
}   // namespace
