/*
 * Feeds the two quick-buy cards, the gold text and the purchase effects from shared data and
 * battle events. Changes in BattleShopButtonDataMgr arrive through the listeners added in OnShow
 * and redraw the card or the gold concerned. The same two cards also serve for deliveries:
 * OnShowTransportItem overwrites them with the contents of the pet's bag, and HideTransportItem
 * puts the stored offers back. Clicks only raise events; nothing is bought here.
 */
#include "battle/items/battle_shop_button_panel.h"
#include "battle/actors/items/battle_bag.h"
#include "battle/items/events.h"
#include "core/ui/effects/ui_effect_define.h"

using namespace GameUI;

namespace Event = BattleEvent;
using Effect = UIEffectDefine;

static BattleShopButtonDataMgr& ShopButtonData() { return BattleShopButtonDataMgr::Instance(); }

// ---- A card

void BattleShopButtonPanel::EquipItemView::ShowOffer(const EquipItemData& item) {
    itemRootButton->SetActive(item.data);
    if (!item.data) return;
    itemIcon->SetSprite(item.data->iconPath);
    // ShowDelivery hides the price on the same control, so an offer has to switch it on again.
    priceText->SetActive(true);
    priceText->SetText(std::to_string(item.buyPrice));
    nameText->SetText(item.data->Name());
    descText->SetText(item.data->Tips());
}

void BattleShopButtonPanel::EquipItemView::ShowDelivery(const BattleItemSlot* slot) {
    itemRootButton->SetActive(slot);
    if (!slot) return;
    const BattleItemData& item = slot->Data();
    itemIcon->SetSprite(item.iconPath);
    priceText->SetActive(false);
    // Only stacks show their count: three of an item read as its name followed by *3, a single one
    // as the name alone.
    nameText->SetText(slot->ItemCount > 1 ? Format("{0} *{1}", item.Name(), slot->ItemCount) : item.Name());
    descText->SetText(item.Tips());   // short text, as the full description has too many lines
}

// ---- The panel

void BattleShopButtonPanel::OnInit(UIPanel&) {
    // Added here and not in OnShow, which would add the handlers again each time the panel is
    // shown.
    first.itemRootButton->onClick.Add(bind<&This::OnClickEquip_Btn1>(this));
    second.itemRootButton->onClick.Add(bind<&This::OnClickEquip_Btn2>(this));
}

void BattleShopButtonPanel::OnShow() {
    ArrangedPanel::OnShow();
    ShopButtonData().petStatus.AddListener(whileShown.bind<&This::OnPetStatus>(this));
    ShopButtonData().heroMoney.AddListener(whileShown.bind<&This::OnHeroMoney>(this));
    ShopButtonData().theFirst.AddListener(whileShown.bind<&This::OnTheFirstItem>(this));
    ShopButtonData().theSecond.AddListener(whileShown.bind<&This::OnTheSecondItem>(this));
    Listen<&This::PlayItemEffect>(Event::BATTLE_SHOPBUTTON_GETITEM_EFFECT);
    Listen<&This::PlayUpperEffect>(Event::BATTLE_SHOPBUTTON_UP_PLAYEFFECT);
    Listen<&This::PlayLowerEffect>(Event::BATTLE_SHOPBUTTON_DOWN_PLAYEFFECT);
    Listen<&This::OnShowTransportItem>(Event::BATTLE_SHOW_TRANSPORT_ITEM);
    Listen<&This::HideTransportItem>(Event::BATTLE_HIDE_TRANSPORT_ITEM);
}

void BattleShopButtonPanel::OnBattleOpenShop() { Core()->UI().Show("BattleShopPanel"); }
void BattleShopButtonPanel::OnClickEquip_Btn1() { Raise(Event::BATTLE_KEY_BUY_SHOPITEM_1); }
void BattleShopButtonPanel::OnClickEquip_Btn2() { Raise(Event::BATTLE_KEY_BUY_SHOPITEM_2); }

void BattleShopButtonPanel::OnShowTransportItem() {
    const Ref<BattleBag> bag = BattlePlayerBagManager::ActivePlayerPetBag();
    // With nothing to deliver, the cards keep the current offers instead of going blank.
    if (!bag || bag->ListSlots().empty()) return;
    first.ShowDelivery(bag->GetPropByIndex(0).get());
    // If the pet carries a single item, this slot is null and the second card is hidden.
    second.ShowDelivery(bag->GetPropByIndex(1).get());
}

void BattleShopButtonPanel::HideTransportItem() {
    // Reads the stored offers instead of remembering what the cards showed before, so an offer
    // that changed in the meantime appears too.
    first.ShowOffer(ShopButtonData().theFirst.Value());
    second.ShowOffer(ShopButtonData().theSecond.Value());
}

// ---- Effects: a purchase arrives at once, or is delivered by the courier, which has its own panel

void BattleShopButtonPanel::PlayItemEffect() {
    midPivot->Play(IsOnRight() ? Effect::EFFECT_ZHUANGBEI_BUY_MODELB : Effect::EFFECT_ZHUANGBEI_BUY);
}

void BattleShopButtonPanel::PlayUpperEffect() {
    Raise(Event::BATTLE_SHOW_GOUMAIZHUANGBEI, int(IsOnRight() ? Effect::EFFECT_GOUMAIZHUANGBEI_1_FANKUI_MODELB
                                                              : Effect::EFFECT_GOUMAIZHUANGBEI_1_FANKUI));
}

void BattleShopButtonPanel::PlayLowerEffect() {
    Raise(Event::BATTLE_SHOW_GOUMAIZHUANGBEI, int(IsOnRight() ? Effect::EFFECT_GOUMAIZHUANGBEI_2_FANKUI_MODELB
                                                              : Effect::EFFECT_GOUMAIZHUANGBEI_2_FANKUI));
}

void BattleShopButtonPanel::OnPetStatus(PetStatus status) {
    // The arrival of a delivery plays the same effect as BATTLE_SHOPBUTTON_GETITEM_EFFECT; other
    // states play nothing.
    if (status == PetStatus::Arrive) PlayItemEffect();
}
