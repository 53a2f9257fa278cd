#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/home/top_bar.h"
#include "lobby/profile/name_bar.h"
#include "lobby/records/battle_details.h"
#include "lobby/scoreboard/trend_line.h"

// The values that can be compared after a battle: their icons, their names and the steps of their scales.
struct AnalysesHelper {
    static int GetSpace(AnalysesType type);
    static std::string GetImage(AnalysesType type);   // empty if there is none; the name, too
    static std::string GetName(AnalysesType type);    // a key
};

// Compares the players of a battle by one value at a time, with a bar for each.
class LobbyBattleAnalysPanelNew final : public GameUI::UIPanelBusinessBase {
    using This = LobbyBattleAnalysPanelNew;
    template <class T> using Ctl = GameUI::Ctl<T>;
    class HeroRow final : public GameUI::UIListItemBusiness {
        Ctl<GameUI::UIComponent> MainPanel{this, "MainPanel"}, SelfBg{this, "HeadBgImage2"};
        Ctl<GameUI::UIImage> ImageHero{this, "ImageHero"};
        Ctl<GameUI::UINameBar> NameText{this, "NameText"};
        // Bars for the player, their team and the opponents; only one of them is visible.
        Ctl<GameUI::UIImage> self{this, "DataScrollbar_Self"}, team{this, "DataScrollbar_Team"},
            enemy{this, "DataScrollbar_Enemy"};
        Ctl<GameUI::UIText> selfText{this, "DataScrollbar_SelfAnalysText"},
            teamText{this, "DataScrollbar_TeamAnalysText"}, enemyText{this, "DataScrollbar_EnemyAnalysText"};

    public:
        explicit HeroRow(LobbyBattleAnalysPanelNew& panel) : panel_(panel) {}
        void OnRefresh() override;

    private:
        LobbyBattleAnalysPanelNew& panel_;
    };
    class TypeRow final : public GameUI::UIListItemBusiness {
        Ctl<GameUI::UIComponent> Image2{this, "Image2"};   // behind the selected one
        Ctl<GameUI::UIImage> AnalysImage{this, "AnalysImage"};
        Ctl<GameUI::UIText> AnalysText{this, "AnalysText"};
        void OnRefresh() override;
        void OnClick() override;
    };

    Ctl<GameUI::UIList> allyUIList{this, "allyUIList", GameUI::rows<HeroRow>};
    Ctl<GameUI::UIList> rivalUIList{this, "rivalUIList", GameUI::rows<HeroRow>};
    Ctl<GameUI::UIList> typesUIList{this, "typesUIList", GameUI::rows<TypeRow>};
    GameUI::CtlRow<GameUI::UIText> labels{this, "TopNodeText{0}", 6, 1};   // of the scale
    // The scale's last line in each list, for a scale with six labels.
    Ctl<GameUI::UIImage> UILayoutTeam5{this, "UILayoutTeam5"}, UILayoutEnemy5{this, "UILayoutEnemy5"};
    Ctl<GameUI::UIComponent> AnalysesBgView{this, "AnalysesBgView"},
        AnalysesGraphicView{this, "BattleAnalysHeroView"}, DrawLineView{this, "AnalysesDrawLineView"};
    const Ref<AnalysesDrawLineView> trend_ = make<AnalysesDrawLineView>(this, this, 1);   // for spectators

    void OnInit(GameUI::UIPanel& panel) override;
    void OnDeinit() override;
    void OnShow() override;
    void OnHide() override { trend_->Clear(); }
    void OnAnalysesType(AnalysesType type, AnalysesType);
    void Refresh();
    void OnBackBattleResult();
    static AnalysesModel& Model() { return *BaseDetailsDataMgr::Instance().analysesModel; }
    static float GetMaxValue();   // the end of the scale
    Ref<GameUI::UINavigation> navigation_;
};
