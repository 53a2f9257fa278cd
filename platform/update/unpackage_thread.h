#pragma once
#include "base/multicast.h"
#include <string>
#include <vector>

// Unpacks archives one after the other, and tells how much of all is done. Only one such queue works at a
// time; others wait for it. An archive that can't be unpacked ends in a repair of the client.
class UnPackageThread : public Object {
public:
    // An archive by its name in the packages or its path on disk; `weight` is its part of the progress.
    void AddUnPackage(std::string inPath, std::string outPath, float weight);   // before Start
    void Start();

    Multicast<float> UnpackageProgress;                // below 1 until everything is unpacked, then 1.1
    Multicast<const std::string&> UnpackageFinished;   // an archive, by its inPath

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
