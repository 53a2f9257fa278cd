#include "core/panels/windows/window.h"
#include "devserver/connection.h"
#include "devserver/goods.h"
#include "lobby/login/screens/road_test.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/teams/team_model.h"
#include "net/messages/lobby_msg_proto.h"

namespace {
using Id = GameMsg::ELobbyMsgProto;

// Ann is in the lobby; her friend Bob is on the other side. She agrees to whatever she is asked.
class TeamsThreadsTest : public RoadTest {
protected:
    TeamsThreadsTest() {
        GameUI::Window::player = [](const GameUI::WindowConfirmStruct& asked) {
            if (asked.okCallback) asked.okCallback(true);
        };
        server.Do([&](DevServer::World& world) {
            for (const char* const name : {"ann", "bob"}) world.accounts.Register(name, "secret1");
            bob = std::make_unique<DevServer::Connection>(world, DevServer::Connection::Port::Lobby);
            bob->role = world.accounts.RoleOf("bob");
            bobs = std::to_string(*bob->role);
            world.database.Do("UPDATE roles SET name = 'Bob' WHERE id = ?", *bob->role);
            world.database.Do("INSERT INTO friends (role, friend) VALUES (?1, ?2), (?2, ?1)",
                              world.accounts.RoleOf("ann"), *bob->role);
        });
        StandInLobby();
        server.Do([](DevServer::World& world) {
            for (const char* const name : {"ann", "bob"})
                for (int hero = 1001; hero <= 1010; ++hero)
                    DevServer::Give(world, world.accounts.RoleOf(name), {DevServer::GoodsKind::Hero, hero});
        });
    }
    ~TeamsThreadsTest() override { GameUI::Window::player = nullptr; }
    void TearDown() override {
        server.Do([&](DevServer::World&) { bob = nullptr; });
        RoadTest::TearDown();
    }
    std::string BobSays(int id, const std::string& request) {
        std::string answer;
        server.Do([&](DevServer::World&) { answer = bob->Answer(id, request); });
        return answer;
    }
    std::string BobHears(const std::string& text) {   // all that he has heard
        std::string heard;
        EXPECT_TRUE(Until([&] {
            server.Do([&](DevServer::World&) { heard = bob->out; });
            return heard.find(text) != std::string::npos;
        })) << text;
        return heard;
    }
    void PressIn(const std::string& panel, const char* list, int row, const char* control) {
        GameUI::UIListItem* const item = In(panel, list)->Get<GameUI::UIList>()->GetListItemAtIndex(row);
        ASSERT_TRUE(item) << panel << " " << row;
        finger.Tap(MiddleOf(*item->Owner().Find(control)->Get<GameUI::UIComponent>()));
        Wait(10);
    }
    const TeamMemberMsg* Bob() { return BattleTeamMemberMgr::Instance().GetTeamMember(bobs); }

    std::unique_ptr<DevServer::Connection> bob;
    std::string bobs;   // uid
};

TEST_F(TeamsThreadsTest, FoundATeamAndLeadIt) {
    const std::string create = "LobbyBattleTeamCreatePanel", info = "LobbyBattleTeamInfoPanel_Self",
                      invite = "LobbyBattleTeamInviteFriendPanel",
                      places = "LobbyBattleTeamMemberPosMgrPanel",
                      words = "LobbyBattleTeamEditorDeclarationPanel";
    GameUI::UIHelper::ShowPanel("LobbyBattleTeamJoinPanel");
    ASSERT_TRUE(Until([&] { return Visible(create, "createBtn"); })) << Story();
    Type(create, "LNameInput", "Night Owls");
    Type(create, "SNameInput", "OWL");
    PressRow(create, "content", 2);
    Picture("team_create");
    Press(create, "createBtn");
    ASSERT_TRUE(Until([&] { return Text(info, "SelfTeamNameText").find("Night Owls") != std::string::npos; }))
        << Text(info, "SelfTeamNameText") << Story();
    BattleTeamDataMgr& team = BattleTeamDataMgr::Instance();
    EXPECT_EQ(team.TeamBaseInfo()->TeamMedal, 3);

    // Beside her there is room for others.
    ASSERT_TRUE(Until([] { return !BattleTeamMemberMgr::Instance().MemberList().empty(); })) << Story();
    Wait(10);
    PressIn(info, "Content", 1, "AddFriendBtn");
    ASSERT_TRUE(Until([&] { return Visible(invite, "heroHeadBtn"); })) << Story();
    Press(invite, "heroHeadBtn");
    Picture("team_invite");
    Press(invite, "SuggestBtn");
    BobHears(R"("recName":"Ann")");
    const std::string wrong = R"({"battleTeamId":"77","recId":")" + bobs + R"(","recContent":""})";
    EXPECT_NE(BobSays(Id::AgreeJoinTeamInvitation, wrong).find(R"("code":1)"), std::string::npos);
    std::string anns;
    server.Do([&](DevServer::World& world) { anns = std::to_string(world.accounts.RoleOf("ann")); });
    const std::string yes =
        Format(R"({{"battleTeamId":"{0}","recId":"{1}","recContent":""}})", team.TeamID(), anns);
    EXPECT_NE(BobSays(Id::AgreeJoinTeamInvitation, yes).find(R"("code":0)"), std::string::npos);
    ASSERT_TRUE(Until([&] { return Bob(); })) << Story();
    if (Shown(invite.c_str())) GameUI::UIHelper::HidePanel(invite);

    PressRow(info, "Content", 1);
    Picture("team_member");
    Press(info, "ButtonSetViceCaptain");
    ASSERT_TRUE(Until([&] { return Bob()->memberStatus == TeamMemberStatus::ViceCaptain; })) << Story();
    Press(info, "MgrBtn");
    Picture("team_menu");
    Press(info, "MemberPosMgrBtn");
    ASSERT_TRUE(Until([&] { return Visible(places, "mainPosBtn"); })) << Story();
    PressIn(places, "Content", 1, "mainPosBtn");
    Picture("team_places");
    Press(places, "Position2");
    ASSERT_TRUE(Until([&] { return Bob()->mainPos == int(TeamPosDef::ADC); })) << Story();
    Press(places, "closeBtn");

    Press(info, "EditorBtn");
    ASSERT_TRUE(Until([&] { return Visible(words, "DeclarationEditorInput"); })) << Story();
    Type(words, "DeclarationEditorInput", "We play late.");
    Press(words, "CheckBtn");
    ASSERT_TRUE(Until([&] { return Text(info, "SelfDeclarationInput") == "We play late."; })) << Story();
    Picture("team_info");

    if (!Visible(info, "DissmissTeamBtn")) Press(info, "MgrBtn");
    Press(info, "DissmissTeamBtn");
    ASSERT_TRUE(Until([&] { return !team.IsHaveBattleTeam() && Visible(create, "createBtn"); })) << Story();
    BobHears(R"("type":3)");
}
}   // namespace
