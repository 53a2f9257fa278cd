/*
 * Tests the choice of heroes, pets, runes and chat before a battle, and the skill texts shown
 * there. The Choice fixture loads the tables and creates two players, and Enter puts both into a
 * room and records hero requests in chosen. The tests then act on delegates or open panels, raise
 * the events that the lobby would cause, and check lists, controls or chosen. Much of the state
 * lives in singletons, so a test that changes a manager has to put it back for the ones after it.
 */
#include "base/test_listener.h"
#include "core/app/user_info_manager.h"
#include "core/panels/panel_classes.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/actors/lobby_skills.h"
#include "lobby/actors/skill_descriptions.h"
#include "lobby/chat/phrases.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/item_ids.h"
#include "lobby/items/pet_item_data.h"
#include "lobby/items/prop_manager.h"
#include "lobby/lobby_module.h"
#include "lobby/login/message_stage.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/runes/events.h"
#include "lobby/runes/rune_pages.h"
#include "lobby/select/draft/events.h"
#include "lobby/select/draft/lobby_bp_helper.h"
#include "lobby/select/events.h"
#include "lobby/select/observe_delegates.h"
#include "lobby/select/referee.h"
#include "lobby/select/select_hero_delegate.h"
#include "lobby/select/select_pet_delegate.h"
#include "lobby/shop/dialogs/message_buy_hero_panel.h"
#include "lobby/shop/events.h"
#include "net/message_args.h"
#include "protocol/messages/room_requests.h"
#include <gtest/gtest.h>

using namespace GameUI;

namespace {
using namespace MobaRoom;

// Ann (1) chooses in a room with Bob (2). She owns Halvard (1001), and has another hero on trial.
struct Choice : testing::Test, protected MessageStage {
    // The tables are loaded first, and the players exist before a test looks them up by uid. Bob's
    // name holds a markup tag on purpose: the chat test checks that it is shown as text and not
    // applied.
    Choice() {
        for (CountedData* const data : {static_cast<CountedData*>(&HeroItemDataMgr::Instance()),
                                        static_cast<CountedData*>(&HeroIDDataMgr::Instance()),
                                        static_cast<CountedData*>(&SummonerUserHeroManager::Instance()),
                                        static_cast<CountedData*>(&PetItemDataMgr::Instance()),
                                        static_cast<CountedData*>(&ItemIDDataMgr::Instance()),
                                        static_cast<CountedData*>(&TalentSkillsMgr::Instance())})
            data->Load();
        RegisterSelect();
        UserInfoManager::Instance().GuideStep = NoviceGuideManager::GUIDE_FINISH_STEP;
        SummonerMgr::Instance().PlayerUid = "1";
        for (const char* const uid : {"1", "2"}) {
            const Ref<Summoner> summoner = SummonerCreator::CreateSummoner(uid);
            summoner->SummonerInfo->Name = uid == std::string("1") ? "Ann" : "<size=90>Bob";
        }
        // The second argument tells the two heroes apart: 0 for Halvard, whom Ann owns, and
        // INT_MAX for 1002, who is on trial.
        Heroes().AddOwnHero(1001, 0, 1);
        Heroes().AddOwnHero(1002, INT_MAX, 2);
    }

    // RoomMgr outlives the fixture, so a room left in it would reach the next test. This body runs
    // before the members are destroyed, so the room is dropped while onChosen still exists.
    ~Choice() override { RoomMgr::Instance().Clear(); }
    static SummonerUserHeroManager& Heroes() { return SummonerUserHeroManager::Instance(); }

    static SummonerInfo& Info(const char* uid) {
        return *SummonerMgr::Instance().GetSummoner(uid)->SummonerInfo;
    }

    // Replaces the current room with one of the given type in which heroes are being selected,
    // with Ann in seat 0 and Bob in seat 1. A test may call it again to change the type, and may
    // use the returned data to fill more seats.
    RoomInfo& Enter(RoomType type) {
        RoomMgr::Instance().Clear();
        const auto room = make<Room>();
        room->RoomInfo = make<RoomInfo>(type);
        room->RoomInfo->Id = 7;
        room->RoomInfo->States = RoomStates::SelectHeroSelect;
        room->RoomInfo->SeatsInfo[0].SetSummonerUid("1");
        room->RoomInfo->SeatsInfo[1].SetSummonerUid("2");
        RoomMgr::Instance().AddRoom(room);
        RoomMgr::Instance().SetCurRoom(7);
        room->AddEventListener(RoomEventDefine::ROOM_SELECT_HERO_REQUEST, onChosen);
        return *room->RoomInfo;
    }

    std::vector<int> chosen;
    // Stands in for the lobby: a request for a hero is only noted, and no player's hero changes
    // because of it. Tests set HeroIDNotifier themselves where that matters.
    const TestListener<void(const RoomHeroArgs&)> onChosen = [this](const auto& args) {
        chosen.push_back(args.heroId);
    };
};

std::vector<int> Ids(const ISelectHeroDelegate& delegate) {
    std::vector<int> ids;
    for (const HeroSlotViewInfo& slot : delegate.lstHero()) ids.push_back(slot.heroId);
    return ids;
}

TEST_F(Choice, RankedMatchesOfferOnlyOwnedHeroes) {
    const auto heroes = make<BattleRoomSelectHeroDelegate_Common>();
    Enter(RoomType::MatchRank);
    heroes->OnShow();
    // -1 is the slot for a random hero. 1002 is absent because a hero on trial doesn't count in a
    // ranked match.
    EXPECT_EQ(Ids(*heroes), (std::vector{-1, 1001}));
    PropManager::Instance().HasAllHeroCard = true;
    Raise(LobbyEvent::REFRESH_ALL_HERO_VIEW);
    EXPECT_GT(heroes->lstHero().size(), 10u);
    // The card is taken away again, so the long list expected below can only come from the type of
    // the new room.
    PropManager::Instance().HasAllHeroCard = false;
    Enter(RoomType::Match5V5);
    Raise(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW);
    EXPECT_GT(heroes->lstHero().size(), 10u);
    heroes->OnHide();
}

TEST_F(Choice, ARandomHeroIsOneNobodyHasTaken) {
    const auto heroes = make<BattleRoomSelectHeroDelegate_Common>();
    Enter(RoomType::Match5V5);
    heroes->OnShow();
    // Bob holds one of Ann's two heroes each time, which makes the random pick predictable: with
    // 1001 taken it must be 1002, and with 1002 taken it must be 1001.
    Info("2").HeroIDNotifier.SetValue(1001);
    heroes->SelectHero(-1);
    Info("2").HeroIDNotifier.SetValue(1002);
    heroes->SelectHero(-1);
    EXPECT_EQ(chosen, (std::vector{1002, 1001}));
    // Now Ann has 1001 and Bob still has 1002, so no hero is left to draw and a message is
    // expected instead of a request.
    Info("1").HeroIDNotifier.SetValue(1001);
    TakeWords();
    heroes->SelectHero(-1);
    EXPECT_EQ(TakeWords(), "SelectHero.RandomId ");
    heroes->OnHide();
}

// An offer is made once, and the hero is only taken while the screen is open.
TEST_F(Choice, AHeroIsBoughtAndTaken) {
    Enter(RoomType::Match5V5);
    // Carries out each purchase as soon as it is requested, so the test needs no answer from a
    // lobby.
    const TestListener sellAtOnce = [](const Purchase& purchase) { purchase.action(); };
    UIEventManager::Instance().AddEventListener(LobbyEvent::SHOP_BUY_HERO_STORE_HERO, sellAtOnce);
    PanelClasses::Add<MessageBuyHeroPanel>();
    // Ann has exactly the price of the hero, 300, which must be enough.
    UserInfoManager::Instance().Money.SetValue(300);
    ShopItemManager& shop = ShopItemManager::Instance();
    shop.SetShopItems(GoodsType::Hero,
                      {{.id = 1007, .nowMoney = 300, .isSell = true, .storeFlag = ShopState::Sell}});
    // In the first round the delegate is alive when the purchase succeeds, and in the second it
    // has been released. Both rounds buy the hero, but only the first may request it, so chosen
    // ends with a single 1007.
    for (const bool open : {true, false}) {
        auto heroes = make<BattleRoomSelectHeroDelegate_Common>();
        heroes->OnShow();
        heroes->TipBuyHero(1007);
        // A later query, here for skins, must not bring up the same offer a second time.
        Raise(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK, GoodsType::Skin);
        Frames(30);
        if (!open) heroes = nullptr;
        Tap("btnTypeCoin");
        Frames(30);
        EXPECT_FALSE(panels.IsShow("MessageBuyHeroPanel"));
        panels.HideUI("WindowGetHeroPanel");
    }
    EXPECT_EQ(chosen, std::vector{1007});
}

TEST_F(Choice, RerollsGetMoreExpensive) {
    Enter(RoomType::CustomSingle);
    Info("1").RollHeroes() = {1003, 1004, 1005};
    const auto heroes = make<BattleRoomSelectHeroDelegate_SingleWay>();
    heroes->OnShow();
    EXPECT_EQ(Ids(*heroes), (std::vector{1003, 1004, 1005}));
    std::vector<int> prices;
    for (const int rolls : {0, 1, 3, 50}) {
        // The free rolls are added first, so that rolls counts only the paid ones, whatever number
        // is free.
        Info("1").RolledCount().SetValue(heroes->vipFree() + rolls);
        prices.push_back(heroes->randomMoney());
    }
    // The first paid roll costs 5, the next 10, and the one after three paid rolls 40. After 50 it
    // is still 40, so the price has a ceiling.
    EXPECT_EQ(prices, (std::vector{5, 10, 40, 40}));
    heroes->OnHide();
}

TEST_F(Choice, ChatMessagesAreFormatted) {
    QuickChatDataMgr::Instance().Load();
    Enter(RoomType::Match5V5);
    Open("LobbyArenaSelectHeroChatPanel");
    // The zero-width space after the bracket stops the text from being read as a tag, while it
    // looks the same to the reader. Bob's name needs this as much as what he writes.
    constexpr const char *bob = "<\u200Bsize=90>Bob: ", *phrase = "Behind me there is a village.";
    // The last two numbers of a message are the share of battles won and the number of battles:
    // 60:9 becomes "Battles: 9, 60% won". A share of 900 or the unknown id 77 makes the message
    // invalid, and it is then shown as plain text with its tags broken.
    const std::string heroTalk = Format("{0} (Halvard. Battles: 9, 60% won)", phrase);
    const struct {
        const char* sent;
        std::string shown;
    } cases[] = {
        {"Hello <color=red>all</color>", "Hello <\u200Bcolor=red>all<\u200B/color>"},
        {"<herotalk>1001:1001:60:9</herotalk>", heroTalk},
        {"<ZhengQu>1001:1:60:9</ZhengQu>", "I'd like to play Halvard. (Halvard. Battles: 9, 60% won)"},
        {"<wantBpChat>Let's ban Halvard</wantBpChat>", "Let's ban Halvard"},
        {"<herotalk>1001:1001:900:9</herotalk>", "<\u200Bherotalk>1001:1001:900:9<\u200B/herotalk>"},
        {"<herotalk>77:1001:60:9</herotalk>", "<\u200Bherotalk>77:1001:60:9<\u200B/herotalk>"},
    };
    for (const auto& [sent, shown] : cases) {
        RoomChatArgs line{"2", sent};
        Raise(LobbyEvent::LOBBY_PUSH_ROOM_CHAT, line);
        Frames(2);
        EXPECT_EQ(Find<UIInputField>("ChatInputField").Hint(), bob + shown);
    }
    // Invalid messages are kept in the history too, so the count equals the number of cases.
    EXPECT_EQ(Find<UIList>("lstChatHistory").Count(), int(std::size(cases)));

    // The response to the first message was lost with the connection.
    Raise(LobbyBPEventDefine::AddWantBPChatData, std::string("lost"));
    // Reconnecting must drop the message that still waits for its response. Otherwise the next
    // accepted response would be matched with "lost" instead of "said".
    Raise(LobbyEvent::ROOM_RECONNECT_UPDATE_ROOMVIEW);
    Raise(LobbyBPEventDefine::AddWantBPChatData, std::string("said"));
    ResultCodeArgs accepted;
    accepted.protoId = GameMsg::ELobbyMsgProto::LadderRoomChat;
    accepted.resultCode = 0;
    Raise(LobbyEvent::RESULT_CODE, accepted);
    const std::string& hint = Find<UIInputField>("ChatInputField").Hint();
    EXPECT_TRUE(hint.ends_with(": said")) << hint;
}

// The chat covers the button that opens the grid of all heroes, and closes when the player's hero is
// confirmed.
TEST_F(Choice, TheHeroGridReappearsInTheNextSelection) {
    constexpr const char* grid = "LobbyArenaSelectFullHeroPanel";
    Enter(RoomType::Match5V5);
    // Opens the panel with a new delegate, as a new selection does, and returns whether the button
    // can be seen.
    const auto open = [&] {
        Open(grid, {heroDelegate = make<BattleRoomSelectHeroDelegate_Full>()});
        return Find<UIButton>("ExpandButton").Visiable();
    };
    EXPECT_TRUE(open());
    Raise(LobbyEvent::SELECTHERO_CHAT_ONSHOW);
    EXPECT_FALSE(Find<UIButton>("ExpandButton").Visiable());
    // The panel is hidden while the chat still covers the button, so it is already closed when the
    // chat's own hiding is announced. Opening it again must therefore restore the button without
    // relying on that event.
    panels.HideUI(grid);
    Raise(LobbyEvent::SELECTHERO_CHAT_ONHIDE);
    Frames(2);
    EXPECT_TRUE(open());
}

// If the list was open when a choice was canceled, the next choice starts without it.
TEST_F(Choice, ThePetListStartsClosed) {
    const char* const pets = "LobbyArenaSelectPetPanel";
    const auto open = [&] {
        // The panel gets a new delegate each time, so an open list could only be left over from
        // the panel's own controls.
        Open(pets, {petDelegate = make<BattleRoomSelectPetDelegate>()});
        return Find<UIComponent>("SelectView").Visiable();
    };
    Enter(RoomType::Match5V5);
    open();
    Raise(LobbyEvent::LOBBY_ARENA_SHOW_SELECTPET);
    EXPECT_TRUE(Find<UIComponent>("SelectView").Visiable());
    panels.HideUI(pets);
    Frames(2);
    EXPECT_FALSE(open());
}

// The referee has no pets.
TEST_F(Choice, ARefereeSeesThePlayersPets) {
    Enter(RoomType::Match5V5);
    const auto pets = make<PetInfo>();
    pets->uid = "2";
    pets->petList = {{1, "Rex", 3}, {2, "", 1}};
    RefereeManager& judge = RefereeManager::Instance();
    judge.AddSummonerPetInfo(pets);
    judge.currRefereeSummoner = SummonerMgr::Instance().GetSummoner("2");
    const auto delegate = make<ObserveRoomArenaInfoDelegate>();
    Info("2").PetId = 1;
    // A name that the player gave comes first. Pet 2 has an empty one, so its name from the table
    // is expected below.
    EXPECT_EQ(delegate->playerPetName(), "Rex");
    Info("2").PetId = 2;
    EXPECT_EQ(delegate->playerPetName(), PetItemDataMgr::Instance().Get(2)->Name());
    // No pet data was added for Ann, so the result is an empty name and not Bob's last one.
    judge.currRefereeSummoner = SummonerMgr::Instance().GetSummoner("1");
    EXPECT_EQ(delegate->playerPetName(), "");
}

// Their own pages arrive again after a lost connection.
TEST_F(Choice, ARefereeDoesntSeeTheirOwnRunes) {
    const auto pageCount = [&] { return Find<UIList>("RunePageList").Count(); };
    RunePageMgr::Instance().DicRunePage[1] = make<RunePage>(1, "Mine");
    Enter(RoomType::Custom5V5);
    Open("LobbyArenaSelectRunePanel", {});
    EXPECT_EQ(pageCount(), 1);
    // Ann becomes a referee while the panel is open, and the event then makes it list the pages
    // again. Her page is still in the manager, so the count of 0 shows that the panel leaves it
    // out.
    SummonerMgr::Instance().Player()->Camp = Camp::Referee;
    Raise(LobbyEvent::RUNE_DATA_CHANGE);
    EXPECT_EQ(pageCount(), 0);
    RunePageMgr::Instance().DicRunePage.clear();
}

// While heroes are picked in turns, panels open and close.
TEST_F(Choice, ARefereeKeepsWatchingTheSamePlayer) {
    RoomInfo& room = Enter(RoomType::T5V5_RANK_BP_CUSTOM);
    const Ref<Summoner> bob = SummonerMgr::Instance().GetSummoner("2"),
                        cid = SummonerCreator::CreateSummoner("3");
    SummonerMgr::Instance().Player()->Camp = Camp::Referee;
    room.SeatsInfo[5].SetSummonerUid("3");
    // Nobody has been picked to watch yet. Ann in seat 0 is the referee, so the first player to
    // show is Bob in seat 1.
    EXPECT_EQ(LobbyBPHelper::ShownPlayer(), bob);
    RefereeManager::Instance().currRefereeSummoner = cid;
    EXPECT_EQ(LobbyBPHelper::ShownPlayer(), cid);
    // The watched player leaves the room, and the view must fall back to someone who is still
    // seated.
    room.SeatsInfo[5].SetSummonerUid("");
    EXPECT_EQ(LobbyBPHelper::ShownPlayer(), bob);
    RefereeManager::Instance().Clear();
}

TEST(SkillDescriptions, FormulasBecomeNumbersOrWords) {
    LoadTexts("en");
    const BattleSkillDesHelper::Values values{{"N", 100}, {"Xg", 0.8f}};
    const std::pair<const char*, const char*> cases[] = {
        {"deals [N] damage, [N] again", "deals 100 damage, 100 again"},
        {"[N+Xg] [N*Xg] [N/3] [N%7] [N-0.5] [N/0]", "100 80 33 2 99 0"},
        {"(+[G*Xg])", "(+attack*0.8)"},
        {"[Q] [0.5*N] [abc]", "0 [0.5*N] [abc]"},
        {"造成[N]点伤害", "造成100点伤害"},
    };
    for (const auto& [text, shown] : cases)
        EXPECT_EQ(BattleSkillDesHelper::ExplainSkillFormulaExpression(text, values), shown);
}
}   // namespace
