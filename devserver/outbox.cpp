/*
 * Messages gather in ready or, while something is held back, in delayed_, which a later Answer or
 * Update empties into ready.
 */
#include "devserver/outbox.h"
#include "base/system_time.h"
#include "protocol/server_style.h"

namespace DevServer {
using GameMsg::ServerStyle;

// Keeps the order of the messages.
void Outbox::Push(std::string_view message) {
    std::string& last = delayed_.empty() ? ready : delayed_;
    last += message;
}

void Outbox::Answer(std::string_view response) {
    const bool isFirst = delayed_.empty();
    if (isFirst) delayedSince_ = SystemTime::Steady();
    if (GameMsg::serverStyle == ServerStyle::SwappedResponses) {
        delayed_.insert(0, response);   // before the one that waits
        // If A waits and B is answered, "BA" goes out.
        if (!isFirst) ready += std::exchange(delayed_, {});
    } else {
        if (GameMsg::serverStyle == ServerStyle::ResponseFirst && isFirst) delayed_.swap(ready);   // the news
        ready += response;
    }
}

void Outbox::Update(std::int64_t now) {
    constexpr int delayMs = 200;
    if (now - delayedSince_ > delayMs) ready += std::exchange(delayed_, {});
}

void Outbox::Undo(const Mark& end) {
    // Holds only if no Answer or Update has moved text between the two since End(), as the lengths
    // then mean other text.
    ready.resize(end.first);
    delayed_.resize(end.second);
}
}   // namespace DevServer
