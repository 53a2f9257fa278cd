#pragma once
#include "core/ui/lists/ui_list.h"
#include "core/ui/ui_button.h"
#include "core/ui/ui_list_item.h"
#include "engine/render/canvas.h"

namespace GameUI {
// A drop-down list: a bar that shows the selected option, and below it the options, which a tap on the bar
// opens. A touch outside closes them.
//
//     Ctl<UISelect> seasonSelect{this, "SeasonSelect", rows<SeasonOption>};   // a UISelectItemBusiness
//     seasonSelect->SetUiSelectBusiness(make<SeasonSelect>());                // a UISelectBusiness
//     seasonSelect->SetCount(4);
class UISelect : public UIContainer {
public:
    HAS_FIELDS;
    static Ref<UISelect> Create();   // creates it from its template

    int Count() const { return itemCount_; }
    void SetCount(int count);
    void Refresh();
    int SelectedIndex() const { return selectedIndex_; }
    void SelectIndex(int index);

    UISelectBusiness* UiSelectBusiness() const { return business_.get(); }
    void SetUiSelectBusiness(const Ref<UISelectBusiness>& business);
    using CreateBusinessDelegate = UIList::CreateBusinessDelegate;
    CreateBusinessDelegate CreateBusinessHandler;   // creates the logic of an option

    bool IsDropDown() const { return dropDown_; }
    void Open() { SetDropDown(true); }
    void Close() { SetDropDown(false); }

protected:
    void OnInit() override;
    void OnShow() override;

private:
    struct ListContentItemBusiness;
    void SetDropDown(bool open);
    void OnBar() { SetDropDown(!dropDown_); }
    void FitDropDown();   // makes it no higher than its options
    void AddClosingArea();
    void OnIndexSelected(int index);

    Weak<UIButton> uiSelectBar_;
    Weak<UIComponent> dropDownView_;
    Weak<UIList> uiListContent_;
    Weak<Canvas> canvas_;   // the drop-down's canvas
    int itemCount_ = 0, selectedIndex_ = 0;
    bool dropDown_ = false;
    float maxHeight_ = 0;   // of the drop-down, from its layout
    Ref<UISelectBusiness> business_;
};
}   // namespace GameUI
