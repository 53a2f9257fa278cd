/*
 * Runs package reads and unpacking on the thread pool and hands the results to the main thread's
 * queue. `receiver` connects the two sides: Init sets it, Dispose and the destructor clear it, and
 * both queued results and running extractions check it.
 */
#include "native/packages/ifs_module.h"
#include "base/thread_pool.h"
#include "native/packages/ifs.h"
#include <atomic>

namespace {
// Never destroyed, since jobs may still use it while the program ends.
IFSModule::MainThread& mainThread = *new IFSModule::MainThread;
std::atomic<IFSModule*> receiver = nullptr;
}   // namespace

void IFSModule::SetMainThread(MainThread queue) { mainThread = std::move(queue); }
void IFSModule::RunOnMainThread(std::function<void()> task) { mainThread(std::move(task)); }

IFSModule::~IFSModule() {
    IFSModule* self = this;
    // Clears the pointer only if it still refers to this object, so a newer instance keeps
    // receiving.
    receiver.compare_exchange_strong(self, nullptr);
}

void IFSModule::Init() { receiver = this; }

void IFSModule::Dispose() {
    receiver = nullptr;
    TSingleton::Dispose();
}

void IFSModule::Post(std::function<void(IFSModule&)> tell) {
    RunOnMainThread([tell = std::move(tell)] {
        // Looked up when the task runs, so results queued before Dispose are dropped.
        if (IFSModule* const module = receiver) tell(*module);
    });
}

void IFSModule::LoadBytesFromFileAsync(std::string name) {
    ThreadPoolMgr::Instance().DoJob([name = std::move(name)] {
        std::string bytes = IFS_LoadFileContent(name).value_or("");
        Post([name, bytes = std::move(bytes)](IFSModule& module) {
            module.OnLoadFinishCallBack(name, bytes);
        });
    });
}

void IFSModule::DecompressFileAsync(std::string name, std::string outPath) {
    const auto tell = [](float percent, bool success) {
        Post([=](IFSModule& module) { module.OnExtractCallBack(percent, success); });
    };
    ThreadPoolMgr::Instance().DoJob([name = std::move(name), outPath = std::move(outPath), tell] {
        float reportedPercent = -1;
        const bool isUnpacked = IFS_Extract(name, outPath, [&](float percent) {
            // Limits the number of tasks: after 0.5, 0.5004 is skipped and 0.502 is reported.
            // Starting at -1 lets the first value through.
            if (percent - reportedPercent >= 0.001f) tell(reportedPercent = percent, true);
            return receiver.load() != nullptr;
        });
        tell(isUnpacked ? 1.1f : 0, isUnpacked);
    });
}
