/*
 * Builds the public view of a role from the database and derives its levels from stored totals.
 * One query gathers the role, its nameplate and its ladder row; the paid total and the scores then
 * become levels. The lookup by text only converts the id and uses the lookup by number.
 */
#include "devserver/player.h"
#include "base/numbers.h"
#include "base/regex.h"
#include "base/text.h"
#include "devserver/ladder.h"
#include "devserver/service.h"
#include "devserver/tables.h"

namespace DevServer {

struct VipLevel {
    int vipExp = 0;   // each diamond that a player pays for is a point
    HAS_FIELDS;
};
FIELDS(VipLevel, COLUMN(vipExp))

static const Table<VipLevel> vipLevels("configs/Item/Vip/vipItems.json");

// Counts the thresholds reached, so the order of the table doesn't matter: with thresholds 0, 10
// and 50, a total of 10 gives 2.
int VipLevelOf(int paid) {
    return int(
        std::ranges::count_if(*vipLevels, [&](const VipLevel& level) { return level.vipExp <= paid; }));
}

bool IsName(std::string_view text, std::size_t maxLength) {
    // Controls, line breaks, invisible characters, and the beginning of markup.
    static const Regex refused("[\\p{Cc}\\p{Zl}\\p{Zp}\\p{Default_Ignorable_Code_Point}<]");
    // Empty text and text of spaces alone fail the first test.
    return text.find_first_not_of(' ') != text.npos && Utf16Length(text) <= maxLength &&
           !refused.IsMatch(text);
}

std::optional<Player> FindPlayer(Database& database, Role role) {
    // The left joins keep roles that have no nameplate or no ladder row for the last season in the
    // list. Followers are counted for voice actors only.
    Rows found = database.Query(
        "SELECT name, lookFace, headFrame, sex, level, paid, customLookFace, headgear, auth, score, highest, "
        "voice, CASE auth WHEN ?3 THEN (SELECT count(*) FROM followers WHERE actor = id) END FROM roles "
        "LEFT JOIN nameplates ON nameplates.role = id LEFT JOIN ladder ON ladder.role = id AND season = ?2 "
        "WHERE id = ?1 AND name NOT NULL",
        role, Seasons().back().id, int(Player::voiceActor));
    if (!found.Next()) return std::nullopt;
    Player player;
    int paid = 0, score = 0, highest = 0;
    found.Into(player.name, player.lookFace, player.headFrame, player.sex, player.level, paid,
               player.customLookFace, player.headgear, player.auth, score, highest, player.voice,
               player.fans);
    player.id = role;
    if (!player.headFrame) player.headFrame = Player::firstHeadFrame;
    player.vipLevel = VipLevelOf(paid);
    player.ladderLevel = Ladder::LevelOf(score);
    // The larger value is used because the stored highest score may be below the current one.
    player.maxLadderLevel = Ladder::LevelOf(std::max(score, highest));
    return player;
}

std::optional<Player> FindPlayer(Database& database, std::string_view role) {
    // Text that isn't a number is looked up as role 0.
    return FindPlayer(database, ParseNumber<Role>(role).value_or(0));
}

int PraisesOf(Database& database, Role role) {
    return Number(database.Query("SELECT count(*) FROM praises WHERE target = ?", role));
}
}   // namespace DevServer
