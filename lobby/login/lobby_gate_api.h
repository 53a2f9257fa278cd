#pragma once
#include "base/event_arg.h"
#include "core/app/universe_parts.h"

namespace GameMsg {
struct EnQueueResponse;
struct GateQueryEnterResponse;
struct QueuePositionResponse;
}   // namespace GameMsg

// Handles the login server's responses: a place in the queue, and finally the address of the lobby. Runs in
// the login scene.
class LobbyGateAPI : public BaseSceneBusiness {
public:
    // Selects a game server. If it is another one, everything from the last one is dropped.
    static void SetServerInfo(const Ref<Object>& server);
    // The kind of account: 2 from the channel's SDK, 1 a guest, 0 with a name.
    static int GetLTypeValue(bool isGuest);

protected:
    void OnStart() override;

private:
    void OnLoginLineUpEvent(const GameMsg::EnQueueResponse& answer);
    void OnQueuePosition(const GameMsg::QueuePositionResponse& answer);
    void OnLoginEvent(const Ref<GameMsg::GateQueryEnterResponse>& answer);
    void OnServerCheckIportFailed(const EventArg& connection, const EventArg&);
    void ConnectLobby();
    void OnLobbyConnected();
};
