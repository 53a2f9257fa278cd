/*
 * Stores each record in its own allocation and keeps only untyped pointers in a vector; casts
 * restore the type on access. The list owns its records: Add takes them over, and every removal
 * goes through pop_back, which deletes them. The ShapeOf specialization at the end offers the same
 * operations as plain functions, for code that handles lists without knowing T.
 */
#pragma once
#include "base/fields.h"
#include <stdexcept>

// A list of records within a message. It works like a vector, but hundreds of record types cost little
// compile time. Records keep their addresses while the list grows. An index out of range throws.
namespace GameMsg {

template <class T> class Records {
    // Steps through the pointers, not the records. Growth may move the pointers, so iterators
    // become invalid although references to records don't.
    template <class Element> class Walk {
    public:
        using value_type = T;
        using difference_type = std::ptrdiff_t;

        // Standard range algorithms require iterators that can be default-constructed.
        Walk() = default;
        explicit Walk(void* const* at) : at_(at) {}
        Element& operator*() const { return *static_cast<Element*>(*at_); }
        Element* operator->() const { return &**this; }

        Walk& operator++() {
            ++at_;
            return *this;
        }

        Walk operator++(int) { return Walk(at_++); }
        bool operator==(const Walk&) const = default;

    private:
        void* const* at_ = nullptr;
    };

public:
    Records() = default;

    Records(const Records& other) {
        for (const T& record : other) push_back(record);
    }

    // Swapping with the new, empty vector leaves the other list empty and the records at their
    // addresses.
    Records(Records&& other) noexcept { records_.swap(other.records_); }

    // Taking the list by value serves copies and moves alike; the old records die with the
    // parameter.
    Records& operator=(Records other) noexcept {
        records_.swap(other.records_);
        return *this;
    }

    ~Records() { clear(); }

    std::size_t size() const noexcept { return records_.size(); }
    bool empty() const noexcept { return records_.empty(); }
    T& operator[](std::size_t index) { return *static_cast<T*>(records_.at(index)); }
    const T& operator[](std::size_t index) const { return *static_cast<const T*>(records_.at(index)); }

    auto begin() { return Walk<T>(records_.data()); }
    auto end() { return Walk<T>(records_.data() + size()); }
    auto begin() const { return Walk<const T>(records_.data()); }
    auto end() const { return Walk<const T>(records_.data() + size()); }

    T& emplace_back() { return Add(new T); }
    // The parameter is a separate object, so a list may append one of its own elements.
    void push_back(T record) { Add(new T(std::move(record))); }

    // The list must not be empty. The cast is needed for T's destructor to run.
    void pop_back() {
        delete static_cast<T*>(records_.back());
        records_.pop_back();
    }

    void clear() noexcept {
        while (!empty()) pop_back();
    }

    void resize(std::size_t size) {
        while (records_.size() > size) pop_back();
        while (records_.size() < size) emplace_back();
    }

private:
    T& Add(T* record) {
        records_.push_back(record);
        return *record;
    }

    // Has to remain the first member: the size function below reads the address of a list as that
    // of this vector.
    std::vector<void*> records_;   // the same type for all T
};
}   // namespace GameMsg

template <class T> struct ShapeOf<GameMsg::Records<T>> {
    using List = GameMsg::Records<T>;
    // The functions are given by position, so their order must match the members of ListOps.
    static constexpr ListOps ops{
        [](const void* list) { return static_cast<const std::vector<void*>*>(list)->size(); },
        [](void* list) -> void* { return &static_cast<List*>(list)->emplace_back(); },
        [](const void* list, std::size_t i) -> const void* { return &(*static_cast<const List*>(list))[i]; },
        [](void* list) { static_cast<List*>(list)->pop_back(); },
        [](void* list) { static_cast<List*>(list)->clear(); }};
    static constexpr Shape shape{.kind = Kind::List, .element = &shapeOf<T>, .list = &ops};
};
