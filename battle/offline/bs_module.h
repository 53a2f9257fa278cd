#pragma once
#include "base/singleton.h"
#include <atomic>
#include <thread>

// Runs the battle server on this device, in its own thread.
class BSModule : public TSingleton<BSModule> {
public:
    ~BSModule() override {
        StopServer();
        Wait();
    }

    void StartServer(int psPort);     // psPort: port of the simulated lobby that the server connects to
    void RestartServer(int psPort);   // connects again
    void StopServer() { isStopping_ = true; }
    bool IsRunning() const { return isRunning_; }

private:
    void Wait() {
        if (loopThread_.joinable()) loopThread_.join();
    }

    std::thread loopThread_;
    std::atomic<bool> isRunning_ = false, isStopping_ = false;
    std::atomic<int> restartPort_ = 0;   // 0: no restart requested
};
