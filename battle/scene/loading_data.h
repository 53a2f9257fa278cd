#pragma once
#include "base/singleton.h"
#include "net/messages/battle_login.h"

// How far this client has loaded the battle, in percent.
class BattleLoadingData : public TDataSingleton<BattleLoadingData> {
public:
    int LoadingRate = 0;          // as it is
    int DisplayRate = 0;          // as the player sees it
    int LastSendRate = 0;         // as the server knows it
    bool AllowRateDone = false;   // all that is on the map has come
    void Clear() {
        LoadingRate = DisplayRate = LastSendRate = 0;
        AllowRateDone = false;
    }

protected:
    void OnLoad() override { Clear(); }
    void OnUnload() override {}
};

struct LoadingHelper {
    static void BSRateToServer(GameMsg::MsgLoginBSRate::ACTIONTYPE action, int rate);
};
