/*
 * Declares the screen on which the player picks a look for his lamp from a list. Each row works on
 * the panel through a reference, and the panel shows the details and the buttons for the selected
 * look. The list of ids and the selection are shared by the rows and the button handlers.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"

namespace GameUI {
// Looks for lamps: free ones and those from the shop, with details of the selected one.
class LobbyEyeSkinPanel final : public UIPanelBusinessBase {
    using This = LobbyEyeSkinPanel;

    struct ListEyeSkinItemBusiness final : UIListItemBusiness {
        explicit ListEyeSkinItemBusiness(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        This& panel;
        Ctl<UIImage> itemImage{this, "itemImage"}, selectImage{this, "selectImage"},
            UesImage{this, "UesImage"};
        Ctl<UIText> itemState{this, "itemState"}, itemName{this, "itemName"};
    };
    Ctl<UIList> ListContent{this, "ListContent", rows<ListEyeSkinItemBusiness>};
    Ctl<UIText> NameText{this, "NameText"}, DesText{this, "DesText"}, ActText{this, "ActText"},
        TxtRemainTime{this, "TxtRemainTime"};
    // UseButton and TasteButton run the same handler, so a change to OnUseButtonClick affects
    // both. GoButton leads to the purchase.
    Ctl<UIButton> UseButton{this, "UseButton", click<&This::OnUseButtonClick>},
        TasteButton{this, "TasteButton", click<&This::OnUseButtonClick>},
        GoButton{this, "GoButton", click<&This::OnBuyBtnClick>};

    void OnShow() override;
    void OnUpdate() override;
    void Refresh();
    void RefreshCurSelectEyeSkinInfo();
    int Chosen() const;   // 0 if none
    void OnUseButtonClick();
    void OnBuyBtnClick();

    std::vector<int> looks_;   // ids of all listed looks
    // The selection is held both as a position and as an id; keep the two in step when either
    // changes.
    int selectedIndex_ = 0, selectedId_ = 0;
};
}   // namespace GameUI
