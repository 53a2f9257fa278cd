#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The package file system: what the client reads as one tree of files, whether it lies in the application
// package, in package files (*.pkg) in there, or in the update directory, whose files take the place of the
// others. Any thread may call these functions; none throws.
//
// A name is a path in that tree ("XML/ServerConfig.xml"), or an absolute path on disk. A name below the work
// root ("APKAssets/…") means the application package alone.

// What came of a question for a file. Those without a comment don't happen to packages that are only read.
enum zFileError {
    ZFE_OK,
    ZFE_NO_PACKAGE,   // nothing is open
    ZFE_NO_INDEX,     // no manifest names it
    ZFE_FILE_OPEN,
    ZFE_ZFILE_OPEN,
    ZFE_ARGS,      // a name that leaves the tree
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

// `package` is the folder of the application package, `workPath` the name by which paths mean it. False, with
// a line in the log, when some of it is damaged; the rest can be used.
bool IFS_Init(const std::string& package, const std::string& workPath, const std::string& updatePath);
void IFS_Uninit();

zFileError IFS_Exist(std::string_view name);
// `resPath` is the file's path on disk, or its name below the work root when it lies in a package file.
zFileError IFS_Find(std::string_view name, std::string& resPath);
// A file of the packages; none when there is no such one, or no whole one.
std::optional<std::string> IFS_LoadFileContent(std::string_view name);

// Assets are known by the key of their path: JavaHashCodeIgnoreCase of it without its extension. A bundle is
// the file of one asset; `resPath` is as above. Its key in decimal is a name for it, too.
zFileError IFS_ExistHash(std::string_view path, std::int32_t& hash, std::string& resPath);
zFileError IFS_ExistHashInt(std::int32_t hash, std::string& resPath);
// Bundles and what they depend on; see manifest.h. Without that file the application package is looked
// through instead: a developer's folder needs no manifest.
bool IFS_LoadManifest(std::string_view name);
std::vector<std::int32_t> IFS_GetDependencies(std::int32_t hash);
// Built-in resources, by path without "Assets/Resources/".
bool IFS_LoadResManifest(std::string_view name);
bool IFS_ExistRes(std::int32_t hash);

// What follows takes absolute paths. True: it is done.
bool IFS_ExistDirectory(const std::string& directory);
bool IFS_CreateDirectory(const std::string& directory);   // with its parents
bool IFS_DeleteDirectory(const std::string& directory);   // with everything in it
bool IFS_ClearDirectory(const std::string& directory);    // deletes everything in it
bool IFS_RenameDirectory(const std::string& from, const std::string& to);
bool IFS_ExistFile(const std::string& file);
// Copying and moving replace `to`, which is the old file or the new one at any moment.
bool IFS_CopyFile(const std::string& from, const std::string& to);
bool IFS_MoveFile(const std::string& from, const std::string& to);
bool IFS_DeleteFile(const std::string& file);

// 32 hexadecimal digits, as update lists have them; 32 NUL characters when the file can't be read.
std::string IFS_MD5_File(const std::string& file);
std::string IFS_MD5_String(std::string_view data);
std::string IFS_SHA256_String(std::string_view data);   // 64 digits; where a stranger may try to forge it

// Unpacks a 7z archive into a directory. Each file in there is the old one or the new one at any moment.
// `progress` hears the fraction that is done, and stops it by false. False, with a line in the log, when it
// was stopped, is damaged, holds anything but files and directories below its root, or can't be written.
bool IFS_Extract(std::string_view name, const std::string& outPath,
                 const std::function<bool(float)>& progress = {});

// Zstandard frames that know their size. Empty when it fails; so does what would unpack to more than
// `largest`.
std::string IFS_CompressBuffer(std::string_view source);
std::optional<std::string> IFS_DecompressBuffer(std::string_view source, std::size_t largest = 256 << 20);
// Appends what a frame holds that may be cut off or damaged, up to there. False: it is.
bool IFS_DecompressBegin(std::string_view source, std::string& content, std::size_t largest = 256 << 20);

// Writes `newFile` from `oldFile` and `patch`, as "zstd --patch-from=OLD NEW -o PATCH" makes it; whole or not
// at all.
bool SmartUpdate_Patch(const std::string& oldFile, const std::string& patch, const std::string& newFile);
