/*
 * Declares the screen for combining runes, with one row type for the places, one for the bags and
 * one for the runes of the open bag. The rows keep no data of their own: they look up their entry
 * by index through the panel or the shared places, so lists and data have to be refreshed
 * together.
 */
#pragma once
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/forms/ui_check_box.h"
#include "lobby/runes/pages/rune_rows.h"
#include "lobby/runes/rune_compose.h"

namespace GameUI {
// Combines five runes of one level into a better one: five places, and the bags with runes for them.
class LobbyRuneComposePanel final : public UIPanelBusinessBase {
    using This = LobbyRuneComposePanel;

    // Index 0 is the main rune; the tap handler relies on this.
    struct RuneComposeIndex final : PanelRow<This> {   // a place
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnTap();
        Ctl<UIText> levelText{this, "txtLevel"}, inlayBagTipText{this, "txtInlayBagTip"};
        Ctl<UIHyperText> descText{this, "txtDesc"};
        Ctl<UIImage> iconImage{this, "imgIco"};
        Ctl<UIComponent> titleBg{this, "titleBg"};
        Ctl<UIButton> clickButton{this, "btnClick", click<&RuneComposeIndex::OnTap>};
    };

    // Stands for one bag in the closed list, or for the header of the open bag.
    struct RuneComposeBagListItem final : PanelRow<This> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnClick() override;
        Ctl<UIText> text{this, "Text"}, redNumberText{this, "RedNumber"};
        Ctl<UIImage> redImage{this, "RedImage"}, checkmark{this, "Checkmark"};
    };

    // A rune of the open bag; without an open bag this list has no rows.
    struct RuneComposeBagListItemBusiness final : PanelRow<This, RuneRow> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnClick() override;
    };

    Ctl<UIList> bagLevelCategoryList{this, "BagLevelCategoryList", rows<RuneComposeBagListItem>},
        runeList{this, "RuneList", rows<RuneComposeBagListItemBusiness>};
    Ctl<UIComponent> scroll{this, "Scroll"};   // around the runes; covers the closed bags
    CtlRow<UIListItem> subIndex{this, "SubIndex_{0}", 5};
    Ctl<UIText> mainRuneHintText{this, "MainRuneHint"};
    Ctl<UIFxImage> composeUpEffect{this, "FxComposeUp"};
    // Ticked once in OnInit; after that it stays as the player leaves it, also between showings.
    Ctl<UICheckBox> autoSet{this, "AutoSet"};
    Ctl<UIButton> composeButton{this, "ComposeButton", click<&This::OnCompose>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void Refresh();
    void ShowLists();
    void OnCompose();
    void Send();
    void OnComposed(int tableId);
    void OnTouch();
    void ForgetLost();
    void OnReconnected();

    RuneComposeBagCategory* Open() const;         // null if none is open
    // The bags come from RuneBagCategoryMgr and are not owned here. Each Refresh rebuilds the
    // list, so an index into it is good only until then.
    std::vector<RuneComposeBagCategory*> bags_;   // only bags with runes
    int open_ = -1;                               // index of the open bag
    // Set by the success message and cleared when OnUpdate sees the effect end or the panel is
    // hidden.
    bool playing_ = false;
    int composedRuneId_ = 0;   // 0: none
};
}   // namespace GameUI
