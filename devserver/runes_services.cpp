/*
 * Answers the players' requests about runes and rune pages, and turns a page into attributes and
 * skills for battles. A stack of equal runes is a row of items; inlaid links a hole of a page to a
 * stack, pages keeps the names and chosen skills, and draws keeps the lottery counters. Requests
 * that change a page go through ChangePage, which compares the result of SkillsOf before and
 * after. One copy can be in several pages at once, but no page may contain more copies than the
 * stack has, which InlayRune, Sell, TakeRunes and Upgrade each maintain. CreateInitialPages must
 * run before AddPage can succeed.
 */
#include "base/format.h"
#include "base/numbers.h"
#include "base/system_time.h"
#include "devserver/calendar.h"
#include "devserver/goods.h"
#include "devserver/player.h"
#include "devserver/runes.h"
#include "devserver/service.h"
#include "devserver/store.h"
#include "devserver/tables.h"
#include "protocol/limits.h"
#include "protocol/messages/lotteries.h"
#include "protocol/messages/observe.h"
#include "protocol/messages/rune_types.h"
#include "protocol/messages/runes.h"
#include "protocol/messages/store.h"

// Runes, and the pages that contain them. A rune's id is that of its stack.
namespace DevServer {

// attributeType counts from 0 in the order of the values in RunesOf, so 4 adds attributeValue to
// life.
struct RuneAttr {
    int attributeType = 0, attributeValue = 0;
    HAS_FIELDS;
};

// Each level of a rune is a kind of its own, with its own id. runeType counts from 0, like the
// result of CategoryOf, and Sell pays buyChip for each copy.
struct RuneKind {
    int id = 0, runeType = 0, level = 0, buyChip = 0;
    RuneAttr runeMainAttribute;
    HAS_FIELDS;
};

// runeSkillType counts from 1, so it is one more than the category. The skill opens when the
// levels of the runes in that category add up to openRuneSkillLevel.
struct RuneSkillKind {
    int id = 0, openRuneSkillLevel = 0, runeSkillType = 0;
    HAS_FIELDS;
};

struct RunePagePrice {   // of a further page
    int price = 0;
    HAS_FIELDS;
};

struct RuneUpgradeCost {
    // The index is the level that the rune has before the step, so the step from level 1 to 2
    // costs the value at 1.
    std::vector<int> upgradeCostChip;   // from each level to the next
    HAS_FIELDS;
};

struct RuneDrawOffer {
    int goldCost = 0, moneyCost = 0;   // in pebbles; in gold
    // The draw whose number is a multiple of mustGet gives a good rune; it is a divisor and must
    // not be 0. freeTime is the wait between free draws in seconds, where 0 means there are none.
    // dayLimit applies to paid draws only.
    int mustGet = 0, freeTime = 0, dayLimit = 0;
    HAS_FIELDS;
};
FIELDS(RuneAttr, COLUMN(attributeType), COLUMN(attributeValue))
FIELDS(RuneKind, COLUMN(id), COLUMN(runeType), COLUMN(level), COLUMN(buyChip), COLUMN(runeMainAttribute))
FIELDS(RuneSkillKind, COLUMN(id), COLUMN(openRuneSkillLevel), COLUMN(runeSkillType))
FIELDS(RunePagePrice, COLUMN(price))
FIELDS(RuneUpgradeCost, COLUMN(upgradeCostChip))
FIELDS(RuneDrawOffer, COLUMN(goldCost), COLUMN(moneyCost), COLUMN(mustGet), COLUMN(freeTime),
       COLUMN(dayLimit))

namespace {
using namespace AnswerCode;
using namespace GameMsg;
// Must be the last category, because SkillsOf sizes its array by it.
constexpr int great = int(RuneType::Essence);

const Table<RuneKind> runeKinds("configs/Item/Rune/runeitems.json");
const Table<RuneSkillKind> runeSkills("configs/Item/RuneSkill/item_{0}.json");
const Table<RunePagePrice> pagePrices("configs/Item/RunePage/RunePage.json", "runePageData");
const Table<RuneUpgradeCost> upgradeCosts("configs/RuneUpgrade/RuleUpgradeLevelData.json", "runeUpgradeData");
// One and five draws for pebbles, then the same for gold.
const Table<RuneDrawOffer> drawOffers("configs/Item/RuneMaster/item_{0}.json");

// The result points into the table, so it stays usable after the player's stack is gone. Ids that
// aren't runes give nullptr, which FindStack uses to reject other goods.
const RuneKind* KindOf(int id) {
    const auto kind = std::ranges::find(*runeKinds, id, &RuneKind::id);
    return kind == runeKinds->end() ? nullptr : &*kind;
}

// Holes 1 to 9 repeat the categories 0, 1, 2. From hole 10 on there are four in turn, starting
// with the last: 10 gives 3, 11 gives 0, 12 gives 1, 13 gives 2, and 14 gives 3 again.
int CategoryOf(int hole) { return hole < 10 ? (hole - 1) % 3 : (hole - 7) % 4; }
// The item in which a rune is paid for and sold: great runes have one of their own.
int ChipsFor(const RuneKind& kind) { return kind.runeType == great ? RuneEssence : RuneFragment; }

// A snapshot of a row of items. The count doesn't follow later calls of Take or Give, which
// TakeRunes relies on.
struct Stack {
    int id = 0, kind = 0, count = 0;
};

// Finds a stack by the id that the client sent. Stacks of other players, empty stacks and goods
// that aren't runes all give nothing, so callers need only one check.
std::optional<Stack> FindStack(World& world, Role role, int id) {
    Rows row = world.database.Query(
        "SELECT id, item, count FROM items WHERE id = ? AND role = ? AND count > 0", id, role);
    if (!row.Next() || !KindOf(int(row.Number(1)))) return {};
    return Stack{int(row.Number(0)), int(row.Number(1)), int(row.Number(2))};
}

// How many copies are in the page that contains most of them.
int MostCopiesInPage(World& world, Role role, int stack) {
    return Number(
        world.database.Query("SELECT count(*) FROM inlaid WHERE role = ? AND rune = ? GROUP BY page "
                             "ORDER BY 1 DESC LIMIT 1",
                             role, stack));
}

// ---- Pages

void CreateInitialPages(World& world, Role role) {
    for (int page = 1; page <= freeRunePages; ++page)
        world.database.Do("INSERT OR IGNORE INTO pages (role, page, name) VALUES (?, ?, ?)", role, page,
                          Format("Told.RunePage\t{0}", page));
}

// Holes count from 1. The stack is the row in items that belongs to this player, while the kind is
// the id in runeKinds.
struct Inlay {
    int hole, stack, kind;
};

// InlayRune and Upgrade accept only runes that KindOf finds, and callers rely on that when they
// use its result for an inlay without a check.
std::vector<Inlay> InlaysOf(World& world, Role role, int page) {
    std::vector<Inlay> inlays;
    for (Rows row = world.database.Query("SELECT hole, rune, item FROM inlaid JOIN items ON items.id = rune "
                                         "WHERE inlaid.role = ? AND page = ? ORDER BY hole",
                                         role, page);
         row.Next();)
        inlays.push_back({int(row.Number(0)), int(row.Number(1)), int(row.Number(2))});
    return inlays;
}

// The skills of all categories whose levels are high enough. Of the great runes' skills, only the one chosen
// by the player, or the first.
std::vector<int> SkillsOf(World& world, Role role, int page) {
    // The sums of levels by category. Runes of levels 1, 2 and 3 in holes 1, 4 and 7 add up to 6
    // in category 0.
    int levels[great + 1] = {};
    for (const Inlay& inlay : InlaysOf(world, role, page))
        levels[CategoryOf(inlay.hole)] += KindOf(inlay.kind)->level;
    const int chosen =
        Number(world.database.Query("SELECT skill FROM pages WHERE role = ? AND page = ?", role, page));
    std::vector<int> skills;
    int greatSkill = 0;
    // The first open great skill is taken provisionally, and the chosen one replaces it if it is
    // open, too. With 5, 6 and 7 open and 6 chosen, the value goes from 0 to 5 to 6, and 7 no
    // longer changes it. A choice that isn't open therefore has no effect, and the first one
    // counts.
    for (const RuneSkillKind& skill : *runeSkills) {
        const int category = skill.runeSkillType - 1;
        if (levels[category] < skill.openRuneSkillLevel) continue;
        if (category != great)
            skills.push_back(skill.id);
        else if (!greatSkill || skill.id == chosen)
            greatSkill = skill.id;
    }
    if (greatSkill) skills.push_back(greatSkill);
    return skills;
}
}   // namespace

// Adds up the main attributes of the runes in the page. The attribute's type is used directly as
// the index in the table of members, so the order of the table must match the configuration.
Combat::Runes RunesOf(World& world, Role role, int page) {
    using Combat::Runes;
    // In the order of RuneAttributeType.
    static constexpr int Runes::* values[] = {
        &Runes::attack,
        &Runes::armourPenetration,
        &Runes::attackSpeed,
        &Runes::lifeSteal,
        &Runes::life,
        &Runes::lifeRegeneration,
        &Runes::armour,
        &Runes::magicResistance,
        &Runes::manaRegeneration,
        &Runes::magicPenetration,
        &Runes::magic,
        &Runes::cooldownReduction,
        &Runes::criticalHits,
        &Runes::speed,
        &Runes::mana,
    };
    Runes runes;
    for (const Inlay& inlay : InlaysOf(world, role, page)) {
        const RuneAttr& attribute = KindOf(inlay.kind)->runeMainAttribute;
        runes.*values[attribute.attributeType] += attribute.attributeValue;
    }
    runes.skills = SkillsOf(world, role, page);
    return runes;
}

std::string RunePageName(World& world, Role role, int page) {
    Rows row = world.database.Query("SELECT name FROM pages WHERE role = ? AND page = ?", role, page);
    return row.Next() ? row.Text(0) : "";
}

namespace {
// Changes a page, and tells the player which skills were added and removed.
template <class Change> void ChangePage(World& world, Role role, int page, Change change) {
    // Must be read before the change, since the skills aren't stored but calculated from the
    // inlays and the choice.
    const std::vector<int> before = SkillsOf(world, role, page);
    change();
    const std::vector<int> now = SkillsOf(world, role, page);
    PushPassiveSkillChange push;
    push.PageId = page;
    // Skills in both lists are left out, and if the lists have the same skills, nothing is sent. A
    // change of the chosen great skill appears as one added and one removed.
    for (const int skill : now)
        if (!std::ranges::count(before, skill)) push.AddSkillIds.emplace_back().SkillId = skill;
    for (const int skill : before)
        if (!std::ranges::count(now, skill)) push.DelSkillIds.emplace_back().SkillId = skill;
    if (!push.AddSkillIds.empty() || !push.DelSkillIds.empty()) Push(world, role, push);
}

// Tells the player what a hole now contains. Here RuneId is the id of the stack, and 0 means that
// the hole is empty.
void TellHole(World& world, Role role, int page, int hole, int stack) {
    PushRunePageUpdate push;
    auto& change = push.RunePages.emplace_back();
    change.PageId = page;
    change.Pos = hole;
    change.RuneId = stack;
    Push(world, role, push);
}

Code QueryRunes(World& world, Connection& client, const RuneQueryRunesRequest&,
                RuneQueryRunesResponse& answer) {
    for (Rows row = world.database.Query("SELECT id, item, count FROM items WHERE role = ? AND kind = ? AND "
                                         "count > 0",
                                         *client.role, int(GoodsKind::Rune));
         row.Next();) {
        auto& rune = answer.Runes.emplace_back();
        row.Into(rune.Id, rune.RuneType, rune.StackNum);
    }
    return Done;
}

Code QueryPages(World& world, Connection& client, const RuneQueryRunesPagesRequest&,
                RuneQueryRunesPagesResponse& answer) {
    const Role role = *client.role;
    // New players have no rows yet, so the free pages are created before they are listed. AddPage
    // counts on them.
    CreateInitialPages(world, role);
    for (Rows row = world.database.Query("SELECT page, name FROM pages WHERE role = ? ORDER BY page", role);
         row.Next();) {
        auto& page = answer.RunePages.emplace_back();
        row.Into(page.PageId, page.Name);
        for (const Inlay& inlay : InlaysOf(world, role, page.PageId)) {
            auto& hole = page.InlayRunes.emplace_back();
            hole.Pos = inlay.hole;
            hole.RuneId = inlay.stack;
        }
        for (const int skill : SkillsOf(world, role, page.PageId))
            page.UsePassiveSkills.emplace_back().SkillId = skill;
    }
    return Done;
}

Code AddPage(World& world, Connection& client, const RuneAddRunePageRequest&, RuneAddRunePageResponse&) {
    const Role role = *client.role;
    const int pages = Number(world.database.Query("SELECT count(*) FROM pages WHERE role = ?", role));
    // Refuses until the free pages exist, and once every priced page has been bought. Both limits
    // also keep the index into pagePrices in range.
    if (pages < freeRunePages || pages >= freeRunePages + int(pagePrices->size())) return Refused;
    // The first bought page uses the price at 0, the second that at 1, and so on.
    const int price = pagePrices->at(pages - freeRunePages).price;
    if (!Take(world, role, {GoodsKind::Diamonds, 0, price})) return NoDiamonds;
    PushRunePageAdd push;
    // Pages are numbered from 1 without gaps, as nothing here deletes one, so the next number is
    // the count plus one.
    push.PageId = pages + 1;
    push.Name = Format("Told.RunePage\t{0}", push.PageId);
    world.database.Do("INSERT INTO pages (role, page, name) VALUES (?, ?, ?)", role, push.PageId, *push.Name);
    Push(world, role, push);
    return Done;
}

Code RenamePage(World& world, Connection& client, const RuneChangeRunePageNameRequest& request,
                RuneChangeRunePageNameResponse& answer) {
    // The UPDATE is part of the condition and runs only if the name's length is accepted. It is
    // limited to the player's own pages.
    if (request.PageName->empty() || Utf16Length(*request.PageName) > maxRunePageNameLength ||
        !world.database.Do("UPDATE pages SET name = ? WHERE role = ? AND page = ?", *request.PageName,
                           *client.role, request.PageId))
        return Refused;
    answer.HasRes = true;
    answer.Res.PageId = request.PageId;
    answer.Res.PageName = request.PageName;
    return Done;
}

// Puts a rune in a hole, or empties the hole if RuneId is 0. All checks come before ChangePage, so
// a refused request changes nothing.
Code InlayRune(World& world, Connection& client, const RuneInlayRuneRequest& request,
               RuneInlayRuneResponse&) {
    const Role role = *client.role;
    const auto player = FindPlayer(world.database, role);
    // Each level of the player opens one hole, up to runeHoles: at level 12, holes 1 to 12 can be
    // used.
    if (!player || request.Pos < 1 || request.Pos > std::min<int>(player->level, runeHoles)) return Refused;
    if (request.RuneId) {
        const auto stack = FindStack(world, role, request.RuneId);
        // SkillsOf and SumPage sort levels by the hole and not by the rune, so the rune's type
        // must match the hole's category.
        if (!stack || KindOf(stack->kind)->runeType != CategoryOf(request.Pos)) return Refused;
        // The hole itself isn't counted, because its content is replaced. With 2 copies in holes 1
        // and 4, putting the same stack in hole 1 again finds one other copy and is accepted, but
        // hole 7 finds two and is refused. Other pages don't count, as they can share copies.
        const int copies = Number(world.database.Query(
            "SELECT count(*) FROM inlaid WHERE role = ? AND page = ? AND rune = ? AND hole <> ?", role,
            request.PageId, request.RuneId, request.Pos));
        if (copies >= stack->count) return Refused;
    }
    const bool hasPage =
        world.database.Query("SELECT 1 FROM pages WHERE role = ? AND page = ?", role, request.PageId).Next();
    // Without this check, rows for a page that the player doesn't have could get into inlaid.
    if (!hasPage) return Refused;
    ChangePage(world, role, request.PageId, [&] {
        // Whatever was in the hole is removed first, so that a hole has at most one rune. The old
        // rune stays in its stack, as inlays don't change counts.
        world.database.Do("DELETE FROM inlaid WHERE role = ? AND page = ? AND hole = ?", role, request.PageId,
                          request.Pos);
        if (request.RuneId)
            world.database.Do("INSERT INTO inlaid (role, page, hole, rune) VALUES (?, ?, ?, ?)", role,
                              request.PageId, request.Pos, request.RuneId);
        TellHole(world, role, request.PageId, request.Pos, request.RuneId);
    });
    return Done;
}

// Sends no push for each hole; the answer names the page instead. ChangePage still reports the
// skills that are lost.
Code ClearPage(World& world, Connection& client, const RuneRemoveAllRunesRequest& request,
               RuneRemoveAllRunesResponse& answer) {
    answer.PageId = request.PageId;
    ChangePage(world, *client.role, request.PageId, [&] {
        world.database.Do("DELETE FROM inlaid WHERE role = ? AND page = ?", *client.role, request.PageId);
    });
    return Done;
}

// Stores the id as it was sent. SkillsOf decides whether it counts, so a choice can also take
// effect later, when the page reaches the level for it.
Code UseSkill(World& world, Connection& client, const RuneUsePassiveSkillRequest& request,
              RuneUsePassiveSkillResponse&) {
    ChangePage(world, *client.role, request.PageId, [&] {
        world.database.Do("UPDATE pages SET skill = ? WHERE role = ? AND page = ?", request.SkillId,
                          *client.role, request.PageId);
    });
    return Done;
}

// ---- Trade

// Removes copies from a stack. Copies that no longer exist are removed from the pages, too.
bool TakeRunes(World& world, Role role, const Stack& stack, int count) {
    // Comes first, so that the pages stay as they are if the copies can't be taken.
    if (!Take(world, role, {GoodsKind::Rune, stack.kind, count})) return false;
    const int left = stack.count - count;
    std::vector<std::pair<int, int>> places;   // pairs of page and hole
    // Numbers the copies in each page by hole and keeps the first ones. If 2 of 3 copies are
    // taken, 1 is left: in a page with the rune in holes 1, 4 and 7, hole 1 keeps it, and 4 and 7
    // are emptied.
    for (Rows row =
             world.database.Query("SELECT page, hole, row_number() OVER (PARTITION BY page ORDER BY hole) "
                                  "FROM inlaid WHERE role = ? AND rune = ?",
                                  role, stack.id);
         row.Next();)
        if (row.Number(2) > left) places.emplace_back(int(row.Number(0)), int(row.Number(1)));
    // The places were collected first because these changes write to inlaid, the table that the
    // query above reads.
    for (const auto& [page, hole] : places)
        ChangePage(world, role, page, [&] {
            world.database.Do("DELETE FROM inlaid WHERE role = ? AND page = ? AND hole = ?", role, page,
                              hole);
            TellHole(world, role, page, hole, 0);
        });
    return true;
}

// Turns five runes of one level into one of the next level, of the same kind as the main rune. The
// other four may be of different kinds, but great runes can't be mixed with others.
Code Compose(World& world, Connection& client, const RuneSynthesizeRequest& request,
             RuneSynthesizeResponse& answer) {
    const Role role = *client.role;
    // Several slots can name the same stack, so the copies needed are added up before they are
    // compared with the stack's count. Three slots with one id need three copies.
    std::map<int, int> counts;   // count by stack
    for (const auto* const slot :
         {&request.MainRune, &request.SubRune1, &request.SubRune2, &request.SubRune3, &request.SubRune4})
        ++counts[slot->Id];
    const auto main = FindStack(world, role, request.MainRune.Id);
    const RuneKind* const mainKind = main ? KindOf(main->kind) : nullptr;
    if (!mainKind || mainKind->level >= highestRuneLevel) return Refused;
    // Checks all stacks before any is touched. A slot without a valid stack refuses the whole
    // request, so all five must be filled.
    for (const auto& [id, count] : counts) {
        const auto stack = FindStack(world, role, id);
        const RuneKind* const kind = stack ? KindOf(stack->kind) : nullptr;
        if (!kind || stack->count < count || kind->level != mainKind->level ||
            (kind->runeType == great) != (mainKind->runeType == great))
            return Refused;
    }
    // The loop above found each of these stacks, and each id occurs once in the map, so taking one
    // doesn't affect the next.
    for (const auto& [id, count] : counts)
        if (!TakeRunes(world, role, *FindStack(world, role, id), count)) return Refused;
    // Levels of a rune have ids that are runeLevelIdStep apart. The answer contains the id of the
    // new kind, not of a stack. mainKind points into the table and is still valid though the runes
    // are gone.
    answer.RuneId = mainKind->id + runeLevelIdStep;
    Give(world, role, {GoodsKind::Rune, answer.RuneId});
    return Done;
}

Code Sell(World& world, Connection& client, const RuneSellResolveRunesRequest& request,
          RuneSellResolveRunesResponse& answer) {
    const Role role = *client.role;
    std::map<int, int> counts, chips;
    for (const auto& entry : request.ResolveRunes) {
        if (entry.Num < 1 || entry.Num > 9999) return Refused;
        // Entries for the same stack are added up, so that splitting a sale over entries can't get
        // round the check of the count below.
        counts[entry.RuneId] += entry.Num;
    }
    for (const auto& [id, count] : counts) {
        const auto stack = FindStack(world, role, id);
        // Copies in pages aren't sold. With 5 copies, of which one page has 3 and another 2, the
        // limit is 2. TakeRunes therefore finds no holes to empty here.
        if (!stack || stack->count - MostCopiesInPage(world, role, id) < count) return Refused;
    }
    for (const auto& [id, count] : counts) {
        const auto stack = FindStack(world, role, id);
        if (!TakeRunes(world, role, *stack, count)) return Refused;
        const RuneKind& kind = *KindOf(stack->kind);
        chips[ChipsFor(kind)] += count * kind.buyChip;
    }
    // Fragments and essence are each given once with their total, rather than for each stack.
    for (const auto& [item, count] : chips) {
        Give(world, role, {GoodsKind::Item, item, count});
        auto& entry = answer.AddChips.emplace_back();
        entry.ItemId = item;
        entry.Num = count;
    }
    return Done;
}

Code BuyQuickly(World& world, Connection& client, const RuneQuicklyBuyRuneRequest& request,
                RuneQuicklyBuyRuneResponse&) {
    return BuyRune(world, *client.role, request.RuneType, request.Num, request.BuyType);
}

// Raises one copy to a higher level of the same type and attribute, and can skip levels. The
// request names the old rune by its stack and the new one by its kind.
Code Upgrade(World& world, Connection& client, const UpgradeRuneLevelRequest& request,
             UpgradeRuneLevelReqsponse&) {
    const Role role = *client.role;
    const auto stack = FindStack(world, role, request.OldRuneInfo.Id);
    const RuneKind* const kind = stack ? KindOf(stack->kind) : nullptr;
    const RuneKind* const next = KindOf(request.NewRuneType);
    if (!kind || !next || next->level <= kind->level || next->runeType != kind->runeType ||
        next->runeMainAttribute.attributeType != kind->runeMainAttribute.attributeType)
        return Refused;
    int price = 0;
    // Adds the cost of each step: from level 1 to 3, the values at 1 and 2 in the row of the
    // rune's type.
    for (int level = kind->level; level < next->level; ++level)
        price += upgradeCosts->at(kind->runeType).upgradeCostChip.at(level);
    if (const Code refusal = Pay(world, role, {GoodsKind::Item, ChipsFor(*kind), price})) return refusal;
    // One copy is upgraded, and replaces one of the old copies in each page that has any.
    std::vector<std::pair<int, int>> places;
    // The highest hole with this rune in each page. If it is in holes 1, 4 and 7, only 7 gets the
    // new one.
    for (Rows row = world.database.Query(
             "SELECT page, max(hole) FROM inlaid WHERE role = ? AND rune = ? GROUP BY page", role, stack->id);
         row.Next();)
        places.emplace_back(int(row.Number(0)), int(row.Number(1)));
    // The new rune must exist before the pages are changed, because the inlays need the id of its
    // stack and InlaysOf joins them with items.
    Give(world, role, {GoodsKind::Rune, next->id});
    const int id =
        Number(world.database.Query("SELECT id FROM items WHERE role = ? AND item = ?", role, next->id));
    for (const auto& [page, hole] : places)
        ChangePage(world, role, page, [&] {
            world.database.Do("UPDATE inlaid SET rune = ? WHERE role = ? AND page = ? AND hole = ?", id, role,
                              page, hole);
            TellHole(world, role, page, hole, id);
        });
    // The old copy goes last. Each page that had the rune now uses one copy fewer, so the reduced
    // stack still covers them, and TakeRunes isn't needed to empty holes.
    return Take(world, role, {GoodsKind::Rune, stack->kind, 1}) ? Done : Refused;
}

// ---- Draws

struct Draws {
    // The count runs on over the days and decides when a good rune is due. drawsToday counts paid
    // draws, and is valid only for the day stored with it.
    int count = 0, drawsToday = 0, day = 0;
    std::int64_t nextFreeAt = 0;   // seconds since 1970
};

// Gold and pebbles have separate counters. A player without a row gets zeros, which makes the
// first free draw available at once.
Draws DrawsOf(World& world, Role role, bool isGold) {
    Rows row = world.database.Query("SELECT count, today, day, free FROM draws WHERE role = ? AND gold = ?",
                                    role, int(isGold));
    Draws draws;
    if (row.Next()) row.Into(draws.count, draws.drawsToday, draws.day, draws.nextFreeAt);
    // A new day resets the number when it is read, so nothing has to be written at midnight. Draw
    // stores the new day with its next write.
    if (draws.day != Today()) draws.drawsToday = 0;
    return draws;
}

Code Draw(World& world, Connection& client, const StoreRuneLotteryRequest& request,
          StoreRuneLotteryResponse& answer) {
    using enum RuneMasterBuyType;
    const bool isGold = request.Type == GoldOne || request.Type == GoldTen;
    const bool isMany = request.Type == GoldTen || request.Type == PebbleTen;
    if (!isGold && request.Type != PebbleOne && request.Type != PebbleTen) return Refused;
    const Role role = *client.role;
    Draws draws = DrawsOf(world, role, isGold);
    const std::int64_t now = SystemTime::UtcSeconds();
    // The types named Ten give five draws.
    const int count = isMany ? 5 : 1;
    // The offers are in the order 0 and 1 for one and five draws for pebbles, 2 and 3 for gold.
    const RuneDrawOffer& offer = drawOffers->at(isMany + 2 * isGold);
    // Only single draws can be free. This is decided before the day's limit, so a free draw is
    // possible even when the paid ones are used up.
    const bool isFree = !isMany && offer.freeTime > 0 && draws.nextFreeAt <= now;
    if (!isFree) {
        // Five draws must fit in completely: with a limit of 100 and 96 drawn, five are refused,
        // while a single one is still possible. The number is shared by both offers of a currency.
        if (draws.drawsToday + count > offer.dayLimit) return SoldOut;
        // The price is for the whole offer and isn't multiplied by the count.
        const int price = isGold ? offer.moneyCost : offer.goldCost;
        if (const Code refusal = Pay(world, role, {isGold ? GoodsKind::Gold : GoodsKind::Pebbles, 0, price}))
            return refusal;
        draws.drawsToday += count;
    } else {
        draws.nextFreeAt = now + offer.freeTime;
    }
    for (int i = 0; i < count; ++i) {
        // The count continues from earlier draws, free ones included. If mustGet is 10 and 7 draws
        // were made, the third of five is the tenth and gives a good rune.
        const bool isGoodRune = ++draws.count % offer.mustGet == 0;
        const int type = RandomBelow(4), attribute = RandomBelow(3) + 1;
        // Good runes have level 3. Of the others, one in four has level 2, and the rest have level
        // 1.
        const int level = isGoodRune ? 3 : RandomBelow(4) == 0 ? 2 : 1;
        // For type 2, attribute 3 and level 1, this gives 602310. The id must be one of those in
        // runeKinds, or FindStack won't find the rune later.
        const int rune = 600000 + type * 1000 + attribute * 100 + level * 10;
        Give(world, role, {GoodsKind::Rune, rune});
        answer.Reward.emplace_back().RuneId = rune;
    }
    // REPLACE writes a whole new row, so all columns must be given, including those that this draw
    // didn't change.
    world.database.Do(
        "INSERT OR REPLACE INTO draws (role, gold, count, today, day, free) VALUES (?, ?, ?, ?, ?, ?)", role,
        int(isGold), draws.count, draws.drawsToday, Today(), draws.nextFreeAt);
    (isGold ? answer.RuneMoneyNum : answer.RuneCmoneyNum) = draws.count;
    (isGold ? answer.RuneMoneyTime : answer.RuneCmoneyTime) = int(draws.nextFreeAt);
    (isGold ? answer.RuneMoneyDayNum : answer.RuneCmoneyDayNum) = draws.drawsToday;
    (isGold ? answer.HasRuneMoneyNum : answer.HasRuneCmoneyNum) = true;
    (isGold ? answer.HasRuneMoneyTime : answer.HasRuneCmoneyTime) = true;
    (isGold ? answer.HasRuneMoneyDayNum : answer.HasRuneCmoneyDayNum) = true;
    return Done;
}

// ---- Pages of other players

Code ShowPage(World& world, Connection&, const RuneObserveSingleRunePageRequest& request,
              RuneObserveSingleRunePageResponse& answer) {
    const auto player = FindPlayer(world.database, *request.TargetId);
    if (!player) return Refused;
    Rows page = world.database.Query("SELECT name FROM pages WHERE role = ? AND page = ?", player->id,
                                     request.RunePageId);
    if (!page.Next()) return Refused;
    answer.TargetId = request.TargetId;
    answer.RunePageId = request.RunePageId;
    answer.RunePageName = page.Text(0);
    answer.TargetLevel = player->level;
    for (const Inlay& inlay : InlaysOf(world, player->id, request.RunePageId)) {
        auto& hole = answer.InlayRunes.emplace_back();
        hole.Pos = inlay.hole;
        // Unlike in QueryPages, this is the kind, because the viewer doesn't know the stacks of
        // another player.
        hole.RuneType = inlay.kind;
    }
    for (const int skill : SkillsOf(world, player->id, request.RunePageId))
        answer.UsePassiveSkills.emplace_back().SkillId = skill;
    return Done;
}

// For referees. Computer players have no pages.
Code ListPages(World& world, Connection&, const ObserveAllRunePagesRequest& request,
               ObserveAllRunePagesResponse& answer) {
    const auto player = FindPlayer(world.database, *request.TargetId);
    if (!player) return Done;
    // The player may never have asked for the pages, in which case they don't exist yet.
    CreateInitialPages(world, player->id);
    for (Rows row =
             world.database.Query("SELECT page, name FROM pages WHERE role = ? ORDER BY page", player->id);
         row.Next();) {
        auto& page = answer.RunePageInfo.emplace_back();
        row.Into(page.PageId, page.Name);
    }
    return Done;
}

Code SumPage(World& world, Connection&, const ObserveRunePageAttrsRequest& request,
             ObserveRunePageAttrsResponse& answer) {
    const auto player = FindPlayer(world.database, *request.TargetId);
    if (!player) return Done;
    auto& sums = answer.PageAttrs;
    auto& levels = answer.TotalLevel;
    // In the order of the table in RunesOf, but only its first 12 attributes have a field in this
    // answer.
    std::int32_t* const attributes[] = {
        &sums.Attack,      &sums.ArmorThroughIns,      &sums.AttackSpeed, &sums.Vampire,
        &sums.Health,      &sums.RestoreHealth,        &sums.Defence,     &sums.MagicDefence,
        &sums.RestoreMana, &sums.MagicArmorThroughInc, &sums.MagicAttack, &sums.DecCdModulus};
    std::int32_t* const categories[] = {&levels.Miyin, &levels.Fayin, &levels.Hunyin, &levels.Jinghua};
    for (const Inlay& inlay : InlaysOf(world, player->id, request.PageId)) {
        const RuneKind& kind = *KindOf(inlay.kind);
        const auto& [type, value] = kind.runeMainAttribute;
        // Critical hits, speed and mana, 12 to 14, are left out. The cast turns negative types
        // into large numbers, so they are left out as well. The levels are added in either case.
        if (std::size_t(type) < std::size(attributes)) *attributes[type] += value;
        *categories[CategoryOf(inlay.hole)] += kind.level;
    }
    answer.UsePassiveSkills = SkillsOf(world, player->id, request.PageId);
    answer.HasPageAttrs = answer.HasTotalLevel = true;
    return Done;
}

// Lists up to 20 players with the most wins with a hero, and the page each used last. Of equal
// numbers of wins, the one from fewer battles comes first: 10 of 12 is ahead of 10 of 15. Players
// without a win are left out by HAVING.
Code BestPages(World& world, Connection&, const RuneQueryHeroSupriorityTopRunePageRequest& request,
               RuneQueryHeroSupriorityTopRunePageResponse& answer) {
    struct Best {
        Role role;
        int battles, won, lastPage;
    };
    std::vector<Best> best;
    // SQLite returns the page from the row with the highest battle, the latest one.
    for (Rows row = world.database.Query(
             "SELECT role, count(*), sum(won), page, max(battle) FROM ranked "
             "WHERE hero = ? GROUP BY role HAVING total(won) ORDER BY 3 DESC, 2 LIMIT 20",
             request.HeroId);
         row.Next();)
        best.push_back({row.Number(0), int(row.Number(1)), int(row.Number(2)), int(row.Number(3))});
    for (const auto& [role, battles, won, lastPage] : best) {
        const auto player = FindPlayer(world.database, role);
        if (!player) continue;
        CreateInitialPages(world, role);
        auto& page = answer.Res.emplace_back();
        Describe(*player, page);
        page.TotalTimes = battles;
        page.WinTimes = won;
        // Counted from the entries in the answer, so players who are no longer found leave no gap
        // in the ranks.
        page.Rank = int(answer.Res.size());
        // A battle recorded with page 0 is shown with the first page.
        page.RunePageId = std::max(lastPage, 1);
        page.UsePassiveSkills = SkillsOf(world, role, page.RunePageId);
        // Adds up equal attributes, so that each type gets a single entry: two runes with 30 and
        // 45 of type 4 become one entry with 75 in MaxHp.
        std::map<int, int> sums;
        for (const Inlay& inlay : InlaysOf(world, role, page.RunePageId)) {
            const RuneKind& kind = *KindOf(inlay.kind);
            page.TotalLevel += kind.level;
            sums[kind.runeMainAttribute.attributeType] += kind.runeMainAttribute.attributeValue;
        }
        using Attr = RuneQueryHeroSupriorityTopRunePageResponse::_PageAttrs;
        // Pairs each value with its Has member, in the same order as the table in RunesOf, because
        // the attribute's type is the index here, too.
        constexpr struct {
            std::int32_t Attr::* value;
            bool Attr::* hasField;
        } attributes[] = {
#define ATTRIBUTE(name) {&Attr::name, &Attr::Has##name}
            ATTRIBUTE(PAtk),  ATTRIBUTE(PDefPnt),   ATTRIBUTE(PAtkSpd), ATTRIBUTE(PAtkVmp),
            ATTRIBUTE(MaxHp), ATTRIBUTE(RegHp),     ATTRIBUTE(PDef),    ATTRIBUTE(MDef),
            ATTRIBUTE(RegMp), ATTRIBUTE(MDefPnt),   ATTRIBUTE(MAtk),    ATTRIBUTE(MReuse),
            ATTRIBUTE(PCri),  ATTRIBUTE(SpeedRate), ATTRIBUTE(MaxMp),
#undef ATTRIBUTE
        };
        for (const auto& [type, sum] : sums) {
            auto& entry = page.PageAttrs.emplace_back();
            entry.*attributes[type].value = sum;
            entry.*attributes[type].hasField = true;
        }
    }
    return Done;
}

// Players who return after a lost connection need the runes before the pages, see Connection::Resend.
constexpr Service rows[] = {
    On<QueryRunes>(), On<QueryPages>(), On<AddPage>(), On<RenamePage>(), On<InlayRune>(), On<ClearPage>(),
    On<UseSkill>(),   On<Compose>(),    On<Sell>(),    On<BuyQuickly>(), On<Upgrade>(),   On<Draw>(),
    On<ShowPage>(),   On<ListPages>(),  On<SumPage>(), On<BestPages>(),
};
}   // namespace

// Sends only the numbers of today's paid draws. After a change of day they are 0 through DrawsOf,
// without a write to the table.
void TellRuneDraws(World& world, Role role) {
    PushRuneLotteryReset push;
    push.RuneMoneyDayNum = DrawsOf(world, role, true).drawsToday;
    push.RuneCmoneyDayNum = DrawsOf(world, role, false).drawsToday;
    Push(world, role, push);
}

// In these fields, Money stands for the draws for gold, and Cmoney for those for pebbles.
void DescribeRuneDraws(World& world, Role role, StoreQueryStoreDetailResponse& answer) {
    const Draws gold = DrawsOf(world, role, true), pebbles = DrawsOf(world, role, false);
    auto& detail = answer.Detail;
    detail.RuneMoneyNum = gold.count;
    detail.RuneMoneyDayNum = gold.drawsToday;
    detail.RuneMoneyTime = int(gold.nextFreeAt);
    detail.RuneCmoneyNum = pebbles.count;
    detail.RuneCmoneyDayNum = pebbles.drawsToday;
    detail.RuneCmoneyTime = int(pebbles.nextFreeAt);
}

// For callers that have only the id of a kind. Ids that aren't runes are treated like ordinary
// runes.
int ChipsFor(int rune) {
    const RuneKind* const kind = KindOf(rune);
    return kind ? ChipsFor(*kind) : int(RuneFragment);
}

std::span<const Service> RunesServices() { return rows; }
}   // namespace DevServer
