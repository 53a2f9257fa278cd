#pragma once
#include "base/object.h"
#include <type_traits>
#include <utility>

// Singletons are created on first use, on the main thread; those that other threads read are created before
// these threads start. They live until this function destroys them, each before the ones that its Init used.
// It is called at the end of the quit sequence, and after every test that used singletons.
void ResetSingletons();

// Empties other data that must not survive a restart, such as tables of classes: each reset calls it, after
// the singletons. Declare a constant of this type beside the table.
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

void KeepSingleton(void* instance, void (*destroy)(void* instance));   // keeps it until the reset

template <class T> class TSingleton;

// The one instance of T, for all kinds of singletons below.
template <class T> class OneInstance {
public:
    static T& Instance() {
        if (!instance_) [[unlikely]]
            Make();
        return *instance_;
    }

protected:
    // The next use creates a new instance. The old one stays alive until the reset, as it may be the caller.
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

// A manager: class NetManager : public TSingleton<NetManager>. Derive it from Object, too, if others hold it
// or it listens to something.
template <class T> class TSingleton : public OneInstance<T> {
public:
    virtual void Init() {}   // called once; Instance() already returns it
    virtual void Dispose() { OneInstance<T>::Forget(); }

protected:
    virtual ~TSingleton() = default;
};

// A plain class with one shared object: Singleton<HeroFactory>::Instance().
template <class T> class Singleton : public OneInstance<T> {
public:
    static void Dispose() {
        T* const instance = Singleton::instance_;
        if constexpr (requires { instance->Dispose(); })
            if (instance) instance->Dispose();
        Singleton::Forget();
    }
};

// Data that a universe keeps loaded while it exists.
struct IGameData {
    virtual void Load() = 0;
    virtual bool Unload() = 0;   // false if it wasn't loaded

protected:
    ~IGameData() = default;
};

// Data that several users keep loaded: loaded for the first one, unloaded after the last one.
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

// A table or a feature's data: class HeroDataMgr : public TDataSingleton<HeroDataMgr>. Instance() doesn't
// load it.
template <class T> class TDataSingleton : public OneInstance<T>, public CountedData {};
