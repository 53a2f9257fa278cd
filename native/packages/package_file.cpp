/*
 * Reads and writes packages, files that hold many compressed files and an index. PackageFile reads
 * the header and the index once, then fetches single files by their offset and length; pread uses
 * no shared position, so reads don't disturb each other. PackageWriter works the other way round:
 * it reserves the header, appends files and notes them in `index_`, and Finish writes the index
 * and fills in the header. Add must therefore not be called after Finish.
 */
#include "native/packages/package_file.h"
#include "native/packages/ifs.h"
#include <cerrno>
#include <charconv>
#include <fcntl.h>
#include <stdexcept>
#include <sys/stat.h>
#include <unistd.h>
#include <zstd.h>

namespace {
constexpr std::uint64_t headerLength = 64, maxFileSize = 1 << 30;
constexpr std::string_view version = "package 1 ";

// Takes a number, and the blank after it, from the front of `line`.
bool TakeNumber(std::string_view& line, std::uint64_t& number) {
    // "64 10 a" gives 64 and leaves "10 a". A number that is too large for 64 bits, or without a
    // blank after it, is refused.
    const auto [end, error] = std::from_chars(line.data(), line.data() + line.size(), number);
    if (error != std::errc() || end == line.data() + line.size() || *end != ' ') return false;
    line.remove_prefix(std::size_t(end - line.data()) + 1);
    return true;
}
}   // namespace

bool StaysInside(std::string_view path) {
    // The length is given because the literal contains a zero byte, at which it would otherwise
    // end.
    if (path.empty() || path.find_first_of(std::string_view("\\\0", 2)) != path.npos) return false;
    bool hasNames = false;
    while (!path.empty()) {
        const std::string_view part = path.substr(0, path.find('/'));
        // An absolute path has an empty first part, and "a//b" an empty middle one; "a/" passes.
        if (part.empty() || part == "..") return false;
        // Paths such as "." or "./." name the folder itself.
        hasNames |= part != ".";
        path.remove_prefix(std::min(part.size() + 1, path.size()));
    }
    return hasNames;
}

PackageFile::PackageFile(std::string path)
    : path_(std::move(path)), file_(open(path_.c_str(), O_RDONLY | O_CLOEXEC)) {
    struct stat about{};
    if (!file_ || fstat(file_.Get(), &about) != 0) Fail(std::strerror(errno));
    length_ = std::uint64_t(about.st_size);
    char head[headerLength];
    if (pread(file_.Get(), head, headerLength, 0) != headerLength) Fail("not a package");
    std::string_view line(head, headerLength);
    Place index{};
    if (!line.starts_with(version)) Fail("unsupported package version");
    line.remove_prefix(version.size());
    if (!TakeNumber(line, index.offset) || !TakeNumber(line, index.length)) Fail("the header is damaged");
    const std::string lines = ReadFrame(index);
    for (std::string_view rest = lines; !rest.empty();) {
        std::string_view entry = rest.substr(0, rest.find('\n'));
        rest.remove_prefix(std::min(entry.size() + 1, rest.size()));
        Place place{};
        if (!TakeNumber(entry, place.offset) || !TakeNumber(entry, place.length) ||
            !TakeNumber(entry, place.size))
            Fail("the index is damaged");
        // What is left of the line is the path, which may contain blanks.
        if (!StaysInside(entry)) Fail("path outside the package: " + std::string(entry));
        if (place.size > maxFileSize) Fail("a file is too large: " + std::string(entry));
        files_.emplace(entry, place);
    }
}

void PackageFile::Fail(const std::string& what) const { throw std::runtime_error(path_ + ": " + what); }

std::string PackageFile::Read(std::string_view name) const {
    const auto found = files_.find(name);
    if (found == files_.end()) Fail("there is no file " + std::string(name));
    std::string content = ReadFrame(found->second);
    if (content.size() != found->second.size) Fail("unexpected size of file " + std::string(name));
    return content;
}

std::string PackageFile::ReadFrame(const Place& place) const {
    // Written without a sum, which could overflow: offset 18446744073709551615 plus length 2 would
    // wrap to 1 and seem to fit.
    if (place.length > length_ || place.offset > length_ - place.length)
        Fail("a part lies beyond the end of the file");
    // Checked before the buffer is allocated, so a damaged length can't demand more memory than
    // the largest file needs.
    if (place.length > ZSTD_compressBound(maxFileSize)) Fail("a part is too large");
    std::string frame(place.length, '\0');
    if (pread(file_.Get(), frame.data(), frame.size(), off_t(place.offset)) != ssize_t(frame.size()))
        Fail(std::strerror(errno));
    auto content = IFS_DecompressBuffer(frame, maxFileSize);
    if (!content) Fail("a part is damaged");
    return *std::move(content);
}

PackageWriter::PackageWriter(std::string path)
    : path_(std::move(path)),
      file_(open((path_ + ".new").c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644)),
      end_(0) {
    if (!file_) throw std::runtime_error(path_ + ": " + std::strerror(errno));
    // Moves `end_` to 64, the offset of the first file.
    Write(std::string(headerLength, ' '));
}

PackageWriter::~PackageWriter() {
    if (file_) unlink((path_ + ".new").c_str());
}

void PackageWriter::Write(std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t written = write(file_.Get(), bytes.data(), bytes.size());
        if (written < 0) throw std::runtime_error(path_ + ": " + std::strerror(errno));
        bytes.remove_prefix(written);
        end_ += std::uint64_t(written);
    }
}

void PackageWriter::Add(std::string_view name, std::string_view content) {
    // A line break in the name would split its index line.
    if (!StaysInside(name) || name.find('\n') != name.npos || content.size() > maxFileSize)
        throw std::runtime_error(path_ + ": can't store " + std::string(name));
    const std::uint64_t offset = end_;
    Write(IFS_CompressBuffer(content));
    for (const std::uint64_t number : {offset, end_ - offset, std::uint64_t(content.size())})
        index_ += std::to_string(number) + ' ';
    index_.append(name) += '\n';
}

void PackageWriter::Finish() {
    const std::uint64_t offset = end_;
    Write(IFS_CompressBuffer(index_));
    // The blank before the line break is needed by TakeNumber. The longest head has 53 bytes and
    // so fits into the 64.
    const std::string head =
        std::string(version) + std::to_string(offset) + ' ' + std::to_string(end_ - offset) + " \n";
    // The data must be on disk before the new name is, or a power failure could leave an
    // incomplete package under it.
    if (pwrite(file_.Get(), head.data(), head.size(), 0) != ssize_t(head.size()) || fsync(file_.Get()) != 0 ||
        !file_.Close() || rename((path_ + ".new").c_str(), path_.c_str()) != 0)
        throw std::runtime_error(path_ + ": " + std::strerror(errno));
}
