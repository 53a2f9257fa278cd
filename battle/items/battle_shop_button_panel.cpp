#include "battle/items/battle_shop_button_panel.h"
#include "battle/actors/items/battle_bag.h"
#include "battle/items/events.h"
#include "core/ui/effects/ui_effect_define.h"

using namespace GameUI;

namespace Id = BattleEvent;
using Effect = UIEffectDefine;

static BattleShopButtonDataMgr& Data() { return BattleShopButtonDataMgr::Instance(); }

// ---- A card

void BattleShopButtonPanel::EquipItemView::Offer(const EquipItemData& item) {
    ItemRoot->SetActive(item.data);
    if (!item.data) return;
    ItemIcon->SetSprite(item.data->iconPath);
    TextPrice->SetActive(true);
    TextPrice->SetText(std::to_string(item.buyPrice));
    TextName->SetText(item.data->Name());
    TextDes->SetText(item.data->Tips());
}
void BattleShopButtonPanel::EquipItemView::Carry(const BattleItemSlot* slot) {
    ItemRoot->SetActive(slot);
    if (!slot) return;
    const BattleItemData& item = slot->Data();
    ItemIcon->SetSprite(item.iconPath);
    TextPrice->SetActive(false);
    TextName->SetText(slot->ItemCount > 1 ? Format("{0} *{1}", item.Name(), slot->ItemCount) : item.Name());
    TextDes->SetText(item.Tips());   // short text, as the full description has too many lines
}

// ---- The panel

void BattleShopButtonPanel::OnInit(UIPanel&) {
    first.ItemRoot->onClick.Add(bind<&This::OnClickEquip_Btn1>(this));
    second.ItemRoot->onClick.Add(bind<&This::OnClickEquip_Btn2>(this));
}
void BattleShopButtonPanel::OnShow() {
    ArrangedPanel::OnShow();
    Data().petStatus.AddListener(whileShown.bind<&This::OnPetStatus>(this));
    Data().heroMoney.AddListener(whileShown.bind<&This::OnHeroMoney>(this));
    Data().theFirst.AddListener(whileShown.bind<&This::OnTheFirstItem>(this));
    Data().theSecond.AddListener(whileShown.bind<&This::OnTheSecondItem>(this));
    Listen<&This::GetItemPlayEffect>(Id::BATTLE_SHOPBUTTON_GETITEM_EFFECT);
    Listen<&This::UpItemPlayEffect>(Id::BATTLE_SHOPBUTTON_UP_PLAYEFFECT);
    Listen<&This::DownItemPlayEffect>(Id::BATTLE_SHOPBUTTON_DOWN_PLAYEFFECT);
    Listen<&This::OnShowTransportItem>(Id::BATTLE_SHOW_TRANSPORT_ITEM);
    Listen<&This::HideTransportItem>(Id::BATTLE_HIDE_TRANSPORT_ITEM);
}
void BattleShopButtonPanel::OnBattleOpenShop() { Core()->UI().Show("BattleShopPanel"); }
void BattleShopButtonPanel::OnClickEquip_Btn1() { Raise(Id::BATTLE_KEY_BUY_SHOPITEM_1); }
void BattleShopButtonPanel::OnClickEquip_Btn2() { Raise(Id::BATTLE_KEY_BUY_SHOPITEM_2); }

void BattleShopButtonPanel::OnShowTransportItem() {
    const Ref<BattleBag> bag = BattlePlayerBagManager::ActivePlayerPetBag();
    if (!bag || bag->ListSlots().empty()) return;
    first.Carry(bag->GetPropByIndex(0).get());
    second.Carry(bag->GetPropByIndex(1).get());
}
void BattleShopButtonPanel::HideTransportItem() {
    first.Offer(Data().theFirst.Value());
    second.Offer(Data().theSecond.Value());
}

// ---- Effects: a purchase arrives at once, or is delivered by the courier, which has its own panel
void BattleShopButtonPanel::GetItemPlayEffect() {
    MidPivot->Play(IsOnRight() ? Effect::EFFECT_ZHUANGBEI_BUY_MODELB : Effect::EFFECT_ZHUANGBEI_BUY);
}
void BattleShopButtonPanel::UpItemPlayEffect() {
    Raise(Id::BATTLE_SHOW_GOUMAIZHUANGBEI, int(IsOnRight() ? Effect::EFFECT_GOUMAIZHUANGBEI_1_FANKUI_MODELB
                                                           : Effect::EFFECT_GOUMAIZHUANGBEI_1_FANKUI));
}
void BattleShopButtonPanel::DownItemPlayEffect() {
    Raise(Id::BATTLE_SHOW_GOUMAIZHUANGBEI, int(IsOnRight() ? Effect::EFFECT_GOUMAIZHUANGBEI_2_FANKUI_MODELB
                                                           : Effect::EFFECT_GOUMAIZHUANGBEI_2_FANKUI));
}
void BattleShopButtonPanel::OnPetStatus(PetStatus cur) {
    if (cur == PetStatus::Arrive) GetItemPlayEffect();
}
