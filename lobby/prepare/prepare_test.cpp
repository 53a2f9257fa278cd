/*
 * Plays through the screens of battle preparation with taps and drags, and checks what remains
 * afterwards: a stored preference, a manager's data or a raised event. The conversion of the hero
 * order is tested by itself, since it needs no lobby. The other tests share a fixture whose
 * helpers open a page, wait for the server and reach into list rows. They start with AwaitLobby,
 * and wait with Until wherever a result arrives later than the tap that causes it.
 */
#include "base/test_listener.h"
#include "core/ui/forms/ui_radio.h"
#include "lobby/heroes/hero_sorting.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/prepare/events.h"
#include "lobby/prepare/items/battle_shop_pages.h"
#include "lobby/prepare/items/hero_recom_equip.h"
#include "lobby/prepare/items/recom_equip_helper.h"
#include "lobby/prepare/panel_values.h"
#include "lobby/prepare/pre_war_hero_sort_business.h"
#include "lobby/road_test.h"
#include "lobby/role/settings.h"
#include "lobby/share/friend_invite_panels.h"
#include "protocol/messages/settings.h"

namespace {
using namespace GameUI;

// Both conversions are static, so they can be tested without an instance or a running client.
TEST(HeroOrder, IsStoredAsAListOfNumbers) {
    using Business = GameUtil::PreWarHeroSortBusiness;
    EXPECT_EQ(Business::StringToList("-1003,0,-1012"), (std::vector{-1003, 0, -1012}));
    // The empty part and the "x" disappear instead of becoming 0, which is a value of its own in
    // these lists: four parts give two numbers.
    EXPECT_EQ(Business::StringToList("1,,x,-3"), (std::vector{1, -3}));
    EXPECT_EQ(Business::ListToString({-1003, 0, -1012}), "-1003,0,-1012");
}

// A player prepares for battles, and finds the settings again.
struct PrepareRoadThreadsTest : RoadTest {
    static constexpr const char* frame = "LobbyPrepareWarPanel";
    static constexpr const char* phrases = "LobbyPreWarTalkPanel";
    static constexpr const char* order = "LobbyPreWarHeroSortPanel";
    static constexpr const char* equipment = "LobbyPreWarRecomEquipPanel";

    // Brings up the frame if it isn't there yet, then the page behind the tab. The page's control
    // can appear before the lobby has answered, so the helper also waits until no request is
    // pending; otherwise an answer could arrive in the middle of a test's edits.
    void OpenPage(const char* tab, const char* panel, const char* control) {
        if (!Shown(frame)) UIHelper::ShowPanel(frame);
        Press(frame, tab);
        Await(panel, control);
        Until([] { return !AwaitsServer(); });
        Wait(10);
    }

    // The result is dereferenced at once, so the list must already have a row at this index.
    UIListItem& Row(const char* panel, const char* list, int index) {
        return *In(panel, list)->Get<UIList>()->GetListItemAtIndex(index);
    }

    // Searches for the button below the row instead of in the whole panel, because the rows of a
    // list have buttons of the same name.
    void PressIn(UIListItem& row, const char* button) {
        finger.Tap(MiddleOf(*row.Owner().Find(button)->Get<UIComponent>()));
        Wait(4);
    }
};

TEST_F(PrepareRoadThreadsTest, BattlePhrasesCanBeEdited) {
    AwaitLobby();
    const std::string key = SummonerMgr::Instance().PlayerUid + "_talk_data";
    OpenPage("Phrases", phrases, "EditBtn");
    // The eight numbers are the phrases in the order of their slots. The edits below are compared
    // with this state, so it has to be stored before the first one.
    ASSERT_TRUE(Until([&] { return PrefsDataManager::ReadString(key) == "1|2|4|5|6|9|10|12"; }));
    Press(phrases, "EditBtn");
    // Slot 1 holds phrase 2. Removing it leaves the slot in place, so phrase 8 can be added there
    // and the others don't move: 1|2|4 becomes 1|8|4.
    PressIn(Row(phrases, "lstRight", 1), "BtnRemove");
    PressRow(phrases, "lstLeft", 1);   // 8, behind 7
    Picture("phrases");
    PressIn(Row(phrases, "lstRight", 1), "BtnAdd");
    Press(phrases, "ConfirmBtn");
    EXPECT_TRUE(Until([&] { return PrefsDataManager::ReadString(key) == "1|8|4|5|6|9|10|12"; }))
        << PrefsDataManager::ReadString(key);
    // Cancelling has to bring back the phrase that was just removed, so the first row has a text
    // again.
    Press(phrases, "EditBtn");
    PressIn(Row(phrases, "lstRight", 0), "BtnRemove");
    Press(phrases, "CancelBtn");
    EXPECT_NE(Row(phrases, "lstRight", 0).Owner().Find("TxtContent")->Get<UIText>()->text(), "");

    // The player is asked about unsaved changes; the answer counts although the page is closed.
    Press(phrases, "EditBtn");
    // This time the page is left without confirming. The emptied first slot is stored as 0, so
    // 1|8|4 becomes 0|8|4 once the window is answered with OK.
    PressIn(Row(phrases, "lstRight", 0), "BtnRemove");
    Press(frame, "Talents");
    Await("WindowConfirmPanel");
    Wait(40);
    // One press and one release make a complete keystroke. The window must still be open
    // afterwards, or the next line would find no button.
    for (const bool down : {true, false}) engine.Input().PostKey({"escape"}, down);   // isn't an answer
    Press("WindowConfirmPanel", "OkButton");
    EXPECT_TRUE(Until([&] { return PrefsDataManager::ReadString(key) == "0|8|4|5|6|9|10|12"; }))
        << PrefsDataManager::ReadString(key);

    // She is already changing the phrases when the lobby sends those that it stores.
    server.Set({.delayMs = 1500});
    // The tab is pressed directly, because OpenPage would wait for the delayed answer and the edit
    // would come too late to meet it.
    Press(frame, "Phrases");
    Press(phrases, "EditBtn");
    PressIn(Row(phrases, "lstRight", 2), "BtnRemove");
    // Shows that the removal happened while the answer was still on its way. Without this check
    // the test could pass on a fast answer and prove nothing.
    EXPECT_TRUE(AwaitsServer());
    ASSERT_TRUE(Until([] { return !AwaitsServer(); }));
    server.Set({});
    // The late answer must not replace the edit: slot 2 held phrase 4 and is stored as 0, while
    // slots 0 and 1 keep 0 and 8 from the steps before.
    Press(phrases, "ConfirmBtn");
    EXPECT_TRUE(Until([&] { return PrefsDataManager::ReadString(key) == "0|8|0|5|6|9|10|12"; }))
        << PrefsDataManager::ReadString(key);
}

// Nobody presses the confirm button here. The search for a match runs while the phrases are being
// edited, and the window that announces the match has to be enough to store them.
TEST_F(PrepareRoadThreadsTest, AMatchThatIsFoundSavesThePhrases) {
    AwaitLobby();
    Press("LobbyMainNewPanel", "5V5Button");
    Press("LobbyArenaMatchRoomPanel", "StartButton");
    // The cancel button shows that the search has begun, so the editing below really happens
    // during it.
    Await("LobbyArenaMatchRoomPanel", "CancelMatchBtn");
    OpenPage("Phrases", phrases, "EditBtn");
    Press(phrases, "EditBtn");
    PressIn(Row(phrases, "lstRight", 0), "BtnRemove");
    Await("LobbyMatchSurePanel");
    const std::string key = SummonerMgr::Instance().PlayerUid + "_talk_data";
    // Only the first slot differs from the initial list: phrase 1 was removed and is stored as 0.
    EXPECT_TRUE(Until([&] { return PrefsDataManager::ReadString(key) == "0|2|4|5|6|9|10|12"; }))
        << PrefsDataManager::ReadString(key);
}

// Adds two places to the front of the order, drags a hero onto the second, and then makes the
// device forget the result to see whether the lobby returns it.
TEST_F(PrepareRoadThreadsTest, HeroesCanBeReordered) {
    AwaitLobby();
    HeroSortViewDataMgr& sorting = HeroSortViewDataMgr::Instance();
    OpenPage("Sort", order, "AddPreHeroBtn");
    ASSERT_TRUE(Until([&] { return In(order, "SortHeroList")->Get<UIList>()->Count() > 10; }));
    Press(order, "AddPreHeroBtn");
    Press(order, "AddPreHeroBtn");
    // Both points are measured before the finger goes down, so the path doesn't depend on how rows
    // move during the drag.
    const Vector2 hero = MiddleOf(Row(order, "SortHeroList", 4)),
                  place = MiddleOf(Row(order, "SortHeroList", 1));
    finger.Press(hero);
    Wait(20);   // until the hero can be dragged
    // Stops halfway so that the picture shows the hero while it is being dragged.
    finger.Move((hero + place) / 2, 5);
    Wait(2);
    Picture("order drag");
    finger.Move(place, 5);
    Wait(2);
    finger.Lift();
    Picture("order");
    // This is a copy, which keeps the expected order when the manager's list is emptied further
    // down.
    const std::vector<int> cells = sorting.ServerHeroIdList;
    ASSERT_EQ(cells.size(), 2u);
    // A hero is stored as its negated id, so -1003 would be hero 1003. The next check negates the
    // number again and compares it with the hero that is displayed in second place.
    EXPECT_LT(cells[1], 0);
    EXPECT_EQ(sorting.GetHeroPreDataList(sorting.ServerSortType)[1].heroId, -cells[1]);
    Press(frame, "Phrases");   // saves the order: the lobby still knows it when the device doesn't
    Until([] { return !AwaitsServer(); });
    Wait(20);
    // Clears the list in memory and sets the stored version back to 0. The waiting above comes
    // first, so that the save is answered before the device's state is wiped.
    sorting.ServerHeroIdList = {};
    sorting.IsNew = true;
    PrefsDataManager::WriteData(SummonerMgr::Instance().PlayerUid + "_sortCell_version", 0);
    GameMsg::UserQuerySettingInfoRequest request;
    // Asks for this one setting alone; the answer has to restore both places exactly.
    request.Setting.emplace_back().Type = UserSaveSettingDefine::HeroPreCell;
    NetManager::Instance().SendToServerLobbyProtocol(GameMsg::ELobbyMsgProto::UserQuerySettingInfo, request);
    EXPECT_TRUE(Until([&] { return sorting.ServerHeroIdList == cells; }));
}

// Changes a page of equipment in four ways: by hand, by a reset, from the recommendations and from
// a friend's message. After each, the page is compared with its first state.
TEST_F(PrepareRoadThreadsTest, EquipmentPagesCanBeEditedAndReset) {
    AwaitLobby();
    // The casts give both managers their common base type, without which the list in the loop
    // would have no single type.
    for (CountedData* const data : {static_cast<CountedData*>(&BattleMapItemDataMgr::Instance()),
                                    static_cast<CountedData*>(&HeroRecomEquipDataMgr::Instance())})
        data->Load();
    // Has to be set before the jump, since the page is opened without being told a hero.
    HeroRecomEquipHeroMgr::Instance().WillSelectHero = 1001;
    UIHelper::UISkip(1430);   // from a hero's page
    Await(equipment, "btnRename");
    Wait(10);
    // Returns a copy of the items on the page in use. The value kept in "before" therefore stays
    // the same while the page changes.
    const auto page = [] {
        const auto& data = HeroRecomEquipDataMgr::Instance().GetHeroRecomEquipData(
            EHeroRecomEquipBattleType::Normal5V5, 1001);
        return data.Customs[data.SelectedIdx].Equips;
    };
    const auto before = page();
    // An item has to be selected in the shop first; replacing without one only gives a hint.
    PressRow(equipment, "lstColumn0", 1);
    Picture("equipment");
    PressIn(Row(equipment, "lstHeroEquips", 2), "ReplaceBtn");
    EXPECT_TRUE(Until([&] { return page() != before; }));
    Press(equipment, "btnResetRecom");
    Press("WindowConfirmPanel", "OkButton");
    // The page was untouched when "before" was taken, so a reset has to lead back to exactly these
    // items.
    EXPECT_TRUE(Until([&] { return page() == before; }));
    Press(equipment, "btnChangeHero");
    Picture("equipment hero");
    Press("LobbyPreWarRecomEquipSelectHeroPanel", "btnClose");
    Press(equipment, "btnMoreRecom");
    Wait(20);
    Picture("equipment more");
    PressIn(Row("LobbyPreWarRecomEquipMoreRecomPanel", "uiList", 1), "btnUse");
    EXPECT_TRUE(Until([&] { return page() != before; }));

    // Equipment shared by a friend goes onto the page in use, without items that don't exist (any more).
    const auto& data =
        HeroRecomEquipDataMgr::Instance().GetHeroRecomEquipData(EHeroRecomEquipBattleType::Normal5V5, 1001);
    RecomEquipHelper::ChangeSelectedIndex(1001, {1, 0});
    // The shared items go onto the page in use, so the switch to page 1 must have taken effect
    // before the message is used.
    ASSERT_TRUE(Until([&] { return data.SelectedIdx == 1; }));
    ChatData message;
    // The first two items are swapped, with an unknown id between them. The swap makes the result
    // differ from the initial order.
    message.content = Format("<Custom><HeroId>1001</HeroId><EquipIds>{0},99999,{1}</EquipIds>"
                             "<BattleType>1</BattleType></Custom>",
                             before[1], before[0]);
    UIHelper::ShowPanel("LobbyShowShareHeroEquipPanel", {sharedMessage = message});
    Press("LobbyShowShareHeroEquipPanel", "btnUse");
    // The unknown id leaves no gap: the two real items move together and zeros fill the page up to
    // six places.
    EXPECT_TRUE(
        Until([&] { return std::ranges::equal(page(), std::array{before[1], before[0], 0, 0, 0, 0}); }));
}

// Opens the chooser with a hero already selected, then picks another from the list. The choice is
// reported through an event, so the test listens before it opens the panel.
TEST_F(PrepareRoadThreadsTest, ChoosingAHeroRaisesAnEvent) {
    const char* const chooser = "LobbyPreWarRecomEquipSelectHeroPanel_RankList";
    AwaitLobby();
    int hero = 0;
    const TestListener onChosen = [&](int id) { hero = id; };
    UIEventManager::Instance().AddEventListener(LobbyEvent::Lobby_HeroRecom_SelectHero, onChosen);
    UIHelper::ShowPanel(chooser, {selectedHeroId = 1003});   // a tank
    Await(chooser, "lstHero");
    Wait(20);
    Picture("any hero");
    // The filter has to start at the class of the hero that was passed in.
    EXPECT_EQ(In(chooser, "RadioGroup")->Get<UIRadioGroup>()->SelectedRadio()->Key, "Tank");
    EXPECT_FALSE(Visible(chooser, "All"));
    Press(chooser, "Owner");
    PressRow(chooser, "lstHero", 0);
    // The variable starts at 0, so any other value proves that the listener was called with an id.
    EXPECT_NE(hero, 0);
    EXPECT_FALSE(Shown(chooser));
}
}   // namespace
