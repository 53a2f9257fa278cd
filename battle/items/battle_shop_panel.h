#pragma once
#include "battle/actors/items/battle_equip.h"
#include "battle/items/battle_shop_button_business.h"
#include "battle/items/shop_requests.h"
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/prepare/items/ui_shop_line_drawer.h"

// A cell of the shop; -1: none selected.
struct ShopSelectInfo {
    int column = -1, row = -1;
    bool IsSelected() const { return column >= 0 && row >= 0; }
    bool operator==(const ShopSelectInfo&) const = default;
};

namespace GameUI {
// The battle's shop: items by type, each with its parts to the left, and a page of recommended items for the
// player's hero; below them the hero's bag. The selected item can be bought or sold.
class BattleShopPanel final : public UIPanelBusinessBase,
                              public IDataEvent,
                              public IAliveEvent,
                              public IStateEvent,
                              public IActivePlayerEvent,
                              public IActivePetEvent {
    using This = BattleShopPanel;

    class ShopListItemBusiness final : public PanelRow<BattleShopPanel> {
    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnClick() override { panel.Select(Cell()); }
        void OnUpdate(float) override;

    private:
        ShopSelectInfo Cell() const;
        void SetCheckMark();
        void SetBuyStatus();
        void SetAdvanceBtn();
        void Order() { panel.SetAdvanceOrder(item_->id); }
        void CancelOrder() { panel.SetAdvanceOrder(0); }

        Ctl<UIImage> imageIcon{this, "imgIco"}, checkPetImage{this, "imgCheckPet"},
            buyCdImage{this, "Image_BuyCD"};
        Ctl<UIComponent> imageCheck{this, "imgCheck"}, selectedImage{this, "imgSelected"};
        Ctl<UIText> nameText{this, "txtName"}, moneyText{this, "txtMoney"}, buyCdText{this, "Text_BuyCD"};
        Ctl<UIButton> advanceButton{this, "btnAdvance", click<&ShopListItemBusiness::Order>},
            advanceCancelButton{this, "btnAdvanceCancel", click<&ShopListItemBusiness::CancelOrder>};
        const BattleItemData* item_ = nullptr;
    };

    class BagListItemBusiness final : public PanelRow<BattleShopPanel> {
    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnClick() override { panel.SelectBagSlot(Index()); }
        void OnUpdate(float) override;

    private:
        Ctl<UIImage> imageIcon{this, "imgIco"}, cdImage{this, "imgCD"};
        Ctl<UIComponent> selectedImage{this, "imgSelected"};
        Ctl<UIText> countText{this, "txtCount"}, stateText{this, "txtState"}, cdText{this, "txtCD"};
    };

    static constexpr int consumablesColumn = 3;   // the column next to the recommended items
    Ctl<UIList> column0List{this, "lstColumn0", rows<ShopListItemBusiness>},
        column1List{this, "lstColumn1", rows<ShopListItemBusiness>},
        column2List{this, "lstColumn2", rows<ShopListItemBusiness>},
        column3List{this, "lstColumn3", rows<ShopListItemBusiness>};
    Ctl<UIList> bagListView{this, "BagList", rows<BagListItemBusiness>};
    Ctl<UIText> itemNameText{this, "txtDesName"}, itemDescText{this, "txtDesc"},
        itemPriceText{this, "txtDesPrice"}, titleButtonText{this, "txtBtnTitle"}, tipText{this, "txtBuyTip"},
        tipPetText{this, "txtTipPet"}, heroGoldText{this, "txtMoneyOwn"},
        recommendedNameText{this, "txtRecomName"};
    Ctl<UIButton> confirmButton{this, "ConfirmBtn", click<&BattleShopPanel::OnClickConfirmBtn>},
        undoButton{this, "UndoBtn", click<&BattleShopPanel::OnClickUndoBtn>},
        returnButton{this, "Returnbtn", click<&BattleShopPanel::OnClickReturn>},
        moreRecommendedButton{this, "btnMoreRecom", click<&BattleShopPanel::OnClick_MoreRecomBtn>},
        renameButton{this, "btnRename", click<&BattleShopPanel::OnRename>};
    Ctl<UIComponent> descView{this, "comDescView"}, petView{this, "comPetView"},
        recommendedView{this, "comRecommView"};
    Ctl<UIImage> petIcon{this, "imgPetIcon"};
    Ctl<UIRadioGroup> leftRadioGroup{this, "LeftRadioGroup",
                                     keys("Recommend", "Attack", "Magic", "Defense", "Assist", "Move"),
                                     click<&BattleShopPanel::OnItemTypeRadioChange>};
    Ctl<UIComponent> tree{this, "Tree"};   // the columns, and the lines above them
    Ctl<UIShopLineDrawer> linkDrawer{this, "lineDrawer"};

    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnActivePlayerChange(ActorRef hero, ActorRef lastHero) override;
    void OnActivePetChange(ActorRef pet, ActorRef lastPet) override;
    void OnDataChange(int, int, int) override { Refresh(); }
    void OnAliveChange(bool, bool) override { Refresh(); }
    void OnStateChange(int, bool, bool) override { Refresh(); }

    // ---- Display
    std::array<UIList*, 4> ShopLists() const;
    const PageItem* Page() const;   // null if empty
    void Refresh();                 // updates everything in the next frame
    void RefreshShopContent();
    void RefreshRightView();
    void RefreshBackOutAndPetButtonState();
    void OnItemTypeRadioChange(UIRadio& radio);
    void RefreshRecomName();

    // ---- Selection
    void Select(const ShopSelectInfo& cell);
    void SelectBagSlot(int index);
    void UnSelect();
    Ref<BattleItemSlot> BagSlot(int index) const;   // null if the slot is empty
    ShopSelectInfo PlaceOf(int bagIndex) const;     // on the current page
    void Follow(const Ref<BattleBag>& bag, Subscriptions& listening);
    void OnBagChange(const Ref<BattleItemSlot>& slot);
    void OnBagDelete(const Ref<BattleItemSlot>& slot);
    void CloseRightView();

    // ---- Can it be bought or sold?
    bool InShopRange() const;   // also true if the hero is dead, and can buy from anywhere
    bool CanUndo() const { return hero_ && hero_->Value(HERO_SHOP_BACKOUT_STATE) == 1; }
    int Money() const { return hero_ ? hero_->Value(HERO_CURR_BATTLE_MONEY) : 0; }
    bool IsBarred(const BattleItemData& item) const;

    struct TradeCheck {
        bool allowed = false;
        const char* tip = "";   // text key of the hint for the player
    };

    TradeCheck CheckTrade(const BattleItemData& item, const EquipBuyPrice& price) const;

    // ---- Input
    void OnClickConfirmBtn();
    void OnClickUndoBtn() { ShopRequests::Undo(InShopRange()); }
    void OnClickReturn() { Core()->UI().Hide("BattleShopPanel"); }
    void OnClick_MoreRecomBtn();
    void OnRename();
    void OnEvent_UseMoreRecom(int index);
    void SetAdvanceOrder(int item);

    BattleItemType currItemType_ = BattleItemType::Attack;
    enum SelectedType { None = -1, Shop, Bag } selectedType_ = None;
    int selectedBagIndex_ = -1;
    // The selected cell, or the shop's cell of the item selected in the bag.
    ShopSelectInfo highlightedCell_;
    int refresh_ = 0;   // frames until everything is updated
    ActorRef hero_, pet_;
    Subscriptions heroListening_, petListening_;
};
}   // namespace GameUI
