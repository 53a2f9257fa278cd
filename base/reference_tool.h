#pragma once
#include "base/class_name.h"
#include "base/game_logging.h"
#include "base/object.h"
#include "base/ordered_map.h"

// Counts how often each object was taken. A loop over it gets (object, count).
template <class T> class ReferenceTool {
public:
    void Add(const Ref<T>& key) { ++counts_[key]; }

    // Returns the remaining count, which may be 0 or less: the object stays listed until Remove().
    int Sub(const Ref<T>& key, int count = 1) {
        if (const auto entry = counts_.find(key); entry != counts_.end()) return entry->second -= count;
        GameLogging::Fatal(9010, "{0} was never counted; can't subtract {1}",
                           key.Empty() ? "" : ClassName(typeid(*key)), count);
        return 0;
    }

    void Remove(const Ref<T>& key) { counts_.erase(key); }
    void Clear() { counts_.clear(); }

    bool Contains(const Ref<T>& key) const { return counts_.contains(key); }

    int GetReference(const Ref<T>& key) const {
        const auto entry = counts_.find(key);
        return entry == counts_.end() ? 0 : entry->second;
    }

    auto begin() const { return counts_.begin(); }
    auto end() const { return counts_.end(); }

private:
    OrderedMap<Ref<T>, int> counts_;
};
