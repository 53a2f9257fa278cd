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

// Runes for a hero: recommended sets, and the pages of players who win a lot with the hero. Both tabs follow
// the hero chosen here.
class LobbyRuneRecommendTabPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyRuneRecommendTabPanel;
    using Role = GameData::HeroOccupationType;
    struct HeroRow final : GameUI::UIListItemBusiness {
        explicit HeroRow(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        This& panel;
        Ctl<GameUI::UIImage> ImageHead{this, "ImageHead"}, LockImage{this, "LockImage"};
        Ctl<GameUI::UIComponent> SelectBg{this, "SelectBg"};
        Ctl<GameUI::UIText> name{this, "name"};
    };
    Ctl<GameUI::UITab> RuneRecommendTabPanelRadioGroup{
        this, "RuneRecommendTabPanelRadioGroup",
        GameUI::keys("RuneRecommend=LobbyRuneRecommendPanel", "GreatShare=LobbyRuneGreatSharePanel"),
        GameUI::click<&This::OnTab>};
    Ctl<GameUI::UIList> lstHero{this, "lstHero", GameUI::rows<HeroRow>},
        lstFullHero{this, "lstFullHero", GameUI::rows<HeroRow>};   // one row of heroes; all heroes at once
    Ctl<GameUI::UIComponent> RuneHeroListPanel{this, "RuneHeroListPanel"},
        comFullHeroPanel{this, "comFullHeroPanel"};
    Ctl<GameUI::UICheckBox> HaveToggle{this, "HaveToggle", GameUI::click<&This::OnOwnedOnly>};
    Ctl<GameUI::UIRadioGroup> rgHeroType{
        this, "rgHeroType", GameUI::keys("All", "Soldier", "Tank", "Assassin", "Magic", "Shooter", "Assist"),
        GameUI::click<&This::OnRole>};
    Ctl<GameUI::UIButton> ExpandButton{this, "ExpandButton", GameUI::click<&This::OnExpand>},
        okBtn{this, "okBtn", GameUI::click<&This::OnClose>},
        RetractHeroViewBtn{this, "RetractHeroViewBtn", GameUI::click<&This::OnClose>};

    void OnShow() override;
    void OnHide() override;
    void OnGoods(GoodsType store);
    void OnTab(GameUI::UIRadio& tab);
    void OnOwnedOnly();
    void OnRole(GameUI::UIRadio& radio);
    void OnExpand() { ShowAll(true); }
    void OnClose() { ShowAll(false); }
    void ShowAll(bool all);
    void Fill();
    static int& LastShownHero();   // the hero last shown on the current tab

    std::vector<const HeroItemData*> heroes_;
    Role role_{};
    bool all_ = false;
};

// Recommends up to five sets of four runes.
class LobbyRuneRecommendPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyRuneRecommendPanel;
    struct Row final : GameUI::UIListItemBusiness {
        explicit Row(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnClick() override;
        const RuneItemData* Shown() const;
        This& panel;
        Ctl<GameUI::UIText> txtName{this, "txtName"}, txtDesc{this, "txtDesc"}, txtHave{this, "txtHave"};
        Ctl<GameUI::UIImage> imgIco{this, "imgIco"};
    };
    Ctl<GameUI::UIText> txtRecommTitle{this, "txtRecommTitle"};
    GameUI::CtlRow<GameUI::UIText> txtFixed{this, "txtFixed{0}", 5, 1};
    GameUI::CtlRow<GameUI::UIRadio> Fixed{this, "Fixed{0}", 5, 1};
    Ctl<GameUI::UIRadioGroup> rgFixed{this, "rgFixed", GameUI::click<&This::OnSet>};
    Ctl<GameUI::UIList> lstRecomm{this, "lstRecomm", GameUI::rows<Row>};

    void OnShow() override;
    void OnStart() override;
    void OnEnd() override { listening_.Clear(); }
    void OnHero(int heroId);
    void OnSet(GameUI::UIRadio& radio);
    void ShowSet(std::size_t set);
    void OnBought() { lstRecomm->RefreshAll(); }

    const RuneRecommendData* data_ = nullptr;
    std::array<int, 4> runes_{};
    Subscriptions listening_;
};

// Buys a recommended rune: the player chooses its level, the number and the currency.
class MessageRuneRecommBuyPanel final : public MessageBuyItemPanel {
    Ctl<GameUI::UIRadioGroup> radioGroup{this, "radioGroup",
                                         GameUI::click<&MessageRuneRecommBuyPanel::OnLevel>};
    void OnShow() override;
    void OnLevel(GameUI::UIRadio& radio);
    int first_ = 0;   // id of the rune at level 1
};

// The pages of players who win a lot with the hero.
class LobbyRuneGreatSharePanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    struct Row final : GameUI::UIListItemBusiness {
        struct AttrRow final : GameUI::UIListItemBusiness {
            explicit AttrRow(Row& row) : row(row) {}
            void OnRefresh() override;
            Row& row;
            Ctl<GameUI::UIText> Name{this, "Name"};
            Ctl<GameUI::UIHyperText> Value{this, "Value"};
        };
        void OnRefresh() override;
        void OnView();
        const RuneGreatShareData* Shown() const;
        Ctl<GameUI::UIImage> ImgIcon{this, "ImgIcon"};
        Ctl<GameUI::UISpriteText> TxtRank{this, "TxtRank"};
        Ctl<GameUI::UIText> TxtWins{this, "TxtWins"}, TxtOdds{this, "TxtOdds"},
            TxtRuneLevelCount{this, "TxtRuneLevelCount"};
        Ctl<GameUI::UINameBar> NameBar{this, "NameBar"};
        Ctl<GameUI::UIList> RunePageAttrList{this, "RunePageAttrList", GameUI::rows<AttrRow>};
        Ctl<GameUI::UIButton> BtnToView{this, "BtnToView", GameUI::click<&Row::OnView>};
    };
    Ctl<GameUI::UIList> lstRecomm{this, "lstRecomm", GameUI::rows<Row>};
    Ctl<GameUI::UIScroll> ScrollView{this, "ScrollView"};
    Ctl<GameUI::UIComponent> PanelSearchTip{this, "PanelSearchTip"};
    void OnStart() override;
    void OnShow() override { Refresh(); }
    void OnEnd() override { listening_.Clear(); }
    void Ask(int heroId);
    void Refresh();
    Subscriptions listening_;
};
