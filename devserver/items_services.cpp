/*
 * Answers requests about a player's items, the statuses that some of them bring, and pets. The
 * lasting state is in the database tables items, statuses and pets, while prices, contents and pet
 * levels come from two JSON files. Handlers check the request first, then Take what it costs, and
 * only then give goods or raise a level; Take can fail, and its result decides whether to go on.
 * Changes that a client has to show are pushed to it besides the answer.
 */
#include "base/format.h"
#include "base/numbers.h"
#include "base/system_time.h"
#include "devserver/activities.h"
#include "devserver/items.h"
#include "devserver/legions.h"
#include "devserver/player.h"
#include "devserver/progress.h"
#include "devserver/records.h"
#include "devserver/service.h"
#include "devserver/tables.h"
#include "protocol/messages/item_use.h"
#include "protocol/messages/items.h"
#include "protocol/messages/observe.h"
#include "protocol/messages/pets.h"
#include "protocol/messages/player_states.h"
#include "protocol/messages/role.h"

// The player's bag and pets.
namespace DevServer {
FIELDS(ItemKind, COLUMN(id), COLUMN(name), FIELD(price), FIELD_AS("expendCoinNum", openingPrice),
       FIELD_AS("subTypeString", kinds), FIELD_AS("heroAndSkinId", ids), FIELD_AS("buyNumber", counts))
FIELDS(PetKind::Level, COLUMN_AS("needCount", stones), COLUMN_AS("moveSpeed", speed))
FIELDS(PetKind, COLUMN(id), COLUMN_AS("levelsData", levels))

namespace {
using namespace AnswerCode;
using namespace GameMsg;

const Table<ItemKind> itemKinds([] {
    std::vector<ItemKind> kinds = ReadTable<ItemKind>("configs/Item/Prop/propitems.json", "datas");
    for (const ItemKind& kind : kinds) kind.Contents();   // throws before any player opens it
    return kinds;
});
const Table<PetKind> petKinds("configs/Item/Pet/petitems.json");

// The item in a stack, if the player has at least `count` of it; otherwise none.
std::optional<int> HeldItem(World& world, Connection& client, int stack, int count) {
    // The role in the condition limits players to their own stacks. The count needs its own check
    // below, because zero or a negative number would satisfy "count >= ?" for any stack.
    Rows row = world.database.Query("SELECT item FROM items WHERE id = ? AND role = ? AND count >= ?", stack,
                                    *client.role, count);
    return count > 0 && row.Next() ? std::optional(int(row.Number(0))) : std::nullopt;
}

Code QueryItems(World& world, Connection& client, const ItemQueryRequest&, ItemQueryResponse& answer) {
    for (Rows stack = world.database.Query("SELECT id, item, count FROM items WHERE role = ? AND kind = ? "
                                           "AND count > 0",
                                           *client.role, int(GoodsKind::Item));
         stack.Next();) {
        auto& item = answer.Items.emplace_back();
        stack.Into(item.Id, item.ItemType, item.StackNum);
    }
    return Done;
}

Code SellItem(World& world, Connection& client, const ItemSellRequest& request, ItemSellResponse&) {
    const auto item = HeldItem(world, client, request.ItemId, request.SellNum);
    // A missing stack is looked up as item 0, which ends in price 0 and a refusal as long as the
    // table has no such item for sale. So *item is read only when there is one.
    const int price = ItemKindOf(item.value_or(0)).price;
    if (!price || !Take(world, *client.role, {GoodsKind::Item, *item, request.SellNum})) return Refused;
    Give(world, *client.role, {GoodsKind::Gold, 0, price * request.SellNum});
    return Done;
}

// ---- Using items

// The number of battles left or the end, in seconds since 1970, by kind.
std::map<int, int> StatusesOf(World& world, Role role) {
    std::map<int, int> statuses;
    for (Rows row = world.database.Query("SELECT type, timeBar FROM statuses WHERE role = ?", role);
         row.Next();)
        statuses[int(row.Number(0))] = int(row.Number(1));
    // Not stored but worked out on each call: 1 until the player's first win of the day, then 0.
    statuses[PropStatusType::FirstWin] = !HasWonToday(world, role);
    return statuses;
}

template <class Record> void Tell(int type, int timeBar, Record& status) {
    constexpr int bonusPercent = 100;
    status.Type = type;
    status.TimeBar = timeBar;
    status.Effect1 = bonusPercent;
}

// Extends what is left, or starts from begin if that is later. For a status ending at 1500, at
// time 1000, a day more gives 1500 + 86400 = 87900; had it ended at 900, 1000 + 86400 = 87400.
// Battles are counted from begin 0, so 2 left and 3 more make 5.
void AddStatus(World& world, Connection& client, int type, int begin, int amount) {
    world.database.Do(
        "INSERT INTO statuses (role, type, timeBar) VALUES (?1, ?2, ?3 + ?4) ON CONFLICT DO UPDATE "
        "SET timeBar = max(timeBar, ?3) + ?4",
        *client.role, type, begin, amount);
    TellStatuses(world, *client.role);
}

Code Rename(World& world, Connection& client, const std::string& name) {
    if (!IsName(name, 14)) return Refused;
    // OR IGNORE skips the row when the name breaks a uniqueness rule, so no changed row means that
    // somebody else has it.
    if (!world.database.Do("UPDATE OR IGNORE roles SET name = ? WHERE id = ?", name, *client.role))
        return NameTaken;
    PushRoleUpdate push;
    push.Name = name;
    client.Push(push);
    return Done;
}

// What an item contains, apart from other effects.
std::vector<Goods> Contents(int item, int count) {
    std::vector<Goods> contents = ItemKindOf(item).Contents();
    for (Goods& goods : contents) goods.count *= count;
    return contents;
}

// Finds the item in the stack, works out its goods, applies its special effect, then takes it and
// gives the goods. It is a template because single and grouped uses have different message types
// with the same fields.
template <class Request, class Answer>
Code Use(World& world, Connection& client, const Request& request, Answer& answer) {
    constexpr int day = 24 * 60 * 60, maxCount = 99;
    const int count = request.Num;
    // For chests, Num is the amount of the chosen reward, not the number of chests.
    const auto isChest = HeldItem(world, client, request.ItemId, 1) == Chest;
    const auto item = isChest ? Chest : HeldItem(world, client, request.ItemId, count);
    // The limit also keeps products small: 99 experience cards are 99 * 86400 = 8,553,600 seconds.
    // A chest is exempt, as its Num multiplies nothing here.
    if (!item || (!isChest && count > maxCount)) return Refused;
    std::vector<Goods> goods = Contents(*item, isChest ? 1 : count);
    switch (*item) {
    case BagOfGold:
    case GiftBox: break;
    case SealedChest:
        if (!Take(world, *client.role, {GoodsKind::Gold, 0, ItemKindOf(*item).openingPrice * count}))
            return Refused;
        break;
    case Chest: {
        // Param is the position of the chosen reward, counted from 0: with 4 rewards, 0 to 3 are
        // valid. Parsing as unsigned rules out negative positions, and the size is checked before
        // goods is indexed.
        const auto choice = ParseNumber<unsigned>(*request.Param);
        if (!choice || *choice >= goods.size()) return Refused;
        goods = {goods[*choice]};
        break;
    }
    case GoldCard: AddStatus(world, client, PropStatusType::GoldTimes, 0, 3 * count); break;
    case ExpCard:
        AddStatus(world, client, PropStatusType::ExpTime, int(SystemTime::UtcSeconds()), day * count);
        break;
    case RenameCard:
        // An unusable or taken name returns here, before the card is taken, so the player keeps
        // it.
        if (const Code code = Rename(world, client, *request.Param)) return code;
        break;
    case LegionRenameCard:
        if (const Code code = RenameLegion(world, *client.role, *request.Param)) return code;
        break;
    default:
        if (WornKind(*item) == GoodsKind::Item) return Refused;
        goods = {{WornKind(*item), *item}};
    }
    // The effects above have already happened by now. A new case in the switch must therefore make
    // its own refusals before it changes anything.
    if (!Take(world, *client.role, {GoodsKind::Item, *item, isChest ? 1 : count})) return Refused;
    GiveAll(world, *client.role, goods, answer.Gift);
    return Done;
}

Code UseItem(World& world, Connection& client, const ItemUseRequest& request, ItemUseResponse& answer) {
    return Use(world, client, request, answer);
}

// Each entry gets its own code, and the whole request is Done even if some are refused. Entries
// run in order and share the stock: two that each use 2 from a stack of 3 give one success and one
// refusal.
Code UseItems(World& world, Connection& client, const ItemUseGroupItemRequest& request,
              ItemUseGroupItemResponse& answer) {
    for (const auto& item : request.Items) {
        auto& result = answer.Res.emplace_back();
        result.Code = Use(world, client, item, result);
    }
    return Done;
}

Code OpenGifts(World& world, Connection& client, const ItemUseMultiGiftRequest& request,
               ItemUseMultiGiftResponse& answer) {
    for (const auto& gift : request.Items) {
        // ItemId is the kind of item here, not a stack as in Use, so Take can be called without
        // HeldItem.
        if (gift.ItemId != GiftBox || gift.Num <= 0 || gift.Num > 99 ||
            !Take(world, *client.role, {GoodsKind::Item, gift.ItemId, gift.Num}))
            return Refused;
        GiveAll(world, *client.role, Contents(gift.ItemId, gift.Num), answer.Gift);
    }
    return Done;
}

Code QueryStatuses(World& world, Connection& client, const UserQueryStatusesRequest&,
                   UserQueryStatusesResponse& answer) {
    for (const auto& [type, timeBar] : StatusesOf(world, *client.role))
        Tell(type, timeBar, answer.Statuses.emplace_back());
    return Done;
}

// ---- Pets

Code QueryPets(World& world, Connection& client, const PetQueryRequest&, PetQueryResponse& answer) {
    for (Rows pet =
             world.database.Query("SELECT pet, name, level, expires FROM pets WHERE role = ?", *client.role);
         pet.Next();) {
        auto& entry = answer.Pets.emplace_back();
        pet.Into(entry.PetId, entry.Name, entry.Level, entry.ExpireTime);
    }
    return Done;
}

Code UpgradePet(World& world, Connection& client, const PetUpgradeRequest& request, PetUpgradeResponse&) {
    const PetKind* const kind = PetKindOf(request.PetId);
    Rows pet = world.database.Query("SELECT level FROM pets WHERE role = ? AND pet = ?", *client.role,
                                    request.PetId);
    // Levels count from 1, and levels[level - 1] holds the price of the next one. With 5 levels, a
    // pet at level 4 pays levels[3].stones to reach 5, and at 5 it is refused. Next must succeed
    // before Number can be read.
    if (!kind || !pet.Next() || pet.Number(0) >= std::ssize(kind->levels)) return Refused;
    const int level = int(pet.Number(0));
    if (!Take(world, *client.role, {GoodsKind::Item, PetStone, kind->levels[level - 1].stones}))
        return Refused;
    world.database.Do("UPDATE pets SET level = level + 1 WHERE role = ? AND pet = ?", *client.role,
                      request.PetId);
    PushPetUpdate push;
    push.PetId = request.PetId;
    push.Level = level + 1;
    client.Push(push);
    return Done;
}

Code ShowPets(World& world, Connection&, const ObserveAllPetsRequest& request,
              ObserveAllPetsResponse& answer) {
    // A target that isn't a number becomes role 0, so the request still ends in Done, normally
    // with no pets.
    for (Rows pet = world.database.Query("SELECT pet, name, level FROM pets WHERE role = ?",
                                         ParseNumber<Role>(*request.TargetId).value_or(0));
         pet.Next();) {
        auto& entry = answer.ArrPets.emplace_back();
        pet.Into(entry.PetId, entry.Name, entry.Level);
    }
    return Done;
}

Code RenamePet(World& world, Connection& client, const PetChangeNameRequest& request,
               PetChangeNameResponse&) {
    // No changed row means that the player doesn't have this pet.
    if (!IsName(*request.PetName, 8) ||
        !world.database.Do("UPDATE pets SET name = ? WHERE role = ? AND pet = ?", *request.PetName,
                           *client.role, request.PetId))
        return Refused;
    PushPetUpdate push;
    push.PetId = request.PetId;
    push.Name = request.PetName;
    client.Push(push);
    return Done;
}

// A handler is reached only if it is listed here; its parameter types tell which request and
// answer it serves.
constexpr Service services[] = {
    On<QueryItems>(),    On<SellItem>(),  Nothing<ItemSortAllResponse>(),
    On<UseItem>(),       On<UseItems>(),  On<OpenGifts>(),
    On<QueryStatuses>(), On<QueryPets>(), On<UpgradePet>(),
    On<ShowPets>(),      On<RenamePet>(),
};
}   // namespace

std::span<const Service> ItemsServices() { return services; }

// The three lists run in parallel: kinds 2, 2 with ids 1001, 1002 and counts 1, 3 give one of 1001
// and three of 1002. Lists of different lengths throw, which happens while the table is loaded.
std::vector<Goods> ItemKind::Contents() const {
    const std::vector<int> kindNumbers = ParseNumbers(kinds), idNumbers = ParseNumbers(ids),
                           countNumbers = ParseNumbers(counts);
    if (idNumbers.size() != kindNumbers.size() || countNumbers.size() != kindNumbers.size())
        throw std::runtime_error(
            Format("Item {0} in propitems.json needs an id and a count for each kind", id));
    std::vector<Goods> contents;
    for (std::size_t i = 0; i < kindNumbers.size(); ++i)
        contents.push_back({GoodsKind(kindNumbers[i]), idNumbers[i], countNumbers[i]});
    return contents;
}

// Returns a copy; an unknown item gives a default one with price 0, so callers need no null check.
ItemKind ItemKindOf(int item) {
    const auto kind = std::ranges::find(*itemKinds, item, &ItemKind::id);
    return kind == itemKinds->end() ? ItemKind() : *kind;
}

// The pointer leads into the table, which keeps ownership.
const PetKind* PetKindOf(int pet) {
    const auto kind = std::ranges::find(*petKinds, pet, &PetKind::id);
    return kind == petKinds->end() ? nullptr : &*kind;
}

// Sends one push for each status, including the computed FirstWin, with the same values that
// QueryStatuses answers.
void TellStatuses(World& world, Role role) {
    for (const auto& [type, timeBar] : StatusesOf(world, role)) {
        PushStatusesUpsert push;
        Tell(type, timeBar, push);
        PushNews(world, role, push, type);
    }
}
}   // namespace DevServer
