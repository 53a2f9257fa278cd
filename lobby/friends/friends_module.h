#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}

// Handlers for messages about friends and voice actors.
std::span<const GameMsg::Receiver> FriendReceivers();
std::span<const GameMsg::Receiver> VoiceActorReceivers();
