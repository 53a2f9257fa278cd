#pragma once
#include "battle/records/input_record.h"
#include <fstream>
#include <optional>
#include <semaphore>
#include <vector>

// How a record lies on the disk: a folder for each run of the client, see RecordDefine.
//
// A part is a sequence of packages, one for each frame in which something came: frame, length, number of
// inputs; and of each input frame, number, length, kind, length again, content. It may be compressed: a mark,
// the number of pieces, and each piece behind its length. The contents have the places from which the record
// can be played.

struct RecordFramePackageData {
    int Frame = 0;
    std::vector<FrameData> lstFrameData;
};
std::string WritePackage(const RecordFramePackageData& package);
RecordFramePackageData TakePackage(std::string_view& part);   // throws EndOfBytes

std::string WriteContents(const FrameData& scene);
FrameData TakeContents(std::string_view& contents);   // throws EndOfBytes

// A part that another thread writes: whoever waits for it is woken at its end.
struct AsyncState {
    std::ofstream FS;
    std::string Buffer;
    std::binary_semaphore EvtHandle{0};
};

class RecordFileTools {
public:
    // Makes it a compressed part, or leaves it as it is: it is empty, compressed already, or can't be read.
    static bool TryCompressFile(const std::string& path);
    // The part as it was written. Of a damaged one what comes before the damage, which `whole` tells.
    static std::string ReadPart(const std::string& path, bool& whole);
    // The first file of that name in the folder, or below it; * stands for anything. Empty: none.
    static std::string FindPath(const std::string& directory, const std::string& fileName);
    static std::vector<std::string> FindPaths(const std::string& directory, const std::string& fileName);

    static std::string GetResolution();   // of the screen: "1280_X_720"

    // How much is compressed at once; devices that are short of memory want less.
    static int LimitCompressSize() { return limitCompressSize_; }
    static void LessenCompressSize();

private:
    static constexpr int mostAtOnce = 102'400'000, leastAtOnce = 102'400;
    static std::atomic<int> limitCompressSize_;
};
