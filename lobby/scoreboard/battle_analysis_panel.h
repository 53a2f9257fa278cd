#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/common/top_bar.h"
#include "lobby/profile/name_bar.h"
#include "lobby/records/battle_details.h"
#include "lobby/scoreboard/trend_line.h"

// The values that can be compared after a battle: their icons, their names and the steps of their scales.
struct AnalysesHelper {
    static int GetSpace(AnalysesType type);
    static std::string GetImage(AnalysesType type);   // empty if there is none; the name, too
    static std::string GetName(AnalysesType type);    // a key
};

namespace GameUI {
// Compares the players of a battle by one value at a time, with a bar for each.
class LobbyBattleAnalysPanelNew final : public UIPanelBusinessBase {
    using This = LobbyBattleAnalysPanelNew;

    class HeroRow final : public PanelRow<LobbyBattleAnalysPanelNew> {
        Ctl<UIComponent> mainPanel{this, "MainPanel"}, selfBg{this, "HeadBgImage2"};
        Ctl<UIImage> heroImage{this, "ImageHero"};
        Ctl<UINameBar> nameBar{this, "NameText"};
        // Bars for the player, their team and the opponents; only one of them is visible.
        Ctl<UIImage> self{this, "DataScrollbar_Self"}, team{this, "DataScrollbar_Team"},
            enemy{this, "DataScrollbar_Enemy"};
        Ctl<UIText> selfText{this, "DataScrollbar_SelfAnalysText"},
            teamText{this, "DataScrollbar_TeamAnalysText"}, enemyText{this, "DataScrollbar_EnemyAnalysText"};

    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
    };

    class TypeRow final : public UIListItemBusiness {
        Ctl<UIComponent> image2{this, "Image2"};   // behind the selected one
        Ctl<UIImage> analysImage{this, "AnalysImage"};
        Ctl<UIText> analysText{this, "AnalysText"};
        void OnRefresh() override;
        void OnClick() override;
    };

    Ctl<UIList> allyList{this, "allyUIList", rows<HeroRow>};
    Ctl<UIList> rivalList{this, "rivalUIList", rows<HeroRow>};
    Ctl<UIList> typeList{this, "typesUIList", rows<TypeRow>};
    CtlRow<UIText> labels{this, "TopNodeText{0}", 6, 1};   // of the scale
    // The scale's last line in each list, for a scale with six labels.
    Ctl<UIImage> layoutTeam5{this, "UILayoutTeam5"}, layoutEnemy5{this, "UILayoutEnemy5"};
    Ctl<UIComponent> analysesBgView{this, "AnalysesBgView"},
        analysesGraphicView{this, "BattleAnalysHeroView"}, drawLineView{this, "AnalysesDrawLineView"};
    const Ref<AnalysesDrawLineView> trend_ = make<AnalysesDrawLineView>(this, this, 1);   // for spectators

    void OnInit(UIPanel& panel) override;
    void OnDeinit() override;
    void OnShow() override;
    void OnHide() override { trend_->Clear(); }
    void OnAnalysesType(AnalysesType type);
    void Refresh();
    void OnBackBattleResult();
    static AnalysesModel& Model() { return *BaseDetailsDataMgr::Instance().analysesModel; }
    static float GetMaxValue();   // the end of the scale
    Ref<UINavigation> navigation_;
};
}   // namespace GameUI
