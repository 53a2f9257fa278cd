/*
 * Holds what an equipment editor has to remember, and binds the controls that display it. Rows of
 * the shop and of the hero's items keep a reference to the view and read its category, selection
 * and items when needed, so the view must outlive them and refresh them after a change. An owner
 * creates the view, passes a hero with SetViewInfo, and reads CurEquipIds when OnEquipChanged
 * reports a slot.
 */
#pragma once
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_button.h"
#include "lobby/prepare/items/battle_shop_pages.h"
#include "lobby/prepare/items/ui_shop_line_drawer.h"
#include <functional>

namespace GameUI {
// Changes a hero's equipment outside of battles: the battle's shop, and the hero's items above it. The player
// selects an item in the shop, and then the place that it takes.
class UISelectEquipView final : public UIContainer, public ControlOwner {
public:
    static Ref<UISelectEquipView> Create();   // from its template

    int HeroId() const { return heroId_; }
    // Refers to the list being edited, so its contents change with the next replacement; copy it
    // to keep a state.
    const std::vector<int>& CurEquipIds() const { return equips_; }
    // Takes the items by value. The caller's own list isn't changed by the player's edits.
    void SetViewInfo(int heroId, std::vector<int> equips);
    // The slot is an index into CurEquipIds, which already contains the new item at that time. May
    // be left empty; items can still be replaced then, but without the effect.
    std::function<void(int slot)> OnEquipChanged;   // called after an item was replaced

protected:
    void OnInit() override;

private:
    using This = UISelectEquipView;

    // A row of the shop. All three columns use this type, and Column tells them apart.
    struct ShopListItemBusiness final : UIListItemBusiness {
        explicit ShopListItemBusiness(UISelectEquipView& view) : view(view) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        int Column() const;
        Ctl<UIImage> icon{this, "imgIco"}, selected{this, "imgSelected"};
        Ctl<UIText> nameText{this, "txtName"}, moneyText{this, "txtMoney"};
        UISelectEquipView& view;
    };

    struct PreWarHeroUIListItemBusiness final : UIListItemBusiness {   // the hero's items
        explicit PreWarHeroUIListItemBusiness(UISelectEquipView& view) : view(view) {}
        void OnRefresh() override;
        // Shows where the slot's item is found in the shop, and selects it there.
        void OnClick() override { view.JumpToEquipId(*Entry(view.equips_)); }
        void OnReplace();
        Ctl<UIImage> icon{this, "Icon"};
        Ctl<UIButton> replaceButton{this, "ReplaceBtn", click<&PreWarHeroUIListItemBusiness::OnReplace>};
        Ctl<UIFxImage> effect{this, "FxImage"};
        UISelectEquipView& view;
    };

    // The handler compares these keys with the table in the source file. A key that is missing
    // there would leave the category unchanged.
    Ctl<UIRadioGroup> types{this, "EquipRadioGroup",
                            keys("Attack", "Magic", "Defense", "Assist", "Move", "Consume"),
                            click<&This::OnEquipTypeRadioSelected>};
    Ctl<UIComponent> descView{this, "comDescView"};
    Ctl<UIText> itemNameText{this, "txtDesName"}, itemDescText{this, "txtDesc"},
        itemPriceText{this, "txtDesPrice"};
    Ctl<UIShopLineDrawer> linkDrawer{this, "lineDrawer"};
    Ctl<UIImage> heroHead{this, "imgHeroHead"};
    Ctl<UIList> heroEquipList{this, "lstHeroEquips", rows<PreWarHeroUIListItemBusiness>},
        columnList0{this, "lstColumn0", rows<ShopListItemBusiness>},
        columnList1{this, "lstColumn1", rows<ShopListItemBusiness>},
        columnList2{this, "lstColumn2", rows<ShopListItemBusiness>};
    // Numbered like the lists in ShopLists: JumpToEquipId uses one column number to select in the
    // list and to move its scroll area.
    CtlRow<UIScroll> scrolls{this, "scrColumn{0}", BattleShopPanelHelper::columns};

    using Columns = std::array<UIList*, BattleShopPanelHelper::columns>;
    // The order matters, since the position in this array is the column number used for looking up
    // items and drawing lines.
    Columns ShopLists() const { return {columnList0.get(), columnList1.get(), columnList2.get()}; }
    const PageItem* Page() const;   // null if there is none of that type, which is logged
    void OnEquipTypeRadioSelected(UIRadio& radio);
    void RefreshShopContent();
    void RefreshDescContent();
    void UnSelectedShopList();
    void ColumnRowSelected(int column, int row, int itemId);
    void JumpToEquipId(int equipId);

    BattleItemType type_ = BattleItemType::Attack;
    // Anything below 1 counts as no selection.
    int selected_ = -1;   // the item selected in the shop
    int heroId_ = 0;
    // One item id for each slot of the hero, in the order in which the slots are displayed.
    std::vector<int> equips_;
};
}   // namespace GameUI
