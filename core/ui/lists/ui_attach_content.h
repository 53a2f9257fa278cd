#pragma once
#include "core/ui/ui_container.h"

namespace GameUI {
// Has an item for each of a few data, all of them at once: rewards of an activity, players of a room. They
// stand in groups of a fixed number, each in its own container.
//
//     UIAttachContent Rewards itemPath=RewardItem halfCount=5 content=Upper,Lower
class UIAttachContent : public UIComponent {
public:
    HAS_FIELDS;
    using Items = std::vector<Ref<UIContentItem>>;
    Callback<void(UIAttachContent&, UIContentItem&)> onInitItemHandler;   // a new one, before it is placed

    int DataCount() const { return int(itemList_.size()); }
    const Items& ItemList() const { return itemList_; }
    UIContentItem* operator[](int index) const;   // none: there is no such one

    void DynamicAddItems(int dataCount);   // makes it so many, and refreshes all
    void InitAddItems(int itemCount);      // adds so many
    UIContentItem* AppendItem();           // none: it can't be made
    void PopItem();
    void ClearItem();
    void RefreshAll();
    void RefreshIndex(int index);

protected:
    void OnDispose() override;

private:
    std::vector<std::string> itemPath_;   // the template of each group, or of all
    std::vector<Weak<UIComponent>> content_;
    bool isOnlyContent_ = false;   // all in the first group
    int halfCount_ = 5;            // in one group
    Items itemList_;
};
}   // namespace GameUI
