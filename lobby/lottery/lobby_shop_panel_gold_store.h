/*
 * Declares the gold store's screen, which owns two lotteries, a list of goods and the view of
 * jackpot winners. The panel's own methods handle radio clicks and store events and choose what is
 * visible, while drawing is left to the GoldStoreLottery objects. The rows hold controls only and
 * look up their data at each refresh.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/lottery/gold_store_lottery.h"
#include "lobby/profile/name_bar.h"

namespace GameUI {
// The gold store: two lotteries, and a shop that takes gold stones.
class LobbyShopPanelGoldStore final : public UIPanelBusinessBase {
    using This = LobbyShopPanelGoldStore;

    // Reaches the goods through the panel, by the row's position in goods_, at a refresh as well
    // as at a click.
    struct ItemRow final : PanelRow<This> {   // an item for gold stones
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnClickBuyItem();
        Ctl<UIImage> itemImage{this, "ItemImage"}, signImage{this, "SignImage"};
        Ctl<UIText> nameText{this, "NameText"}, priceText{this, "Price1Text"}, labelText{this, "LableText"};
        Ctl<UIButton> buyButton{this, "BuyBtn", click<&ItemRow::OnClickBuyItem>};
    };

    // Needs no link to the panel, because the records are read from the store itself.
    struct LobbyGoldStoreLastPlayerListItemBusiness final : UIListItemBusiness {   // a past jackpot
        void OnRefresh() override;
        Ctl<UINameBar> nameBar{this, "NameBar"};
        Ctl<UIImage> headImage{this, "HeadImg"}, headBoxImage{this, "HeadBoxImg"};
        Ctl<UIText> emoneyText{this, "NumberText"};
        Ctl<UIHyperText> lastPlayerTimeText{this, "LastPlayerTimeText"};
    };

    // Both get this panel as their screen and differ only in their Kind.
    Ref<GoldStoreLottery> poison_ = make<GoldStoreLottery>(*this, GoldStoreLottery::Poison),
                          trainee_ = make<GoldStoreLottery>(*this, GoldStoreLottery::Trainee);
    // OnToggleClick looks these keys up in an array of its own, so a new key has to be added there
    // too.
    Ctl<UIRadioGroup> radioGroup{this, "RadioGroup", keys("Poison", "Trainee", "StoneForging"),
                                 click<&This::OnToggleClick>};
    Ctl<UIComponent> stoneForgingPanel{this, "StoneForgingPanel"};
    Ctl<UIList> stoneGoodsList{this, "StoneGoodsList", rows<ItemRow>};
    // The jackpot and its last winner; at a touch, all winners are listed instead.
    Ctl<UIText> meNumberText{this, "MeNumberText"}, lastNumberText{this, "LastNumberText"};
    // The row of a past jackpot uses the same control names, but binds them to the row instead of
    // the panel.
    Ctl<UINameBar> nameBar{this, "NameBar"};
    Ctl<UIImage> headImage{this, "HeadImg"}, headBoxImage{this, "HeadBoxImg"},
        diamondImage{this, "DiamondImage"};
    Ctl<UIComponent> lastHintText{this, "LastHintText"}, rightPanel{this, "RightPanel"},
        lastPlayerView{this, "LastPlayerView"};
    Ctl<UIList> gridList{this, "Grid", rows<LobbyGoldStoreLastPlayerListItemBusiness>};
    Ctl<UIButton> lastPlayerButton{this, "LastPlayerBtn", click<&This::OpenLastPlayerClick>},
        closeLastPlayerButton{this, "CloseLastPlayerBtn", click<&This::CloseLastPlayerClick>},
        ruleButton{this, "RuleBtn", click<&This::OnRuleBtnClick>};

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnToggleClick(UIRadio& radio);
    void ShowPage(GoldStoreType type);
    void OnPrizes(int type);
    void CreateForgingItemView();
    void CreateGoldStoreLastPlayer();
    void CreateJackPotRecordView();
    // Runs on the lottery event, so the list of winners gives way to the normal view.
    void CloseRecords() { ShowLastView(true); }
    // True shows the right panel, false the list of winners.
    void ShowLastView(bool isShow);
    void OpenLastPlayerClick();
    void CloseLastPlayerClick() { ShowLastView(true); }
    void OnRuleBtnClick();

    // Survives hiding, so the screen can reopen on the same page; its zero value means that no
    // page was chosen yet.
    GoldStoreType page_{};
    std::vector<GoldStoreForgingData> goods_;
};
}   // namespace GameUI
