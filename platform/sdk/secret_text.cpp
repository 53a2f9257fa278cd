#include "platform/sdk/secret_text.h"
#include "base/game_logging.h"
#include "native/base64.h"
#include "native/packages/file_manager.h"
#include <fcntl.h>
#include <libsecret/secret.h>
#include <memory>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <unistd.h>

namespace {
constexpr std::string_view mark = "secret1:";   // before the Base64 of nonce, seal and cipher
constexpr std::size_t keySize = 32, nonceSize = 12, sealSize = 16;

unsigned char* In(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
std::string Random(std::size_t size) {
    std::string bytes(size, '\0');
    if (RAND_bytes(In(bytes), int(size)) != 1) throw std::runtime_error("there are no random numbers");
    return bytes;
}

// The key as the credential store of the user's desktop has it, in Base64.
const SecretSchema schema = {
    "client.password", SECRET_SCHEMA_NONE, {{"use", SECRET_SCHEMA_ATTRIBUTE_STRING}, {nullptr, {}}}};
std::string LookUp() {
    if (!SecretText::hasCredentialStore) return {};
    GError* error = nullptr;
    const std::unique_ptr<char, void (*)(char*)> found(
        secret_password_lookup_sync(&schema, nullptr, &error, "use", "key", nullptr), secret_password_free);
    g_clear_error(&error);
    return found ? found.get() : "";
}
bool Keep(const std::string& key) {
    if (!SecretText::hasCredentialStore) return false;
    GError* error = nullptr;
    const bool kept =
        secret_password_store_sync(&schema, SECRET_COLLECTION_DEFAULT, "Key of the game's stored password",
                                   key.c_str(), nullptr, &error, "use", "key", nullptr);
    g_clear_error(&error);
    return kept;
}
bool WriteForUser(const std::string& path, const std::string& text) {
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL, S_IRUSR | S_IWUSR);
    if (file < 0) return false;
    const bool written = write(file, text.data(), text.size()) == ssize_t(text.size()) && fsync(file) == 0;
    close(file);
    if (!written) unlink(path.c_str());
    return written;
}

// Empty: there is none, and none is made.
std::string Key(bool make) {
    const std::string path = FileManager::Instance().GetDataPath("password.key");
    std::string stored = LookUp();
    if (stored.empty() && FileManager::Instance().IsFileExist(path))
        stored = FileManager::Instance().ReadFile(path);
    if (const auto key = FromBase64(stored); key && key->size() == keySize) return *key;
    if (!make) return {};
    unlink(path.c_str());   // it is damaged, if it is there
    const std::string key = Random(keySize);
    if (Keep(ToBase64(key)) || WriteForUser(path, ToBase64(key))) return key;
    GameLogging::Error("No key can be kept for the password, so it isn't stored");
    return {};
}

struct Cipher {
    Cipher(std::string& key, std::string& nonce, int encrypt) {
        EVP_CipherInit_ex(context, EVP_aes_256_gcm(), nullptr, In(key), In(nonce), encrypt);
    }
    ~Cipher() { EVP_CIPHER_CTX_free(context); }
    EVP_CIPHER_CTX* const context = EVP_CIPHER_CTX_new();
};
}   // namespace

std::string SecretText::Protect(const std::string& text) {
    std::string key = Key(true), nonce = Random(nonceSize), seal(sealSize, '\0'), plain = text,
                out(text.size(), '\0');
    if (key.empty()) return {};
    const Cipher cipher(key, nonce, 1);
    int size = 0;
    EVP_CipherUpdate(cipher.context, In(out), &size, In(plain), int(plain.size()));
    EVP_CipherFinal_ex(cipher.context, In(out) + size, &size);
    EVP_CIPHER_CTX_ctrl(cipher.context, EVP_CTRL_GCM_GET_TAG, sealSize, In(seal));
    return std::string(mark) + ToBase64(nonce + seal + out);
}

bool SecretText::IsProtected(std::string_view stored) { return stored.starts_with(mark); }

std::string SecretText::Reveal(const std::string& stored) {
    const auto bytes =
        IsProtected(stored) ? FromBase64(std::string_view(stored).substr(mark.size())) : std::nullopt;
    std::string key = Key(false);
    if (!bytes || bytes->size() < nonceSize + sealSize || key.empty()) return {};
    std::string nonce = bytes->substr(0, nonceSize), seal = bytes->substr(nonceSize, sealSize),
                coded = bytes->substr(nonceSize + sealSize), out(coded.size(), '\0');
    const Cipher cipher(key, nonce, 0);
    int size = 0;
    EVP_CipherUpdate(cipher.context, In(out), &size, In(coded), int(coded.size()));
    EVP_CIPHER_CTX_ctrl(cipher.context, EVP_CTRL_GCM_SET_TAG, sealSize, In(seal));
    return EVP_CipherFinal_ex(cipher.context, In(out) + size, &size) == 1 ? out : "";
}
