/*
 * Drives the bag, shop and quick-buy code with battle events and checks prices, free places,
 * offers and panels. The fixture sets up small item tables and hero 7. Tests then change the
 * hero's numbers with Value and the bag with Tell, and read the outcome through Price, Fits, First
 * and Second, or from the controls of an open panel. Panels need some frames to pass before they
 * show a change.
 */
#include "battle/actors/events.h"
#include "battle/actors/items/battle_equip.h"
#include "battle/battle_module.h"
#include "battle/battle_stage.h"
#include "battle/events/skill_args.h"
#include "battle/items/battle_equip_business.h"
#include "battle/items/battle_shop_button_business.h"
#include "battle/items/battle_shop_panel.h"
#include "battle/items/events.h"
#include "battle/items/scene_item_business.h"
#include "core/settings/setting_mgr.h"
#include "engine/template.h"
#include "lobby/prepare/items/battle_shop_pages.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;
namespace Event = LevelEventDefine;

// Blade 101 and ring 102 form sword 201, which forms king's sword 301 with another blade. 105 is a potion.
constexpr const char* items = R"({"staticData": [
    {"id": 101, "name": "Blade", "level": 1, "price": 300, "maxStack": 1, "parents": [201, 301]},
    {"id": 102, "name": "Ring", "level": 1, "price": 400, "maxStack": 1, "parents": [201]},
    {"id": 103, "name": "Boots", "level": 1, "price": 200, "maxStack": 1, "type": 4},
    {"id": 105, "name": "Potion", "level": 1, "price": 50, "maxStack": 3, "type": 6},
    {"id": 201, "name": "Sword", "level": 2, "price": 1000, "maxStack": 1, "parents": [301, 302], "children": [101, 102]},
    {"id": 302, "name": "Queen's sword", "level": 3, "price": 2100, "maxStack": 1, "children": [201, 102]},
    {"id": 301, "name": "King's sword", "level": 3, "price": 2000, "maxStack": 1, "children": [201, 101]}]})";
// Each page lists ids from the item table in three columns. The tests tap rows by these positions,
// so moving an id changes what a tap selects.
constexpr const char* pages = R"({"staticData": [
    {"type": 0, "page": {"columns": [[101, 102], [201], [301]]}},
    {"type": 4, "page": {"columns": [[103], [], []]}},
    {"type": 6, "page": {"columns": [[105], [], []]}}]})";
// Two of the six places are filled. Their order matters to the offer tests: with 2000 gold the
// king's sword comes first, although the boots are affordable too.
constexpr const char* recommended = R"({"AllHeroEquips": [
    {"heroId": 11, "recommes": [{"name": "First", "desc": "", "equips": [301, 103, 0, 0, 0, 0]}]}]})";

struct Shopping : testing::Test, BattleStage {
    // Files and class registrations come first, then the data managers, then the businesses.
    // SceneItemBusiness goes through all items of BattleItemDataMgr as soon as it starts, so that
    // manager has to be loaded by then.
    Shopping() {
        AddFile("configs/Item/BattleShop/battle_items.json", items);
        AddFile("configs/Map/Item/BattleScene5V5.json", pages);
        AddFile("configs/EquipRecommend/herorecomequip_normal5v5.json", recommended);
        RegisterBattleItems();
        RegisterComponents<UIShopLineDrawer>();
        Data<BattleItemDataMgr>().Data<BattleMapItemDataMgr>().Data<HeroRecomEquipDataMgr>();
        Data<BattlePlayerBagManager>().Data<BattleEquipManager>().Data<BattleShopButtonDataMgr>();
        SettingMgr::Instance().CurrentSetting().RecommendMode.SetValue(RecommendMode::TWO);
        Business<SceneItemBusiness>().Business<BattleEquipBusiness>().Business<BattleShopButtonBusiness>();
        Hero(7);
        // Needs the hero from the line before, because Value writes to actor 7. Tests of remote
        // purchases set this back to 0.
        Value(HERO_IN_SHOP_RANGE, 1);
    }

    void Value(int number, int value) { stage[7].DynamicData.ModifyCurrentValue(number, value); }

    // `id` is the item's own id in the bag and `type` its id in the item table, so a second blade
    // is Tell(ITEMACT_ADD, 2, 101). The item list of the message stays empty, so actions that read
    // only the list change nothing.
    void Tell(ItemAction action, int id, int type = 0, int count = 1) {
        ActorItemArgs args{.Action = action, .ActorItemTypeInfo = {id, type}, .IdUser = 7, .Amount = count};
        GameEventManager::Instance().RaiseEvent(Event::ELE_ACTOR_ITEM, 7, args);
    }

    BattleEquip& equip() { return *BattleEquipManager::ActivePlayerEquip(); }
    // Dereferences the result of Get, so only ids from the table above may be passed.
    static const BattleItemData& Item(int id) { return *BattleItemDataMgr::Instance().Get(id); }
    int Price(int id) { return equip().GetEquipBuyPrice(Item(id)).buyPrice; }

    // Works out the price anew for each call, so that parts which have just entered or left the
    // bag are taken into account.
    EquipBuyCode Fits(int id) {
        return equip().IsEquipCanAddedToGrid(Item(id), equip().GetEquipBuyPrice(Item(id)));
    }

    // The item that a quick-buy button offers.
    static int Offer(const TSimpleNotifier<EquipItemData>& offer) {
        // Gives 0 for an empty offer, so that tests can compare plain ids.
        return offer.Value().data ? offer.Value().data->id : 0;
    }

    int First() { return Offer(BattleShopButtonDataMgr::Instance().theFirst); }
    int Second() { return Offer(BattleShopButtonDataMgr::Instance().theSecond); }

    BattleStage& stage = *this;
};

TEST_F(Shopping, OwnedPartsLowerThePriceAndFreeTheirSlots) {
    EXPECT_EQ(Price(301), 2000);
    Tell(ITEMACT_ADD, 1, 101);
    EXPECT_EQ(Price(301), 1700);   // the blade counts as a part of the sword
    Tell(ITEMACT_ADD, 2, 101);
    // Both blades count, one inside the sword and one as a direct part: 2000 - 300 - 300.
    EXPECT_EQ(Price(301), 1400);
    // The sword needs a single blade, so the second one doesn't lower its price: 1000 - 300.
    EXPECT_EQ(Price(201), 700);
    // Four pairs of boots and two blades take all six places.
    for (int id = 3; id <= 6; ++id) Tell(ITEMACT_ADD, id, 103);
    EXPECT_EQ(equip().OwnedEquipAmount(), 6);
    EXPECT_EQ(Fits(103), EquipBuyCode::ROOM_NOT_ENOUGH);
    EXPECT_EQ(Fits(201), EquipBuyCode::SUCCESS);   // uses up a blade
    equip().AddPreBuyItem(301);
    // The planned king's sword counts as owned and uses up both blades: 6 - 2 + 1.
    EXPECT_EQ(equip().OwnedEquipAmount(), 5);
    Tell(ITEMACT_DEL, 1);
    // One blade is left: 2000 - 300.
    EXPECT_EQ(Price(301), 1700);
}

TEST_F(Shopping, StacksTakeOnePlace) {
    Tell(ITEMACT_ADD, 1, 105, 2);
    EXPECT_EQ(equip().OwnedEquipAmount(), 1);
    // Two of at most three potions are in the stack, so one more fits without a new place.
    EXPECT_EQ(Fits(105), EquipBuyCode::SUCCESS);
    // The count is the new total and isn't added to the old one. The type can be left out, because
    // an update finds the item by its id.
    Tell(ITEMACT_UPDATE, 1, 0, 3);
    EXPECT_EQ(Fits(105), EquipBuyCode::STACK_FULL);
    // Unequipping goes by the list alone, so the id given here is ignored and the three potions
    // stay.
    Tell(ITEMACT_UNEQUIP, 1);   // without an item list
    EXPECT_EQ(BattlePlayerBagManager::ActivePlayerBag()->GetPropCount(105), 3);
    Tell(ITEMACT_CLEAR, 0);
    EXPECT_EQ(equip().OwnedEquipAmount(), 0);
}

TEST_F(Shopping, TheNextAffordableItemIsOffered) {
    Value(HERO_CURR_BATTLE_MONEY, 250);
    EXPECT_EQ(First(), 103);   // no part of the king's sword is that cheap
    Value(HERO_CURR_BATTLE_MONEY, 450);
    EXPECT_EQ(First(), 101);
    // The second offer comes from the next planned item, not from another part of the king's
    // sword.
    EXPECT_EQ(Second(), 103);
    Tell(ITEMACT_ADD, 1, 101);
    // With the blade owned, the sword still costs 700, so at 450 its missing ring for 400 is
    // offered.
    EXPECT_EQ(First(), 102);
    Value(HERO_CURR_BATTLE_MONEY, 1000);
    // The whole sword is now affordable at 700 and goes before its ring.
    EXPECT_EQ(First(), 201);
    Value(HERO_CURR_BATTLE_MONEY, 2000);
    // The king's sword costs 2000 - 300 with the blade in the bag.
    EXPECT_EQ(First(), 301);
    Tell(ITEMACT_DEL, 1);
    Tell(ITEMACT_ADD, 2, 301);
    EXPECT_EQ(First(), 103);
    // With the king's sword owned, the boots are the only planned item left, so there is nothing
    // for the second button.
    EXPECT_EQ(Second(), 0);
    equip().AdvanceOrder = 201;   // the player's own choice
    // The field is set directly here, so the event has to be raised by hand for the offers to
    // change.
    Raise(BattleEvent::BATTLE_SHOP_ADVANCEORDER_CHANGED);
    EXPECT_EQ(First(), 201);
    Tell(ITEMACT_ADD, 3, 201);
    // Receiving the chosen item ends the choice, and the offers follow the recommended list again.
    EXPECT_EQ(equip().AdvanceOrder, 0);
    EXPECT_EQ(First(), 103);
    stage[7].State.Set(STATE_CAN_NOT_BUY_ITEM, true, 0);
    EXPECT_EQ(First(), 0);
}

// The next offer appears on the same button, where a double click would buy it unseen.
TEST_F(Shopping, ADoubleClickBuysOneThing) {
    Add(9, StagePet, {}, TeamA, 7);
    // A purchase request needs a shop actor to address; without one it is refused before it is
    // sent. The pet serves as that actor here.
    battle.AllyShop = &stage[9];
    int money = 450;
    // Tells whether a key press after `ms` was accepted: there was an offer before the press and
    // it is gone afterwards. Raising the gold by one each time makes the value change, which
    // brings the offer back.
    const auto buys = [&](int ms) {
        Value(HERO_CURR_BATTLE_MONEY, ++money);   // the server's answer brings the offers back
        const int offered = First();
        time.Pass(ms);
        Frames();
        Raise(BattleEvent::BATTLE_KEY_BUY_SHOPITEM_1);
        return offered && !First();
    };
    EXPECT_TRUE(buys(1000));
    EXPECT_FALSE(buys(400));
    // A refused press doesn't restart the wait. About 400 + 300 ms have passed since the last
    // accepted one, which is enough, while 400 alone was not.
    EXPECT_TRUE(buys(300));
}

// The hero has all parts for the king's sword, but not for the queen's, although both need a sword.
TEST_F(Shopping, APartCountsForOnlyOnePlannedItem) {
    equip().HeroRecomEquip.GetCustomPage(equip().SelectedIndex)->Equips = {301, 302};
    Tell(ITEMACT_ADD, 1, 201);
    Tell(ITEMACT_ADD, 2, 101);
    // The owned sword is used up by the king's sword, so the queen's sword needs a new one and a
    // blade for 300 helps. If the sword counted twice, only the ring for 400 would be missing and
    // nothing would be offered.
    Value(HERO_CURR_BATTLE_MONEY, 350);
    EXPECT_EQ(First(), 101);
    Value(HERO_CURR_BATTLE_MONEY, 450);
    EXPECT_EQ(First(), 102);
}

TEST_F(Shopping, ThePetDeliversRemotePurchases) {
    SettingMgr::Instance().CurrentSetting().ShoppingOptions.SetValue(ShoppingOptions::RightShopping);
    Value(HERO_CURR_BATTLE_MONEY, 500);
    // Away from the shop, purchases depend on the pet, which doesn't exist until later in this
    // test.
    Value(HERO_IN_SHOP_RANGE, 0);
    const auto shown = [&](const char* panel, const char* control) {
        return panels.FindUI(panel)->View()->Owner().Find(control)->Get<UIComponent>()->Visiable();
    };
    PanelStage::Open("BattleShopButtonPanel");
    PanelStage::Open("BattlePetPanel");
    EXPECT_TRUE(shown("BattlePetPanel", "ShopIcon"));
    Add(9, StagePet, {}, TeamA, 7).Frames(2);
    EXPECT_TRUE(shown("BattlePetPanel", "pet") && !shown("BattlePetPanel", "ShopIcon"));
    EXPECT_TRUE(shown("BattleShopButtonPanel", "firstItemRoot"));
    // Saves a picture only if the environment variable SHOW names a folder. The test's result
    // doesn't depend on it.
    if (const char* const folder = std::getenv("SHOW")) Draw(std::string(folder) + "/right.png");
    stage[9].DynamicData.ModifyCurrentValue(PET_CURR_STATE, int(PetStatus::Transport));
    Value(HERO_SHOP_BACKOUT_STATE, 1);
    Frames(2);
    EXPECT_TRUE(shown("BattlePetPanel", "UndoBtn"));
    EXPECT_FALSE(shown("BattleShopButtonPanel", "firstItemRoot"));   // until the pet has returned
    // Addressed to the pet, actor 9. The list entry holds the item's id, its type and the amount,
    // here two potions.
    ActorItemArgs cargo{.Action = ITEMACT_ADD, .IdUser = 9, .IdItemTypeList = {{1, 105, 2}}};
    GameEventManager::Instance().RaiseEvent(Event::ELE_PET_ITEM, 9, cargo);
    // What the pet carries already counts among the hero's items, as one stack.
    EXPECT_EQ(equip().OwnedEquipAmount(), 1);
    Raise(BattleEvent::BATTLE_SHOW_TRANSPORT_ITEM);
    Frames(2);
    EXPECT_EQ(panels.FindUI("BattleShopButtonPanel")
                  ->View()
                  ->Owner()
                  .Find("firstItemTextName")
                  ->Get<UIText>()
                  ->text(),
              "Potion *2");
    if (const char* const folder = std::getenv("SHOW")) Draw(std::string(folder) + "/right_cargo.png");
    Raise(BattleEvent::BATTLE_HIDE_TRANSPORT_ITEM);
    // Hiding the cargo doesn't bring the offer back, since the pet is still on its way.
    EXPECT_FALSE(shown("BattleShopButtonPanel", "firstItemRoot"));
}

TEST_F(Shopping, TheShopShowsWhatCanBeBoughtAndSold) {
    Value(HERO_CURR_BATTLE_MONEY, 500);
    Tell(ITEMACT_ADD, 1, 105);
    auto& panel = PanelStage::Open<BattleShopPanel>("BattleShopPanel");
    SceneObject& shown = panel.Proxy()->Owner();
    const auto text = [&](const char* name) { return shown.Find(name)->Get<UIText>()->text(); };
    const auto visible = [&](const char* name) { return shown.Find(name)->Get<UIComponent>()->Visiable(); };
    // Taps the middle of a row, halfway between two opposite corners, and lets frames pass so that
    // the panel can react.
    const auto tap = [&](const char* list, int row) {
        UIListItem* const item = shown.Find(list)->Get<UIList>()->GetListItemAtIndex(row);
        const auto corners = item->rectTransform().WorldCorners();
        finger.Tap(UIRoot::Instance().Camera()->WorldToScreen((corners[0] + corners[2]) / 2).XY());
        PanelStage::Frames(5);
    };
    shown.Find("LeftRadioGroup")->Get<UIRadioGroup>()->SelectRadio("Attack");
    PanelStage::Frames(5);
    EXPECT_FALSE(visible("comDescView"));
    tap("lstColumn0", 0);
    EXPECT_EQ(text("txtDesName"), "Blade");
    EXPECT_EQ(text("txtDesPrice"), "300");
    EXPECT_TRUE(visible("ConfirmBtn"));
    // The first row of the third column is the king's sword, which costs 2000 while the hero has
    // 500.
    tap("lstColumn2", 0);
    EXPECT_FALSE(visible("ConfirmBtn"));
    EXPECT_EQ(text("txtBuyTip"), LocalText("Battle.Shop.NoMoney"));
    EXPECT_EQ(shown.Find("lineDrawer")->Get<UIShopLineDrawer>()->TransNodes()[0].size(), 2);
    if (const char* const folder = std::getenv("SHOW")) Draw(std::string(folder) + "/shop.png");
    Value(HERO_IN_SHOP_RANGE, 0);
    PanelStage::Frames(5);
    EXPECT_EQ(text("txtBuyTip"), LocalText("Battle.Shop.SoFar"));
    Add(9, StagePet, {}, TeamA, 7);
    // Five pairs of boots and the potion fill the six places.
    for (int id = 2; id <= 6; ++id) Tell(ITEMACT_ADD, id, 103);
    shown.Find("LeftRadioGroup")->Get<UIRadioGroup>()->SelectRadio("Recommend");
    PanelStage::Frames(5);
    tap("lstColumn3", 0);
    EXPECT_EQ(text("txtBuyTip"), LocalText("Battle.Shop.BagFull")) << "what the pet brings needs a place";
    Value(HERO_IN_SHOP_RANGE, 1);
    PanelStage::Frames(5);
    // The bag is as full as before; being at the shop is enough to allow this purchase.
    EXPECT_TRUE(visible("ConfirmBtn"));
    tap("BagList", 0);   // shows its details next to the recommended items
    // Half of the potion's price of 50, since an item from the bag is shown with what its sale
    // brings.
    EXPECT_EQ(text("txtDesPrice"), "25");
    EXPECT_TRUE(visible("ConfirmBtn") && visible("comRecommView"));
    if (const char* const folder = std::getenv("SHOW")) Draw(std::string(folder) + "/shop_bag.png");
    Tap("btnRename");
    EXPECT_TRUE(panels.IsShow("BattleChangeRecomEquipPanel"));
    Raise(BattleEvent::BATTLE_PLAYER_DAMAGED);
    EXPECT_FALSE(panels.IsShow("BattleShopPanel"));
    // Damage closes the rename panel along with the shop from which it was opened.
    EXPECT_FALSE(panels.IsShow("BattleChangeRecomEquipPanel"));
}
}   // namespace
