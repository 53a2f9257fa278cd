#pragma once
#include "battle/hud/arranged_panel.h"
#include "battle/items/battle_shop_button_business.h"
#include "core/panels/panel.h"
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
            : itemRootButton(owner, name + "Root"),
              itemIcon(owner, name + "ItemIcon_IgnoreBatch"),
              priceText(owner, name + "TextPrice"),
              nameText(owner, name + "TextName"),
              descText(owner, name + "TextDes") {}

        Ctl<UIButton> itemRootButton;
        Ctl<UIImage> itemIcon;
        Ctl<UISpriteText> priceText;
        Ctl<UIText> nameText, descText;
        void ShowOffer(const EquipItemData& item);       // without data: hidden
        void ShowDelivery(const BattleItemSlot* slot);   // null: hidden
    };

    Ctl<UISpriteText> moneyText{this, "MoneyNumber"};
    Ctl<MultipleUIFXImage> midPivot{this, "MidPivot"};
    Ctl<UIButton> shopButton{this, "Shop", click<&BattleShopButtonPanel::OnBattleOpenShop>};
    EquipItemView first{this, "firstItem"}, second{this, "secondItem"};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnBattleOpenShop();
    void OnClickEquip_Btn1();
    void OnClickEquip_Btn2();

    void OnHeroMoney(int amount) { moneyText->SetText(std::to_string(amount)); }
    void OnPetStatus(PetStatus status);
    void OnTheFirstItem(const EquipItemData& item) { first.ShowOffer(item); }
    void OnTheSecondItem(const EquipItemData& item) { second.ShowOffer(item); }
    void OnShowTransportItem();
    void HideTransportItem();
    void PlayItemEffect();
    void PlayUpperEffect();
    void PlayLowerEffect();
};
}   // namespace GameUI
