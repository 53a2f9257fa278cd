#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <string>
#include <vector>

// A new application package made from the installed one and patches, by a worker.
struct MergePackage {
    std::string oldPackage, newPackage, md5;   // md5 of the new one
    std::vector<std::string> patches;

    // The edition that keeps its sales channel in the package: it is taken out of a copy before the patches
    // are applied, and put into the new package, whose digest it changes.
    struct Channel {
        std::string copy;
        std::function<std::string(const std::string& package)> take;
        std::function<bool(const std::string& package, const std::string& channel)> put;
    };
};
using MergeDone = std::shared_ptr<const std::atomic<bool>>;   // also when it failed

MergeDone StartMergePackage(MergePackage merge);
MergeDone StartMergePackagePendar(MergePackage merge, MergePackage::Channel channel);
