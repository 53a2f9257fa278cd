#pragma once
#include "base/state_machine.h"
#include "battle/actors/charactor.h"

// A state of an actor, or of what moves its body. Any of them may follow any other.
class BaseActorState : public TState<DynamicCharactor> {
public:
    bool CanInterrupt(int) override { return true; }
    bool TryChange() override { return true; }
    bool OnEnter() override { return true; }
    bool OnExit() override { return true; }
    void SetContext(DynamicCharactor* actor) override {
        if (const Ref<DynamicCharactor> last = Context()) OnRemoveContextCallback(*last);
        TState::SetContext(actor);
        if (actor) OnSetContextCallback(*actor);
    }

protected:
    virtual void OnSetContextCallback(DynamicCharactor&) {}
    virtual void OnRemoveContextCallback(DynamicCharactor&) {}
};
