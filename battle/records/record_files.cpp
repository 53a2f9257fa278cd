/*
 * Converts recorded inputs to the bytes of recording files and back, and packs, unpacks and finds
 * those files. WritePackage and WriteContents produce what TakePackage and TakeContents remove
 * from the front of a view. A compressed part consists of a marker, the number of pieces, and the
 * pieces, each after its packed length. TryCompressFile replaces a plain file by this form, and
 * ReadPart accepts both forms.
 */
#include "battle/records/record_files.h"
#include "base/game_logging.h"
#include "base/singleton.h"
#include "battle/records/bytes.h"
#include "engine/engine.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include <filesystem>

namespace {
constexpr std::int32_t RARCODE = 123456789;   // marker at the start of a compressed part
constexpr std::size_t FrameDataHeadSize = 16;

// `part` is a copy of the view, so Take doesn't advance the caller's. The size check keeps Take
// from throwing on short files.
bool IsCompressed(std::string_view part) {
    return part.size() >= sizeof RARCODE && Take<std::int32_t>(part) == RARCODE;
}

bool Matches(std::string_view name, std::string_view pattern) {
    const std::size_t star = pattern.find('*');
    if (star == pattern.npos) return name == pattern;
    const std::string_view end = pattern.substr(star + 1);
    // Just the first star is a wildcard. The size check stops start and end from sharing
    // characters: "a*a" doesn't match "a".
    return name.size() >= star + end.size() && name.starts_with(pattern.substr(0, star)) &&
           name.ends_with(end);
}
}   // namespace

std::string WritePackage(const RecordFramePackageData& package) {
    std::size_t length = 0;
    // The stored length counts 16 bytes per input, though 20 precede its content: the second
    // `size` is left out, and reserve adds it separately. One input with 10 bytes gives length 26
    // and 12 + 26 + 4 = 42 bytes in all.
    for (const FrameData& data : package.lstFrameData) length += FrameDataHeadSize + data.Content.size();
    std::string out;
    out.reserve(12 + length + 4 * package.lstFrameData.size());
    for (const std::size_t number : {std::size_t(package.Frame), length, package.lstFrameData.size()})
        Put(out, std::int32_t(number));
    for (const FrameData& data : package.lstFrameData) {
        const int size = int(data.Content.size());
        for (const int number : {data.Frame, data.Num, size, int(data.DataType), size}) Put(out, number);
        out += data.Content;
    }
    return out;
}

RecordFramePackageData TakePackage(std::string_view& part) {
    // Reads from a copy and moves `part` on at the end, so that after EndOfBytes it still starts
    // at the incomplete package.
    std::string_view rest = part;
    const auto number = [&] { return Take<std::int32_t>(rest); };
    RecordFramePackageData package{.Frame = number()};
    number();   // length; not needed, as it follows from the inputs
    for (int left = number(); left > 0; --left) {
        // Initializers in braces are evaluated in order, so Frame is read before Num, as
        // WritePackage wrote them.
        FrameData data{.Frame = number(), .Num = number()};
        // Skips the first of the two sizes; TakeText uses the second.
        number();
        data.DataType = RecordDataType(number());
        data.Content = TakeText(rest);
        package.lstFrameData.push_back(std::move(data));
    }
    part = rest;
    return package;
}

std::string WriteContents(const FrameData& scene) {
    std::string out;
    Put(out, std::int32_t(scene.DataType));
    Put(out, std::int32_t(scene.Content.size()));
    return out + scene.Content;
}

// Advances `contents` directly, so after EndOfBytes it can have lost its first numbers, unlike the
// view in TakePackage.
FrameData TakeContents(std::string_view& contents) {
    FrameData scene{.DataType = RecordDataType(Take<std::int32_t>(contents))};
    scene.Content = TakeText(contents);
    return scene;
}

std::atomic<int> RecordFileTools::limitCompressSize_ = maxCompressSize;

bool RecordFileTools::TryCompressFile(const std::string& path) {
    const std::string part = FileManager::Instance().ReadFile(path);
    if (part.empty() || IsCompressed(part)) return false;
    std::string packed;
    // Read once, because the limit can change meanwhile, and the count below must agree with the
    // pieces that the loop makes.
    const std::size_t blockSize = LimitCompressSize();
    Put(packed, RARCODE);
    // Rounds up: 2500 bytes in blocks of 1000 make 3 pieces, the last one from 500 bytes.
    Put(packed, std::int32_t((part.size() + blockSize - 1) / blockSize));
    for (std::string_view rest = part; !rest.empty();) {
        const std::string piece = IFS_CompressBuffer(Take(rest, std::min(blockSize, rest.size())));
        if (piece.empty()) return false;
        Put(packed, std::int32_t(piece.size()));
        packed += piece;
    }
    // The file is written after all pieces have been packed, so a failed compression leaves it
    // untouched.
    return FileManager::Instance().WriteFile(path, packed);
}

std::string RecordFileTools::ReadPart(const std::string& path, bool& isComplete) {
    std::string file = FileManager::Instance().ReadFile(path), part;
    isComplete = true;
    // A plain part counts as complete, even if it is empty.
    if (!IsCompressed(file)) return file;
    std::string_view rest = std::string_view(file).substr(sizeof RARCODE);
    try {
        for (auto left = Take<std::int32_t>(rest); left > 0 && isComplete; --left) {
            const auto length = std::size_t(std::max(Take<std::int32_t>(rest), 0));
            // substr stops at the end of the data, so a cut-off last piece is still passed on for
            // unpacking, and its size then differs from `length`, which marks the part as
            // incomplete. The prefix removed is piece.size(), since `length` could exceed what is
            // left.
            const std::string_view piece = rest.substr(0, length);
            rest.remove_prefix(piece.size());
            isComplete = IFS_DecompressBegin(piece, part) && piece.size() == length;
        }
    } catch (const EndOfBytes&) {
        isComplete = false;
    }
    GameLogging::Info(isComplete ? "Unpacked part of a recording: {0} bytes to {1}"
                                 : "Part of a recording is cut off: unpacked {0} bytes to {1}",
                      file.size(), part.size());
    return part;
}

std::vector<std::string> RecordFileTools::FindPaths(const std::string& directory,
                                                    const std::string& fileName) {
    std::vector<std::string> paths;
    std::error_code none;
    // The error code turns a missing directory into an empty result, and increment, unlike ++,
    // reports errors without an exception.
    for (std::filesystem::recursive_directory_iterator at(directory, none), end; at != end;
         at.increment(none))
        if (at->is_regular_file(none) && Matches(at->path().filename().string(), fileName))
            paths.push_back(at->path().string());
    // Makes the result independent of the directory order, and so also FindPath, which takes the
    // first.
    std::ranges::sort(paths);
    return paths;
}

std::string RecordFileTools::FindPath(const std::string& directory, const std::string& fileName) {
    const std::vector<std::string> paths = FindPaths(directory, fileName);
    return paths.empty() ? "" : paths.front();
}

std::string RecordFileTools::GetResolution() {
    const Vector2 screen = Engine::Get().ScreenSize();
    return Format("{0}_X_{1}", int(screen.x), int(screen.y));
}

void RecordFileTools::LessenCompressSize() {
    // Halving stops at minCompressSize. Files packed with a larger limit stay readable, because
    // each piece stores its own length.
    limitCompressSize_ = std::max(limitCompressSize_ / 2, minCompressSize);
    GameLogging::Info("Reduced the size of packed recording parts to {0}", LimitCompressSize());
}
