#include "devserver/accounts.h"
#include "base/numbers.h"
#include "base/system_time.h"
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <vector>

namespace DevServer {
namespace {
constexpr std::int64_t tokenLife = 10 * 60 * 1000;   // milliseconds

std::string Hex(const std::vector<unsigned char>& bytes) {
    std::string text;
    for (const unsigned char byte : bytes)
        text.append({"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]});
    return text;
}

// Slow and hungry for memory on purpose: who has stolen digests can't try many passwords.
std::string PasswordDigest(std::string_view password, std::string_view salt) {
    constexpr int costs = 1 << 15, blocks = 8, lanes = 1, memory = 64 << 20;
    std::vector<unsigned char> digest(32);
    if (!EVP_PBE_scrypt(password.data(), password.size(), reinterpret_cast<const unsigned char*>(salt.data()),
                        salt.size(), costs, blocks, lanes, memory, digest.data(), digest.size()))
        throw std::runtime_error("no digest of a password");
    return Hex(digest);
}
std::string TokenDigest(std::string_view token) {
    std::vector<unsigned char> digest(EVP_MAX_MD_SIZE);
    unsigned size = 0;
    if (!EVP_Digest(token.data(), token.size(), digest.data(), &size, EVP_sha256(), nullptr))
        throw std::runtime_error("no digest of a token");
    digest.resize(size);
    return Hex(digest);
}
}   // namespace

std::string RandomText(int bytes) {
    std::vector<unsigned char> random(static_cast<std::size_t>(bytes));
    if (RAND_bytes(random.data(), bytes) != 1) throw std::runtime_error("no random bytes");
    return Hex(random);
}

bool Accounts::Register(std::string_view name, std::string_view password) {
    const std::string salt = RandomText(16);
    return database_.Do("INSERT OR IGNORE INTO accounts (name, salt, digest) VALUES (?, ?, ?)", name, salt,
                        PasswordDigest(password, salt)) > 0;
}

Login Accounts::Check(std::string_view name, std::string_view password) const {
    Rows account = database_.Query("SELECT salt, digest FROM accounts WHERE name = ?", name);
    if (!account.Next()) return Login::NoSuchAccount;
    const std::string known = account.Text(1), given = PasswordDigest(password, account.Text(0));
    const bool same =
        known.size() == given.size() && !CRYPTO_memcmp(known.data(), given.data(), known.size());
    return same ? Login::Ok : Login::WrongPassword;
}

Role Accounts::RoleOf(std::string_view name) {
    database_.Do("INSERT OR IGNORE INTO roles (account) SELECT id FROM accounts WHERE name = ?", name);
    Rows role = database_.Query(
        "SELECT roles.id FROM roles JOIN accounts ON account = accounts.id WHERE accounts.name = ?", name);
    if (!role.Next()) throw DatabaseError("no role for an account");
    return role.Number(0);
}

std::string Accounts::GiveToken(Role role) {
    const std::string token = RandomText(32);
    database_.Do("INSERT OR REPLACE INTO tokens (role, digest, expires) VALUES (?, ?, ?)", role,
                 TokenDigest(token), SystemTime::Utc() + tokenLife);
    return token;
}
std::optional<Role> Accounts::TakeToken(std::string_view role, std::string_view token) const {
    const Role id = parseNumber<Role>(role).value_or(0);
    Rows known = database_.Query("SELECT 1 FROM tokens WHERE role = ? AND digest = ? AND expires >= ?", id,
                                 TokenDigest(token), SystemTime::Utc());
    return known.Next() ? std::optional(id) : std::nullopt;
}
void Accounts::KeepToken(Role role) {
    database_.Do("UPDATE tokens SET expires = ? WHERE role = ?", SystemTime::Utc() + tokenLife, role);
}
}   // namespace DevServer
