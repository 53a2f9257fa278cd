/*
 * Runs queued jobs on detached threads, which are started on demand up to maxThreads and then
 * reused. Enqueue adds a job and either wakes a thread or starts one; Work takes jobs from the
 * front and passes them to Run. The queue, the counts and isQuitting are guarded by the mutex in
 * Workers, which the threads share with the manager.
 */
#include "base/thread_pool.h"
#include "base/game_logging.h"
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace {
constexpr std::size_t maxThreads = 64;
constexpr std::chrono::seconds quitTimeout{2};

void Run(std::packaged_task<void()> job) {
    std::future<void> end = job.get_future();
    // The task keeps an exception in its future instead of letting it escape, so end.get() is what
    // throws it.
    job();
    try {
        end.get();
    } catch (const std::exception& error) {
        GameLogging::Error("A background job failed: {0}", error.what());
    } catch (...) {
        GameLogging::Error("A background job failed");
    }
}
}   // namespace

// Outlives the manager for as long as a job runs.
struct ThreadPoolMgr::Workers {
    void Work() {
        std::unique_lock lock(mutex);
        while (!isQuitting) {
            if (jobs.empty()) {
                ++idleCount;
                wake.wait(lock);
                --idleCount;
                // Looks at isQuitting and the queue again, as a wake-up may be spurious or another
                // thread may have taken the job.
                continue;
            }
            std::packaged_task<void()> job = std::move(jobs.front());
            jobs.pop_front();
            // Unlocked during the job, so that others can enqueue and work meanwhile.
            lock.unlock();
            Run(std::move(job));
            lock.lock();
        }
        --threadCount;
        ended.notify_all();
    }

    std::mutex mutex;
    std::condition_variable wake, ended;
    std::deque<std::packaged_task<void()>> jobs;
    std::size_t threadCount = 0, idleCount = 0;
    bool isQuitting = false;
};

ThreadPoolMgr::ThreadPoolMgr() : workers_(std::make_shared<Workers>()) {}

ThreadPoolMgr::~ThreadPoolMgr() {
    std::unique_lock lock(workers_->mutex);
    workers_->isQuitting = true;
    workers_->wake.notify_all();
    // Waiting releases the mutex, which workers need in order to leave. A job that outlasts the
    // timeout keeps running, and its thread's shared_ptr keeps Workers alive.
    workers_->ended.wait_for(lock, quitTimeout, [this] { return workers_->threadCount == 0; });
}

bool ThreadPoolMgr::Enqueue(std::packaged_task<void()> job) {
    const std::lock_guard lock(workers_->mutex);
    workers_->jobs.push_back(std::move(job));
    // A thread that was woken counts as idle until it has the lock, but its job also still counts as waiting.
    if (workers_->jobs.size() <= workers_->idleCount || workers_->threadCount == maxThreads) {
        workers_->wake.notify_one();
        return true;
    }
    try {
        // The new thread can't get past the mutex until Enqueue returns, so it is counted before
        // it can take a job or leave.
        std::thread([workers = workers_] { workers->Work(); }).detach();
        ++workers_->threadCount;
    } catch (const std::system_error&) {
        if (workers_->threadCount > 0) return true;   // one of the others will run it
        // The mutex has been held since push_back, so the last job is still the new one.
        workers_->jobs.pop_back();
        return false;
    }
    return true;
}
