/*
 * Decides whether native libraries that came with an update may be moved or loaded. Both public
 * functions first get the signed list through SignedLines, which checks its signature before
 * splitting it, and then compare files on disk with its lines through IsListed. Nothing is cached,
 * so each call reads the key, the list and the signature again. A file that can't be read counts
 * as unsigned.
 */
#include "platform/update/native_libraries.h"
#include "base/game_logging.h"
#include "base/text.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include <filesystem>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <optional>
#include <set>

namespace {
constexpr std::string_view list = "libraries.txt", signature = "libraries.sig", keyName = "XML/UpdateKey.pem";

// Lets unique_ptr release OpenSSL objects by their own free function, given as a template
// argument, so that the deleter takes no state.
template <auto Free> struct Freed {
    template <class T> void operator()(T* object) const { Free(object); }
};

bool IsSigned(std::string_view text, std::string_view sign, const std::string& pem) {
    const std::unique_ptr<BIO, Freed<BIO_free_all>> in(BIO_new_mem_buf(pem.data(), int(pem.size())));
    const std::unique_ptr<EVP_PKEY, Freed<EVP_PKEY_free>> key(
        PEM_read_bio_PUBKEY(in.get(), nullptr, nullptr, nullptr));
    const std::unique_ptr<EVP_MD_CTX, Freed<EVP_MD_CTX_free>> context(EVP_MD_CTX_new());
    const auto bytes = [](std::string_view s) { return reinterpret_cast<const unsigned char*>(s.data()); };
    // A key that can't be parsed is null and ends the check here. The digest type stays null, so
    // OpenSSL takes the one that suits the key. Only 1 means a valid signature; errors can be
    // negative, so the result must not be tested as a plain truth value.
    return key && EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
           EVP_DigestVerify(context.get(), bytes(sign), sign.size(), bytes(text), text.size()) == 1;
}

// The lines of a signed list; nothing if the signature isn't valid.
std::optional<std::set<std::string>> SignedLines(const std::string& folder) {
    // Only the application package's own key counts, not one from an update.
    const auto key = IFS_LoadFileContent(FileManager::GetIFSWorkPath(keyName));
    const auto text = IFS_LoadFileContent(FileManager::CombinePath(folder, list));
    const auto sign = IFS_LoadFileContent(FileManager::CombinePath(folder, signature));
    if (!key)
        GameLogging::Error("Native libraries rejected: the key {0} is missing", keyName);
    else if (!text || !sign || !IsSigned(*text, *sign, *key))
        GameLogging::Error("Native libraries rejected: {0} has no valid signature",
                           FileManager::CombinePath(folder, list));
    else {
        const auto lines = SplitNonEmpty(*text, "\n");
        return std::set<std::string>(lines.begin(), lines.end());
    }
    return std::nullopt;
}

// The digest and the name are looked up together as one line, digest, two spaces, name. A signed
// library under another name is therefore rejected, as is a changed file under a listed name.
bool IsListed(const std::set<std::string>& lines, const std::string& folder, const std::string& name) {
    const auto content = IFS_LoadFileContent(FileManager::CombinePath(folder, name));
    if (content && lines.contains(IFS_SHA256_String(*content) + "  " + name)) return true;
    GameLogging::Error("Native library rejected: {0} isn't signed", FileManager::CombinePath(folder, name));
    return false;
}
}   // namespace

// One unlisted file refuses the whole folder. Listed files that are absent from it don't matter.
bool MayMoveLibraries(const std::string& folder) {
    const auto lines = SignedLines(folder);
    if (!lines) return false;
    std::error_code error;
    for (std::filesystem::recursive_directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error)) {
        // Names are relative to the folder, so only the list and signature at its top are exempt;
        // "sub/libraries.txt" would have to be listed like a library.
        const std::string name = entry->path().lexically_relative(folder).string();
        if (!entry->is_directory(error) && name != list && name != signature &&
            !IsListed(*lines, folder, name))
            return false;
    }
    // A folder that can't be walked to its end also leads here, because an error turns the
    // iterator into the end.
    return !error;
}

bool MayLoadLibrary(const std::string& folder, const std::string& name) {
    const auto lines = SignedLines(folder);
    return lines && IsListed(*lines, folder, name);
}
