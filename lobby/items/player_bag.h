#pragma once
#include "base/game_logging.h"
#include "base/multicast.h"
#include <algorithm>

// A stack of one item in a bag. The server identifies it by its own number, the bag id.
template <class ItemType> struct PlayerBagSlot : Object {
    int ItemIndex = 0;   // number of stacks before it when it was added
    int Item = 0;        // the bag id
    int ItemCount = 0;
    Ref<ItemType> PropItem;   // its ID() is the kind of item
};

// A bag: stacks of items, in the order in which they were added. It is short enough for linear searches.
template <class Slot> class PlayerBag {
public:
    explicit PlayerBag(int capacity) : Capacity(capacity) {}

    const int Capacity;
    Multicast<const Ref<Slot>&> onAdd, onUpdate, onDelete;   // onDelete is called after the removal

    const std::vector<Ref<Slot>>& ListSlots() const { return slots_; }
    bool IsFull() const { return int(slots_.size()) == Capacity; }

    // Adds an item and returns its slot. Returns null if the bag is full or, which is logged, already
    // contains that id.
    template <class ItemType> Ref<Slot> AddProp(int itemId, const Ref<ItemType>& item, int count) {
        if (IsFull() || !item) return nullptr;
        if (HasPropId(itemId)) {
            GameLogging::Warn("The bag already has {0}; not adding {1} ({2})", itemId, item->ID(), count);
            return nullptr;
        }
        const auto slot = make<Slot>();
        slot->ItemIndex = int(slots_.size());
        slot->Item = itemId;
        slot->ItemCount = count;
        slot->PropItem = item;
        slots_.push_back(slot);
        onAdd(slot);
        return slot;
    }

    bool UpdateProp(int itemId, int count) {   // false if there is no such stack
        const Ref<Slot> slot = GetPropById(itemId);
        if (!slot) return false;
        slot->ItemCount = count;
        onUpdate(slot);
        return true;
    }

    bool DeleteProp(int itemId) {
        const Ref<Slot> slot = GetPropById(itemId);
        if (!slot) return false;
        std::erase(slots_, slot);
        onDelete(slot);
        return true;
    }

    void ClearProp() {   // starting with the last
        while (!slots_.empty()) DeleteProp(slots_.back()->Item);
    }

    bool HasPropId(int itemId) const { return bool(GetPropById(itemId)); }

    Ref<Slot> GetPropById(int itemId) const {   // null if there is none
        return Find([&](const Slot& slot) { return slot.Item == itemId; });
    }

    Ref<Slot> GetPropByIndex(int index) const {
        return index < 0 || index >= int(slots_.size()) ? nullptr : slots_[index];
    }

    int GetPropCountById(int itemId) const {
        const Ref<Slot> slot = GetPropById(itemId);
        return slot ? slot->ItemCount : 0;
    }

    // The functions below look for a kind of item instead of a bag id.
    bool HasPropType(int typeId) const { return bool(GetPropByType(typeId)); }

    Ref<Slot> GetPropByType(int typeId) const {
        return Find([&](const Slot& slot) { return slot.PropItem->ID() == typeId; });
    }

    int GetPropCount(int typeId) const {
        int count = 0;
        for (const auto& slot : slots_)
            if (slot->PropItem->ID() == typeId) count += slot->ItemCount;
        return count;
    }

private:
    template <class Wanted> Ref<Slot> Find(const Wanted& wanted) const {
        const auto found = std::ranges::find_if(slots_, [&](const auto& slot) { return wanted(*slot); });
        return found == slots_.end() ? nullptr : *found;
    }

    std::vector<Ref<Slot>> slots_;
};
