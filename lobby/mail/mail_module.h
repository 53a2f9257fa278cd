#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}
std::span<const GameMsg::Receiver> MailReceivers();

// Registers letters, requests from other players, and reports.
void RegisterMail();
