#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_exhibition_image.h"
#include "core/ui/lists/ui_page.h"
#include "core/ui/ui_list_item.h"
#include "lobby/recharge/events.h"
#include "lobby/recharge/recharge_tables.h"

namespace GameMsg {
struct ItemGetPayRewardResponse;
}

namespace GameUI {
// The rewards of the first recharge, in two packs with a page each: the player buys one, and then claims its
// rewards. The pages turn by themselves until they are touched or a pack has been bought.
class LobbyFirstRechargePanel final : public UIPanelBusinessBase {
    using This = LobbyFirstRechargePanel;

    // A reward. Its cell is called Gift_{tier}_Icon_{place}.
    struct RewardCell final : UIListItemBusiness {
        RewardCell(This& panel, const RechargeFirstData& reward) : panel(panel), reward(reward) {}
        void OnRefresh() override;
        void OnIcon();
        This& panel;
        const RechargeFirstData& reward;
        int actor = 0;   // the figure of a hero or skin, shown after a tap; 0: none
        Ctl<UIImage> image{this, "Image"};
        Ctl<UIText> levelText{this, "Level"}, countText{this, "Count"}, nameText{this, "Name"};
        Ctl<UIButton> iconButton{this, "Icon", click<&RewardCell::OnIcon>};
    };

    Ctl<UIButton> closeButton{this, "BtnClose", click<&This::BackUI>},
        get1Button{this, "BtnGet1", click<&This::OnGet1>}, get2Button{this, "BtnGet2", click<&This::OnGet2>},
        heroButton{this, "BtnHero", click<&This::OnHero>},
        videoButton{this, "BtnVedio", click<&This::OnVideo>};
    Ctl<UIImage> get1ButtonRedImage{this, "BtnGet1RedImage"}, get2ButtonRedImage{this, "BtnGet2RedImage"},
        bgLeft{this, "BgLeft"}, bgRight{this, "BgRight"};
    Ctl<UIText> get1ButtonText{this, "BtnGet1Text"}, get2ButtonText{this, "BtnGet2Text"};
    Ctl<UIExhibitionImage> heroPicture3D{this, "HeroPicture3D"};
    Ctl<UIPage> tapScrollView{this, "TapScrollView"};
    Ctl<UIComponent> tapScrollViewContent{this, "TapScrollViewContent"};
    CtlRow<UIComponent> subRect{this, "SubRect{0}", 2, 1};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override { StopTurning(); }
    void OnUpdate() override;
    void BackUI() override;
    void PlacePages();
    void ShowRewards();
    void ShowState();
    void ShowPage();   // the hero of the current page, however it was turned
    void StopTurning();
    void TurnPage();
    void OnGet1() { BuyOrTake(1); }
    void OnGet2() { BuyOrTake(2); }
    void BuyOrTake(int tier);
    void OnTaken(const GameMsg::ItemGetPayRewardResponse& answer);
    void OnPaid() { Raise(LobbyEvent::LOBBY_PAY_CHECK_DELAY_SHOW); }
    void OnHero();
    void OnVideo();

    Vector2 laidOutSize_;
    const RechargeFirstData* selected_ = nullptr;
    int page_ = 0;
    Ref<ITimer> pageTimer_;
    std::int64_t lastTurnAt_ = 0;   // of the page, which turns by itself
};
}   // namespace GameUI
