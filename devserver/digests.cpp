/*
 * Computes digests and random texts with OpenSSL, and turns the bytes into lowercase hexadecimal
 * digits. A failure in OpenSSL is thrown as runtime_error, so no caller gets a partial result.
 */
#include "devserver/digests.h"
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <stdexcept>
#include <vector>

namespace DevServer {
namespace {
using Bytes = std::vector<unsigned char>;

std::string Hex(const Bytes& bytes) {
    std::string text;
    for (const unsigned char byte : bytes)
        text.append({"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]});
    return text;
}

std::string Digest(std::string_view text, const EVP_MD* kind) {
    Bytes digest(EVP_MAX_MD_SIZE);
    unsigned size = 0;
    if (!EVP_Digest(text.data(), text.size(), digest.data(), &size, kind, nullptr))
        throw std::runtime_error("can't compute a digest");
    // The buffer fits the longest digest; MD5 fills just 16 bytes of it, which become 32 digits.
    digest.resize(size);
    return Hex(digest);
}
}   // namespace

std::string RandomText(int bytes) {
    Bytes random(static_cast<std::size_t>(bytes));
    if (RAND_bytes(random.data(), bytes) != 1) throw std::runtime_error("can't generate random bytes");
    return Hex(random);
}

std::string Md5(std::string_view text) { return Digest(text, EVP_md5()); }
std::string TokenDigest(std::string_view token) { return Digest(token, EVP_sha256()); }

std::string PasswordDigest(std::string_view password, std::string_view salt) {
    // scrypt needs about 128 * 32768 * 8 bytes, or 32 MiB, and fails if that exceeds maxMemory.
    // Changing the cost, block size or parallelism changes the digest of every password.
    constexpr int cpuCost = 1 << 15, blockSize = 8, parallelism = 1, maxMemory = 64 << 20;
    Bytes digest(32);
    if (!EVP_PBE_scrypt(password.data(), password.size(), reinterpret_cast<const unsigned char*>(salt.data()),
                        salt.size(), cpuCost, blockSize, parallelism, maxMemory, digest.data(),
                        digest.size()))
        throw std::runtime_error("can't hash a password");
    return Hex(digest);
}

bool SameDigest(std::string_view a, std::string_view b) {
    return a.size() == b.size() && !CRYPTO_memcmp(a.data(), b.data(), a.size());
}
}   // namespace DevServer
