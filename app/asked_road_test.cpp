/*
 * Plays the invitations that Ann gets from Bob or from a tournament, and checks when the client
 * shows them as windows and when it holds them back. Ask makes the server's side of a question;
 * SayNo waits for the matching window, declines, and checks what Bob is told; Of links the two.
 * The server's world keeps a record of invitations, so Forget has to clear it where a question is
 * meant to be new. The tests put Ann into the lobby, a room, a battle or a lesson before asking.
 */
#include "app/battle_road.h"
#include "devserver/connection.h"
#include "devserver/goods.h"
#include "lobby/friends/summoner_friend_mgr.h"
#include "lobby/mail/email_data_mgr.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/rooms/room_mgr.h"
#include "protocol/messages/battle_teams.h"
#include "protocol/messages/friend_requests.h"
#include "protocol/messages/friends.h"
#include "protocol/messages/legions.h"
#include "protocol/messages/mail.h"
#include "protocol/messages/room_requests.h"
#include "protocol/messages/teammate_catching.h"
#include "protocol/messages/tournaments.h"

namespace {
namespace Id = GameMsg::ELobbyMsgProto;

// Bob has a room, a team and a legion, and wants Ann to join everywhere.
struct AskedRoadThreadsTest : BattleRoad {
    enum Question { Mate, Team, Legion, Founding, Room, Friend, Cup };
    // A new question also needs a case in Of and in Ask. The values name the pictures, from
    // asked_0 for Mate to asked_6 for Cup.
    static constexpr Question all[] = {Mate, Team, Legion, Founding, Room, Friend, Cup};

    struct Case {
        const char *panel, *no;
        int refusal;   // the message that tells Bob; 0: Bob didn't ask
    };

    // Team, Legion, Founding, Room and Friend share one window, so the panel alone doesn't tell
    // which question is being answered. The message that Bob gets does, and for a declined Team
    // that is a mail.
    static Case Of(Question question) {
        constexpr const char* common = "UserCheckPanel";
        switch (question) {
        case Mate: return {"LobbyBeRefloatPanel", "IgnoreBtn", Id::PushRefuseCaughtInvite};
        case Cup: return {"WindowCpInvitePanel", "CancelButton", 0};
        case Team: return {common, "CancelButton", Id::PushEmailAdd};
        case Friend: return {common, "CancelButton", Id::PushRefuseMakeFriend};
        case Room: return {common, "CancelButton", Id::PushRefuseCaughtInvite};
        default: return {common, "CancelButton", Id::PushLegionInviteRefuse};
        }
    }

    AskedRoadThreadsTest() {
        BobComes();
        server.Do([&](DevServer::World& world) {
            for (const char* const name : {"ann", "bob"})
                for (int hero = 1001; hero <= 1010; ++hero)
                    DevServer::Give(world, world.accounts.RoleOf(name), {DevServer::GoodsKind::Hero, hero});
            annUid = std::to_string(world.accounts.RoleOf("ann"));
            // Ask names this team and this legion by the id 1, so they have to be the first of
            // their kind in the world.
            bob->Answer(Id::CreateBattleTeam, R"({"name":"Sea Dogs","nameAbbr":"SEA","medal":2})");
            bob->Answer(Id::LegionCreateLegion,
                        R"({"name":"Harbour","medal":1,"manifesto":"","qq":"","wx":"","areaCode":0})");
        });
    }

    void Ask(Question question) {
        server.Do([&](DevServer::World& world) {
            const auto say = [&](int id, const std::string& request) {
                // The position is 0 if the answer begins with this text, so another code, or none,
                // fails here.
                EXPECT_EQ(bob->Answer(id, request).find(R"({"code":0)"), 0u) << question;
            };
            // Room and Mate are refused with the same message, so what Bob got earlier has to go,
            // or SayNo could take an old refusal for the new one.
            bob->out.ready.clear();
            // This flag is all that tells Founding from Legion: 0 for a legion that isn't formed
            // yet, 1 for the other questions. The request below is the same for both.
            world.database.Do("UPDATE legions SET formed = ?", int(question != Founding));
            // Bob leaves the room of an earlier question, whatever he asks now, so that Room and
            // Mate start with a new one.
            if (DevServer::Room* const room = world.rooms.TeamRoomOf(*bob->role))
                world.rooms.Leave(*room, *bob->role);
            switch (question) {
            case Room:
                world.rooms.Open({.type = MobaRoom::RoomType::Custom5V5, .master = *bob->role});
                return say(Id::CustomInvite, Format(R"({{"roomId":{0},"ladderLevel":0,"friends":["{1}"]}})",
                                                    world.rooms.TeamRoomOf(*bob->role)->id, annUid));
            case Mate:
                world.rooms.Open({.type = MobaRoom::RoomType::Match5V5, .master = *bob->role});
                return say(Id::InviteCaughtRole,
                           Format(R"({{"roomId":"","targetId":"{0}","password":""}})", annUid));
            case Team:
                return say(Id::InviteFriendToJoinBattleTeam,
                           Format(R"({{"battleTeamId":"1","uids":["{0}"],"recContent":""}})", annUid));
            case Legion:
            case Founding:
                return say(Id::LegionInviteFriend, Format(R"({{"legionId":"1","friendId":"{0}"}})", annUid));
            case Friend:
                return say(Id::FriendRequestMakeFriend,
                           Format(R"({{"targetId":"{0}","content":""}})", annUid));
            case Cup:
                // Nobody sends this one: it is pushed straight to Ann with a room number made up
                // here, so there is no refusal to wait for.
                GameMsg::PushRoomSystemInviteCp call;
                call.RoomId = 99;
                call.Roomsid = call.Password = "";
                call.Type = int(MobaRoom::RoomType::Competition);
                call.Time = 900'000;
                DevServer::Push(world, world.accounts.RoleOf("ann"), call);
            }
        });
    }

    void SayNo(Question question) {
        const Case window = Of(question);
        ASSERT_TRUE(Until([&] { return Visible(window.panel, window.no); })) << question;
        Press(window.panel, window.no);
        // The id is looked for as two bytes, the high one first: 258 would be 1 and 2.
        if (const int id = window.refusal) EXPECT_TRUE(BobHears({char(id >> 8), char(id)})) << question;
    }

    // Joins the names, so that a failed comparison shows which windows were open.
    static std::string Asking() {   // the windows that are open
        std::string open;
        for (const char* const panel :
             {"UserCheckPanel", "LobbyBeRefloatPanel", "WindowCpInvitePanel", "WindowConfirmPanel"})
            if (Shown(panel)) open += panel;
        return open;
    }

    // A window that stays away can't be awaited, so the client gets its answers and some more time
    // before the check.
    void ExpectNoQuestion() {
        AwaitAnswers();
        Wait(10);
        EXPECT_EQ(Asking(), "");
    }

    static std::size_t Letters(EmailData::Tag box) {
        // The mail manager keeps this list selected afterwards.
        EmailDataMgr::Instance().SetCurList(box);
        return EmailDataMgr::Instance().GetEmailList().size();
    }

    // As if nobody had invited Ann yet.
    void Forget() {
        server.Do([](DevServer::World& world) { world.invitations = {}; });
    }

    std::string annUid;
};

TEST_F(AskedRoadThreadsTest, RequestsReachAFreePlayerAgainAfterARefusal) {
    AwaitLobby();
    for (const Question question : all)
        for (int time = 0; time < 2; ++time) {
            // The second time nothing is forgotten here, so the question gets through only if the
            // refusal has made room for it.
            if (!time) Forget();
            Ask(question);
            if (!time) Picture("asked_" + std::to_string(question));
            SayNo(question);
        }

    // While Ann is in her own room, she isn't invited into another one.
    Forget();
    Press("LobbyMainNewPanel", "5V5Button");
    Await("LobbyArenaMatchRoomPanel", "StartButton");
    Ask(Room);
    ExpectNoQuestion();
    for (const Question question : {Team, Legion, Founding, Friend, Cup}) {
        Ask(question);
        SayNo(question);
    }
    Press("LobbyArenaMatchRoomPanel", "BackButton");
    // The invitation was held back, not dropped. It comes up although Ask has meanwhile taken Bob
    // out of that room, and he still hears the refusal.
    SayNo(Room);
    EXPECT_EQ(Asking(), "");

    // Choosing heroes for hero practice can wait.
    Forget();
    Press("LobbyMainNewPanel", "xunlianButton");
    PressRow("LobbyTrainingPanel", "Trainings", 5);
    Await("LobbyArenaInfoPanel");
    Ask(Room);
    Press("UserCheckPanel", "OkButton");
    Await("LobbyArenaCustomRoomPanel");
    EXPECT_FALSE(Shown("LobbyArenaInfoPanel"));
}

TEST_F(AskedRoadThreadsTest, RequestsWaitUntilTheBattleIsOver) {
    AwaitLobby();
    Press("LobbyMainNewPanel", "5V5Button");
    Await("LobbyArenaMatchRoomPanel", "StartButton");
    const auto askAll = [&] {
        for (const Question question : {Team, Legion, Founding, Room, Friend, Cup}) {
            // Legion and Founding invite the same player to the same legion, so the first record
            // has to go before the second request. Clearing at Team begins a new round.
            if (question == Team || question == Founding) Forget();
            Ask(question);
        }
        ExpectNoQuestion();
    };
    Press("LobbyArenaMatchRoomPanel", "StartButton");
    Await("LobbyMatchSurePanel", "AcceptButton");
    askAll();
    Press("LobbyMatchSurePanel", "AcceptButton");
    AwaitChoice();
    askAll();
    Picture("asked_while_choosing");
    ChooseHero();
    ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::BattleLoading); }));
    askAll();
    ASSERT_TRUE(Until([&] { return In(UIEnum::UserState::Battle) && Own(); }));
    askAll();
    Picture("asked_in_battle");
    server.Do([](DevServer::World& world) { world.battles.EndAll(); });
    Press("BattleEndShowEffect", "continueBtn");
    SayNo(Cup);   // above the results, as a cup doesn't wait for long
    Await("BattleEndPanelNew", "continueBtn");
    EXPECT_EQ(Asking(), "");
    // Four rounds have asked the same things, yet one letter of each kind and one friend request
    // are left.
    EXPECT_EQ(Letters(EmailData::BattleTeam), 1u);
    EXPECT_EQ(Letters(EmailData::Legion), 1u);
    EXPECT_EQ(SummonerFriendMgr::Instance().MFriendMsnList.size(), 1u);
    SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
    // These three share a window, so this has to be the order in which they come up. Otherwise
    // SayNo would decline another question, and Bob would hear a different message.
    for (const Question question : {Room, Founding, Team}) {
        SayNo(question);
    }
    EXPECT_EQ(Asking(), "");
}

// Ann leaves her team for a lesson, as it counts on her. Bob's invitation waits until the lesson is over.
TEST_F(AskedRoadThreadsTest, StartingALessonLeavesTheTeam) {
    const std::string trainings = "LobbyTrainingPanel";
    AwaitLobby();
    Press("LobbyMainNewPanel", "5V5Button");
    Await("LobbyArenaMatchRoomPanel", "StartButton");
    const auto isFree = [] { return !Shown("LoadingPanel") && !Shown("AutoHideableRaycastPanel"); };
    // A failed assertion in here leaves the lambda, not the test.
    const auto choose = [&] {
        ASSERT_TRUE(Until([&] { return Visible(trainings, "Trainings") && isFree(); }));
        PressRow(trainings, "Trainings", 0);
        Await("WindowConfirmPanel", "OkButton");
    };
    GameUI::UIHelper::ShowPanel(trainings);   // as a task does
    choose();
    Picture("lesson_from_team");
    Press("WindowConfirmPanel", "CancelButton");
    // Canceling the lesson doesn't bring the team back: Ann has to be out of it on the server as
    // well as in the client.
    ASSERT_TRUE(Until([&] {
        bool isInTeam = true;
        server.Do([&](DevServer::World& world) {
            // The pointer becomes a bool, and null means that Ann has no team. Do has to be
            // finished before the result is read below.
            isInTeam = world.rooms.TeamRoomOf(world.accounts.RoleOf("ann"));
        });
        return !isInTeam && !MobaRoom::RoomMgr::Instance().CurRoom();
    }));
    if (!Shown(trainings.c_str())) GameUI::UIHelper::ShowPanel(trainings);
    choose();
    Press("WindowConfirmPanel", "OkButton");
    ASSERT_TRUE(
        Until([&] { return In(UIEnum::UserState::Battle) && Shown("NoviceTouchPanel") && isFree(); }));
    Ask(Room);
    ExpectNoQuestion();
    Press("NoviceExitBattlePanel", "btnExit");
    Press("WindowConfirmPanel", "OkButton");
    SayNo(Room);
}
}   // namespace
