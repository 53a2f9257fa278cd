#pragma once
#include "core/ui/ui_container.h"

namespace GameUI {
// Shows a few data entries, each with its own item: rewards of an activity, players in a room. The items are
// in groups of a fixed size, each with its own container.
//
//     UIAttachContent Rewards itemPath=RewardItem halfCount=5 content=Upper,Lower
class UIAttachContent : public UIComponent {
public:
    HAS_FIELDS;
    using Items = std::vector<Ref<UIContentItem>>;
    // Called for a new item before it is placed.
    Callback<void(UIAttachContent&, UIContentItem&)> onInitItemHandler;

    int DataCount() const { return int(itemList_.size()); }
    const Items& ItemList() const { return itemList_; }
    UIContentItem* operator[](int index) const;   // null if there is none

    void DynamicAddItems(int dataCount);   // adds or removes items to get this number, and refreshes all
    void InitAddItems(int itemCount);      // adds this number of items
    UIContentItem* AppendItem();           // null if it can't be created
    void PopItem();
    void ClearItem();
    void RefreshAll();
    void RefreshIndex(int index);

protected:
    void OnDispose() override;

private:
    std::vector<std::string> itemPath_;   // one template per group, or one for all
    std::vector<Weak<UIComponent>> content_;
    bool isOnlyContent_ = false;   // puts all items in the first group
    int halfCount_ = 5;            // items per group
    Items itemList_;
};
}   // namespace GameUI
