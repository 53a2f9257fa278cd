#pragma once
#include "base/singleton.h"
#include <future>
#include <memory>

// Worker threads for what would hold up a frame: merging packages, writing records, uploads, pings.
class ThreadPoolMgr : public TSingleton<ThreadPoolMgr> {
public:
    ThreadPoolMgr();
    // Waits a moment for running jobs to end; those not begun are dropped.
    ~ThreadPoolMgr() override;

    // Runs `job` once on a worker, and logs what it throws. Any thread may ask. A job may run for as long as
    // the program does. It takes its data with it by move: no Ref and no Callback. False when no thread could
    // be had for it.
    template <class Job> bool DoJob(Job job) { return Queue(std::packaged_task<void()>(std::move(job))); }

private:
    struct Workers;
    bool Queue(std::packaged_task<void()> job);

    const std::shared_ptr<Workers> workers_;
};
