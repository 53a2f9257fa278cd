#pragma once
#include "base/actor_controller.h"
#include "base/class_name.h"
#include "base/game_logging.h"
#include <vector>

// The controllers of one actor, player or room, switched together and, to save time, by what their owner is
// just now: one that rests while its owner is hidden has OptimizeType::Visible. It starts disabled.
template <class T> class TActorControllerManager {
public:
    using Controller = Ref<ActorController<T>>;

    void Init(T* context) { context_ = context; }

    // Of each class there is one; a second one is refused. It works from the next switch on.
    bool AddController(const Controller& controller) {
        for (const Controller& held : controllers_)
            if (typeid(*held) == typeid(*controller)) {
                GameLogging::Error("Repeated add IActorController {0}", ClassName(typeid(*controller)));
                return false;
            }
        controller->Init(context_.get());
        controllers_.push_back(controller);
        return true;
    }

    bool Enable() const noexcept { return enable_; }
    void SetEnable(bool enable) {
        if (enable_ == enable) return;
        enable_ = enable;
        ForEach([=](ActorController<T>& controller) { controller.SetEnable(enable); });
    }
    // Whether what `type` stands for holds: the owner is visible, within the view ... Without it, those rest
    // that have one of its bits.
    void Optimized(OptimizeType type, bool holds) {
        resting_ = holds ? resting_ & ~unsigned(type) : resting_ | unsigned(type);
        if (!enable_) return;
        ForEach([this](ActorController<T>& controller) {
            controller.SetEnable(!(unsigned(controller.Optimize()) & resting_));
        });
    }

    void Clear() {
        SetEnable(false);
        ForEach([](ActorController<T>& controller) { controller.Clear(); });
    }
    void Dispose() {
        SetEnable(false);
        context_ = nullptr;
        for (const Controller& controller : std::exchange(controllers_, {})) controller->Dispose();
    }

private:
    template <class Step> void ForEach(Step step) {   // which may add some
        for (std::size_t i = 0; i < controllers_.size(); ++i) step(*Controller(controllers_[i]));
    }

    Weak<T> context_;
    std::vector<Controller> controllers_;
    bool enable_ = false;
    unsigned resting_ = 0;   // bits of OptimizeType
};
