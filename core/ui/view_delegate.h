#pragma once
#include "base/subscriptions.h"
#include "core/events/ui_event_manager.h"

class CoreUtil;

// Defines what a screen before a battle shows, and what its clicks do. The same screens are used by players,
// by spectators and for trainings, each with another class of delegate.
class ViewDelegate : public Object {
public:
    CoreUtil* Core() const { return core_; }   // the core of the screen that uses it
    void SetCore(CoreUtil* core) { core_ = core; }
    virtual void OnShow() {}
    virtual void OnHide() { whileShown.Clear(); }
    virtual void OnUpdate() {}   // each frame while the screen is shown
    virtual void Dispose() {}

protected:
    // Listens to an event as panels do: Listen<&PetDelegate::OnPets>(LobbyEvent::SHOP_PET_Add)
    template <auto Method> void Listen(EventFor<Method> event) {
        UIEventManager::Instance().AddEventListener(
            event, whileShown.bind<Method>(static_cast<typename MethodOf<Method>::Class*>(this)));
    }
    template <auto Method> void Listen(std::initializer_list<EventFor<Method>> events) {
        for (const EventFor<Method>& event : events) Listen<Method>(event);
    }
    Subscriptions whileShown;

private:
    CoreUtil* core_ = nullptr;
};
using IViewDelegate = ViewDelegate;

// The delegate that a screen was opened with, as "delegate". It is used until the screen hides.
template <class T> class ShownDelegate {
public:
    template <class Panel> void Show(Panel& panel) {
        held_ = panel.template GetIntentValue<Ref<T>>("delegate");
        if (!held_) return;
        held_->SetCore(panel.Core());
        held_->OnShow();
    }
    void Hide() {
        if (!held_) return;
        held_->OnHide();
        held_->Dispose();
        held_ = nullptr;
    }
    T* get() const { return held_.get(); }
    T* operator->() const { return held_.operator->(); }
    T& operator*() const { return *held_; }
    explicit operator bool() const { return bool(held_); }

private:
    Ref<T> held_;
};
