#pragma once
#include "battle/actors/character_director.h"
#include "core/events/event_with.h"

// One piece of an actor's behavior: a class that sets when it may pause, and the events it listens to.
//
//     class PetDataController : public DynamicCharacterController {
//         void OnInit() override { SetOptimize(OptimizeType::None); }
//         void OnEnable() override { Listen<&PetDataController::OnAttrib>(ELE_ACTOR_ATTRIB); }
//         void OnAttrib(const UserAttribArgs& args);
//     };
//
// Creators refer to it by name, see creators.cpp. It is updated every frame if it implements IUpdate.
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

    // Call this in OnEnable: subscribes to an event of the actor until the controller is disabled. The method
    // takes the event's argument, or none. Use listening_ for other event sources.
    template <auto Method, class T, class Bus> void Listen(EventWith<T, Bus> event) {
        using Part = typename MethodOf<Method>::Class;
        Actor().AddEventListener(event, listening_.bind<Method>(static_cast<Part*>(this)));
    }

    Subscriptions listening_;

private:
    void OnDisable() final {
        listening_.Clear();
        OnDisabled();
    }
};
