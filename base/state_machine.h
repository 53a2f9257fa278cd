#pragma once
#include "base/notifier.h"
#include <algorithm>
#include <vector>

// One state that a room, an actor or a button can be in.
template <class T> class TState : public Object {
public:
    virtual bool CanInterrupt(int iTargetIndex) = 0;   // whether it may be left for that state
    virtual bool TryChange() = 0;                      // whether it may be entered now
    virtual bool OnEnter() = 0;
    virtual bool OnExit() = 0;   // false: it stays the current state
    virtual void OnUpdate() {}
    virtual void Reset() {}
    virtual void Dispose() {}

    // The state's owner, and its number there; the machine sets both.
    Ref<T> Context() const noexcept { return context_.get(); }
    virtual void SetContext(T* context) { context_ = context; }
    int Index() const noexcept { return index_; }
    void SetIndex(int index) { index_ = index; }

private:
    Weak<T> context_;
    int index_ = 0;
};

// The numbered states of one room, actor or button. None is current until the first change. A refused change
// returns false and logs nothing: the caller knows best what to log.
template <class T> class TFStateMachine : public Object {
public:
    using StateRef = Ref<TState<T>>;
    using ChangeListener = Callback<void(int, int)>;   // (current index, last index)

    bool AddState(int iIndex, const StateRef& state) {
        if (!state || GetState(iIndex)) return false;
        state->SetContext(context_.get());
        state->SetIndex(iIndex);
        states_.push_back(state);
        return true;
    }

    // Removing the current state disposes of it, but it stays current until the next change.
    void RemoveState(int iIndex) {
        const StateRef state = GetState(iIndex);
        if (!state) return;
        state->Dispose();
        std::erase(states_, state);
    }

    StateRef GetState(int targetindex) const {
        const auto found = std::find_if(states_.begin(), states_.end(),
                                        [&](const StateRef& state) { return state->Index() == targetindex; });
        return found == states_.end() ? nullptr : *found;
    }

    int StateCount() const noexcept { return int(states_.size()); }
    const StateRef& CurrentState() const noexcept { return current_; }
    const StateRef& PrevState() const noexcept { return last_; }

    // `bForce` skips asking both states whether they agree. Returns what the new state's OnEnter returns; the
    // new state is current even if that is false.
    bool ChangeState(int iIndex, bool bForce = false) {
        const Ref<TFStateMachine> alive = this;   // a state may destroy the whole room
        const StateRef current = current_;
        if (current) {
            if (current->Index() == iIndex) return false;
            if (!bForce && !current->CanInterrupt(iIndex)) return false;
        }
        const StateRef target = GetState(iIndex);
        if (!target) return false;
        if (!bForce && !target->TryChange()) return false;
        if (current && !current->OnExit()) return false;
        last_ = current_;
        current_ = target;
        stateChanged_.SetValue(target->Index());
        return target->OnEnter();
    }

    void OnUpdate() {
        if (const StateRef current = current_) current->OnUpdate();
    }

    // The state's number starts at 0: entering state 0 first doesn't notify the listeners.
    void AddStateChangeListener(const ChangeListener& listener) { stateChanged_.AddListener(listener); }
    void RemoveStateChangeListener(const ChangeListener& listener) { stateChanged_.RemoveListener(listener); }

    Ref<T> Context() const noexcept { return context_.get(); }

    // If `context` is null, the states keep their old one.
    virtual void SetContext(T* context) {
        const Ref<T> old = Context();
        if (old.get() == context) return;
        if (!old.Empty()) OnContextRemoved(old.get());
        context_ = context;
        if (!context) return;
        for (const StateRef& state : std::vector(states_)) state->SetContext(context);
        OnContextSet(context);
    }

    virtual void Dispose() {
        current_ = nullptr;
        for (const StateRef& state : std::vector(states_)) state->Dispose();
        states_.clear();
        stateChanged_.RemoveAllListener();
        context_ = nullptr;
    }

protected:
    virtual void OnContextRemoved(T*) {}
    virtual void OnContextSet(T*) {}

private:
    Weak<T> context_;
    StateRef current_, last_;
    std::vector<StateRef> states_;
    TSimpleNotifier<int> stateChanged_;
};
