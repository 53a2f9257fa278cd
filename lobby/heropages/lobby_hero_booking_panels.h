/*
 * Declares a pair of panels, one the frame and the other one of its contents. The frame's tab list
 * pairs a radio's key with the name of the panel that stands for it, and bookingTab carries such a
 * key when a screen is opened. Controls are declared together with the name of their element and,
 * where they react to a click, with their handler.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/heropages/hero_booking.h"

// The two values are the keys that leftTab uses below, so renaming a key means changing it in both
// places.
inline constexpr PanelValue<std::string> bookingTab{"RadioKey"};   // "HeroTimeLimit" or "FullScale"

namespace GameUI {
// The goods of the presale: the player books them, and collects them later.
class LobbyHeroBookingPanel final : public UIPanelBusinessBase {
    using This = LobbyHeroBookingPanel;

    // The row type of goodsList, handed to the list through rows<>.
    struct GridUIListItemBusiness final : UIListItemBusiness {
        void OnRefresh() override;
        Ctl<UIImage> iconImage{this, "ImgIcon"}, effect{this, "FXImg"}, addImage{this, "ImgAdd"};
        Ctl<UIText> levelText{this, "TxtLevel"}, nameText{this, "TxtName"};
        Ctl<UIComponent> hasOwn{this, "ComHasOwn"};
        Ctl<UITipItem> tip{this, "UITip"};
    };

    Ctl<UIText> timesText{this, "TxtTimes"}, buyTimesText{this, "TxtBuyTimes"}, numberText{this, "TxtNumber"},
        totalSendOrgPriceText{this, "TotalSendOrgPriceText"}, priceText{this, "Price"},
        getButtonText{this, "BtnGetTxt"};
    Ctl<UIList> goodsList{this, "Gird", rows<GridUIListItemBusiness>};
    // Booking and collecting have separate handlers. BtnBuy leads to OnBook, whereas BtnGet is
    // bound directly to BuyRewardPresaleGoodsServer.
    Ctl<UIButton> shareButton{this, "BtnShare", click<&This::OnShare>},
        buyButton{this, "BtnBuy", click<&This::OnBook>},
        getButton{this, "BtnGet", click<&This::BuyRewardPresaleGoodsServer>},
        helpButton{this, "BtnHelp", click<&This::OnHelp>},
        closeButton{this, "BtnClose", click<&This::BackUI>};

    void OnShow() override;
    void OnRefreshListView();
    void SetViewData();
    void OnRefreshTxtNumberView();
    void OnShowBtnActiveState(HeroBookingDataMgr::State state);
    void ShowBooked();
    void ShowTaken();
    void ShowTooLate();
    void OnShare();
    void OnHelp();
    void OnBook();
    void BuyPresaleGoodsServer();
    void BuyRewardPresaleGoodsServer();
};

// The frame around LobbyHeroBookingPanel. Its other tab is the task that all players do together.
class LobbyHeroBookingTabPanel final : public UIPanelBusinessBase {
    using This = LobbyHeroBookingTabPanel;
    // The left side of a pair is also the name of a radio declared below, so "FullScale" is at
    // once a tab key, a radio and a value of bookingTab.
    Ctl<UITab> leftTab{this, "leftTab",
                       keys("HeroTimeLimit=LobbyHeroBookingPanel", "FullScale=LobbyFullScaleTaskPanel"),
                       click<&This::OnleftTabSelected>};
    Ctl<UIImage> heroTimeLimitRedImage{this, "HeroTimeLimitRedImage"},
        fullScaleRedImage{this, "FullScaleRedImage"}, heroTimeLimitImage{this, "ImgHeroTimeLimit"},
        fullScaleImage{this, "ImgFullScale"};
    Ctl<UIRadio> radioHeroTimeLimit{this, "HeroTimeLimit"}, radioFullScale{this, "FullScale"};

    void OnShow() override;
    void OnUpdate() override;
    void OnleftTabSelected(UIRadio& tab);
    void ShowTabs();
};
}   // namespace GameUI
