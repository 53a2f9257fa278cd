/*
 * Tells clients which heroes and skins a player has, and stores the skin, equipment pages and
 * mastery shown for each hero. Changes are checked first, then written to a table with a row for
 * each choice, and either echoed in the answer or pushed as an update. QuerySelectData later puts
 * the rows of three such tables together into one entry for each hero.
 */
#include "devserver/goods.h"
#include "devserver/heroes.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "protocol/messages/heroes.h"

// Heroes and skins, with the ids of the client's tables, and which skin each hero wears.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;

constexpr int threeLanes = 1;   // type for battles on three lanes; the next one is for one lane

// The rows must have the columns id, expires and created, in this order. Goods that no longer
// exist in the game stay in the database but are left out, so clients don't get ids that they
// can't show.
template <class List> void TellOwned(Rows owned, GoodsKind kind, List& list) {
    while (owned.Next()) {
        if (!Exists({kind, int(owned.Number(0))})) continue;
        auto& entry = list.emplace_back();
        entry.Id = int(owned.Number(0));
        entry.ExpireTime = int(owned.Number(1));
        // Not all types of entries have this field, and the check at compile time lets one
        // template serve them all.
        if constexpr (requires { entry.Created; }) entry.Created = owned.Number(2);
    }
}

Code QueryHeroes(World& world, Connection& client, const HeroQueryHeroesRequest&,
                 HeroQueryHeroesResponse& answer) {
    TellOwned(world.database.Query("SELECT id, expires, created FROM owned WHERE role = ? AND kind = ?",
                                   *client.role, int(GoodsKind::Hero)),
              GoodsKind::Hero, answer.Heroes);
    return Done;
}

Code QuerySkins(World& world, Connection& client, const HeroQuerySkinsRequest&,
                HeroQuerySkinsResponse& answer) {
    // The second half adds the default skin of each owned hero, which has no row of its own. It
    // multiplies the hero's id by DefaultSkin(1), which works as long as default skins are
    // numbered in proportion to their heroes. The skin expires when its hero does.
    TellOwned(world.database.Query("SELECT id, expires, created FROM owned WHERE role = ?1 AND kind = ?2 "
                                   "UNION SELECT id * ?4, expires, created FROM owned WHERE role = ?1 AND "
                                   "kind = ?3",
                                   *client.role, int(GoodsKind::Skin), int(GoodsKind::Hero), DefaultSkin(1)),
              GoodsKind::Skin, answer.Skins);
    return Done;
}

Code QueryFreeHeroes(World& world, Connection& client, const HeroQueryLimitedFreeHeroListRequest&,
                     HeroQueryLimitedFreeHeroListResponse& answer) {
    answer.WeekFreeHeroes = {WeekFree()};
    // Needs a client whose role has a player. The hero is checked too, as the prize table could
    // name one that isn't in the game.
    if (FindPlayer(world.database, *client.role)->vipLevel > 0 && IsHero(VipHero()))
        answer.DayFreeHeroes = {VipHero()};
    return Done;
}

Code QuerySelectData(World& world, Connection& client, const HeroQuerySelectDataRequest&,
                     HeroQuerySelectDataResponse& answer) {
    // Finds the hero's entry or adds one, so the three queries may come across heroes in any
    // order. Adding can move the entries in memory, so a returned reference must not be used after
    // the next call.
    const auto dataOf = [&](int hero) -> auto& {
        for (auto& entry : answer.SelectData)
            if (entry.HeroId == hero) return entry;
        auto& entry = answer.SelectData.emplace_back();
        entry.HeroId = hero;
        return entry;
    };
    // Heroes with no row in these three tables don't appear in the answer.
    Database& database = world.database;
    for (Rows skin = database.Query("SELECT skin FROM heroSkins WHERE role = ?", *client.role); skin.Next();)
        dataOf(ActorOfSkin(skin.Number(0))).SkinId = int(skin.Number(0));
    for (Rows pages = database.Query("SELECT hero, pages FROM equipPageUsed WHERE role = ?", *client.role);
         pages.Next();)
        dataOf(int(pages.Number(0))).EquipPageIds = ParseNumbers(pages.Text(1));
    for (Rows page = database.Query("SELECT hero, type, page, name, items FROM equipPages WHERE role = ?",
                                    *client.role);
         page.Next();) {
        auto& hero = dataOf(int(page.Number(0)));
        auto& pages = page.Number(1) == threeLanes ? hero.ThreeWayEquip : hero.SingleWayEquip;
        // Pages are found by their place in the list. If only page 2 is stored, pages 0 and 1 are
        // added empty before it.
        const auto number = std::size_t(page.Number(2));
        while (pages.size() <= number) pages.emplace_back();   // unchanged pages before it
        pages[number].PageName = page.Text(3);
        pages[number].Equip = ParseNumbers(page.Text(4));
    }
    return Done;
}

// ---- Equipment that players put together for themselves

bool IsPage(int hero, int type, int page) {
    constexpr int maxPages = 10;
    // Allows types 1 and 2 and pages 0 to 9. The upper limit also bounds how many empty pages
    // QuerySelectData has to add.
    return IsHero(hero) && (type == threeLanes || type == threeLanes + 1) && page >= 0 && page < maxPages;
}

Code ChangePage(World& world, Connection& client, const ChangeHeroEquipIdRequest& request,
                ChangeHeroEquipIdResponse& answer) {
    constexpr std::size_t maxItems = 6;
    if (!IsPage(request.HeroId, request.Type, request.PageIndex) || request.Equip.size() > maxItems)
        return Refused;
    // Updates just the items of an existing page, so its name stays. NamePage does the reverse;
    // replacing the whole row in either would lose what the other has stored.
    world.database.Do("INSERT INTO equipPages (role, hero, type, page, items) VALUES (?, ?, ?, ?, ?) "
                      "ON CONFLICT DO UPDATE SET items = excluded.items",
                      *client.role, request.HeroId, request.Type, request.PageIndex,
                      JoinNumbers(request.Equip));
    answer.HeroId = request.HeroId;
    answer.Type = request.Type;
    answer.PageIndex = request.PageIndex;
    answer.Equip = request.Equip;
    return Done;
}

Code NamePage(World& world, Connection& client, const ChangeHeroEquipPageNameRequest& request,
              ChangeHeroEquipPageNameResponse& answer) {
    constexpr std::size_t maxLength = 60;
    if (!IsPage(request.HeroId, request.Type, request.PageIndex) || request.PageName->size() > maxLength)
        return Refused;
    // A page may get its name before it has any items; the row is then created with the name
    // alone.
    world.database.Do("INSERT INTO equipPages (role, hero, type, page, name) VALUES (?, ?, ?, ?, ?) "
                      "ON CONFLICT DO UPDATE SET name = excluded.name",
                      *client.role, request.HeroId, request.Type, request.PageIndex, *request.PageName);
    answer.HeroId = request.HeroId;
    answer.Type = request.Type;
    answer.PageIndex = request.PageIndex;
    answer.PageName = request.PageName;
    return Done;
}

Code UsePages(World& world, Connection& client, const HeroChangeSelectDataRequest& request,
              HeroChangeSelectDataResponse&) {
    // The request can name different properties to change, and this handler accepts just this one,
    // with at most two page ids.
    if (*request.Prop != "equipPageIds" || request.EquipPageIds.size() > 2 || !IsHero(request.HeroId))
        return Refused;
    // The ids are kept as text in one column, which QuerySelectData parses again, so both must use
    // the same format.
    world.database.Do("INSERT OR REPLACE INTO equipPageUsed (role, hero, pages) VALUES (?, ?, ?)",
                      *client.role, request.HeroId, JoinNumbers(request.EquipPageIds));
    // The client learns of the change from this push, as the response itself stays empty. It
    // carries the changed property and the hero it belongs to.
    PushHeroSelectDataUpdate change;
    change.HeroId = request.HeroId;
    change.EquipPageIds = request.EquipPageIds;
    client.Push(change);
    return Done;
}

Code PutOnSkin(World& world, Connection& client, const HeroPutOnHeroSkinRequest& request,
               HeroPutOnHeroSkinResponse&) {
    // The skin must be owned and belong to the requested hero; otherwise a hero could be stored
    // with the skin of another.
    if (!Owned(world, *client.role, {GoodsKind::Skin, request.SkinId}) ||
        ActorOfSkin(request.SkinId) != request.HeroId)
        return Refused;
    // Replaces the hero's earlier skin, so that QuerySelectData finds one for each hero.
    world.database.Do("INSERT OR REPLACE INTO heroSkins (role, hero, skin) VALUES (?, ?, ?)", *client.role,
                      request.HeroId, request.SkinId);
    PushHeroSelectDataUpdate change;
    change.HeroId = request.HeroId;
    change.SkinId = request.SkinId;
    client.Push(change);
    return Done;
}

Code QueryMastery(World& world, Connection& client, const HeroQueryExtensionsRequest&,
                  HeroQueryExtensionsResponse& answer) {
    // Heroes that have earned no points have no row and are missing from the answer. The columns
    // must stay in the order that Into fills the fields.
    for (Rows mastery = world.database.Query("SELECT hero, points FROM mastery WHERE role = ?", *client.role);
         mastery.Next();) {
        auto& hero = answer.Extensions.emplace_back();
        mastery.Into(hero.HeroId, hero.Mastery);
    }
    return Done;
}

constexpr Service services[] = {
    On<QueryHeroes>(), On<QuerySkins>(), On<QueryFreeHeroes>(), On<QuerySelectData>(), On<PutOnSkin>(),
    On<ChangePage>(),  On<NamePage>(),   On<UsePages>(),        On<QueryMastery>(),
};
}   // namespace

// The span points to the constant table above, which lasts as long as the program.
std::span<const Service> HeroesServices() { return services; }
}   // namespace DevServer
