/*
 * Unpacks a 7z archive, which may be a file on disk or lie inside a package, into a folder.
 * IFS_Extract locates and opens the archive, Extract walks through its entries, and Unpacked holds
 * one file under a temporary name until it is renamed to its target. Errors and cancellation
 * travel as exceptions up to IFS_Extract, which logs them and returns false. Files renamed before
 * a failure stay in the folder.
 */
#include "base/descriptor.h"
#include "base/log.h"
#include "native/packages/ifs.h"
#include "native/packages/package_file.h"
#include <archive.h>
#include <archive_entry.h>
#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <stdexcept>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {
[[noreturn]] void Fail(const std::string& what) { throw std::runtime_error(what); }

// The file that is being unpacked, under a temporary name until it is complete.
class Unpacked {
public:
    explicit Unpacked(std::string path)
        : path_(std::move(path)), file_(open(path_.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644)) {
        if (!file_) Fail(path_ + ": " + std::strerror(errno));
    }

    ~Unpacked() {
        if (file_) unlink(path_.c_str());
    }

    void Write(std::string_view data, off_t offset) {
        // pwrite may store fewer bytes than asked. If 4 of 10 bytes at offset 100 are written, the
        // next round writes the other 6 at 104.
        while (!data.empty()) {
            const ssize_t written = pwrite(file_.Get(), data.data(), data.size(), offset);
            if (written < 0) Fail(path_ + ": " + std::strerror(errno));
            data.remove_prefix(written);
            offset += written;
        }
    }

    void Finish(const std::string& target) {
        // Closing comes first because it can still report a write error; renaming then replaces an
        // existing target in one step.
        if (!file_.Close() || rename(path_.c_str(), target.c_str()) != 0)
            Fail(target + ": " + std::strerror(errno));
    }

private:
    const std::string path_;
    Descriptor file_;
};

void Extract(archive* in, const std::string& outPath, std::int64_t length,
             const std::function<bool(float)>& progress) {
    const auto check = [&](int result) {
        // Warnings are tolerated, since ARCHIVE_WARN itself is not below the limit, and
        // ARCHIVE_EOF is passed on because it ends both loops.
        if (result < ARCHIVE_WARN) Fail(archive_error_string(in));
        return result;
    };
    const auto reportProgress = [&] {
        // Filter -1 is the one next to the source, so this counts compressed bytes, the same unit
        // as `length`.
        const float done = std::min(1.f, float(archive_filter_bytes(in, -1)) / float(length));
        if (progress && !progress(done)) Fail("canceled");
    };
    reportProgress();
    for (archive_entry* entry; check(archive_read_next_header(in, &entry)) != ARCHIVE_EOF;) {
        const char* const name = archive_entry_pathname_utf8(entry);
        if (!name || !StaysInside(name)) Fail("path outside the folder: " + std::string(name ? name : ""));
        const std::string target = outPath + '/' + name;
        const auto kind = archive_entry_filetype(entry);
        if (kind == AE_IFDIR) {
            fs::create_directories(target);
            continue;
        }
        // A hard link has the type of a regular file, so it needs its own test. A link on disk
        // could lead later entries out of the folder, even with names that passed the check.
        if (kind != AE_IFREG || archive_entry_hardlink(entry))
            Fail("the archive contains a link: " + std::string(name));
        fs::create_directories(fs::path(target).parent_path());
        Unpacked file(outPath + "/.unpacking");
        const void* data;
        std::size_t size;
        la_int64_t offset;
        while (check(archive_read_data_block(in, &data, &size, &offset)) != ARCHIVE_EOF) {
            file.Write({static_cast<const char*>(data), size}, offset);
            reportProgress();   // only here is the position meaningful: the list of contents is at the end
        }
        file.Finish(target);
    }
}
}   // namespace

bool IFS_Extract(std::string_view name, const std::string& outPath,
                 const std::function<bool(float)>& progress) try {
    std::string path;
    if (IFS_Find(name, path) != ZFE_OK) Fail("file not found");
    const std::unique_ptr<archive, decltype(&archive_read_free)> in(archive_read_new(), &archive_read_free);
    archive_read_support_format_7zip(in.get());
    std::string content;   // for an archive that is in a package itself
    std::uint64_t length = 0;
    int result;
    if (path.starts_with('/')) {
        length = fs::file_size(path);
        result = archive_read_open_filename(in.get(), path.c_str(), 1 << 18);
    } else {
        content = IFS_LoadFileContent(path).value_or("");
        length = content.size();
        // libarchive reads this buffer in place, so it must stay unchanged until Extract is done.
        result = archive_read_open_memory(in.get(), content.data(), content.size());
    }
    if (result != ARCHIVE_OK) Fail(archive_error_string(in.get()));
    fs::create_directories(outPath);
    Extract(in.get(), outPath, length, progress);

    // Once unpacking has been reported as done, it must survive a power failure.
    const Descriptor folder(open(outPath.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    // syncfs takes any descriptor on the file system and flushes all of it, so the unpacked files
    // need no fsync of their own.
    if (!folder || syncfs(folder.Get()) != 0) Fail(outPath + ": " + std::strerror(errno));
    return true;
} catch (const std::exception& error) {
    EngineError("Can't unpack {0}: {1}", name, error.what());
    return false;
}
