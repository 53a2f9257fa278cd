#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

namespace DevServer {

// Messages on their way to a client, in their order. In the styles ResponseFirst and SwappedResponses
// (protocol/server_style.h), some of them wait for a moment.
class Outbox {
public:
    void Push(std::string_view message);
    void Answer(std::string_view response);   // comes after the news that the request has caused
    void Update(std::int64_t now);            // called several times a second, with SystemTime::Steady()

    using Mark = std::pair<std::size_t, std::size_t>;
    Mark End() const { return {ready.size(), delayed_.size()}; }
    void Undo(const Mark& end);   // takes back what was pushed after this end

    std::string ready;   // what can be sent now

private:
    std::string delayed_;
    std::int64_t delayedSince_ = 0;
};
}   // namespace DevServer
