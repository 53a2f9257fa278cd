/*
 * Plays three kinds of battle in one client and checks that none leaves anything behind for the
 * next. Before each one, LeaveResults plants old results in the singletons; Fight expects them
 * gone as soon as the battle loads, and Left must return an empty text once the player is back in
 * the lobby. Results and Left list what they find as text, so that a failed comparison names the
 * leftovers.
 */
#include "app/battle_road.h"
#include "app/unheard.h"
#include "battle/offline/hero_practice.h"
#include "battle/offline/local_server_mgr.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/items/pets.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/records/battle_end_data.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/referee.h"
#include "lobby/tournaments/competition_end.h"
#include "lobby/training/hero_practice.h"
#include "protocol/messages/honors.h"

namespace {
struct NextBattleRoadThreadsTest : BattleRoad {
    // As if the player had seen neither the end of a cup's match, nor its rewards.
    static void LeaveResults() {
        BattleEndDataMgr::Instance().lstReward.push_back({});
        BattleResultData::Instance().battleEndData.bLobbyEnd = true;
        // Results asks for the honours of the same user 1, so both places must use the same id.
        BattleResultData::Instance().battleEndData.statisticsResultData.AddUserHonor(1, EHONOR_MVP);
        CompetitionEndDataMgr::Instance().CpEndData.emplace().Type = CompetitionEndArgs::Battle;
    }

    static std::string Results() {
        const BattleEndData& end = BattleResultData::Instance().battleEndData;
        std::string left;
        if (!BattleEndDataMgr::Instance().lstReward.empty()) left += "rewards, ";
        if (end.bLobbyEnd) left += "a settlement, ";
        if (end.statisticsResultData.GetUserHonor(1)) left += "honours, ";
        if (CompetitionEndDataMgr::Instance().CpEndData) left += "a cup's end, ";
        return left;
    }

    // What is left in the lobby after a player has left the last room and battle.
    static std::string Left() {
        std::string left;
        if (MobaRoom::RoomMgr::Instance().RoomCount()) left += "a room, ";
        if (ChatManager::Instance().TeamingRoomChannel()) left += "its chat, ";
        if (SummonerMgr::Instance().IsReferee()) left += "a judge's seat, ";
        if (RefereeManager::Instance().currRefereeSummoner) left += "whom the player has watched, ";
        if (LocalServerMgr::Instance().Running()) left += "a server on the device, ";
        // SceneType::Root counts as no lesson; after any other battle type, the lobby would still
        // have one to continue.
        if (GameApp::Instance().LastBattleType() != SceneType::Root) left += "a lesson to go on with, ";
        return left;
    }

    void Fight() {
        ASSERT_TRUE(Until([] { return In(UIEnum::UserState::BattleLoading); }));
        EXPECT_EQ(Results(), "");
        EXPECT_EQ(UnheardNotifications(), "");
        // Own() must exist before Fight returns, because its callers read the hero's RoleID
        // through it.
        ASSERT_TRUE(Until([] { return In(UIEnum::UserState::Battle) && Own(); }));
        EXPECT_EQ(UnheardNotifications(), "");
    }

    void Leave() {
        SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
        ASSERT_TRUE(Until([] { return InLobby() && !Shown("LoadingPanel"); }));
        Wait(60);
    }

    void Practise(SceneType scene) {
        LocalServerMgr::Instance().EnterTrainingRoom(scene);
        Fight();
        EXPECT_EQ(Own()->StaticData().RoleID, 1001);   // the hero of the lessons
        Leave();
    }

    // Takes hero 1004, not the 1001 that Practise expects, so a hero carried over from a lesson
    // would fail the check below.
    void PlayAMatchHere() {
        TrainingPlayerInfo player("28711");
        player.HeroId = 1004;
        player.SkinId = 100400;
        EnterMatch(player);
        Fight();
        EXPECT_EQ(Own()->StaticData().RoleID, 1004);
        Leave();
    }

    void PlayTheFirstBattle() { Practise(SceneType::NewPlayerMap5V5); }

    // Friends see the results like everybody else, and then their room.
    void PlayInARoomOfOnesOwn() {
        const std::string room = "LobbyArenaCustomRoomPanel";
        GameUI::UIHelper::ShowPanel("LobbyMainNewPanel");
        Press("LobbyMainNewPanel", "zidingyiButton");
        Press("LobbyArenaCreatePanel", "CreateButton");
        Press(room, "StartButton");
        ChooseHero();
        Fight();
        // The server ends the battle, so the result screens come without either side having to
        // win.
        server.Do([](DevServer::World& world) { world.battles.EndAll(); });
        Press("BattleEndShowEffect", "continueBtn");
        Await("BattleEndPanelNew");
        EXPECT_EQ(UnheardNotifications(), "");
        server.Do(CutConnections);
        // The loss of the connection has to be seen before its return. Waiting only for a
        // connection would succeed at once on the old one, and the results would never be read
        // after a reconnect.
        ASSERT_TRUE(Until([] { return !NetManager::Instance().IsConnect(RemoteType::LOBBY, true); }));
        ASSERT_TRUE(Until([] { return NetManager::Instance().IsConnect(RemoteType::LOBBY, true); }));
        Wait(100);
        EXPECT_EQ(PetManager::Instance().GetPetById(1)->name, "Fox");   // the lobby has sent the pets again
        ReadResults();
        Await(room, "StartButton");
        Picture("room again");
        // The room outlives its battle, so it has to be left explicitly; otherwise Left would
        // report it.
        MobaRoom::RoomMgr::Instance().CurRoom()->RaiseEvent(RoomEventDefine::ROOM_Exit_ROOM_REQUEST);
        ASSERT_TRUE(Until([] { return !MobaRoom::RoomMgr::Instance().CurRoom(); }));
    }
};

TEST_F(NextBattleRoadThreadsTest, StartsCleanAfterEveryKindOfBattle) {
    using This = NextBattleRoadThreadsTest;
    AwaitLobby();
    // Only the first pair is spelled out: the element type is deduced from it, and the other
    // braces are converted to that type.
    for (const auto& [way, play] : {std::pair("a match on the device", &This::PlayAMatchHere),
                                    {"a lesson", &This::PlayTheFirstBattle},
                                    {"a room of one's own", &This::PlayInARoomOfOnesOwn}}) {
        // Planted again in each round, since the round before has already expected them to be
        // cleared.
        LeaveResults();
        (this->*play)();
        EXPECT_EQ(Left(), "") << "after " << way;
    }
}
}   // namespace
