#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_page.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/recharge/vip_tables.h"
#include "lobby/shop/shop_items.h"

namespace GameMsg {
struct UserGetVipRewardResponse;
}

namespace GameUI {
// What each VIP level costs, and how players reach it.
class LobbyRechargeVIPGrowPanel final : public UIPanelBusinessBase {
    using This = LobbyRechargeVIPGrowPanel;

    struct GrowUpListItemBusiness final : UIListItemBusiness {
        void OnRefresh() override;
        Ctl<UISpriteText> TxtLv{this, "TxtLv"};
        Ctl<UIText> TxtEMoney{this, "TxtEMoney"};
    };

    Ctl<UIPage> InfoPageView{this, "InfoPageView"};
    Ctl<UIList> InfoPageViewContent{this, "InfoPageViewContent", rows<GrowUpListItemBusiness>};
    Ctl<UIHyperText> RuleContent{this, "RuleContent"};
    Ctl<UIButton> BtnLeft{this, "BtnLeft", click<&This::OnLeft>},
        BtnRight{this, "BtnRight", click<&This::OnRight>};

    void OnShow() override;
    void OnHide() override;
    void OnLeft() { InfoPageView->SetCurrentPage(0); }
    void OnRight() { InfoPageView->SetCurrentPage(1); }
};

// What each VIP level grants: a page with its privileges, its gifts, and the goods that it may buy.
class LobbyRechargeVIPPrivilegePanel final : public UIPanelBusinessBase {
    using This = LobbyRechargeVIPPrivilegePanel;
    using Privileges = std::vector<const VipPrivilegeItemData*>;
    static constexpr int levels = 8;

    struct SingleInfoOneListItemBusiness;
    struct SingleGiftOneListItemBusiness;
    struct InfoPageListItemBusiness final : UIListItemBusiness {
        explicit InfoPageListItemBusiness(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void ShowGoods(int level);
        void OnBuy();

        This& panel;
        Privileges giftsItem, infosItem;
        std::optional<ShopItem> goods;   // sold to players of this level
        Ctl<UIText> VipSubTitle{this, "VipSubTitle"}, BtnBuyText{this, "BtnBuyText"},
            TxtNowPrice{this, "TxtNowPrice"}, TxtBefPrice{this, "TxtBefPrice"},
            TextBottomTip{this, "TextBottomTip"};
        Ctl<UIList> InfosContent{this, "InfosContent", rows<SingleInfoOneListItemBusiness>},
            GiftsContent{this, "GiftsContent", rows<SingleGiftOneListItemBusiness>};
        Ctl<UIImage> ImgShopItem{this, "ImgShopItem"}, Coin{this, "Coin"};
        Ctl<UITipItem> RewardTip{this, "RewardTip"};
        Ctl<UIButton> BtnBuy{this, "BtnBuy", click<&InfoPageListItemBusiness::OnBuy>};
    };
    struct SingleInfoOneListItemBusiness final : UIListItemBusiness {
        explicit SingleInfoOneListItemBusiness(InfoPageListItemBusiness& page) : page(page) {}
        void OnRefresh() override { TxtInfo->SetText(Entry(page.infosItem)->PrivilegeDesc()); }
        InfoPageListItemBusiness& page;
        Ctl<UIText> TxtInfo{this, "TxtInfo"};
    };
    struct SingleGiftOneListItemBusiness final : UIListItemBusiness {
        explicit SingleGiftOneListItemBusiness(InfoPageListItemBusiness& page) : page(page) {}
        const VipPrivilegeItemData& Gift() const { return *Entry(page.giftsItem); }
        void OnRefresh() override;
        void OnGet();
        void OnHero();
        InfoPageListItemBusiness& page;
        Ctl<UIText> TxtName{this, "TxtName"};
        Ctl<UITipItem> ImgIcon{this, "ImgIcon"};
        Ctl<UIImage> Icon{this, "Icon"};
        Ctl<UIButton> BtnGet{this, "BtnGet", click<&SingleGiftOneListItemBusiness::OnGet>},
            BtnHero{this, "BtnHero", click<&SingleGiftOneListItemBusiness::OnHero>};
    };

    Ctl<UIPage> PageMask{this, "PageMask"};
    Ctl<UIList> Content{this, "Content", rows<InfoPageListItemBusiness>};
    Ctl<UIComponent> BottomButtons{this, "BottomButtons"};
    CtlRow<UIButton> BtnJumpTo{this, "BtnJumpTo_{0}", 4, 1};   // for levels with a gift
    Ctl<UIButton> BtnLeft{this, "BtnLeft", click<&This::OnLeft>},
        BtnRight{this, "BtnRight", click<&This::OnRight>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnStoreAnswer(GoodsType store);
    void Refresh();
    void Show(int level);
    void OnLeft() { Turn(-1); }
    void OnRight() { Turn(1); }
    void Turn(int by);
    void OnJump(UIButton& button);
    void OnReward(const GameMsg::UserGetVipRewardResponse& answer);
    void OnHeroInfo();

    int readyToShowVipLevel_ = 1;   // level of the current page
    std::map<int, Privileges> curInfoData_;
    const VipPrivilegeItemData* curGiftItemData_ = nullptr;   // the gift whose hero or skin was opened
};
}   // namespace GameUI
