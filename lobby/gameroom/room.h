#pragma once
#include "base/actor_controller_manager.h"
#include "base/event_dispatcher.h"
#include "lobby/gameroom/room_args.h"

namespace GameRoom {
template <class T>
concept EventRecord = std::is_class_v<T> && !std::is_convertible_v<T, EventArg>;

// A room that the player is in. What it does is in its controllers, which its type decides (room_creators.h);
// they talk by its own events.
class Room : public Object {
public:
    Room() { controllerMgr_.Init(this); }

    Ref<GameRoom::RoomInfo> RoomInfo = make<GameRoom::RoomInfo>();
    GameRoom::RoomRelationship RoomRelationship;
    std::set<std::string> PanelList;    // that it has shown
    std::string mainPanel;              // the latest of those that take turns
    std::string InvitePermissionsUid;   // who is to get the permission that was asked for

    bool AddController(const Ref<ActorController<Room>>& controller) {
        return controllerMgr_.AddController(controller);
    }
    void EnableRoom() { controllerMgr_.SetEnable(true); }
    void DisableRoom() { controllerMgr_.SetEnable(false); }
    void EnableView(bool enable) { controllerMgr_.Optimized(OptimizeType::Visible, enable); }

    void RaiseEvent(int id, const EventArg& args = {}) { events_.RaiseEvent(id, this, args); }
    template <EventRecord Args> void RaiseEvent(int id, Args args) { RaiseEvent(id, EventArg::Record(args)); }
    void AddEventListener(int id, const EventHandler& handler) { events_.AddListener(id, handler); }
    void RemoveEventListener(int id, const EventHandler& handler) { events_.RemoveListener(id, handler); }

    void SetRoomState(RoomStates state);   // at once, whatever state it is in
    void HideAllPanel();
    void Clear();
    void Dispose();

private:
    TActorControllerManager<Room> controllerMgr_;
    TEventDispatcher events_;
};
}   // namespace GameRoom
