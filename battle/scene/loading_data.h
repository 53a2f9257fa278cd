#pragma once
#include "base/singleton.h"
#include "protocol/messages/battle_login.h"

// Loading progress of this client, in percent.
class BattleLoadingData : public TDataSingleton<BattleLoadingData> {
public:
    int LoadingRate = 0;          // actual progress
    int DisplayRate = 0;          // displayed progress
    int LastSendRate = 0;         // last progress sent to the server
    bool AllowRateDone = false;   // everything on the map has arrived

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
