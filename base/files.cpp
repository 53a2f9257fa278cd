#include "base/files.h"
#include "base/log.h"
#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <unistd.h>

namespace {
std::string folder = "assets";

// A descriptor that closes itself.
struct File {
    int fd;

    ~File() {
        if (fd >= 0) close(fd);
    }
};

bool WriteAll(int fd, std::string_view content) {
    while (!content.empty()) {
        const ssize_t written = write(fd, content.data(), content.size());
        if (written < 0 && errno != EINTR) return false;
        if (written > 0) content.remove_prefix(written);
    }
    return fsync(fd) == 0;
}
}   // namespace

const std::string& AssetFolder() { return folder; }
void SetAssetFolder(std::string f) { folder = std::move(f); }

std::optional<std::string> ReadFile(const std::string& path) {
    const File file{open(path.c_str(), O_RDONLY | O_CLOEXEC)};
    if (file.fd < 0) return std::nullopt;
    std::string content;
    char part[1 << 16];
    for (;;) {
        const ssize_t size = read(file.fd, part, sizeof part);
        if (size == 0) return content;
        if (size > 0)
            content.append(part, size);
        else if (errno != EINTR)
            return std::nullopt;
    }
}

bool WriteFile(const std::string& path, std::string_view content) {
    const std::string temporaryPath = path + ".new";
    bool written = false;
    {
        const File file{open(temporaryPath.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644)};
        written = file.fd >= 0 && WriteAll(file.fd, content);
    }
    written = written && rename(temporaryPath.c_str(), path.c_str()) == 0;
    if (written) {
        const std::string parent = std::filesystem::path(path).parent_path().string();
        const File directory{open(parent.empty() ? "." : parent.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)};
        written = directory.fd >= 0 && fsync(directory.fd) == 0;
    }
    if (!written) EngineError("Can't write {0}: {1}", path, std::strerror(errno));
    return written;
}
