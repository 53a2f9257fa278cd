/*
 * Keeps up to two recommended items on offer and buys them when their keys are pressed. Changes to
 * money, shop range, pet status or recommendations lead to CheckRecommendItem, which publishes the
 * offers through BattleShopButtonDataMgr or empties them when the hero can't buy. A purchase sends
 * the request, notes the item in the equipment and withdraws both offers until the next check.
 */
#include "battle/items/battle_shop_button_business.h"
#include "base/fatal_define.h"
#include "base/game_time.h"
#include "battle/actors/items/battle_equip.h"
#include "battle/items/battle_equip_business.h"
#include "battle/items/events.h"
#include "battle/items/shop_requests.h"
#include "battle/world/battle_data_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/setting_mgr.h"

static BattleDataManager& Battle() { return BattleDataManager::Instance(); }

void BattleShopButtonDataMgr::OnLoad() {
    petStatus.Clear();
    heroMoney.Clear();
    theFirst.Clear();
    theSecond.Clear();
}

// Empties the offers but leaves the pet's status and the hero's money as they are.
void BattleShopButtonDataMgr::ClearRecommendItem() {
    theFirst.SetValue({});
    theSecond.SetValue({});
}

void BattleShopButtonBusiness::OnStart() {
    Battle().ActivePlayerPet.AddListener(whileRunning.listener(this));
    Battle().ActivePlayer.AddListener(whileRunning.listener(this));
    SettingMgr::Instance().CurrentSetting().RecommendMode.AddListener(
        whileRunning.bind<&This::OnChange>(this));
    Listen<&This::OnAdvanceOrderChange>(BattleEvent::BATTLE_SHOP_ADVANCEORDER_CHANGED);
    Listen<&This::OnChange>(BattleEvent::Battle_Server_RecommendEquipPageChange);
    Listen<&This::OnChange>(BattleEvent::Battle_Update_RecommendEquip);
    Listen<&This::OnBuyShopItem1KeyDown>(BattleEvent::BATTLE_KEY_BUY_SHOPITEM_1);
    Listen<&This::OnBuyShopItem2KeyDown>(BattleEvent::BATTLE_KEY_BUY_SHOPITEM_2);
}

void BattleShopButtonBusiness::OnEnd() {
    heroListening_.Clear();
    petListening_.Clear();
}

// ---- Hero and pet

void BattleShopButtonBusiness::OnActivePlayerChange(ActorRef hero, ActorRef) {
    // Drops the former hero's listeners first, so its money and state no longer affect the offers.
    heroListening_.Clear();
    if (!hero) return;
    for (const int value : {HERO_SHOP_BACKOUT_STATE, HERO_CURR_BATTLE_MONEY, HERO_IN_SHOP_RANGE})
        hero->DynamicData.AddDataChangeListener(value, heroListening_.listener(this));
    hero->Alive.AddListener(heroListening_.listener(this));
    hero->State.AddListener(STATE_CAN_NOT_BUY_ITEM, heroListening_.listener(this));
}

void BattleShopButtonBusiness::OnActivePetChange(ActorRef pet, ActorRef) {
    petListening_.Clear();
    if (pet) pet->DynamicData.AddDataChangeListener(PET_CURR_STATE, petListening_.listener(this));
}

void BattleShopButtonBusiness::OnDataChange(int index, int value, int) {
    // The pet's state shares this callback with the hero's values and has its own path.
    if (index == PET_CURR_STATE) return OnPetStatusChange(PetStatus(value));
    // Money and range have to be stored before the check, which works out the offers from them.
    if (index == HERO_CURR_BATTLE_MONEY) BattleShopButtonDataMgr::Instance().heroMoney.SetValue(value);
    if (index == HERO_IN_SHOP_RANGE) isInRange_ = value == 1;
    CheckRecommendItem(false);
}

void BattleShopButtonBusiness::OnPetStatusChange(PetStatus status) {
    // A cancelled delivery means that the items noted in advance won't arrive. They are cleared
    // first, and the forced check then recalculates the recommendations without them.
    const bool cancelled = status == PetStatus::Cancel;
    if (const Ref<BattleEquip> equip = BattleEquipManager::ActivePlayerEquip(); equip && cancelled)
        equip->ClearPreBuyItem();
    BattleShopButtonDataMgr::Instance().petStatus.SetValue(status);
    CheckRecommendItem(cancelled);
}

void BattleShopButtonBusiness::OnAdvanceOrderChange() {
    // Forced, because a changed order affects the recommendations even while the hero can't buy.
    CheckRecommendItem(true);
    if (const Ref<BattleEquip> equip = BattleEquipManager::ActivePlayerEquip())
        BattleEquipBusiness::StoreOnServer(BattleEquipBusiness::AdvanceOrder, equip->AdvanceOrder);
}

// ---- Offers

bool BattleShopButtonBusiness::CanBuy() const {
    const ActorRef& hero = Battle().ActivePlayer.Value();
    // Within the shop's range the pet isn't needed, so a transport under way blocks purchases only
    // outside it.
    return hero && !hero->State.Is(STATE_CAN_NOT_BUY_ITEM) &&
           (InShopRange() || !BattleShopButtonDataMgr::Instance().PetTransport());
}

void BattleShopButtonBusiness::CheckRecommendItem(bool force) {
    BattleShopButtonDataMgr& buttons = BattleShopButtonDataMgr::Instance();
    const Ref<BattleEquip> equip = BattleEquipManager::ActivePlayerEquip();
    // With force, the equipment's list is updated even if the hero can't buy; the next line still
    // withdraws the offers in that case.
    if (equip && (force || CanBuy())) equip->UpdateRecommendCanBuyItemList(buttons.heroMoney.Value(), force);
    if (!equip || !CanBuy()) return buttons.ClearRecommendItem();
    const auto offer = [](const RecommendEquip& item) { return EquipItemData{item.Data, item.Price}; };
    buttons.theFirst.SetValue(offer(equip->FirstRecommendEquip));
    buttons.theSecond.SetValue(offer(equip->SecondRecommendEquip));
}

// ---- Purchases

bool BattleShopButtonBusiness::OnBuyItem(int itemId) {
    const ActorRef &hero = Battle().ActivePlayer.Value(), &shop = Battle().AllyShop;
    const Ref<BattleEquip> equip = BattleEquipManager::ActivePlayerEquip();
    // Returning false tells Buy that nothing was requested, so it neither starts the waiting
    // interval nor removes the offers.
    if (!hero || !shop || !equip) {
        GameLogging::Fatal(FatalDefine::BattleShopBusinessNullException,
                           "Can't buy items; available: hero {0}, shop {1}, equipment {2}", bool(hero),
                           bool(shop), bool(equip));
        return false;
    }
    ShopRequests::Buy(itemId);
    // Noted until the item arrives in a bag or the delivery is cancelled; both clear the list.
    equip->AddPreBuyItem(itemId);
    if (InShopRange()) Raise(BattleEvent::BATTLE_SHOPBUTTON_GETITEM_EFFECT);
    return true;
}

void BattleShopButtonBusiness::Buy(const EquipItemData& offer, EventWith<> effect) {
    // An empty offer has no data and is ignored, as is a purchase outside the shop while the pet
    // is transporting.
    if (!offer.data || (BattleShopButtonDataMgr::Instance().PetTransport() && !InShopRange())) return;
    constexpr int minIntervalMs = 600;   // prevents buying the next offer with a double click
    const std::int64_t now = Clocks::Client().Now();
    // After a purchase at 10,000 ms, a press at 10,450 is dropped and one at 10,600 goes through.
    // The interval is tested first, so a dropped press sends no request.
    if (now - lastPurchaseAt_ < minIntervalMs || !OnBuyItem(offer.data->id)) return;
    lastPurchaseAt_ = now;
    // Inside the shop's range OnBuyItem has already raised its own effect.
    if (!InShopRange()) Raise(effect);
    // The offer may refer to the value being cleared here, so it must not be read after this line.
    BattleShopButtonDataMgr::Instance().ClearRecommendItem();
}

void BattleShopButtonBusiness::OnBuyShopItem1KeyDown() {
    // Without a first offer, the first key buys the second one.
    if (const EquipItemData first = BattleShopButtonDataMgr::Instance().theFirst.Value(); first.data)
        Buy(first, BattleEvent::BATTLE_SHOPBUTTON_UP_PLAYEFFECT);
    else
        OnBuyShopItem2KeyDown();
}

// Without a first offer, the second one is shown in its place.
void BattleShopButtonBusiness::OnBuyShopItem2KeyDown() {
    Buy(BattleShopButtonDataMgr::Instance().theSecond.Value(),
        BattleShopButtonDataMgr::Instance().theFirst.Value().data
            ? BattleEvent::BATTLE_SHOPBUTTON_DOWN_PLAYEFFECT
            : BattleEvent::BATTLE_SHOPBUTTON_UP_PLAYEFFECT);
}
