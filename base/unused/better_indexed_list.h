#pragma once
#include "base/unused/better_linked_list.h"
#include <unordered_map>

// Not used yet: OrderedMap finds entries by key and keeps their order (ordered_map.h).
// A list that holds each item only once, and finds it without searching.
template <class T> class TBetterIndexedList {
    using Node = TBetterLinkedListNode<T>;

public:
    int Count() const noexcept { return list_.Count(); }
    bool Contains(const T& item) const { return nodes_.contains(item); }
    T First() const { return list_.Peek(); }
    T Last() const { return ValueOf(list_.Last()); }

    // The item after `value`; T{} after the last one and for an unknown one.
    T GetNext(const T& value) const {
        const auto found = nodes_.find(value);
        return found == nodes_.end() ? T{} : ValueOf(found->second->Next());
    }

    // The item at that index. Walks there from the first one.
    T operator[](int index) const {
        if (index < 0 || index >= Count()) {
            ThrowHelper::ThrowArgumentOutOfRangeException();
            return T{};
        }
        Ref<Node> node = list_.First();
        while (index-- > 0) node = node->Next();
        return node->Value();
    }

    auto begin() const { return list_.begin(); }
    auto end() const { return list_.end(); }
    void CopyTo(std::span<T> array, int index = 0) const { list_.CopyTo(array, index); }

    // Refuses an item that is already in the list.
    void Add(const T& item) {
        if (Contains(item))
            return ThrowHelper::ThrowArgumentException(ExceptionResource::LinkedListNodeIsAttached);
        nodes_.emplace(item, list_.AddNode(item));
    }

    bool Remove(const T& item) {
        const auto found = nodes_.find(item);
        if (found == nodes_.end()) return false;
        const Ref<Node> node = found->second;
        nodes_.erase(found);
        return list_.Remove(node);
    }

    void Clear() {
        nodes_.clear();
        list_.Clear();
    }

    // As a stack, it pops the last item; but Peek() returns the first one.
    void Push(const T& item) { Add(item); }

    T Pop() {
        const T last = Last();
        Remove(last);
        return last;
    }

    T Peek() const { return First(); }

private:
    static T ValueOf(const Ref<Node>& node) { return node ? node->Value() : T{}; }

    TBetterLinkedList<T> list_;
    std::unordered_map<T, Ref<Node>> nodes_;
};
