#pragma once
#include "net/net_manager.h"
#include "protocol/messages/battle_msg_proto.h"

// Sends a message to the battle server, in one line:
//
//     GameMsg::MsgItem use;
//     TellBattle(use);
//
// Returns false if it wasn't sent; the log says why.
template <std::derived_from<GameMsg::WireMessage> M> bool TellBattle(const M& message) {
    return NetManager::Instance().SendToServerCombatProtocol(GameMsg::sentId<M>, message);
}
