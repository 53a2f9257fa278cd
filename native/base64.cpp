/*
 * Converts between bytes and base64 with OpenSSL's block functions, which write into buffers sized
 * beforehand.
 */
#include "native/base64.h"
#include <openssl/evp.h>

namespace {
unsigned char* BytesOf(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

const unsigned char* BytesOf(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}
}   // namespace

std::string ToBase64(std::string_view bytes) {
    // Every 3 bytes begun take 4 characters, and EVP_EncodeBlock() adds a zero byte: 4 bytes need
    // 8 + 1.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(EVP_EncodeBlock(BytesOf(text), BytesOf(bytes), int(bytes.size())));
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    constexpr const char* alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    const std::size_t digitCount = std::min(text.find_first_not_of(alphabet), text.size());
    const std::size_t padding = text.size() - digitCount;
    if (text.size() % 4 || padding > 2 || text.substr(digitCount).find_first_not_of('=') != text.npos)
        return {};
    std::string bytes(text.size() / 4 * 3, '\0');
    EVP_DecodeBlock(BytesOf(bytes), BytesOf(text), int(text.size()));
    // Padding is decoded as zero bytes: "QQ==" gives 3 bytes, and 1 of them remains.
    bytes.resize(bytes.size() - padding);
    return bytes;
}
