#pragma once
#include "lobby/rooms/room.h"

// What only tournament rooms do ("cp": competition).
namespace MobaRoom {
// Keeps which tournament it is, and which teams meet.
class RoomCpInfoController final : public RoomBaseController {
public:
    void OnEnable() override;

private:
    void OnRoomCpInfoSet(const CpRoomArgs& args);
};

// Keeps the seating: each team arranges its members, and the server seats everybody when the battle starts.
class RoomCpController final : public RoomBaseController {
public:
    void OnEnable() override;

private:
    void OnRoomAdjustPositionPush(const RoomAdjustPosArgs& args);
    void OnRoomCpRoomStart(const RoomCpStartArgs& args);
};

// Notifies the room's screen when members have changed places.
class RoomCpViewController final : public RoomViewController {
public:
    void OnEnable() override;

private:
    void OnRoomAdjustPositionPush(const RoomAdjustPosArgs& args);
};
}   // namespace MobaRoom
