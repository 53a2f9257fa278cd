#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}

// Handlers for the chats' messages.
std::span<const GameMsg::Receiver> ChatMessages();
