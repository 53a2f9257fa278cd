#pragma once
#include "base/singleton.h"
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Where the platform lets the client keep its files.
struct ClientFolders {
    std::string package;           // the application package
    std::string persistentData;    // survives; nobody else clears it
    std::string temporaryCache;    // the system may clear it
    std::string nativeLibraries;   // those that updates bring

    // Those of this user's desktop.
    static ClientFolders Default();
};

// The archives of the application package.
enum class AssetsType { Sources, Version, Channel };

// Where the client keeps its files, and what it does with whole ones. Any thread may call it. Operations
// don't throw: they return false or nothing, and log it.
class FileManager : public TSingleton<FileManager> {
public:
    static void SetFolders(ClientFolders folders);   // before the first use
    static constexpr std::string_view PlatformFolder = "Android";
    static constexpr std::string_view ResVersionConfigName = "ResVersionConfig.xml";

    void Init() override;

    // A folder, or a file below it. The work path names the application package for the package file system.
    std::string GetCachePath(std::string_view file = {}) const;
    std::string GetRecPath(std::string_view file = {}) const;
    std::string GetRecLogPath(std::string_view file = {}) const;
    std::string GetStreamingPath() const { return folders_.package; }
    std::string GetIFSWorkPath(std::string_view file = {}) const;
    std::string GetIFSUpdatePath(std::string_view file = {}) const;
    std::string GetDownloadPath(std::string_view file = {}) const;
    std::string GetSOPath(std::string_view file = {}) const;
    std::string GetAudioPath() const;                        // "APKAssets/Audio"
    std::string GetAudioPath(std::string_view file) const;   // "Audio/" and the file: in the package's tree

    static std::string GetLoadJsonConfigPath(std::string_view path, std::string_view extension);
    static std::string AssemblyWWWLocalPath(std::string_view path);
    static std::string Get7zAssetsName(AssetsType type);
    static std::string GetVersionTxtName(AssetsType type);       // marks that it is unpacked
    static std::string GetTempVersionTxtName(AssetsType type);   // the same, within the archive
    // A name in the cloud storage for a user's file.
    static std::string ToUploadAssetPath(std::string_view uid, std::string_view filePath);
    static std::string ToFileTimeUtc();
    static std::string GetGuid();

    // Of texts; nothing asks the disk.
    static std::string CombinePath(std::string_view path1, std::string_view path2);
    static std::string_view NoExtension(std::string_view path);
    static std::string_view GetExtension(std::string_view path);   // with its dot
    static std::string_view GetFullName(std::string_view path);    // after the last slash
    static std::string_view GetNameNoExtension(std::string_view path);
    static std::string RelativeToAbsolutePath(std::string_view path);   // without . and ..

    bool CreateDirectory(const std::string& directory);   // false also when it is there
    bool IsDirectoryExist(const std::string& directory) const;
    // In the background it is gone at once, and its contents a little later.
    bool DeleteDirectory(const std::string& directory, bool inBackground);
    bool ClearDirectory(const std::string& directory);
    // `source` ends up in `target`, under its own name, over what is there.
    bool MoveDirectory(const std::string& source, const std::string& target);
    bool IsFileExist(const std::string& file) const;
    bool CopyFile(const std::string& source, const std::string& target);
    bool MoveFile(const std::string& source, const std::string& target);
    bool DeleteFile(const std::string& file);
    std::string ReadFile(const std::string& file);   // empty: none, or an empty one
    bool WriteFile(const std::string& file,
                   std::string_view data);   // with its directory; whole or not at all

    std::int64_t GetFileSize(const std::string& file) const;
    double GetFileSizeMB(const std::string& file) const;
    int GetDirectoryFreeSize(const std::string& directory) const;   // of its volume, in MB
    int GetDownloadDirectoryFreeSize() const { return GetDirectoryFreeSize(GetDownloadPath()); }
    std::string GetFileMd5(const std::string& file) const;

    // Wipes what was downloaded and updated.
    void Clear(bool inBackground);
    void OnGameRecordCreateDirectory();   // for battle records, where they are switched on
    void OnGameRecordClearDirectory();

private:
    void InitDirectories();
    ClientFolders folders_;
};
