#pragma once
#include "base/text.h"

// Texts encrypted by AES. The cipher travels as Base64, and the length of the key chooses the kind: 16, 24 or
// 32 bytes. Any thread may use these.

// Encrypts each block by itself, as the voice service's keys come from the server.
struct AESEncryptionTools {
    // None: the key has another length, or the text isn't such a cipher.
    static MaybeText AESEncrypt(const std::string& encryptStr, const std::string& key);
    static MaybeText AESDecrypt(const std::string& cipherText, const std::string& strKey);
};

// Blocks that depend on those before them, from a first vector that is configured.
struct AESEncryptData {
    static MaybeText Encrypt(const std::string& text, const std::string& password);
    // Throws std::invalid_argument when the text isn't Base64.
    static MaybeText Decrypt(const std::string& text, const std::string& password);
};
using IEncryptData = AESEncryptData;

// Encrypts with the configured password. "XML/EncryptConfig.xml" has both, of 16 characters:
//
//     <encrypt CryptKey="..." EncryptIV="..."/>
//
// None is built in, and without that file there is never a result.
struct EncryptDataHelper {
    static MaybeText EncryptData(const std::string& encryptString);
    static MaybeText DecryptData(const std::string& decryptString);
};
