#pragma once
#include "base/object.h"
#include <cstring>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

// The one argument of an event, 16 bytes: nothing, a small value of an exact type (int and int64 differ, and
// so do an enumeration and its number), a text, a shared object, or a record that only lives as long as the
// call.
class EventArg {
public:
    EventArg() = default;

    template <class T>
        requires std::is_arithmetic_v<T> || std::is_enum_v<T>
    EventArg(T value) noexcept : type_(&uncounted<T>) {
        std::memcpy(value_.bytes, &value, sizeof value);
    }

    EventArg(std::string text) : EventArg(Box(std::move(text))) {}
    EventArg(std::string_view text) : EventArg(std::string(text)) {}
    EventArg(const char* text) : EventArg(std::string(text)) {}

    template <class T>
        requires std::is_base_of_v<Object, T>
    EventArg(T* object) : type_(object ? &counted<Object> : nullptr), value_{.object = object} {
        Keep();
    }

    template <class T> EventArg(const Ref<T>& object) : EventArg(object.get()) {}
    template <class T> EventArg(Ref<T>&& object) : EventArg(object.get()) { object = nullptr; }
    template <class T>
        requires(!std::is_base_of_v<Object, T>)
    EventArg(T*) = delete;   // pass plain records by Record()

    // Listeners must not keep a pointer to the record. All they can write are its `mutable` fields.
    template <class T> static EventArg Record(T& record) noexcept {
        return {&uncounted<std::remove_const_t<T>>, {.record = &record}};
    }

    EventArg(const EventArg& other) noexcept : type_(other.type_), value_(other.value_) { Keep(); }
    EventArg(EventArg&& other) noexcept : type_(std::exchange(other.type_, nullptr)), value_(other.value_) {}

    EventArg& operator=(EventArg other) noexcept {
        std::swap(type_, other.type_);
        std::swap(value_, other.value_);
        return *this;
    }

    ~EventArg() {
        if (Counted()) value_.object->Release();
    }

    explicit operator bool() const noexcept { return type_; }

    // The value if it is exactly a T (for objects: a T or derived from it), else null.
    template <class T> auto As() const noexcept {
        if constexpr (std::is_base_of_v<Object, T>)
            return type_ == &counted<Object> ? dynamic_cast<T*>(value_.object) : nullptr;
        else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>)
            return type_ == &uncounted<T> ? reinterpret_cast<const T*>(value_.bytes) : nullptr;
        else
            return type_ == &uncounted<T> ? static_cast<const T*>(value_.record)
                   : type_ == &counted<T> ? &static_cast<const Boxed<T>*>(value_.object)->record
                                          : nullptr;
    }

protected:
    // Makes an argument that owns the record, together with its copies.
    template <class T> static EventArg Box(T record) {
        return {&counted<T>, {.object = new Boxed<T>(std::move(record))}};
    }

private:
    template <class T> struct Boxed final : Object {
        explicit Boxed(T r) : record(std::move(r)) {}
        const T record;
    };
    // The address of one of these identifies the type; its value says whether an object is to be
    // reference-counted.
    template <class T> static constexpr bool uncounted = false;
    template <class T> static constexpr bool counted = true;

    union Value {
        unsigned char bytes[8];
        Object* object;
        const void* record;
    };

    EventArg(const bool* type, Value value) noexcept : type_(type), value_(value) {}
    bool Counted() const noexcept { return type_ && *type_; }

    void Keep() const noexcept {
        if (Counted()) value_.object->Retain();
    }

    const bool* type_ = nullptr;
    Value value_{};
};
static_assert(sizeof(EventArg) == 16);

// Handlers may take the argument's value itself: void OnDeleted(const std::string& uid). They aren't called
// without an argument, nor with one of another type, which is the raiser's mistake and logged.
void LogWrongArgument(const std::type_info& expected);

template <class Argument, class T> struct Unpack;

template <class T> struct Unpack<EventArg, T> {
    static auto* From(const EventArg& argument) {
        auto* const value = argument.As<T>();
        if (argument && !value) LogWrongArgument(typeid(T));
        return value;
    }
};

template <> struct Unpack<EventArg, EventArg> {   // for handlers that ask the argument themselves
    static const EventArg* From(const EventArg& argument) { return &argument; }
};

template <class T> struct Unpack<EventArg, Ref<T>> {   // for handlers that keep the object
    static std::optional<Ref<T>> From(const EventArg& argument) {
        T* const object = Unpack<EventArg, T>::From(argument);
        return object ? std::optional<Ref<T>>(object) : std::nullopt;
    }
};

// An argument that owns its value, for events that are raised later or by another thread. It takes records by
// value. A thread that raises an event for another one must move objects in, and keep no reference to them.
//
//     RaiseAsyncEvent(REPORT_EXCEPTION, ReportArgs{.message = what});
class OwnedEventArg : public EventArg {
public:
    OwnedEventArg() = default;

    template <class T>
        requires(!std::is_base_of_v<EventArg, T>)
    OwnedEventArg(T value) : EventArg(Take(std::move(value))) {}

    OwnedEventArg(OwnedEventArg&&) = default;
    OwnedEventArg& operator=(OwnedEventArg&&) = default;

private:
    template <class T> static EventArg Take(T value) {
        if constexpr (std::is_constructible_v<EventArg, T&&>)
            return value;   // moved
        else {
            static_assert(!std::is_pointer_v<T>, "the pointee may be gone by the time the event is handled");
            return Box(std::move(value));
        }
    }
};
