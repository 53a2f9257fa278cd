#include "base/files.h"
#include "base/descriptor.h"
#include "base/log.h"
#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <unistd.h>

namespace {
std::string folder = "assets";

bool WriteAll(const Descriptor& file, std::string_view content) {
    while (!content.empty()) {
        const ssize_t written = write(file.Get(), content.data(), content.size());
        if (written < 0 && errno != EINTR) return false;
        if (written > 0) content.remove_prefix(written);
    }
    return fsync(file.Get()) == 0;
}
}   // namespace

const std::string& AssetFolder() { return folder; }
void SetAssetFolder(std::string f) { folder = std::move(f); }

std::optional<std::string> ReadFile(const std::string& path) {
    const Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC));
    if (!file) return std::nullopt;
    std::string content;
    char part[1 << 16];
    for (;;) {
        const ssize_t size = read(file.Get(), part, sizeof part);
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
        const Descriptor file(open(temporaryPath.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644));
        written = file && WriteAll(file, content);
    }
    written = written && rename(temporaryPath.c_str(), path.c_str()) == 0;
    if (written) {
        const std::string parent = std::filesystem::path(path).parent_path().string();
        const Descriptor directory(
            open(parent.empty() ? "." : parent.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
        written = directory && fsync(directory.Get()) == 0;
    }
    if (!written) EngineError("Can't write {0}: {1}", path, std::strerror(errno));
    return written;
}
