#include "base/numbers.h"
#include "base/system_time.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "net/messages/item_use.h"
#include "net/messages/items.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/pets.h"
#include "net/messages/role.h"

// The player's bag and pets. Everybody begins with a few of each; a stack that is used up keeps its id.
namespace DevServer {
namespace {
using namespace GameMsg;

// As the client's table of items has them.
enum Item {
    BagOfGold = 1,
    Chest = 2,
    OldKey = 3,
    GiftBox = 4,
    GoldCard = 101000,
    ExpCard = 102020,
    RenameCard = 103000,
    PetStone = 103010,
    Horn = 103011,
    AllHeroCard = 103031
};
constexpr struct {
    int item, count, price;
} starters[] = {
    {BagOfGold, 3, 400}, {Chest, 1, 0},      {OldKey, 1, 20},   {GiftBox, 2, 0}, {GoldCard, 2, 50},
    {ExpCard, 1, 50},    {RenameCard, 1, 0}, {PetStone, 40, 5}, {Horn, 5, 0},    {AllHeroCard, 1, 0},
};

enum Kind { Gold = 2, Prop = 3 };
struct Goods {
    int type, data, num;
};
template <class List> void Tell(List& list, const Goods& goods) {
    auto& told = AddTo(list);
    told.Type = goods.type;
    told.Data = goods.data;
    told.Num = goods.num;
}

// Puts so many into the bag, or takes them out.
void Put(World& world, Connection& client, int item, int count) {
    Rows stack = world.database.Query("INSERT INTO items (role, item, count) VALUES (?, ?, ?) ON CONFLICT DO "
                                      "UPDATE SET count = count + excluded.count RETURNING id, count",
                                      *client.role, item, count);
    stack.Next();
    const int id = int(stack.Number(0)), now = int(stack.Number(1));
    if (now == 0) {
        PushItemDel gone;
        gone.Id = id;
        client.Push(ELobbyMsgProto::PushItemDel, gone);
    } else if (now == count) {
        PushItemAdd added;
        added.Id = id;
        added.ItemType = item;
        added.StackNum = now;
        client.Push(ELobbyMsgProto::PushItemAdd, added);
    } else {
        PushItemUpdate changed;
        changed.Id = id;
        changed.StackNum = now;
        client.Push(ELobbyMsgProto::PushItemUpdate, changed);
    }
}
void Give(World& world, Connection& client, const Goods& goods) {
    if (goods.type == Prop) return Put(world, client, goods.data, goods.num);
    Rows role = world.database.Query("UPDATE roles SET money = money + ? WHERE id = ? RETURNING money",
                                     goods.num, *client.role);
    role.Next();
    PushRoleUpdate change;
    change.Money = int(role.Number(0));
    client.Push(ELobbyMsgProto::PushRoleUpdate, change);
}
// What that stack holds, if the player has so many of it. None: he hasn't.
std::optional<int> Held(World& world, Connection& client, int stack, int count) {
    Rows held = world.database.Query("SELECT item FROM items WHERE id = ? AND role = ? AND count >= ?", stack,
                                     *client.role, count);
    return count > 0 && held.Next() ? std::optional(int(held.Number(0))) : std::nullopt;
}

int QueryItems(World& world, Connection& client, const ItemQueryRequest&, ItemQueryResponse& answer) {
    for (const auto& [item, count, price] : starters)
        world.database.Do("INSERT OR IGNORE INTO items (role, item, count) VALUES (?, ?, ?)", *client.role,
                          item, count);
    for (Rows stack = world.database.Query("SELECT id, item, count FROM items WHERE role = ? AND count > 0",
                                           *client.role);
         stack.Next();) {
        auto& told = AddTo(answer.Items);
        told.Id = int(stack.Number(0));
        told.ItemType = int(stack.Number(1));
        told.StackNum = int(stack.Number(2));
    }
    return Done;
}
int SellItem(World& world, Connection& client, const ItemSellRequest& request, ItemSellResponse&) {
    const auto item = Held(world, client, request.ItemId, request.SellNum);
    const auto* const known =
        std::ranges::find(starters, item.value_or(0), [](auto& row) { return row.item; });
    if (known == std::end(starters) || known->price == 0) return Refused;
    Put(world, client, *item, -request.SellNum);
    Give(world, client, {Gold, 0, known->price * request.SellNum});
    return Done;
}

// ---- Using them

void AddStatus(World& world, Connection& client, int type, int begin, int more) {
    Rows status = world.database.Query(
        "INSERT INTO statuses (role, type, timeBar) VALUES (?1, ?2, ?3 + ?4) ON CONFLICT DO UPDATE SET "
        "timeBar = max(timeBar, ?3) + ?4 RETURNING timeBar",
        *client.role, type, begin, more);
    status.Next();
    PushStatusesUpsert push;
    push.Type = type;
    push.TimeBar = int(status.Number(0));
    push.Effect1 = 100;
    client.Push(ELobbyMsgProto::PushStatusesUpsert, push);
}
int Rename(World& world, Connection& client, const std::string& name) {
    if (name.empty() || Utf16Length(name) > 14) return Refused;
    if (!world.database.Do("UPDATE OR IGNORE roles SET name = ? WHERE id = ?", name, *client.role))
        return NameTaken;
    PushRoleUpdate change;
    change.Name = name;
    client.Push(ELobbyMsgProto::PushRoleUpdate, change);
    return Done;
}

// Whatever else an item does, this is what it holds.
std::vector<Goods> Contents(int item, int count) {
    if (item == BagOfGold) return {{Gold, 0, 500 * count}};
    if (item == GiftBox) return {{Prop, GoldCard, count}, {Prop, Horn, 2 * count}};
    return {};
}
template <class Request, class Answer>
int Use(World& world, Connection& client, const Request& request, Answer& answer) {
    constexpr int goldTimes = 1011, expTime = 1022, day = 24 * 60 * 60, most = 99;
    const int count = request.Num;
    // Of a chest the client tells how many of the reward it holds.
    const auto chest = Held(world, client, request.ItemId, 1) == Chest;
    const auto item = chest ? Chest : Held(world, client, request.ItemId, count);
    if (!item || count > most) return Refused;
    std::vector<Goods> goods = Contents(*item, count);
    switch (*item) {
    case BagOfGold:
    case GiftBox: break;
    case Chest: {
        constexpr Goods offer[] = {{Prop, BagOfGold, 1}, {Prop, GiftBox, 6}, {Gold, 0, 11}};
        const auto choice = parseNumber<unsigned>(*request.Param);
        if (!choice || *choice >= std::size(offer)) return Refused;
        goods = {offer[*choice]};
        break;
    }
    case GoldCard: AddStatus(world, client, goldTimes, 0, 3 * count); break;
    case ExpCard: AddStatus(world, client, expTime, int(SystemTime::Utc() / 1000), day * count); break;
    case RenameCard:
        if (const int code = Rename(world, client, *request.Param)) return code;
        break;
    default: return Refused;
    }
    Put(world, client, *item, chest ? -1 : -count);
    for (const Goods& given : goods) {
        Give(world, client, given);
        Tell(answer.Gift, given);
    }
    return Done;
}
int UseItem(World& world, Connection& client, const ItemUseRequest& request, ItemUseResponse& answer) {
    return Use(world, client, request, answer);
}
int UseItems(World& world, Connection& client, const ItemUseGroupItemRequest& request,
             ItemUseGroupItemResponse& answer) {
    for (const auto& item : request.Items) {
        auto& result = AddTo(answer.Res);
        result.Code = Use(world, client, item, result);
    }
    return Done;
}
int OpenGifts(World& world, Connection& client, const ItemUseMultiGiftRequest& request,
              ItemUseMultiGiftResponse& answer) {
    for (const auto& gift : request.Items) {
        Rows stack = world.database.Query("SELECT id FROM items WHERE role = ? AND item = ?", *client.role,
                                          gift.ItemId);
        if (gift.ItemId != GiftBox || gift.Num > 99 || !stack.Next() ||
            !Held(world, client, int(stack.Number(0)), gift.Num))
            return Refused;
        Put(world, client, gift.ItemId, -gift.Num);
        for (const Goods& given : Contents(gift.ItemId, gift.Num)) {
            Give(world, client, given);
            Tell(answer.Gift, given);
        }
    }
    return Done;
}
int QueryStatuses(World& world, Connection& client, const UserQueryStatusesRequest&,
                  UserQueryStatusesResponse& answer) {
    for (Rows status =
             world.database.Query("SELECT type, timeBar FROM statuses WHERE role = ?", *client.role);
         status.Next();) {
        auto& told = AddTo(answer.Statuses);
        told.Type = int(status.Number(0));
        told.TimeBar = int(status.Number(1));
        told.Effect1 = 100;
    }
    return Done;
}

// ---- Pets

int QueryPets(World& world, Connection& client, const PetQueryRequest&, PetQueryResponse& answer) {
    constexpr int trial = 3 * 24 * 60 * 60;
    const std::int64_t now = SystemTime::Utc() / 1000;
    for (const auto& [pet, name, expires] :
         {std::tuple(1, "Foxy", std::int64_t(0)), std::tuple(2, "Hoot", now + trial)})
        world.database.Do("INSERT OR IGNORE INTO pets (role, pet, name, expires) VALUES (?, ?, ?, ?)",
                          *client.role, pet, name, expires);
    for (Rows pet =
             world.database.Query("SELECT pet, name, level, expires FROM pets WHERE role = ?", *client.role);
         pet.Next();) {
        auto& told = AddTo(answer.Pets);
        told.PetId = int(pet.Number(0));
        told.Name = pet.Text(1);
        told.Level = int(pet.Number(2));
        told.ExpireTime = int(pet.Number(3));
    }
    return Done;
}
int UpgradePet(World& world, Connection& client, const PetUpgradeRequest& request, PetUpgradeResponse&) {
    constexpr int highest = 5, stonesPerLevel = 5;
    Rows pet = world.database.Query("SELECT level, (SELECT id FROM items WHERE role = ?1 AND item = ?3) FROM "
                                    "pets WHERE role = ?1 AND pet = ?2 AND level < ?4",
                                    *client.role, request.PetId, int(PetStone), highest);
    if (!pet.Next()) return Refused;
    const int level = int(pet.Number(0));
    if (!Held(world, client, int(pet.Number(1)), level * stonesPerLevel)) return Refused;
    Put(world, client, PetStone, -level * stonesPerLevel);
    world.database.Do("UPDATE pets SET level = level + 1 WHERE role = ? AND pet = ?", *client.role,
                      request.PetId);
    PushPetUpdate push;
    push.PetId = request.PetId;
    push.Level = level + 1;
    client.Push(ELobbyMsgProto::PushPetUpdate, push);
    return Done;
}
int RenamePet(World& world, Connection& client, const PetChangeNameRequest& request, PetChangeNameResponse&) {
    if (request.PetName->empty() || Utf16Length(*request.PetName) > 8 ||
        !world.database.Do("UPDATE pets SET name = ? WHERE role = ? AND pet = ?", *request.PetName,
                           *client.role, request.PetId))
        return Refused;
    PushPetUpdate push;
    push.PetId = request.PetId;
    push.Name = request.PetName;
    client.Push(ELobbyMsgProto::PushPetUpdate, push);
    return Done;
}

using Id = ELobbyMsgProto;
constexpr Service services[] = {
    On<QueryItems>(Id::ItemQuery),
    On<SellItem>(Id::ItemSell),
    Nothing<ItemSortAllResponse>(Id::ItemSortAll),
    On<UseItem>(Id::ItemUse),
    On<UseItems>(Id::ItemUseGroupItem),
    On<OpenGifts>(Id::ItemUseMultiGift),
    On<QueryStatuses>(Id::UserQueryStatuses),
    On<QueryPets>(Id::PetQuery),
    On<UpgradePet>(Id::PetUpgrade),
    On<RenamePet>(Id::PetChangeName),
};
}   // namespace

std::span<const Service> ItemsServices() { return services; }
}   // namespace DevServer
