#pragma once
#include "net/remote_type.h"
#include <vector>

// Progress of the player's return to a battle; argument of the event ELE_RECONNECT.
struct ReConnectArgs {
    enum ReConnectType { ReConnectStart, ReConnectBaseInfo, ReConnectEnd } type = ReConnectStart;
    RemoteType remoteType = RemoteType::UNKNOWN;
    int KillTotalNumCampa = 0, KillTotalNumCampb = 0;

    struct BattleCampInfo {
        int Camp, CapitulateRemainCd, LittleDragon, BigDragon, TeamDestroyTower, TeamDestroyBarracks;
    };

    std::vector<BattleCampInfo> CampInfos;
};
