#pragma once
#include "net/recovery/reconnect_policies.h"

// Logs in to the battle on each connect, and brings the player back into it.
class BattleReconnectManager : public VirtualReconnect {
public:
    explicit BattleReconnectManager(Remote& remote);
    void OnStartConnect() override;
    void OnConnected() override;
    void OnReady() override;
    void ShowAttempt() override;
    NextStep AfterLoss() override;
    NextStep AfterRefusal(bool) override { return IsNeeded() ? NextStep::Ask : AfterLoss(); }
    bool IsNeeded() const override;
    int PauseMs() const override;

private:
    void OnUserToken(bool accepted);
};
