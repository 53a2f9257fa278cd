#pragma once
#include "base/state_machine.h"
#include "battle/actors/character.h"

// A state of an actor or of its animation. Every state may follow every other.
class BaseActorState : public TState<DynamicCharacter> {
public:
    bool CanInterrupt(int) override { return true; }
    bool TryChange() override { return true; }
    bool OnEnter() override { return true; }
    bool OnExit() override { return true; }

    void SetContext(DynamicCharacter* actor) override {
        if (const Ref<DynamicCharacter> last = Context()) OnRemoveContextCallback(*last);
        TState::SetContext(actor);
        if (actor) OnSetContextCallback(*actor);
    }

protected:
    virtual void OnSetContextCallback(DynamicCharacter&) {}
    virtual void OnRemoveContextCallback(DynamicCharacter&) {}
};
