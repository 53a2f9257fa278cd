/*
 * Builds a new package from the old one and its patches on a worker thread. Unless there is
 * nothing to do, both entry points delete an earlier result, let Apply write the new one, and
 * report steps through the main thread. The returned flag becomes true when the job has ended,
 * also after a logged failure, so it says nothing about success.
 */
#include "platform/update/merge_package.h"
#include "base/game_logging.h"
#include "base/thread_pool.h"
#include "native/packages/ifs.h"
#include "native/packages/ifs_module.h"
#include "platform/update/update_ports.h"

namespace {
void Report(AnalyticsLogDefine::Key step) {
    IFSModule::RunOnMainThread([step] { ReportStep(step); });
}

template <class Job> MergeDone Start(Job job) {
    // Shared by the caller and the job, so either may let go of it first.
    auto done = std::make_shared<std::atomic<bool>>(false);
    ThreadPoolMgr::Instance().DoJob([done, job = std::move(job)] {
        try {
            job();
        } catch (const std::exception& error) {
            GameLogging::Error("Can't create the new package: {0}", error.what());
        }
        *done = true;
    });
    return done;
}

// Each patch applies to the old package, and the last result remains. False if there is none.
bool Apply(const MergePackage& merge, const std::string& old) {
    for (const std::string& patch : merge.patches) {
        if (SmartUpdate_Patch(old, patch, merge.newPackage))
            GameLogging::Info("Created {2} from {0} with patch {1}", merge.oldPackage, patch,
                              merge.newPackage);
    }
    // Needs the package to be deleted beforehand, or an old file would pass for the result.
    if (IFS_ExistFile(merge.newPackage)) return true;
    Report(AnalyticsLogDefine::event_login_update_merge_fail_nofile);
    return false;
}
}   // namespace

MergeDone StartMergePackage(MergePackage merge) {
    return Start([merge = std::move(merge)] {
        if (merge.patches.empty()) return GameLogging::Info("There are no patches for the new package");
        if (IFS_MD5_File(merge.newPackage) == merge.md5) return;   // made by an earlier run
        IFS_DeleteFile(merge.newPackage);
        if (Apply(merge, merge.oldPackage))
            Report(IFS_MD5_File(merge.newPackage) == merge.md5
                       ? AnalyticsLogDefine::event_login_update_merge_success
                       : AnalyticsLogDefine::event_login_update_merge_fail_md5error);
    });
}

MergeDone StartMergePackagePendar(MergePackage merge, MergePackage::Channel channel) {
    return Start([merge = std::move(merge), channel = std::move(channel)] {
        if (merge.patches.empty()) return GameLogging::Info("There are no patches for the new package");
        // Made anew in each run; a package from an earlier one isn't reused.
        IFS_DeleteFile(merge.newPackage);
        if (!IFS_CopyFile(merge.oldPackage, channel.copy))
            return Report(AnalyticsLogDefine::event_login_update_merge_fail_nofile);
        // The order matters: the channel is read from the copy, the patches are applied to that
        // copy, and the text goes into the finished package at the end.
        const std::string text = channel.take(channel.copy);
        GameLogging::Info("The channel is '{0}'", text);
        if (!Apply(merge, channel.copy)) return;
        // Having nothing to write isn't a failure: the package remains, and no step is reported.
        if (text.empty()) return GameLogging::Info("no channel info to write");
        const bool written = channel.put(merge.newPackage, text);
        Report(written ? AnalyticsLogDefine::event_login_update_merge_success
                       : AnalyticsLogDefine::event_login_update_merge_fail_write_channel_error);
        GameLogging::Info("{0} the new package's channel", written ? "Wrote" : "Can't write");
    });
}
