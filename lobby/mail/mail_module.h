#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}
std::span<const GameMsg::Receiver> MailReceivers();

// What others write to the player, and what he is told.
void RegisterMail();
