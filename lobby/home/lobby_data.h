#pragma once
#include "base/singleton.h"
#include <string>
#include <vector>

// Small things that the lobby's server tells and its screens show.

// Which notifications the player wants, a bit for each kind.
struct PushNotificationManager : TSingleton<PushNotificationManager> {
    enum PushNotificationData {
        FirstWin = 1,
        Rune = 2,
        Activy = 4,
        Update = 8,
        Maintenance = 16,
        Friend = 32
    };
    int Setting = 0;
    bool FollowToSet = false;   // asked for when he followed a friend
    bool GetPushFriendsState() const { return Setting & Friend; }
};

// Pictures that introduce what is new. Behind each is a place to go to: the number of a screen, or an
// address.
struct GameIntroduceData : TSingleton<GameIntroduceData> {
    struct IntroduceData {
        std::string ImgRes, Uri;
    };
    bool IsNeedPop = false;   // by themselves
    bool IsNewData = false;   // the player hasn't seen them
    std::string IconUrl;
    std::vector<IntroduceData> AllIntroduceDatas;
};
