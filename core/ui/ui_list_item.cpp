/*
 * Passes what happens to a row on to its logic object; a row without one ignores it. Binding sets
 * the control first, then binds the named controls, then calls OnInit, which can rely on both.
 */
#include "core/ui/ui_list_item.h"

namespace GameUI {
int UIListItemBusiness::Index() const { return Item() ? Item()->Index() : -1; }
CoreUtil* UIListItemBusiness::Core() const { return Item() ? Item()->Core() : nullptr; }

void UIListItemBusiness::Bind(UIListItem& item) {
    item_ = &item;
    BindControls(item);
    OnInit();
}

void UISelectBusiness::Bind(UIContainer& select, int index) {
    select_ = &select;
    index_ = index;
    BindControls(select);
    OnInit();
}

void UIListItem::SetBusiness(const Ref<UIListItemBusiness>& business) {
    business_ = business;
    if (business) business->Bind(*this);
}

void UIListItem::Refresh(int index) {
    // Set before OnRefresh, because the logic's Entry reads its index from the row.
    index_ = index;
    if (business_) business_->OnRefresh();
}

void UIListItem::Selected(bool selected) {
    if (business_) business_->OnSelected(selected);
}

void UIListItem::OnClick() {
    if (business_) business_->OnClick();
}

void UIListItem::Clear() {
    if (business_) business_->OnClear();
}

void UIListItem::OnUpdate(float elapse) {
    UIContainer::OnUpdate(elapse);
    if (business_) business_->OnUpdate(elapse);
}

void UIListItem::OnDispose() {
    UIContainer::OnDispose();
    // The row lets go of its logic before the call, and the local reference keeps it alive until
    // the call returns.
    if (const auto business = std::exchange(business_, nullptr)) business->OnDispose();
}
}   // namespace GameUI
