/*
 * Lays out the recharge screen as an outer panel with tabs and a separate panel for the diamond
 * packs. The two don't call each other: the pay panel raises an event to show the title, and its
 * rows raise one with their position to start a purchase. Callers choose the tab and the
 * hero-choice mode through the two panel values.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll_bar.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/recharge/events.h"

// Expects one of the keys of UITab below, such as "Pay"; an empty value leads to "Pay" as well.
inline constexpr PanelValue<std::string> rechargeTab{"SelectRadio"};         // the key of the first tab
// OnShow copies this into RechargeUIDataMgr, where it outlives the panel, and hides the VIP tabs
// when it is true.
inline constexpr PanelValue<bool> isChoosingHero{"isShowSelectHeroPanel"};   // before a battle

namespace GameUI {
// Sells diamonds, and shows what VIP levels grant: the player's level, what the next one needs, and the tabs.
class LobbyRechargePanel final : public UIPanelBusinessBase {
    // Each entry joins the key of a radio button to the panel behind it, so a renamed key also has
    // to change in the callers that pass rechargeTab.
    Ctl<UITab> UITab{this, "UITab",
                     keys("Pay=LobbyRechargePayPanel", "VIPPrivilege=LobbyRechargeVIPPrivilegePanel",
                          "VIPGrow=LobbyRechargeVIPGrowPanel")};
    Ctl<UIRadio> vipPrivilege{this, "VIPPrivilege"}, vipGrow{this, "VIPGrow"};
    Ctl<UIImage> vipGrowRedImage{this, "VIPGrowRedImage"}, rechargeTitle{this, "RechargeTitle"};
    Ctl<UISpriteText> levelText{this, "TxtLv"};
    // What the next level still needs, or that there is none.
    Ctl<UIComponent> uptoText{this, "TxtUpto"}, nameText{this, "NameText"}, image{this, "Image"},
        vipMaxStaticText{this, "TxtVipMaxStatic"}, maxVipImage{this, "ImgMaxVip"};
    Ctl<UIText> moneyText{this, "TxtMoney"}, currentToMaxText{this, "TxtCurToMax"};
    Ctl<UIImage> nextVipImage{this, "ImgNextVip"};
    Ctl<UIScrollBar> slidingArea{this, "Sliding Area"};
    Ctl<UIButton> firstRechargeButton{this, "FirstRecharge", click<&LobbyRechargePanel::OnFirstRecharge>};
    Ctl<UIImage> firstRechargeRedImage{this, "FirstRechargeRedImage"};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void ShowLevel();
    void ShowFirstRecharge();
    void ShowVipReward();
    void OnTitle(bool shown) { rechargeTitle->SetActive(shown); }
    void OnFirstRecharge();
};

// The packs of diamonds for sale.
class LobbyRechargePayPanel final : public UIPanelBusinessBase {
    struct RechargePayUIListItemBusiness final : UIListItemBusiness {
        void OnRefresh() override;
        // Sends the position, not an id. RechargeBusiness::OnSDKOpenShop looks it up in the
        // table's id list, so the rows must keep that order.
        void OnBuy() { Raise(LobbyEvent::LOBBY_SDK_OPEN_SHOP, Index()); }
        Ctl<UIText> nameText{this, "NameText"}, priceText{this, "Price"}, rebateText{this, "Rebate"};
        Ctl<UIImage> itemImage{this, "ItemImage"};
        Ctl<UIComponent> recommend{this, "Recommend"}, rebateBg{this, "RebateBg"};
        Ctl<UIButton> itemButton{this, "BtnItem", click<&RechargePayUIListItemBusiness::OnBuy>};
    };

    Ctl<UIList> newGoodsList{this, "GoodsViewNew", rows<RechargePayUIListItemBusiness>};
    Ctl<UIButton> helpButton{this, "BtnHelp", click<&LobbyRechargePayPanel::OnHelp>};

    void OnShow() override;
    // Whether a rebate is offered is only checked in a row's OnRefresh, so a change needs a redraw
    // of the rows.
    void OnRebates() { newGoodsList->RefreshAll(); }
    void OnHelp();
};
}   // namespace GameUI
