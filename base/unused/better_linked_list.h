#pragma once
#include "base/element.h"
#include "base/unused/throw_helper.h"
#include <iterator>
#include <span>
#include <utility>

// Outside its list, a node has no neighbors and no value.
template <class T> class TBetterLinkedListNode final : public Object {
public:
    explicit TBetterLinkedListNode(T item) : item_(std::move(item)) {}

    Ref<TBetterLinkedListNode> Next() const { return next_; }
    Ref<TBetterLinkedListNode> Previous() const { return previous_; }
    T& Value() noexcept { return item_; }

private:
    template <class> friend class TBetterLinkedList;
    Ref<TBetterLinkedListNode> next_;
    TBetterLinkedListNode* previous_ = nullptr;
    T item_;
};

// Not used yet: lists are std::vector.
// A linked list, from which a known node can be removed without searching.
template <class T> class TBetterLinkedList {
    class Walk;

public:
    using Node = TBetterLinkedListNode<T>;

    TBetterLinkedList() = default;

    template <Walkable Items> explicit TBetterLinkedList(const Items& items) {
        for (const auto& item : items) Add(item);
    }

    TBetterLinkedList(const TBetterLinkedList&) = delete;
    TBetterLinkedList& operator=(const TBetterLinkedList&) = delete;
    ~TBetterLinkedList() { Clear(); }

    Ref<Node> First() const { return head_; }
    Ref<Node> Last() const { return last_; }
    int Count() const noexcept { return count_; }

    void Add(T value) { AddNode(std::move(value)); }

    Ref<Node> AddNode(T value) {
        const Ref<Node> node = make<Node>(std::move(value));
        node->previous_ = last_;
        if (last_)
            last_->next_ = node;
        else
            head_ = node;
        last_ = node.get();
        ++count_;
        return node;
    }

    Ref<Node> Find(const T& value) const {
        Node* node = head_.get();
        while (node && !SameElement(node->item_, value)) node = node->next_.get();
        return node;
    }

    bool Contains(const T& value) const { return bool(Find(value)); }
    bool Remove(const T& value) { return Remove(Find(value)); }

    // False for null, and for a node that was already removed. The node must not belong to another list.
    bool Remove(const Ref<Node> node) {
        if (!node || (!node->previous_ && node != head_)) return false;
        const Ref<Node> next = std::exchange(node->next_, nullptr);
        Node* const previous = std::exchange(node->previous_, nullptr);
        if (next)
            next->previous_ = previous;
        else
            last_ = previous;
        if (previous)
            previous->next_ = next;
        else
            head_ = next;
        --count_;
        node->item_ = T{};
        return true;
    }

    void Clear() {
        while (head_) Remove(head_);
    }

    void Dispose() { Clear(); }

    // As a stack, it pops the last item; but Peek() returns the first one.
    void Push(T value) { Add(std::move(value)); }

    T Pop() {
        if (!last_) return T{};
        T value = std::move(last_->item_);
        Remove(Ref<Node>(last_));
        return value;
    }

    T Peek() const { return head_ ? head_->item_ : T{}; }

    void CopyTo(std::span<T> array, int index = 0) const {
        if (index < 0 || index > int(array.size()) || count_ > int(array.size()) - index)
            return ThrowHelper::ThrowArgumentOutOfRangeException(ExceptionArgument::startIndex,
                                                                 ExceptionResource::Argument_InvalidOffLen);
        for (Node* node = head_.get(); node; node = node->next_.get()) array[index++] = node->item_;
    }

    // A loop covers as many items as there were when it began. Adding or removing items meanwhile is logged
    // as an error; removing the current node ends the loop.
    Walk begin() const { return Walk(*this); }
    std::default_sentinel_t end() const { return {}; }

private:
    class Walk {
    public:
        explicit Walk(const TBetterLinkedList& list) : list_(list), node_(list.head_), left_(list.count_) {}

        typename Turn<T>::Type operator*() const {
            if (list_.count_ != count_)
                ThrowHelper::ThrowInvalidOperationException(
                    ExceptionResource::InvalidOperation_EnumOpCantHappen);
            return node_->item_;
        }

        void operator++() {
            node_ = node_->Next();
            --left_;
        }

        bool operator==(std::default_sentinel_t) const { return left_ == 0 || !node_; }

    private:
        const TBetterLinkedList& list_;
        Ref<Node> node_;
        int left_;
        const int count_ = left_;
    };

    Ref<Node> head_;
    Node* last_ = nullptr;
    int count_ = 0;
};
