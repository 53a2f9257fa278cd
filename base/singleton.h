#pragma once
#include "base/game_logging.h"
#include "base/object.h"
#include <memory>
#include <vector>

// Ends all singletons, the latest first: when the program quits, and between tests.
class Singletons {
public:
    static void Reset();
    static void Made(void (*forget)()) { forgets().push_back(forget); }
    // One that was disposed may still be in the middle of a call; it goes with the next Reset().
    static void Retire(Ref<Object> object) { retired().push_back(std::move(object)); }

private:
    static std::vector<void (*)()>& forgets();
    static std::vector<Ref<Object>>& retired();
};

// A class of which there is one instance, made on first use. Those that other threads read are made on the
// main thread before these threads start.
template <class T> class TSingleton : public Object {
public:
    static T& Instance() {
        if (slot == nullptr) {
            slot = make<T>();
            Singletons::Made([] { slot = nullptr; });
            slot->Init();
        }
        return *slot;
    }
    static T& GetInstance() { return Instance(); }
    static bool Made() { return slot != nullptr; }

    virtual void Init() {}   // once, right after it was made
    // Forgets this instance; the next use makes another. Derived classes release what they hold, then call
    // it.
    virtual void Dispose() {
        if (slot == nullptr) return;
        Singletons::Retire(slot);
        slot = nullptr;
    }

private:
    static inline Ref<T> slot;
};

// What the sets of a universe hold: data that is there as long as anybody loaded it.
struct IGameData {
    virtual bool Load() = 0;
    virtual bool Unload() = 0;

protected:
    ~IGameData() = default;
};

// One instance whose data is loaded with the first Load() and released with the last Unload().
template <class T> class TDataSingleton : public Object, public IGameData {
public:
    static T& Instance() {
        if (slot == nullptr) {
            slot = make<T>();
            Singletons::Made([] { slot = nullptr; });
        }
        return *slot;
    }
    static T& GetInstance() { return Instance(); }

    bool Loaded() const { return refrence_ > 0; }
    bool NoRef() const { return refrence_ < 1; }
    int Refrence() const { return refrence_; }
    bool Load() override {
        if (!Loaded()) OnLoad();
        ++refrence_;
        return true;
    }
    bool Unload() override {
        if (!Loaded()) {
            GameLogging::Error("框架出BUG了,Unload次数多于Load!{0}", refrence_);
            return false;
        }
        --refrence_;
        if (NoRef()) OnUnload();
        return true;
    }

protected:
    virtual bool OnLoad() = 0;
    virtual bool OnUnload() = 0;

private:
    static inline Ref<T> slot;
    int refrence_ = 0;
};

// The bare form: one instance, without any steps.
template <class T> class Sington {
public:
    static T& Instance() {
        if (!slot) {
            slot = std::make_unique<T>();
            Singletons::Made([] { slot.reset(); });
        }
        return *slot;
    }
    static void Dispose() {
        if constexpr (requires(T & t) { t.Dispose(); })
            if (slot) slot->Dispose();
        slot.reset();
    }

private:
    static inline std::unique_ptr<T> slot;
};
