#pragma once
#include "base/actor_controller.h"
#include "base/class_name.h"
#include "base/game_logging.h"
#include "base/update.h"
#include <vector>

// The controllers of one actor, player or room. Enables them together, and lets some rest to save time, such
// as those with OptimizeType::Visible while the owner is hidden. Starts disabled.
template <class T> class TActorControllerManager {
public:
    using Controller = Ref<ActorController<T>>;

    void Init(T* context) { context_ = context; }

    // Holds one controller of each class; a second one is refused. A new controller stays disabled until the
    // next switch.
    bool AddController(const Controller& controller) {
        for (const Controller& other : controllers_)
            if (typeid(*other) == typeid(*controller)) {
                GameLogging::Error("There is already a {0}; ignoring the second one",
                                   ClassName(typeid(*controller)));
                return false;
            }
        controller->Init(context_.get());
        controllers_.push_back(controller);
        if (auto* const updated = dynamic_cast<IUpdate*>(controller.get()))
            updating_.push_back({controller, updated});
        return true;
    }

    template <class C> C* Find() const {   // exactly that class, none derived from it
        for (const Controller& controller : controllers_)
            if (typeid(*controller) == typeid(C)) return static_cast<C*>(controller.get());
        return nullptr;
    }

    // The owner enters or leaves its scene: notifies all controllers, including disabled ones.
    void OnEnter() {
        ForEach([](ActorController<T>& controller) { controller.OnEnter(); });
    }

    void OnExit() {
        ForEach([](ActorController<T>& controller) { controller.OnExit(); });
    }

    // Steps the enabled controllers that implement IUpdate; called once per frame.
    void Update(float elapse) {
        if (!enable_) return;
        for (std::size_t i = 0, end = updating_.size(); i < end && i < updating_.size(); ++i)
            if (const Updating one = updating_[i]; one.controller->Enable()) one.step->OnUpdate(elapse);
    }

    // Calls the enabled controllers that implement the step's interface:
    //     Tell(&IEngineHandler::OnEngineObjectChange, o)
    template <class Interface, class... Args, class... Values>
    void Tell(void (Interface::*step)(Args...), Values&&... values) {
        if (!enable_) return;
        ForEach([&](ActorController<T>& controller) {
            if (!controller.Enable()) return;
            if (auto* const handler = dynamic_cast<Interface*>(&controller)) (handler->*step)(values...);
        });
    }

    bool Enable() const noexcept { return enable_; }

    void SetEnable(bool enable) {
        if (enable_ == enable) return;
        enable_ = enable;
        ForEach([=](ActorController<T>& controller) { controller.SetEnable(enable); });
    }

    // Enables the controllers that never rest; the others wait for the first Optimized().
    void EnableNonOptimized() {
        enable_ = true;
        ForEach([](ActorController<T>& controller) {
            if (controller.Optimize() == OptimizeType::None) controller.SetEnable(true);
        });
    }

    // Sets whether the owner is visible, within the view ..., depending on `type`. While it isn't, the
    // controllers that have that bit rest.
    void Optimized(OptimizeType type, bool holds) {
        restingTypes_ = holds ? restingTypes_ & ~unsigned(type) : restingTypes_ | unsigned(type);
        if (!enable_) return;
        ForEach([this](ActorController<T>& controller) {
            controller.SetEnable(!(unsigned(controller.Optimize()) & restingTypes_));
        });
    }

    void Clear() {
        SetEnable(false);
        ForEach([](ActorController<T>& controller) { controller.Clear(); });
    }

    void Dispose() {
        SetEnable(false);
        context_ = nullptr;
        updating_.clear();
        for (const Controller& controller : std::exchange(controllers_, {})) controller->Dispose();
    }

private:
    template <class Step> void ForEach(Step step) {   // `step` may add controllers
        for (std::size_t i = 0; i < controllers_.size(); ++i) step(*Controller(controllers_[i]));
    }

    struct Updating {
        Controller controller;
        IUpdate* step;
    };

    Weak<T> context_;
    std::vector<Controller> controllers_;
    std::vector<Updating> updating_;
    bool enable_ = false;
    unsigned restingTypes_ = 0;   // bits of OptimizeType
};
