#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/exhibition/hero_booking.h"

// The goods of the presale: the player books them, and collects them later.
class LobbyHeroBookingPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyHeroBookingPanel;

    struct GridUIListItemBusiness final : GameUI::UIListItemBusiness {
        void OnRefresh() override;
        Ctl<GameUI::UIImage> m_ImgIcon{this, "ImgIcon"}, m_fximg{this, "FXImg"}, m_addimg{this, "ImgAdd"};
        Ctl<GameUI::UIText> m_TxtLevel{this, "TxtLevel"}, m_TxtName{this, "TxtName"};
        Ctl<GameUI::UIComponent> ComHasOwn{this, "ComHasOwn"};
        Ctl<GameUI::UITipItem> uiTip{this, "UITip"};
    };
    Ctl<GameUI::UIText> m_TxtTimes{this, "TxtTimes"}, m_TxtBuyTimes{this, "TxtBuyTimes"},
        m_TxtNumber{this, "TxtNumber"}, m_TotalSendOrgPriceText{this, "TotalSendOrgPriceText"},
        TxtPrice{this, "Price"}, TxtBtnGet{this, "BtnGetTxt"};
    Ctl<GameUI::UIList> m_Grid{this, "Gird", GameUI::rows<GridUIListItemBusiness>};
    Ctl<GameUI::UIButton> m_BtnShare{this, "BtnShare", GameUI::click<&This::OnShare>},
        m_BtnBuy{this, "BtnBuy", GameUI::click<&This::OnBook>},
        BtnGet{this, "BtnGet", GameUI::click<&This::BuyRewardPresaleGoodsServer>},
        BtnHelp{this, "BtnHelp", GameUI::click<&This::OnHelp>},
        BtnClose{this, "BtnClose", GameUI::click<&This::BackUI>};

    void OnShow() override;
    void OnRefreshListView();
    void SetViewData();
    void OnRefreshTxtNumberView();
    void OnShowBtnActiveState(HeroBookingDataMgr::State state, HeroBookingDataMgr::State);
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
class LobbyHeroBookingTabPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyHeroBookingTabPanel;
    Ctl<GameUI::UITab> m_leftTab{
        this, "leftTab",
        GameUI::keys("HeroTimeLimit=LobbyHeroBookingPanel", "FullScale=LobbyFullScaleTaskPanel"),
        GameUI::click<&This::OnleftTabSelected>};
    Ctl<GameUI::UIImage> HeroTimeLimitRedImage{this, "HeroTimeLimitRedImage"},
        FullScaleRedImage{this, "FullScaleRedImage"}, ImgHeroTimeLimit{this, "ImgHeroTimeLimit"},
        ImgFullScale{this, "ImgFullScale"};
    Ctl<GameUI::UIRadio> RadioHeroTimeLimit{this, "HeroTimeLimit"}, RadioFullScale{this, "FullScale"};

    void OnShow() override;
    void OnUpdate() override;
    void OnleftTabSelected(GameUI::UIRadio& tab);
    void ShowTabs();
};
