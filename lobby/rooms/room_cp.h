#pragma once
#include "lobby/rooms/room.h"

// What only rooms of tournaments do ("cp": competition).
namespace MobaRoom {
// Which tournament it is, and which teams meet.
class RoomCpInfoController final : public RoomBaseController {
public:
    void OnEnable() override;

private:
    void OnRoomCpInfoSet(const CpRoomArgs& args);
};

// Who sits where: the teams order their members, and the server all of them when the battle starts.
class RoomCpController final : public RoomBaseController {
public:
    void OnEnable() override;

private:
    void OnRoomAdjustPositionPush(const RoomAdjustPosArgs& args);
    void OnRoomCpRoomStart(const RoomCpStartArgs& args);
};

// Tells the room's screen that members have changed places.
class RoomCpViewController final : public RoomViewController {
public:
    void OnEnable() override;

private:
    void OnRoomAdjustPositionPush(RoomAdjustPosArgs& args);
};
}   // namespace MobaRoom
