/*
 * Checks the encryption against known lengths, a known ciphertext, bad keys and a configuration
 * written to temporary assets. Only the last test uses CBC, and thus the configuration that is
 * read once per process.
 */
#include "core/assets/test_assets.h"
#include "platform/sdk/encryption.h"
#include <gtest/gtest.h>

namespace {
const std::string key = "0123456789abcdef";

TEST(Encryption, PadsToWholeBlocks) {
    // Padding adds at least one byte. 15 bytes fill one block of 16, which is 24 characters of
    // Base64; 16 bytes need a second block, and 32 bytes are 44 characters.
    for (const auto& [length, characters] : {std::pair(0, 24), {15, 24}, {16, 44}}) {
        const std::string text(length, 'x');
        const MaybeText cipher = AESEncryptionTools::AESEncrypt(text, key);
        EXPECT_EQ(cipher->size(), std::size_t(characters));
        EXPECT_EQ(AESEncryptionTools::AESDecrypt(*cipher, key), text);
    }
    // Encrypted by another implementation.
    EXPECT_EQ(AESEncryptionTools::AESEncrypt("hello", key), "Z0x+8454yr2c7JwSWCOmOQ==");
}

TEST(Encryption, InvalidKeysAndTextsReturnNothing) {
    const std::string cipher = *AESEncryptionTools::AESEncrypt("hello", key);
    // The first key is too short. The second has 15 characters but 16 bytes, as é takes two in
    // UTF-8, so like the third it has a valid length and fails only when decrypting.
    for (const std::string other : {"0123456789", "0123456789abcdé", "x123456789abcdef"})
        EXPECT_FALSE(AESEncryptionTools::AESDecrypt(cipher, other)) << other;
    EXPECT_FALSE(AESEncryptionTools::AESEncrypt("hello", "0123456789"));
    EXPECT_FALSE(AESEncryptionTools::AESDecrypt("no Base64!", key));
    // Valid Base64, but just 3 bytes, which is no whole block.
    EXPECT_FALSE(AESEncryptionTools::AESDecrypt("AAAA", key));
    EXPECT_TRUE(AESEncryptionTools::AESEncrypt("hello", key + key));
}

TEST(Encryption, UsesWhatIsConfigured) {
    TestAssets assets;
    assets.Write("XML/EncryptConfig.xml",
                 R"(<encrypt CryptKey="0123456789abcdef" EncryptIV="fedcba9876543210"/>)");
    // Must come before the first call that reads the configuration.
    assets.Open();
    const MaybeText cipher = EncryptDataHelper::EncryptData("Grüße");
    ASSERT_TRUE(cipher);
    EXPECT_EQ(EncryptDataHelper::DecryptData(*cipher), "Grüße");
    // The same key given explicitly decrypts the text, which shows that CryptKey was used.
    EXPECT_EQ(AESEncryptData::Decrypt(*cipher, key), "Grüße");
    EXPECT_THROW(EncryptDataHelper::DecryptData("no Base64!"), std::invalid_argument);
}
}   // namespace
