#include "devserver/outbox.h"
#include "base/system_time.h"
#include "protocol/manner.h"

namespace DevServer {
using GameMsg::Manner;

void Outbox::Push(std::string_view news) { (late_.empty() ? ready : late_) += news; }   // keeps their order

void Outbox::Answer(std::string_view response) {
    const bool first = late_.empty();
    if (first) lateSince_ = SystemTime::Steady();
    if (GameMsg::manner == Manner::Crossed) {
        late_.insert(0, response);   // before the one that waits
        if (!first) ready += std::exchange(late_, {});
    } else {
        if (GameMsg::manner == Manner::Hasty && first) late_.swap(ready);   // the news
        ready += response;
    }
}

void Outbox::Update(std::int64_t now) {
    constexpr int moment = 200;   // milliseconds
    if (now - lateSince_ > moment) ready += std::exchange(late_, {});
}

void Outbox::Undo(const Mark& end) {
    ready.resize(end.first);
    late_.resize(end.second);
}
}   // namespace DevServer
