#include "devserver/world.h"
#include "devserver/connection.h"
#include "devserver/friends.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/login.h"

namespace DevServer {
World::World(const Options& chosen)
    : options(chosen), database(chosen.database), queue(chosen.queueRate, chosen.queueAhead) {}

Connection* World::Find(Role role) const {
    const auto found = std::find_if(connections.begin(), connections.end(), [&](const Connection* other) {
        return other->role == role && !other->closed;
    });
    return found == connections.end() ? nullptr : *found;
}

void World::Update() {
    while (const Queue::Place* const place = queue.CallNext()) {
        GameMsg::PushEnQueueTurn turn;
        turn.Token = place->turn;
        place->who->Push(GameMsg::ELobbyMsgProto::PushEnQueueTurn, turn);
    }
    for (Connection* const connection : connections) connection->Update();
    rooms.Update();
    cups.Update();
    TellFriends(*this);
}
}   // namespace DevServer
