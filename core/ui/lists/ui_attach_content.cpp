#include "core/ui/lists/ui_attach_content.h"

namespace GameUI {
FIELDS_ON(UIAttachContent, UIComponent, FIELD_AS("itemPath", itemPath_), FIELD_AS("content", content_),
          FIELD_AS("onlyContent", isOnlyContent_), FIELD_AS("halfCount", halfCount_))

UIContentItem* UIAttachContent::operator[](int index) const {
    return index >= 0 && index < DataCount() ? itemList_[index].get() : nullptr;
}

UIContentItem* UIAttachContent::AppendItem() {
    if (itemPath_.empty()) return nullptr;
    const int index = DataCount();
    const auto group = std::size_t(isOnlyContent_ || halfCount_ < 1 ? 0 : index / halfCount_);
    const Ref<UIComponent> component = CreateUIComponent(itemPath_[group < itemPath_.size() ? group : 0]);
    const Ref<UIContentItem> item = dynamic_cast<UIContentItem*>(component.get());
    if (!item) {
        RecycleUIComponent(component);
        return nullptr;
    }
    item->AttachContent = this;
    if (onInitItemHandler) onInitItemHandler(*this, *item);
    UIComponent* const parent = group < content_.size() ? content_[group].get() : nullptr;
    (parent ? parent : this)->AddChild(item.get(), "");
    item->SetActive(true);
    item->Index = index;
    itemList_.push_back(item);
    return item.get();
}

void UIAttachContent::InitAddItems(int itemCount) {
    while (itemCount-- > 0) AppendItem();
}

void UIAttachContent::DynamicAddItems(int dataCount) {
    while (DataCount() > std::max(dataCount, 0)) PopItem();
    InitAddItems(dataCount - DataCount());
    RefreshAll();
}

void UIAttachContent::PopItem() {
    if (itemList_.empty()) return;
    const Ref<UIContentItem> last = itemList_.back();
    itemList_.pop_back();
    RecycleUIComponent(last);
}

void UIAttachContent::ClearItem() {
    while (!itemList_.empty()) PopItem();
}

void UIAttachContent::RefreshAll() {
    for (int i = 0; i < DataCount(); ++i) RefreshIndex(i);
}

void UIAttachContent::RefreshIndex(int index) {
    if (const Ref<UIContentItem> item = (*this)[index]) item->Refresh();
}

void UIAttachContent::OnDispose() {
    ClearItem();
    UIComponent::OnDispose();
}
}   // namespace GameUI
