/*
 * Declares two panels: a frame with two tabs, and the presale page that is one of them. The page
 * draws its state from the presale's data and sends the bookings and collections; the buttons
 * follow the state it is given. The frame knows its pages only by their panel names, and marks the
 * tabs with red images.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/exhibition/hero_booking.h"

namespace GameUI {
// The goods of the presale: the player books them, and collects them later.
class LobbyHeroBookingPanel final : public UIPanelBusinessBase {
    using This = LobbyHeroBookingPanel;

    // One of the goods in the grid. It has no reference to the panel, unlike rows that act on
    // their screen, so whatever it shows must come from its own list item or from shared data.
    struct GridUIListItemBusiness final : UIListItemBusiness {
        void OnRefresh() override;
        Ctl<UIImage> ImgIcon{this, "ImgIcon"}, FXImg{this, "FXImg"}, ImgAdd{this, "ImgAdd"};
        Ctl<UIText> TxtLevel{this, "TxtLevel"}, TxtName{this, "TxtName"};
        Ctl<UIComponent> ComHasOwn{this, "ComHasOwn"};
        Ctl<UITipItem> uiTip{this, "UITip"};
    };
    // The strings are the names by which the controls are found, and they can differ from the
    // members: TxtPrice is "Price", TxtBtnGet is "BtnGetTxt". Renaming a member is free, changing
    // a string is not.
    Ctl<UIText> TxtTimes{this, "TxtTimes"}, TxtBuyTimes{this, "TxtBuyTimes"}, TxtNumber{this, "TxtNumber"},
        TotalSendOrgPriceText{this, "TotalSendOrgPriceText"}, TxtPrice{this, "Price"},
        TxtBtnGet{this, "BtnGetTxt"};
    Ctl<UIList> Grid{this, "Gird", rows<GridUIListItemBusiness>};
    // Booking starts in OnBook, with BuyPresaleGoodsServer as a separate step, while BtnGet is
    // bound directly to the request that collects the goods.
    Ctl<UIButton> BtnShare{this, "BtnShare", click<&This::OnShare>},
        BtnBuy{this, "BtnBuy", click<&This::OnBook>},
        BtnGet{this, "BtnGet", click<&This::BuyRewardPresaleGoodsServer>},
        BtnHelp{this, "BtnHelp", click<&This::OnHelp>}, BtnClose{this, "BtnClose", click<&This::BackUI>};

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
    // Each pair is a tab's key and the name of its panel. The keys are also the names of the two
    // radio buttons below, so both places must change together.
    Ctl<UITab> leftTab{this, "leftTab",
                       keys("HeroTimeLimit=LobbyHeroBookingPanel", "FullScale=LobbyFullScaleTaskPanel"),
                       click<&This::OnleftTabSelected>};
    Ctl<UIImage> HeroTimeLimitRedImage{this, "HeroTimeLimitRedImage"},
        FullScaleRedImage{this, "FullScaleRedImage"}, ImgHeroTimeLimit{this, "ImgHeroTimeLimit"},
        ImgFullScale{this, "ImgFullScale"};
    Ctl<UIRadio> RadioHeroTimeLimit{this, "HeroTimeLimit"}, RadioFullScale{this, "FullScale"};

    void OnShow() override;
    void OnUpdate() override;
    void OnleftTabSelected(UIRadio& tab);
    void ShowTabs();
};
}   // namespace GameUI
