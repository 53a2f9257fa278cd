/*
 * Deletes the downloaded files on a worker thread and keeps the progress in the saved preferences,
 * where it outlasts the process. Start marks the repair before anything is deleted, and the main
 * thread marks the end before it runs the callback.
 */
#include "platform/update/game_repair.h"
#include "base/thread_pool.h"
#include "core/assets/prefs_data_manager.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs_module.h"
#include "platform/update/update_ports.h"

namespace {
constexpr std::string_view key = "GameRepair";
std::function<void()> afterRepair;   // stays on the main thread
}   // namespace

GameRepair::State GameRepair::RepairState() { return State(PrefsDataManager::ReadInt(key, None)); }
void GameRepair::SetRepairState(State state) {
    PrefsDataManager::WriteData(key, int(state));
    PrefsDataManager::Save();
}

void GameRepair::Start(std::function<void()> finished) {
    SetRepairState(Repairing);
    afterRepair = std::move(finished);
    ThreadPoolMgr::Instance().DoJob([files = &FileManager::Instance()] {
        if (const std::string so = files->GetSOPath("so"); files->IsDirectoryExist(so))
            files->DeleteDirectory(so, false);
        files->Clear(false);
        IFSModule::RunOnMainThread([] {
            SetRepairState(Finish);
            // Emptied before the call, so that the callback itself may start another repair.
            std::exchange(afterRepair, nullptr)();
        });
    });
}

void GameRepair::RepairAndRestart() {
    Start([] {
        SetRepairState(None);
        UpdatePorts::RestartApp();
    });
}
