#pragma once
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/forms/ui_check_box.h"
#include "lobby/runes/pages/rune_rows.h"
#include "lobby/runes/rune_compose.h"

// Combines five runes of one level into a better one: five places, and the bags with runes for them.
class LobbyRuneComposePanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyRuneComposePanel;

    struct RuneComposeIndex final : GameUI::UIListItemBusiness {   // a place
        explicit RuneComposeIndex(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnTap();
        This& panel;
        Ctl<GameUI::UIText> txtLevel{this, "txtLevel"}, txtInlayBagTip{this, "txtInlayBagTip"};
        Ctl<GameUI::UIHyperText> txtDesc{this, "txtDesc"};
        Ctl<GameUI::UIImage> imgIco{this, "imgIco"};
        Ctl<GameUI::UIComponent> titleBg{this, "titleBg"};
        Ctl<GameUI::UIButton> btnClick{this, "btnClick", GameUI::click<&RuneComposeIndex::OnTap>};
    };
    struct RuneComposeBagListItem final : GameUI::UIListItemBusiness {
        explicit RuneComposeBagListItem(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnClick() override;
        This& panel;
        Ctl<GameUI::UIText> Text{this, "Text"}, RedNumber{this, "RedNumber"};
        Ctl<GameUI::UIImage> RedImage{this, "RedImage"}, Checkmark{this, "Checkmark"};
    };
    struct RuneComposeBagListItemBusiness final : RuneRow {
        explicit RuneComposeBagListItemBusiness(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnClick() override;
        This& panel;
    };

    Ctl<GameUI::UIList> BagLevelCategoryList{this, "BagLevelCategoryList",
                                             GameUI::rows<RuneComposeBagListItem>},
        RuneList{this, "RuneList", GameUI::rows<RuneComposeBagListItemBusiness>};
    Ctl<GameUI::UIComponent> Scroll{this, "Scroll"};   // around the runes; covers the closed bags
    GameUI::CtlRow<GameUI::UIListItem> SubIndex{this, "SubIndex_{0}", 5};
    Ctl<GameUI::UIText> MainRuneHint{this, "MainRuneHint"};
    Ctl<GameUI::UIFxImage> FxComposeUp{this, "FxComposeUp"};
    Ctl<GameUI::UICheckBox> AutoSet{this, "AutoSet"};
    Ctl<GameUI::UIButton> ComposeButton{this, "ComposeButton", GameUI::click<&This::OnCompose>};

    void OnInit(GameUI::UIPanel&) override;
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
