#pragma once
#include "base/actor_controller_manager.h"
#include "base/event_dispatcher.h"
#include "base/event_with.h"
#include "base/subscriptions.h"
#include "lobby/rooms/room_args.h"

namespace MobaRoom {
// A room on the lobby's server that the player is in, or that the list of rooms shows. Its behavior is in its
// controllers, which its type decides (room_creators.h). Controllers, messages and screens communicate
// through the room's own events, RoomEventDefine. RoomMgr has all rooms; only the current one changes state
// and shows screens.
class Room : public Object {
public:
    Room() { controllerMgr_.Init(this); }

    Ref<MobaRoom::RoomInfo> RoomInfo;
    std::int64_t InstanceID() const { return RoomInfo ? RoomInfo->Id : -1; }
    bool IsLocalBSRoom() const { return RoomInfo && RoomInfo->Type == RoomType::Training; }

    RoomEnterBsArgs bsArgs;             // the address of its battle's server
    int cutTime = -1, cutEffect = -1;   // seconds to choose a hero, then until the battle; -1: not counting
    FromType fromType{};                // where the player came from
    // After a lost connection the lobby sends the room again. If its state is still the same, the player
    // stays on the current page.
    RoomStates before = RoomStates::Invalid;
    bool staysBehind = false;
    int newPos = 0;    // the seat the player requested last
    std::string uid;   // the member who was last allowed to invite others

    bool AddController(const Ref<ActorController<Room>>& controller) {
        return controllerMgr_.AddController(controller);
    }
    void EnableRoom() { controllerMgr_.SetEnable(true); }
    void EnableView(bool enable) { controllerMgr_.Optimized(OptimizeType::Visible, enable); }

    // Calls the listeners immediately. The room lives until the last one returns, whatever they do to it.
    void RaiseEvent(int id, const EventArg& args = {}) { events_.RaiseEvent(id, this, args); }
    template <class T, class... Value> void RaiseEvent(EventWith<T> event, Value&&... value) {
        RaiseEvent(int(event), event.Argument(value...));
    }
    void AddEventListener(int id, const EventHandler& handler) { events_.AddListener(id, handler); }
    void RemoveEventListener(int id, const EventHandler& handler) { events_.RemoveListener(id, handler); }

    void SetRoomStates(RoomStates states);   // immediately, whatever the current state
    void Clear();                            // forgets what its members have chosen
    void Dispose();

private:
    TActorControllerManager<Room> controllerMgr_;
    TEventDispatcher events_;
};

// A part of a room's behavior. Listens to the room's events while it is enabled.
template <class Base> class RoomController : public Base {
protected:
    // The method takes no argument, or the event's argument, and then isn't called with any other type:
    // Listen<&RoomMatchController::RoomMatchFail>(ROOM_MATCH_FAIL)
    template <auto Method> void Listen(EventFor<Method> event) {
        This().AddEventListener(event, listening_.bind<&RoomController::Hear<Method>>(this));
    }
    void OnDisable() final { listening_.Clear(); }

    Room& This() const { return *this->Context(); }
    RoomInfo& Info() const { return *This().RoomInfo; }

private:
    template <class Class, class Args> static Args ArgumentOf(void (Class::*)(Args&));
    template <auto Method> void Hear(const EventArg&, const EventArg& argument) {
        using Class = typename MethodOf<Method>::Class;
        Class& self = static_cast<Class&>(*this);
        if constexpr (std::is_invocable_v<decltype(Method), Class&>)
            (self.*Method)();
        else if (auto* const args = argument.As<std::remove_const_t<decltype(ArgumentOf(Method))>>())
            (self.*Method)(*args);
    }
    Subscriptions listening_;
};
using RoomBaseController = RoomController<ActorController<Room>>;

// A controller that is disabled while its room isn't the current one.
class RoomViewController : public RoomBaseController {
protected:
    RoomViewController() { SetOptimize(OptimizeType::Visible); }
};
}   // namespace MobaRoom
