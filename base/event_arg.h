#pragma once
#include "base/object.h"
#include <cstring>
#include <string>
#include <string_view>
#include <type_traits>

// The one argument of an integer event, 16 bytes: nothing, a small value of any exact type (int and int64
// differ, and so do an enumeration and its number), a text, a shared object, or a record that lives for the
// call.
class EventArg {
public:
    EventArg() = default;
    template <class T>
    requires std::is_arithmetic_v<T> || std::is_enum_v<T> EventArg(T value)
    noexcept : type_(&tag<T>) { std::memcpy(&bits_, &value, sizeof value); }
    EventArg(std::string_view text) : EventArg(&tag<std::string>, make<Text>(text).get()) {}
    EventArg(const char* text) : EventArg(std::string_view(text)) {}
    EventArg(const std::string& text) : EventArg(std::string_view(text)) {}
    template <class T>
    requires std::is_base_of_v<Object, T> EventArg(const Ref<T>& object)
        : EventArg(object.get() ? &tag<Object> : nullptr, object.get()) {}
    template <class T>
    requires std::is_base_of_v<Object, T> EventArg(T* object)
        : EventArg(object ? &tag<Object> : nullptr, object) {}
    template <class T>
    requires(!std::is_base_of_v<Object, T>) EventArg(T*)
    = delete;   // a plain record goes in by Record()

    // Listeners may change it and must not keep it.
    template <class T> static EventArg Record(T& record) {
        EventArg arg;
        arg.type_ = &tag<T>;
        arg.record_ = &record;
        return arg;
    }

    EventArg(const EventArg& other) noexcept : type_(other.type_), bits_(other.bits_) { Keep(); }
    EventArg(EventArg&& other) noexcept : type_(std::exchange(other.type_, nullptr)), bits_(other.bits_) {}
    EventArg& operator=(EventArg other) noexcept {
        std::swap(type_, other.type_);
        std::swap(bits_, other.bits_);
        return *this;
    }
    ~EventArg() {
        if (Shared()) object_->Release();
    }

    explicit operator bool() const noexcept { return type_; }

    // What it holds if it is exactly a T (an object: a T or derived from it), else null.
    template <class T> auto As() const noexcept {
        if constexpr (std::is_base_of_v<Object, T>)
            return type_ == &tag<Object> ? dynamic_cast<T*>(object_) : nullptr;
        else if constexpr (std::is_same_v<T, std::string>)
            return type_ == &tag<T> ? &static_cast<const Text*>(object_)->text : nullptr;
        else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>)
            return type_ == &tag<T> ? reinterpret_cast<const T*>(&bits_) : nullptr;
        else
            return type_ == &tag<T> ? static_cast<T*>(record_) : nullptr;
    }

private:
    struct Text final : Object {
        explicit Text(std::string_view value) : text(value) {}
        const std::string text;
    };
    template <class T> static constexpr char tag = 0;

    EventArg(const char* type, Object* object) noexcept : type_(type), object_(object) { Keep(); }
    bool Shared() const noexcept { return type_ == &tag<Object> || type_ == &tag<std::string>; }
    void Keep() const noexcept {
        if (Shared()) object_->Retain();
    }

    const char* type_ = nullptr;
    union {
        std::uint64_t bits_ = 0;
        Object* object_;
        void* record_;
    };
};
static_assert(sizeof(EventArg) == 16);
