#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}

// What happens when messages about friends come.
std::span<const GameMsg::Receiver> FriendReceivers();

// Connects friends to the frame of the client, its screens and its connections.
void RegisterFriends();
