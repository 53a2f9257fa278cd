/*
 * Declares the table of mail receivers without including the network headers.
 */
#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}
std::span<const GameMsg::Receiver> MailReceivers();
