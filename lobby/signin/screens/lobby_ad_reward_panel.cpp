/*
 * Shows the current advertisement count for as long as the panel is open, following the model, and
 * starts another advertisement unless the maximum is reached.
 */
#include "lobby/signin/screens/lobby_ad_reward_panel.h"
#include "core/panels/windows/window.h"
#include "platform/sdk/any_sdk.h"

namespace GameUI {
static AdRewardModel& LobbyAdModel() { return *LobbyAdRewardDataMgr::Instance().model; }

void LobbyAdRewardPanel::OnShow() {
    LobbyAdModel().curAdTimes.AddListener(whileShown.bind<&This::OnRemainNum>(this));
}

void LobbyAdRewardPanel::OnRemainNum(int times) {
    watchTimesText->SetText(LocalText("AD_EVERYDAY_WATCHTIMES", times));
}

void LobbyAdRewardPanel::OnWatch() {
    // The maximum itself is already too many: if it were 5, a count of 4 would still play an
    // advertisement and 5 would bring the alert.
    if (LobbyAdModel().curAdTimes.Value() >= AdRewardModel::maxTimes)
        return Window::Alert("AD_BEYONGMAXTIMES");
    AnySDK::Instance().ShowAd(AnySDK::AdType::Auto);
}
}   // namespace GameUI
