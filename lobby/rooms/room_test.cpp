/*
 * Plays the lobby's side of a room's life and checks how the client answers. A test usually calls
 * Enter to deliver a room, then sends JSON messages through ReactionTo or SimulateMessage, or
 * raises room events directly. It then reads the results in four places: the room's own data, the
 * visible panels, the words that MessageStage collects and the exceptions that the logging
 * reporter gathers. TakeWords and Reports empty what they return, so a check covers just what
 * happened since the last call. The managers are singletons that outlive a test, which is why the
 * fixture prepares them at the start and clears them at the end.
 */
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/game_event_manager.h"
#include "core/panels/panel_classes.h"
#include "core/panels/windows/common_window_mgr.h"
#include "core/sound/wwise_controller.h"
#include "lobby/items/prop_status.h"
#include "lobby/lobby_module.h"
#include "lobby/login/message_stage.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/ports/offline.h"
#include "lobby/rooms/device_room.h"
#include "lobby/rooms/enter_room_business.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room.h"
#include "lobby/rooms/room_business.h"
#include "lobby/rooms/room_competition.h"
#include "lobby/rooms/room_creators.h"
#include "lobby/rooms/room_help.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/teams/events.h"
#include "lobby/training/hero_practice.h"
#include "native/packages/file_manager.h"
#include "native/packages/test_folder.h"
#include "net/net_manager.h"
#include "net/ports.h"
#include "net/recovery/events.h"
#include "protocol/messages/rooms.h"
#include "protocol/messages/team_types.h"
#include <gtest/gtest.h>

using namespace GameUI;

namespace {
using namespace MobaRoom;
using enum RoomStates;
namespace Event = RoomEventDefine;

// Supplies the part after "=" in the words that MessageStage collects. A failed swap gives its
// code, as in "600602=2", and a state change gives its direction, as in "600011=out". Other
// arguments give an empty string, so the expected texts in the tests depend on this format.
std::string Describe(const EventArg& argument) {
    if (const auto* const fail = argument.As<RoomSwapFailArgs>()) return std::to_string(fail->code);
    if (const auto* const state = argument.As<RoomFSMArgs>())
        return state->action == FSMAction::Enter ? "in" : "out";
    return "";
}

// Being a base class listed before MessageStage, the folder exists before the stage is set up and
// is destroyed after it. The client's data, cache and settings paths all point into it.
struct Files {
    const TestFolder folder_{"rooms"};
};

// Pages that show which way the room takes.
struct LobbyArenaMatchRoomPanel : UIPanelBusinessBase {};
struct LobbyArenaGroupPanel : UIPanelBusinessBase {};
struct LobbyMainNewPanel : UIPanelBusinessBase {};
// Screens() doesn't list this page, so tests have to ask for it with IsShow.
struct LobbyRechargePanel : UIPanelBusinessBase {};

// Ann (1) has logged in, and stands in the lobby.
class RoomTest : public testing::Test, Files, protected MessageStage {
protected:
    RoomTest() : MessageStage(Describe) {
        // Installed before any other setup step. The lambda captures nothing, so it can write only
        // to the static string. Names are separated by a space, as in "GameException(4005) ".
        GameLogging::SetReporter(
            [](const std::string& name, const std::string&, const std::string&) { reports += name + ' '; });
        RegisterLobbyScenes();
        RegisterRooms();
        PanelClasses::Add<LobbyArenaMatchRoomPanel, LobbyArenaGroupPanel, LobbyMainNewPanel,
                          LobbyRechargePanel>();
        user.Load();
        // This uid, PlayerUid and the summoner created below must all be "1", because that is the
        // uid Enter gives to the room's master.
        user.UID.SetValue("1");
        players.PlayerUid = "1";
        SummonerCreator::CreateSummoner("1");
        AppUniverse::Instance().BusinessSet().AddBusiness<EnterRoomBusiness>();
        // The lobby needs the whole client, which starts with another scene.
        FileManager::SetFolders({AssetFolder(), folder_ / "data", folder_ / "cache", folder_ / "lib"});
        PrefsDataManager::Open(folder_ / "settings");
        WwiseController::Instance().InitWwise(false);
        // The call is made for its effect: the first use creates the application. Its first scene
        // has to finish loading before the lobby scene can take its place.
        GameApp::Instance();
        while (InScene(SceneType::TrainingLoading)) Frames(1);
        SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
        GameApp::Instance().SetTargetFrameRate(100'000);
        Frames(2);
        // Startup produces words and perhaps reports of its own. Dropping both lets a test compare
        // against exact strings from its first step.
        TakeWords();
        reports.clear();
    }

    ~RoomTest() override {
        // Rooms go first, while the network and the user's data still exist. The reporter is
        // removed last, so that exceptions during the cleanup still reach the string instead of a
        // missing reporter.
        rooms.Clear();
        NetManager::Instance().Dispose();
        user.Unload();
        GameLogging::SetReporter(nullptr);
    }

    // The lobby sends a room: Ann, who is its master, Bob (2) and a computer player (3).
    Ref<Room> Enter(int id, RoomType type, int status = 0, const std::string& more = "",
                    const std::string& moreOfAnn = "") {
        // The seats are Ann at index 0, a free seat (the empty object) at 1, Bob at 2 and the
        // computer player at 3; many tests rely on these indexes. "moreOfAnn" lands inside Ann's
        // roomerInfo and "more" beside roomInfo at the top level. Both are pasted after a complete
        // value, so they must start with a comma, as in ,"isReconnect":1.
        ReactionTo(
            "EnterRoomResponse",
            Format(R"({{"roomInfo":{{"roomId":{0},"roomType":{1},"status":{2},"masterName":"","roomsid":"x",)"
                   R"("instanceType":5,"countDownTime":60000,"maxPlayerNum":5,"roomersInfo":[)"
                   R"({{"roomerInfo":{{"uid":"1","name":"Ann","heroId":0,"isMaster":1{4}}}}},{{}},)"
                   R"({{"roomerInfo":{{"uid":"2","name":"Bob","heroId":101,"confirmed":1}}}},)"
                   R"({{"roomerInfo":{{"uid":"3","name":"x","heroId":102}},"isAi":1}}]}}{3}}})",
                   id, int(type), status, more, moreOfAnn));
        // Looked up by id instead of taking the current room, because a room sent during a
        // reconnection doesn't become current at once. The result is null if the lobby's room was
        // refused, for example for an unknown type.
        return rooms.GetRoom(id);
    }

    // The visible screens of rooms.
    std::string Screens() const {
        // The names come in the order of the list below, not in the order the panels were opened,
        // so the expected strings must follow that order. The first five letters, "Lobby", are cut
        // off: "LobbyMainNewPanel" becomes "MainNewPanel ". A panel added here needs the same
        // prefix.
        std::string shown;
        for (const char* const panel :
             {"LobbyMainNewPanel", "LobbyArenaMatchRoomPanel", "LobbyArena5RankRoomPanel",
              "LobbyRoomShrinkingPanel_Teaming", "LobbyRoomShrinkingPanel_Match", "LobbyMatchSurePanel",
              "LobbyArenaGroupPanel"})
            if (panels.IsShow(panel)) shown += panel + 5 + std::string(" ");
        return shown;
    }

    static bool InScene(SceneType type) {
        return SceneUniverseMgr::Instance().FocusScene()->sceneType() == type;
    }

    // Returns the reports gathered so far and leaves the string empty, so a second call right
    // after gives "".
    static std::string Reports() { return std::exchange(reports, {}); }

    static inline std::string reports;
    UserInfoManager& user = UserInfoManager::Instance();
    SummonerMgr& players = SummonerMgr::Instance();
    RoomMgr& rooms = RoomMgr::Instance();
};

// Follows one room along the normal path: team, search, canceled search, choice of heroes,
// countdown and the battle's loading scene. Each step starts from the state the previous one left.
TEST_F(RoomTest, FromTheTeamToTheBattle) {
    const Ref<Room> room = Enter(7, RoomType::Match5V5);
    ASSERT_TRUE(room);
    EXPECT_EQ(rooms.CurRoom(), room);
    EXPECT_EQ(room->RoomInfo->MasterName, "");
    // The free seat at index 1 is skipped, so four seats give three uids.
    EXPECT_EQ(room->RoomInfo->SummonersUid(), (std::vector<std::string>{"1", "2", "3"}));
    EXPECT_EQ(players.GetSummoner("3")->SummonerInfo->Name, "x");
    EXPECT_TRUE(players.Player()->IsMaster());
    // Bob's "confirmed":1 isn't counted in a room with status 0. With status 2 the same message
    // gives a count of 2.
    EXPECT_EQ(room->RoomInfo->ConfirmCount(), 1);   // the computer player always has
    EXPECT_EQ(Screens(), "ArenaMatchRoomPanel RoomShrinkingPanel_Teaming ");

    ReactionTo("PushRoomTeamMatch", R"({"roomId":7})");
    EXPECT_TRUE(rooms.IsMatching());
    EXPECT_EQ(Screens(), "ArenaMatchRoomPanel RoomShrinkingPanel_Match ");
    // Position 0 means that the notice is the first word of the reaction, not merely somewhere in
    // it.
    EXPECT_EQ(
        ReactionTo("PushRoomCancelMatch", R"({"roomId":7,"countDownTime":2500})").find("Match.Teammate"), 0u);
    EXPECT_TRUE(rooms.IsTeaming());
    // The message gives milliseconds and LifeTime whole seconds: 2500 becomes 2.
    EXPECT_EQ(room->RoomInfo->LifeTime(), 2);

    ReactionTo("RoomEnterSelectHeroResponse", R"({"roomId":7,"countDownTime":95000})");
    EXPECT_EQ(room->RoomInfo->States, SelectHeroSelect);
    EXPECT_TRUE(panels.IsShow("LobbyArenaGroupPanel"));
    Seconds(2);
    // 95 seconds less 2 leaves 93, which is cut to 90. Ten seconds later 95 - 12 = 83 is below the
    // limit and shown as it is.
    EXPECT_EQ(room->cutTime, 90);   // the countdown shows no more than that
    Seconds(10);
    EXPECT_EQ(room->cutTime, 83);

    ReactionTo("RoomEnterBsCountDownResponse", R"({"roomId":7,"countDownTime":3000})");
    Seconds(1);
    EXPECT_EQ(room->RoomInfo->States, SelectHeroReady);
    // Once the heroes are settled the ordinary countdown is switched off with -1, and cutEffect
    // counts instead: 3 seconds less 1 leaves 2.
    EXPECT_EQ(room->cutTime, -1);
    EXPECT_EQ(room->cutEffect, 2);
    Seconds(10);   // the battle's server isn't known yet
    EXPECT_TRUE(InScene(SceneType::Lobby));
    // The token is stored as soon as the message arrives, but the scene changes only when time
    // moves on, hence the second between the two checks.
    ReactionTo("RoomEnterBsResponse", R"({"roomId":7,"gate_ip":"127.0.0.1","gate_port":1,"token":"t"})");
    EXPECT_EQ(user.BSToken, "t");
    Seconds(1);
    EXPECT_TRUE(InScene(SceneType::MobaLoading));
    EXPECT_EQ(Reports(), "");
}

TEST_F(RoomTest, PlayersWhoDidntAcceptAreNamedToTheirTeam) {
    for (const bool mate : {true, false}) {
        const Ref<Room> room = Enter(7, RoomType::Match5V5);
        // In the first round Bob alone hasn't accepted, so the message names him. In the second
        // round every seat counts as accepted, nobody can be named, and the general text appears.
        for (SeatInfo& seat : room->RoomInfo->SeatsInfo) seat.Confirm = !mate || seat.SummonerUid() != "2";
        const std::string reaction = ReactionTo("PushRoomExit", R"({"roomId":7,"code":211})");
        EXPECT_NE(reaction.find(mate ? LocalText("Room.DidntAccept", "Bob") : "Room.NotStartMatch"),
                  std::string::npos)
            << reaction;
    }
}

TEST_F(RoomTest, ReturningToACustomRoomIsExplained) {
    for (const auto& [type, isCustom] : {std::pair(RoomType::Custom1V1, true), {RoomType::Match5V5, false}}) {
        Enter(7, type);
        // A reference into Bob's data, so the check at the end reads the same object after both
        // messages. Going back to the waiting state must leave his permission as it was.
        bool& bobMayInvite = players.GetSummoner("2")->SummonerInfo->InvitePermission;
        bobMayInvite = true;
        ReactionTo("RoomEnterSelectHeroResponse", R"({"roomId":7,"countDownTime":95000})");
        const std::string reaction =
            ReactionTo("PushRoomGoesBackToWaitState", R"({"roomId":7,"countDownTime":5000})");
        EXPECT_EQ(reaction.find("Room.NotStartGame") != std::string::npos, isCustom) << reaction;
        EXPECT_TRUE(bobMayInvite);
    }
}

TEST_F(RoomTest, ABattleWithoutAServerIsAbandoned) {
    Enter(7, RoomType::Match5V5);
    ReactionTo("RoomEnterSelectHeroResponse", R"({"roomId":7,"countDownTime":1000})");
    ReactionTo("RoomEnterBsCountDownResponse", R"({"roomId":7,"countDownTime":1000})");
    // The countdown of one second has long ended, but the message with the server's address
    // doesn't come. The room is still there after 29 seconds and gone after 33, so the time limit
    // lies between the two.
    Seconds(29);
    EXPECT_EQ(rooms.RoomCount(), 1);
    Seconds(4);
    EXPECT_EQ(rooms.RoomCount(), 0);
    EXPECT_EQ(Reports(), "GameException(4005) ");
}

TEST_F(RoomTest, FailedResponsesKeepTheCurrentRoom) {
    const Ref<Room> room = Enter(7, RoomType::Match5V5);
    // The code travels with the event here. In the room list state the same failure raises the
    // event without an argument, and other codes, such as 5, appear as "!" and the number.
    EXPECT_EQ(ReactionTo("EnterRoomResponse", R"({"code":4009})"),
              Words(LobbyEvent::QUICKLY_ENTER_ROOM_FAIL, 4009));
    // The list of rooms offers to create one instead.
    user.UserState.SetValue(UIEnum::UserState::Lobby_RoomList);
    EXPECT_EQ(ReactionTo("EnterRoomResponse", R"({"code":4009})"),
              Words(LobbyEvent::QUICKLY_ENTER_ROOM_FAIL));
    EXPECT_EQ(ReactionTo("EnterRoomResponse", R"({"code":5})"), "!5 ");
    // 77 isn't a known type. No room is made, Enter returns null, and the current room stays in
    // place.
    EXPECT_FALSE(Enter(8, RoomType(77)));
    EXPECT_EQ(rooms.CurRoom(), room);

    // After a reconnection the rooms are only remembered until all have arrived.
    EXPECT_TRUE(Enter(9, RoomType::MatchRank, 2, R"(,"isReconnect":1)"));
    EXPECT_EQ(rooms.CurRoom(), room);
    // The order matters: first the rooms that the lobby didn't send again, here 7, are dropped,
    // and then the last one left, 9, becomes the current one. Until then 9 can be found by id, but
    // 7 stays current.
    rooms.ClearInvalidCacheRoom();
    rooms.SetLastIndexToCurRoom();
    EXPECT_EQ(rooms.curRoomId(), 9);
    EXPECT_EQ(rooms.RoomCount(), 1);
    EXPECT_EQ(rooms.CurRoom()->RoomInfo->ConfirmCount(), 2);   // Bob has confirmed his hero
}

TEST_F(RoomTest, OnlyValidStateChangesAreAllowed) {
    const Ref<Room> room = Enter(7, RoomType::Match5V5);
    // Relies on the view events having consecutive numbers from the idle state to the battle.
    for (int event = Event::ROOM_FSM_VIEW_STATE_IDLE; event <= Event::ROOM_FSM_VIEW_STATE_ENTERBS; ++event)
        Listen(*room, event);
    // Raises one state event and returns the view events it caused, then any exceptions. Earlier
    // words are dropped first, and the prefix "6000" filters out other events, such as 600602. The
    // result "600011=out 600012=in " means that the room left the team state and entered the
    // search.
    const auto statesAfter = [&](int event) {
        TakeWords();
        room->RaiseEvent(event);
        std::string states;
        for (const std::string& word : Split(TakeWords(), " "))
            if (word.starts_with("6000")) states += word + ' ';
        return states + Reports();
    };
    // These checks form a chain. A refused change reports an exception and leaves the state alone,
    // which the next accepted change proves: after the refused hero selection the room still
    // leaves 600012, the search. Asking for the state the room is already in does nothing.
    EXPECT_EQ(statesAfter(Event::ROOM_FSM_STATE_SELECTHERO_READY), "GameException(5001) ");
    EXPECT_EQ(statesAfter(Event::ROOM_FSM_STATE_TEAMING), "");
    EXPECT_EQ(statesAfter(Event::ROOM_FSM_STATE_MATCHING), "600011=out 600012=in ");
    EXPECT_EQ(statesAfter(Event::ROOM_FSM_STATE_SELECTHERO_SELECT), "GameException(5000) ");
    EXPECT_EQ(statesAfter(Event::ROOM_FSM_STATE_CONFIRMMATCH), "600012=out 600013=in ");
    EXPECT_EQ(statesAfter(Event::ROOM_FSM_STATE_MATCHING), "GameException(5002) ");
    EXPECT_EQ(statesAfter(Event::ROOM_FSM_STATE_SELECTHERO_SELECT), "600013=out 600014=in ");
    EXPECT_EQ(statesAfter(Event::ROOM_FSM_STATE_IDLE), "600014=out 600010=in ");
    room->SetRoomStates(SelectHeroReady);   // whatever its state was
    EXPECT_EQ(room->RoomInfo->States, SelectHeroReady);
    EXPECT_EQ(statesAfter(Event::ROOM_FSM_STATE_TEAMING), "600015=out 600011=in ");   // somebody has left
    room->SetRoomStates(SelectHeroReady);

    // A battle on this device waits until its players are known.
    room->RoomInfo->LocalBs = 1;
    room->RaiseEvent(Event::ROOM_FSM_STATE_ENTERBS, RoomEnterBsArgs{.gateIp = "127.0.0.1", .token = "t"});
    EXPECT_EQ(user.BSToken, "");
    Ports::SimulateLobbyMapDataMgr::HasMapData = [](std::int64_t id) { return id == 7; };
    room->RaiseEvent(Event::ROOM_FSM_STATE_ENTERBS, RoomEnterBsArgs(room->bsArgs));
    EXPECT_EQ(user.BSToken, "t");
    EXPECT_EQ(room->RoomInfo->States, SelectHeroReady);

    const Ref<Room> tournament = Enter(8, RoomType::CpCustom);
    tournament->RaiseEvent(Event::ROOM_FSM_STATE_MATCHING);   // tournaments don't have that state
    EXPECT_EQ(tournament->RoomInfo->States, Teaming);
}

TEST_F(RoomTest, TheLatestRoomIsTheCurrentOne) {
    const Ref<Room> first = Enter(7, RoomType::Match5V5);
    const Ref<Room> second = Enter(8, RoomType::MatchRank);
    EXPECT_EQ(rooms.CurRoomID_TNF.Value(), 8);
    // Entering the second room puts the first one into the background as Idle; it isn't removed.
    EXPECT_EQ(first->RoomInfo->States, Idle);
    // The player is told of a kick from the room in the background when they return to it.
    ReactionTo("PushRoomBeKicked", R"({"roomId":7,"reason":1})");
    // The kick marks room 7 as Invalid but keeps it, and room 8 stays current. Leaving 8 leads
    // back to 7, where the reason is shown and that room goes too. With no room left the current
    // id is -1.
    EXPECT_EQ(first->RoomInfo->States, Invalid);
    EXPECT_EQ(rooms.curRoomId(), 8);
    EXPECT_NE(ReactionTo("PushRoomReqExit", "{}").find("Room.BeMasterKicked"), std::string::npos);
    EXPECT_EQ(rooms.RoomCount(), 0);
    EXPECT_EQ(rooms.CurRoomID_TNF.Value(), -1);
    // Describes the room left last, which is 7 and not the later MatchRank room.
    EXPECT_EQ(rooms.PreRoomInfo().Type, RoomType::Match5V5);

    const Ref<Room> again = Enter(8, RoomType::MatchRank);
    EXPECT_NE(again, second);
    again->fromType = FromType::Battle;
    // The result is false because an entry with id 8 already existed, though the new object does
    // take its place. It also takes over fromType from the room it replaces, or the client would
    // forget where the player came from.
    EXPECT_FALSE(rooms.AddRoom(second));   // replaces the room with the same id
    EXPECT_EQ(rooms.CurRoom(), second);
    EXPECT_EQ(second->fromType, FromType::Battle);   // after a lost connection, too
    // Rooms are removed by state, not by id; passing this room's own state removes it.
    rooms.RemoveRoom(second->RoomInfo->States);
    EXPECT_EQ(rooms.RoomCount(), 0);
}

// The match has ended, and while the player reads its results, the party's next match begins. The player then
// returns to the party.
TEST_F(RoomTest, PlayersRejoinTheirPartyFromTheResults) {
    const Ref<Room> party = Enter(7, RoomType::Match5V5);
    // The state is written directly, without the checks of a state event. Room 8 thus counts as
    // over while it is still the current one, as when a player reads the results.
    Enter(8, RoomType::Match5V5)->RoomInfo->States = Invalid;
    party->RoomInfo->States = Teaming;
    // Set to 0 so that the later check proves that the message itself started the clock, although
    // the party isn't the current room.
    party->RoomInfo->StartMatchTime = 0;   // left from the last search
    ReactionTo("PushRoomTeamMatch", R"({"roomId":7})");
    EXPECT_EQ(party->RoomInfo->States, Matching);   // the state the player finds on returning
    EXPECT_GT(party->RoomInfo->StartMatchTime, 0);
    ReactionTo("PushRoomCancelMatch", R"({"roomId":7,"countDownTime":3000})");
    EXPECT_EQ(party->RoomInfo->States, Teaming);
    EXPECT_EQ(party->RoomInfo->LifeTime(), 3);
    Enter(9, RoomType::Match5V5)->RoomInfo->States = Invalid;
    party->RoomInfo->States = Teaming;
    // Finished rooms must go first, so that the last one left is the party and becomes current
    // again.
    rooms.RemoveRoom(Invalid);
    EXPECT_TRUE(rooms.SetLastIndexToCurRoom());
    EXPECT_EQ(rooms.curRoomId(), 7);

    // A member leaves the party before the player returns.
    Enter(10, RoomType::Match5V5)->RoomInfo->States = Invalid;
    party->RoomInfo->States = Matching;
    // The party is searching in the background when this arrives. It must go back to waiting
    // without becoming Invalid, or the cleanup below would remove it together with the finished
    // room.
    ReactionTo("PushRoomGoesBackToWaitState", R"({"roomId":7,"countDownTime":100})");
    rooms.RemoveRoom(Invalid);
    rooms.SetLastIndexToCurRoom();
    EXPECT_EQ(rooms.curRoomId(), 7);
    EXPECT_EQ(rooms.RoomCount(), 1);
}

// The choice of heroes is the only screen of that room that the player has seen.
TEST_F(RoomTest, LeavingHeroSelectionReturnsToTheLobby) {
    SceneUniverseMgr::Instance().FocusScene()->BusinessSet().AddBusiness<RoomBusiness>();
    UIHelper::ShowPanel("LobbyMainNewPanel");
    Enter(7, RoomType::Custom5V5);
    // Opens the main page again after the room's page, so the player isn't looking at the room
    // when the choice of heroes begins. Leaving must then lead to the main page and not to the
    // room's page opened by Enter.
    UIHelper::ShowPanel("LobbyMainNewPanel");
    ReactionTo("RoomEnterSelectHeroResponse", R"({"roomId":7,"countDownTime":95000})");
    Frames(2);
    EXPECT_EQ(Screens(), "ArenaGroupPanel ");
    ReactionTo("PushRoomReqExit", "{}");
    Frames(2);
    EXPECT_EQ(Screens(), "MainNewPanel ");
}

// The player was buying diamonds when a friend invited them, and now needs more for a skin.
TEST_F(RoomTest, HeroSelectionGoesOnAfterBuyingDiamonds) {
    SceneUniverseMgr::Instance().FocusScene()->BusinessSet().AddBusiness<RoomBusiness>();
    UIHelper::ShowPanel("LobbyMainNewPanel");
    UIHelper::ShowPanel("LobbyRechargePanel");
    Enter(7, RoomType::Custom5V5);
    ReactionTo("RoomEnterSelectHeroResponse", R"({"roomId":7,"countDownTime":95000})");
    // The page is now opened a second time, after having been open before the room. Closing it
    // must lead back to the choice of heroes, not to whatever lay below the page the first time.
    UIHelper::ShowPanel("LobbyRechargePanel");
    Frames(2);
    EXPECT_TRUE(panels.IsShow("LobbyRechargePanel"));
    UIHelper::HidePanel("LobbyRechargePanel");
    Frames(2);
    EXPECT_EQ(Screens(), "ArenaGroupPanel ");
}

TEST_F(RoomTest, ARoomReceivedTwiceStillWorks) {
    Enter(7, RoomType::Match5V5);
    // Declarations are carried out from left to right, so "match" is ready when "once" uses it. If
    // the replaced room went on listening, the second reaction would hold extra words. The last
    // check makes sure that two empty reactions aren't being compared.
    const std::string match = R"({"roomId":7})", once = ReactionTo("PushRoomTeamMatch", match);
    Enter(7, RoomType::Match5V5);
    EXPECT_EQ(ReactionTo("PushRoomTeamMatch", match), once);
    EXPECT_NE(once, "");
}

TEST_F(RoomTest, PlayersChangeSeats) {
    const Ref<Room> room = Enter(7, RoomType::Custom5V5);
    Listen(*room, Event::ROOM_SWAP_POSITION_FAIL);
    RoomInfo& info = *room->RoomInfo;
    // Bob asks Ann to change seats. A request must be settled before the next case, so every case
    // below asks anew and then ends the request in another way.
    const auto bobAsks = [&] {
        ReactionTo("PushRoomReqSwapPostion",
                   R"({"roomId":7,"roomerId":"2","targetRoomerId":"1","spCountDownTime":9000})");
    };
    bobAsks();
    // Ann, who is asked, has to respond, while Bob's seat remembers the uid of the player he
    // asked. After her consent they trade indexes 0 and 2, and her old seat has no request left.
    EXPECT_EQ(info.SeatsInfo[0].Swap.SwapState, SwapStates::Response);
    EXPECT_EQ(info.SeatsInfo[2].Swap.SwapUid, "1");
    ReactionTo("PushRoomRespSwapPostion", R"({"roomId":7,"roomerId":"2","targetRoomerId":"1","agree":1})");
    EXPECT_EQ(info.PlayerSeatIndex(), 2);
    EXPECT_EQ(info.SeatsInfo[0].Swap.SwapState, SwapStates::Normal);

    bobAsks();
    // Bob has sat at index 0 since the swap. Moving to 5 changes his camp and ends the open
    // request with code 2; when Ann herself moves, the code is 1. If Bob leaves the room, the text
    // SwapFail3 appears.
    room->RaiseEvent(Event::ROOM_SWITCH_POS, RoomSwapArgs{0, 5});   // Bob goes to the other side
    EXPECT_EQ(players.GetSummoner("2")->Camp, Camp::CampB);
    EXPECT_NE(TakeWords().find("600602=2 "), std::string::npos);
    bobAsks();
    room->RaiseEvent(Event::ROOM_SWITCH_POS, RoomSwapArgs{2, 0});   // Ann returns to her old seat
    EXPECT_NE(TakeWords().find("600602=1 "), std::string::npos);
    bobAsks();
    room->RaiseEvent(Event::ROOM_POS_INFO_UPDATE, RoomPosArgs{.pos = 5, .roomAction = RoomAction::Exit});
    EXPECT_NE(TakeWords().find("Room.SwapFail3"), std::string::npos);
    EXPECT_EQ(info.SummonerCount(), 2);
    room->RaiseEvent(Event::ROOM_SWITCH_POS, RoomSwapArgs{0, 3});   // the seat is taken
    // 99 lies beyond the last seat. Like the move to the computer player's seat, it is ignored and
    // Ann stays at 0.
    room->RaiseEvent(Event::ROOM_SWITCH_POS, RoomSwapArgs{0, 99});
    EXPECT_EQ(info.PlayerSeatIndex(), 0);
}

TEST_F(RoomTest, TheQuestionAboutSeatsClosesOnceItIsSettled) {
    const CommonWindowMgr& windows = CommonWindowMgr::Instance();
    Window::player = nullptr;
    // Players see seats counted from one, so the indexes 0 and 2 appear as 1 and 3.
    const std::string question = LocalText("Room.SwapRequest", 1, 3);
    // Enters the room anew on each call, which puts Ann and Bob back on their usual seats whatever
    // the previous case did.
    const auto bobAsks = [&] {
        const Ref<Room> room = Enter(7, RoomType::Custom5V5);
        SimulateMessage("PushRoomReqSwapPostion",
                        R"({"roomId":7,"roomerId":"2","targetRoomerId":"1","spCountDownTime":9000})");
        EXPECT_TRUE(windows.HasWindow(question));
        return room;
    };
    // Ann has a question of her own open before Bob asks. Closing his must not close hers.
    Window::Confirm("Room.LeaveOthers");
    bobAsks()->RaiseEvent(Event::ROOM_POS_INFO_UPDATE, RoomPosArgs{.pos = 2, .roomAction = RoomAction::Exit});
    Frames(2);
    EXPECT_FALSE(windows.HasWindow(question));
    EXPECT_TRUE(panels.IsShow("WindowConfirmPanel"));   // her own question again
    bobAsks()->RaiseEvent(Event::ROOM_START_GAME);
    EXPECT_FALSE(windows.HasWindow(question));
    bobAsks();
    // After a lost connection, the lobby sends the room again.
    Enter(7, RoomType::Custom5V5, 0, "", R"(,"swapPosState":2,"spRoomerId":"2","spCountDownTime":9000)");
    EXPECT_TRUE(windows.HasWindow(question));
    Enter(7, RoomType::Custom5V5);   // Bob no longer asks
    EXPECT_FALSE(windows.HasWindow(question));
}

TEST_F(RoomTest, PlayersChoicesAreApplied) {
    const Ref<Room> room = Enter(7, RoomType::Match5V5);
    const auto tell = [&](int pos, RoomAction action, const Ref<SummonerInfo>& info) {
        room->RaiseEvent(Event::ROOM_POS_INFO_UPDATE,
                         RoomPosArgs{.pos = pos, .roomAction = action, .summonerInfo = info});
    };
    const Ref<SummonerInfo> bob = players.GetSummoner("2")->SummonerInfo;
    // Only PetId gets a value. With ConfirmSelectData an empty field means "unchanged", so hero
    // 101 stays and a later PetId of 0 has no effect. SelectHero does apply the 0.
    const Ref<SummonerInfo> changes = make<SummonerInfo>();
    changes->PetId = 4;
    tell(2, RoomAction::ConfirmSelectData, changes);
    EXPECT_EQ(bob->PetId, 4);
    EXPECT_EQ(bob->HeroId(), 101);
    changes->PetId = 0;
    tell(2, RoomAction::ConfirmSelectData, changes);
    EXPECT_EQ(bob->PetId, 4);   // only what has changed
    tell(2, RoomAction::SelectHero, changes);
    EXPECT_EQ(bob->PetId, 0);
    tell(1, RoomAction::SummonerInfo, changes);   // nobody sits there, and nothing has changed
    EXPECT_EQ(Reports(), "");
    // The free seat at index 1 can't choose a hero, so this is reported as 3101, whereas the empty
    // update before it passes silently.
    tell(1, RoomAction::SelectHero, changes);
    EXPECT_NE(Reports().find("(3101)"), std::string::npos);

    for (const int hero : {1, 2, 3, 4}) room->RaiseEvent(Event::ROOM_ROLLHERO, RoomRollHeroArgs{{hero}});
    // Three heroes are kept at most, and a further one replaces the last: 1, 2, 3 and then 4 give
    // 1, 2, 4.
    EXPECT_EQ(players.Player()->SummonerInfo->RollHeroes(), (std::vector<int>{1, 2, 4}));
}

TEST_F(RoomTest, SeatsByType) {
    const struct {
        RoomType type;
        // "campB" is the index of the first seat of camp B, and "judges" that of the first locked
        // referee seat. For MatchRank, seat 4 is in camp A and 5 in camp B, while 9 is open and 10
        // is locked.
        int seats, campB, judges;
    } cases[] = {{RoomType::MatchRank, 12, 5, 10}, {RoomType::CompetitionBp, 20, 9, 18}};
    for (const auto& [type, seats, campB, judges] : cases) {
        const RoomInfo info(type);
        ASSERT_EQ(int(info.SeatsInfo.size()), seats);
        EXPECT_EQ(info.SeatsInfo[campB - 1].Camp, Camp::CampA);
        EXPECT_EQ(info.SeatsInfo[campB].Camp, Camp::CampB);
        EXPECT_FALSE(info.SeatsInfo[judges - 1].IsLock);
        EXPECT_EQ(info.SeatsInfo[judges].Camp, Camp::Referee);
        EXPECT_TRUE(info.SeatsInfo[judges].IsLock);
    }
    // Players who return after the start find no substitutes.
    GameMsg::EnterRoomResponse answer;
    // The answer has no players, just a type and a status. The status alone makes the difference
    // between 20 seats and 12.
    answer.RoomInfo.RoomType = int(RoomType::Competition);
    for (const auto& [status, seats] :
         {std::pair(RoomStatus::Teaming, 20u), {RoomStatus::ChoosingHeroes, 12u}}) {
        answer.RoomInfo.Status = status;
        EXPECT_EQ(RoomHelp::CreateRoomInfo(answer)->SeatsInfo.size(), seats);
    }
    const auto others = [&] { return rooms.SortSeatInfo(); };
    EXPECT_TRUE(others().empty());
    Enter(7, RoomType::Match5V5);
    ASSERT_EQ(others().size(), 12u);
    // Ann sits at index 0 but is listed third, in the middle of the first five. Without a current
    // room the list is empty.
    EXPECT_EQ(others()[2], rooms.MySeatInfo());
}

TEST_F(RoomTest, Tournaments) {
    const Ref<Room> room = Enter(7, RoomType::Competition);
    room->RaiseEvent(Event::ROOM_CP_INFO_SET,
                     CpRoomArgs{.cpId = 3, .cpRoomTime = 5000, .teams = {{"a"}, {"b"}}});
    Seconds(2);
    const CpRoomInfo& info = *room->RoomInfo->CpInfo;
    // The second team in the list is the red one.
    EXPECT_EQ(info.RedTeam()->TeamId, "b");
    // Three of the five seconds should be left; 2 is accepted too, because the clock may have
    // moved slightly further.
    EXPECT_GE(info.CpRoomTime.LeftTime(), 2);
    EXPECT_LE(info.CpRoomTime.LeftTime(), 3);
    room->RaiseEvent(Event::ROOM_ADJUST_POSITION_PUSH, RoomAdjustPosArgs{0, 9});
    EXPECT_EQ(players.Player()->Camp, Camp::CampB);
    room->RaiseEvent(Event::ROOM_CP_ROOM_START, RoomCpStartArgs{.orderUids = {"2", "3", "1"}});
    // The start message rebuilds the seats from its list of uids: three uids give three seats, and
    // Ann, named last, gets index 2.
    EXPECT_EQ(room->RoomInfo->SeatsInfo.size(), 3u);
    EXPECT_EQ(room->RoomInfo->PlayerSeatIndex(), 2);

    AppUniverse::Instance().BusinessSet().AddBusiness<RoomCompetitionBusiness>();
    auto& invites = RoomCompetitionDataMgr::Instance();
    for (std::int64_t id : {5, 6}) {
        RoomSystemInviteCpArgs args{.roomId = id, .time = 1000};
        Raise(Event::ROOM_SYSTEM_INVITE_CP_ROOM, args);
    }
    EXPECT_EQ(invites.GetLastInvite()->RoomId, 6);
    // Invitations are counted back from the newest, so index 1 is the one before the latest.
    EXPECT_EQ(invites.GetInvite(1)->RoomId, 5);

    // During a battle the invitation waits until the player is back; in training, or when watching, it
    // appears immediately.
    rooms.Clear();
    // Raises an invitation during a battle and returns the id of the latest one shown. The
    // previous id therefore means that the new invitation is being held back: call(7) gives 6, and
    // 7 appears only after an update outside the battle.
    const auto call = [&](std::int64_t id) {
        user.UserState.SetValue(UIEnum::UserState::Battle);
        RoomSystemInviteCpArgs invitation{.roomId = id, .time = 9000};
        Raise(Event::ROOM_SYSTEM_INVITE_CP_ROOM, invitation);
        return invites.GetLastInvite()->RoomId;
    };
    EXPECT_EQ(call(7), 6);
    user.UserState.SetValue(UIEnum::UserState::Lobby_Main);
    AppUniverse::Instance().Update(0.1f);
    EXPECT_EQ(invites.GetLastInvite()->RoomId, 7);
    TrainingArenaSelectInfoMgr::bTrainSelect = true;
    EXPECT_EQ(call(8), 8);
    // Reset at once, as is the camp below, because the following cases need an ordinary player in
    // a battle.
    TrainingArenaSelectInfoMgr::bTrainSelect = false;
    players.Player()->Camp = Camp::Referee;
    EXPECT_EQ(call(9), 9);
    players.Player()->Camp = Camp::CampA;

    // Players who have left the team aren't invited.
    EXPECT_EQ(call(10), 9);
    // Invitation 10 is still waiting at this point. Leaving the team discards it, so the update
    // after the battle shows nothing new.
    Raise(BattleTeamEvent::LOBBYBATTLETEAM_BUSINESS_LEAVETEAM, TeamLeaveType::Left);
    user.UserState.SetValue(UIEnum::UserState::Lobby_Main);
    AppUniverse::Instance().Update(0.1f);
    EXPECT_EQ(invites.GetLastInvite()->RoomId, 9);

    // Players who are already in the room aren't either. After a server restart a new room may have the old
    // one's id.
    Enter(11, RoomType::Competition);
    // The order of the two values matters. With known rooms the invitation to room 11 is dropped
    // and 9 stays the latest; the second round then makes 11 the latest.
    for (const bool knowsHisRooms : {true, false}) {
        user.IsGetRoomData = knowsHisRooms;
        call(11);
        user.UserState.SetValue(UIEnum::UserState::Lobby_Main);
        AppUniverse::Instance().Update(0.1f);
        EXPECT_EQ(invites.GetLastInvite()->RoomId, knowsHisRooms ? 9 : 11);
    }
}

// The connection was lost for a moment. Players on another page stay there, unless their party needs them.
TEST_F(RoomTest, ReconnectingToAnUnchangedRoomKeepsTheScreen) {
    const Ref<Remote> lobby = Remote::Create(RemoteType::LOBBY);   // with its LobbyReconnectManager
    UIHelper::ShowPanel("LobbyMainNewPanel");
    Enter(7, RoomType::Match5V5);
    UIHelper::ShowPanel("LobbyMainNewPanel");
    // With status 0 the player stays on the main page. With status 1 the party is searching, so
    // the room's page comes to the front.
    for (const auto& [status, screens] : {std::pair(0, "MainNewPanel RoomShrinkingPanel_Teaming "),
                                          {1, "ArenaMatchRoomPanel RoomShrinkingPanel_Match "}}) {
        Raise(LobbyEvent::QUERY_CONNECTION_INFO, 1);
        Enter(7, RoomType::Match5V5, status, R"(,"isReconnect":1)");
        Frames(2);
        EXPECT_EQ(Screens(), screens);
    }
    // Any value the client would hardly choose itself. It must survive the reconnection, or the
    // time already spent searching would start again.
    rooms.CurRoom()->RoomInfo->StartMatchTime = 1;
    EXPECT_EQ(Enter(7, RoomType::Match5V5, 1, R"(,"isReconnect":1)")->RoomInfo->StartMatchTime, 1);
}

TEST_F(RoomTest, ARoomUnknownToTheLobbyClosesItsScreen) {
    SceneUniverseMgr::Instance().FocusScene()->BusinessSet().AddBusiness<RoomBusiness>();
    Enter(7, RoomType::Match5V5);
    Raise(LobbyEvent::LOBBY_LOGIN_Reconnect);
    // Screens() lists the main page first, so finding the room's page at position 0 also shows
    // that the main page is hidden. The second reconnection, with no room left, gives the opposite
    // result.
    EXPECT_EQ(Screens().find("ArenaMatchRoomPanel"), 0u);
    rooms.ClearCacheRoom();
    Raise(LobbyEvent::LOBBY_LOGIN_Reconnect);
    EXPECT_EQ(Screens().find("MainNewPanel"), 0u);
}

TEST_F(RoomTest, PlayersSentBackToTheLobbyCanBeInvitedAgain) {
    Enter(7, RoomType::Match5V5);
    user.UserState.SetValue(UIEnum::UserState::Lobby_SelectHero);
    SimulateMessage("PushBackToLobby", "{}");
    EXPECT_FALSE(rooms.CurRoom());
    EXPECT_EQ(user.UserState.Value(), UIEnum::UserState::Lobby_Main);
}

// A referee sees the battle two minutes late: after its end, a new connection finds them in no room.
TEST_F(RoomTest, ARefereeKeepsTheRoomUntilLeavingTheBattle) {
    const Ref<Room> room = Enter(7, RoomType::Custom5V5);
    // Index 0 is Ann's own seat, so this makes the player the referee.
    room->RoomInfo->SeatAt(0)->Camp = Camp::Referee;
    user.UserState.SetValue(UIEnum::UserState::Battle);
    rooms.ClearCacheRoom();
    EXPECT_EQ(rooms.CurRoom(), room);
    EXPECT_EQ(room->RoomInfo->States, Invalid);   // no request is needed to leave it
    user.UserState.SetValue(UIEnum::UserState::Lobby_Main);
    // The same call as before, but outside the battle it really removes the room.
    rooms.ClearCacheRoom();
    EXPECT_EQ(rooms.RoomCount(), 0);
}

// The lobby sends what the battle needs to know about each player.
TEST_F(RoomTest, LocalBattlesGetPlayerDataFromTheLobby) {
    Ref<GameMsg::MatchRoomEnterRequset> createdRoom;
    Ports::LocalServerMgr::CreateBSClientMatchRoom = [&](const auto& room) { createdRoom = room; };
    const char* const message = "LocalBSInfoRecv";
    const char* const ann = R"({"user_id":"1","skin_id":10101})";
    const char* const bob = R"({"user_id":"2","skin_id":10201})";
    const char* const computer = R"({"user_id":"3","skin_id":10301})";
    // Takes the players' battle data as ready JSON. The second list holds just Bob's camp, so data
    // from both lists has to be joined by user id.
    const auto answer = [&](const std::string& infos) {
        ReactionTo(
            message,
            Format(R"({{"code":0,"localBsInfo":[{0}],"userInfo":[{{"user_id":"2","camp":1}}]}})", infos));
    };
    answer(ann);
    EXPECT_FALSE(createdRoom);   // there is no room
    Enter(7, RoomType::Match5V5);
    answer(Format("{0},{1},{2}", ann, bob, computer));
    ASSERT_TRUE(createdRoom);
    ASSERT_EQ(createdRoom->RoomInfo.RoomersInfo.size(), 3u);   // without the free seat
    // Index 1, although Bob's seat is 2, because the free seat is left out. His name comes from
    // the room, the skin from the first list and the camp from the second.
    const auto& second = createdRoom->RoomInfo.RoomersInfo[1];
    EXPECT_EQ(second.RoomerInfo.Name, "Bob");
    EXPECT_EQ(second.UserInfo.SkinId, 10201);
    EXPECT_EQ(second.UserInfo.BaseInfo.Camp, 1);
    EXPECT_NO_THROW(createdRoom->SerializeToBytes());
    // The room is still created when data for two players is absent; the gap shows only when the
    // message is turned into bytes.
    answer(ann);
    EXPECT_THROW(createdRoom->SerializeToBytes(), GameMsg::MissingField);

    Reports();
    // Six failures in a row lead to another request about two seconds later and stay hidden from
    // the player. The seventh shows 100089.
    for (int i = 0; i < 6; ++i) {
        EXPECT_EQ(ReactionTo(message, R"({"code":3})").find("100089"), std::string::npos) << i;
        Frames(110);                                         // two seconds of the game's time
        EXPECT_EQ(Reports(), "GameException(4009) ") << i;   // asked again
    }
    EXPECT_NE(ReactionTo(message, R"({"code":3})").find("100089"), std::string::npos);
}

// In duels, and in ranked matches for a player alone, stopping the search also leaves the room.
TEST_F(RoomTest, CancelingTheSearchForAMatch) {
    const struct {
        RoomType type;
        // "size" becomes MaxPlayerNum and "event" is the request expected. A ranked room for one
        // leaves as well, one for two only stops searching, and a duel leaves even with a size of
        // 0.
        int size, event;
    } cases[] = {{RoomType::MatchRank, 1, Event::ROOM_REQ_CANCEL_MATCH_AND_EXIT},
                 {RoomType::MatchRank, 2, Event::ROOM_CANCEL_MATCH_REQUEST},
                 {RoomType::Match5V5, 1, Event::ROOM_CANCEL_MATCH_REQUEST},
                 {RoomType::Match1V1, 0, Event::ROOM_REQ_CANCEL_MATCH_AND_EXIT}};
    for (const auto& [type, size, event] : cases) {
        const Ref<Room> room = Enter(7, type);
        room->RoomInfo->MaxPlayerNum = size;
        // Both requests are watched, so the exact comparison also fails if the wrong one is sent
        // in addition.
        for (const int request : {Event::ROOM_REQ_CANCEL_MATCH_AND_EXIT, Event::ROOM_CANCEL_MATCH_REQUEST})
            Listen(*room, request);
        TakeWords();
        Raise(Event::ROOM_REQUEST_CANCEL_MATCH);
        EXPECT_EQ(TakeWords(), Words(event));
        // In a team the same message can bring a Match.Teammate notice. Here the player canceled,
        // so no word starting with Match.Team may appear.
        EXPECT_EQ(ReactionTo("PushRoomCancelMatch", R"({"roomId":7,"countDownTime":0})").find("Match.Team"),
                  std::string::npos);   // the player stopped it
    }
}

TEST_F(RoomTest, PunishedPlayersCantSearchForAMatch) {
    EXPECT_TRUE(rooms.CheckPunishStatuses());
    const int now = int(Clocks::Lobby().NowSeconds());
    // This status ended a second ago and must not block the search. The other lasts another
    // minute, so its number alone is shown.
    PropStatusManager::Instance().AddPropStatus(1042, now - 1, 0);   // it is over
    PropStatusManager::Instance().AddPropStatus(1043, now + 60, 0);
    EXPECT_FALSE(rooms.CheckPunishStatuses());
    EXPECT_EQ(TakeWords(), "!1043 ");
}
}   // namespace
