#include "platform/sdk/encryption.h"
#include "base/format.h"
#include "core/assets/pugi_xml_parser.h"
#include "native/base64.h"
#include "native/packages/ifs.h"
#include <memory>
#include <openssl/evp.h>
#include <stdexcept>

namespace {
struct Configured {
    Configured() {
        PugiXmlParser xml;
        const auto text = IFS_LoadFileContent("XML/EncryptConfig.xml");
        if (!text || !xml.Load(*text)) return;
        cryptKey = xml.FirstNode().Attribute("CryptKey");
        encryptIV = xml.FirstNode().Attribute("EncryptIV");
    }
    std::string cryptKey, encryptIV;
};
const Configured& Config() {
    static const Configured config;
    return config;
}

const unsigned char* In(const std::string& text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

enum class Mode { ECB, CBC };
enum Direction { Decrypting, Encrypting };
std::optional<std::string> Run(Mode mode, Direction direction, const std::string& text,
                               const std::string& key, const std::string& iv = {}) {
    const std::string name = Format("AES-{0}-{1}", key.size() * 8, mode == Mode::ECB ? "ECB" : "CBC");
    const EVP_CIPHER* const cipher = EVP_get_cipherbyname(name.c_str());   // none for other lengths
    if (!cipher || iv.size() != std::size_t(EVP_CIPHER_get_iv_length(cipher))) return {};
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(),
                                                                             EVP_CIPHER_CTX_free);
    std::string out(text.size() + 16, '\0');
    auto* const to = reinterpret_cast<unsigned char*>(out.data());
    int most = 0, last = 0;
    if (!EVP_CipherInit_ex(context.get(), cipher, nullptr, In(key), In(iv), direction) ||
        !EVP_CipherUpdate(context.get(), to, &most, In(text), int(text.size())) ||
        !EVP_CipherFinal_ex(context.get(), to + most, &last))
        return {};
    out.resize(std::size_t(most + last));
    return out;
}
MaybeText Base64Of(const std::optional<std::string>& cipher) {
    return cipher ? MaybeText(ToBase64(*cipher)) : MaybeText();
}
MaybeText Readable(const std::optional<std::string>& plain) {
    return plain ? MaybeText(ToUtf8(ToUtf16(*plain))) : MaybeText();
}
}   // namespace

MaybeText AESEncryptionTools::AESEncrypt(const std::string& encryptStr, const std::string& key) {
    return Base64Of(Run(Mode::ECB, Encrypting, encryptStr, key));
}
MaybeText AESEncryptionTools::AESDecrypt(const std::string& cipherText, const std::string& strKey) {
    const auto cipher = FromBase64(cipherText);
    return cipher ? Readable(Run(Mode::ECB, Decrypting, *cipher, strKey)) : MaybeText();
}

MaybeText AESEncryptData::Encrypt(const std::string& text, const std::string& password) {
    return Base64Of(Run(Mode::CBC, Encrypting, text, password, Config().encryptIV));
}
MaybeText AESEncryptData::Decrypt(const std::string& text, const std::string& password) {
    const auto cipher = FromBase64(text);
    if (!cipher) throw std::invalid_argument("it isn't Base64");
    return Readable(Run(Mode::CBC, Decrypting, *cipher, password, Config().encryptIV));
}

MaybeText EncryptDataHlper::EncryptData(const std::string& encryptString) {
    return AESEncryptData::Encrypt(encryptString, Config().cryptKey);
}
MaybeText EncryptDataHlper::DecryptData(const std::string& decryptString) {
    return AESEncryptData::Decrypt(decryptString, Config().cryptKey);
}
