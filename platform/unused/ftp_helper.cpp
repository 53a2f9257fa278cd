#include "platform/unused/ftp_helper.h"
#include "base/ascii.h"
#include "base/files.h"
#include "base/game_logging.h"
#include "base/text.h"
#include "engine/web/web.h"
#include "native/packages/file_manager.h"
#include <curl/curl.h>
#include <memory>

namespace {
using Text = std::string;

// One request by a user. `received` has the response; Do() throws on errors.
class FtpRequest {
public:
    FtpRequest(const Text& user, const Text& password, const Text& address) : curl_(curl_easy_init()) {
        if (!curl_) throw std::runtime_error("can't initialize the transfer");
        const std::size_t path = address.find('/', address.find("://") + 3);
        const Text url =
            address.substr(0, path) + (path == address.npos ? "" : UrlEscaped(address.substr(path)));
        Set(CURLOPT_URL, url.c_str());
        Set(CURLOPT_PROTOCOLS_STR, "ftp");
        Set(CURLOPT_USERNAME, user.c_str());
        Set(CURLOPT_PASSWORD, password.c_str());
        Set(CURLOPT_USE_SSL, long(CURLUSESSL_TRY));
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_CONNECTTIMEOUT, 30L);
        Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        Set(CURLOPT_LOW_SPEED_TIME, 30L);
        Set(
            CURLOPT_WRITEFUNCTION, +[](char* data, std::size_t, std::size_t size, void* to) {
                static_cast<Text*>(to)->append(data, size);
                return size;
            });
        Set(CURLOPT_WRITEDATA, &received);
    }

    // Runs a command after the login; the file in the URL isn't read then.
    void Command(const Text& command) {
        if (command.find_first_of("\r\n") != command.npos) throw std::invalid_argument("invalid file name");
        commands_.reset(curl_slist_append(commands_.release(), command.c_str()));
        Set(CURLOPT_QUOTE, commands_.get());
        Set(CURLOPT_NOBODY, 1L);
    }

    void Send(Text& content) {
        Set(CURLOPT_UPLOAD, 1L);
        Set(CURLOPT_INFILESIZE_LARGE, curl_off_t(content.size()));
        Set(CURLOPT_READDATA, &content);
        Set(
            CURLOPT_READFUNCTION, +[](char* to, std::size_t, std::size_t most, void* from) {
                Text& left = *static_cast<Text*>(from);
                const std::size_t size = left.copy(to, most);
                left.erase(0, size);
                return size;
            });
    }

    template <class T> void Set(CURLoption option, T value) { curl_easy_setopt(curl_.get(), option, value); }

    void Do() {
        const CURLcode code = curl_easy_perform(curl_.get());
        if (code != CURLE_OK) throw std::runtime_error(curl_easy_strerror(code));
    }

    Text received;

private:
    struct Free {
        void operator()(CURL* curl) const { curl_easy_cleanup(curl); }
        void operator()(curl_slist* list) const { curl_slist_free_all(list); }
    };

    std::unique_ptr<curl_slist, Free> commands_;
    std::unique_ptr<CURL, Free> curl_;
};

// A folder's path on the server, without the slash at its end.
Text PathOf(const Text& address) {
    const std::size_t path = address.find('/', address.find("://") + 3);
    Text folder = path == address.npos ? "" : address.substr(path + 1);
    if (folder.ends_with('/')) folder.pop_back();
    return folder;
}

Text HostOf(const Text& address) {
    return address.substr(0, address.find('/', address.find("://") + 3)) + "/";
}

std::optional<Text> List(const Text& user, const Text& password, Text folder, bool onlyNames) {
    try {
        if (!folder.ends_with('/')) folder += '/';
        FtpRequest request(user, password, folder);
        request.Set(CURLOPT_DIRLISTONLY, long(onlyNames));
        request.Do();
        return Replaced(request.received, "\r\n", "\n");
    } catch (const std::exception&) {
        return {};
    }
}
}   // namespace

void FtpHelper::Upload(const Text& userId, const Text& password, const Text& filePath, const Text& ftpPath) {
    const Text address = ToLower(ftpPath + Text(FileManager::GetFullName(filePath)));
    GameLogging::Info("Uploading {0}", address);
    try {
        auto content = ReadFile(filePath);
        if (!content) throw std::runtime_error("file not found: " + filePath);
        FtpRequest request(userId, password, address);
        request.Send(*content);
        request.Do();
    } catch (const std::exception& error) {
        GameLogging::Error("Can't upload {0}: {1}", address, error.what());
    }
}

void FtpHelper::Download(const Text& userId, const Text& password, const Text& ftpPath, const Text& filePath,
                         const Text& fileName) {
    try {
        FtpRequest request(userId, password, ftpPath + fileName);
        request.Do();
        FileManager::Instance().WriteFile(FileManager::CombinePath(filePath, fileName), request.received);
    } catch (const std::exception& error) {
        GameLogging::Error("Can't download {0} from {1}: {2}", fileName, HostOf(ftpPath), error.what());
    }
}

void FtpHelper::Delete(const Text& userId, const Text& password, const Text& ftpPath, const Text& fileName) {
    try {
        FtpRequest request(userId, password, HostOf(ftpPath));
        request.Command("DELE " + PathOf(ftpPath + fileName));
        request.Do();
    } catch (const std::exception& error) {
        GameLogging::Warn("Can't delete {0} from {1}: {2}", fileName, HostOf(ftpPath), error.what());
    }
}

bool FtpHelper::CreateDirectory(const Text& ftpPath, const Text& userName, const Text& password) {
    try {
        FtpRequest request(userName, password, HostOf(ftpPath));
        request.Command("MKD " + PathOf(ftpPath));
        request.Do();
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

std::optional<std::vector<Text>> FtpHelper::GetFilePath(const Text& userId, const Text& password,
                                                        const Text& ftpPath) {
    const auto names = List(userId, password, ftpPath, true);
    if (!names || names->empty()) return {};
    return Split(names->substr(0, names->size() - 1), "\n");
}

std::optional<std::vector<Text>> FtpHelper::GetFileList(const Text& ftpPath, const Text& userName,
                                                        const Text& password) {
    const auto lines = List(userName, password, ftpPath, false);
    if (!lines) return {};
    return Split(*lines, "\n");
}
