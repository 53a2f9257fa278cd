#pragma once
#include "base/singleton.h"
#include <cstdint>
#include <string>
#include <string_view>

// The folders that the platform gives to the client.
struct ClientFolders {
    std::string package;           // the application package
    std::string persistentData;    // only the client deletes files there
    std::string temporaryCache;    // the system may delete files there
    std::string nativeLibraries;   // libraries from updates

    static ClientFolders ForDesktop();   // for this user
};

// The archives of the application package.
enum class AssetsType { Sources, Version, Channel };
std::string_view ToString(AssetsType type);

// Knows where the client keeps its files, and does operations on whole files. Any thread may call it.
// Operations never throw: they log errors, and return false or nothing.
class FileManager : public TSingleton<FileManager> {
public:
    // Call before the first use; otherwise a desktop's folders are used.
    static void SetFolders(ClientFolders folders);
    static constexpr std::string_view PlatformFolder = "Android", NativeAssetKey = "Navite",
                                      ResVersionConfigName = "ResVersionConfig.xml";

    void Init() override;   // creates the folders for updates

    // These return a folder, or the path of a file in it.
    std::string GetCachePath(std::string_view file = {}) const {
        return Below(folders_.temporaryCache, file);
    }

    std::string GetDataPath(std::string_view file = {}) const { return Below(folders_.persistentData, file); }
    std::string GetRecPath(std::string_view file = {}) const { return Below(GetCachePath("Rec"), file); }

    std::string GetRecLogPath(std::string_view file = {}) const {
        return Below(GetCachePath("RecLog"), file);
    }

    std::string GetStreamingPath(std::string_view file = {}) const { return Below(folders_.package, file); }

    std::string GetIFSUpdatePath(std::string_view file = {}) const {
        return Below(folders_.persistentData + "/RuntimeAssets/UpdateAssets", file);
    }

    std::string GetDownloadPath(std::string_view file = {}) const {
        return Below(folders_.persistentData + "/RuntimeAssets/DownloadAssets", file);
    }

    std::string GetSOPath(std::string_view file = {}) const { return Below(folders_.nativeLibraries, file); }
    // Names for the package file system. Those with "APKAssets" refer only to the application package.
    static std::string GetIFSWorkPath(std::string_view file = {}) { return Below("APKAssets", file); }
    static std::string GetAudioPath() { return GetIFSWorkPath("Audio"); }
    static std::string GetAudioPath(std::string_view file) { return CombinePath("Audio", file); }

    std::string GetCheckABFilePath(std::string_view path, bool isUpdatePath) const {
        return isUpdatePath ? GetIFSUpdatePath(path) : GetIFSWorkPath(path);
    }

    // Names of assets: of a built-in resource, and of one in the editor's folder.
    static std::string_view AssemblyResourcePath(std::string_view path) { return NoExtension(path); }

    static std::string AssemblyEditorResourcePath(std::string_view path) {
        return "Assets/EditorResources/" + std::string(path);
    }

    // The path of an asset's bundle.
    static std::string AssemblyAssetBundlePath(std::string_view path);
    std::string GetLoadABFilePath(std::string_view path, bool isUpdatePath) const;

    static std::string Get7zAssetsName(AssetsType type);
    static std::string GetVersionTxtName(AssetsType type);       // the marker that it has been unpacked
    static std::string GetTempVersionTxtName(AssetsType type);   // that marker within the archive
    static std::string GetLoadJsonConfigPath(std::string_view path, std::string_view extension);
    // Files as URLs for web requests.
    static std::string AssemblyWWWLocalPath(std::string_view path) { return "file:///" + std::string(path); }

    std::string AssemblyWWWUpdatePath(std::string_view path) const {
        return AssemblyWWWLocalPath(GetIFSUpdatePath(path));
    }

    static std::string ToUploadAssetPath(std::string_view uid, std::string_view filePath);
    static std::string ToFileTimeUtc();   // in 100 nanoseconds since 1601
    static std::string GetGuid();

    // These only work on the text, without checking the disk.
    static std::string CombinePath(std::string_view path1, std::string_view path2);
    // A single part gets a slash at its end.
    static std::string CombinePaths(std::initializer_list<std::string_view> parts);
    static std::string_view NoExtension(std::string_view path);
    static std::string_view GetExtension(std::string_view path);   // including the dot
    static std::string_view GetFullName(std::string_view path);    // everything after the last slash
    static std::string_view GetNameNoExtension(std::string_view path);
    static std::string_view GetFullDirectory(std::string_view path);
    static std::string_view NoPrefix(std::string_view path);            // without "Assets/Resources/"
    static std::string RelativeToAbsolutePath(std::string_view path);   // without . and .., except leading ..

    bool CreateDirectory(const std::string& directory);   // also false if it already exists
    bool IsDirectoryExist(const std::string& directory) const;
    // Deletes a folder. In the background, it disappears at once, and its contents are deleted later.
    bool DeleteDirectory(const std::string& directory, bool inBackground);
    bool ClearDirectory(const std::string& directory);
    // Moves `source` into `target` under its own name, replacing files that exist there.
    bool MoveDirectory(const std::string& source, const std::string& target);
    bool IsFileExist(const std::string& file) const;
    bool CopyFile(const std::string& source, const std::string& target);
    bool MoveFile(const std::string& source, const std::string& target);
    bool DeleteFile(const std::string& file);
    std::string ReadFile(const std::string& file);   // empty if there is none, or it is empty
    // Also creates the folder. The file is written completely or not at all.
    bool WriteFile(const std::string& file, std::string_view data);

    std::int64_t GetFileSize(const std::string& file);   // logs an error if the file doesn't exist
    int GetFileLength(const std::string& file) const;    // 0 if there is none
    double GetFileSizeMB(const std::string& file);
    int GetDirectoryFreeSize(const std::string& directory) const;   // of its volume, in MB
    int GetDownloadDirectoryFreeSize() const { return GetDirectoryFreeSize(GetDownloadPath()); }
    // A file's checksum, as in update lists. If the file can't be read, the result never equals a valid one.
    std::string GetFileMd5(const std::string& file) const;
    std::string GetStringMd5(std::string_view content) const;

    // Deletes everything that was downloaded and updated.
    void Clear(bool inBackground);
    // For battle records; they do nothing if recording is disabled.
    void OnGameRecordCreateDirectory(bool supportRecord);
    void OnGameRecordClearDirectory(bool supportRecord);

private:
    static std::string Below(std::string folder, std::string_view file) {
        return file.empty() ? std::move(folder) : CombinePath(folder, file);
    }

    void InitDirectories();
    ClientFolders folders_;
};
