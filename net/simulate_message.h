#pragma once
#include "net/receivers.h"
#include <stdexcept>

// For tests: handles a message as if the client had just received it.
inline void SimulateMessage(std::string_view message, std::string_view body, int id = 0) {
    const GameMsg::Receiver* const receiver = GameMsg::Receivers::Find(message);
    if (!receiver) throw std::invalid_argument(std::string(message) + " has no receiver");
    const Ref<GameMsg::Message> received = receiver->make();
    received->Clear();
    received->Deserialize(body);
    receiver->Process(*received, {.id = id, .remote = nullptr, .time = 0});
}
