/*
 * Breaks the lines to the battle and the lobby at awkward moments and checks where the player ends
 * up: back in the lobby, at the results, in the room's next battle or in the same battle with its
 * state restored. The fixture ends or begins battles directly on the server while the client gets
 * no frames, so the client learns of them only afterwards. The tests then let it run again and
 * check that the end is announced once, or that the hero can walk. One test sends the battle's
 * traffic through a line that can be silenced without being closed.
 */
#include "app/battle_road.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/panels/team/battle_talk_log.h"
#include "devserver/connection.h"
#include "lobby/rooms/room_mgr.h"
#include "native/lossy_line.h"
#include "net/recovery/events.h"
#include "net/recovery/reconnect_policies.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_chat.h"

namespace {
struct LostLineRoadThreadsTest : BattleRoad {
    // Ends the battle before the player is back. Meanwhile the client stands still, so it doesn't reconnect.
    void EndWithoutPlayer(bool lobbyToo, bool friendsGoOn = false) {
        // Lets about 0.3 seconds of real time go by, 30 times 10 ms, and updates only the server.
        // No client frame runs here.
        const auto pass = [&] {
            for (int i = 0; i < 30; ++i) {
                std::this_thread::sleep_for(std::chrono::milliseconds(10));
                server.Update();
            }
        };
        server.Do([=](DevServer::World& world) {
            world.battles.BreakConnections();
            // With `lobbyToo` unset this changes nothing: connections that were already closed
            // stay so.
            for (DevServer::Connection* const each : world.connections) each->closed |= lobbyToo;
        });
        pass();
        server.Do([](DevServer::World& world) {
            world.battles.RunFrames(2 * Combat::minute);   // the server waits no longer for players who load
            world.battles.EndAll();
            world.battles.RunFrames(Combat::second + 1);
        });
        // Starts a battle in another room, in which the player has no seat. It mustn't be taken
        // for the one the player has lost.
        if (friendsGoOn)
            server.Do([](DevServer::World& world) {
                world.accounts.Register("friend", "secret");
                DevServer::Room next{
                    .id = 999, .type = DevServer::RoomType::Custom5V5, .instance = 100000003};
                next.seats[0] = {.player = world.accounts.RoleOf("friend"), .hero = 1012};
                next.seats[5].isComputer = true;
                EXPECT_TRUE(world.battles.Begin(next));
            });
        pass();
    }

    // Expects the message that the battle is over, confirms it and follows the client to the
    // lobby, with or without results on the way. The wait at the end gives a second message time
    // to appear, which would be a failure.
    void ReadsItOnce() {
        Picture("over");
        Press("WindowConfirmPanel", "AlertButton");
        const auto isBack = [&] { return InLobby() && !Shown("LoadingPanel"); };
        const auto hasResults = [&] { return Visible("BattleEndPanelNew", "continueBtn"); };
        // Which of the two comes depends on whether the lobby's results arrive in time, so both
        // are accepted.
        ASSERT_TRUE(Until([&] { return isBack() || hasResults(); }));
        if (hasResults()) ReadResults();   // the lobby has sent them meanwhile
        ASSERT_TRUE(Until(isBack));
        Wait(100);
        EXPECT_FALSE(Shown("WindowConfirmPanel"));
        Picture("lobby");
    }

    void Fight() {
        ASSERT_TRUE(Until([] { return In(UIEnum::UserState::Battle) && Own(); }));
        Wait(50);
    }

    // Returns in the short time when the state is already loading the battle but the focus isn't
    // on the loading scene.
    void AwaitLoadingBattle() {   // while two scenes run side by side
        ASSERT_TRUE(Until([] {
            return In(UIEnum::UserState::BattleLoading) &&
                   SceneUniverseMgr::Instance().FocusScene()->sceneType() != SceneType::MobaLoading;
        }));
    }

    void OpenRoom() {
        Press("LobbyMainNewPanel", "zidingyiButton");
        Press("LobbyArenaCreatePanel", "CreateButton");
    }

    void StartFromRoom() {
        // The button may be visible while a request is still unanswered, so both are awaited
        // before pressing it.
        ASSERT_TRUE(Until([&] { return Visible(room, "StartButton") && !AwaitsServer(); }));
        Press(room, "StartButton");
        ChooseHero();
    }

    // A friend starts the next battle in the player's room, while the client stands still.
    void BeginNextBattle() {
        // Looks at the room, moves it on to choosing heroes if it is still gathering players, and
        // tells whether its battle runs. Ann must be in a team room, as the result is dereferenced
        // unchecked.
        const auto hasBegun = [&] {
            bool result = false;
            server.Do([&](DevServer::World& world) {
                DevServer::Room& room = *world.rooms.TeamRoomOf(world.accounts.RoleOf("ann"));
                if (room.status == DevServer::Room::Teaming) world.rooms.ChooseHeroes(room);
                result = room.isInBattle;
            });
            return result;
        };
        // Moves the made-up time on by 1000 per round, so that the server's waiting times run out
        // without real waiting.
        while (!hasBegun()) {
            time.Pass(1000);
            server.Update();
        }
    }

    const std::string room = "LobbyArenaCustomRoomPanel";
};

TEST_F(LostLineRoadThreadsTest, PlayersLeaveABattleThatEndedWhileDisconnected) {
    AwaitLobby();
    Press("LobbyMainNewPanel", "5V5Button");
    // The battle is lost at three points: here while it loads, then in the middle of a fight, and
    // finally in a fight begun from the player's own room.
    LoadFromTeam();
    AwaitLoadingBattle();
    EndWithoutPlayer(false);
    ReadsItOnce();

    AwaitMenu("5V5Button");
    PlayFromLobby();
    Fight();
    EndWithoutPlayer(false);
    ReadsItOnce();

    // In the player's own room, which still exists afterwards.
    AwaitMenu("zidingyiButton");
    OpenRoom();
    for (const bool lobbyToo : {false, true}) {
        StartFromRoom();
        Fight();
        EndWithoutPlayer(lobbyToo);
        ReadsItOnce();
    }
    StartFromRoom();
    Fight();
    EndWithoutPlayer(false, true);
    ReadsItOnce();
}

// They were away when the last one ended, and are back only once the next one runs.
TEST_F(LostLineRoadThreadsTest, PlayersAreLedIntoTheNextBattleOfTheirRoom) {
    // Begins the next battle behind the client's back, then checks that the client enters it
    // without a message and that the hero obeys.
    const auto isLedOn = [&] {
        BeginNextBattle();
        // The client has had no frame since the next battle began, so this is still the old
        // battle's token. A different one, seen while loading, proves that the client goes to the
        // new battle rather than back to the old.
        const std::string last = UserInfoManager::Instance().BSToken;
        ASSERT_TRUE(Until([&] {
            return In(UIEnum::UserState::BattleLoading) && UserInfoManager::Instance().BSToken != last;
        }));
        Fight();
        EXPECT_FALSE(Shown("WindowConfirmPanel"));
        const Vector3 start = Own()->Position();
        WalkToCenter();
        EXPECT_TRUE(Until([&] { return Distance(Own()->Position(), start) > 3; }));
        finger.Lift();
    };
    AwaitLobby();
    OpenRoom();
    StartFromRoom();
    AwaitLoadingBattle();
    EndWithoutPlayer(true);
    isLedOn();

    for (const bool lobbyToo : {true, false}) {   // if not, the lobby's messages have waited for them
        EndWithoutPlayer(lobbyToo);
        isLedOn();
    }

    // This time the player sees the end and has the results open when the lobby's line is cut. The
    // next battle must still be found from there.
    server.Do([](DevServer::World& world) { world.battles.EndAll(); });
    Press("BattleEndShowEffect", "continueBtn");
    Await("BattleEndPanelNew", "continueBtn");
    server.Do(CutConnections);
    isLedOn();
}

// Only the battle's line is broken, so the lobby tells the client that the battle has ended.
TEST_F(LostLineRoadThreadsTest, PlayersNeedNotAnswerWhetherToReconnectToABattleThatHasEnded) {
    AwaitLobby();
    OpenRoom();
    // The first battle is ended outright. The second is only left to run for two minutes of frames
    // without its player, which has to lead to the same message.
    for (const bool hasResult : {true, false}) {
        StartFromRoom();
        Fight();
        // As if the client had already tried in vain.
        NetManager::Instance().GetRemote(RemoteType::COMBAT)->Reconnect()->ReconnectTimes =
            VirtualReconnect::ReconnectMaxTimes;
        server.Do([](DevServer::World& world) { world.battles.BreakConnections(); });
        Await("WindowConfirmPanel", "OkButton");
        // The question has to stay open as long as the battle runs, so that its disappearance
        // later is due to the end.
        Wait(50);
        EXPECT_TRUE(Visible("WindowConfirmPanel", "OkButton")) << "the battle goes on";
        server.Do([=](DevServer::World& world) {
            if (hasResult) world.battles.EndAll();
            world.battles.RunFrames(hasResult ? Combat::second + 1 : 2 * Combat::minute);
        });
        ReadsItOnce();
    }
}

// The battle's line is back before the lobby's, and its server says that the battle is over.
TEST_F(LostLineRoadThreadsTest, PlayersWhoConfirmTheEndBeforeTheLobbyKnowsSeeTheResults) {
    EnterBattle();
    Fight();
    // Stands for the battle server's refusal. The lobby knows of no end yet, so confirming must
    // not lead there; the results follow once the battle really ends.
    Raise(UILogicEventDefine::UILogicEvent_BattleUserToken, false);
    Press("WindowConfirmPanel", "AlertButton");
    Wait(50);
    EXPECT_FALSE(InLobby());
    server.Do([](DevServer::World& world) {
        world.battles.BreakConnections();
        world.battles.EndAll();
        world.battles.RunFrames(Combat::second + 1);
    });
    ReadResults();
}

// Even if the server responds late.
TEST_F(LostLineRoadThreadsTest, ReconnectingRestoresTheBattleState) {
    pause = 5;   // the made-up line has a real delay
    EnterBattle();
    ASSERT_TRUE(Until([] { return Own() && !Shown("AutoHideableRaycastPanel"); }));
    // Passes traffic on to the battle's real port. The client is then connected to the line's port
    // instead, so that Cut can silence it later.
    LossyLine line(MobaRoom::RoomMgr::Instance().CurRoom()->bsArgs.gatePort, {0, 0, 60});
    NetManager::Instance().ConnectServer("127.0.0.1", line.Port(), RemoteType::COMBAT);
    constexpr int buoy = 1307, shields = 13070, other = 2;
    const auto hero = Combat::Id(Own()->InstanceID());
    server.Do([&](DevServer::World& world) {
        world.battles.Do([&](Combat::Session& session) {
            // The battle is handed out as const, hence the cast. The gold has to be there before
            // the order to buy.
            const_cast<Combat::Unit&>(*session.GetBattle().Find(hero)).own->gold = 5000;
            session.Order({.kind = Combat::Command::Buy, .unit = hero, .itemType = buoy});
        });
    });
    Press("JoystickPanel", "SK_ITEM_1");
    // Looks the skill up at each call, so no pointer from before the reconnection is kept.
    const auto skill = [] { return ActorSkillHelper::GetSkill(*Own(), shields); };
    ASSERT_TRUE(Until([&] { return skill()->CD.Value() > 50; }));
    GameMsg::MsgTalkAction mute;
    mute.Maskuserid = other;
    TellBattle(mute);
    const auto muted = [] { return BattleTalkLogDataMgr::Instance().IsDontChat(other); };
    ASSERT_TRUE(Until(muted));
    // Held down until the end of the test. The later checks of walking therefore need no new key
    // press and show that the client goes on sending the direction by itself.
    engine.Input().PostKey({.key = "w"}, true);
    // Measures from where the hero is at the call, so it can be used again after each
    // interruption.
    const auto walks = [&] {
        const Vector3 before = Own()->Position();
        return Until([&] { return Distance(Own()->Position(), before) > 1; }, 5);
    };
    ASSERT_TRUE(walks());

    // Lets part of the cooldown pass, so that what is left differs clearly from the whole.
    Wait(300);
    const float secondsLeft = skill()->CD.Value();
    server.Do([](DevServer::World& world) { world.battles.BreakConnections(); });
    // The loss is awaited first, so that the checks below are about the new connection and not the
    // old one.
    ASSERT_TRUE(Until([] { return !NetManager::Instance().IsConnect(RemoteType::COMBAT, true); }));
    ASSERT_TRUE(Until([] { return BattleDataManager::Instance().IsRecvBaseInfo; }));
    Wait(300);
    EXPECT_GT(skill()->CD.Value(), 40);
    // If 45 seconds were left before the break, a client that took the rest for the whole would
    // have at most 45 here and fail.
    EXPECT_GT(skill()->MaxCDTime, secondsLeft) << "the ring doesn't begin anew";
    EXPECT_TRUE(muted());
    EXPECT_TRUE(walks());
    Picture("back");

    // True if the server has noticed the silence and has stopped the hero, though the key is still
    // down on the client.
    const auto waits = [&] {   // on the server
        bool result = false;
        server.Do([&](DevServer::World& world) {
            world.battles.Do([&](Combat::Session& session) {
                const Combat::Unit& unit = *session.GetBattle().Find(hero);
                result = unit.own->orders.IsLineBroken() && !unit.mover.IsMoving();
            });
        });
        return result;
    };
    // From here on, everything passes the made-up line. After ten seconds without it, the computer takes
    // over, so what the server does comes first.
    line.Cut(true);
    EXPECT_TRUE(Until(waits, 5)) << "it runs on, perhaps to a tower";
    EXPECT_TRUE(Until([] { return Shown("LoadingTipsPanel"); }));
    Picture("silent");
    // The panel has to come back while the line is still silent, even if something else has hidden
    // it.
    UIUniverseManager::Instance().HideUI("LoadingTipsPanel");   // as others do after 5 s
    EXPECT_TRUE(Until([] { return Shown("LoadingTipsPanel"); }));
    line.Cut(false);
    EXPECT_TRUE(Until([] { return !Shown("LoadingTipsPanel"); }));
    EXPECT_TRUE(walks());
    engine.Input().PostKey({.key = "w"}, false);
}
}   // namespace
