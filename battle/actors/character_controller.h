#pragma once
#include "battle/actors/character_director.h"

// One piece of what an actor does: class, when it may rest, what it hears.
//
//     class PetDataController : public DynamicCharacterController {
//         void OnInit() override { SetOptimize(OptimizeType::None); }
//         void OnEnable() override { Listen<&PetDataController::OnAttrib>(ELE_ACTOR_ATTRIB); }
//         void OnAttrib(const UserAttribArgs& args);
//     };
//
// Creators name it, see creators.cpp. It is stepped each frame if it implements IUpdate.
class DynamicCharacterController : public ActorController<DynamicCharacter> {
public:
    DynamicCharacterController() { SetOptimize(OptimizeType::Screen); }

    void Init(DynamicCharacter* actor) final {
        ActorController::Init(actor);
        OnInit();
    }
    void Dispose() final {
        OnDeInit();
        ActorController::Dispose();
    }

protected:
    virtual void OnInit() {}
    virtual void OnDeInit() {}
    virtual void OnDisabled() {}

    DynamicCharacter& Actor() const { return *Context(); }
    DynamicCharacterDirector& Director() const { return *Actor().director(); }

    // To be called in OnEnable: hears the actor's event until it is disabled. The method takes the event's
    // argument, or nothing. listening_ does the same for other sources.
    template <auto Method> void Listen(int event) {
        Actor().AddEventListener(
            event, listening_.bind<Method>(static_cast<typename MethodOf<Method>::Class*>(this)));
    }
    Subscriptions listening_;

private:
    void OnDisable() final {
        listening_.Clear();
        OnDisabled();
    }
};
