#pragma once
#include "base/actor_controller_manager.h"
#include "core/events/event_source.h"
#include "lobby/unused/rooms/room_args.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

namespace GameRoom {
// A room that the player is in. Its controllers do the work; they depend on its type (room_creators.h), and
// communicate through the room's own events.
class Room : public Object, public EventSource<Room> {
public:
    Room() { controllerMgr_.Init(this); }

    Ref<GameRoom::RoomInfo> RoomInfo = make<GameRoom::RoomInfo>();
    GameRoom::RoomRelationship RoomRelationship;
    std::set<std::string> PanelList;    // panels that it has shown
    std::string mainPanel;              // the current main panel; each one replaces the last
    std::string InvitePermissionsUid;   // the player for whom permission to invite was requested

    bool AddController(const Ref<ActorController<Room>>& controller) {
        return controllerMgr_.AddController(controller);
    }

    void EnableRoom() { controllerMgr_.SetEnable(true); }
    void DisableRoom() { controllerMgr_.SetEnable(false); }
    void EnableView(bool enable) { controllerMgr_.Optimized(OptimizeType::Visible, enable); }

    void SetRoomState(RoomStates state);   // immediately, from any state
    void HideAllPanel();
    void Clear();
    void Dispose();

private:
    TActorControllerManager<Room> controllerMgr_;
};
}   // namespace GameRoom
