#include "devserver/player.h"
#include "base/numbers.h"
#include "devserver/goods.h"

namespace DevServer {
std::optional<Player> FindPlayer(Database& database, Role role) {
    Rows found = database.Query(
        "SELECT name, lookFace, headFrame, sex, level, paid, customLookFace FROM roles WHERE id = ? AND name "
        "NOT NULL",
        role);
    if (!found.Next()) return std::nullopt;
    return Player{role,
                  found.Text(0),
                  int(found.Number(1)),
                  int(found.Number(2)) ? int(found.Number(2)) : Player::firstHeadFrame,
                  int(found.Number(3)),
                  int(found.Number(4)),
                  VipLevelOf(int(found.Number(5))),
                  found.Text(6)};
}
std::optional<Player> FindPlayer(Database& database, std::string_view role) {
    return FindPlayer(database, parseNumber<Role>(role).value_or(0));
}
}   // namespace DevServer
