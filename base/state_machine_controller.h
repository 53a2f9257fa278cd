/*
 * Wraps a state machine that Init creates and gives the owner as its context. Init must come
 * before the forwarding methods, which use the machine unchecked. Updates and changes pass only
 * while the controller is enabled, and its own listeners hear of a change after the machine has
 * finished it.
 */
#pragma once
#include "base/actor_controller.h"
#include "base/state_machine.h"

// A controller that keeps its owner in one of several states, and reports the number of each one it enters.
template <class T> class TFSMController : public ActorController<T> {
public:
    using StateRef = Ref<TState<T>>;
    using ChangeListener = Callback<void(int)>;

    void Init(T* context) override {
        ActorController<T>::Init(context);
        machine_ = make<TFStateMachine<T>>();
        machine_->SetContext(context);
    }

    void Dispose() override {
        ActorController<T>::Dispose();
        listeners_.Clear();
        // There is no machine if Init never ran. A disposed one is kept, so the getters still work
        // and find no states.
        if (machine_) machine_->Dispose();
    }

    bool AddState(int index, const StateRef& state) { return machine_->AddState(index, state); }
    StateRef Getstate(int index) const { return machine_->GetState(index); }
    int StateCount() const { return machine_->StateCount(); }
    const StateRef& CurState() const { return machine_->CurrentState(); }
    int CurrentState() const { return IndexOf(machine_->CurrentState()); }   // -1 if there is none
    int LastState() const { return IndexOf(machine_->PrevState()); }         // -1 if there is none

    virtual void OnUpdate(float) {
        if (this->Enable()) machine_->OnUpdate();
    }

    void AddStateChangeListener(const ChangeListener& listener) { listeners_.Add(listener); }
    void RemoveStateChangeListener(const ChangeListener& listener) { listeners_.Remove(listener); }

protected:
    // False doesn't prove that the state is the old one: if OnEnter returns false, the new state
    // is current, but the listeners aren't told.
    bool ChangeStateTo(int iTargetIndex, bool bForce = false) {
        if (!this->Enable() || !machine_->ChangeState(iTargetIndex, bForce)) return false;
        listeners_.ForEach([=](const ChangeListener& listener) { listener(iTargetIndex); });
        return true;
    }

private:
    static int IndexOf(const StateRef& state) { return state ? state->Index() : -1; }

    Ref<TFStateMachine<T>> machine_;
    Listeners<ChangeListener> listeners_;
};
