/*
 * Runs one patch job: Start() calls the patcher if the target is missing, turns its exception into
 * a log line, and then sets the flag that IsDone() reads.
 */
#include "base/unused/merge_package_thread.h"
#include "base/game_logging.h"
#include <filesystem>

namespace GameUtil {

MergePackageThread::MergePackageThread(std::string oldFile, std::string patch, std::string newFile,
                                       Patcher patcher)
    : old_(std::move(oldFile)),
      patch_(std::move(patch)),
      new_(std::move(newFile)),
      patcher_(std::move(patcher)) {}

void MergePackageThread::Start() {
    std::error_code ignored;
    if (!std::filesystem::exists(new_, ignored)) {
        try {
            patcher_(old_, patch_, new_);
        } catch (const std::exception& error) {
            GameLogging::Error("Can't apply patch {0}: {1}", patch_, error.what());
            // Otherwise, half a package would pass for a complete one next time.
            std::filesystem::remove(new_, ignored);
        }
    }
    // Set after the cleanup, so whoever sees true doesn't meet a job still at work on the file.
    done_ = true;
}

}   // namespace GameUtil
