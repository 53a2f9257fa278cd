#include "lobby/friends/friend_requests_view.h"
#include "core/app/user_info_manager.h"
#include "core/settings/setting_mgr.h"
#include "lobby/friends/friend_requests.h"

namespace GameUI {
static bool MayAsk(int friendFlag) { return (friendFlag & 1) == 0; }

void FriendRequestsView::OnStart() {
    const int flag = SettingMgr::Instance().FriendFlag;
    UserInfoManager::Instance().friendFlag.SetValue(flag);
    slider_->SetValue(MayAsk(flag) ? slider_->maxValue() : slider_->minValue());
}
void FriendRequestsView::OnShow() {
    UserInfoManager::Instance().friendFlag.AddListener(
        whileShown.bind<&FriendRequestsView::OnFriendFlag>(this));
}
void FriendRequestsView::OnFriendClick(UISlider&, float value) {
    if (value >= 0.5f && prevVal_ == ToggleState::Off) FriendRequests::AllowRequests(true);
    if (value < 0.5f && prevVal_ == ToggleState::On) FriendRequests::AllowRequests(false);
}
void FriendRequestsView::OnFriendFlag(int current, int) {
    prevVal_ = MayAsk(current) ? ToggleState::On : ToggleState::Off;
}
}   // namespace GameUI
