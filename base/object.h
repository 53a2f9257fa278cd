#pragma once
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <utility>

struct NullReference : std::logic_error {
    NullReference() : logic_error("null reference") {}
};

// Base class of everything that several owners may share. Used by one thread at a time.
// Its count starts at one, so that a constructor may hand out `this`; make<T>() takes over that first count.
class Object {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    // The engine has destroyed it, though references to it remain; or its destructor is running.
    bool Destroyed() const noexcept { return destroyed_; }

    std::uint32_t Owners() const noexcept { return count_; }
    void Retain() const noexcept { ++count_; }

    void Release() const noexcept {
        if (--count_ == 0) [[unlikely]]
            Die();
    }

protected:
    virtual ~Object() {
        if (!life_) return;
        // Also for weak references taken during destruction, or by a constructor that failed.
        life_->object = nullptr;
        Forget(life_);
    }

    void MarkDestroyed() noexcept { destroyed_ = true; }

private:
    template <class> friend class Weak;
    friend class Subscriptions;

    [[gnu::noinline]] void Die() const noexcept {
        count_ = 1;   // a Ref taken and dropped by its own destructor doesn't delete it again
        destroyed_ = true;
        if (life_) life_->object = nullptr;
        delete this;
    }

    // Outlives the object as long as weak references to it exist.
    struct Life {
        const Object* object;
        std::uint32_t count;
    };

    static void Forget(Life* life) noexcept {
        if (--life->count == 0) [[unlikely]]
            Delete(life);
    }

    [[gnu::noinline]] static void Delete(Life* life) noexcept { delete life; }

    Life* Remember() const {
        if (!life_) life_ = new Life{this, 1};
        ++life_->count;
        return life_;
    }

    mutable Life* life_ = nullptr;
    mutable std::uint32_t count_ = 1;
    mutable bool destroyed_ = false;
};

// A shared owner. `if (ref)` asks whether it has a living object: false if it is empty, and also if its
// object was destroyed.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}

    Ref(T* object) noexcept : object_(object) {
        if (object_) object_->Object::Retain();
    }

    Ref(const Ref& other) noexcept : Ref(other.object_) {}
    Ref(Ref&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}

    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) noexcept : Ref(other.get()) {}

    Ref& operator=(Ref other) noexcept {
        std::swap(object_, other.object_);
        return *this;
    }

    ~Ref() {
        if (object_) object_->Object::Release();   // some classes have a Release() of their own
    }

    static Ref Adopt(T* object) noexcept {
        Ref ref;
        ref.object_ = object;
        return ref;
    }

    T* get() const noexcept { return object_; }

    T* operator->() const {
        if (!object_) [[unlikely]]
            throw NullReference();
        return object_;
    }

    T& operator*() const { return *operator->(); }
    explicit operator bool() const noexcept { return object_ && !object_->Destroyed(); }
    // Whether it has no object, not even a destroyed one: for code that must also let go of those.
    bool Empty() const noexcept { return !object_; }
    bool operator==(const Ref& other) const noexcept { return object_ == other.object_; }
    bool operator==(std::nullptr_t) const = delete;   // write `if (ref)`

private:
    T* object_ = nullptr;
};

template <class T> struct std::hash<Ref<T>> {
    std::size_t operator()(const Ref<T>& ref) const noexcept { return std::hash<const void*>()(ref.get()); }
};

template <class T, class... Args> Ref<T> make(Args&&... args) {
    return Ref<T>::Adopt(new T(std::forward<Args>(args)...));
}

// Refers to an object without keeping it alive.
template <class T> class Weak {
public:
    Weak() = default;
    Weak(const T* object) : life_(object ? object->Remember() : nullptr) {}

    Weak(const Weak& other) noexcept : life_(other.life_) {
        if (life_) ++life_->count;
    }

    Weak(Weak&& other) noexcept : life_(std::exchange(other.life_, nullptr)) {}

    Weak& operator=(Weak other) noexcept {
        std::swap(life_, other.life_);
        return *this;
    }

    ~Weak() {
        if (life_) Object::Forget(life_);
    }

    T* get() const noexcept { return life_ ? static_cast<T*>(const_cast<Object*>(life_->object)) : nullptr; }

    T* operator->() const {
        T* const object = get();
        if (!object) [[unlikely]]
            throw NullReference();
        return object;
    }

    T& operator*() const { return *operator->(); }
    explicit operator bool() const noexcept { return get() && !get()->Destroyed(); }
    bool operator==(const Weak&) const = default;
    bool operator==(std::nullptr_t) const = delete;

private:
    friend class Subscriptions;
    Object::Life* life_ = nullptr;
};
