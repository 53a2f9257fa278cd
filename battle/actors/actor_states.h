#pragma once
#include "base/interface_notifier_kinds.h"
#include "lobby/actors/character_define.h"
#include <map>

// What is on an actor for a while: stunned, hidden, silent. Several may hold it in one state, each by a
// number of its own (that of what lasts on it, 0 for the client itself); it lasts until the last has let go.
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
    bool IsAbnormal() const {   // it can't do as it likes
        for (auto state = states_.lower_bound(STATE_ABNORMAL_START); state != states_.end(); ++state)
            if (!state->second.holders.empty()) return true;
        return false;
    }
    // Types that there aren't change nothing.
    void Set(int type, bool on, int holder) {
        if (!Exists(type)) return;
        State& state = Find(type);
        const auto held = std::find(state.holders.begin(), state.holders.end(), holder);
        if (on && held == state.holders.end()) state.holders.push_back(holder);
        if (!on && held != state.holders.end()) state.holders.erase(held);
        state.on.SetValue(!state.holders.empty());
    }
    void AddListener(int type, const Listener& listener) {   // who is called at once
        if (Exists(type)) Find(type).on.AddListener(listener);
    }
    void RemoveListener(int type, const Listener& listener) {
        if (const auto state = states_.find(type); state != states_.end())
            state->second.on.RemoveListener(listener);
    }
    void Clear() { states_.clear(); }
    // Gives the other actor the states of this one, with their holders; both go on by themselves.
    void CopyValueTo(ActorStates& other) const {
        for (const auto& [type, state] : states_) {
            State& copy = other.Find(type);
            copy.holders = state.holders;
            copy.on.SetValue(!copy.holders.empty());
        }
    }
    void End(int type) {   // whoever holds it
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
    std::map<int, State> states_;   // made when they are needed
};
