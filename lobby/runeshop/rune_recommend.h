/*
 * Declares a hero picker with two tabs, the contents of those tabs and the dialog that buys a
 * suggested rune. The picker and the tab contents hold no pointers to each other: they communicate
 * through events and the hero ids kept in RuneShareMgr. Rows keep no data of their own but look it
 * up by their index, so a list's source must be in place before its rows refresh. The content
 * panels hold their event subscriptions in a member from OnStart until OnEnd.
 */
#pragma once
#include "core/assets/ui_asset_set.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/lists/ui_page.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/profile/name_bar.h"
#include "lobby/runes/pages/rune_rows.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"

namespace GameUI {
// Runes for a hero: recommended sets, and the pages of players who win a lot with the hero. Both tabs follow
// the hero chosen here.
class LobbyRuneRecommendTabPanel final : public UIPanelBusinessBase {
    using This = LobbyRuneRecommendTabPanel;
    using Role = GameData::HeroOccupationType;

    // Used by both hero lists. They share heroes_, so a row's index is meaningful only in the list
    // that Fill showed last.
    struct HeroRow final : PanelRow<This> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<UIImage> headImage{this, "ImageHead"}, lockImage{this, "LockImage"};
        Ctl<UIComponent> selectBg{this, "SelectBg"};
        Ctl<UIText> nameText{this, "name"};
    };

    // The part before the equals sign is the key that OnTab compares; the part after it names the
    // panel that belongs to the tab.
    Ctl<UITab> runeRecommendTabPanelRadioGroup{
        this, "RuneRecommendTabPanelRadioGroup",
        keys("RuneRecommend=LobbyRuneRecommendPanel", "GreatShare=LobbyRuneGreatSharePanel"),
        click<&This::OnTab>};
    Ctl<UIList> heroList{this, "lstHero", rows<HeroRow>},
        fullHeroList{this, "lstFullHero", rows<HeroRow>};   // one row of heroes; all heroes at once
    Ctl<UIComponent> runeHeroListPanel{this, "RuneHeroListPanel"}, fullHeroPanel{this, "comFullHeroPanel"};
    // Bound straight to Fill, which reads the toggle's state itself.
    Ctl<UICheckBox> haveToggle{this, "HaveToggle", click<&This::Fill>};
    Ctl<UIRadioGroup> heroTypeGroup{this, "rgHeroType",
                                    keys("All", "Soldier", "Tank", "Assassin", "Magic", "Shooter", "Assist"),
                                    click<&This::OnRole>};
    // The last two buttons leave the full view and return to the short row; they don't close the
    // panel.
    Ctl<UIButton> expandButton{this, "ExpandButton", click<&This::OnExpand>},
        okButton{this, "okBtn", click<&This::OnClose>},
        retractHeroViewButton{this, "RetractHeroViewBtn", click<&This::OnClose>};

    void OnShow() override;
    void OnHide() override;
    void OnGoods(GoodsType store);
    void OnTab(UIRadio& tab);
    void OnRole(UIRadio& radio);
    void OnExpand() { ShowAll(true); }
    void OnClose() { ShowAll(false); }
    void ShowAll(bool all);
    void Fill();
    static int& LastShownHero();   // the hero last shown on the current tab

    // Borrowed records in the order of the rows. Fill searches this vector to turn a hero id into
    // a row index, so it must match what the list shows.
    std::vector<const HeroItemData*> heroes_;
    // Keeps its value while the short row is shown, so the full view opens again with the same
    // role.
    Role role_{};
    bool all_ = false;
};

// Recommends up to five sets of four runes.
class LobbyRuneRecommendPanel final : public UIPanelBusinessBase {
    using This = LobbyRuneRecommendPanel;

    struct Row final : PanelRow<This> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnClick() override;
        // Turns the row's rune id into its record; null if the table has no such rune, which
        // callers have to check.
        const RuneItemData* Shown() const;
        Ctl<UIText> nameText{this, "txtName"}, descText{this, "txtDesc"}, haveText{this, "txtHave"};
        Ctl<UIImage> iconImage{this, "imgIco"};
    };

    Ctl<UIText> recommendedTitleText{this, "txtRecommTitle"};
    // Five controls numbered from 1, while the array counts from 0: txtFixed1 and Fixed1 are at
    // index 0 and belong to the first set.
    CtlRow<UIText> fixedText{this, "txtFixed{0}", 5, 1};
    CtlRow<UIRadio> fixed{this, "Fixed{0}", 5, 1};
    Ctl<UIRadioGroup> fixedGroup{this, "rgFixed", click<&This::OnSet>};
    Ctl<UIList> recommendedList{this, "lstRecomm", rows<Row>};

    void OnShow() override;
    void OnStart() override;
    void OnEnd() override { listening_.Clear(); }
    void OnHero(int heroId);
    void OnSet(UIRadio& radio);
    void ShowSet(std::size_t set);
    // A purchase changes how many copies the player has but not the suggestions, so redrawing the
    // rows is enough.
    void OnBought() { recommendedList->RefreshAll(); }

    // Null until a hero with recommendations has been chosen; ShowSet does nothing before that.
    const RuneRecommendData* data_ = nullptr;
    // Rune ids of the set on screen, kept here because the rows read them after ShowSet has
    // returned.
    std::array<int, 4> runes_{};
    Subscriptions listening_;
};

// Buys a recommended rune: the player chooses its level, the number and the currency.
class MessageRuneRecommBuyPanel final : public MessageBuyItemPanel {
    // The keys are level numbers as text, which OnLevel parses.
    Ctl<UIRadioGroup> radioGroup{this, "radioGroup", click<&MessageRuneRecommBuyPanel::OnLevel>};
    void OnShow() override;
    void OnLevel(UIRadio& radio);
    int firstLevelId_ = 0;   // id of the rune at level 1
};

// The pages of players who win a lot with the hero.
class LobbyRuneGreatSharePanel final : public UIPanelBusinessBase {
    // Reads the pages from RuneGreatShareMgr and not from the panel, so it needs no reference to
    // the panel.
    struct Row final : UIListItemBusiness {
        struct AttrRow final : UIListItemBusiness {
            // The list inside a row creates these with that row as argument, which is how an
            // attribute finds its page.
            explicit AttrRow(Row& row) : row(row) {}
            void OnRefresh() override;
            // A reference, so the outer row must live longer than its attribute rows.
            Row& row;
            Ctl<UIText> nameText{this, "Name"};
            Ctl<UIHyperText> valueText{this, "Value"};
        };

        void OnRefresh() override;
        void OnView();
        const RuneGreatShareData* Shown() const;
        Ctl<UIImage> iconImage{this, "ImgIcon"};
        Ctl<UISpriteText> rankText{this, "TxtRank"};
        Ctl<UIText> winsText{this, "TxtWins"}, oddsText{this, "TxtOdds"},
            runeLevelCountText{this, "TxtRuneLevelCount"};
        Ctl<UINameBar> nameBar{this, "NameBar"};
        Ctl<UIList> runePageAttrList{this, "RunePageAttrList", rows<AttrRow>};
        Ctl<UIButton> toViewButton{this, "BtnToView", click<&Row::OnView>};
    };

    Ctl<UIList> recommendedList{this, "lstRecomm", rows<Row>};
    Ctl<UIScroll> scrollView{this, "ScrollView"};
    Ctl<UIComponent> searchTipPanel{this, "PanelSearchTip"};
    void OnStart() override;
    // Shows the pages already held. Asking for new ones is left to OnStart and the hero event.
    void OnShow() override { Refresh(); }
    void OnEnd() override { listening_.Clear(); }
    void RequestRunePages(int heroId);
    void Refresh();
    Subscriptions listening_;
};
}   // namespace GameUI
