// The package file system's operations on files and directories, digests and compressed buffers.
#include "native/packages/ifs.h"
#include <filesystem>
#include <fstream>
#include <openssl/evp.h>
#include <zstd.h>

namespace fs = std::filesystem;

namespace {
// Two lowercase digits for each byte, the high half first: 0xAF gives "af", and 0x05 keeps its
// zero as "05".
std::string Hexadecimal(const unsigned char* bytes, unsigned count) {
    std::string text;
    for (unsigned i = 0; i < count; ++i) {
        text += "0123456789abcdef"[bytes[i] >> 4];
        text += "0123456789abcdef"[bytes[i] & 15];
    }
    return text;
}

// Computes a digest of data that arrives in parts: call Add as often as needed, then End once,
// since the context takes no more data after that.
class Digest {
public:
    explicit Digest(const EVP_MD* kind) { EVP_DigestInit_ex(context_.get(), kind, nullptr); }
    void Add(std::string_view data) { EVP_DigestUpdate(context_.get(), data.data(), data.size()); }

    std::string End() {
        unsigned char digest[EVP_MAX_MD_SIZE];
        unsigned length = 0;
        EVP_DigestFinal_ex(context_.get(), digest, &length);
        return Hexadecimal(digest, length);
    }

private:
    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context_{EVP_MD_CTX_new(), &EVP_MD_CTX_free};
};

std::string DigestOf(std::string_view data, const EVP_MD* kind) {
    Digest digest(kind);
    digest.Add(data);
    return digest.End();
}
}   // namespace

bool IFS_ExistDirectory(const std::string& directory) {
    std::error_code error;
    return fs::is_directory(directory, error);
}

bool IFS_CreateDirectory(const std::string& directory) {
    std::error_code error;
    // An existing directory isn't an error, so this also succeeds if there was nothing to create.
    fs::create_directories(directory, error);
    return !error;
}

bool IFS_DeleteDirectory(const std::string& directory) {
    std::error_code error;
    // The count is 0 if nothing existed, which counts as failure. On an error it is the largest
    // possible number, so the error has to be checked too.
    return fs::remove_all(directory, error) > 0 && !error;
}

bool IFS_ClearDirectory(const std::string& directory) {
    std::error_code error;
    // Collected first, because deleting entries during the iteration could affect what it still
    // finds.
    std::vector<fs::path> found;
    for (fs::directory_iterator entry(directory, error), end; !error && entry != end; entry.increment(error))
        found.push_back(entry->path());
    bool cleared = !error;
    // Goes on after a failure, to delete as much as possible, but still reports it.
    for (const fs::path& path : found) {
        fs::remove_all(path, error);
        cleared &= !error;
    }
    return cleared;
}

bool IFS_RenameDirectory(const std::string& from, const std::string& to) {
    std::error_code error;
    // Unlike IFS_MoveFile, this has no fallback for a target on another volume.
    fs::rename(from, to, error);
    return !error;
}

bool IFS_ExistFile(const std::string& file) {
    std::error_code error;
    return fs::is_regular_file(file, error);
}

bool IFS_CopyFile(const std::string& from, const std::string& to) {
    // Beside the target, thus normally on the same volume, where renaming replaces the target in
    // one step. A temporary file left by an interrupted copy is overwritten.
    const std::string temporaryPath = to + ".new";
    std::error_code error;
    if (fs::copy_file(from, temporaryPath, fs::copy_options::overwrite_existing, error))
        fs::rename(temporaryPath, to, error);
    if (!error) return true;
    std::error_code ignored;
    fs::remove(temporaryPath, ignored);
    return false;
}

bool IFS_MoveFile(const std::string& from, const std::string& to) {
    std::error_code error;
    fs::rename(from, to, error);
    // Renaming can't cross volumes. The source is deleted only after a complete copy; if that
    // deletion fails, the result is false although `to` is complete.
    if (error == std::errc::cross_device_link) return IFS_CopyFile(from, to) && IFS_DeleteFile(from);
    return !error;
}

bool IFS_DeleteFile(const std::string& file) {
    std::error_code error;
    // The check is needed because fs::remove would also delete an empty directory. A missing file
    // gives false.
    return !fs::is_directory(file, error) && fs::remove(file, error);
}

std::string IFS_MD5_File(const std::string& file) {
    std::ifstream in(file, std::ios::binary);
    std::string part(1 << 20, '\0');
    Digest md5(EVP_md5());
    // The last read usually comes up short and fails, but its bytes still count: 2.5 MiB are two
    // full parts and then 512 KiB with a failed read.
    while (in.read(part.data(), std::streamsize(part.size())) || in.gcount() > 0)
        md5.Add({part.data(), std::size_t(in.gcount())});
    // Reaching the end proves that the whole file was read. A file that can't be opened, or a read
    // error, doesn't set this flag, and the NULs can't equal a digest in hexadecimal digits.
    return in.eof() ? md5.End() : std::string(32, '\0');
}

std::string IFS_MD5_String(std::string_view data) { return DigestOf(data, EVP_md5()); }
std::string IFS_SHA256_String(std::string_view data) { return DigestOf(data, EVP_sha256()); }

std::string IFS_CompressBuffer(std::string_view source) {
    const std::unique_ptr<ZSTD_CCtx, decltype(&ZSTD_freeCCtx)> context(ZSTD_createCCtx(), &ZSTD_freeCCtx);
    // The checksum lets decompression notice damaged content.
    ZSTD_CCtx_setParameter(context.get(), ZSTD_c_checksumFlag, 1);
    // Room for the worst case, so the frame fits even if the data can't be compressed.
    std::string frame(ZSTD_compressBound(source.size()), '\0');
    const std::size_t length =
        ZSTD_compress2(context.get(), frame.data(), frame.size(), source.data(), source.size());
    // Even empty input gives a frame with a header, so an empty result clearly means failure.
    frame.resize(ZSTD_isError(length) ? 0 : length);
    return frame;
}

std::optional<std::string> IFS_DecompressBuffer(std::string_view source, std::size_t largest) {
    // An unknown size, and data that isn't a frame, appear as a huge size.
    const unsigned long long size = ZSTD_getFrameContentSize(source.data(), source.size());
    // Checked before allocating, so the size that a frame claims can't demand more memory than
    // `largest`.
    if (size > largest) return std::nullopt;
    std::string content(size, '\0');
    // Error codes are huge numbers too, so one comparison covers both damage and a wrong length.
    if (ZSTD_decompress(content.data(), size, source.data(), source.size()) != size) return std::nullopt;
    return content;
}

bool IFS_DecompressBegin(std::string_view source, std::string& content, std::size_t largest) {
    const std::unique_ptr<ZSTD_DCtx, decltype(&ZSTD_freeDCtx)> context(ZSTD_createDCtx(), &ZSTD_freeDCtx);
    std::string part(ZSTD_DStreamOutSize(), '\0');
    ZSTD_inBuffer in{source.data(), source.size(), 0};
    for (std::size_t left = 0;;) {
        ZSTD_outBuffer out{part.data(), part.size(), 0};
        left = ZSTD_decompressStream(context.get(), &out, &in);
        // `largest` is what may still be added, not counting what `content` held before. A part
        // that exceeds it is dropped whole: with 300 KiB allowed and parts of 128 KiB, two are
        // appended and the third fails.
        if (out.pos > largest) return false;
        // Before the error check, so that output obtained up to the damage is kept.
        content.append(part.data(), out.pos);
        largest -= out.pos;
        if (ZSTD_isError(left)) return false;
        // Zero means that the frame is complete; bytes after it make the result false.
        if (left == 0) return in.pos == in.size;
        // If the output part is full, the decoder may still hold data although the input is used
        // up, so the loop goes on.
        if (in.pos == in.size && out.pos < out.size) return false;   // data is missing
    }
}
