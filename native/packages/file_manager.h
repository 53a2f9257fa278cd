#pragma once
#include "base/singleton.h"
#include <cstdint>
#include <string>
#include <string_view>

// Where the platform lets the client keep its files.
struct ClientFolders {
    std::string package;           // the application package
    std::string persistentData;    // nobody else clears it
    std::string temporaryCache;    // the system may clear it
    std::string nativeLibraries;   // those that updates bring

    static ClientFolders OfDesktop();   // of this user
};

// The archives of the application package.
enum class AssetsType { Sources, Version, Channel };
std::string_view ToString(AssetsType type);

// Where the client keeps its files, and what it does with whole ones. Any thread may call it. Operations
// never throw: they return false or nothing, and log it.
class FileManager : public TSingleton<FileManager> {
public:
    static void SetFolders(ClientFolders folders);   // before the first use; else those of a desktop
    static constexpr std::string_view PlatformFolder = "Android", NativeAssetKey = "Navite",
                                      ResVersionConfigName = "ResVersionConfig.xml";

    void Init() override;   // makes the folders of updates

    // Folders, or a file below one.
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
    // Names for the package file system: in the application package alone, and in its whole tree.
    static std::string GetIFSWorkPath(std::string_view file = {}) { return Below("APKAssets", file); }
    static std::string GetAudioPath() { return GetIFSWorkPath("Audio"); }
    static std::string GetAudioPath(std::string_view file) { return CombinePath("Audio", file); }
    std::string GetCheckABFilePath(std::string_view path, bool isUpdatePath) const {
        return isUpdatePath ? GetIFSUpdatePath(path) : GetIFSWorkPath(path);
    }
    // The names that assets have: a built-in resource, and one of the editor's folder.
    static std::string_view AssemblyResourcePath(std::string_view path) { return NoExtension(path); }
    static std::string AssemblyEditorResourcePath(std::string_view path) {
        return "Assets/EditorResources/" + std::string(path);
    }
    // The bundle of an asset.
    static std::string AssemblyAssetBundlePath(std::string_view path);
    std::string GetLoadABFilePath(std::string_view path, bool isUpdatePath) const;

    static std::string Get7zAssetsName(AssetsType type);
    static std::string GetVersionTxtName(AssetsType type);       // the mark that it has been unpacked
    static std::string GetTempVersionTxtName(AssetsType type);   // that mark within the archive
    static std::string GetLoadJsonConfigPath(std::string_view path, std::string_view extension);
    // Files as addresses for web requests.
    static std::string AssemblyWWWLocalPath(std::string_view path) { return "file:///" + std::string(path); }
    std::string AssemblyWWWUpdatePath(std::string_view path) const {
        return AssemblyWWWLocalPath(GetIFSUpdatePath(path));
    }
    static std::string ToUploadAssetPath(std::string_view uid, std::string_view filePath);
    static std::string ToFileTimeUtc();   // in 100 nanoseconds since 1601
    static std::string GetGuid();

    // These work on texts; the disk isn't asked.
    static std::string CombinePath(std::string_view path1, std::string_view path2);
    static std::string
    CombinePaths(std::initializer_list<std::string_view> parts);   // one alone gets a slash
    static std::string_view NoExtension(std::string_view path);
    static std::string_view GetExtension(std::string_view path);   // with its dot
    static std::string_view GetFullName(std::string_view path);    // what follows the last slash
    static std::string_view GetNameNoExtension(std::string_view path);
    static std::string_view GetFullDirectory(std::string_view path);
    static std::string_view NoPrefix(std::string_view path);            // without "Assets/Resources/"
    static std::string RelativeToAbsolutePath(std::string_view path);   // without . and ..

    bool CreateDirectory(const std::string& directory);   // false also when it is there
    bool IsDirectoryExist(const std::string& directory) const;
    // Deletes a folder. In the background it is gone at once, and its contents later.
    bool DeleteDirectory(const std::string& directory, bool inBackground);
    bool ClearDirectory(const std::string& directory);
    // `source` ends up in `target` under its own name, over what is there.
    bool MoveDirectory(const std::string& source, const std::string& target);
    bool IsFileExist(const std::string& file) const;
    bool CopyFile(const std::string& source, const std::string& target);
    bool MoveFile(const std::string& source, const std::string& target);
    bool DeleteFile(const std::string& file);
    std::string ReadFile(const std::string& file);   // empty: there is none, or nothing in it
    bool WriteFile(const std::string& file,
                   std::string_view data);   // with its directory; whole or not at all

    std::int64_t GetFileSize(const std::string& file);   // of one that must be there
    int GetFileLength(const std::string& file) const;    // 0: there is none
    double GetFileSizeMB(const std::string& file);
    int GetDirectoryFreeSize(const std::string& directory) const;   // of its volume, in MB
    int GetDownloadDirectoryFreeSize() const { return GetDirectoryFreeSize(GetDownloadPath()); }
    // A file's sum as update lists have it; that of a file that can't be read is never equal to one.
    std::string GetFileMd5(const std::string& file) const;
    std::string GetStringMd5(std::string_view content) const;

    // Wipes what was downloaded and updated.
    void Clear(bool inBackground);
    // Battle records; nothing where recording is switched off.
    void OnGameRecordCreateDirectory(bool supportRecord);
    void OnGameRecordClearDirectory(bool supportRecord);

private:
    static std::string Below(std::string folder, std::string_view file) {
        return file.empty() ? std::move(folder) : CombinePath(folder, file);
    }
    void InitDirectories();
    ClientFolders folders_;
};
