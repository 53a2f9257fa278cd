#pragma once
#include "core/panels/parts/setting_view.h"
#include "core/ui/forms/ui_slider.h"

namespace GameUI {
// A switch among the basic settings: whether others may ask the player to be a friend.
class FriendRequestsView final : public SettingView {
public:
    void OnStart() override;
    void OnShow() override;

private:
    void OnFriendClick(UISlider& slider, float value);
    void OnFriendFlag(int current, int last);

    Ctl<UISlider> slider_{this, "FriendRequestsSlider", click<&FriendRequestsView::OnFriendClick>};
    enum class ToggleState { NONE, On, Off } prevVal_ = ToggleState::NONE;   // as the lobby has it
};
}   // namespace GameUI
