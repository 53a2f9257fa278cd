#pragma once
#include "core/app/universe_parts.h"
#include "net/waiting.h"
#include <deque>

// Requests everything that the features need once the player has entered the lobby: the server's settings,
// heroes, friends, tasks and so on, one after another, so that the responses arrive in a known order. Then it
// raises Lobby_AllMsg_Done. Requests without a response are repeated, finally after the next lost connection.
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
    void AddAction(Query query);   // unless it is queued already
    void SendMessage();
    void FinishMessage();

    static constexpr int MAX_RETRY_TIMES = 3;
    std::deque<Query> requestAction_;      // still to be sent
    std::vector<Query> queriesForLobby_;   // held back until the player is in the lobby
    std::vector<Query> failedQueries_;
    Query curAction_ = nullptr;   // the last one sent; null once it is answered or has timed out
    Waiting waiting_;
    bool init_ = false;
    int curRetryTimes_ = 0;   // for the current query
};
