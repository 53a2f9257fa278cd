#pragma once
#include "core/app/intent.h"
#include "core/events/listen.h"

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
    // Listens to events as panels do: Listen<&PetDelegate::OnPets>(LobbyEvent::SHOP_PET_Add)
    template <auto Method, class... T, class... Bus> void Listen(EventWith<T, Bus>... events) {
        ListenTo<Method>(whileShown, this, events...);
    }

    Subscriptions whileShown;

private:
    CoreUtil* core_ = nullptr;
};

using IViewDelegate = ViewDelegate;

// The delegate that a screen was opened with. It is used until the screen hides.
//
//     ShownDelegate<ISelectPetDelegate> delegate_{petDelegate};
template <class T> class ShownDelegate {
public:
    explicit ShownDelegate(PanelValue<Ref<T>> value) : value_(value) {}

    template <class Panel> void Show(Panel& panel) {
        held_ = panel.GetIntentValue(value_);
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
    const PanelValue<Ref<T>> value_;
    Ref<T> held_;
};
