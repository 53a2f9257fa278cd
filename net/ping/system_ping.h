#pragma once
#include <atomic>
#include <functional>
#include <optional>
#include <string>
#include <vector>

// The system's ping command, for worker threads. Where there is none, it says nothing.
struct SystemPing {
    // Hands on each line of its output, until it ends by itself or `ends` is set.
    static void Run(const std::vector<std::string>& arguments, const std::atomic<bool>& ends,
                    const std::function<void(const std::string& line)>& read);

    struct Reply {
        int seq, delay;   // from 1 on; in milliseconds
    };
    static std::optional<Reply> ReadReply(const std::string& line);   // none: it says something else
};
