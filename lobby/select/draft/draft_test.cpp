/*
 * Feeds a LobbyBPBusiness the lobby's pushes as JSON and checks what becomes of them in
 * LobbyBPDataManager, in each player's SummonerBPInfo and in the widgets of LobbyBPPanel. The
 * fixture seats the players in a room and adds the business; each test then calls Begin first,
 * since a state can only be set for a hero that is in the pools. Step and Seat build the later
 * pushes, while Steps, Bans and StateOf turn the resulting data into short values to compare. The
 * managers are singletons that outlive a test, so the fixture clears the rooms when it ends.
 */
#include "core/app/scene_universe_mgr.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/lobby_module.h"
#include "lobby/login/message_stage.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/messages/args.h"
#include "lobby/rooms/messages/room_messages.h"
#include "lobby/select/draft/events.h"
#include "lobby/select/draft/lobby_bp_business.h"
#include "lobby/select/draft/lobby_bp_helper.h"
#include <gtest/gtest.h>

namespace {
using namespace MobaRoom;
using namespace LobbyBPDefine;
using enum BPHeroItemState;
using enum PlayerStep;

// Ann (1) and Bob (2) play against Cid (3).
struct Drafts : testing::Test, protected MessageStage {
    Drafts() {
        HeroItemDataMgr::Instance().Load();
        Data().Load();
        RegisterRoomMessages();
        RegisterSelect();
        SummonerMgr::Instance().PlayerUid = "1";
        for (const char* const uid : {"1", "2", "3"})
            SummonerCreator::CreateSummoner(uid)->SummonerInfo->Name = uid;
        Enter(RoomType::T5V5_RANK_BP);
        SceneUniverseMgr::Instance().FocusScene()->BusinessSet().AddBusiness<LobbyBPBusiness>();
        Frames(2);
    }

    ~Drafts() override { RoomMgr::Instance().Clear(); }

    static void Enter(RoomType type) {
        RoomMgr::Instance().Clear();
        const auto room = make<Room>();
        room->RoomInfo = make<RoomInfo>(type);
        room->RoomInfo->Id = 7;
        // Seats 0 and 1 are on Ann and Bob's side, and 5 is the first seat of the other side when
        // five play against five.
        for (const auto& [seat, uid] : {std::pair(0, "1"), {1, "2"}, {5, "3"}})
            room->RoomInfo->SeatsInfo[seat].SetSummonerUid(uid);
        RoomMgr::Instance().AddRoom(room);
        RoomMgr::Instance().SetCurRoom(7);
    }

    static LobbyBPDataManager& Data() { return LobbyBPDataManager::Instance(); }
    static Summoner& Player(const char* uid) { return *SummonerMgr::Instance().GetSummoner(uid); }

    // One digit per player, in the order Ann, Bob, Cid: 0 none, 1 ban, 2 pick, 3 picked, 4
    // exchange, 5 adjustment. So "032" means that Bob has picked and Cid is picking.
    static std::string Steps() {
        std::string steps;
        for (const char* const uid : {"1", "2", "3"})
            steps += std::to_string(int(Player(uid).SummonerBPInfo->PlayerStep.Value()));
        return steps;
    }

    // Slots in order, with a mark after the confirmed ones: "1002! 1003 " is a confirmed ban
    // followed by a proposed one.
    static std::string Bans(Camp camp) {
        std::string bans;
        for (int i = 0; i < Data().GetBanHeroCount(camp); ++i) {
            const auto slot = Data().GetBanHeroItemByIndex(i, camp);
            bans += std::to_string(slot->HeroID.Value()) + (slot->IsConfirm.Value() ? "! " : " ");
        }
        return bans;
    }

    // A state is written to the pools of both camps, so they must agree. The hero has to be one of
    // Begin's 1001 to 1005, as its item must exist.
    static BPHeroItemState StateOf(int hero) {
        const auto state = [=](Camp camp) { return Data().GetBPHeroItemData(hero, camp)->State.Value(); };
        EXPECT_EQ(state(Camp::CampA), state(Camp::CampB));
        return state(Camp::CampA);
    }

    // Camp 0 fills CampB's pool and camp 1 CampA's, with the same five heroes each. The comma
    // after the last entry is removed to keep the JSON valid.
    void Begin() {
        std::string pools;
        for (const int camp : {0, 1})
            for (int hero = 1001; hero < 1006; ++hero)
                pools += Format(R"({{"camp":{0},"heroId":{1}}},)", camp, hero);
        pools.pop_back();
        ReactionTo("PushBPStart", R"({"roomId":7,"banHeroes":[],"campHeroes":[)" + pools + "]}");
    }

    // The 25900 milliseconds become 25 whole seconds in SetInfo. The seats are pasted between
    // brackets, so an empty string gives an empty list.
    void Step(int step, int camp, const char* seats) {
        ReactionTo("PushBPStep",
                   Format(R"({{"step":{0},"stepCamp":{1},"stepPos":[{2}],"stepDownTime":25900,"roomId":7}})",
                          step, camp, seats));
    }

    // The extra fields follow a comma, so they can't be left empty. The tests send action 15 for a
    // ban, 16 for a wish and 17 for a swapped hero.
    void Seat(int action, int seat, const std::string& more) {
        ReactionTo(
            "PushRoomPosInfoUpdate",
            Format(R"({{"action":{0},"pos":{1},"roomId":7,"roomType":1000,{2}}})", action, seat, more));
    }
};

TEST_F(Drafts, EachStepSaysWhoseTurnItIs) {
    Begin();
    // Step 3 lists no seats, yet all three players get 5, because that step isn't turn-based. The
    // camp -1 is read as CampA.
    const struct {
        int step, camp;
        const char *seats, *players;
        Camp actingCamp;
    } steps[] = {{1, 1, "0", "100", Camp::CampA},
                 {1, 0, "5", "001", Camp::CampB},
                 {2, -1, "0,1", "220", Camp::CampA},
                 {3, -1, "", "555", Camp::CampA}};
    for (const auto& [step, camp, seats, players, actingCamp] : steps) {
        Step(step, camp, seats);
        EXPECT_EQ(Steps(), players);
        EXPECT_EQ(Data().BPDataInfo.Value().Camp, actingCamp);
        EXPECT_EQ(Data().BPDataInfo.Value().LeftTime(), 25);
    }
    Seat(9, 5, R"("heroId":0)");   // players with a hero don't need another one
    Player("2").SummonerInfo->HeroIDNotifier.SetValue(1002);
    Step(2, 0, "5");
    // Ann has no hero and isn't listed, so she gets 0; Bob already has 1002 and gets 3; only Cid
    // at seat 5 picks.
    EXPECT_EQ(Steps(), "032");
    // Sub-panels that open later also receive the step, with the time that is left.
    Seconds(5);
    EXPECT_EQ(Data().BPDataInfo.Value().LeftTime(), 20);
}

TEST_F(Drafts, ABanIsProposedChangedAndConfirmed) {
    Begin();
    const auto ban = [&](int hero, int confirmed, int camp = 1) {
        Seat(15, 0, Format(R"("heroId":{0},"camp":{1},"isConfirm":{2})", hero, camp, confirmed));
    };
    ban(1001, 0);
    EXPECT_EQ(StateOf(1001), Banned);
    // Takes over the slot of the unconfirmed 1001, which becomes free again.
    ban(1002, 0);
    EXPECT_EQ(StateOf(1001), Free);
    ban(1002, 1);
    ban(1003, 0);
    ban(1004, 1, 0);
    EXPECT_EQ(Bans(Camp::CampA), "1002! 1003 ");
    EXPECT_EQ(Bans(Camp::CampB), "1004! ");
    ban(1004, 1, 0);   // the camp has already banned this hero
    EXPECT_EQ(Bans(Camp::CampB), "1004! ");
    EXPECT_TRUE(Data().IsBanHero(1003));
    LobbyBPHelper::ClearBPData();
    EXPECT_EQ(Bans(Camp::CampA), "");
}

TEST_F(Drafts, SwappedHeroesStayTaken) {
    Begin();
    Player("1").SummonerInfo->HeroIDNotifier.SetValue(1001);
    Player("2").SummonerInfo->HeroIDNotifier.SetValue(1002);
    Open("LobbyBPPanel");
    EXPECT_EQ(StateOf(1001), Selected);
    Step(3, -1, "");
    ReactionTo("PushBPReqSwapHero",
               R"({"roomId":7,"applicantId":"2","targetId":"1","countDownTime":10000,"data1":60})");
    EXPECT_EQ(Steps(), "445");
    Frames(2);
    EXPECT_TRUE(Find<GameUI::UIComponent>("ExChangeView").Visiable());
    EXPECT_EQ(Find<GameUI::UIText>("TextRefuseTime").text(), "(10)");
    const std::string winRate = Find<GameUI::UIText>("OtherHeroWinRateText").text();
    EXPECT_NE(winRate.find("60"), winRate.npos);
    Step(3, -1, "");   // the lobby repeats all of it after a reconnect, except for the win rate
    // The omitted win rate counts as missing, and the 60 is kept because ExChangeUID still names
    // the same applicant, Bob.
    Raise(LobbyBPEventDefine::PUSH_BPReqSwapHero, LobbyBPReqSwapArgs{"2", "1", 9});
    Frames(2);
    EXPECT_EQ(Find<GameUI::UIText>("OtherHeroWinRateText").text(), winRate);
    for (const auto& [seat, hero] : {std::pair(0, 1002), {1, 1001}})
        Seat(17, seat, Format(R"("heroId":{0},"skinId":{0}00)", hero));
    // Ann answers, so she is the responder, and Bob, who asked, is the target; in the request
    // above Ann was the target.
    ReactionTo("PushBPRespSwapHero", R"({"roomId":7,"responderId":"1","targetId":"2","agree":1})");
    EXPECT_EQ(Steps(), "555");
    EXPECT_FALSE(Find<GameUI::UIComponent>("ExChangeView").Visiable());
    EXPECT_EQ(StateOf(1001), Selected);
    EXPECT_EQ(StateOf(1002), Selected);
}

// Two players whose turn it is want the same hero.
TEST_F(Drafts, AHeroTakenByATeammateCantBeConfirmed) {
    Begin();
    Open("LobbyBPPanel");
    Seat(16, 0, R"("heroId":1001,"operate":2,"data1":0)");
    Step(2, 1, "0,1");
    Frames(2);
    const auto confirm = [this] { return Find<GameUI::UIButton>("Button_Confirm").Interactable(); };
    EXPECT_TRUE(confirm());
    // 1002 comes first to show that a teammate's hero only blocks the button when it is the one
    // Ann wants.
    for (const int hero : {1002, 1001}) {
        Player("2").SummonerInfo->HeroIDNotifier.SetValue(hero);
        Raise(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW);
        EXPECT_EQ(confirm(), hero != 1001);
    }
}

// Ann has restarted the client: the lobby sends the room first, and her own heroes later.
TEST_F(Drafts, SwapsAreOfferedOnceOwnedHeroesAreLoaded) {
    SummonerUserHeroManager& ownHeroes = SummonerUserHeroManager::Instance();
    Begin();
    Player("1").SummonerInfo->HeroIDNotifier.SetValue(1001);
    Player("2").SummonerInfo->HeroIDNotifier.SetValue(1002);
    // The list holds seats, and 1 is Bob's.
    Player("1").SummonerInfo->CanSwapHeroList = {1};
    Open("LobbyBPPanel");
    Step(3, -1, "");
    Frames(2);
    const auto offered = [this] {
        return std::ranges::count_if(
            Find<GameUI::UIComponent>("BlueSummonerList").Owner().GetAllBelow<GameUI::UIButton>(),
            [](const auto* button) { return button->Name() == "Button_Exchange" && button->Visiable(); });
    };
    EXPECT_EQ(offered(), 0);
    ownHeroes.AddOwnHero(1002, 0, 0);
    Raise(LobbyEvent::LOBBY_QUERY_HEROS_RESPONSE);
    Frames(2);
    EXPECT_EQ(offered(), 1);
    // The manager is shared with the other tests, so the hero mustn't stay in it.
    ownHeroes.RemoveOwnHero(1002);
}

// After a lost connection the lobby sends the team's room first, where nobody has a hero.
TEST_F(Drafts, TheLaneCanBeChosenAfterReconnecting) {
    Begin();
    Player("1").SummonerInfo->HeroIDNotifier.SetValue(1001);
    Open("LobbyBPPanel");
    Step(3, -1, "");
    Frames(2);
    const auto isOffered = [this] { return Find<GameUI::UIComponent>("RecommendWayBtn").Visiable(); };
    EXPECT_TRUE(isOffered());
    Player("1").SummonerInfo->HeroIDNotifier.SetValue(0);
    Raise(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW);   // another player chooses meanwhile
    EXPECT_FALSE(isOffered());
    // No new step is sent: the reconnect event alone has to bring the button back.
    Player("1").SummonerInfo->HeroIDNotifier.SetValue(1001);
    Raise(LobbyEvent::ROOM_RECONNECT_UPDATE_ROOMVIEW);
    EXPECT_TRUE(isOffered());
}
}   // namespace
