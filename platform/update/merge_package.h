#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <string>
#include <vector>

// Makes a new application package from the installed one and patches, on a worker thread.
struct MergePackage {
    std::string oldPackage, newPackage, md5;   // md5: of the new package
    std::vector<std::string> patches;

    // For the edition that stores its sales channel in the package: the channel is removed from a copy before
    // the patches are applied, and inserted into the new package, which changes its digest.
    struct Channel {
        std::string copy;
        std::function<std::string(const std::string& package)> take;
        std::function<bool(const std::string& package, const std::string& channel)> put;
    };
};

using MergeDone = std::shared_ptr<const std::atomic<bool>>;   // true when it has ended, even if it failed

MergeDone StartMergePackage(MergePackage merge);
MergeDone StartMergePackagePendar(MergePackage merge, MergePackage::Channel channel);
