#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/graphics/ui_fill_mesh.h"
#include "core/ui/lists/ui_grid_layout.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_page.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/profile/np_score_tables.h"
#include "lobby/profile/profile_records.h"

namespace GameUI {
// The sources of a nameplate's score, and how much the player has from each.
class LobbyNameplatePointFromPanel final : public UIPanelBusinessBase {
    struct NameplatePointFromUIListItemBusiness final : PanelRow<LobbyNameplatePointFromPanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnGoto();
        Ctl<UIImage> fromTypeImage{this, "ImgFromType"};
        Ctl<UIText> fromTypeText{this, "TxtFromType"}, pointText{this, "TxtPoint"}, maxText{this, "TxtMax"};
        Ctl<UIButton> gotoButton{this, "BtnGoto", click<&NameplatePointFromUIListItemBusiness::OnGoto>};
    };

    Ctl<UIButton> closeButton{this, "CloseBtn", click<&LobbyNameplatePointFromPanel::CloseUI>};
    Ctl<UIList> connectList{this, "Connect", rows<NameplatePointFromUIListItemBusiness>};
    void OnShow() override { connectList->SetCount(NpScoreGetDataMgr::Count()); }
};

// The rewards for the score, in a row, with a bar below that shows the player's progress.
class LobbyNameplatePointRewardPanel final : public UIPanelBusinessBase {
    using This = LobbyNameplatePointRewardPanel;
    class PointListUIListItemBusiness;

    // Contents of the last large reward in the row.
    struct RewardListUIListItemBusiness final : PanelRow<LobbyNameplatePointRewardPanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        Ctl<UIText> nameText{this, "TxtName"};
        Ctl<UIImage> iconImage{this, "ImgIcon"};
        Ctl<UITipItem> tip{this, "TipsComponet"};
    };

    Ctl<UIImage> fillBarImage{this, "ImgFillBar"};
    Ctl<UIList> pointList{this, "PointList"},
        rewardList{this, "RewardList", rows<RewardListUIListItemBusiness>};
    Ctl<UIFxImage> addEffect{this, "AddFxImg", optional};
    Ctl<UIScroll> scrollView{this, "ScrollView"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override { pointList->SetCount(0); }
    void OnUpdate() override;
    void RefreshPanel();
    void RefreshPoints();
    void RefreshRows() { pointList->RefreshAll(); }
    void OnScore(int score, int last);
    float FillOf(int score) const;   // how full the bar is at that score
    void Claim(int index);
    void ShowReceived();
    void OnGot();
    void OnGuideFrame();

    std::vector<const NpScoreRewardData*> steps_;
    std::vector<GetItemData> rewards_;   // the rewards of steps_
    const NpScoreRewardData* bigReward_ = nullptr;
    std::vector<GetItemData> recordGetItem_;         // claimed rewards in the open window
    float shown_ = 0, targetFill_ = 0, speed_ = 0;   // the bar's fill while it moves
    bool isMoving_ = false;

public:
    const std::vector<GetItemData>& Rewards() const { return rewards_; }
};

// Explains the use of nameplates with pictures, one after another.
class LobbyNamePlateGuildMsgPanel final : public UIPanelBusinessBase {
    using This = LobbyNamePlateGuildMsgPanel;

    struct PageContentUIListItemBusiness final : PanelRow<LobbyNamePlateGuildMsgPanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        Ctl<UIImage> image{this, "Img"};
    };

    Ctl<UIButton> lastButton{this, "LastBtn", click<&This::OnLast>},
        nextButton{this, "NextBtn", click<&This::OnNext>}, okButton{this, "OkBtn", click<&This::CloseUI>};
    Ctl<UIPage> billBoard{this, "BillBoard"};
    Ctl<UIList> pageList{this, "PageContent", rows<PageContentUIListItemBusiness>};

    void OnInit(UIPanel&) override;
    void OnShow() override { ShowButtons(); }
    void OnLast() { Turn(-1); }
    void OnNext() { Turn(1); }
    void Turn(int step);
    void ShowButtons();

    NPBillboardManifest manifest_;
    int page_ = 0;
};
}   // namespace GameUI
