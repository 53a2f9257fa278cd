#include "protocol/server_style.h"
#include <cstdio>
#include <cstdlib>

namespace GameMsg {
namespace {
ServerStyle StyleByName(const char* name) {
    static constexpr const char* names[] = {"usual", "brief", "reversed", "response-first", "swapped"};
    const auto* const found = std::ranges::find(names, std::string_view(name ? name : *names));
    if (found != std::end(names)) return ServerStyle(found - names);
    // Clients start all the same.
    std::fputs("SERVER_STYLE must be usual, brief, reversed, response-first or swapped\n", stderr);
    return ServerStyle::Usual;
}

// Lists, by key or by the record that contains them, in which the client finds elements by index: the seats
// of a room, the sides of a match, the pairings of a cup, the steps of the ladder, the places of the dice
// board, the meals of a day, the prices of one draw and of ten.
constexpr std::string_view placed[] = {"roomersInfo",
                                       "roomerIds",
                                       "cpTeamsInfo",
                                       "sparismInfo",
                                       "lottery",
                                       "rewardInfo",
                                       "ladderSeasons",
                                       "runePages",
                                       "battleStatistics",
                                       "QueryCpVersusListResponse::MsgVersusList",
                                       "QueryRichManInfoResponse::_RichMan",
                                       "QueryAllActivityResponse::_LimitedDateLogin"};
// Records for which the client checks which fields are present, because 0 or an empty list has a meaning
// there.
constexpr std::string_view partial[] = {"LegionQueryMyLegionInfoResponse::_MemberInfo",
                                        "GetFriendFocusVaTop100Response", "GetWorldFocusVaTop100Response"};
}   // namespace
std::atomic<ServerStyle> serverStyle = StyleByName(std::getenv("SERVER_STYLE"));

bool HasValue(const Shape& shape, const void* value, std::int32_t usual) {
    if (shape.kind == Kind::List) return shape.list->size(value) > 0;
    if (shape.kind == Kind::Record)
        return std::ranges::any_of(shape.record->fields, [&](const ::Field& field) {
            return HasValue(*field.shape, At(value, field));
        });
    return WithType(shape.kind, [&]<class T>(Type<T>) {
        if constexpr (std::is_arithmetic_v<T>)
            return *static_cast<const T*>(value) != T(usual);
        else
            return !IsNullOrEmpty(*static_cast<const T*>(value));
    });
}

bool OrderMatters(const FieldTable& table, const ::Field& list) {
    return std::ranges::count(placed, list.key) || std::ranges::count(placed, table.name);
}

bool AbsenceMatters(const FieldTable& table) { return std::ranges::count(partial, table.name); }
}   // namespace GameMsg
