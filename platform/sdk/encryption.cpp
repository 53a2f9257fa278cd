/*
 * Encrypts and decrypts texts with AES and carries the binary result as Base64. Encrypting runs
 * Aes first and then encodes; decrypting decodes first, then runs Aes and normalizes the text. The
 * ECB pair takes just a key, the CBC pair adds the configured vector, and EncryptDataHelper also
 * takes its password from the configuration. A failure of Aes travels through the helpers as a
 * missing value.
 */
#include "platform/sdk/encryption.h"
#include "base/format.h"
#include "core/assets/pugi_xml_parser.h"
#include "native/aes.h"
#include "native/base64.h"
#include "native/packages/ifs.h"
#include <stdexcept>

using enum AesDirection;

namespace {
struct Configured {
    // Leaves both values empty if the file is missing or doesn't parse, rather than throwing.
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
    // Read once, at the first call, and kept until the program ends. The assets must therefore be
    // open before anything here uses CBC.
    static const Configured config;
    return config;
}

MaybeText Base64Of(const std::optional<std::string>& cipher) {
    return cipher ? MaybeText(ToBase64(*cipher)) : MaybeText();
}

MaybeText ToValidText(const std::optional<std::string>& plain) {
    // The caller gets UTF-8 written by ToUtf8, not the raw decrypted bytes.
    return plain ? MaybeText(ToUtf8(ToUtf16(*plain))) : MaybeText();
}
}   // namespace

MaybeText AESEncryptionTools::AESEncrypt(const std::string& encryptStr, const std::string& key) {
    return Base64Of(Aes(AesMode::ECB, Encipher, encryptStr, key));
}

MaybeText AESEncryptionTools::AESDecrypt(const std::string& cipherText, const std::string& strKey) {
    const auto cipher = FromBase64(cipherText);
    return cipher ? ToValidText(Aes(AesMode::ECB, Decipher, *cipher, strKey)) : MaybeText();
}

MaybeText AESEncryptData::Encrypt(const std::string& text, const std::string& password) {
    // The vector isn't part of the result, so whoever decrypts needs the same EncryptIV as well as
    // the password.
    return Base64Of(Aes(AesMode::CBC, Encipher, text, password, Config().encryptIV));
}

MaybeText AESEncryptData::Decrypt(const std::string& text, const std::string& password) {
    const auto cipher = FromBase64(text);
    // Unlike AESDecrypt, this tells malformed input from a failed decryption, which returns
    // nothing.
    if (!cipher) throw std::invalid_argument("not Base64");
    return ToValidText(Aes(AesMode::CBC, Decipher, *cipher, password, Config().encryptIV));
}

MaybeText EncryptDataHelper::EncryptData(const std::string& encryptString) {
    return AESEncryptData::Encrypt(encryptString, Config().cryptKey);
}

MaybeText EncryptDataHelper::DecryptData(const std::string& decryptString) {
    return AESEncryptData::Decrypt(decryptString, Config().cryptKey);
}
