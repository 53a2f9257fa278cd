#pragma once
#include "net/recovery/reconnect_policies.h"

// Connects again to the lobby on this device, which is restarted when the connection breaks.
class SimulateReconnectManager final : public VirtualReconnect {
public:
    using VirtualReconnect::VirtualReconnect;
    void OnDisConnect(SocketErrorType code) override;
    void OnSocketException() override;
    NextStep AfterLoss() override;
    NextStep AfterRefusal(bool networkLost) override;

private:
    void Connect() override;
};
