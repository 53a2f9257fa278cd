#pragma once
#include "base/interface_notifier_kinds.h"
#include "lobby/actors/character_define.h"
#include <map>

// An actor's temporary states: stunned, hidden, silenced. A state may have several holders, each with its own
// number (the id of the lasting state that causes it; 0: the client itself). It ends when the last holder
// releases it.
class ActorStates {
public:
    using Listener = ListenerRef<IStateEvent>;

    static constexpr bool Exists(int type) {
        return (type > STATE_BEGIN && type < STATE_END) ||
               (type > STATE_ABNORMAL_START && type < STATE_ABNORMAL_END);
    }

    bool Is(int type) const {
        const auto state = states_.find(type);
        return state != states_.end() && !state->second.holders.empty();
    }

    bool IsAbnormal() const {   // the actor can't act freely
        for (auto state = states_.lower_bound(STATE_ABNORMAL_START); state != states_.end(); ++state)
            if (!state->second.holders.empty()) return true;
        return false;
    }

    // Unknown types are ignored.
    void Set(int type, bool on, int holder) {
        if (!Exists(type)) return;
        State& state = Find(type);
        const auto found = std::find(state.holders.begin(), state.holders.end(), holder);
        if (on && found == state.holders.end()) state.holders.push_back(holder);
        if (!on && found != state.holders.end()) state.holders.erase(found);
        state.on.SetValue(!state.holders.empty());
    }

    void AddListener(int type, const Listener& listener) {   // the listener is called immediately
        if (Exists(type)) Find(type).on.AddListener(listener);
    }

    void RemoveListener(int type, const Listener& listener) {
        if (const auto state = states_.find(type); state != states_.end())
            state->second.on.RemoveListener(listener);
    }

    void Clear() { states_.clear(); }

    // Copies all states, with their holders, to another actor; afterwards both are independent.
    void CopyValueTo(ActorStates& other) const {
        for (const auto& [type, state] : states_) {
            State& copy = other.Find(type);
            copy.holders = state.holders;
            copy.on.SetValue(!copy.holders.empty());
        }
    }

    void End(int type) {   // removes all holders
        if (!Is(type)) return;
        State& state = Find(type);
        state.holders.clear();
        state.on.SetValue(false);
    }

private:
    struct State {
        explicit State(int type) : on(false, type) {}
        StateNotifier on;
        std::vector<int> holders;
    };

    State& Find(int type) { return states_.try_emplace(type, type).first->second; }
    std::map<int, State> states_;   // created on demand
};
