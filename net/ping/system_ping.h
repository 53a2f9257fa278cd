#pragma once
#include <atomic>
#include <functional>
#include <optional>
#include <string>
#include <vector>

// The system's ping command, for worker threads. If the system has none, there is no output.
struct SystemPing {
    // Passes each line of output to `read`, until the command ends by itself or `isEnding` is set.
    static void Run(const std::vector<std::string>& arguments, const std::atomic<bool>& isEnding,
                    const std::function<void(const std::string& line)>& read);

    struct Reply {
        int seq, delayMs;   // seq counts from 1
    };

    static std::optional<Reply> ReadReply(const std::string& line);   // none if the line isn't a reply
};
