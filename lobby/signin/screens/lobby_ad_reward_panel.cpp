#include "lobby/signin/screens/lobby_ad_reward_panel.h"
#include "core/panels/windows/window.h"
#include "platform/sdk/any_sdk.h"

namespace GameUI {
using This = LobbyAdRewardPanel;
static AdRewardModel& Model() { return *LobbyAdRewardDataMgr::Instance().model; }

void This::OnShow() { Model().curAdTimes.AddListener(whileShown.bind<&This::OnRemainNum>(this)); }
void This::OnRemainNum(int times, int) {
    watchTimesText->SetText(LocalText("AD_EVERYDAY_WATCHTIMES", times));
}
void This::OnWatch() {
    if (Model().curAdTimes.Value() >= AdRewardModel::mostTimes) return Window::Alert("AD_BEYONGMAXTIMES");
    AnySDK::Instance().ShowAd(AnySDK::AdType::Auto);
}
}   // namespace GameUI
