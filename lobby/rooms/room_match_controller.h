#pragma once
#include "lobby/rooms/room.h"

namespace MobaRoom {
// Looks for opponents for the current room, as its master starts and anybody stops it.
class RoomMatchController final : public RoomViewController {
public:
    void OnEnable() override;

private:
    void RoomStartMatch();
    void RequestCancelMatch();
    void RequestCancelMatchAndExit();
    void RoomCancelMatch(const RoomLifeTimeArgs& args);
    void RoomEnterMatchRoom();
    void RoomMatchFail();
    void RoomMatchConfirm();

    bool isClickCancelMatch_ = false;   // it was the player who stopped it
};

// Which lanes the player's team has chosen, anew with every change of a seat.
class RoomRecommendWayController final : public RoomBaseController {
public:
    void OnEnable() override;

private:
    void UpdateRoomPosInfo();
};

// The heroes that nobody may choose in a fire match.
class RoomFireBanHeroController final : public RoomBaseController {
public:
    void OnEnable() override;

private:
    void OnRoomFireInfoSet(const FireRoomSetArgs& args) { Info().FireInfo = {args.banHeroes}; }
};
}   // namespace MobaRoom
