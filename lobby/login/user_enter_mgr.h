#pragma once
#include "base/callback.h"
#include "net/remote_type.h"
#include <string>

namespace GameMsg {
struct EnterEnterResponse;
}

// The steps from the account's login into the lobby, for the login's panels and for reconnecting:
//
//     ConnectLoginServer, SendQueueData: a place in the queue
//     SendLoginData: where the lobby is, and the token for it
//     ConnectLobbyServer, SendEnterMsg: into the lobby
//
// The results are kept in UserInfoManager. Passwords, sessions and tokens never appear in the log.
class UserEnterMgr {
public:
    // Called once a connection can be used. Each connection only keeps the latest step.
    using Step = Callback<void()>;

    // True if already connected; the step has been called then.
    static bool ConnectLoginServer(const Step& step);
    static bool ConnectLobbyServer(const Step& step);
    // Called by the connections after the handshake with the server, and when they end.
    static void OnHandShakeSynAck(RemoteType connection);
    static void OnDisabled(RemoteType connection);

    struct LoginAccountData {
        std::string uId, sessionId;
        int channelId = 0;
        bool isGuest = false;
        int token = 0;               // from the queue, when it was the player's turn; 0: none
        std::string channelParams;   // JSON
        bool IsValidData() const;
    };

    static void SendQueueData();
    static void SendLoginData(const LoginAccountData& account);
    static std::string GetLoginExtData();   // additional data about the client, as JSON
    static void SendEnterMsg(int reconnect);
    static void SendCreateRoleMsg(const std::string& name, int lookFace, int sex);   // leads to SendEnterMsg
    static void BindQJChatAccount();
    static void QueryUserToken();
    static void LobbyQuerySceneTask();   // requests the rooms that the player was in

    // Handles the lobby's response to SendEnterMsg: opens the main screen, or the creation of a role.
    static void OnEnterLobbyEvent(const GameMsg::EnterEnterResponse& answer);
    // The scene that the role is in, as last sent by the lobby; 0: no battle.
    static int SceneState() { return sceneState_; }

    static void BackReLogin();   // returns to the login scene
    static void ClearInfo();     // forgets the account and all its data

private:
    static void EnterLobby(const GameMsg::EnterEnterResponse& answer);
    static inline Step nextLobbyStep_, nextLoginStep_;
    static inline int sceneState_ = 0;
};
