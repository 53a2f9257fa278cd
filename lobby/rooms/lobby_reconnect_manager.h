#pragma once
#include "core/ui/ui_enum.h"
#include "net/recovery/reconnect_policies.h"

namespace MobaRoom {
class Room;
}

// Players who come back to the lobby may still be in rooms or in a battle: takes them back there.
class LobbyReconnectManager : public VirtualReconnect {
public:
    explicit LobbyReconnectManager(Remote& remote);
    void OnDisConnect(SocketErrorType code) override;
    void ShowAttempt() override;
    NextStep AfterLoss() override;
    NextStep AfterRefusal(bool networkLost) override;
    static std::string_view UserStatePanel(UIEnum::UserState state);   // empty if it has no panel of its own

private:
    void Connect() override;
    void EnterLobby();   // again, without a new login
    void OnConnectInfo(int rooms);
    void OnConnectRoomInfo() { QueryAllRoomInfo(); }   // one room has arrived
    void QueryAllRoomInfo();
    void ReconnectViewLogic(MobaRoom::Room& room);
    void ResetIdleStatusPanel();
    void AnnounceReconnect();

    UIEnum::UserState preUserState_{};   // when the reconnect began
    int roomNum_ = 0, queryRoomTimes_ = 0;
};

// Why a battle has ended for the player; argument of the event BATTLE_END_BACK_LOBBY.
struct BattleErrorInfo {
    std::string errorCode;   // the text's key
    UIEnum::WindowsPriority priority{};
};

struct ReconnectHelper {
    static void EndBattle(const char* text, UIEnum::WindowsPriority priority);   // tells the player why
    static void BattleServerDie();                                               // the same, for all rooms
    static void BattleEndBackLobby();                                            // opens the lobby's scene
};
