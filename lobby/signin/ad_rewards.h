#pragma once
#include "base/event_arg.h"
#include "base/notifier.h"
#include "core/app/universe_parts.h"
#include "core/panels/base_model.h"
#include "lobby/common/event_data.h"
#include "net/waiting.h"

namespace GameMsg {
struct GetAdRewardDataResponse;
struct GetAdRewardResponse;
}   // namespace GameMsg
struct AdShowResultArgs;

// Rewards for watching advertisements, offered on some days and a few times each day.
struct AdRewardModel final : GameData::BaseModel {
    static constexpr int maxTimes = 5;

    TSimpleNotifier<bool> ActivityBtn;   // offered today
    TSimpleNotifier<int> curAdTimes;     // number received today
    TSimpleNotifier<bool> isRedPoint;    // some are left today
    int startTime = 0, endTime = 0;      // first and last day, as 20261224

    void SetTimes(int times) {
        curAdTimes.SetValue(times);
        isRedPoint.SetValue(times < maxTimes);
    }

    void Clear() override;
};

class LobbyAdRewardDataMgr final : public LobbyEventData<LobbyAdRewardDataMgr, AdRewardModel> {};

class LobbyAdRewardBusiness final : public BaseSceneBusiness {
    using This = LobbyAdRewardBusiness;
    void OnStart() override;
    void QueryActivityInfo();
    void OnUserState();
    void OnDay(int day, int before);
    void OnShowAdsPanel(GameMsg::GetAdRewardDataResponse& answer);
    void OnShowAdsPanelUpdate(GameMsg::GetAdRewardResponse& answer);
    void OnShowAdResult(const AdShowResultArgs& result);
    void OnAdStateChanged(const EventArg& state);
    Waiting waiting_;   // until an advertisement can be shown
};

struct LobbyAdRewardHelper {
    static void GetAdRewardItem();   // called after the player has watched one
};
