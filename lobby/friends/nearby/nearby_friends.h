#pragma once
#include "base/singleton.h"
#include "lobby/players/summoner.h"
#include "lobby/profile/society.h"
#include <vector>

namespace GameMsg {
struct GetNearbyPeopleResponse;
}

// A player who is near.
struct NearbyFriendData {
    std::string roleId, name;
    int lookFace = 0, headBox = 0, level = 0, vipLev = 0, headgear = 0, sex = 0;
    int ladderLevel = 0, ladderStatusFlag = 0;
    SummonerState state{};
    int time = 0;                  // since when, in seconds
    float dist = 0;                // in kilometres
    int auth = 0, vaFansNum = 0;   // 10: a voice actor, with so many fans
    VaVoiceData voice;
};

// The players near by whom the lobby has told last, the nearest first.
class NearbyFriendDataMgr : public TDataSingleton<NearbyFriendDataMgr> {
public:
    std::vector<NearbyFriendData> NearByFriendList;
    void Take(const GameMsg::GetNearbyPeopleResponse& answer);
    static std::string GetDistDes(float kilometres);

protected:
    void OnUnload() override { NearByFriendList.clear(); }
};
