/*
 * Answers which heroes exist, how players get them, and who may play or wear what. Ids come from
 * the battle content and offers from the shop's table; the other functions combine these two, so a
 * hero without an offer still counts as a hero. Rights are worked out from the week, owned goods
 * and the VIP level at each call.
 */
#include "devserver/heroes.h"
#include "devserver/calendar.h"
#include "devserver/goods.h"
#include "devserver/player.h"
#include "devserver/tables.h"
#include "devserver/world.h"

namespace DevServer {
FIELDS(HeroOffer, COLUMN(id), FIELD(access), FIELD(isNew), FIELD(isFeatured), FIELD(takesCoupon), FIELD(gold),
       FIELD(diamonds), FIELD(discount), FIELD(recommended))

static const TableValue<Combat::Content> battleContent([] {
    return Combat::Content::Read(Asset("configs/Battle/world.json"));
});
static const Table<HeroOffer> heroOffers("configs/Item/Hero/store.json");
static const TableValue<int> vipHero(prizeTable, "vipHero");

const Combat::Content& BattleContent() { return *battleContent; }

const std::vector<int>& AllHeroes() {
    // Built at the first call and kept until the process ends.
    static const std::vector<int> heroes = [] {
        std::vector<int> ids;
        for (const Combat::Hero& hero : BattleContent().heroes) ids.push_back(hero.id);
        return ids;
    }();
    return heroes;
}

bool IsHero(int id) { return std::ranges::count(AllHeroes(), id) > 0; }

HeroOffer OfferOf(int id) {
    const auto offer = std::ranges::find(*heroOffers, id, &HeroOffer::id);
    // The substitute has an empty access and no prices, so HeroesWith("") includes heroes that
    // have no offer.
    return offer == heroOffers->end() ? HeroOffer{.id = id} : *offer;
}

std::vector<int> HeroesWith(std::string_view access) {
    std::vector<int> heroes = AllHeroes();
    std::erase_if(heroes, [&](int hero) { return OfferOf(hero).access != access; });
    return heroes;
}

int LadderHero() {
    const std::vector<int> heroes = HeroesWith("ladder");
    return heroes.empty() ? 0 : heroes.front();
}

int VipHero() { return *vipHero; }

int WeekFree() {
    const std::vector<int> heroes = HeroesWith("");
    // Takes turns by week: with 3 such heroes, week 7 gives index 1 and week 8 index 2.
    return heroes.empty() ? AllHeroes().front() : heroes[std::size_t(WeekCount()) % heroes.size()];
}

bool MayPlay(World& world, Role role, int hero) {
    if (hero == WeekFree() || Owned(world, role, {GoodsKind::Hero, hero}) ||
        Owned(world, role, {GoodsKind::Item, AllHeroCard}))
        return true;
    // The player is looked up only for the VIP hero, which saves a query for the others.
    const auto player = hero == VipHero() ? FindPlayer(world.database, role) : std::nullopt;
    return player && player->vipLevel > 0;
}

bool MayWear(World& world, Role role, int skin) {
    // Number 0 is the hero's default skin, which needs no purchase. Whether the hero may be played
    // is left to MayPlay.
    return SkinNumber(skin) == 0 || Owned(world, role, {GoodsKind::Skin, skin}) ||
           Owned(world, role, {GoodsKind::Item, AllHeroCard});
}
}   // namespace DevServer
