/*
 * Lets a client give goods to its own player by a text command, provided that the option
 * cheatsAllowed is on. Command splits the text at spaces, finds the first word in `awards`, and
 * passes kind, id and amount on to Give.
 */
#include "base/numbers.h"
#include "base/text.h"
#include "devserver/goods.h"
#include "devserver/service.h"
#include "devserver/world.h"
#include "protocol/messages/developer_commands.h"

using namespace AnswerCode;
using namespace GameMsg;

namespace DevServer {
namespace {
// Commands such as "awardHero 1005" or "addItem 103011 20" give the player these goods.
constexpr struct {
    std::string_view name;
    GoodsKind kind;
    bool isBalance;   // the first number is the amount; otherwise it is the id, and the second one the amount
} awards[] = {{"awardMoney", GoodsKind::Gold, true},    {"awardEmoney", GoodsKind::Diamonds, true},
              {"awardHero", GoodsKind::Hero, false},    {"awardSkin", GoodsKind::Skin, false},
              {"addItem", GoodsKind::Item, false},      {"addItemByType", GoodsKind::Item, false},
              {"addRuneByType", GoodsKind::Rune, false}};

Code Command(World& world, Connection& client, const PmCommandRequest& request, PmCommandResponse&) {
    constexpr int maxAmount = 100'000'000;
    const std::vector<std::string> words = SplitNonEmpty(*request.PmCmd, " ");
    if (!world.options.cheatsAllowed || words.empty()) return Refused;
    // A missing or unreadable number counts as 1, and others are forced into the range from 1 to
    // maxAmount, so "0" gives 1. This holds for ids as well as amounts.
    const auto number = [&](std::size_t i) {
        return std::clamp(i < words.size() ? ParseNumber<int>(words[i]).value_or(1) : 1, 1, maxAmount);
    };
    for (const auto& award : awards) {
        if (award.name != words[0]) continue;
        // "awardMoney 500" becomes gold with id 0 and amount 500, while "awardHero 1005" becomes
        // hero 1005 with amount 1.
        Give(world, *client.role,
             award.isBalance ? Goods{award.kind, 0, number(1)} : Goods{award.kind, number(1), number(2)});
        return Done;
    }
    return NothingToDo;
}

constexpr Service rows[] = {On<Command>()};
}   // namespace

std::span<const Service> DevelopersServices() { return rows; }
}   // namespace DevServer
