#pragma once
#include <atomic>
#include <functional>
#include <string>

namespace GameUtil {

// Not used yet: updates call StartMergePackage (platform/update/merge_package.h).
// Creates a new package from an old one and a patch, as a job of the thread pool.
class MergePackageThread {
public:
    // Writes newFile from oldFile and patch.
    using Patcher =
        std::function<void(const std::string& oldFile, const std::string& patch, const std::string& newFile)>;

    MergePackageThread(std::string oldFile, std::string patch, std::string newFile, Patcher patcher);

    // Does nothing if the new file already exists. A failure is logged and leaves no new file behind.
    void Start();
    // Whether Start() has finished, successfully or not.
    bool IsDone() const { return done_; }

private:
    const std::string old_, patch_, new_;
    const Patcher patcher_;
    std::atomic<bool> done_ = false;
};

}   // namespace GameUtil
