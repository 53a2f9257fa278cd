#pragma once
#include "base/callback.h"
#include "net/remote_type.h"
#include <string>

namespace GameMsg {
struct EnterEnterResponse;
}

// The road from the account's login into the lobby, as the login's panels and the reconnection go it:
//
//     ConnectLoginServer, SendQueueData: a place in the queue
//     SendLoginData: where the lobby is, and the token for it
//     ConnectLobbyServer, SendEnterMsg: into the lobby
//
// What is learned on the way stands in UserInfoManager. Passwords, sessions and tokens appear in no log.
class UserEnterMgr {
public:
    // What happens once a connection can be used. There is one step for each: the last one asked for.
    using Step = Callback<void()>;

    // True when the connection is there: then the step has been done.
    static bool ConnectLoginServer(const Step& step);
    static bool ConnectLobbyServer(const Step& step);
    // The connections call these after the handshake with the server and at their end.
    static void OnHandShakeSynAck(RemoteType connection);
    static void OnDisabled(RemoteType connection);

    struct LoginAccountData {
        std::string uId, sessionId;
        int channelId = 0;
        bool isGuest = false;
        int token = 0;               // of the turn in the queue, 0: none
        std::string channelParams;   // JSON
        bool IsValidData() const;
    };
    static void SendQueueData();
    static void SendLoginData(const LoginAccountData& account);
    static std::string GetLoginExtData();   // what goes along with the account, as JSON
    static void SendEnterMsg(int reconnect);
    static void SendCreateRoleMsg(const std::string& name, int lookFace, int sex);   // then enters again
    static void BindQJChatAccount();
    static void QueryUserToken();
    static void LobbyQuerySceneTask();   // asks for the rooms that the player was in

    // The lobby's answer to SendEnterMsg: on to its main screen, or to the making of a role.
    static void OnEnterLobbyEvent(const GameMsg::EnterEnterResponse& answer);
    // Where the role is, as the lobby said last; 0: in no battle.
    static int SceneState() { return sceneState; }

    static void BackReLogin();   // to the login scene
    static void ClearInfo();     // forgets the account and everything of it

private:
    static void EnterLobby(const GameMsg::EnterEnterResponse& answer);
    static inline Step m_cbConnectLobby, m_cbConnectLogin;
    static inline int sceneState = 0;
};
