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

// What each VIP level costs, and how players reach it.
class LobbyRechargeVIPGrowPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyRechargeVIPGrowPanel;

    struct GrowUpListItemBusiness final : GameUI::UIListItemBusiness {
        void OnRefresh() override;
        Ctl<GameUI::UISpriteText> TxtLv{this, "TxtLv"};
        Ctl<GameUI::UIText> TxtEMoney{this, "TxtEMoney"};
    };

    Ctl<GameUI::UIPage> InfoPageView{this, "InfoPageView"};
    Ctl<GameUI::UIList> InfoPageViewContent{this, "InfoPageViewContent",
                                            GameUI::rows<GrowUpListItemBusiness>};
    Ctl<GameUI::UIHyperText> RuleContent{this, "RuleContent"};
    Ctl<GameUI::UIButton> BtnLeft{this, "BtnLeft", GameUI::click<&This::OnLeft>},
        BtnRight{this, "BtnRight", GameUI::click<&This::OnRight>};

    void OnShow() override;
    void OnHide() override;
    void OnLeft() { InfoPageView->SetCurrentPage(0); }
    void OnRight() { InfoPageView->SetCurrentPage(1); }
};

// What each VIP level grants: a page with its privileges, its gifts, and the goods that it may buy.
class LobbyRechargeVIPPrivilegePanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyRechargeVIPPrivilegePanel;
    using Privileges = std::vector<const VipPrivilegeItemData*>;
    static constexpr int levels = 8;

    struct SingleInfoOneListItemBusiness;
    struct SingleGiftOneListItemBusiness;
    struct InfoPageListItemBusiness final : GameUI::UIListItemBusiness {
        explicit InfoPageListItemBusiness(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void ShowGoods(int level);
        void OnBuy();

        This& panel;
        Privileges giftsItem, infosItem;
        std::optional<ShopItem> goods;   // sold to players of this level
        Ctl<GameUI::UIText> VipSubTitle{this, "VipSubTitle"}, BtnBuyText{this, "BtnBuyText"},
            TxtNowPrice{this, "TxtNowPrice"}, TxtBefPrice{this, "TxtBefPrice"},
            TextBottomTip{this, "TextBottomTip"};
        Ctl<GameUI::UIList> InfosContent{this, "InfosContent", GameUI::rows<SingleInfoOneListItemBusiness>},
            GiftsContent{this, "GiftsContent", GameUI::rows<SingleGiftOneListItemBusiness>};
        Ctl<GameUI::UIImage> ImgShopItem{this, "ImgShopItem"}, Coin{this, "Coin"};
        Ctl<GameUI::UITipItem> RewardTip{this, "RewardTip"};
        Ctl<GameUI::UIButton> BtnBuy{this, "BtnBuy", GameUI::click<&InfoPageListItemBusiness::OnBuy>};
    };
    struct SingleInfoOneListItemBusiness final : GameUI::UIListItemBusiness {
        explicit SingleInfoOneListItemBusiness(InfoPageListItemBusiness& page) : page(page) {}
        void OnRefresh() override { TxtInfo->SetText(Entry(page.infosItem)->PrivilegeDesc()); }
        InfoPageListItemBusiness& page;
        Ctl<GameUI::UIText> TxtInfo{this, "TxtInfo"};
    };
    struct SingleGiftOneListItemBusiness final : GameUI::UIListItemBusiness {
        explicit SingleGiftOneListItemBusiness(InfoPageListItemBusiness& page) : page(page) {}
        const VipPrivilegeItemData& Gift() const { return *Entry(page.giftsItem); }
        void OnRefresh() override;
        void OnGet();
        void OnHero();
        InfoPageListItemBusiness& page;
        Ctl<GameUI::UIText> TxtName{this, "TxtName"};
        Ctl<GameUI::UITipItem> ImgIcon{this, "ImgIcon"};
        Ctl<GameUI::UIImage> Icon{this, "Icon"};
        Ctl<GameUI::UIButton> BtnGet{this, "BtnGet", GameUI::click<&SingleGiftOneListItemBusiness::OnGet>},
            BtnHero{this, "BtnHero", GameUI::click<&SingleGiftOneListItemBusiness::OnHero>};
    };

    Ctl<GameUI::UIPage> PageMask{this, "PageMask"};
    Ctl<GameUI::UIList> Content{this, "Content", GameUI::rows<InfoPageListItemBusiness>};
    Ctl<GameUI::UIComponent> BottomButtons{this, "BottomButtons"};
    GameUI::CtlRow<GameUI::UIButton> BtnJumpTo{this, "BtnJumpTo_{0}", 4, 1};   // for levels with a gift
    Ctl<GameUI::UIButton> BtnLeft{this, "BtnLeft", GameUI::click<&This::OnLeft>},
        BtnRight{this, "BtnRight", GameUI::click<&This::OnRight>};

    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;
    void OnStoreAnswer(GoodsType store);
    void Refresh();
    void Show(int level);
    void OnLeft() { Turn(-1); }
    void OnRight() { Turn(1); }
    void Turn(int by);
    void OnJump(GameUI::UIButton& button);
    void OnReward(const GameMsg::UserGetVipRewardResponse& answer);
    void OnHeroInfo();

    int readyToShowVipLevel_ = 1;   // level of the current page
    std::map<int, Privileges> curInfoData_;
    const VipPrivilegeItemData* curGiftItemData_ = nullptr;   // the gift whose hero or skin was opened
};
