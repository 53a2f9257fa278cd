#pragma once
#include "base/singleton.h"
#include "lobby/players/summoner.h"
#include "lobby/profile/society.h"
#include <vector>

namespace GameMsg {
struct GetNearbyPeopleResponse;
}

// A player nearby.
struct NearbyFriendData {
    std::string roleId, name;
    int lookFace = 0, headBox = 0, level = 0, vipLev = 0, headgear = 0, sex = 0;
    int ladderLevel = 0, ladderStatusFlag = 0;
    SummonerState state{};
    int time = 0;                  // when the state began, in seconds
    float dist = 0;                // kilometers
    int auth = 0, vaFansNum = 0;   // auth 10: a voice actor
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
