/*
 * Keeps the pairs in a linked list, which gives the order, and finds them through a hash set of
 * iterators into that list. The set stores no keys: it reads them through its iterators. Hence an
 * element enters the list before the set, and leaves the set before the list. Whatever changes one
 * of the two must change the other.
 */
#pragma once
#include <functional>
#include <list>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <unordered_set>
#include <utility>

// A map that iterates in the order in which its keys were added. Elements don't move until they are removed,
// so others may be added and removed during a loop.
//
//     for (auto& [id, room] : rooms) ...
template <class Key, class Value> class OrderedMap {
    using Element = std::pair<const Key, Value>;
    using Elements = std::list<Element>;

public:
    using iterator = typename Elements::iterator;
    using const_iterator = typename Elements::const_iterator;

    OrderedMap() = default;

    OrderedMap(std::initializer_list<Element> elements) {
        for (const Element& element : elements) try_emplace(element.first, element.second);
    }

    // The index can't be copied: its iterators would point into the list of `other`. So each
    // element is added anew, in the same order.
    OrderedMap(const OrderedMap& other) {
        for (const Element& element : other) try_emplace(element.first, element.second);
    }

    // Swapping lists leaves iterators to their elements valid, so the index still fits. `other`
    // ends up empty and usable.
    OrderedMap(OrderedMap&& other) noexcept { swap(other); }

    OrderedMap& operator=(OrderedMap other) noexcept {
        swap(other);
        return *this;
    }

    void swap(OrderedMap& other) noexcept {
        elements_.swap(other.elements_);
        index_.swap(other.index_);
    }

    iterator begin() noexcept { return elements_.begin(); }
    iterator end() noexcept { return elements_.end(); }
    const_iterator begin() const noexcept { return elements_.begin(); }
    const_iterator end() const noexcept { return elements_.end(); }
    std::size_t size() const noexcept { return elements_.size(); }
    bool empty() const noexcept { return elements_.empty(); }

    // String keys can also be looked up by a std::string_view.
    template <class K> iterator find(const K& key) {
        const auto found = index_.find(key);
        return found == index_.end() ? elements_.end() : *found;
    }

    template <class K> const_iterator find(const K& key) const {
        return const_cast<OrderedMap*>(this)->find(key);
    }

    template <class K> bool contains(const K& key) const { return index_.contains(key); }

    template <class K> Value& at(const K& key) {
        const auto found = find(key);
        if (found == end()) throw std::out_of_range("no such key");
        return found->second;
    }

    template <class K> const Value& at(const K& key) const { return const_cast<OrderedMap*>(this)->at(key); }

    // Returns the element of that key, and whether it is new: an existing one keeps its value and its place.
    template <class... Args> std::pair<iterator, bool> try_emplace(Key key, Args&&... args) {
        // The arguments are left untouched if the key exists; nothing is moved out of them.
        if (const auto found = find(key); found != end()) return {found, false};
        // Builds the value in place, so a Value needn't be movable. Without arguments it is
        // value-initialized: operator[] makes a new int 0.
        elements_.emplace_back(std::piecewise_construct, std::forward_as_tuple(std::move(key)),
                               std::forward_as_tuple(std::forward<Args>(args)...));
        const iterator added = std::prev(elements_.end());
        index_.insert(added);
        return {added, true};
    }

    Value& operator[](Key key) { return try_emplace(std::move(key)).first->second; }

    template <class K> bool erase(const K& key) {
        const auto found = index_.find(key);
        if (found == index_.end()) return false;
        // Copied first, since erasing from the index destroys the entry that `found` points to.
        // `key` may be the removed element's own key, as it isn't read after this.
        const iterator element = *found;
        index_.erase(found);
        elements_.erase(element);
        return true;
    }

    iterator erase(iterator element) {
        // Finds the entry by hashing the element's key, so the element must still exist here.
        index_.erase(element);
        return elements_.erase(element);
    }

    void clear() noexcept {
        index_.clear();
        elements_.clear();
    }

private:
    // The index holds iterators of the list, and is searched by key.
    using Lookup = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, const Key&>;
    static Lookup KeyOf(iterator element) { return element->first; }
    template <class K> static const K& KeyOf(const K& key) { return key; }

    struct Hash {
        using is_transparent = void;

        // Stored iterators and searched keys are hashed as the same type, or equal keys could get
        // different hashes. For std::string keys that type is std::string_view, so a search by
        // view doesn't build a string.
        template <class K> std::size_t operator()(const K& key) const {
            return std::hash<std::remove_cvref_t<Lookup>>{}(KeyOf(key));
        }
    };

    struct Same {
        using is_transparent = void;

        template <class A, class B> bool operator()(const A& a, const B& b) const {
            return KeyOf(a) == KeyOf(b);
        }
    };

    Elements elements_;
    std::unordered_set<iterator, Hash, Same> index_;
};
