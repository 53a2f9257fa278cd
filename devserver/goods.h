#pragma once
#include "base/fields.h"
#include "devserver/accounts.h"
#include "native/battle/skin_ids.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/goods.h"
#include "protocol/messages/named_goods.h"

// What players own, and how it changes hands. Changes are stored in the database, and players in the lobby
// are told.
namespace DevServer {

struct World;

using namespace GoodsId;
using GoodsKind = ShopItemType;

// The kind of something that players wear, derived from its id; also works for items in the bag. Returns Item
// for everything else.
GoodsKind WornKind(int id);

struct Goods {
    GoodsKind kind;
    int id = 0;   // the id of the item, hero and so on; balances have none
    int count = 1;
    HAS_FIELDS;
};

// From a table that has only items: gold if the item stands for it, and so on.
Goods GoodsOf(int item, int count);

constexpr const char* prizeTable = "configs/Shop/prizes.json";   // made from content/prizes.json

bool IsUnique(GoodsKind kind);   // whether it can be owned only once, like heroes and everything that is worn
// What a player gets when given these goods: their price in fragments if the player already has them, or if
// they don't exist.
Goods SubstituteFor(World& world, Role role, const Goods& goods);
Goods Give(World& world, Role role, const Goods& goods);   // returns what the player got
// Takes goods from the player, and tells them. Returns false, and takes nothing, if the player has too few.
[[nodiscard]] bool Take(World& world, Role role, const Goods& goods);
[[nodiscard]] AnswerCode::Code Pay(World& world, Role role, const Goods& price);
int RandomBelow(int sides);                               // for prizes; from 0, and impossible to predict
int Owned(World& world, Role role, const Goods& goods);   // ignores the count; at most 1 for heroes

bool Exists(const Goods& goods);         // false for heroes that have been removed, and for their skins
Goods OrFragments(const Goods& goods);   // the same goods, or fragments if they don't exist

// Writes goods into a message's reward record.
template <class Record> void Describe(const Goods& goods, Record& record) {
    const Goods existing = OrFragments(goods);
    record.Type = int(existing.kind);
    record.Data = existing.id;
    record.Num = existing.count;
}

// The price of a hero or skin in fragments; for any other look, what replaces it if the player has it
// already.
Goods FragmentsFor(GoodsKind kind);

void GiveStarters(Database& database, Role role, bool isBeginner);   // what players start with; given once
}   // namespace DevServer
