#pragma once
#include "base/text.h"

// Encrypts texts with AES. The result is Base64, and the key's length determines the variant: 16, 24 or 32
// bytes. Any thread may use these.

// Encrypts each block separately, as the server does with the keys of the voice service.
struct AESEncryptionTools {
    // Nothing if the key has another length, or the text wasn't encrypted this way.
    static MaybeText AESEncrypt(const std::string& encryptStr, const std::string& key);
    static MaybeText AESDecrypt(const std::string& cipherText, const std::string& strKey);
};

// Each block depends on those before it, starting with an initialization vector from the configuration.
struct AESEncryptData {
    static MaybeText Encrypt(const std::string& text, const std::string& password);
    // Throws std::invalid_argument if the text isn't Base64.
    static MaybeText Decrypt(const std::string& text, const std::string& password);
};

using IEncryptData = AESEncryptData;

// Not used yet. Encrypts with the configured password. "XML/EncryptConfig.xml" contains password and vector,
// 16 characters each:
//
//     <encrypt CryptKey="..." EncryptIV="..."/>
//
// There is no default: without that file, the result is always missing.
struct EncryptDataHelper {
    static MaybeText EncryptData(const std::string& encryptString);
    static MaybeText DecryptData(const std::string& decryptString);
};
