/*
 * Keeps accounts, their roles, login tokens and bans in the database. An account is registered
 * with a salted digest, RoleOf turns its name into a role, IssueToken gives that role a token, and
 * CheckToken later accepts the token in place of the password. Apart from the set of roles with
 * unused tokens, all state is in the tables, so it outlasts a restart.
 */
#include "devserver/accounts.h"
#include "base/format.h"
#include "base/numbers.h"
#include "base/system_time.h"
#include "devserver/digests.h"
#include "devserver/goods.h"
#include <algorithm>

namespace DevServer {
// 86,400,000 ms. The product is calculated as int, which has room for at most 24 days; a longer
// lifetime needs a 64-bit factor.
constexpr std::int64_t tokenLifetimeMs = 24 * 60 * 60 * 1000;

bool Accounts::Register(std::string_view name, std::string_view password) {
    // A fresh salt for each password gives two players with the same password different digests.
    const std::string salt = RandomText(16);
    return Register(name, {salt, PasswordDigest(password, salt)});
}

bool Accounts::Register(std::string_view name, const Passwords::Digest& password) {
    // An id isn't reused while a role of its account exists, even if somebody has deleted the account.
    return database_.Do("INSERT OR IGNORE INTO accounts (id, name, salt, digest) SELECT 1 + max("
                        "(SELECT ifnull(max(id), 0) FROM accounts), "
                        "(SELECT ifnull(max(account), 0) FROM roles)), ?, ?, ?",
                        name, password.salt, password.text) > 0;
}

// The salt comes back together with the digest, as a password can only be compared after digesting
// it with the same salt.
std::optional<Passwords::Digest> Accounts::PasswordOf(std::string_view name) const {
    Rows account = database_.Query("SELECT salt, digest FROM accounts WHERE name = ?", name);
    if (!account.Next()) return std::nullopt;
    return Passwords::Digest{account.Text(0), account.Text(1)};
}

bool Accounts::SetPassword(std::string_view name, std::string_view password) {
    const std::string salt = RandomText(16);
    // The salt and the digest change in one statement, so they can't get out of step.
    const bool isSet = database_.Do("UPDATE accounts SET salt = ?, digest = ? WHERE name = ?", salt,
                                    PasswordDigest(password, salt), name) > 0;
    // Only now, as the old password may have been used until here.
    database_.Do("UPDATE tokens SET digest = '' WHERE role IN (SELECT roles.id FROM roles "
                 "JOIN accounts ON account = accounts.id WHERE accounts.name = ?)",
                 name);
    return isSet;
}

std::vector<Role> Accounts::WithNewPassword() const {
    std::vector<Role> roles;
    // SetPassword marks the token rows instead of deleting them, so that they can be found here.
    // IssueToken replaces the row, which takes the role off this list.
    for (Rows token = database_.Query("SELECT role FROM tokens WHERE digest = ''"); token.Next();)
        roles.push_back(token.Number(0));
    return roles;
}

Role Accounts::RoleOf(std::string_view name) {
    // Does nothing if the account already has a role. An unknown name selects no account, so no
    // role is created and the query below finds none.
    database_.Do(startAsBeginners_
                     ? "INSERT OR IGNORE INTO roles (account, level, money, emoney, cmoney, goldStone) "
                       "SELECT id, 1, 1000, 60, 100, 5 FROM accounts WHERE name = ?"
                     : "INSERT OR IGNORE INTO roles (account, money) SELECT id, 20000 FROM accounts "
                       "WHERE name = ?",
                 name);
    Rows role = database_.Query(
        "SELECT roles.id FROM roles JOIN accounts ON account = accounts.id WHERE accounts.name = ?", name);
    if (!role.Next()) throw DatabaseError("an account has no role");
    // Runs at every call, not just when the role is created, so older roles pass through it too.
    GiveStarters(database_, role.Number(0), startAsBeginners_);
    return role.Number(0);
}

std::string Accounts::DigestOf(std::string_view token) const {
    // The revision is part of the digested text, so a token issued under another revision no
    // longer matches its stored digest.
    return TokenDigest(Format("{0} {1}", token, revision_));
}

std::string Accounts::IssueToken(Role role) {
    const std::string token = RandomText(32);
    // Only the digest is stored; the caller gets the sole copy of the token itself.
    database_.Do("INSERT OR REPLACE INTO tokens (role, digest, expires) VALUES (?, ?, ?)", role,
                 DigestOf(token), SystemTime::Utc() + tokenLifetimeMs);
    rolesWithUnusedToken_.insert(role);
    return token;
}

std::optional<Role> Accounts::CheckToken(std::string_view role, std::string_view token) const {
    // Text that isn't a number becomes role 0 and goes through the same query as any other role.
    // Checking doesn't use the token up.
    const Role id = ParseNumber<Role>(role).value_or(0);
    Rows match = database_.Query("SELECT 1 FROM tokens WHERE role = ? AND digest = ? AND expires >= ?", id,
                                 DigestOf(token), SystemTime::Utc());
    return match.Next() ? std::optional(id) : std::nullopt;
}

void Accounts::ExtendToken(Role role) {
    database_.Do("UPDATE tokens SET expires = ? WHERE role = ?", SystemTime::Utc() + tokenLifetimeMs, role);
}

void Accounts::Ban(Role player, std::int64_t until) {
    // In seconds, unlike the expiry of tokens, which is in milliseconds. A second ban replaces the
    // first, even if it ends sooner.
    database_.Do("INSERT OR REPLACE INTO bans (role, until) VALUES (?, ?)", player, until);
}

bool Accounts::Unban(Role player) { return database_.Do("DELETE FROM bans WHERE role = ?", player) > 0; }

std::map<Role, std::int64_t> Accounts::Bans() const {
    std::map<Role, std::int64_t> bans;
    for (Rows ban = database_.Query("SELECT role, until FROM bans WHERE until > ?", SystemTime::UtcSeconds());
         ban.Next();)
        bans[ban.Number(0)] = ban.Number(1);
    return bans;
}

std::optional<Role> Accounts::Find(std::string_view name, Role number) const {
    Rows role = name.empty() ? database_.Query("SELECT id FROM roles WHERE id = ?", number)
                             : database_.Query("SELECT id FROM roles WHERE name = ?", name);
    return role.Next() ? std::optional(role.Number(0)) : std::nullopt;
}

std::string Accounts::Describe(Role player) const {
    std::string name, account;
    // The left join still finds a role whose account has been deleted. For an unknown player both
    // texts stay empty.
    for (Rows role = database_.Query("SELECT ifnull(roles.name, 'Somebody without a name'), accounts.name "
                                     "FROM roles LEFT JOIN accounts ON account = accounts.id "
                                     "WHERE roles.id = ?",
                                     player);
         role.Next();)
        role.Into(name, account);
    // A client may have sent anything as the account's name, also what a terminal obeys.
    std::ranges::replace_if(account, [](char c) { return c < ' ' || c > '~'; }, '?');
    return Format("{0} (player {1}, account {2})", name, player, account);
}
}   // namespace DevServer
