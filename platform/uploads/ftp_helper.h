#pragma once
#include "base/singleton.h"
#include <optional>
#include <string>
#include <vector>

// A small client for FTP servers, for files with statistics. Each call returns when the server has answered.
// Addresses of folders end with a slash; the connection is encrypted where the server can.
class FtpHelper : public TSingleton<FtpHelper> {
public:
    using Text = std::string;
    void Upload(const Text& userId, const Text& pwd, const Text& filePath, const Text& ftpPath);
    void Download(const Text& userId, const Text& pwd, const Text& ftpPath, const Text& filePath,
                  const Text& fileName);
    void Delete(const Text& userId, const Text& pwd, const Text& ftpPath, const Text& fileName);
    bool CreateDirectory(const Text& ftpPath, const Text& userName, const Text& password);
    // Names, and whole lines with one that is empty behind them. None: the server said no.
    std::optional<std::vector<Text>> GetFilePath(const Text& userId, const Text& pwd, const Text& ftpPath);
    std::optional<std::vector<Text>> GetFileList(const Text& ftpPath, const Text& userName,
                                                 const Text& password);
    bool DirectoryIsExist(const Text& ftpPath, const Text& userName, const Text& password) {
        return GetFileList(ftpPath, userName, password).has_value();
    }
};
