/*
 * Encrypts short texts with AES-256-GCM under a key kept in the credential store or in a file.
 * WhenReady has the store asked on a pool thread, and the answer is handed to the main thread,
 * where Store keeps it for Protect and Reveal. Protect prefers the store's key and falls back to
 * the file's, while Reveal tries both, so a text sealed with the file's key before a late answer
 * stays readable.
 */
#include "platform/sdk/secret_text.h"
#include "base/descriptor.h"
#include "base/game_logging.h"
#include "base/thread_pool.h"
#include "core/start/game_app.h"
#include "native/base64.h"
#include "native/packages/file_manager.h"
#include <fcntl.h>
#include <libsecret/secret.h>
#include <memory>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <unistd.h>

namespace {
constexpr std::string_view mark = "secret1:";   // precedes the Base64 of nonce, seal and ciphertext
constexpr std::size_t keySize = 32, nonceSize = 12, sealSize = 16;

unsigned char* In(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::string Random(std::size_t size) {
    std::string bytes(size, '\0');
    if (RAND_bytes(In(bytes), int(size)) != 1) throw std::runtime_error("can't generate random bytes");
    return bytes;
}

// The length check matters because OpenSSL gets only a pointer to the key and reads 32 bytes from
// it.
std::optional<std::string> KeyOf(const std::string& stored) {
    const auto key = FromBase64(stored);
    return key && key->size() == keySize ? key : std::nullopt;
}

const SecretSchema schema = {
    "client.password", SECRET_SCHEMA_NONE, {{"use", SECRET_SCHEMA_ATTRIBUTE_STRING}, {nullptr, {}}}};

// The key from the desktop's credential store, which has it as Base64; creates one if there is none. Nothing
// if there is no store, or the player doesn't want to open it.
std::optional<std::string> LoadOrCreateKey() {
    GError* error = nullptr;
    const std::unique_ptr<char, void (*)(char*)> found(
        secret_password_lookup_sync(&schema, nullptr, &error, "use", "key", nullptr), secret_password_free);
    std::optional<std::string> key = found ? KeyOf(found.get()) : std::nullopt;
    // No result and no error means that nothing is stored, or the stored key is malformed; a new
    // key then takes its place. After an error no key is made, since an existing one may just be
    // out of reach.
    if (!key && !error) {
        key = Random(keySize);
        if (!secret_password_store_sync(&schema, SECRET_COLLECTION_DEFAULT,
                                        "Key of the game's stored password", ToBase64(*key).c_str(), nullptr,
                                        &error, "use", "key", nullptr))
            key = std::nullopt;
    }
    if (error) GameLogging::Info("Can't use the credential store: {0}", error->message);
    g_clear_error(&error);
    return key;
}

bool WritePrivateFile(const std::string& path, const std::string& text) {
    const Descriptor file(open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, S_IRUSR | S_IWUSR));
    if (!file) return false;
    // A short write counts as a failure, and the partial file is removed so that no truncated key
    // stays behind.
    const bool written =
        write(file.Get(), text.data(), text.size()) == ssize_t(text.size()) && fsync(file.Get()) == 0;
    if (!written) unlink(path.c_str());
    return written;
}

std::optional<std::string> KeyOfFile(bool make) {
    const std::string path = FileManager::Instance().GetDataPath("password.key");
    if (FileManager::Instance().IsFileExist(path))
        if (auto key = KeyOf(FileManager::Instance().ReadFile(path))) return key;
    if (!make) return {};
    // It has to go first, because O_EXCL makes open fail on an existing file.
    unlink(path.c_str());   // if the file exists, it is damaged
    std::string key = Random(keySize);
    if (WritePrivateFile(path, ToBase64(key))) return key;
    GameLogging::Error("Can't store the password: its key can't be saved");
    return {};
}

// What the credential store has answered so far.
struct Store : TSingleton<Store>, Object {
    bool hasAsked = false, ready = false;
    std::optional<std::string> key;
    std::vector<std::function<void()>> waiting;

    void Ask() {
        if (std::exchange(hasAsked, true)) return;
        constexpr int timeoutMs = 3000;
        GameApp::AddTimer(timeoutMs, bind<&Store::OnTimeout>(this));
        ThreadPoolMgr::Instance().DoJob([] {
            // The capture is evaluated on the pool thread, where the lookup may block; only the
            // body runs on the main thread, so Store's fields need no lock.
            GameApp::RunOnMainThread([key = LoadOrCreateKey()] {
                Store& store = Store::Instance();
                store.key = key;
                store.ready = true;
                // The list is emptied before the calls, and `ready` is already set, so a callback
                // that calls WhenReady runs at once instead of changing the list being walked.
                for (const auto& then : std::exchange(store.waiting, {})) then();
            });
        });
    }

    void OnTimeout() {
        if (std::exchange(ready, true)) return;
        // Runs a copy and leaves `waiting` filled, so that a late answer runs the same callbacks
        // again.
        for (const auto& then : std::vector(waiting)) then();
    }
};

// Owns an OpenSSL context for one text; `encrypt` is 1 to encrypt and 0 to decrypt. The nonce
// length isn't set, as 12 bytes is the default for GCM.
struct Cipher {
    Cipher(std::string& key, std::string& nonce, int encrypt) {
        EVP_CipherInit_ex(context, EVP_aes_256_gcm(), nullptr, In(key), In(nonce), encrypt);
    }

    ~Cipher() { EVP_CIPHER_CTX_free(context); }
    EVP_CIPHER_CTX* const context = EVP_CIPHER_CTX_new();
};
}   // namespace

void SecretText::WhenReady(std::function<void()> then) {
    Store& store = Store::Instance();
    if (!hasCredentialStore || store.ready) return then();
    store.waiting.push_back(std::move(then));
    store.Ask();
}

std::string SecretText::Protect(const std::string& text) {
    std::optional<std::string> key = Store::Instance().key;
    if (!key) key = KeyOfFile(true);
    if (!key) return {};
    // GCM output is as long as its input, so `out` needs no room for padding. A text of 5 bytes
    // gives 12 + 16 + 5 = 33 bytes before Base64.
    std::string nonce = Random(nonceSize), seal(sealSize, '\0'), plain = text, out(text.size(), '\0');
    const Cipher cipher(*key, nonce, 1);
    int size = 0;
    EVP_CipherUpdate(cipher.context, In(out), &size, In(plain), int(plain.size()));
    EVP_CipherFinal_ex(cipher.context, In(out) + size, &size);
    // The seal exists only after the final step, so it can't be fetched earlier.
    EVP_CIPHER_CTX_ctrl(cipher.context, EVP_CTRL_GCM_GET_TAG, sealSize, In(seal));
    return std::string(mark) + ToBase64(nonce + seal + out);
}

bool SecretText::IsProtected(std::string_view stored) { return stored.starts_with(mark); }

std::string SecretText::Reveal(const std::string& stored) {
    const auto bytes =
        IsProtected(stored) ? FromBase64(std::string_view(stored).substr(mark.size())) : std::nullopt;
    if (!bytes || bytes->size() < nonceSize + sealSize) return {};
    // KeyOfFile(false) never creates a key, as a new one couldn't open an old text.
    for (std::optional<std::string> key : {Store::Instance().key, KeyOfFile(false)}) {
        if (!key) continue;
        std::string nonce = bytes->substr(0, nonceSize), seal = bytes->substr(nonceSize, sealSize),
                    coded = bytes->substr(nonceSize + sealSize), out(coded.size(), '\0');
        const Cipher cipher(*key, nonce, 0);
        int size = 0;
        EVP_CipherUpdate(cipher.context, In(out), &size, In(coded), int(coded.size()));
        EVP_CIPHER_CTX_ctrl(cipher.context, EVP_CTRL_GCM_SET_TAG, sealSize, In(seal));
        // The final step succeeds only if the seal matches, so a wrong key or altered data moves
        // on to the next key, and `out` is discarded.
        if (EVP_CipherFinal_ex(cipher.context, In(out) + size, &size) == 1) return out;
    }
    return {};
}
