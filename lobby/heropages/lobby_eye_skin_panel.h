/*
 * Declares a panel whose controls are bound by name, with their handlers given as template
 * arguments. The rows read the panel's list by index and write the selection back into it, where
 * the details pick it up.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"

namespace GameUI {
// Looks for lamps: free ones and those from the shop, with details of the selected one.
class LobbyEyeSkinPanel final : public UIPanelBusinessBase {
    using This = LobbyEyeSkinPanel;

    struct ListEyeSkinItemBusiness final : PanelRow<This> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<UIImage> itemImage{this, "itemImage"}, selectImage{this, "selectImage"},
            useImage{this, "UesImage"};
        Ctl<UIText> itemStateText{this, "itemState"}, itemNameText{this, "itemName"};
    };

    Ctl<UIList> listContent{this, "ListContent", rows<ListEyeSkinItemBusiness>};
    Ctl<UIText> nameText{this, "NameText"}, descText{this, "DesText"}, actText{this, "ActText"},
        remainTimeText{this, "TxtRemainTime"};
    // The first two share a handler, since trying a look and using an owned one send the same
    // request.
    Ctl<UIButton> useButton{this, "UseButton", click<&This::OnUseButtonClick>},
        tasteButton{this, "TasteButton", click<&This::OnUseButtonClick>},
        goButton{this, "GoButton", click<&This::OnBuyBtnClick>};

    void OnShow() override;
    void OnUpdate() override;
    void Refresh();
    void RefreshCurSelectEyeSkinInfo();
    int ChosenId() const;   // 0 if none
    void OnUseButtonClick();
    void OnBuyBtnClick();

    // In the order shown: row n stands for lookIds_[n].
    std::vector<int> lookIds_;
    // The index is a place in lookIds_ and may be outdated once that is rebuilt; the id serves to
    // find it again.
    int selectedIndex_ = 0, selectedId_ = 0;
};
}   // namespace GameUI
