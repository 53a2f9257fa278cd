#pragma once
#include "base/event_arg.h"
#include <stdexcept>
#include <vector>

template <class T> struct PanelValue;

// The values that a panel is opened with, by name.
class Intent {
public:
    struct Entry {
        template <class T>
        Entry(std::string k, T v) : key(std::move(k)), value(OwnedEventArg(std::move(v))) {}
        // Enumerations are kept as numbers, as behavior trees pass them.
        template <class T>
            requires std::is_enum_v<T>
        Entry(std::string k, T v) : Entry(std::move(k), int(v)) {}
        std::string key;
        EventArg value;
    };
    Intent() = default;
    Intent(std::initializer_list<Entry> entries) : entries_(entries) {}
    bool Empty() const { return entries_.empty(); }
    void Add(Entry entry) { entries_.push_back(std::move(entry)); }

    // Returns 0, an empty text or null if there is no such value. Throws if a behavior tree has passed
    // another type.
    template <class T> T Get(PanelValue<T> wanted) const {
        if constexpr (std::is_enum_v<T>) return T(Get<int>(wanted.name));
        const EventArg* const value = Find(wanted.name);
        if (!value || !*value) return T();
        if constexpr (requires { value->As<std::remove_pointer_t<decltype(T().get())>>(); }) {
            if (auto* const object = value->As<std::remove_pointer_t<decltype(T().get())>>()) return object;
        } else if (const auto* const found = value->As<T>()) {
            return *found;
        }
        throw std::invalid_argument(std::string(wanted.name) + " has another type");
    }

private:
    const EventArg* Find(std::string_view key) const {
        for (const Entry& entry : entries_)
            if (entry.key == key) return &entry.value;
        return nullptr;
    }

    std::vector<Entry> entries_;
};

// The name and the type of a value that panels are opened with, declared once, beside the panel:
//
//     inline constexpr PanelValue<int> letterId{"Letter"};
//
//     Core()->UI().Show("LobbyEmailPanel", {letterId = 12});   // any other type doesn't compile
//     const int id = GetIntentValue(letterId);                 // in that panel
//
// Jumps and behavior trees pass the value by its name.
template <class T> struct PanelValue {
    constexpr PanelValue(const char* name) : name(name) {}
    [[nodiscard]] Intent::Entry operator=(T value) const { return {name, std::move(value)}; }
    template <class Other>
        requires std::is_arithmetic_v<T>
    Intent::Entry operator=(Other) const = delete;   // numbers aren't converted

    const char* const name;
};
