#pragma once
#include "base/subscriptions.h"
#include "core/ui/ui_enum.h"
#include "net/connect_status.h"
#include "net/remote_type.h"
#include "net/waiting.h"

class EventArg;

// What one kind of connection does when it is made or lost; the ReconnectManager calls it.
class VirtualReconnect : public Object {
public:
    explicit VirtualReconnect(Remote& remote) : remote_(remote) {}
    virtual void Dispose() {}

    virtual void OnStartConnect();
    virtual void OnConnected();
    void OnReady();   // the connection can be used
    virtual void OnConnectFail(SocketErrorType) { OnLost(); }
    virtual void OnDisConnect() { OnLost(); }
    virtual void OnTimeout() { OnLost(); }
    void OnReceiveException() { OnLost(); }
    virtual void OnSocketException() { OnLost(); }
    void OnNetworkChange() { IsReconnecting = false; }

    static constexpr int ReconnectMaxTimes = 4;
    int ReconnectTimes = 0;        // attempts since the connection was last usable
    bool IsReconnecting = false;   // an attempt is under way
    Waiting Wait;                  // shows the player that this connection is awaited

protected:
    void OnLost();
    void HandShake();   // sends the client's greeting
    Remote& remote_;
};

using DefReconnectManager = VirtualReconnect;

class LoginReconnectManager final : public VirtualReconnect {
public:
    using VirtualReconnect::VirtualReconnect;
    void OnConnected() override;
};

// Players who come back to the lobby may still be in rooms or in a battle: takes them back there.
class LobbyReconnectManager final : public VirtualReconnect {
public:
    explicit LobbyReconnectManager(Remote& remote);
    void Dispose() override { listening_.Clear(); }
    void OnConnected() override;
    void OnDisConnect() override;
    static std::string_view UserStatePanel(UIEnum::UserState state);   // empty if it has no panel of its own

private:
    void OnConnectInfo(int count);                     // the argument is their number
    void OnConnectRoomInfo() { QueryAllRoomInfo(); }   // one room has arrived
    void QueryAllRoomInfo();
    void ReconnectViewLogic();
    void ResetIdleStatusPanel();
    void AnnounceReconnect();

    Subscriptions listening_;
    UIEnum::UserState preUserState_{};   // when the reconnect began
    int roomNum_ = 0, queryRoomTimes_ = 0;
};

// Logs in to the battle on each connect.
class BattleReconnectManager final : public VirtualReconnect {
public:
    explicit BattleReconnectManager(Remote& remote);
    void Dispose() override { listening_.Clear(); }
    void OnStartConnect() override;
    void OnConnected() override;

private:
    void OnUserToken(bool fine);
    Subscriptions listening_;
};

// Closes the second route to a battle when its server rejects the player.
class AuxReconnectManager final : public VirtualReconnect {
public:
    explicit AuxReconnectManager(Remote& remote);
    void Dispose() override { listening_.Clear(); }

private:
    void OnUserToken(bool fine);
    Subscriptions listening_;
};

class ServerStatusReconnectManager final : public VirtualReconnect {
public:
    using VirtualReconnect::VirtualReconnect;
    void OnConnected() override;
    void OnConnectFail(SocketErrorType) override;
    void OnTimeout() override;

private:
    void RaiseCheckFailed();
};

// Connects again to the lobby on this device, which is restarted when the connection breaks.
class SimulateReconnectManager final : public VirtualReconnect {
public:
    using VirtualReconnect::VirtualReconnect;
    void OnSocketException() override;
};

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

// Why a battle has ended for the player; argument of the event BATTLE_END_BACK_LOBBY.
struct BattleErrorInfo {
    std::string errorCode;   // the text's key
    UIEnum::WindowsPriority priority{};
};

struct ReconnectHelper {
    static void BattleServerDie();      // tells the player
    static void BattleEndBackLobby();   // opens the lobby's scene
};

// Connects the functions of the ReconnectManager that the client's main loop calls.
void RegisterRecovery();
