/*
 * Runs a whole text through OpenSSL's AES in one call, either way, with the cipher picked by the
 * length of the key.
 */
#include "native/aes.h"
#include <memory>
#include <openssl/evp.h>

static const unsigned char* BytesOf(const std::string& text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

std::optional<std::string> Aes(AesMode mode, AesDirection direction, const std::string& text,
                               const std::string& key, const std::string& iv) {
    const std::string name =
        "AES-" + std::to_string(key.size() * 8) + (mode == AesMode::ECB ? "-ECB" : "-CBC");
    const EVP_CIPHER* const cipher = EVP_get_cipherbyname(name.c_str());   // null for other key lengths
    // ECB has no IV, so there iv must stay empty; CBC needs 16 bytes.
    if (!cipher || iv.size() != std::size_t(EVP_CIPHER_get_iv_length(cipher))) return {};
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(),
                                                                             EVP_CIPHER_CTX_free);
    // Padding fills up the last block, or adds a whole one if the text ends with a block: 16 bytes
    // become 32.
    std::string out(text.size() + 16, '\0');
    auto* const to = reinterpret_cast<unsigned char*>(out.data());
    int mainLength = 0, last = 0;
    if (!EVP_CipherInit_ex(context.get(), cipher, nullptr, BytesOf(key), BytesOf(iv), int(direction)) ||
        !EVP_CipherUpdate(context.get(), to, &mainLength, BytesOf(text), int(text.size())) ||
        !EVP_CipherFinal_ex(context.get(), to + mainLength, &last))
        return {};
    // Padding makes the result shorter than the text when deciphering.
    out.resize(mainLength + last);
    return out;
}
