#include "battle/items/battle_shop_button_panel.h"
#include "battle/actors/items/battle_bag.h"
#include "battle/items/events.h"
#include "core/ui/effects/ui_effect_define.h"

using Panel = BattleShopButtonPanel;
namespace Id = BattleEvent;
using Effect = UIEffectDefine;

static BattleShopButtonDataMgr& Data() { return BattleShopButtonDataMgr::Instance(); }

// ---- A card

void Panel::EquipItemView::Offer(const EquipItemData& item) {
    ItemRoot->SetActive(item.data);
    if (!item.data) return;
    ItemIcon->SetSprite(item.data->iconPath);
    TextPrice->SetActive(true);
    TextPrice->SetText(std::to_string(item.buyPrice));
    TextName->SetText(item.data->Name());
    TextDes->SetText(item.data->Tips());
}
void Panel::EquipItemView::Carry(const BattleItemSlot* slot) {
    ItemRoot->SetActive(slot);
    if (!slot) return;
    const BattleItemData& item = slot->Data();
    ItemIcon->SetSprite(item.iconPath);
    TextPrice->SetActive(false);
    TextName->SetText(slot->ItemCount > 1 ? Format("{0} *{1}", item.Name(), slot->ItemCount) : item.Name());
    TextDes->SetText(item.Tips());   // short text, as the full description has too many lines
}

// ---- The panel

void Panel::OnInit(GameUI::UIPanel&) {
    first.ItemRoot->onClick.Add(bind<&Panel::OnClickEquip_Btn1>(this));
    second.ItemRoot->onClick.Add(bind<&Panel::OnClickEquip_Btn2>(this));
}
void Panel::OnShow() {
    ArrangedPanel::OnShow();
    Data().petStatus.AddListener(whileShown.bind<&Panel::OnPetStatus>(this));
    Data().heroMoney.AddListener(whileShown.bind<&Panel::OnHeroMoney>(this));
    Data().theFirst.AddListener(whileShown.bind<&Panel::OnTheFirstItem>(this));
    Data().theSecond.AddListener(whileShown.bind<&Panel::OnTheSecondItem>(this));
    Listen<&Panel::GetItemPlayEffect>(Id::BATTLE_SHOPBUTTON_GETITEM_EFFECT);
    Listen<&Panel::UpItemPlayEffect>(Id::BATTLE_SHOPBUTTON_UP_PLAYEFFECT);
    Listen<&Panel::DownItemPlayEffect>(Id::BATTLE_SHOPBUTTON_DOWN_PLAYEFFECT);
    Listen<&Panel::OnShowTransportItem>(Id::BATTLE_SHOW_TRANSPORT_ITEM);
    Listen<&Panel::HideTransportItem>(Id::BATTLE_HIDE_TRANSPORT_ITEM);
}
void Panel::OnBattleOpenShop() { Core()->UI().Show("BattleShopPanel"); }
void Panel::OnClickEquip_Btn1() { Raise(Id::BATTLE_KEY_BUY_SHOPITEM_1); }
void Panel::OnClickEquip_Btn2() { Raise(Id::BATTLE_KEY_BUY_SHOPITEM_2); }

void Panel::OnShowTransportItem() {
    const Ref<BattleBag> bag = BattlePlayerBagManager::ActivePlayerPetBag();
    if (!bag || bag->ListSlots().empty()) return;
    first.Carry(bag->GetPropByIndex(0).get());
    second.Carry(bag->GetPropByIndex(1).get());
}
void Panel::HideTransportItem() {
    first.Offer(Data().theFirst.Value());
    second.Offer(Data().theSecond.Value());
}

// ---- Effects: a purchase arrives at once, or is delivered by the courier, which has its own panel
void Panel::GetItemPlayEffect() {
    MidPivot->Play(IsOnRight() ? Effect::EFFECT_ZHUANGBEI_BUY_MODELB : Effect::EFFECT_ZHUANGBEI_BUY);
}
void Panel::UpItemPlayEffect() {
    Raise(Id::BATTLE_SHOW_GOUMAIZHUANGBEI, int(IsOnRight() ? Effect::EFFECT_GOUMAIZHUANGBEI_1_FANKUI_MODELB
                                                           : Effect::EFFECT_GOUMAIZHUANGBEI_1_FANKUI));
}
void Panel::DownItemPlayEffect() {
    Raise(Id::BATTLE_SHOW_GOUMAIZHUANGBEI, int(IsOnRight() ? Effect::EFFECT_GOUMAIZHUANGBEI_2_FANKUI_MODELB
                                                           : Effect::EFFECT_GOUMAIZHUANGBEI_2_FANKUI));
}
void Panel::OnPetStatus(PetStatus cur, PetStatus) {
    if (cur == PetStatus::Arrive) GetItemPlayEffect();
}
