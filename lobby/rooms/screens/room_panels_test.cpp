/*
 * Opens the room screens and checks what they show and which events they raise. A test usually
 * sets up a room with Enter, changes its RoomInfo directly, raises the event that tells the
 * screens about it, and then compares controls or the events that TakeWords returns. Changing the
 * data alone isn't enough, as the screens redraw on events or when opened. Seconds and Frames move
 * the time on for waits and animations.
 */
#include "core/panels/panel.h"
#include "core/panels/theme_manager.h"
#include "core/settings/settings_module.h"
#include "core/ui/lists/ui_attach_content.h"
#include "lobby/friends/summoner_arena.h"
#include "lobby/items/prop_status.h"
#include "lobby/lobby_module.h"
#include "lobby/login/message_stage.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/mates/events.h"
#include "lobby/rooms/mates/refloat_teammates_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/teams/team_model.h"
#include "platform/device/device_module.h"
#include "protocol/messages/friend_requests.h"
#include <gtest/gtest.h>

namespace {
using namespace MobaRoom;
namespace Event = RoomEventDefine;

// Ann (1) is the master of a room; Bob (2) may be there, too. The room only records what the screens request.
struct RoomPanels : testing::Test, protected MessageStage {
    RoomPanels() {
        RegisterSettings();
        RegisterDevice();
        RegisterCommon();
        RegisterRoomScreens();
        SummonerMgr::Instance().PlayerUid = "1";
        for (const char* const uid : {"1", "2"}) SummonerCreator::CreateSummoner(uid);
    }

    // Both managers are shared by the whole process, so what a test leaves in them would reach the
    // next one.
    ~RoomPanels() override {
        RoomMgr::Instance().Clear();
        PropStatusManager::Instance().Clear();
    }

    // Replaces any earlier room by room 7, with Ann as master in seat 0 and the other seats
    // untouched. The room has to be added before SetCurRoom can select it by its Id. The requests
    // listened to here are the ones that the tests look for in TakeWords.
    RoomInfo& Enter(RoomType type) {
        RoomMgr::Instance().Clear();
        room = make<Room>();
        room->RoomInfo = make<RoomInfo>(type);
        room->RoomInfo->Id = 7;
        room->RoomInfo->SetMasterUid("1");
        room->RoomInfo->SeatsInfo[0].SetSummonerUid("1");
        RoomMgr::Instance().AddRoom(room);
        RoomMgr::Instance().SetCurRoom(7);
        for (const int event :
             std::initializer_list<int>{Event::ROOM_START_GAME_REQUEST, Event::ROOM_MATCH_CONFIRM_REQUEST,
                                        Event::ROOM_SWAP_POSITION_TIMEOUT, Event::ROOM_KICK_PLAYER_REQUEST})
            Listen(*room, event);
        return *room->RoomInfo;
    }

    // Draws only if the environment variable SHOW names a folder, so a normal run writes no files.
    void Picture(const char* name) {
        if (const char* const folder = std::getenv("SHOW")) Draw(std::string(folder) + '/' + name + ".png");
    }

    bool Seen(const char* control) { return Find<GameUI::UIComponent>(control).Visiable(); }
    std::string Says(const char* control) { return Find<GameUI::UIText>(control).text(); }

    // Goes through the seat's own object, since control names repeat from seat to seat. The seat,
    // the part and the control all have to exist.
    template <class T = GameUI::UIComponent> T& InSeat(int seat, const char* part, const char* control) {
        auto& seats = Find<GameUI::UIAttachContent>("TenantSlotScroller");
        return *seats[seat]->Owner().Find(part)->Find(control)->template Get<T>();
    }

    Ref<Room> room;
};

TEST_F(RoomPanels, TheStartButtonChecksBansAndTeamSize) {
    const int start = Event::ROOM_START_GAME_REQUEST,
              closeMenus = LobbyEvent::LOBBY_TEAM_CLOSE_ALL_OPERATIONAREA;
    // A ban doesn't keep Custom5V5 from starting, but in CustomSingle it replaces the start
    // request by LOBBY_USER_BAN_WAR. A ranked team of five with Ann alone gets just a message:
    // neither a start nor the closing of menus.
    const struct {
        RoomType type;
        const char* panel;
        bool banned;
        std::string reaction;
    } cases[] = {
        {RoomType::Custom5V5, "LobbyArenaCustomRoomPanel", false, Words(start, closeMenus)},
        {RoomType::Custom5V5, "LobbyArenaCustomRoomPanel", true, Words(start, closeMenus)},
        {RoomType::CustomSingle, "LobbyArenaCustomRoomPanel", true,
         Words(LobbyEvent::LOBBY_USER_BAN_WAR, closeMenus)},
        {RoomType::MatchRank, "LobbyArena5RankRoomPanel", false, "RankRoom.FiveRank "},   // alone
    };
    for (const auto& [type, panel, banned, reaction] : cases) {
        Enter(type);
        if (banned) PropStatusManager::Instance().AddPropStatus(PropStatusType::BattleBan, INT_MAX, 0);
        Open(panel);
        // Drops what opening the panel raised, so that only the tap's effects are compared.
        TakeWords();
        Tap("StartButton");
        EXPECT_EQ(TakeWords(), reaction) << int(type);
        // Enter doesn't lift a ban, so it would carry over into the next case.
        PropStatusManager::Instance().Clear();
    }
}

TEST_F(RoomPanels, ATournamentRoomShowsBothTeams) {
    BattleTeamDataMgr::Instance().Load();
    RoomInfo& info = Enter(RoomType::CpCustomBp);
    info.CpInfo = CpRoomInfo{.CpStep = 2, .Teams = {{.Name = "Foxes", .NameAbbr = "FX"}}};
    Open("LobbyArenaCpCustomRoomPanel");
    EXPECT_EQ(Says("BlueName"), "");   // the other team isn't known yet
    info.CpInfo->Teams.push_back({.Name = "Ravens", .NameAbbr = "RV"});
    // No event announces the second team here, so the panel is closed and opened again to read the
    // names anew. The first team in the list becomes blue, the second red.
    panels.HideUI("LobbyArenaCpCustomRoomPanel");
    Open("LobbyArenaCpCustomRoomPanel");
    EXPECT_EQ(Says("BlueName") + Says("RedName"), "Foxes (FX)Ravens (RV)");
    EXPECT_EQ(Object("CommonBg").Find("TitleText")->Get<GameUI::UIText>()->text(), "Match for third place");
    EXPECT_TRUE(Seen("BPLabel"));
    Picture("tournament");
}

TEST_F(RoomPanels, ARankedRoomShowsItsModeAndRules) {
    for (const RoomType type : {RoomType::MatchRank, RoomType::T5V5_RANK_BP}) {
        // Closes the panel of the previous pass, so that the label is decided afresh for the
        // second mode.
        panels.HideUI("LobbyArena5RankRoomPanel");
        Enter(type);
        Open("LobbyArena5RankRoomPanel");
        EXPECT_EQ(Seen("BPLabel"), type == RoomType::T5V5_RANK_BP);
    }
    Picture("ranked");
    Tap("BtnRule");
    Picture("rules");
    EXPECT_TRUE(Seen("ruleContentText"));
    Tap("BtnBack");
    EXPECT_FALSE(Seen("RulePanel"));
}

TEST_F(RoomPanels, StartAndCancelButtonsFollowTheRoom) {
    RoomInfo& info = Enter(RoomType::Custom5V5);
    // Reads both buttons anew at each call: first start, then cancel.
    const auto buttons = [&] { return std::pair(Seen("StartButton"), Seen("CancelMatchBtn")); };
    Open("LobbyArenaCustomRoomPanel");
    EXPECT_EQ(buttons(), std::pair(true, false));
    info.States = RoomStates::Matching;
    Raise(LobbyEvent::ROOM_TEAM_MATCH_VIEW, FSMAction::Idle);   // follows the room's state
    EXPECT_EQ(buttons(), std::pair(false, true));
    info.States = RoomStates::Teaming;   // the search ended while the connection was lost
    Raise(LobbyEvent::ROOM_RECONNECT_UPDATE_ROOMVIEW);
    EXPECT_EQ(buttons(), std::pair(true, false));
    // Ann is no longer the master, so she gets neither button although the room is still teaming.
    info.SetMasterUid("2");
    Raise(LobbyEvent::ROOM_SUBSTITUTION_MASTER_VIEW);
    EXPECT_EQ(buttons(), std::pair(false, false));
}

TEST_F(RoomPanels, ConfirmingAKickAffectsOnlyThatPlayer) {
    RoomInfo& info = Enter(RoomType::Custom5V5);
    info.SeatsInfo[6].SetSummonerUid("2");
    Open("LobbyArenaCustomRoomPanel");
    for (const bool hasLeft : {true, false}) {
        // Answers the confirmation in the player's place. In the first pass the seat changes hands
        // while the question is open, so agreeing must not kick its new occupant. In the second
        // only an update arrives, with Bob still seated, and the kick has to go through.
        GameUI::Window::player = [&](const GameUI::WindowConfirmStruct& window) {
            if (hasLeft) info.SeatsInfo[6].SetSummonerUid("1");
            Raise(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW);
            window.okCallback(true);
        };
        TakeWords();
        auto& kickButton = InSeat<GameUI::UIButton>(6, "OperateArea", "ButtonKick");
        kickButton.onClick(kickButton);
        // True if no kick was requested, which is expected just when Bob has left.
        EXPECT_EQ(TakeWords().find(std::to_string(Event::ROOM_KICK_PLAYER_REQUEST)) == std::string::npos,
                  hasLeft);
        info.SeatsInfo[6].SetSummonerUid("2");
        Raise(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW);
    }
}

// In a ranked team of five, the button stays gray as long as the room is shown.
TEST_F(RoomPanels, ASecondFriendRequestFromASeatHasToWait) {
    const struct {
        RoomType type;
        const char *panel, *head;
        bool staysGray;
    } cases[] = {{RoomType::Custom5V5, "LobbyArenaCustomRoomPanel", "IconButton", false},
                 {RoomType::MatchRank, "LobbyArenaRankRoomPanel", "HeadBtn", false},
                 {RoomType::MatchRank, "LobbyArena5RankRoomPanel", "HeadBtn", true}};
    for (const auto& [type, panel, head, staysGray] : cases) {
        SCOPED_TRACE(panel);
        Enter(type).SeatsInfo[1].SetSummonerUid("2");
        Open(panel);
        // Searches from this panel's own view, as all three layouts name their list
        // TenantSlotScroller and the earlier panels are only hidden.
        SceneObject& view = panels.FindUI(panel)->View()->Owner();
        SceneObject& seat = (*view.Find("TenantSlotScroller")->Get<GameUI::UIAttachContent>())[1]->Owner();
        auto& headButton = *seat.Find(head)->Get<GameUI::UIButton>();
        auto& menu = *seat.Find("OperateArea")->Get<GameUI::UIComponent>();
        auto& friendButton = *seat.Find("ButtonAddFriend")->Get<GameUI::UIButton>();
        const auto mayAsk = [&] { return friendButton.Visiable() && friendButton.Interactable(); };
        headButton.onClick(headButton);
        EXPECT_TRUE(mayAsk());
        // The answer itself names nobody; this tells the seat that it concerns Bob.
        SummonerArenaManager::Instance().curAddSummonerUid = "2";
        GameMsg::FriendRequestMakeFriendResponse answer;
        Raise(LobbyEvent::LOBBY_FRIEND_REQUESTMAKERESPONSE, &answer);
        EXPECT_FALSE(menu.Active());
        headButton.onClick(headButton);
        EXPECT_FALSE(mayAsk());
        EXPECT_EQ(friendButton.Visiable(), staysGray);   // otherwise, a note takes its place
        // After 31 seconds the first two layouts allow another request, while the team of five
        // still refuses.
        Seconds(31);
        EXPECT_EQ(mayAsk(), !staysGray);
        panels.HideUI(panel);
        EXPECT_FALSE(menu.Active());
    }
}

TEST_F(RoomPanels, SeatSwapRequestsTimeOut) {
    RoomInfo& info = Enter(RoomType::Custom5V5);
    Open("LobbyArenaCustomRoomPanel");
    // The time is in milliseconds: of 20 seconds, 12 pass and 8 are shown, and another 8 bring the
    // timeout.
    info.SeatsInfo[0].StartSwap(SwapStates::Request, 20'000, "2");
    Raise(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW);
    Seconds(12);
    EXPECT_EQ(InSeat<GameUI::UIText>(0, "HeroFrame", "SwapTime").text(), "8");
    TakeWords();
    Seconds(8);
    // Compares only the first event, whose word takes seven characters; whatever the timeout
    // raises after it doesn't matter.
    EXPECT_EQ(TakeWords().substr(0, 7), Words(Event::ROOM_SWAP_POSITION_TIMEOUT));
}

TEST_F(RoomPanels, AMatchIsAcceptedOrMissed) {
    RoomInfo& info = Enter(RoomType::MatchAI5V5);
    info.SetLifeTime(15);
    // Seats 3 to 9 have accepted. Of these only 3 and 4 are on Ann's side, seats 0 to 4, hence the
    // 2 of 5 below.
    for (int seat = 3; seat < 10; ++seat) info.SeatsInfo[seat].Confirm = true;
    // With the automatic answer taken away, the window really stays open. It is put back right
    // after, for later questions.
    const auto player = std::exchange(GameUI::Window::player, nullptr);
    GameUI::Window::SmallConfirm("Content.DynamicQualityDegrade");
    GameUI::Window::player = player;
    EXPECT_TRUE(panels.IsShow("WindowSmallConfirmPanel"));
    Open("LobbyMatchSurePanel");
    // Nothing may cover a question with a time limit.
    EXPECT_FALSE(panels.IsShow("WindowSmallConfirmPanel"));
    EXPECT_EQ(Says("DataText"), "2 of 5 have accepted");   // the other side is the computer's
    TakeWords();
    Tap("AcceptButton");
    EXPECT_EQ(TakeWords(), Words(Event::ROOM_MATCH_CONFIRM_REQUEST));
    // The tap only sent the request; the acceptance counts once the room has it. The second tap
    // then adds nothing, and only the event raised here is recorded.
    info.SeatsInfo[0].Confirm = true;
    Raise(LobbyEvent::Room_SURE_MATCH);
    Tap("AcceptButton");   // once
    EXPECT_EQ(TakeWords(), Words(LobbyEvent::Room_SURE_MATCH));
    Raise(LobbyEvent::LOBBY_EXIT_MATCHSURE, true);
    Raise(LobbyEvent::LOBBY_EXIT_MATCHSURE, false);   // only the first result counts
    // The result stays on screen for a moment: the panel is still there after two frames and gone
    // within two seconds.
    Frames(2);
    EXPECT_TRUE(panels.IsShow("LobbyMatchSurePanel"));
    Seconds(2);
    EXPECT_FALSE(panels.IsShow("LobbyMatchSurePanel"));

    Open("LobbyMatchSurePanel");   // without a result
    // One second past the room's 15, the clock stands at 0 instead of going negative. The panel
    // closes by itself within the next 8 seconds.
    Seconds(16);
    EXPECT_EQ(Says("TimeText"), "0");
    Seconds(8);
    EXPECT_FALSE(panels.IsShow("LobbyMatchSurePanel"));
}

TEST_F(RoomPanels, TheSpringFestivalRingBurnsDownBeforeClosing) {
    ThemeManager::Instance().SetTheme("SpringFestival");
    // The second number is the frames by which the panel must be gone. Halving rounds down, so 115
    // is checked after 57 and 114 frames, and 75 after 37 and 74.
    for (const auto& [seconds, frames] : {std::pair(15, 115), {1, 75}}) {   // half a second of fire, or none
        Enter(RoomType::Match5V5).SetLifeTime(seconds);
        Open("LobbyMatchSurePanel");
        Raise(LobbyEvent::LOBBY_EXIT_MATCHSURE, true);
        Frames(frames / 2);
        EXPECT_TRUE(panels.IsShow("LobbyMatchSurePanel")) << seconds;
        Frames(frames / 2);
        EXPECT_FALSE(panels.IsShow("LobbyMatchSurePanel")) << seconds;
    }
}

// A second player invites her while she still sees the card of the first.
TEST_F(RoomPanels, AnInvitationToPlayTogetherCantBeAcceptedBeforeItsSenderIsShown) {
    constexpr const char* panel = "LobbyBeRefloatPanel";
    RefloatTeammatesMgr& mates = RefloatTeammatesMgr::Instance();
    const auto invite = [&](const char* uid) {
        mates.CurInviterUid = uid;
        Raise(RefloatMateEventDefine::RefloatInviteGame, mates.InviteData = make<InviteGameData>());
    };
    // Delivers the data of whoever invited last and gives the card 40 frames to appear.
    const auto showSender = [&] {
        RefloatTeammatesData sender;
        sender.Uid = mates.CurInviterUid;
        mates.AddCaughtMate(sender);
        Raise(RefloatMateEventDefine::UpdateViewBeRefloat);
        Frames(40);
    };
    invite("2");
    Open(panel);
    showSender();
    // Bob's card is still on screen, but the current inviter is already 3. The tap must not accept
    // for someone she hasn't seen, so the panel stays open until that sender is shown.
    invite("3");
    Tap("AgreeBtn");
    EXPECT_TRUE(panels.IsShow(panel));
    showSender();
    Tap("AgreeBtn");
    EXPECT_FALSE(panels.IsShow(panel));
}
}   // namespace
