#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll_bar.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/recharge/events.h"

// Sells diamonds, and shows what VIP levels grant: the player's level, what the next one needs, and the tabs.
// "SelectRadio" is the key of the first tab; "isShowSelectHeroPanel" is set while the player is choosing a
// hero.
class LobbyRechargePanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    Ctl<GameUI::UITab> UITab{this, "UITab",
                             GameUI::keys("Pay=LobbyRechargePayPanel",
                                          "VIPPrivilege=LobbyRechargeVIPPrivilegePanel",
                                          "VIPGrow=LobbyRechargeVIPGrowPanel")};
    Ctl<GameUI::UIRadio> VIPPrivilege{this, "VIPPrivilege"}, VIPGrow{this, "VIPGrow"};
    Ctl<GameUI::UIImage> VIPGrowRedImage{this, "VIPGrowRedImage"}, RechargeTitle{this, "RechargeTitle"};
    Ctl<GameUI::UISpriteText> TxtLv{this, "TxtLv"};
    // What the next level still needs, or that there is none.
    Ctl<GameUI::UIComponent> TxtUpto{this, "TxtUpto"}, NameText{this, "NameText"}, Image{this, "Image"},
        TxtVipMaxStatic{this, "TxtVipMaxStatic"}, ImgMaxVip{this, "ImgMaxVip"};
    Ctl<GameUI::UIText> TxtMoney{this, "TxtMoney"}, TxtCurToMax{this, "TxtCurToMax"};
    Ctl<GameUI::UIImage> ImgNextVip{this, "ImgNextVip"};
    Ctl<GameUI::UIScrollBar> SlidingArea{this, "Sliding Area"};
    Ctl<GameUI::UIButton> FirstRecharge{this, "FirstRecharge",
                                        GameUI::click<&LobbyRechargePanel::OnFirstRecharge>};
    Ctl<GameUI::UIImage> FirstRechargeRedImage{this, "FirstRechargeRedImage"};

    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;
    void ShowLevel();
    void ShowFirstRecharge();
    void ShowVipReward();
    void OnTitle(bool shown) { RechargeTitle->SetActive(shown); }
    void OnFirstRecharge();
};

// The packs of diamonds for sale.
class LobbyRechargePayPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;

    struct RechargePayUIListItemBusiness final : GameUI::UIListItemBusiness {
        void OnRefresh() override;
        void OnBuy() { Raise(LobbyEvent::LOBBY_SDK_OPEN_SHOP, Index()); }
        Ctl<GameUI::UIText> NameText{this, "NameText"}, Price{this, "Price"}, Rebate{this, "Rebate"};
        Ctl<GameUI::UIImage> ItemImage{this, "ItemImage"};
        Ctl<GameUI::UIComponent> Recommend{this, "Recommend"}, RebateBg{this, "RebateBg"};
        Ctl<GameUI::UIButton> BtnItem{this, "BtnItem", GameUI::click<&RechargePayUIListItemBusiness::OnBuy>};
    };

    Ctl<GameUI::UIList> GoodsViewNew{this, "GoodsViewNew", GameUI::rows<RechargePayUIListItemBusiness>};
    Ctl<GameUI::UIButton> BtnHelp{this, "BtnHelp", GameUI::click<&LobbyRechargePayPanel::OnHelp>};

    void OnShow() override;
    void OnRebates() { GoodsViewNew->RefreshAll(); }
    void OnHelp();
};
