/*
 * Gives the client its folders, builds names and paths for files, and carries out file operations.
 * Init comes first: it takes the folders from SetFolders, or else the desktop ones, and creates
 * the working directories. The path helpers only handle text and don't touch the disk. The
 * operations mostly call the IFS functions and pass the result through Report, so a failure is
 * logged and comes back as false; reading and writing whole files is tried up to maxTries times.
 */
#include "native/packages/file_manager.h"
#include "base/game_logging.h"
#include "base/log.h"
#include "base/numbers.h"
#include "base/system_time.h"
#include "base/thread_pool.h"
#include "native/packages/ifs.h"
#include <filesystem>
#include <fstream>
#include <random>

namespace fs = std::filesystem;

namespace {
std::optional<ClientFolders> givenFolders;
constexpr int maxTries = 3;

// A variable that is set but empty counts as unset.
std::string Environment(const char* name, const std::string& otherwise) {
    const char* const value = std::getenv(name);
    return value && *value ? value : otherwise;
}

// The client's folder in the user's folder for data or caches. An earlier version called it just "client",
// and has left this file in it: then it is moved, or used as it is if that fails.
std::string OwnFolder(const fs::path& parent, const char* file) {
    const fs::path folder = parent / "arena-of-five/client", earlier = parent / "client";
    std::error_code error;
    // Asked a second time after the move: if that failed, this is still true and decides which
    // folder is returned. With an error_code, a failing call doesn't throw.
    const auto isEarlier = [&] { return !fs::exists(folder, error) && fs::exists(earlier / file, error); };
    if (isEarlier()) {
        // The rename needs the parent of its target to exist.
        fs::create_directories(folder.parent_path(), error);
        fs::rename(earlier, folder, error);
    }
    return (isEarlier() ? earlier : folder).string();
}

// Logs a failed operation, and returns its result.
bool Report(bool done, const char* operation, const std::string& path) {
    if (!done) GameLogging::Error("{0} failed for {1}", operation, path);
    return done;
}
}   // namespace

ClientFolders ClientFolders::ForDesktop() {
    const std::string home = Environment("HOME", "/tmp"),
                      data = OwnFolder(Environment("XDG_DATA_HOME", home + "/.local/share"), "settings"),
                      cache = OwnFolder(Environment("XDG_CACHE_HOME", home + "/.cache"), "game.log");
    return {"assets", data, cache, data + "/libs"};
}

// The names are indexed by the enum's value, so their order must follow that of AssetsType, and a
// new type needs a name here.
std::string_view ToString(AssetsType type) {
    constexpr std::string_view names[] = {"Sources", "Version", "Channel"};
    return names[int(type)];
}

// Takes effect at the next Init, which copies these folders; by itself it changes nothing in a
// manager that is already running.
void FileManager::SetFolders(ClientFolders folders) { givenFolders = std::move(folders); }

void FileManager::Init() {
    folders_ = givenFolders ? *givenFolders : ClientFolders::ForDesktop();
    InitDirectories();
}

void FileManager::InitDirectories() {
    for (const std::string& directory : {GetIFSUpdatePath(), GetDownloadPath(), GetSOPath()})
        CreateDirectory(directory);
}

// The extension is dropped before hashing, so ui/a.png and ui/a.prefab lead to the same file.
std::string FileManager::AssemblyAssetBundlePath(std::string_view path) {
    return Format("{0}/{1}", PlatformFolder, JavaHashCodeIgnoreCase(NoExtension(path)));
}

std::string FileManager::GetLoadABFilePath(std::string_view path, bool isUpdatePath) const {
    return (isUpdatePath ? GetIFSUpdatePath() : GetIFSWorkPath()) + '/' + AssemblyAssetBundlePath(path);
}

std::string FileManager::Get7zAssetsName(AssetsType type) { return Format("{0}Assets.7z", ToString(type)); }

std::string FileManager::GetVersionTxtName(AssetsType type) {
    return Format("{0}Version.av", ToString(type));
}

std::string FileManager::GetTempVersionTxtName(AssetsType type) { return "Temp" + GetVersionTxtName(type); }

std::string FileManager::GetLoadJsonConfigPath(std::string_view path, std::string_view extension) {
    fs::path changed(path);
    if (changed.extension() != extension) changed.replace_extension(extension);
    return changed.string();
}

std::string FileManager::ToUploadAssetPath(std::string_view uid, std::string_view filePath) {
    if (filePath.empty()) {
        GameLogging::Error("Can't upload a file without a path");
        return {};
    }
    // The time keeps repeated uploads of one path apart, and the hash does so for different paths
    // at the same time. The extension stays readable.
    const std::string name = Format("{0}_{1}{2}", ToFileTimeUtc(), JavaHashCodeIgnoreCase(filePath),
                                    fs::path(filePath).extension().string());
    return CombinePaths({NativeAssetKey, uid, name});
}

// The Windows file time counts steps of 100 ns from 1601. The milliseconds since 1970 are shifted
// by the time in between and multiplied by 10,000, so 0 gives 116444736000000000.
std::string FileManager::ToFileTimeUtc() {
    constexpr std::int64_t from1601To1970 = 11'644'473'600'000;
    return std::to_string((SystemTime::Utc() + from1601To1970) * 10'000);
}

std::string FileManager::GetGuid() {
    std::random_device random;
    // The 4 marks a random UUID and the 8 its variant. The loop replaces only the letters x, so
    // both stay.
    std::string guid = "xxxxxxxx-xxxx-4xxx-8xxx-xxxxxxxxxxxx";
    for (char& digit : guid)
        if (digit == 'x') digit = "0123456789abcdef"[random() % 16];
    return guid;
}

// Takes at most one slash from the start of path2 and adds one to path1 if needed: a/ and /b give
// a/b. An empty path2 leaves a slash at the end.
std::string FileManager::CombinePath(std::string_view path1, std::string_view path2) {
    std::string path(path1);
    if (!path1.ends_with('/')) path += '/';
    return path.append(path2.substr(path2.starts_with('/')));
}

std::string FileManager::CombinePaths(std::initializer_list<std::string_view> parts) {
    if (parts.size() == 1) return CombinePath(*parts.begin(), "");
    std::string path;
    for (const std::string_view& part : parts)
        path = &part == parts.begin() ? std::string(part) : CombinePath(path, part);
    return path;
}

// Without a dot, rfind gives npos and substr returns the whole path. If the last dot is the first
// character, as in .name, it doesn't start an extension.
std::string_view FileManager::NoExtension(std::string_view path) {
    const std::size_t dot = path.rfind('.');
    return dot == 0 ? path : path.substr(0, dot);
}

// Returns what NoExtension cuts off, including the dot: .png for a/b.png. A lone dot at the end
// counts as no extension.
std::string_view FileManager::GetExtension(std::string_view path) {
    const std::string_view extension = path.substr(NoExtension(path).size());
    return extension.size() > 1 ? extension : std::string_view();
}

std::string_view FileManager::GetFullName(std::string_view path) {
    const std::size_t slash = path.rfind('/');
    return slash == 0 ? path : path.substr(slash + 1);
}

std::string_view FileManager::GetNameNoExtension(std::string_view path) {
    // Without a slash, npos + 1 wraps to 0 and the whole path is the name. Cutting the directories
    // off first keeps dots in their names out of the next search.
    const std::string_view name = path.substr(path.rfind('/') + 1);
    return name.substr(0, name.rfind('.'));
}

std::string_view FileManager::GetFullDirectory(std::string_view path) {
    const std::size_t slash = path.rfind('/');
    // Keeps at least one character, so that /a gives / and not an empty text, which stands for a
    // path without any slash.
    return slash == path.npos ? "" : path.substr(0, std::max<std::size_t>(slash, 1));
}

// Also drops whatever comes before the prefix: x/Assets/Resources/ui/a.png gives ui/a.png.
std::string_view FileManager::NoPrefix(std::string_view path) {
    constexpr std::string_view prefix = "Assets/Resources/";
    const std::size_t at = path.find(prefix);
    return at == path.npos ? path : path.substr(at + prefix.size());
}

// Works on the text alone and puts no current directory in front: a/./b/../c gives a/c. A .. at
// the very start has nothing to remove and is kept.
std::string FileManager::RelativeToAbsolutePath(std::string_view path) {
    std::vector<std::string> kept;
    for (std::string& part : Split(make_linux(path), "/")) {
        if (part == ".") continue;
        if (part == ".." && !kept.empty())
            kept.pop_back();
        else
            kept.push_back(std::move(part));
    }
    std::string joined;
    for (const std::string& part : kept) {
        if (&part != kept.data()) joined += '/';
        joined += part;
    }
    return joined;
}

// False also means that the directory was already there, so a caller who only needs it to exist
// must ignore the result, as InitDirectories does.
bool FileManager::CreateDirectory(const std::string& directory) {
    return !IFS_ExistDirectory(directory) &&
           Report(IFS_CreateDirectory(directory), "CreateDirectory", directory);
}

bool FileManager::IsDirectoryExist(const std::string& directory) const {
    return IFS_ExistDirectory(directory);
}

bool FileManager::DeleteDirectory(const std::string& directory, bool inBackground) {
    if (!IFS_ExistDirectory(directory)) {
        EngineError("Can't delete {0}: it doesn't exist", directory);
        return false;
    }
    if (!inBackground) return Report(IFS_DeleteDirectory(directory), "DeleteDirectory", directory);
    std::string trash = directory + "__tobedelete";
    // Left over from an earlier run that was interrupted.
    if (IFS_ExistDirectory(trash)) IFS_DeleteDirectory(trash);
    // Renaming frees the name at once, so Clear can create the directory again while another
    // thread still deletes the contents. The result is then that of DoJob; how the deletion itself
    // ends isn't looked at.
    if (!Report(IFS_RenameDirectory(directory, trash), "DeleteDirectory", directory)) return false;
    return ThreadPoolMgr::Instance().DoJob([trash = std::move(trash)] { IFS_DeleteDirectory(trash); });
}

bool FileManager::ClearDirectory(const std::string& directory) {
    return Report(IFS_ClearDirectory(directory), "ClearDirectory", directory);
}

// The source keeps its own name below the target: moving a/b to t takes a/b/c.txt to t/b/c.txt.
// Only files are moved, and directories are made for them as needed, so empty ones vanish with the
// source.
bool FileManager::MoveDirectory(const std::string& source, const std::string& target) {
    if (!IFS_ExistDirectory(source)) return false;
    try {
        const fs::path parent = fs::path(source).parent_path();
        bool moved = true;
        for (const auto& entry : fs::recursive_directory_iterator(source)) {
            if (entry.is_directory()) continue;
            const fs::path to = target / entry.path().lexically_relative(parent);
            fs::create_directories(to.parent_path());
            // This doesn't stop at a failure: the remaining files are still moved, but the source
            // is then not deleted, so nothing left in it is lost.
            moved &= MoveFile(entry.path().string(), to.string());
        }
        return moved && DeleteDirectory(source, false);
    } catch (const fs::filesystem_error&) {
        return Report(false, "MoveDirectory", source + "**" + target);
    }
}

bool FileManager::IsFileExist(const std::string& file) const { return IFS_ExistFile(file); }

bool FileManager::CopyFile(const std::string& source, const std::string& target) {
    return Report(IFS_CopyFile(source, target), "CopyFile", source + "**" + target);
}

bool FileManager::MoveFile(const std::string& source, const std::string& target) {
    return Report(IFS_MoveFile(source, target), "MoveFile", source + "**" + target);
}

bool FileManager::DeleteFile(const std::string& file) {
    return Report(IFS_DeleteFile(file), "DeleteFile", file);
}

// A missing file gives an empty text without a log entry. An empty file gives the same, but only
// after all tries and with an error logged.
std::string FileManager::ReadFile(const std::string& file) {
    if (!IFS_ExistFile(file)) return {};
    for (int i = 0; i < maxTries; ++i) {
        try {
            std::ifstream in;
            // If the file has become shorter since its size was taken, read throws and leads to
            // another try, instead of a text padded with zeros.
            in.exceptions(std::ios::failbit | std::ios::badbit);
            in.open(file, std::ios::binary);
            std::string content(fs::file_size(file), '\0');
            in.read(content.data(), std::streamsize(content.size()));
            if (!content.empty()) return content;
        } catch (const std::exception& error) {
            GameLogging::Error("Can't read {0}: {1} (attempt {2})", file, error.what(), i + 1);
        }
    }
    Report(false, "ReadFile", file);
    return {};
}

// Writes a second file beside the target and then moves it there, so a write that fails halfway
// leaves the old content as it was.
bool FileManager::WriteFile(const std::string& file, std::string_view data) {
    const std::string directory = fs::path(file).parent_path().string(), beside = file + ".new";
    if (!directory.empty() && !IFS_ExistDirectory(directory)) CreateDirectory(directory);
    for (int i = 0; i < maxTries; ++i) {
        std::ofstream out(beside, std::ios::binary);
        out.write(data.data(), std::streamsize(data.size()));
        // Closing writes out what is still buffered, so it must come before the check, which then
        // sees those errors too.
        out.close();
        if (out && IFS_MoveFile(beside, file)) return true;
    }
    IFS_DeleteFile(beside);
    return Report(false, "WriteFile", file);
}

std::int64_t FileManager::GetFileSize(const std::string& file) {
    std::error_code error;
    const std::uintmax_t size = fs::file_size(file, error);
    if (!error) return std::int64_t(size);
    if (error == std::errc::no_such_file_or_directory)
        GameLogging::Fatal(3001, "Can't get the size of {0}: it doesn't exist", file);
    else
        GameLogging::Fatal(3001, "Can't get the size of {1}: {0}", error.message(), file);
    return 0;
}

// Unlike GetFileSize, takes a missing file as length 0 and doesn't log a failure as fatal.
int FileManager::GetFileLength(const std::string& file) const {
    if (!IFS_ExistFile(file)) return 0;
    std::error_code error;
    for (int i = 0; i < maxTries; ++i)
        if (const std::uintmax_t size = fs::file_size(file, error); !error) return Saturate<int>(size);
    EngineError("Can't get the length of {0}: {1}", file, error.message());
    return 0;
}

double FileManager::GetFileSizeMB(const std::string& file) {
    // Rounds to hundredths: 1234567 bytes are about 1.1774 MB; times 100 and rounded that is 118,
    // so the result is 1.18.
    return std::nearbyint(double(GetFileSize(file)) / 1024 / 1024 * 100) / 100;
}

int FileManager::GetDirectoryFreeSize(const std::string& directory) const {
    std::error_code error;
    const fs::space_info space = fs::space(directory, error);
    // The shift turns bytes into whole megabytes, rounded down. 0 can also mean that the query
    // failed.
    return error ? 0 : Saturate<int>(space.available >> 20);
}

std::string FileManager::GetFileMd5(const std::string& file) const { return IFS_MD5_File(file); }
std::string FileManager::GetStringMd5(std::string_view content) const { return IFS_MD5_String(content); }

// DeleteDirectory also returns false for a directory that doesn't exist, so that is logged here
// too. The directories are created again whatever the outcome, since later downloads need them.
void FileManager::Clear(bool inBackground) {
    const bool downloads = DeleteDirectory(GetDownloadPath(), inBackground);
    if (!downloads) EngineError("Can't delete the downloads: {0}", GetDownloadPath());
    const bool updates = DeleteDirectory(GetIFSUpdatePath(), inBackground);
    if (!updates) EngineError("Can't delete the updates: {0}", GetIFSUpdatePath());
    InitDirectories();
}

void FileManager::OnGameRecordCreateDirectory(bool supportRecord) {
    if (!supportRecord) return;
    CreateDirectory(GetRecPath());
    CreateDirectory(GetRecLogPath());
}

// The second directory is cleared even if the first fails, which ClearDirectory has logged by
// then.
void FileManager::OnGameRecordClearDirectory(bool supportRecord) {
    if (!supportRecord) return;
    ClearDirectory(GetRecLogPath());
    ClearDirectory(GetRecPath());
}
