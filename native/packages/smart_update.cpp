/*
 * Builds a new file from an old one and a zstd patch that refers back to the old bytes. Both
 * inputs are mapped and decompressed piece by piece into a neighbouring file, which is moved to
 * the target only after everything has been written. A failure comes back as a text, is logged,
 * and the neighbour is deleted.
 */
#include "base/descriptor.h"
#include "base/log.h"
#include "native/packages/ifs.h"
#include <cerrno>
#include <fcntl.h>
#include <fstream>
#include <sys/mman.h>
#include <sys/stat.h>
#include <zstd.h>

namespace {
// Maps a file's bytes, without reading all of it into memory.
class Mapped {
public:
    explicit Mapped(const std::string& path) {
        const Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC));
        struct stat about{};
        // A missing or empty file leaves the view empty, as mmap refuses a length of 0. An empty
        // patch then ends as truncated.
        if (!file || fstat(file.Get(), &about) != 0 || about.st_size <= 0) return;
        void* const memory = mmap(nullptr, about.st_size, PROT_READ, MAP_PRIVATE, file.Get(), 0);
        if (memory != MAP_FAILED) bytes_ = {static_cast<const char*>(memory), std::size_t(about.st_size)};
    }

    ~Mapped() {
        if (!bytes_.empty()) munmap(const_cast<char*>(bytes_.data()), bytes_.size());
    }

    Mapped(const Mapped&) = delete;
    std::string_view Bytes() const { return bytes_; }

private:
    std::string_view bytes_;
};

// Returns the error, or an empty text.
std::string Patch(std::string_view old, std::string_view patch, std::ostream& out) {
    const std::unique_ptr<ZSTD_DCtx, decltype(&ZSTD_freeDCtx)> context(ZSTD_createDCtx(), &ZSTD_freeDCtx);
    // By default the decoder refuses windows above 128 MiB, which patches for large files can
    // exceed.
    ZSTD_DCtx_setParameter(context.get(), ZSTD_d_windowLogMax,
                           ZSTD_dParam_getBounds(ZSTD_d_windowLogMax).upperBound);
    // This only refers to the old bytes, so they must stay mapped until the loop ends.
    ZSTD_DCtx_refPrefix(context.get(), old.data(), old.size());
    std::string part(ZSTD_DStreamOutSize(), '\0');
    ZSTD_inBuffer in{patch.data(), patch.size(), 0};
    std::size_t left = 1;
    while (left != 0) {
        ZSTD_outBuffer to{part.data(), part.size(), 0};
        const std::size_t before = in.pos;
        left = ZSTD_decompressStream(context.get(), &to, &in);
        if (ZSTD_isError(left)) return ZSTD_getErrorName(left);
        if (!out.write(part.data(), std::streamsize(to.pos))) return "can't write the file";
        // Used-up input alone is no error, as the decoder may still hold output. Only a round
        // without progress is.
        if (to.pos == 0 && in.pos == before) return "the patch is truncated";
    }
    return "";
}
}   // namespace

bool SmartUpdate_Patch(const std::string& oldFile, const std::string& patch, const std::string& newFile) {
    const std::string beside = newFile + ".new";
    std::ofstream out(beside, std::ios::binary);
    // Both mappings last until this statement ends, so they are gone before the file is moved.
    std::string error = Patch(Mapped(oldFile).Bytes(), Mapped(patch).Bytes(), out);
    out.close();
    if (error.empty() && (!out || !IFS_MoveFile(beside, newFile))) error = "can't write the file";
    if (error.empty()) return true;
    EngineError("Can't create {0} from {1} and {2}: {3}", newFile, oldFile, patch, error);
    IFS_DeleteFile(beside);
    return false;
}
