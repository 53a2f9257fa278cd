#pragma once
#include "base/event_arg.h"
#include "base/subscriptions.h"
#include "core/app/universe_parts.h"
#include "net/waiting.h"
#include <deque>

// Asks the lobby server for all that its features need when the player has entered: the server's settings,
// heroes, friends, tasks and so on, one after the other, so that the answers come in a known order. Behind it
// Lobby_AllMsg_Done is raised. What gets no answer is asked again, at last after the next lost connection.
class LobbyMsgBusiness : public BaseSceneBusiness, public IUpdate {
public:
    using Query = void (*)();

protected:
    void OnStart() override;
    void OnUpdate(float) override;

private:
    void OnLobbyLoginInit();
    void OnMsgReconnect();
    void OnLobbyLoginReset();
    void RecvInitMsgTimeOut();
    void AddAction(Query query);   // unless it waits already
    void SendMessage();
    void FinishMessage();

    static constexpr int MAX_RETRY_TIMES = 3;
    std::deque<Query> requestAction_;   // still to be sent
    std::vector<Query> forLobby_;       // until the player is there
    std::vector<Query> lsFailActions_;
    Query curAction_ = nullptr;   // sent last; null: it was in vain
    Waiting waiting_;
    bool init_ = false;
    int curRetryTimes_ = 0;   // of the present query
};
