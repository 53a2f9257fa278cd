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

// The sources of a nameplate's score, and how much the player has from each.
class LobbyNameplatePointFromPanel final : public GameUI::UIPanelBusinessBase {
    struct NameplatePointFromUIListItemBusiness final : GameUI::UIListItemBusiness {
        explicit NameplatePointFromUIListItemBusiness(LobbyNameplatePointFromPanel& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnGoto();
        GameUI::Ctl<GameUI::UIImage> ImgFromType{this, "ImgFromType"};
        GameUI::Ctl<GameUI::UIText> TxtFromType{this, "TxtFromType"}, TxtPoint{this, "TxtPoint"},
            TxtMax{this, "TxtMax"};
        GameUI::Ctl<GameUI::UIButton> BtnGoto{this, "BtnGoto",
                                              GameUI::click<&NameplatePointFromUIListItemBusiness::OnGoto>};
        LobbyNameplatePointFromPanel& panel;
    };
    GameUI::Ctl<GameUI::UIButton> CloseBtn{this, "CloseBtn",
                                           GameUI::click<&LobbyNameplatePointFromPanel::CloseUI>};
    GameUI::Ctl<GameUI::UIList> Connect{this, "Connect", GameUI::rows<NameplatePointFromUIListItemBusiness>};
    void OnShow() override { Connect->SetCount(NpScoreGetDataMgr::Count()); }
};

// The rewards for the score, in a row, with a bar below that shows the player's progress.
class LobbyNameplatePointRewardPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyNameplatePointRewardPanel;
    using GetItemData = GameUI::GetItemData;
    class PointListUIListItemBusiness;
    // Contents of the last large reward in the row.
    struct RewardListUIListItemBusiness final : GameUI::UIListItemBusiness {
        explicit RewardListUIListItemBusiness(LobbyNameplatePointRewardPanel& panel) : panel(panel) {}
        void OnRefresh() override;
        Ctl<GameUI::UIText> TxtName{this, "TxtName"};
        Ctl<GameUI::UIImage> ImgIcon{this, "ImgIcon"};
        Ctl<GameUI::UITipItem> TipsComponet{this, "TipsComponet"};
        LobbyNameplatePointRewardPanel& panel;
    };

    Ctl<GameUI::UIImage> ImgFillBar{this, "ImgFillBar"};
    Ctl<GameUI::UIList> PointList{this, "PointList"},
        RewardList{this, "RewardList", GameUI::rows<RewardListUIListItemBusiness>};
    Ctl<GameUI::UIFxImage> AddFxImg{this, "AddFxImg", GameUI::optional};
    Ctl<GameUI::UIScroll> ScrollView{this, "ScrollView"};

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void OnHide() override { PointList->SetCount(0); }
    void OnUpdate() override;
    void RefreshPanel();
    void RefreshPoints();
    void RefreshRows() { PointList->RefreshAll(); }
    void OnScore(int score, int last);
    float FillOf(int score) const;   // how full the bar is at that score
    void Claim(int index);
    void ShowReceived();
    void OnGot();
    void OnGuideFrame();

    std::vector<const NpScoreRewardData*> steps_;
    std::vector<GetItemData> rewards_;   // the rewards of steps_
    const NpScoreRewardData* big_ = nullptr;
    std::vector<GetItemData> recordGetItem_;     // claimed rewards in the open window
    float shown_ = 0, wanted_ = 0, speed_ = 0;   // the bar's fill while it moves
    bool moves_ = false;

public:
    const std::vector<GetItemData>& Rewards() const { return rewards_; }
};

// Explains the use of nameplates with pictures, one after another.
class LobbyNamePlateGuildMsgPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyNamePlateGuildMsgPanel;
    struct PageContentUIListItemBusiness final : GameUI::UIListItemBusiness {
        explicit PageContentUIListItemBusiness(LobbyNamePlateGuildMsgPanel& panel) : panel(panel) {}
        void OnRefresh() override;
        Ctl<GameUI::UIImage> Img{this, "Img"};
        LobbyNamePlateGuildMsgPanel& panel;
    };
    Ctl<GameUI::UIButton> LastBtn{this, "LastBtn", GameUI::click<&This::OnLast>},
        NextBtn{this, "NextBtn", GameUI::click<&This::OnNext>},
        OkBtn{this, "OkBtn", GameUI::click<&This::CloseUI>};
    Ctl<GameUI::UIPage> BillBoard{this, "BillBoard"};
    Ctl<GameUI::UIList> PageContent{this, "PageContent", GameUI::rows<PageContentUIListItemBusiness>};

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override { ShowButtons(); }
    void OnLast() { Turn(-1); }
    void OnNext() { Turn(1); }
    void Turn(int by);
    void ShowButtons();

    NPBillboardManifest manifest_;
    int page_ = 0;
};
