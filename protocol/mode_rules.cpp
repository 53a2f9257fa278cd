/*
 * Answers questions about a game mode from a single table, with one row for each mode: its map and
 * a set of trait bits. Each public function looks up the row and tests either the map or one bit,
 * so a new mode needs only a new row.
 */
#include "protocol/mode_rules.h"
#include <algorithm>

namespace MobaRoom {
namespace {
using enum RoomType;
// Each trait is a bit of its own, so that a mode can combine them with |. A new one must be the
// next power of two.
enum Trait { ranked = 1, draft = 2, custom = 4, tournament = 8, againstComputer = 16 };

struct Rules {
    RoomType type = NONE;
    int map = 0, traits = 0;
};

constexpr Rules modes[] = {
    {Custom5V5, MapId::ThreeLanes, custom},
    {Match5V5, MapId::ThreeLanes},
    {MatchAI5V5, MapId::ThreeLanes, againstComputer},
    {Training},   // each lesson has its own map
    {CustomSingle, MapId::OneLane, custom},
    {MatchSingle, MapId::OneLane},
    {MatchRank, MapId::ThreeLanes, ranked},
    {T5V5_RANK_BP, MapId::ThreeLanes, ranked | draft},
    {T5V5_RANK_BP_CUSTOM, MapId::ThreeLanes, custom | draft},
    {Match1V1, MapId::Duel},
    {Custom1V1, MapId::Duel, custom},
    {FireMatch5V5, MapId::FireMatch},
    {Competition, MapId::ThreeLanes, tournament},
    {CompetitionBp, MapId::ThreeLanes, tournament | draft},
    {CpCustom, MapId::ThreeLanes, tournament | custom},
    {CpCustomBp, MapId::ThreeLanes, tournament | custom | draft},
};

Rules RulesOf(RoomType type) {
    const auto mode = std::ranges::find(modes, type, &Rules::type);
    // A mode without a row gets map 0 and no traits, so the questions about its traits are
    // answered with no.
    return mode == std::end(modes) ? Rules() : *mode;
}

bool Has(RoomType type, Trait trait) { return RulesOf(type).traits & trait; }
}   // namespace

int MapOf(RoomType type) { return RulesOf(type).map; }
bool IsDuel(RoomType type) { return MapOf(type) == MapId::Duel; }
bool HasOneLane(RoomType type) { return MapOf(type) == MapId::OneLane; }
bool IsFireMatch(RoomType type) { return MapOf(type) == MapId::FireMatch; }
bool IsRanked(RoomType type) { return Has(type, ranked); }
bool HasDraft(RoomType type) { return Has(type, draft); }
bool IsAgainstComputer(RoomType type) { return Has(type, againstComputer); }
bool IsCustom(RoomType type) { return Has(type, custom); }
bool IsTournament(RoomType type) { return Has(type, tournament); }
// CpCustom has both traits and is therefore no cup, while Competition is one.
bool IsCup(RoomType type) { return IsTournament(type) && !IsCustom(type); }

std::vector<int> NumbersOf(bool (*kind)(RoomType)) {
    std::vector<int> numbers;
    // The numbers come in the order of the table: IsRanked gives those of MatchRank and
    // T5V5_RANK_BP.
    for (const Rules& mode : modes)
        if (kind(mode.type)) numbers.push_back(int(mode.type));
    return numbers;
}
}   // namespace MobaRoom
