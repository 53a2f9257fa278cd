#pragma once
#include "base/singleton.h"
#include <cstdint>
#include <vector>

// Notes every message that somebody tells it of, and writes them to a file of the cache.
class NetProfiler : public TSingleton<NetProfiler> {
public:
    void Record(bool bSend, int msgID, int msgSize, int deltaTime);
    std::string Save();   // the file; it begins anew
    void Clear() { listNetinfo_.clear(); }

private:
    struct NetInfo {
        bool send;
        int msgID, msgSize, timestamp, deltaTime;
    };
    std::vector<NetInfo> listNetinfo_;
};
