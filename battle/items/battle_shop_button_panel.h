#pragma once
#include "battle/items/battle_shop_button_business.h"
#include "core/panels/panel.h"
#include "core/panels/parts/arranged_panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/effects/ui_sprite_text.h"

struct BattleItemSlot;

namespace GameUI {
// Shown next to the battle: the hero's gold, the shop button, and cards to buy the recommended items. While a
// finger rests on the courier, they show what it carries.
class BattleShopButtonPanel final : public ArrangedPanel {
    using This = BattleShopButtonPanel;
    struct EquipItemView {
        EquipItemView(ControlOwner* owner, const std::string& name)
            : ItemRoot(owner, name + "Root"),
              ItemIcon(owner, name + "ItemIcon_IgnoreBatch"),
              TextPrice(owner, name + "TextPrice"),
              TextName(owner, name + "TextName"),
              TextDes(owner, name + "TextDes") {}
        Ctl<UIButton> ItemRoot;
        Ctl<UIImage> ItemIcon;
        Ctl<UISpriteText> TextPrice;
        Ctl<UIText> TextName, TextDes;
        void Offer(const EquipItemData& item);    // without data: hidden
        void Carry(const BattleItemSlot* slot);   // null: hidden
    };
    Ctl<UISpriteText> money{this, "MoneyNumber"};
    Ctl<MultipleUIFXImage> MidPivot{this, "MidPivot"};
    Ctl<UIButton> shopButton{this, "Shop", click<&BattleShopButtonPanel::OnBattleOpenShop>};
    EquipItemView first{this, "firstItem"}, second{this, "secondItem"};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnBattleOpenShop();
    void OnClickEquip_Btn1();
    void OnClickEquip_Btn2();

    void OnHeroMoney(int cur) { money->SetText(std::to_string(cur)); }
    void OnPetStatus(PetStatus cur);
    void OnTheFirstItem(const EquipItemData& cur) { first.Offer(cur); }
    void OnTheSecondItem(const EquipItemData& cur) { second.Offer(cur); }
    void OnShowTransportItem();
    void HideTransportItem();
    void GetItemPlayEffect();
    void UpItemPlayEffect();
    void DownItemPlayEffect();
};
}   // namespace GameUI
