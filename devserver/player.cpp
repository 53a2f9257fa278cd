#include "devserver/player.h"
#include "base/numbers.h"
#include "base/text.h"
#include "devserver/goods.h"
#include "devserver/ladder.h"
#include "devserver/service.h"

namespace DevServer {
bool IsName(std::string_view text, std::size_t maxLength) {
    static constexpr std::pair<char32_t, char32_t> refused[] = {
        {0, 0x1F},        {'<', '<'},       {0x7F, 0x9F},     {0xAD, 0xAD},
        {0x200B, 0x200F}, {0x2028, 0x202E}, {0x2060, 0x206F}, {0xFEFF, 0xFEFF}};
    if (text.find_first_not_of(' ') == text.npos || Utf16Length(text) > maxLength) return false;
    while (!text.empty()) {
        const char32_t c = TakeCharacter(text);
        for (const auto& [first, last] : refused)
            if (c >= first && c <= last) return false;
    }
    return true;
}

std::optional<Player> FindPlayer(Database& database, Role role) {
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
    player.maxLadderLevel = Ladder::LevelOf(std::max(score, highest));
    return player;
}

std::optional<Player> FindPlayer(Database& database, std::string_view role) {
    return FindPlayer(database, parseNumber<Role>(role).value_or(0));
}

int PraisesOf(Database& database, Role role) {
    return Number(database.Query("SELECT count(*) FROM praises WHERE target = ?", role));
}
}   // namespace DevServer
