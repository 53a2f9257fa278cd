#pragma once
#include "base/singleton.h"
#include <string>
#include <vector>

// Small data that the lobby's server sends and screens show.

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
    bool FollowToSet = false;   // requested when the player followed a friend
    bool GetPushFriendsState() const { return Setting & Friend; }
};

// Pictures that introduce new things. Each leads somewhere: to the number of a screen, or to an address.
struct GameIntroduceData : TSingleton<GameIntroduceData> {
    struct IntroduceData {
        std::string ImgRes, Uri;
    };

    bool IsNeedPop = false;   // the pictures open by themselves
    bool IsNewData = false;   // the player hasn't seen them yet
    std::string IconUrl;
    std::vector<IntroduceData> AllIntroduceDatas;
};
