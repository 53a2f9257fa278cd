#pragma once
#include "base/subscriptions.h"
#include "base/timer.h"
#include "core/ui/ui_enum.h"
#include "net/connect_status.h"
#include "net/remote_type.h"
#include "net/waiting.h"
#include <map>

// What the ReconnectManager does next about a lost connection.
enum class NextStep {
    Nothing,
    TryAgain,     // VirtualReconnect::ReconnectMaxTimes times, which the player sees
    KeepTrying,   // once a second without end, unseen
    StartAnew,    // as if the player had been asked and wanted to try again
    Ask,          // the player, whether to try again or to quit
    AskAndTry,    // the same, and tries again in the meantime
};

// What one kind of connection does when it is made or lost, and how it comes back. By default it doesn't come
// back. The ReconnectManager calls it.
class VirtualReconnect : public Object {
public:
    explicit VirtualReconnect(Remote& remote) : remote_(remote) {}
    void Dispose() { listening_.Clear(); }   // also cancels the next attempt

    virtual void OnStartConnect();
    virtual void OnConnected();
    virtual void OnReady();   // the connection can be used
    virtual void OnConnectFail(SocketErrorType) { OnLost(); }
    virtual void OnDisConnect(SocketErrorType) { OnLost(); }
    virtual void OnTimeout() { OnLost(); }
    void OnReceiveException() { OnLost(); }
    virtual void OnSocketException() { OnLost(); }
    void OnNetworkChange() { IsReconnecting = false; }

    virtual void ShowAttempt() {}   // tells players that it connects, if they have to wait for it
    virtual NextStep AfterLoss() { return NextStep::Nothing; }
    // Once all attempts have failed, or another one would be useless. `networkLost`: the device is offline.
    virtual NextStep AfterRefusal([[maybe_unused]] bool networkLost) { return NextStep::Nothing; }
    // False once the connection no longer matters: then players needn't say whether to try again.
    virtual bool IsNeeded() const { return true; }
    virtual int PauseMs() const;   // milliseconds until the next attempt
    void Reconnect();              // unless an attempt is under way
    void ReconnectIn(int milliseconds);
    void ForgetAttempts();   // also cancels the next one

    static constexpr int ReconnectMaxTimes = 4;
    int ReconnectTimes = 0;        // attempts since the connection was last usable
    bool IsReconnecting = false;   // an attempt is under way
    Waiting Wait;                  // shows the player that this connection is awaited

protected:
    virtual void Connect();     // by default to the same address
    void TellAttempt() const;   // tells the player which attempt it is
    void OnLost();
    Remote& remote_;
    Subscriptions listening_;
    std::int64_t lastReconnectTime_ = 0;   // by SystemTime::Steady()

private:
    Ref<ITimer> next_;
};

using DefReconnectManager = VirtualReconnect;

// The login's screens decide what to do if it fails.
class LoginReconnectManager : public VirtualReconnect {
public:
    using VirtualReconnect::VirtualReconnect;
    void OnDisConnect(SocketErrorType code) override;
    void ShowAttempt() override { Wait.Begin(); }
    NextStep AfterLoss() override;
    NextStep AfterRefusal(bool) override;
};

// Closes the second route to a battle when its server rejects the player.
class AuxReconnectManager final : public VirtualReconnect {
public:
    explicit AuxReconnectManager(Remote& remote);

private:
    void OnUserToken(bool accepted);
};

class ServerStatusReconnectManager final : public VirtualReconnect {
public:
    using VirtualReconnect::VirtualReconnect;
    void OnConnectFail(SocketErrorType) override;
    void OnTimeout() override;

private:
    void RaiseCheckFailed();
};

// For the connections of a record: they reconnect when the record says so.
template <class Policy> class Played final : public Policy {
public:
    using Policy::Policy;
    void ShowAttempt() override {}
    NextStep AfterLoss() override { return NextStep::Nothing; }
    NextStep AfterRefusal(bool) override { return NextStep::Nothing; }
};

// The classes for connections that only a library above can bring back, as it knows what the player was
// doing. Each adds its own; without one, the connection doesn't come back.
class ReconnectClasses {
public:
    template <class Policy, class... Types> static void Add(Types... connections) {
        ((made[connections] = [](Remote& remote) { return Ref<VirtualReconnect>(make<Policy>(remote)); }),
         ...);
    }

    static Ref<VirtualReconnect> Make(Remote& remote);
    static void ForgetAll() { made.clear(); }

private:
    static inline std::map<RemoteType, Ref<VirtualReconnect> (*)(Remote&)> made;
};
