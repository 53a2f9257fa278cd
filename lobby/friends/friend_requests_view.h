#pragma once
#include "lobby/home/lobby_switch_view.h"

namespace GameUI {
// A switch among the basic settings: whether others may ask the player to be a friend.
class FriendRequestsView final : public LobbySwitchView {
public:
    FriendRequestsView();

private:
    bool IsOn() const override;
    void Ask(bool on) override;
};
}   // namespace GameUI
