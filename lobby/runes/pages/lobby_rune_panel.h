#pragma once
#include "core/ui/forms/ui_select.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/home/top_bar.h"
#include "lobby/runes/pages/rune_rows.h"

// The runes screen: tabs for rune pages, the shop, recommendations, draws and combining.
class LobbyRunePanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyRunePanel;
    Ctl<GameUI::UITab> leftTab{
        this, "leftTab",
        GameUI::keys("RuneInlay=LobbyRuneInlayPanel", "ShopRuneStore=LobbyRuneShopPanel",
                     "RuneRecommend=LobbyRuneRecommendTabPanel", "RuneCompose=LobbyRuneComposePanel",
                     "RuneMaster=LobbyRuneMasterPanel"),
        GameUI::click<&This::OnTab>};
    Ctl<GameUI::UIImage> InlayRedImage{this, "InlayRedImage"}, RuneMasterRedImage{this, "RuneMasterRedImage"},
        ShopRedImage{this, "ShopRedImage"};
    Ctl<GameUI::UIButton> BtnHelp{this, "BtnHelp", GameUI::click<&This::OnHelp>};

    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;
    void OnTab(GameUI::UIRadio& tab);
    void OnWantedTab(const std::string& key) { leftTab->SelectRadio(key); }
    void OnShownType(RuneType type);   // the kind of runes whose chips the bar shows
    void ShowInlayRed();
    void ShowMasterRed();
    void ShowShopRed();
    void OnGuide();
    void OnHelp();

    Ref<GameUI::UINavigation> navigation_;
};

// Fills a rune page: its categories, and beside them details of the selection.
class LobbyRuneInlayPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyRuneInlayPanel;

    // A page in the list of pages, by its position there.
    template <class Base> struct PageName : Base {
        void ShowPage(int place);
        Ctl<GameUI::UIText> LevelText{this, "LevelText"}, NameText{this, "NameText"};
    };
    struct UISelectRunePageViewBusiness final : PageName<GameUI::UISelectBusiness> {
        void OnRefresh() override { ShowPage(IndexSelected()); }
        void OnSelected(int index) override;
    };
    struct UISelectRunePageItemBusiness final : PageName<GameUI::UISelectItemBusiness> {
        void OnRefresh() override { ShowPage(Index()); }
    };

    Ctl<GameUI::UISelect> RunePageSelect{this, "RunePageSelect"};
    Ctl<GameUI::UIButton> AddPageButton{this, "AddPageButton", GameUI::click<&This::OnAdd>},
        EditPageNameButton{this, "EditPageNameButton", GameUI::click<&This::OnRename>},
        BtnShare{this, "BtnShare", GameUI::click<&This::OnShare>};
    Ctl<GameUI::UITab> Menu{this, "Menu",
                            GameUI::keys("ItConcerns=LobbyRuneCategoryPanelItConcerns",
                                         "SoulIndia=LobbyRuneCategoryPanelSoulIndia",
                                         "Printing=LobbyRuneCategoryPanelPrinting",
                                         "Essence=LobbyRuneCategoryPanelEssence")};
    Ctl<GameUI::UITab> AuxilityView{
        this, "AuxilityView",
        GameUI::keys("RuneInlayBagPanel=LobbyRuneInlayBagPanel", "RuneReplacePanel=LobbyRuneReplacePanel",
                     "RunePageInfoPanel=LobbyRunePageInfoPanel", "RuneSkillBagPanel=LobbyRuneSkillBagPanel",
                     "RuneReplaceBagPanel=LobbyRuneReplaceBagPanel")};
    // The red points, one for each category.
    Ctl<GameUI::UIImage> redPoints[4] = {{this, "ItConcernsRedImag"},
                                         {this, "SoulIndiaRedImag"},
                                         {this, "PrintingRedImag"},
                                         {this, "EssenceRedImag"}};

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void ShowPages();
    void ShowNames() { RunePageSelect->Refresh(); }
    void OnPage(Ref<RunePage> page, Ref<RunePage>);
    void OnSide(RunePageAuxiliaryType side, RunePageAuxiliaryType);
    void ShowRedPoints();
    void ShowUpgrade(bool show);
    void OnAdd();
    void OnRename();
    void OnShare();

    Subscriptions pageListening_;
    Weak<UIUniverse> upgrade_;
};

// A page that another player shares.
class LobbyRuneInlaySharePanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    Ctl<GameUI::UITab> Menu{this, "Menu",
                            GameUI::keys("ItConcerns=LobbyRuneCategoryPanelItConcernsShare",
                                         "SoulIndia=LobbyRuneCategoryPanelSoulIndiaShare",
                                         "Printing=LobbyRuneCategoryPanelPrintingShare",
                                         "Essence=LobbyRuneCategoryPanelEssenceShare")};
    Ctl<GameUI::UITab> AuxilityView{this, "AuxilityView",
                                    GameUI::keys("RuneReplacePanel=LobbyRuneReplaceSharePanel",
                                                 "RunePageInfoPanel=LobbyRunePageInfoSharePanel",
                                                 "RuneSkillBagPanel=LobbyRuneSkillBagSharePanel")};
    Ctl<GameUI::UIText> NameText{this, "NameText"}, LevelText{this, "LevelText"};
    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;
    void OnSide(RunePageAuxiliaryType side, RunePageAuxiliaryType);
};
