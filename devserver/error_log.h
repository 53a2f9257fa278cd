#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace DevServer {

// Writes errors to the log without flooding it: errors with the same cause get a line a second at most, and
// fewer if they go on. Each line says how many errors it stands for.
class ErrorLog {
public:
    // `cause` may be any text, such as the client's network.
    void Add(std::string_view cause, std::string_view error);
    void Update();   // writes what is due; called several times a second

private:
    struct Cause {
        std::string name;
        std::int64_t due;       // when its next line may be written, by SystemTime::Steady()
        std::int64_t pauseMs;   // until then
        int count = 0;          // errors since its last line
        std::string last;       // the latest of them
    };

    std::vector<Cause> causes_;
};
}   // namespace DevServer
