#pragma once
#include "devserver/database.h"
#include "devserver/passwords.h"
#include "net/messages/answer_codes.h"
#include <optional>
#include <set>

// Who may play. Of passwords and tokens the database has only digests, so that nobody who reads it can log
// in.
namespace DevServer {
using namespace AnswerCode;

using Role = std::int64_t;   // the id of an account's one role on this server

class Accounts {
public:
    // Beginners start at the first level with little; others with enough to try everything.
    explicit Accounts(Database& database, bool beginners = false)
        : database_(database), beginners_(beginners) {}

    bool Register(std::string_view name, std::string_view password);   // false: the name is taken
    bool Register(std::string_view name, const Passwords::Digest& password);
    std::optional<Passwords::Digest>
    PasswordOf(std::string_view name) const;   // none: there is no such account
    // Which the player may enter the lobby with; made when it is asked for first.
    Role RoleOf(std::string_view name);

    // A token lets a role into the lobby, and back after its connection was lost. It lasts for ten minutes,
    // and as long as the role is there. The next one takes its place.
    std::string GiveToken(Role role);
    std::optional<Role> TakeToken(std::string_view role, std::string_view token) const;
    void KeepToken(Role role);
    bool IsNew(Role role) { return given_.erase(role) > 0; }   // his token, which nobody has come in with

private:
    Database& database_;
    const bool beginners_;
    std::set<Role> given_;   // tokens since the server's start, with which their roles haven't come yet
};
}   // namespace DevServer
