#pragma once
#include "base/event_arg.h"
#include "base/subscriptions.h"
#include "core/app/universe_parts.h"

namespace GameMsg {
struct QueuePositionResponse;
}

// What the login server answers: a place in the queue, when it is the player's turn, and at last where the
// lobby is. It lives in the login scene.
class LobbyGateAPI : public BaseSceneBusiness {
public:
    // Another game server: nothing of the last one is kept.
    static void SetServerInfo(const Ref<Object>& server);
    // How the account is known: 2 by the channel's SDK, 1 as a guest, 0 by a name.
    static int GetLTypeValue(bool isGuest);

protected:
    void OnStart() override;

private:
    void OnLoginLineUpEvent(const EventArg& answer);
    void QueueRefreshPosData(const GameMsg::QueuePositionResponse& answer);
    void OnLoginEvent(const EventArg& answer);
    void OnServerCheckIportFailed(const EventArg& connection, const EventArg&);
    void OnLobbyConnected();
};
