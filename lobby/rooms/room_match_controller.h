#pragma once
#include "lobby/rooms/room.h"

namespace MobaRoom {
// Looks for opponents for the current room: the master starts the search, and any member can stop it.
class RoomMatchController final : public RoomViewController {
public:
    void OnEnable() override;

private:
    void OnMatchStart();
    void OnCancelRequest();
    void OnCancelAndExitRequest();
    void OnMatchCanceled(const RoomLifeTimeArgs& args);
    void OnMatchFound();
    void OnMatchFailed();
    void OnConfirmRequest();

    bool isClickCancelMatch_ = false;   // the player stopped the search
};

// Keeps the lanes that the player's team has chosen; updated whenever a seat changes.
class RoomRecommendWayController final : public RoomBaseController {
public:
    void OnEnable() override;

private:
    void OnSeatUpdate();
};

// Keeps the heroes that are banned in a fire match.
class RoomFireBanHeroController final : public RoomBaseController {
public:
    void OnEnable() override;

private:
    void OnRoomFireInfoSet(const FireRoomSetArgs& args) { Info().FireInfo = {args.banHeroes}; }
};
}   // namespace MobaRoom
