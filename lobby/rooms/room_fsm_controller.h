#pragma once
#include "base/state_machine_controller.h"
#include "lobby/rooms/room.h"

namespace MobaRoom {
// The room's state, from teaming to the battle. The lobby's messages request the next state by events; the
// controller enters it if it may follow the current one, and notifies the screens (RoomFSMViewController). A
// room has only the states of its type.
class RoomFSMController final : public RoomController<TFSMController<Room>> {
public:
    explicit RoomFSMController(std::span<const RoomStates> states) : states_(states) {
        SetOptimize(OptimizeType::Visible);
    }

    void Init(Room* room) override;
    void OnEnable() override;

private:
    void OnStateChange(const RoomStatesArgs& args) { ChangeStateTo(int(args.states), true); }
    void EnterRoomIdleState() { ChangeStateTo(int(RoomStates::Idle), true); }
    template <RoomStates state> void EnterState() { ChangeStateTo(int(state)); }
    void OnBattleServer(const RoomEnterBsArgs& args);

    std::span<const RoomStates> states_;
};
}   // namespace MobaRoom
