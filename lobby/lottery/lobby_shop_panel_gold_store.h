#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/lottery/gold_store_lottery.h"
#include "lobby/profile/name_bar.h"

// The gold store: two lotteries, and a shop that takes gold stones.
class LobbyShopPanelGoldStore final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyShopPanelGoldStore;

    struct ItemRow final : GameUI::UIListItemBusiness {   // an item for gold stones
        explicit ItemRow(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnClickBuyItem();
        This& panel;
        Ctl<GameUI::UIImage> ItemImage{this, "ItemImage"}, SignImage{this, "SignImage"};
        Ctl<GameUI::UIText> NameText{this, "NameText"}, priceText{this, "Price1Text"},
            LableText{this, "LableText"};
        Ctl<GameUI::UIButton> BuyBtn{this, "BuyBtn", GameUI::click<&ItemRow::OnClickBuyItem>};
    };
    struct LobbyGoldStoreLastPlayerListItemBusiness final : GameUI::UIListItemBusiness {   // a past jackpot
        void OnRefresh() override;
        Ctl<GameUI::UINameBar> NameBar{this, "NameBar"};
        Ctl<GameUI::UIImage> HeadImg{this, "HeadImg"}, HeadBoxImg{this, "HeadBoxImg"};
        Ctl<GameUI::UIText> EmoneyTxt{this, "NumberText"};
        Ctl<GameUI::UIHyperText> LastPlayerTimeTxt{this, "LastPlayerTimeText"};
    };

    Ref<GoldStoreLottery> poison_ = make<GoldStoreLottery>(*this, GoldStoreLottery::Poison),
                          trainee_ = make<GoldStoreLottery>(*this, GoldStoreLottery::Trainee);
    Ctl<GameUI::UIRadioGroup> RadioGroup{this, "RadioGroup",
                                         GameUI::keys("Poison", "Trainee", "StoneForging"),
                                         GameUI::click<&This::OnToggleClick>};
    Ctl<GameUI::UIComponent> StoneForgingPanel{this, "StoneForgingPanel"};
    Ctl<GameUI::UIList> StoneGoodsList{this, "StoneGoodsList", GameUI::rows<ItemRow>};
    // The jackpot and its last winner; at a touch, all winners are listed instead.
    Ctl<GameUI::UIText> MeNumberText{this, "MeNumberText"}, LastNumberText{this, "LastNumberText"};
    Ctl<GameUI::UINameBar> NameBar{this, "NameBar"};
    Ctl<GameUI::UIImage> HeadImg{this, "HeadImg"}, HeadBoxImg{this, "HeadBoxImg"},
        DiamondImage{this, "DiamondImage"};
    Ctl<GameUI::UIComponent> LastHintText{this, "LastHintText"}, RightPanel{this, "RightPanel"},
        LastPlayerView{this, "LastPlayerView"};
    Ctl<GameUI::UIList> Grid{this, "Grid", GameUI::rows<LobbyGoldStoreLastPlayerListItemBusiness>};
    Ctl<GameUI::UIButton> LastPlayerBtn{this, "LastPlayerBtn", GameUI::click<&This::OpenLastPlayerClick>},
        CloseLastPlayerBtn{this, "CloseLastPlayerBtn", GameUI::click<&This::CloseLastPlayerClick>},
        RuleBtn{this, "RuleBtn", GameUI::click<&This::OnRuleBtnClick>};

    void OnInit(GameUI::UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnToggleClick(GameUI::UIRadio& radio);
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
    std::vector<GoldStoreForgingData> lsGoldStoreForgingCount;
};
