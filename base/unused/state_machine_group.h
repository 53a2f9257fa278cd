/*
 * Runs several state machines side by side for one owner, each found by a number. Calls for a
 * number without a machine do nothing and return false, null or -1. The group passes its context
 * to a machine on joining and whenever it is set, and updates the machines in the order they were
 * added.
 */
#pragma once
#include "base/state_machine.h"

// Not used yet: each owner has a single TFStateMachine (state_machine.h).
// Several state machines of one owner, by number.
template <class T> class FSMGroup {
public:
    using Machine = Ref<TFStateMachine<T>>;
    using StateRef = Ref<TState<T>>;
    using ChangeListener = typename TFStateMachine<T>::ChangeListener;

    bool AddFSM(int iIndex, const Machine& fsm) {
        // A number that is taken keeps its first machine.
        if (!fsm || Find(iIndex)) return false;
        fsm->SetContext(context_.get());
        machines_.emplace_back(iIndex, fsm);
        return true;
    }

    bool ChangeState(int iIndex, int State, bool bForce = false) {
        // This Ref keeps the machine alive through the call, even if the change leads to the
        // group's disposal.
        const Machine machine = Find(iIndex);
        return machine && machine->ChangeState(State, bForce);
    }

    StateRef CurrentState(int iIndex) const {
        const Machine machine = Find(iIndex);
        return machine ? machine->CurrentState() : nullptr;
    }

    StateRef PrevState(int iIndex) const {
        const Machine machine = Find(iIndex);
        return machine ? machine->PrevState() : nullptr;
    }

    int CurrentStateIndex(int iIndex) const { return IndexOf(CurrentState(iIndex)); }   // -1 if there is none
    int PrevStateIndex(int iIndex) const { return IndexOf(PrevState(iIndex)); }         // -1 if there is none

    void AddStateChangeListener(int iIndex, const ChangeListener& listener) {
        if (const Machine machine = Find(iIndex)) machine->AddStateChangeListener(listener);
    }

    void RemoveStateChangeListener(int iIndex, const ChangeListener& listener) {
        if (const Machine machine = Find(iIndex)) machine->RemoveStateChangeListener(listener);
    }

    void SetContext(T* context) {
        context_ = context;
        for (const auto& [index, machine] : std::vector(machines_)) machine->SetContext(context);
    }

    void FixedUpdate() {
        // Loops over a copy, as an update may add machines or dispose of the group; a machine
        // added meanwhile is first updated in the next call.
        for (const auto& [index, machine] : std::vector(machines_)) machine->OnUpdate();
    }

    void Dispose() {
        // The list is emptied first, so calls back into the group find no machine that is being
        // disposed of.
        for (const auto& [index, machine] : std::exchange(machines_, {})) machine->Dispose();
        context_ = nullptr;
    }

private:
    Machine Find(int iIndex) const {
        for (const auto& [index, machine] : machines_)
            if (index == iIndex) return machine;
        return nullptr;
    }

    static int IndexOf(const StateRef& state) { return state ? state->Index() : -1; }

    Weak<T> context_;
    std::vector<std::pair<int, Machine>> machines_;
};
