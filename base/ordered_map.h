#pragma once
#include <list>
#include <unordered_map>
#include <utility>

// A hash map that is walked in the order in which its keys came. Entries stay where they are: a walk bears
// additions, and the removal of any entry but the one it stands on.
template <class Key, class Value> class OrderedMap {
    using Entries = std::list<std::pair<const Key, Value>>;

public:
    using key_type = Key;
    using mapped_type = Value;
    using value_type = typename Entries::value_type;
    using iterator = typename Entries::iterator;
    using const_iterator = typename Entries::const_iterator;

    OrderedMap() = default;
    OrderedMap(const OrderedMap& other) {
        for (const auto& [key, value] : other) try_emplace(key, value);
    }
    OrderedMap(OrderedMap&&) = default;
    OrderedMap& operator=(OrderedMap other) noexcept {
        entries_.swap(other.entries_);
        places_.swap(other.places_);
        return *this;
    }

    iterator begin() noexcept { return entries_.begin(); }
    iterator end() noexcept { return entries_.end(); }
    const_iterator begin() const noexcept { return entries_.begin(); }
    const_iterator end() const noexcept { return entries_.end(); }
    std::size_t size() const noexcept { return entries_.size(); }
    bool empty() const noexcept { return entries_.empty(); }

    iterator find(const Key& key) {
        const auto place = places_.find(key);
        return place == places_.end() ? end() : place->second;
    }
    const_iterator find(const Key& key) const { return const_cast<OrderedMap*>(this)->find(key); }
    bool contains(const Key& key) const { return places_.contains(key); }

    // The entry of the key, and whether it is new.
    template <class... Args> std::pair<iterator, bool> try_emplace(const Key& key, Args&&... args) {
        if (const iterator known = find(key); known != end()) return {known, false};
        const iterator entry = entries_.emplace(end(), key, Value(std::forward<Args>(args)...));
        places_.emplace(key, entry);
        return {entry, true};
    }
    Value& operator[](const Key& key) { return try_emplace(key).first->second; }

    iterator erase(iterator entry) {
        places_.erase(entry->first);
        return entries_.erase(entry);
    }
    std::size_t erase(const Key& key) {
        const iterator entry = find(key);
        if (entry == end()) return 0;
        erase(entry);
        return 1;
    }
    void clear() noexcept {
        places_.clear();
        entries_.clear();
    }

private:
    Entries entries_;
    std::unordered_map<Key, iterator> places_;
};
