#pragma once
#include "lobby/common/lobby_switch_view.h"

namespace GameUI {
// A switch in the basic settings: whether others can send friend requests.
class FriendRequestsView final : public LobbySwitchView {
public:
    FriendRequestsView();

private:
    bool IsOn() const override;
    void SendRequest(bool on) override;
};
}   // namespace GameUI
