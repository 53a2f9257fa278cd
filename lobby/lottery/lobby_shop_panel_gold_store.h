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

    struct ItemRow final : UIListItemBusiness {   // an item for gold stones
        explicit ItemRow(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnClickBuyItem();
        This& panel;
        Ctl<UIImage> ItemImage{this, "ItemImage"}, SignImage{this, "SignImage"};
        Ctl<UIText> NameText{this, "NameText"}, priceText{this, "Price1Text"}, LableText{this, "LableText"};
        Ctl<UIButton> BuyBtn{this, "BuyBtn", click<&ItemRow::OnClickBuyItem>};
    };
    struct LobbyGoldStoreLastPlayerListItemBusiness final : UIListItemBusiness {   // a past jackpot
        void OnRefresh() override;
        Ctl<UINameBar> NameBar{this, "NameBar"};
        Ctl<UIImage> HeadImg{this, "HeadImg"}, HeadBoxImg{this, "HeadBoxImg"};
        Ctl<UIText> EmoneyTxt{this, "NumberText"};
        Ctl<UIHyperText> LastPlayerTimeTxt{this, "LastPlayerTimeText"};
    };

    Ref<GoldStoreLottery> poison_ = make<GoldStoreLottery>(*this, GoldStoreLottery::Poison),
                          trainee_ = make<GoldStoreLottery>(*this, GoldStoreLottery::Trainee);
    Ctl<UIRadioGroup> RadioGroup{this, "RadioGroup", keys("Poison", "Trainee", "StoneForging"),
                                 click<&This::OnToggleClick>};
    Ctl<UIComponent> StoneForgingPanel{this, "StoneForgingPanel"};
    Ctl<UIList> StoneGoodsList{this, "StoneGoodsList", rows<ItemRow>};
    // The jackpot and its last winner; at a touch, all winners are listed instead.
    Ctl<UIText> MeNumberText{this, "MeNumberText"}, LastNumberText{this, "LastNumberText"};
    Ctl<UINameBar> NameBar{this, "NameBar"};
    Ctl<UIImage> HeadImg{this, "HeadImg"}, HeadBoxImg{this, "HeadBoxImg"}, DiamondImage{this, "DiamondImage"};
    Ctl<UIComponent> LastHintText{this, "LastHintText"}, RightPanel{this, "RightPanel"},
        LastPlayerView{this, "LastPlayerView"};
    Ctl<UIList> Grid{this, "Grid", rows<LobbyGoldStoreLastPlayerListItemBusiness>};
    Ctl<UIButton> LastPlayerBtn{this, "LastPlayerBtn", click<&This::OpenLastPlayerClick>},
        CloseLastPlayerBtn{this, "CloseLastPlayerBtn", click<&This::CloseLastPlayerClick>},
        RuleBtn{this, "RuleBtn", click<&This::OnRuleBtnClick>};

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnToggleClick(UIRadio& radio);
    void ShowPage(GoldStoreType type);
    void CreatePoisonItemView(int type);
    void CreateForgingItemView();
    void CreateGoldStoreLastPlayer();
    void CreateJackPotRecordView();
    void CloseRecords() { ShowLastView(true); }
    void ShowLastView(bool isShow);
    void OpenLastPlayerClick();
    void CloseLastPlayerClick() { ShowLastView(true); }
    void OnRuleBtnClick();

    GoldStoreType page_{};
    std::vector<GoldStoreForgingData> goods_;
};
}   // namespace GameUI
