#include "platform/update/merge_package.h"
#include "base/game_logging.h"
#include "base/thread_pool.h"
#include "native/packages/ifs.h"
#include "native/packages/ifs_module.h"
#include "platform/update/update_ports.h"

namespace {
void Report(int step) {
    IFSModule::RunOnMainThread([step] { ReportStep(step); });
}

template <class Job> MergeDone Start(Job job) {
    auto done = std::make_shared<std::atomic<bool>>(false);
    ThreadPoolMgr::Instance().DoJob([done, job = std::move(job)] {
        try {
            job();
        } catch (const std::exception& error) {
            GameLogging::Error(error.what());
            GameLogging::Error("MergePackages fail!!!!");
        }
        *done = true;
    });
    return done;
}

// Each patch fits the old package; the last one's result stays. False: there is none.
bool Apply(const MergePackage& merge, const std::string& old) {
    for (const std::string& patch : merge.patches) {
        GameLogging::Info("Try Merge {0} + {1} = {2}", merge.oldPackage, patch, merge.newPackage);
        if (SmartUpdate_Patch(old, patch, merge.newPackage))
            GameLogging::Info("Success Merge {0} + {1} = {2}", merge.oldPackage, patch, merge.newPackage);
    }
    if (IFS_ExistFile(merge.newPackage)) return true;
    Report(2008);
    return false;
}
}   // namespace

MergeDone StartMergePackage(MergePackage merge) {
    return Start([merge = std::move(merge)] {
        if (merge.patches.empty()) return GameLogging::Info("Try merge but no patchs");
        GameLogging::Info("Start Merge");
        if (IFS_MD5_File(merge.newPackage) == merge.md5) return;   // an earlier run made it
        IFS_DeleteFile(merge.newPackage);
        if (Apply(merge, merge.oldPackage)) Report(IFS_MD5_File(merge.newPackage) == merge.md5 ? 2006 : 2007);
    });
}

MergeDone StartMergePackagePendar(MergePackage merge, MergePackage::Channel channel) {
    return Start([merge = std::move(merge), channel = std::move(channel)] {
        if (merge.patches.empty()) return GameLogging::Info("Try merge but no patchs");
        IFS_DeleteFile(merge.newPackage);
        if (!IFS_CopyFile(merge.oldPackage, channel.copy)) return Report(2008);
        GameLogging::Info("copy apk to {0}", channel.copy);
        const std::string text = channel.take(channel.copy);
        GameLogging::Info(text.empty() ? "channel is null" : "channel is " + text);
        GameLogging::Info("erase channel info on {0}", channel.copy);
        if (!Apply(merge, channel.copy)) return;
        if (text.empty()) return GameLogging::Info("no channel info to write");
        const bool written = channel.put(merge.newPackage, text);
        Report(written ? 2006 : 2009);
        GameLogging::Info("write channel info {0} {1}", written ? "success" : "fail", text);
    });
}
