/*
 * Declares the frame of the runes screen and two of its pages: one for filling the player's own
 * rune pages, one for viewing a shared page. Tabs connect them to their inner panels: an entry
 * pairs a key with the name of the panel it opens, and the code selects tabs by these keys. The
 * bodies keep no copy of the current rune page; they listen to the managers and redraw.
 */
#pragma once
#include "core/ui/forms/ui_select.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/common/top_bar.h"
#include "lobby/runes/pages/rune_rows.h"

// Key and type under which the opener passes the page's name; OnShow of the shared view reads it
// with the same constant.
inline constexpr PanelValue<std::string> sharedPageName{"RuneSharePageName"};   // of LobbyRuneInlaySharePanel
// Passed as a number and turned into text when shown.
inline constexpr PanelValue<int> sharedPageLevel{"RuneSharePageToLevel"};       // of LobbyRuneInlaySharePanel

namespace GameUI {
// The runes screen: tabs for rune pages, the shop, recommendations, draws and combining.
class LobbyRunePanel final : public UIPanelBusinessBase {
    using This = LobbyRunePanel;
    // OnTab compares these keys as text, so a renamed key must be changed there too, and in
    // whatever raises RUNEPAGE_TAB.
    Ctl<UITab> leftTab{this, "leftTab",
                       keys("RuneInlay=LobbyRuneInlayPanel", "ShopRuneStore=LobbyRuneShopPanel",
                            "RuneRecommend=LobbyRuneRecommendTabPanel", "RuneCompose=LobbyRuneComposePanel",
                            "RuneMaster=LobbyRuneMasterPanel"),
                       click<&This::OnTab>};
    Ctl<UIImage> inlayRedImage{this, "InlayRedImage"}, runeMasterRedImage{this, "RuneMasterRedImage"},
        shopRedImage{this, "ShopRedImage"};
    Ctl<UIButton> helpButton{this, "BtnHelp", click<&This::OnHelp>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnTab(UIRadio& tab);
    // The key must be one of those of leftTab.
    void OnWantedTab(const std::string& key) { leftTab->SelectRadio(key); }
    void OnShownType(RuneType type);   // the kind of runes whose chips the bar shows
    void ShowInlayRed();
    void ShowMasterRed();
    void ShowShopRed();
    void OnGuide();
    void OnHelp();

    // Set in OnInit; OnTab and OnShownType check it for null, because a tab's page can open before
    // the frame does.
    Ref<UINavigation> navigation_;
};

// Fills a rune page: its categories, and beside them details of the selection.
class LobbyRuneInlayPanel final : public UIPanelBusinessBase {
    using This = LobbyRuneInlayPanel;

    // A page in the list of pages, by its position there.
    template <class Base> struct PageName : Base {
        // Counts from 0, while page ids count from 1: place 0 shows page 1.
        void ShowPage(int place);
        Ctl<UIText> levelText{this, "LevelText"}, nameText{this, "NameText"};
    };

    // The select itself, which shows the chosen page; choosing one also makes it the current page
    // for the other panels.
    struct UISelectRunePageViewBusiness final : PageName<UISelectBusiness> {
        void OnRefresh() override { ShowPage(IndexSelected()); }
        void OnSelected(int index) override;
    };

    // A row of the opened list. It shows its own position, whichever page is selected.
    struct UISelectRunePageItemBusiness final : PageName<UISelectItemBusiness> {
        void OnRefresh() override { ShowPage(Index()); }
    };

    Ctl<UISelect> runePageSelect{this, "RunePageSelect"};
    Ctl<UIButton> addPageButton{this, "AddPageButton", click<&This::OnAdd>},
        editPageNameButton{this, "EditPageNameButton", click<&This::OnRename>},
        shareButton{this, "BtnShare", click<&This::OnShare>};
    // The keys are the printed names of the rune categories, by which OnPage opens the first
    // category that can take a rune.
    Ctl<UITab> menu{this, "Menu",
                    keys("ItConcerns=LobbyRuneCategoryPanelItConcerns",
                         "SoulIndia=LobbyRuneCategoryPanelSoulIndia",
                         "Printing=LobbyRuneCategoryPanelPrinting", "Essence=LobbyRuneCategoryPanelEssence")};
    // The keys are those that SideKey returns for the values of RunePageAuxiliaryType.
    Ctl<UITab> sideTab{
        this, "AuxilityView",
        keys("RuneInlayBagPanel=LobbyRuneInlayBagPanel", "RuneReplacePanel=LobbyRuneReplacePanel",
             "RunePageInfoPanel=LobbyRunePageInfoPanel", "RuneSkillBagPanel=LobbyRuneSkillBagPanel",
             "RuneReplaceBagPanel=LobbyRuneReplaceBagPanel")};
    // The red points, one for each category.
    Ctl<UIImage> redPoints[4] = {{this, "ItConcernsRedImag"},
                                 {this, "SoulIndiaRedImag"},
                                 {this, "PrintingRedImag"},
                                 {this, "EssenceRedImag"}};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void ShowPages();
    // Redraws names and levels without touching the selection, so it does not set the current page
    // again.
    void ShowNames() { runePageSelect->Refresh(); }
    void OnPage(Ref<RunePage> page);
    void OnSide(RunePageAuxiliaryType side);
    void ShowRedPoints();
    void ShowUpgrade(bool show);
    void OnAdd();
    void OnRename();
    void OnShare();

    // Listeners to the current page alone; cleared when the page changes and when the panel hides.
    Subscriptions pageListening_;
    // Weak, so that this reference does not keep the panel alive; ShowUpgrade tests it before
    // hiding.
    Weak<UIUniverse> upgradePanel_;
};

// A page that another player shares.
class LobbyRuneInlaySharePanel final : public UIPanelBusinessBase {
    // The same keys as in LobbyRuneInlayPanel, but leading to the panels for shared pages.
    Ctl<UITab> menu{this, "Menu",
                    keys("ItConcerns=LobbyRuneCategoryPanelItConcernsShare",
                         "SoulIndia=LobbyRuneCategoryPanelSoulIndiaShare",
                         "Printing=LobbyRuneCategoryPanelPrintingShare",
                         "Essence=LobbyRuneCategoryPanelEssenceShare")};
    // Has no entries for the rune bags, which belong to filling one's own page.
    Ctl<UITab> sideTab{this, "AuxilityView",
                       keys("RuneReplacePanel=LobbyRuneReplaceSharePanel",
                            "RunePageInfoPanel=LobbyRunePageInfoSharePanel",
                            "RuneSkillBagPanel=LobbyRuneSkillBagSharePanel")};
    Ctl<UIText> nameText{this, "NameText"}, levelText{this, "LevelText"};
    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnSide(RunePageAuxiliaryType side);
};
}   // namespace GameUI
