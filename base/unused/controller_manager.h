#pragma once
#include "base/class_name.h"
#include "base/clear.h"
#include "base/game_logging.h"
#include "base/object.h"
#include <algorithm>
#include <typeinfo>
#include <vector>

// Not used yet: actors and rooms have a TActorControllerManager (actor_controller_manager.h).
// A part of a T that works while it is enabled.
template <class T> class IController : public Object, public IClear {
public:
    virtual void Update() = 0;
    virtual bool StaysEnabled() const { return false; }   // stays enabled while the logic is disabled
    virtual void Dispose() {}
    void Clear() override {}

    T* Context = nullptr;
    bool Enable = false;
};

// The controllers of one T, one of each class, which are enabled and disabled together.
template <class T> class TControllerManager : public IClear {
public:
    bool AddController(const Ref<IController<T>>& controller) {
        const auto isLike = [&](const auto& other) { return typeid(*other) == typeid(*controller); };
        if (std::ranges::any_of(controllers_, isLike)) {
            GameLogging::Error("The controller {0} already exists", ClassName(typeid(*controller)));
            return false;
        }
        controller->Context = context_;
        controller->Enable = enable_;
        controllers_.push_back(controller);
        return true;
    }

    void Update() {
        if (!enable_) return;
        for (std::size_t i = 0; i < controllers_.size(); ++i)
            if (const Ref<IController<T>> controller = controllers_[i]; controller->Enable)
                controller->Update();
    }

    void SetContext(T* context) {
        context_ = context;
        for (const auto& controller : controllers_) controller->Context = context;
    }

    bool Enable() const { return enable_; }

    void SetEnable(bool enable) {
        if (std::exchange(enable_, enable) == enable) return;
        for (const auto& controller : controllers_) controller->Enable = enable;
    }

    // Enables or disables all controllers that aren't always enabled.
    void SetLogicEnable(bool enable) {
        if (std::exchange(logicEnable_, enable) == enable) return;
        for (const auto& controller : controllers_) controller->Enable = controller->StaysEnabled() || enable;
    }

    void Clear() override {
        SetEnable(false);
        for (const auto& controller : controllers_) controller->Clear();
    }

    void Dispose() {
        SetEnable(false);
        SetContext(nullptr);
        for (const auto& controller : std::exchange(controllers_, {})) controller->Dispose();
    }

private:
    T* context_ = nullptr;
    bool enable_ = false, logicEnable_ = false;
    std::vector<Ref<IController<T>>> controllers_;
};
