#pragma once
#include "base/singleton.h"
#include <cstdint>
#include <vector>

// Records the messages that it is given, and writes them to a file in the cache.
class NetProfiler : public TSingleton<NetProfiler> {
public:
    void Record(bool bSend, int msgID, int msgSize, int deltaTime);
    std::string Save();   // returns the file's path, and starts a new record
    void Clear() { messages_.clear(); }

private:
    struct NetInfo {
        bool send;
        int msgID, msgSize, timestamp, deltaTime;
    };

    std::vector<NetInfo> messages_;
};
