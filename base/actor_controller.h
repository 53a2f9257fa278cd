#pragma once
#include "base/object.h"

// When a controller may rest to save time: while its actor is …
enum class OptimizeType : unsigned {
    None = 0,
    Screen = 1,         // outside the camera's view
    Visible = 2,        // hidden from the local player
    Myself = 4,         // not the hero that the local player steers or watches
    Child = 8,          // not a child of that hero
    Parent = 16,        // not the parent of that hero
    ScreenAlly = 32,    // not on that hero's side, or outside the view
    ScreenRival = 64,   // not on the other side, or outside the view
};

// One piece of what an actor, a player or a room does. It works while it is enabled, which its owner decides.
template <class T> class ActorController : public Object {
public:
    virtual void Init(T* context) { context_ = context; }

    virtual void Dispose() {
        SetEnable(false);
        context_ = nullptr;
    }

    virtual void OnEnter() {}   // called when the owner enters its scene; OnExit() when it leaves it
    virtual void OnExit() {}
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    virtual void Clear() {}

    Ref<T> Context() const noexcept { return context_.get(); }
    bool Enable() const noexcept { return enable_; }

    void SetEnable(bool enable) {
        if (enable_ == enable) return;
        enable_ = enable;
        if (enable)
            OnEnable();
        else
            OnDisable();
    }

    OptimizeType Optimize() const noexcept { return optimize_; }
    void SetOptimize(OptimizeType optimize) { optimize_ = optimize; }

protected:
    // OnEnable may clear it if the controller can't work now; OnDisable isn't called then.
    bool enable_ = false;

private:
    Weak<T> context_;
    OptimizeType optimize_ = OptimizeType::None;
};
