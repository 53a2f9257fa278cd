/*
 * Moves goods in and out of a role's possession and tells the client about it. Give first swaps
 * goods that can't be given for fragments, then sends them down one of four paths: an amount in a
 * column of the role, a stack, a pet, or a permanent entry. Take knows only the first two. Amounts
 * are checked inside the SQL update itself, and pushes follow with the values that the database
 * returned. GiveStarters stands apart and fills the tables of a role directly, without pushes.
 */
#include "devserver/goods.h"
#include "base/format.h"
#include "base/system_time.h"
#include "devserver/connection.h"
#include "devserver/heroes.h"
#include "devserver/mail.h"
#include "devserver/tables.h"
#include "devserver/tasks.h"
#include "protocol/limits.h"
#include "protocol/messages/heroes.h"
#include "protocol/messages/items.h"
#include "protocol/messages/looks.h"
#include "protocol/messages/nameplates.h"
#include "protocol/messages/pets.h"
#include "protocol/messages/role.h"
#include "protocol/messages/runes.h"
#include <random>

namespace DevServer {
using namespace AnswerCode;
using namespace GameMsg;
FIELDS(Goods, COLUMN_AS("type", kind), COLUMN(id), COLUMN(count))

namespace {
// Goods that are stored as an amount in a column of the role.
constexpr struct Balance {
    // An id of 0 matches any id of the kind. GoldStone has its own id because other items of its
    // kind are kept as stacks.
    Goods goods;
    // The change adds a signed amount and returns a row only if the result isn't negative. Both
    // texts are built from the column's name by the macro, so they can't drift apart.
    const char *change, *read;
    // Pointers to members let one function fill the right field of the push for each balance.
    std::int32_t PushRoleUpdate::* pushField;
    bool PushRoleUpdate::* hasPushField;
} balances[] = {
#define BALANCE(kind, item, column, field)                                                                   \
    {{GoodsKind::kind, item},                                                                                \
     "UPDATE roles SET " #column " = " #column " + ?2 WHERE id = ?1 AND " #column " + ?2 >= 0 "              \
     "RETURNING " #column,                                                                                   \
     "SELECT " #column " FROM roles WHERE id = ?",                                                           \
     &PushRoleUpdate::field,                                                                                 \
     &PushRoleUpdate::Has##field}
    BALANCE(Gold, 0, money, Money),
    BALANCE(Diamonds, 0, emoney, Emoney),
    BALANCE(Pebbles, 0, cmoney, Cmoney),
    BALANCE(Exp, 0, exp, Exp),
    BALANCE(Item, GoldStone, goldStone, GlodStone),
#undef BALANCE
};

// Null means that the goods aren't an amount on the role, and callers go on to stacks or
// ownership.
const Balance* BalanceOf(const Goods& goods) {
    const auto* const found = std::ranges::find_if(balances, [&](const Balance& balance) {
        return balance.goods.kind == goods.kind && (balance.goods.id == 0 || balance.goods.id == goods.id);
    });
    return found == std::end(balances) ? nullptr : found;
}

// Takes a negative amount for spending. With 30 left, a change of -50 matches no row, so the
// balance stays at 30, nothing is pushed and the result is false. Check and update are one
// statement, so no other change can slip in between.
bool Change(World& world, Role role, const Balance& balance, int amount) {
    Rows row = world.database.Query(balance.change, role, amount);
    if (!row.Next()) return false;
    PushRoleUpdate push;
    push.*balance.pushField = int(row.Number(0));
    push.*balance.hasPushField = true;   // set even if 0
    Push(world, role, push);
    return true;
}

// Experience needed for the next level.
struct LevelExp {
    int level = 0, exp = 0;
    HAS_FIELDS;
};
FIELDS(LevelExp, COLUMN(level), COLUMN(exp))

const Table<LevelExp> levels("configs/Item/LevelExp/LevelExp.json", "lsPlayerExpData");

// Goes through the table once and can raise several levels, provided that its rows are in
// ascending order. With 250 experience at level 1, and 100 and 120 needed for the first two steps,
// the role ends at level 3 with 30 left.
void RaiseLevel(World& world, Role role) {
    for (const auto& [level, exp] : *levels) {
        if (level >= maxPlayerLevel) break;   // the table goes on
        Rows row =
            world.database.Query("UPDATE roles SET level = level + 1, exp = exp - ?3 WHERE id = ?1 AND "
                                 "level = ?2 AND exp >= ?3 RETURNING level, exp",
                                 role, level, exp);
        // No row means that the role is at another level or lacks the experience. The loop goes on
        // because the role's own level may come later in the table.
        if (!row.Next()) continue;
        PushRoleUpdate push;
        row.Into(push.Level, push.Exp);
        push.HasExp = true;   // set even if 0
        Push(world, role, push);
        constexpr Goods reward{GoodsKind::Diamonds, 0, 10};   // for levels beyond those with tasks
        if (HasLevelTask(push.Level)) continue;
        // Leads back into Give, but diamonds don't raise levels, so this can't go round in
        // circles.
        Give(world, role, reward);
        // The mail only reports the diamonds, which are already on the balance, and so has no
        // goods attached.
        SendMail(world, role,
                 {.title = "Told.Mail.Level",
                  .content = Format("Told.Mail.Level.Text\t{0}\t{1}", push.Level, reward.count)});
    }
}

// A stack of items or runes has its own id, which it keeps even when used up.
struct Stack {
    int id, kind, count;
    // True also for a stack that was used up and is filled again, because clients were told to
    // delete it.
    bool isNew;
};

// The three push types differ between items and runes, so the caller names them, and the fields
// that each one has are found at compile time. An empty stack is reported as deleted even though
// its row stays in the database.
template <class Add, class Update, class Delete> void Tell(World& world, Role role, const Stack& stack) {
    const auto tell = [&](auto&& push) {
        push.Id = stack.id;
        // Pushes for deletion may lack this field, and the check lets the same code serve them.
        if constexpr (requires { push.StackNum; }) push.StackNum = stack.count;
        Push(world, role, push);
    };
    Add added;
    if constexpr (requires { added.RuneType; })
        added.RuneType = stack.kind;
    else
        added.ItemType = stack.kind;
    if (stack.count == 0)
        tell(Delete());
    else if (stack.isNew)
        tell(added);
    else
        tell(Update());
}

bool ChangeStack(World& world, Role role, const Goods& goods, int amount) {
    // Ensures that there is a row to update, and leaves an existing one with its id and count
    // alone. When taking, no row is made, so a missing stack simply fails below.
    if (amount > 0)
        world.database.Do("INSERT OR IGNORE INTO items (role, kind, item, count) VALUES (?, ?, ?, 0)", role,
                          int(goods.kind), goods.id);
    // Finds the stack by role and item without the kind, so items and runes must not share ids. As
    // with balances, a count that would drop below 0 returns no row.
    Rows row = world.database.Query("UPDATE items SET count = count + ?3 WHERE role = ?1 AND item = ?2 AND "
                                    "count + ?3 >= 0 RETURNING id, count",
                                    role, goods.id, amount);
    if (!row.Next()) return false;
    const int count = int(row.Number(1));
    // The count equals the amount just when the stack was empty before: 0 + 5 is new, while 3 + 5
    // is an update. Taking never looks new, as the amount is then negative and the count isn't.
    const Stack stack{int(row.Number(0)), goods.id, count, count == amount};
    if (goods.kind == GoodsKind::Rune)
        Tell<PushRuneAdd, PushRuneUpdate, PushRuneDel>(world, role, stack);
    else
        Tell<PushItemAdd, PushItemUpdate, PushItemDel>(world, role, stack);
    return true;
}

void GivePet(World& world, Role role, int pet) {
    // Makes a trial pet permanent.
    Rows row = world.database.Query(
        "INSERT INTO pets (role, pet, name, expires) VALUES (?, ?, '', 0) ON CONFLICT DO UPDATE SET "
        "expires = 0 RETURNING name, level",
        role, pet);
    // There is a row in both cases, since the upsert returns the inserted or the updated pet. An
    // existing pet keeps its name and level.
    row.Next();
    PushPetAdd push;
    push.PetId = pet;
    row.Into(push.Name, push.Level);
    Push(world, role, push);
}

// For goods that a role has or hasn't, without a count. If the row exists already, it returns
// early, so that clients aren't told twice. Kinds without a branch below are stored but not
// pushed.
void GivePermanently(World& world, Role role, const Goods& goods) {
    const std::int64_t now = SystemTime::UtcSeconds();
    if (!world.database.Do("INSERT OR IGNORE INTO owned (role, kind, id, created) VALUES (?, ?, ?, ?)", role,
                           int(goods.kind), goods.id, now))
        return;
    TellLettersWith(world, role, goods.id);
    if (goods.kind == GoodsKind::Hero) {
        PushHeroUpsert push;
        push.Id = goods.id;
        push.Created = now;
        Push(world, role, push);
        // Clients need to hear of the default skin separately. It needs no row of its own here,
        // because Owned derives it from the hero.
        PushSkinUpsert skinPush;
        skinPush.Id = DefaultSkin(goods.id);
        Push(world, role, skinPush);
    } else if (goods.kind == GoodsKind::Skin) {
        PushSkinUpsert push;
        push.Id = goods.id;
        Push(world, role, push);
    } else if (goods.kind == GoodsKind::Voice) {
        RoleOtherVoicePackageUpsertResponse push;
        push.Id = goods.id;
        Push(world, role, push);
    } else if (goods.kind == GoodsKind::EyeSkin) {   // clients wear new ones at once
        world.database.Do("UPDATE roles SET eyeSkin = ? WHERE id = ?", goods.id, role);
        PushEyeSkinAdd push;
        push.Id = goods.id;
        Push(world, role, push);
    } else if (goods.kind == GoodsKind::HeadBox) {
        PushRoleOtherPhotoAdd push;
        push.Id = goods.id;
        Push(world, role, push);
    } else if (goods.kind == GoodsKind::Nameplate) {
        PushNpAddFrame push;
        push.Id = goods.id;
        Push(world, role, push);
    } else if (goods.kind == GoodsKind::Decoration) {
        PushNpDecorateAdd push;
        push.Id = goods.id;
        Push(world, role, push);
    }
}

struct FragmentPrices {
    // Numbers of fragments given in place of goods, where otherLook covers whatever is neither a
    // hero nor a skin.
    int hero = 0, skin = 0, otherLook = 0;
    HAS_FIELDS;
};
FIELDS(FragmentPrices, COLUMN(hero), COLUMN(skin), COLUMN(otherLook))

const TableValue<FragmentPrices> fragmentPrices("configs/Shop/goods.json", "fragments");
}   // namespace

// The count comes from the table alone, whatever count the replaced goods had.
Goods FragmentsFor(GoodsKind kind) {
    if (kind == GoodsKind::Hero) return {GoodsKind::Item, HeroFragment, fragmentPrices->hero};
    return {GoodsKind::Item, SkinFragment,
            kind == GoodsKind::Skin ? fragmentPrices->skin : fragmentPrices->otherLook};
}

// The thousands of an id decide: 182005 / 1000 is 182, a nameplate. Ids outside these ranges are
// treated as plain items.
GoodsKind WornKind(int id) {
    switch (id / 1000) {
    case 180: return GoodsKind::HeadBox;
    case 181:
    case 182: return GoodsKind::Nameplate;
    case 183: return GoodsKind::Decoration;
    default: return GoodsKind::Item;
    }
}

// Some currencies also have item ids. They are turned into their balance here, so 50 of GoldItem
// become 50 gold; otherwise Give would put them in a stack that can't be spent as gold.
Goods GoodsOf(int item, int count) {
    switch (item) {
    case GoldItem: return {GoodsKind::Gold, 0, count};
    case DiamondItem: return {GoodsKind::Diamonds, 0, count};
    case ExpItem: return {GoodsKind::Exp, 0, count};
    case PebbleItem: return {GoodsKind::Pebbles, 0, count};
    default: return {GoodsKind::Item, item, count};
    }
}

// Kinds of which a second copy is worth nothing, so that SubstituteFor pays fragments instead.
// Pets aren't among them: giving one again makes a trial pet permanent.
bool IsUnique(GoodsKind kind) {
    switch (kind) {
    case GoodsKind::Hero:
    case GoodsKind::Skin:
    case GoodsKind::EyeSkin:
    case GoodsKind::Voice:
    case GoodsKind::HeadBox:
    case GoodsKind::Nameplate:
    case GoodsKind::Decoration: return true;
    default: return false;
    }
}

// Only heroes and skins are checked, a skin by the hero it belongs to. Goods of other kinds pass
// as they are.
bool Exists(const Goods& goods) {
    if (goods.kind == GoodsKind::Hero) return IsHero(goods.id);
    return goods.kind != GoodsKind::Skin || IsHero(ActorOfSkin(goods.id));
}

Goods OrFragments(const Goods& goods) { return Exists(goods) ? goods : FragmentsFor(goods.kind); }

// Changes nothing, so it can also be used to show in advance what Give would hand out.
Goods SubstituteFor(World& world, Role role, const Goods& goods) {
    return IsUnique(goods.kind) && Owned(world, role, goods) ? FragmentsFor(goods.kind) : OrFragments(goods);
}

// Returns what was really given, which may be fragments. Callers that show a prize should describe
// this result and not their own goods.
Goods Give(World& world, Role role, const Goods& goods) {
    const Goods given = SubstituteFor(world, role, goods);
    if (given.count <= 0) return given;
    if (const Balance* const balance = BalanceOf(given)) {
        Change(world, role, *balance, given.count);
        // Has to follow the change, as RaiseLevel works on the experience already stored.
        if (given.kind == GoodsKind::Exp) RaiseLevel(world, role);
        return given;
    }
    switch (given.kind) {
    case GoodsKind::Item:
    case GoodsKind::Rune: ChangeStack(world, role, given, given.count); break;
    case GoodsKind::Pet: GivePet(world, role, given.id); break;
    default: GivePermanently(world, role, given);
    }
    return given;
}

// False means that nothing was taken. Pets and permanent goods can't be taken at all.
bool Take(World& world, Role role, const Goods& goods) {
    // A negative count would turn into a gift once its sign is changed below.
    if (goods.count < 0) return false;
    if (goods.count == 0) return true;   // free
    if (const Balance* const balance = BalanceOf(goods)) return Change(world, role, *balance, -goods.count);
    return (goods.kind == GoodsKind::Item || goods.kind == GoodsKind::Rune) &&
           ChangeStack(world, role, goods, -goods.count);
}

// Take, with a failure translated into the answer code that names the missing currency. Whatever
// isn't gold, diamonds or pebbles is reported as NoChips.
Code Pay(World& world, Role role, const Goods& price) {
    if (Take(world, role, price)) return Done;
    switch (price.kind) {
    case GoodsKind::Gold: return NoGold;
    case GoodsKind::Diamonds: return NoDiamonds;
    case GoodsKind::Pebbles: return NoPebbles;
    default: return NoChips;
    }
}

// Returns 0 to sides - 1, since both bounds of the distribution are included. The number of sides
// must be at least 1, or the range is invalid.
int RandomBelow(int sides) {
    static std::random_device system;
    return std::uniform_int_distribution(0, sides - 1)(system);
}

// Gives the amount for balances and stacks, and 1 for single goods, so callers can use it as a
// number or as a condition. A pet on trial doesn't count as owned.
int Owned(World& world, Role role, const Goods& goods) {
    if (const Balance* const balance = BalanceOf(goods))
        return Number(world.database.Query(balance->read, role));
    switch (goods.kind) {
    case GoodsKind::Item:
    case GoodsKind::Rune:
        return Number(
            world.database.Query("SELECT count FROM items WHERE role = ? AND item = ?", role, goods.id));
    case GoodsKind::Pet:
        return Number(world.database.Query("SELECT 1 FROM pets WHERE role = ? AND pet = ? AND expires = 0",
                                           role, goods.id));
    case GoodsKind::Skin:
        // A skin with number 0 comes with its hero, so owning the hero is enough. Other skins need
        // their own row and fall through to the general query.
        if (SkinNumber(goods.id) == 0) return Owned(world, role, {GoodsKind::Hero, ActorOfSkin(goods.id)});
        [[fallthrough]];
    default:
        return Number(world.database.Query("SELECT 1 FROM owned WHERE role = ? AND kind = ? AND id = ?", role,
                                           int(goods.kind), goods.id));
    }
}

// Takes the database and no world, so nothing is pushed. Existing rows are left alone, and a
// second call neither adds to stacks nor replaces pets.
void GiveStarters(Database& database, Role role, bool isBeginner) {
    const auto put = [&](GoodsKind kind, int item, int count) {
        database.Do("INSERT OR IGNORE INTO items (role, kind, item, count) VALUES (?, ?, ?, ?)", role,
                    int(kind), item, count);
    };
    constexpr struct {
        // ofBeginner is the amount for beginners and replaces count. Where it is 0, as for Chest,
        // they get no row at all.
        int item, count, ofBeginner;
    } items[] = {{BagOfGold, 3, 1},        {Chest, 1, 0},          {OldKey, 1, 1},
                 {GiftBox, 2, 1},          {GoldCard, 2, 1},       {ExpCard, 1, 0},
                 {RenameCard, 1, 1},       {PetStone, 40, 10},     {Horn, 5, 2},
                 {AllHeroCard, 1, 0},      {HeroFragment, 200, 0}, {SkinFragment, 200, 0},
                 {RuneFragment, 2000, 60}, {RuneEssence, 500, 0}};
    for (const auto& [item, count, ofBeginner] : items)
        if (const int amount = isBeginner ? ofBeginner : count) put(GoodsKind::Item, item, amount);
    for (const int rune : {600110, 601110, 602110, 603110}) {
        put(GoodsKind::Rune, rune, 6);
        // The id 100 higher is a further rune given to others than beginners, such as 600210
        // beside 600110.
        if (!isBeginner) put(GoodsKind::Rune, rune + 100, 6);
    }

    const std::int64_t now = SystemTime::UtcSeconds();
    const auto own = [&](GoodsKind kind, int id) {
        database.Do("INSERT OR IGNORE INTO owned (role, kind, id, created) VALUES (?, ?, ?, ?)", role,
                    int(kind), id, now);
    };
    for (const int hero : HeroesWith("start")) {
        own(GoodsKind::Hero, hero);
        own(GoodsKind::Skin, DefaultSkin(hero));
        if (!isBeginner) own(GoodsKind::Skin, DefaultSkin(hero) + 1);
    }
    constexpr int trialSeconds = 3 * 24 * 60 * 60;
    // An expiry of 0 means for good, as in GivePet, so the Fox stays while the Owl leaves after
    // 259200 seconds.
    for (const auto& [pet, expires] : {std::pair(Fox, std::int64_t(0)), std::pair(Owl, now + trialSeconds)})
        database.Do("INSERT OR IGNORE INTO pets (role, pet, name, expires) VALUES (?, ?, '', ?)", role, pet,
                    expires);
    WelcomeByMail(database, role);
}
}   // namespace DevServer
