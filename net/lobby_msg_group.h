#pragma once
#include "net/remote.h"
#include "protocol/messages/connection.h"

// Collects requests to the lobby that will be sent as one message.
class LobbyMsgGroup {
public:
    bool IsInOpen() const { return isInOpen_; }

    void GroupOpen() {   // also discards what was collected but not sent
        isInOpen_ = true;
        groupReq_.LoadRoutes.clear();
    }

    void CollectMsg(Outgoing message) {
        auto& part = groupReq_.LoadRoutes.emplace_back();
        part.Route = message.id;
        part.Msg = std::move(message.body);
    }

    const GameMsg::QueryBatchLoadInfoRequest& GroupClose() {
        isInOpen_ = false;
        return groupReq_;
    }

private:
    bool isInOpen_ = false;
    GameMsg::QueryBatchLoadInfoRequest groupReq_;
};
