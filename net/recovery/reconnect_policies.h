#pragma once
#include "base/subscriptions.h"
#include "net/connect_status.h"

class EventArg;

// What one kind of connection does when it comes and goes; the ReconnectManager calls it.
class VirtualReconnect : public Object {
public:
    explicit VirtualReconnect(Remote& remote) : remote_(remote) {}
    virtual void Dispose() {}

    virtual void OnStartConnect();
    virtual void OnConnected();
    virtual void OnConnectFail(SocketErrorType) { OnLost(); }
    virtual void OnDisConnect() { OnLost(); }
    virtual void OnTimeout() { OnLost(); }
    void OnReceiveException() { OnLost(); }
    void OnSocketException() { OnLost(); }
    void OnNetworkChange() { IsReconnecting = false; }

    static constexpr int ReconnectMaxTimes = 4;
    int ReconnectTimes = 0;        // since it was connected last
    bool IsReconnecting = false;   // an attempt is under way

protected:
    void OnLost();
    void HandShake();   // the client's first word
    Remote& remote_;
};

class LoginReconnectManager final : public VirtualReconnect {
public:
    using VirtualReconnect::VirtualReconnect;
    void OnConnected() override;
};

// Whoever comes into the lobby may still be in rooms or in a battle, and goes back there.
class LobbyReconnectManager final : public VirtualReconnect {
public:
    explicit LobbyReconnectManager(Remote& remote);
    void Dispose() override { listening_.Clear(); }
    void OnConnected() override;
    void OnDisConnect() override;

private:
    void OnConnectInfo(const EventArg& rooms);
    Subscriptions listening_;
};

class ServerStatusReconnectManager final : public VirtualReconnect {
public:
    using VirtualReconnect::VirtualReconnect;
    void OnConnected() override;
    void OnConnectFail(SocketErrorType) override;
    void OnTimeout() override;
};

// With what the frame of the client calls of it.
void RegisterRecovery();
