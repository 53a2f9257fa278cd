#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll_bar.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/recharge/events.h"

namespace GameUI {
// Sells diamonds, and shows what VIP levels grant: the player's level, what the next one needs, and the tabs.
// "SelectRadio" is the key of the first tab; "isShowSelectHeroPanel" is set while the player is choosing a
// hero.
class LobbyRechargePanel final : public UIPanelBusinessBase {
    Ctl<UITab> UITab{this, "UITab",
                     keys("Pay=LobbyRechargePayPanel", "VIPPrivilege=LobbyRechargeVIPPrivilegePanel",
                          "VIPGrow=LobbyRechargeVIPGrowPanel")};
    Ctl<UIRadio> VIPPrivilege{this, "VIPPrivilege"}, VIPGrow{this, "VIPGrow"};
    Ctl<UIImage> VIPGrowRedImage{this, "VIPGrowRedImage"}, RechargeTitle{this, "RechargeTitle"};
    Ctl<UISpriteText> TxtLv{this, "TxtLv"};
    // What the next level still needs, or that there is none.
    Ctl<UIComponent> TxtUpto{this, "TxtUpto"}, NameText{this, "NameText"}, Image{this, "Image"},
        TxtVipMaxStatic{this, "TxtVipMaxStatic"}, ImgMaxVip{this, "ImgMaxVip"};
    Ctl<UIText> TxtMoney{this, "TxtMoney"}, TxtCurToMax{this, "TxtCurToMax"};
    Ctl<UIImage> ImgNextVip{this, "ImgNextVip"};
    Ctl<UIScrollBar> SlidingArea{this, "Sliding Area"};
    Ctl<UIButton> FirstRecharge{this, "FirstRecharge", click<&LobbyRechargePanel::OnFirstRecharge>};
    Ctl<UIImage> FirstRechargeRedImage{this, "FirstRechargeRedImage"};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void ShowLevel();
    void ShowFirstRecharge();
    void ShowVipReward();
    void OnTitle(bool shown) { RechargeTitle->SetActive(shown); }
    void OnFirstRecharge();
};

// The packs of diamonds for sale.
class LobbyRechargePayPanel final : public UIPanelBusinessBase {
    struct RechargePayUIListItemBusiness final : UIListItemBusiness {
        void OnRefresh() override;
        void OnBuy() { Raise(LobbyEvent::LOBBY_SDK_OPEN_SHOP, Index()); }
        Ctl<UIText> NameText{this, "NameText"}, Price{this, "Price"}, Rebate{this, "Rebate"};
        Ctl<UIImage> ItemImage{this, "ItemImage"};
        Ctl<UIComponent> Recommend{this, "Recommend"}, RebateBg{this, "RebateBg"};
        Ctl<UIButton> BtnItem{this, "BtnItem", click<&RechargePayUIListItemBusiness::OnBuy>};
    };

    Ctl<UIList> GoodsViewNew{this, "GoodsViewNew", rows<RechargePayUIListItemBusiness>};
    Ctl<UIButton> BtnHelp{this, "BtnHelp", click<&LobbyRechargePayPanel::OnHelp>};

    void OnShow() override;
    void OnRebates() { GoodsViewNew->RefreshAll(); }
    void OnHelp();
};
}   // namespace GameUI
