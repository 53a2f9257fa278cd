#pragma once
#include "devserver/database.h"
#include "devserver/passwords.h"
#include <optional>
#include <set>

// The accounts that may play. The database has only digests of passwords and tokens, so that nobody who reads
// it can log in.
namespace DevServer {

using Role = std::int64_t;   // id of an account's only role on this server

class Accounts {
public:
    // Beginners start at level 1 with little; other new players have enough to try everything.
    explicit Accounts(Database& database, bool startAsBeginners = false, int revision = 0)
        : database_(database), startAsBeginners_(startAsBeginners), revision_(revision) {}

    bool Register(std::string_view name, std::string_view password);   // false: the name is taken
    bool Register(std::string_view name, const Passwords::Digest& password);
    std::optional<Passwords::Digest> PasswordOf(std::string_view name) const;   // none for unknown accounts
    bool SetPassword(std::string_view name, std::string_view password);         // false: no such account
    // The role with which the player enters the lobby; created when first requested.
    Role RoleOf(std::string_view name);

    // A token lets a role into the lobby, and back after a lost connection, for up to a day: laptops sleep.
    // A new token replaces it, and a new password ends it. After an update of the server no token is valid,
    // as players learn only at the login that they have to update, too.
    std::string IssueToken(Role role);
    std::optional<Role> CheckToken(std::string_view role, std::string_view token) const;
    void ExtendToken(Role role);
    std::vector<Role> WithNewPassword() const;   // those who haven't logged in with it yet

    // Keeps a player out of the lobby until then, in seconds since 1970.
    void Ban(Role player, std::int64_t until);
    bool Unban(Role player);                     // false: not banned
    std::map<Role, std::int64_t> Bans() const;   // those that aren't over yet

    // Hosts choose a player by the name that others see or, if it is empty, by the number in the log. As
    // names can look alike, they are told all of it: "Bill (player 1001, account bill)".
    std::optional<Role> Find(std::string_view name, Role number) const;
    std::string Describe(Role player) const;

    // Whether the role's token is still unused; true only once.
    bool IsNew(Role role) { return rolesWithUnusedToken_.erase(role) > 0; }

private:
    std::string DigestOf(std::string_view token) const;

    Database& database_;
    const bool startAsBeginners_;
    const int revision_;                    // the server's version
    std::set<Role> rolesWithUnusedToken_;   // only tokens issued since the server's start
};
}   // namespace DevServer
