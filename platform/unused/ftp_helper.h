#pragma once
#include "base/singleton.h"
#include <optional>
#include <string>
#include <vector>

// Not used yet: files go to the storage by HTTP (platform/uploads/upload_mgr.h).
// A simple FTP client, for files with statistics. Each call returns after the server has answered. URLs of
// folders end with a slash; the connection is encrypted if the server supports that.
class FtpHelper : public TSingleton<FtpHelper> {
public:
    using Text = std::string;
    void Upload(const Text& userId, const Text& password, const Text& filePath, const Text& ftpPath);
    void Download(const Text& userId, const Text& password, const Text& ftpPath, const Text& filePath,
                  const Text& fileName);
    void Delete(const Text& userId, const Text& password, const Text& ftpPath, const Text& fileName);
    bool CreateDirectory(const Text& ftpPath, const Text& userName, const Text& password);
    // File names; or complete lines, with an empty one at the end. Nothing if the server refused.
    std::optional<std::vector<Text>> GetFilePath(const Text& userId, const Text& password,
                                                 const Text& ftpPath);
    std::optional<std::vector<Text>> GetFileList(const Text& ftpPath, const Text& userName,
                                                 const Text& password);

    bool DirectoryIsExist(const Text& ftpPath, const Text& userName, const Text& password) {
        return GetFileList(ftpPath, userName, password).has_value();
    }
};
