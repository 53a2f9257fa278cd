/*
 * Declares two panels about VIP levels. The first shows what the levels cost, in pages that two
 * buttons select directly. The second builds one row of its content list for each page, and that
 * row in turn holds two inner lists, for texts and for gifts. The inner rows own no data: they
 * reach back through a reference to their page and pick their entry from its vectors. Both arrow
 * buttons go through Turn, and the level on show is kept in readyToShowVipLevel_.
 */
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
// Declaring the name is enough here, as OnReward takes the answer by reference.
struct UserGetVipRewardResponse;
}

namespace GameUI {
// What each VIP level costs, and how players reach it.
class LobbyRechargeVIPGrowPanel final : public UIPanelBusinessBase {
    using This = LobbyRechargeVIPGrowPanel;

    struct GrowUpListItemBusiness final : UIListItemBusiness {
        void OnRefresh() override;
        Ctl<UISpriteText> levelText{this, "TxtLv"};
        Ctl<UIText> eMoneyText{this, "TxtEMoney"};
    };

    Ctl<UIPage> infoPageView{this, "InfoPageView"};
    Ctl<UIList> infoPageList{this, "InfoPageViewContent", rows<GrowUpListItemBusiness>};
    Ctl<UIHyperText> ruleContentText{this, "RuleContent"};
    Ctl<UIButton> leftButton{this, "BtnLeft", click<&This::OnLeft>},
        rightButton{this, "BtnRight", click<&This::OnRight>};

    void OnShow() override;
    void OnHide() override;
    // Left and right go to fixed pages, 0 and 1, instead of stepping from the current one.
    // Pressing the same button twice thus stays on that page, and a third page would need other
    // handlers.
    void OnLeft() { infoPageView->SetCurrentPage(0); }
    void OnRight() { infoPageView->SetCurrentPage(1); }
};

// What each VIP level grants: a page with its privileges, its gifts, and the goods that it may buy.
class LobbyRechargeVIPPrivilegePanel final : public UIPanelBusinessBase {
    using This = LobbyRechargeVIPPrivilegePanel;
    using Privileges = std::vector<const VipPrivilegeItemData*>;
    // Fixed at compile time and independent of VipItemDataMgr::GetVipItemCount(), which follows
    // the loaded table.
    static constexpr int levelCount = 8;

    // Declared ahead because of a cycle: the page names both row types in its lists, and the rows
    // hold a reference to the page.
    struct SingleInfoOneListItemBusiness;
    struct SingleGiftOneListItemBusiness;

    struct InfoPageListItemBusiness final : PanelRow<This> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void ShowGoods(int level);
        void OnBuy();

        // These vectors feed the rows of giftList and infoList, which dereference their entry
        // unchecked, so neither may contain a null pointer. The pointers don't own the entries.
        Privileges giftsItem, infosItem;
        std::optional<ShopItem> goods;   // sold to players of this level
        Ctl<UIText> vipSubTitleText{this, "VipSubTitle"}, buyButtonText{this, "BtnBuyText"},
            nowPriceText{this, "TxtNowPrice"}, oldPriceText{this, "TxtBefPrice"},
            bottomTipText{this, "TextBottomTip"};
        Ctl<UIList> infoList{this, "InfosContent", rows<SingleInfoOneListItemBusiness>},
            giftList{this, "GiftsContent", rows<SingleGiftOneListItemBusiness>};
        Ctl<UIImage> shopItemImage{this, "ImgShopItem"}, coin{this, "Coin"};
        Ctl<UITipItem> rewardTip{this, "RewardTip"};
        Ctl<UIButton> buyButton{this, "BtnBuy", click<&InfoPageListItemBusiness::OnBuy>};
    };

    struct SingleInfoOneListItemBusiness final : UIListItemBusiness {
        explicit SingleInfoOneListItemBusiness(InfoPageListItemBusiness& page) : page(page) {}
        void OnRefresh() override { infoText->SetText(Entry(page.infosItem)->PrivilegeDesc()); }
        // The page must outlive its rows, as they read its vectors on each refresh.
        InfoPageListItemBusiness& page;
        Ctl<UIText> infoText{this, "TxtInfo"};
    };

    struct SingleGiftOneListItemBusiness final : UIListItemBusiness {
        explicit SingleGiftOneListItemBusiness(InfoPageListItemBusiness& page) : page(page) {}
        // Returns a reference to the table's entry, not a copy, for the gift at this row's place
        // in the page's list.
        const VipPrivilegeItemData& Gift() const { return *Entry(page.giftsItem); }
        void OnRefresh() override;
        void OnGet();
        void OnHero();
        InfoPageListItemBusiness& page;
        Ctl<UIText> nameText{this, "TxtName"};
        Ctl<UITipItem> iconTip{this, "ImgIcon"};
        Ctl<UIImage> icon{this, "Icon"};
        Ctl<UIButton> getButton{this, "BtnGet", click<&SingleGiftOneListItemBusiness::OnGet>},
            heroButton{this, "BtnHero", click<&SingleGiftOneListItemBusiness::OnHero>};
    };

    Ctl<UIPage> pageMask{this, "PageMask"};
    Ctl<UIList> contentList{this, "Content", rows<InfoPageListItemBusiness>};
    Ctl<UIComponent> bottomButtons{this, "BottomButtons"};
    CtlRow<UIButton> jumpToButton{this, "BtnJumpTo_{0}", 4, 1};   // for levels with a gift
    Ctl<UIButton> leftButton{this, "BtnLeft", click<&This::OnLeft>},
        rightButton{this, "BtnRight", click<&This::OnRight>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnStoreAnswer(GoodsType store);
    void Refresh();
    void Show(int level);
    // Both arrows share Turn and differ just in the sign of the step, so a rule about the first or
    // last level belongs there.
    void OnLeft() { Turn(-1); }
    void OnRight() { Turn(1); }
    void Turn(int step);
    void OnJump(UIButton& button);
    void OnReward(const GameMsg::UserGetVipRewardResponse& answer);
    void OnHeroInfo();

    // Levels count from 1, as in the VIP tables, so this isn't an index into a list: level 1 has
    // index 0.
    int readyToShowVipLevel_ = 1;   // level of the current page
    // Holds bare pointers, which are good only as long as the entries they point to stay loaded.
    std::map<int, Privileges> curInfoData_;
    const VipPrivilegeItemData* curGiftItemData_ = nullptr;   // the gift whose hero or skin was opened
};
}   // namespace GameUI
