#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"

// Eye skins: those for nothing and those that the shop sells, with what there is to know of the chosen one.
class LobbyEyeSkinPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyEyeSkinPanel;

    struct ListEyeSkinItemBusiness final : GameUI::UIListItemBusiness {
        explicit ListEyeSkinItemBusiness(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        This& panel;
        Ctl<GameUI::UIImage> itemImage{this, "itemImage"}, selectImage{this, "selectImage"},
            UesImage{this, "UesImage"};
        Ctl<GameUI::UIText> itemState{this, "itemState"}, itemName{this, "itemName"};
    };
    Ctl<GameUI::UIList> ListContent{this, "ListContent", GameUI::rows<ListEyeSkinItemBusiness>};
    Ctl<GameUI::UIText> NameText{this, "NameText"}, DesText{this, "DesText"}, ActText{this, "ActText"},
        TxtRemainTime{this, "TxtRemainTime"};
    Ctl<GameUI::UIButton> UseButton{this, "UseButton", GameUI::click<&This::OnUseButtonClick>},
        TasteButton{this, "TasteButton", GameUI::click<&This::OnUseButtonClick>},
        GoButton{this, "GoButton", GameUI::click<&This::OnBuyBtnClick>};

    void OnShow() override;
    void OnUpdate() override;
    void Refresh();
    void RefreshCurSelectEyeSkinInfo();
    int Chosen() const;   // 0: none
    void OnUseButtonClick();
    void OnBuyBtnClick();

    std::vector<int> lsShopItem;   // all that are listed
    int CurSelectIndex = 0, CurSelectItemId = 0;
};
