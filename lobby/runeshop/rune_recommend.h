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
    struct HeroRow final : UIListItemBusiness {
        explicit HeroRow(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        This& panel;
        Ctl<UIImage> ImageHead{this, "ImageHead"}, LockImage{this, "LockImage"};
        Ctl<UIComponent> SelectBg{this, "SelectBg"};
        Ctl<UIText> name{this, "name"};
    };
    Ctl<UITab> RuneRecommendTabPanelRadioGroup{
        this, "RuneRecommendTabPanelRadioGroup",
        keys("RuneRecommend=LobbyRuneRecommendPanel", "GreatShare=LobbyRuneGreatSharePanel"),
        click<&This::OnTab>};
    Ctl<UIList> lstHero{this, "lstHero", rows<HeroRow>},
        lstFullHero{this, "lstFullHero", rows<HeroRow>};   // one row of heroes; all heroes at once
    Ctl<UIComponent> RuneHeroListPanel{this, "RuneHeroListPanel"}, comFullHeroPanel{this, "comFullHeroPanel"};
    Ctl<UICheckBox> HaveToggle{this, "HaveToggle", click<&This::OnOwnedOnly>};
    Ctl<UIRadioGroup> rgHeroType{this, "rgHeroType",
                                 keys("All", "Soldier", "Tank", "Assassin", "Magic", "Shooter", "Assist"),
                                 click<&This::OnRole>};
    Ctl<UIButton> ExpandButton{this, "ExpandButton", click<&This::OnExpand>},
        okBtn{this, "okBtn", click<&This::OnClose>},
        RetractHeroViewBtn{this, "RetractHeroViewBtn", click<&This::OnClose>};

    void OnShow() override;
    void OnHide() override;
    void OnGoods(GoodsType store);
    void OnTab(UIRadio& tab);
    void OnOwnedOnly();
    void OnRole(UIRadio& radio);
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
class LobbyRuneRecommendPanel final : public UIPanelBusinessBase {
    using This = LobbyRuneRecommendPanel;
    struct Row final : UIListItemBusiness {
        explicit Row(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnClick() override;
        const RuneItemData* Shown() const;
        This& panel;
        Ctl<UIText> txtName{this, "txtName"}, txtDesc{this, "txtDesc"}, txtHave{this, "txtHave"};
        Ctl<UIImage> imgIco{this, "imgIco"};
    };
    Ctl<UIText> txtRecommTitle{this, "txtRecommTitle"};
    CtlRow<UIText> txtFixed{this, "txtFixed{0}", 5, 1};
    CtlRow<UIRadio> Fixed{this, "Fixed{0}", 5, 1};
    Ctl<UIRadioGroup> rgFixed{this, "rgFixed", click<&This::OnSet>};
    Ctl<UIList> lstRecomm{this, "lstRecomm", rows<Row>};

    void OnShow() override;
    void OnStart() override;
    void OnEnd() override { listening_.Clear(); }
    void OnHero(int heroId);
    void OnSet(UIRadio& radio);
    void ShowSet(std::size_t set);
    void OnBought() { lstRecomm->RefreshAll(); }

    const RuneRecommendData* data_ = nullptr;
    std::array<int, 4> runes_{};
    Subscriptions listening_;
};

// Buys a recommended rune: the player chooses its level, the number and the currency.
class MessageRuneRecommBuyPanel final : public MessageBuyItemPanel {
    Ctl<UIRadioGroup> radioGroup{this, "radioGroup", click<&MessageRuneRecommBuyPanel::OnLevel>};
    void OnShow() override;
    void OnLevel(UIRadio& radio);
    int first_ = 0;   // id of the rune at level 1
};

// The pages of players who win a lot with the hero.
class LobbyRuneGreatSharePanel final : public UIPanelBusinessBase {
    struct Row final : UIListItemBusiness {
        struct AttrRow final : UIListItemBusiness {
            explicit AttrRow(Row& row) : row(row) {}
            void OnRefresh() override;
            Row& row;
            Ctl<UIText> Name{this, "Name"};
            Ctl<UIHyperText> Value{this, "Value"};
        };
        void OnRefresh() override;
        void OnView();
        const RuneGreatShareData* Shown() const;
        Ctl<UIImage> ImgIcon{this, "ImgIcon"};
        Ctl<UISpriteText> TxtRank{this, "TxtRank"};
        Ctl<UIText> TxtWins{this, "TxtWins"}, TxtOdds{this, "TxtOdds"},
            TxtRuneLevelCount{this, "TxtRuneLevelCount"};
        Ctl<UINameBar> NameBar{this, "NameBar"};
        Ctl<UIList> RunePageAttrList{this, "RunePageAttrList", rows<AttrRow>};
        Ctl<UIButton> BtnToView{this, "BtnToView", click<&Row::OnView>};
    };
    Ctl<UIList> lstRecomm{this, "lstRecomm", rows<Row>};
    Ctl<UIScroll> ScrollView{this, "ScrollView"};
    Ctl<UIComponent> PanelSearchTip{this, "PanelSearchTip"};
    void OnStart() override;
    void OnShow() override { Refresh(); }
    void OnEnd() override { listening_.Clear(); }
    void Ask(int heroId);
    void Refresh();
    Subscriptions listening_;
};
}   // namespace GameUI
