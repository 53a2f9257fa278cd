#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"

// Looks for lamps: free ones and those from the shop, with details of the selected one.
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
    int Chosen() const;   // 0 if none
    void OnUseButtonClick();
    void OnBuyBtnClick();

    std::vector<int> lsShopItem;   // ids of all listed looks
    int CurSelectIndex = 0, CurSelectItemId = 0;
};
