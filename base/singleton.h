#pragma once
#include "base/object.h"
#include <type_traits>
#include <utility>

// Singletons are made on first use, on the main thread; those that other threads read are made before these
// threads start. They all live until this destroys them, each before those that its Init used: the quit
// sequence ends with it, and so does every test that used some.
void ResetSingletons();

// What else a start fills and the next one finds empty, such as tables of classes: it is emptied by each
// reset, after the singletons. A constant beside that table.
class AtReset {
public:
    explicit AtReset(void (*forget)()) : forget_(forget), next_(std::exchange(first, this)) {}
    AtReset(const AtReset&) = delete;

private:
    friend void ResetSingletons();
    void (*const forget_)();
    AtReset* const next_;
    static constinit inline AtReset* first = nullptr;
};

void KeepSingleton(void* instance, void (*destroy)(void* instance));   // until the reset

template <class T> class TSingleton;

// The one instance of T, of whichever kind below.
template <class T> class OneInstance {
public:
    static T& Instance() {
        if (!instance_) [[unlikely]]
            Make();
        return *instance_;
    }

protected:
    // The next use makes a new one. The old one stays alive until the reset: it may be what calls this.
    static void Forget() { instance_ = nullptr; }
    static inline T* instance_ = nullptr;

private:
    static void Make() {
        instance_ = new T();
        struct Ready {
            T* instance;
            ~Ready() { KeepSingleton(instance, Destroy); }
        } const ready{instance_};
        if constexpr (std::is_base_of_v<TSingleton<T>, T>) instance_->Init();
    }
    static void Destroy(void* kept) {
        T* const instance = static_cast<T*>(kept);
        if (instance_ == instance) instance_ = nullptr;
        if constexpr (std::is_base_of_v<Object, T>)
            instance->Release();
        else
            delete instance;
    }
};

// A manager: class NetManager : public TSingleton<NetManager>. One that others hold or that listens to
// something derives from Object too.
template <class T> class TSingleton : public OneInstance<T> {
public:
    virtual void Init() {}   // once, when Instance() already gives it
    virtual void Dispose() { OneInstance<T>::Forget(); }

protected:
    virtual ~TSingleton() = default;
};

// A plain class of which everybody uses the same object: Singleton<HeroFactory>::Instance().
template <class T> class Singleton : public OneInstance<T> {
public:
    static void Dispose() {
        T* const instance = Singleton::instance_;
        if constexpr (requires { instance->Dispose(); })
            if (instance) instance->Dispose();
        Singleton::Forget();
    }
};

// What a universe keeps loaded while it exists.
struct IGameData {
    virtual void Load() = 0;
    virtual bool Unload() = 0;   // false: it wasn't loaded

protected:
    ~IGameData() = default;
};

// Data that several users keep loaded: read for the first, released after the last.
class CountedData : public IGameData {
public:
    void Load() final;
    bool Unload() final;
    bool Loaded() const { return reference_ > 0; }
    bool NoRef() const { return !Loaded(); }

protected:
    virtual ~CountedData() = default;
    virtual void OnLoad() {}
    virtual void OnUnload() {}

private:
    int reference_ = 0;
};

// A table or a feature's data: class HeroDataMgr : public TDataSingleton<HeroDataMgr>. Instance() loads
// nothing.
template <class T> class TDataSingleton : public OneInstance<T>, public CountedData {};
