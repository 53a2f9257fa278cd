#pragma once
#include "base/multicast.h"
#include <string>
#include <vector>

// Unpacks archives one after another, and reports the total progress. Only one such queue works at a time;
// others wait for it. If an archive can't be unpacked, the client is repaired.
class UnPackageThread : public Object {
public:
    // Adds an archive, by its name in the packages or its path on disk; `weight` is its share of the
    // progress.
    void AddUnPackage(std::string inPath, std::string outPath, float weight);   // call it before Start
    void Start();

    Multicast<float> UnpackageProgress;                // below 1 until everything is unpacked, then 1.1
    Multicast<const std::string&> UnpackageFinished;   // an archive is done; its inPath

private:
    struct UnpackageItem {
        std::string inPath, outPath;
        float weight, progress = 0;
    };

    void Begin();
    void Next();
    void OnExtract(float percent, bool success);
    void Fail();

    std::vector<UnpackageItem> items_;
    std::size_t current_ = 0;
};
