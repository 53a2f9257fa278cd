#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}

// What happens when messages of the chats come.
std::span<const GameMsg::Receiver> ChatMessages();

// The chats.
void RegisterChat();
