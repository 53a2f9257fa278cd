#pragma once
#include "base/singleton.h"
#include <future>
#include <memory>

// Worker threads for jobs that would hold up a frame: merging packages, writing records, uploads, pings.
class ThreadPoolMgr : public TSingleton<ThreadPoolMgr> {
public:
    ThreadPoolMgr();
    // Waits briefly for running jobs to end; jobs that haven't started are dropped.
    ~ThreadPoolMgr() override;

    // Runs `job` once on a worker, and logs its exceptions. Any thread may call it. A job may run for as long
    // as the program does. It must own its data: no Ref and no Callback. False if no thread could be started
    // for it.
    template <class Job> bool DoJob(Job job) { return Enqueue(std::packaged_task<void()>(std::move(job))); }

private:
    struct Workers;
    bool Enqueue(std::packaged_task<void()> job);

    const std::shared_ptr<Workers> workers_;
};
