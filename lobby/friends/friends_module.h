#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}

// What happens when messages about friends and voice actors come.
std::span<const GameMsg::Receiver> FriendReceivers();
std::span<const GameMsg::Receiver> VoiceActorReceivers();

// Connects friends to the frame of the client, its screens and its connections.
void RegisterFriends();
