#pragma once
#include "base/subscriptions.h"
#include "core/ui/ctl.h"
#include "core/ui/forms/ui_slider.h"

namespace GameUI {
// A switch among the basic settings: whether others may ask the player to be a friend.
// TODO(settings): LobbyBaseSetPanel has it and calls its steps, as those of its other views.
class FriendRequestsView final : public Object, public ControlOwner {
public:
    void OnInit(UIContainer& panel) { BindControls(panel); }
    void OnStart();
    void OnShow();
    void OnHide() { listening_.Clear(); }

private:
    void OnFriendClick(UISlider& slider, float value);
    void OnFriendFlag(int current, int last);

    Ctl<UISlider> slider_{this, "FriendRequestsSlider", click<&FriendRequestsView::OnFriendClick>};
    enum class ToggleState { NONE, On, Off } prevVal_ = ToggleState::NONE;   // as the lobby has it
    Subscriptions listening_;
};
}   // namespace GameUI
