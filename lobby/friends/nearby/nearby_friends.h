#pragma once
#include "base/singleton.h"
#include "lobby/players/summoner.h"
#include "lobby/profile/society.h"
#include <vector>

namespace GameMsg {
struct GetNearbyPeopleResponse;
}

// A player nearby.
struct NearbyFriendData : PlayerLook {
    std::string roleId;
    int level = 0, ladderLevel = 0, ladderStatusFlag = 0;
    SummonerState state{};
    int time = 0;     // when the state began, in seconds
    float dist = 0;   // kilometers
    int vaFansNum = 0;
    VaVoiceData voice;
};

// The players nearby from the lobby's last response, nearest first.
class NearbyFriendDataMgr : public TDataSingleton<NearbyFriendDataMgr> {
public:
    std::vector<NearbyFriendData> NearByFriendList;
    void CopyFrom(const GameMsg::GetNearbyPeopleResponse& answer);
    static std::string GetDistDes(float kilometres);

protected:
    void OnUnload() override { NearByFriendList.clear(); }
};
