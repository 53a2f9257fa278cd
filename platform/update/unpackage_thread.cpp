/*
 * Unpacks queues of archives through IFSModule, one queue at a time. Start appends to a shared
 * list, and only its first entry listens to the module's callback. Each finished archive leads
 * from OnExtract to Next, which starts the following archive or hands over to the next queue. A
 * failure drops the waiting queues as well.
 */
#include "platform/update/unpackage_thread.h"
#include "base/game_logging.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs_module.h"
#include "platform/device/device.h"
#include "platform/update/game_repair_panel.h"
#include "platform/update/update_ports.h"
#include <deque>

namespace {
std::deque<Ref<UnPackageThread>> queues;   // the first one is working
}

void UnPackageThread::AddUnPackage(std::string inPath, std::string outPath, float weight) {
    items_.push_back({std::move(inPath), std::move(outPath), weight});
}

void UnPackageThread::Start() {
    queues.push_back(this);
    if (queues.size() == 1) Begin();
}

void UnPackageThread::Begin() {
    Device::SetRepairState(Device::GameRepairState::Repairing);
    float total = 0;
    for (const UnpackageItem& item : items_) total += item.weight;
    // Scales the weights to a sum of 1: if only 0.9 and 0.05 were added, they become about 0.947
    // and 0.053. The sum must not be 0 if there are items. An empty queue divides nothing and is
    // finished by Next at once.
    for (UnpackageItem& item : items_) item.weight /= total;
    IFSModule::Instance().OnExtractCallBack.Add(bind<&UnPackageThread::OnExtract>(this));
    Next();
}

void UnPackageThread::Next() {
    if (current_ < items_.size())
        return IFSModule::Instance().DecompressFileAsync(items_[current_].inPath, items_[current_].outPath);
    // The list may hold the last reference, and pop_front drops it while this method still has to
    // report to its listeners.
    const Ref<UnPackageThread> alive(this);
    IFSModule::Instance().OnExtractCallBack.Remove(bind<&UnPackageThread::OnExtract>(this));
    Device::SetRepairState(Device::GameRepairState::None);
    queues.pop_front();
    UnpackageProgress(1.1f);
    if (!queues.empty()) queues.front()->Begin();
}

void UnPackageThread::OnExtract(float percent, bool success) {
    if (!success) return Fail();
    UnpackageItem& item = items_[current_];
    item.progress = std::clamp(percent, 0.f, 1.f);
    float sum = 0;
    for (const UnpackageItem& each : items_) sum += each.progress * each.weight;
    // The deduction keeps this at 0.98 or less, so a listener that waits for 1 can't finish before
    // Next reports 1.1. At the beginning the value can be slightly negative.
    UnpackageProgress(std::clamp(sum, 0.f, 1.f) - 0.02f);
    // A percentage of exactly 1 is still under way; only a larger one ends the archive.
    if (percent <= 1) return;
    ++current_;
    UnpackageFinished(item.inPath);
    Next();
}

// Nothing else is unpacked before the restart.
void UnPackageThread::Fail() {
    // Clearing the list below would otherwise be able to destroy this object in the middle of the
    // method. Queues dropped there never report 1.1.
    const Ref<UnPackageThread> alive(this);
    IFSModule::Instance().OnExtractCallBack.Remove(bind<&UnPackageThread::OnExtract>(this));
    ReportStep(AnalyticsLogDefine::event_login_asset_decompression_fail);
    GameLogging::Error("Can't unpack {0}", items_[current_].inPath);
    queues.clear();
    constexpr int minFreeMb = 50;   // no single file is larger
    const FileManager& files = FileManager::Instance();
    // The disk is full. The next start repairs the files.
    if (files.GetDirectoryFreeSize(files.GetIFSUpdatePath()) < minFreeMb)
        return Alert("Update.NotStorage", "Notice.Friendly", [] { Ports::GameApp::Quit(); });
    AlertAndRepair("Decompress.Fail", [] { Ports::Device::RestartApp(); });
}
