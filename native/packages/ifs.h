#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The package file system: presents everything that the client reads as one tree of files, from the
// application package, package files (*.pkg) in it, and the update directory, whose files replace the others.
// Any thread may call these functions; none throws.
//
// A name is a path in that tree ("XML/ServerConfig.xml"), or an absolute path on disk. Names below the work
// root ("APKAssets/…") refer only to the application package.

// Results of looking for a file. Those without a comment can't occur with read-only packages.
enum zFileError {
    ZFE_OK,
    ZFE_NO_PACKAGE,   // nothing is open
    ZFE_NO_INDEX,     // not in any manifest
    ZFE_FILE_OPEN,
    ZFE_ZFILE_OPEN,
    ZFE_ARGS,      // the name leads out of the tree
    ZFE_NO_PATH,   // no such file
    ZFE_NO_PACKAGE_INDEX,
    ZFE_NO_CONFIG,
    ZFE_RE_INIT,
    ZFE_PREPARE_FILE,
    ZFE_MG_READ_ERROR,
    ZFE_BUILD_PACKAGE_DISK_FILE,
    ZFE_VERSION_ERROR,
    ZFE_PACKAGE_READ_ONLY,
    ZFE_LOCK_FILE_IN_USE,
    ZFE_FILE_LOCKED,
    ZFE_NO_IMPL = 99998,
    ZFE_UNKNOWN = 99999,
};

// `package` is the folder of the application package, `workPath` the name that stands for it in paths. If
// something is damaged, this logs it and returns false; the rest can still be used.
bool IFS_Init(const std::string& package, const std::string& workPath, const std::string& updatePath);
void IFS_Uninit();

zFileError IFS_Exist(std::string_view name);
// `resPath` is the file's path on disk or, if it is in a package file, its name below the work root.
zFileError IFS_Find(std::string_view name, std::string& resPath);
// Reads a file of the packages; nothing if it doesn't exist or is damaged.
std::optional<std::string> IFS_LoadFileContent(std::string_view name);

// Assets are identified by the key of their path: its JavaHashCodeIgnoreCase without the extension. A bundle
// is the file of one asset; `resPath` is as above. The key as a decimal number is also a valid name.
zFileError IFS_ExistHash(std::string_view path, std::int32_t& hash, std::string& resPath);
zFileError IFS_ExistHashInt(std::int32_t hash, std::string& resPath);
// Loads the list of bundles and their dependencies; see manifest.h. Without that file, it lists the files
// that exist: a developer's folder needs no manifest.
bool IFS_LoadManifest(std::string_view name);
std::vector<std::int32_t> IFS_GetDependencies(std::int32_t hash);
// Built-in resources, by path without "Assets/Resources/".
bool IFS_LoadResManifest(std::string_view name);
bool IFS_ExistRes(std::int32_t hash);

// The following functions take absolute paths, and return true on success.
bool IFS_ExistDirectory(const std::string& directory);
bool IFS_CreateDirectory(const std::string& directory);   // including its parents
bool IFS_DeleteDirectory(const std::string& directory);   // including its contents
bool IFS_ClearDirectory(const std::string& directory);    // deletes everything in it
bool IFS_RenameDirectory(const std::string& from, const std::string& to);
bool IFS_ExistFile(const std::string& file);
// Copying and moving replace `to`, which is always either the complete old file or the complete new one.
bool IFS_CopyFile(const std::string& from, const std::string& to);
bool IFS_MoveFile(const std::string& from, const std::string& to);
bool IFS_DeleteFile(const std::string& file);

// 32 hexadecimal digits, as in update lists; 32 NUL characters if the file can't be read.
std::string IFS_MD5_File(const std::string& file);
std::string IFS_MD5_String(std::string_view data);
std::string IFS_SHA256_String(std::string_view data);   // 64 digits; for data that somebody might forge

// Unpacks a 7z archive into a directory. Each file there is always either the old one or the new one.
// `progress` receives the finished fraction, and stops the extraction by returning false. Returns false and
// logs it if it was stopped, or if the archive is damaged, contains anything but files and directories below
// its root, or can't be written.
bool IFS_Extract(std::string_view name, const std::string& outPath,
                 const std::function<bool(float)>& progress = {});

// Zstandard frames that contain their size. Empty on failure, or if the content would be larger than
// `largest`.
std::string IFS_CompressBuffer(std::string_view source);
std::optional<std::string> IFS_DecompressBuffer(std::string_view source, std::size_t largest = 256 << 20);
// Appends the content of a frame that may be cut off or damaged, up to that point. False if it is.
bool IFS_DecompressBegin(std::string_view source, std::string& content, std::size_t largest = 256 << 20);

// Writes `newFile` from `oldFile` and a patch made by "zstd --patch-from=OLD NEW -o PATCH", completely or not
// at all.
bool SmartUpdate_Patch(const std::string& oldFile, const std::string& patch, const std::string& newFile);
