#pragma once
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/forms/ui_check_box.h"
#include "lobby/runes/pages/rune_rows.h"
#include "lobby/runes/rune_compose.h"

namespace GameUI {
// Combines five runes of one level into a better one: five places, and the bags with runes for them.
class LobbyRuneComposePanel final : public UIPanelBusinessBase {
    using This = LobbyRuneComposePanel;

    struct RuneComposeIndex final : UIListItemBusiness {   // a place
        explicit RuneComposeIndex(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnTap();
        This& panel;
        Ctl<UIText> txtLevel{this, "txtLevel"}, txtInlayBagTip{this, "txtInlayBagTip"};
        Ctl<UIHyperText> txtDesc{this, "txtDesc"};
        Ctl<UIImage> imgIco{this, "imgIco"};
        Ctl<UIComponent> titleBg{this, "titleBg"};
        Ctl<UIButton> btnClick{this, "btnClick", click<&RuneComposeIndex::OnTap>};
    };
    struct RuneComposeBagListItem final : UIListItemBusiness {
        explicit RuneComposeBagListItem(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnClick() override;
        This& panel;
        Ctl<UIText> Text{this, "Text"}, RedNumber{this, "RedNumber"};
        Ctl<UIImage> RedImage{this, "RedImage"}, Checkmark{this, "Checkmark"};
    };
    struct RuneComposeBagListItemBusiness final : RuneRow {
        explicit RuneComposeBagListItemBusiness(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnClick() override;
        This& panel;
    };

    Ctl<UIList> BagLevelCategoryList{this, "BagLevelCategoryList", rows<RuneComposeBagListItem>},
        RuneList{this, "RuneList", rows<RuneComposeBagListItemBusiness>};
    Ctl<UIComponent> Scroll{this, "Scroll"};   // around the runes; covers the closed bags
    CtlRow<UIListItem> SubIndex{this, "SubIndex_{0}", 5};
    Ctl<UIText> MainRuneHint{this, "MainRuneHint"};
    Ctl<UIFxImage> FxComposeUp{this, "FxComposeUp"};
    Ctl<UICheckBox> AutoSet{this, "AutoSet"};
    Ctl<UIButton> ComposeButton{this, "ComposeButton", click<&This::OnCompose>};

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
    void OnReconnected();

    RuneComposeBagCategory* Open() const;         // null if none is open
    std::vector<RuneComposeBagCategory*> bags_;   // only bags with runes
    int open_ = -1;                               // index of the open bag
    bool playing_ = false;
    int composed_ = 0;   // id of the new rune; 0: none
};
}   // namespace GameUI
