#pragma once
#include <atomic>
#include <functional>
#include <string>

namespace GameUtil {

// Makes a new package from an old one and a patch, as a job of the thread pool.
class MergePackageThread {
public:
    // Writes the last file from the first two.
    using Patcher =
        std::function<void(const std::string& oldFile, const std::string& patch, const std::string& newFile)>;

    MergePackageThread(std::string oldFile, std::string patch, std::string newFile, Patcher patcher);

    // Nothing to do if the new file is there already. A failure is logged and leaves none.
    void Start();
    // Whether Start() has ended, well or not.
    bool IsDone() const { return done_; }

private:
    const std::string old_, patch_, new_;
    const Patcher patcher_;
    std::atomic<bool> done_ = false;
};

}   // namespace GameUtil
