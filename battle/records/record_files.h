#pragma once
#include "battle/records/input_record.h"
#include <atomic>
#include <fstream>
#include <optional>
#include <semaphore>
#include <vector>

// File format of records. Each run of the client has its own folder, see RecordDefine.
//
// A part is a sequence of packages, one for each frame with inputs: frame, length, number of inputs; then for
// each input: frame, number, length, kind, length again, content. Parts may be compressed: a marker, the
// number of chunks, and each chunk with its length. The contents file lists the positions from which the
// record can be played.

struct RecordFramePackageData {
    int Frame = 0;
    std::vector<FrameData> lstFrameData;
};

std::string WritePackage(const RecordFramePackageData& package);
RecordFramePackageData TakePackage(std::string_view& part);   // throws EndOfBytes

std::string WriteContents(const FrameData& scene);
FrameData TakeContents(std::string_view& contents);   // throws EndOfBytes

// Not used yet. A part being written by another thread, which signals EvtHandle when it is done.
struct AsyncState {
    std::ofstream FS;
    std::string Buffer;
    std::binary_semaphore EvtHandle{0};
};

class RecordFileTools {
public:
    // Compresses a part. Returns false and leaves it unchanged if it is empty, compressed already, or
    // unreadable.
    static bool TryCompressFile(const std::string& path);
    // Reads a part and decompresses it. If it is damaged, returns everything before the damage and sets
    // `isComplete` to false.
    static std::string ReadPart(const std::string& path, bool& isComplete);
    // The first file with that name in the directory or its subdirectories; * is a wildcard. Empty if not
    // found.
    static std::string FindPath(const std::string& directory, const std::string& fileName);
    static std::vector<std::string> FindPaths(const std::string& directory, const std::string& fileName);

    static std::string GetResolution();   // screen size, such as "1280_X_720"

    // Number of bytes to compress at once; reduced on devices that are short of memory.
    static int LimitCompressSize() { return limitCompressSize_; }
    static void LessenCompressSize();

private:
    static constexpr int maxCompressSize = 102'400'000, minCompressSize = 102'400;
    static std::atomic<int> limitCompressSize_;
};
