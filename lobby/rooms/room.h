#pragma once
#include "base/actor_controller_manager.h"
#include "base/subscriptions.h"
#include "core/events/event_source.h"
#include "lobby/rooms/room_args.h"

namespace MobaRoom {
// A room on the lobby's server that the player is in, or that the list of rooms shows. Its behavior is in its
// controllers, which its type decides (room_creators.h). Controllers, messages and screens communicate
// through the room's own events, RoomEventDefine. RoomMgr has all rooms; only the current one changes state
// and shows screens.
class Room : public Object, public EventSource<Room> {
public:
    Room() { controllerMgr_.Init(this); }

    Ref<MobaRoom::RoomInfo> RoomInfo;
    std::int64_t InstanceID() const { return RoomInfo ? RoomInfo->Id : -1; }
    bool IsLocalBSRoom() const { return RoomInfo && RoomInfo->Type == RoomType::Training; }

    RoomEnterBsArgs bsArgs;   // the address of its battle's server
    // Whether it has a battle that the player hasn't entered yet; never in records, which have no tokens.
    bool HasNextBattle() const;
    int cutTime = -1, cutEffect = -1;   // seconds to choose a hero, then until the battle; -1: not counting
    FromType fromType{};                // where the player came from
    // After a lost connection the lobby sends the room again. If its state is still the same, the player
    // stays on the current page.
    RoomStates previousState = RoomStates::Invalid;
    bool staysOnPage = false;
    int newPos = 0;    // the seat the player requested last
    std::string uid;   // the member who was last allowed to invite others

    bool AddController(const Ref<ActorController<Room>>& controller) {
        return controllerMgr_.AddController(controller);
    }

    void EnableRoom() { controllerMgr_.SetEnable(true); }
    void EnableView(bool enable) { controllerMgr_.Optimized(OptimizeType::Visible, enable); }

    void SetRoomStates(RoomStates states);   // immediately, whatever the current state
    void Clear();                            // forgets what its members have chosen
    void Dispose();

private:
    TActorControllerManager<Room> controllerMgr_;
};

// A part of a room's behavior. Listens to the room's events while it is enabled.
template <class Base> class RoomController : public Base {
protected:
    // Listen<&RoomMatchController::OnMatchFailed>(ROOM_MATCH_FAIL)
    template <auto Method, class T, class Bus> void Listen(EventWith<T, Bus> event) {
        using Part = typename MethodOf<Method>::Class;
        This().AddEventListener(event, listening_.bind<Method>(static_cast<Part*>(this)));
    }

    void OnDisable() final { listening_.Clear(); }

    Room& This() const { return *this->Context(); }
    RoomInfo& Info() const { return *This().RoomInfo; }

private:
    Subscriptions listening_;
};

using RoomBaseController = RoomController<ActorController<Room>>;

// A controller that is disabled while its room isn't the current one.
class RoomViewController : public RoomBaseController {
protected:
    RoomViewController() { SetOptimize(OptimizeType::Visible); }
};
}   // namespace MobaRoom
