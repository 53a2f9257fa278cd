/*
 * Declares a panel with a text for the advertisement count, a button to watch one and a button to
 * go back.
 */
#pragma once
#include "core/panels/panel.h"
#include "lobby/signin/ad_rewards.h"

namespace GameUI {
// Advertisements with rewards.
class LobbyAdRewardPanel final : public UIPanelBusinessBase {
    using This = LobbyAdRewardPanel;
    Ctl<UIText> watchTimesText{this, "WatchTimesText"};
    Ctl<UIButton> watchAdsButton{this, "WatchAdsButton", click<&This::OnWatch>},
        closeButton{this, "CloseButton", click<&This::BackUI>};
    void OnShow() override;
    // Gets the count that OnWatch compares with the maximum, so it rises towards it.
    void OnRemainNum(int times);
    void OnWatch();
};
}   // namespace GameUI
