#pragma once
#include "base/singleton.h"
#include <atomic>
#include <thread>

// The battle server on this device, on a thread of its own.
class BSModule : public TSingleton<BSModule> {
public:
    ~BSModule() override { StopServer(), Wait(); }
    void StartServer(int psPort);     // which connects to the simulated lobby there
    void RestartServer(int psPort);   // connects anew
    void StopServer() { stopping_ = true; }
    bool IsRunning() const { return isRunning_; }

private:
    void Wait() {
        if (loopThread_.joinable()) loopThread_.join();
    }
    std::thread loopThread_;
    std::atomic<bool> isRunning_ = false, stopping_ = false;
    std::atomic<int> restartAt_ = 0;   // a port; 0: nobody asks for it
};
