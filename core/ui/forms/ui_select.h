#pragma once
#include "core/ui/lists/ui_list.h"
#include "core/ui/ui_button.h"
#include "core/ui/ui_list_item.h"
#include "engine/render/canvas.h"

namespace GameUI {
// A drop-down list: a bar that shows what is chosen, and below it, when it is tapped, the options. A touch
// beside them closes it.
//
//     Ctl<UISelect> season{this, "SeasonSelect", rows<SeasonOption>};   // a UISelectItemBusiness
//     season->SetUiSelectBusiness(make<SeasonSelect>());                // a UISelectBusiness
//     season->SetCount(4);
class UISelect : public UIContainer {
public:
    HAS_FIELDS;
    static Ref<UISelect> Create();   // from its template

    int Count() const { return itemCount_; }
    void SetCount(int count);
    void Refresh();
    int SelectedIndex() const { return selectedIndex_; }
    void SelectIndex(int index);

    UISelectBusiness* UiSelectBusiness() const { return business_.get(); }
    void SetUiSelectBusiness(const Ref<UISelectBusiness>& business);
    using CreateBusinessDelegate = UIList::CreateBusinessDelegate;
    CreateBusinessDelegate CreateBusinessHandler;   // the logic of an option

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
    void FitDropDown();   // no higher than its options
    void AddCloseOutside();
    void OnIndexSelected(int index);

    Weak<UIButton> uiSelectBar_;
    Weak<UIComponent> dropDownView_;
    Weak<UIList> uiListContent_;
    Weak<Canvas> canvas_;   // of the drop-down
    int itemCount_ = 0, selectedIndex_ = 0;
    bool dropDown_ = false;
    float mostHeight_ = 0;   // of the drop-down, as its layout has it
    Ref<UISelectBusiness> business_;
};
}   // namespace GameUI
