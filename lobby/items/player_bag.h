#pragma once
#include "base/game_logging.h"
#include "base/multicast.h"
#include <algorithm>

// A stack of one item in a bag. The server knows it by a number of its own, the bag id.
template <class ItemType> struct PlayerBagSlot : Object {
    int ItemIndex = 0;   // how many stacks there were before it
    int Item = 0;        // the bag id
    int ItemCount = 0;
    Ref<ItemType> PropItem;   // whose ID() says what kind of item it is
};

// What somebody carries: stacks of items, in the order in which they came. A bag is short enough to search.
template <class Slot> class PlayerBag {
public:
    explicit PlayerBag(int capacity) : Capacity(capacity) {}

    const int Capacity;
    Multicast<const Ref<Slot>&> onAdd, onUpdate, onDelete;   // onDelete: it isn't in the bag any more

    const std::vector<Ref<Slot>>& ListSlots() const { return listSlots_; }
    bool IsFull() const { return int(listSlots_.size()) == Capacity; }

    // The new slot of an item. None: the bag is full, or, with a line in the log, it has that one already.
    template <class ItemType> Ref<Slot> AddProp(int itemId, const Ref<ItemType>& item, int count) {
        if (IsFull() || !item) return nullptr;
        if (HasPropId(itemId)) {
            GameLogging::Warn("The bag has {0} already; {1} ({2}) isn't put into it", itemId, item->ID(),
                              count);
            return nullptr;
        }
        const auto slot = make<Slot>();
        slot->ItemIndex = int(listSlots_.size());
        slot->Item = itemId;
        slot->ItemCount = count;
        slot->PropItem = item;
        listSlots_.push_back(slot);
        onAdd(slot);
        return slot;
    }
    bool UpdateProp(int itemId, int count) {   // false: there is no such stack, as with the next
        const Ref<Slot> slot = GetPropById(itemId);
        if (!slot) return false;
        slot->ItemCount = count;
        onUpdate(slot);
        return true;
    }
    bool DeleteProp(int itemId) {
        const Ref<Slot> slot = GetPropById(itemId);
        if (!slot) return false;
        std::erase(listSlots_, slot);
        onDelete(slot);
        return true;
    }
    void ClearProp() {   // from the last to the first
        while (!listSlots_.empty()) DeleteProp(listSlots_.back()->Item);
    }

    bool HasPropId(int itemId) const { return bool(GetPropById(itemId)); }
    Ref<Slot> GetPropById(int itemId) const {   // none, as with the next: there is none
        return Find([&](const Slot& slot) { return slot.Item == itemId; });
    }
    Ref<Slot> GetPropByIndex(int index) const {
        return index < 0 || index >= int(listSlots_.size()) ? nullptr : listSlots_[std::size_t(index)];
    }
    int GetPropCountById(int itemId) const {
        const Ref<Slot> slot = GetPropById(itemId);
        return slot ? slot->ItemCount : 0;
    }

    // Whether it has items of that kind.
    bool HasPropType(int typeId) const { return bool(GetPropByType(typeId)); }
    Ref<Slot> GetPropByType(int typeId) const {
        return Find([&](const Slot& slot) { return slot.PropItem->ID() == typeId; });
    }
    int GetPropCount(int typeId) const {
        int count = 0;
        for (const auto& slot : listSlots_)
            if (slot->PropItem->ID() == typeId) count += slot->ItemCount;
        return count;
    }

private:
    template <class Wanted> Ref<Slot> Find(const Wanted& wanted) const {
        const auto found = std::ranges::find_if(listSlots_, [&](const auto& slot) { return wanted(*slot); });
        return found == listSlots_.end() ? nullptr : *found;
    }
    std::vector<Ref<Slot>> listSlots_;
};
