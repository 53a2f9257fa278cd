#pragma once
#include "base/event_arg.h"
#include <stdexcept>
#include <vector>

// The values that a panel is opened with, by name.
//
//     Core()->UI().Show("LobbyEmailPanel", {{"Letter", 12}, {"Sender", friendData}});
//     const int letter = GetIntentValue<int>("Letter");   // in that panel
class Intent {
public:
    struct Entry {
        template <class T>
        Entry(std::string k, T v) : key(std::move(k)), value(OwnedEventArg(std::move(v))) {}
        std::string key;
        EventArg value;
    };
    Intent() = default;
    Intent(std::initializer_list<Entry> entries) : entries_(entries) {}
    bool Empty() const { return entries_.empty(); }
    void Add(Entry entry) { entries_.push_back(std::move(entry)); }

    // Returns 0, an empty text or null if there is no such value. Throws if the value has another type, which
    // is a mistake of the caller.
    template <class T> T Get(std::string_view key) const {
        const EventArg* const value = Find(key);
        if (!value || !*value) return T();
        if constexpr (requires { value->As<std::remove_pointer_t<decltype(T().get())>>(); }) {
            if (auto* const object = value->As<std::remove_pointer_t<decltype(T().get())>>()) return object;
        } else if (const auto* const found = value->As<T>()) {
            return *found;
        }
        throw std::invalid_argument(std::string(key) + " has another type");
    }

private:
    const EventArg* Find(std::string_view key) const {
        for (const Entry& entry : entries_)
            if (entry.key == key) return &entry.value;
        return nullptr;
    }
    std::vector<Entry> entries_;
};
