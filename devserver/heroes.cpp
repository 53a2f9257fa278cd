#include "devserver/heroes.h"
#include "devserver/battles.h"
#include "devserver/tables.h"

namespace DevServer {
FIELDS(HeroOffer, COLUMN(id), FIELD(access), FIELD(isNew), FIELD(isFeatured), FIELD(takesCoupon), FIELD(gold),
       FIELD(diamonds), FIELD(discount), FIELD(recommended))

static const TableValue<Combat::World> battleWorld([] {
    return Combat::World::Read(Asset("configs/Battle/world.json"));
});
static const Table<HeroOffer> heroOffers("configs/Item/Hero/store.json");

const Combat::World& BattleWorld() { return *battleWorld; }

const std::vector<int>& AllHeroes() {
    static const std::vector<int> heroes = [] {
        std::vector<int> ids;
        for (const Combat::Hero& hero : BattleWorld().heroes) ids.push_back(hero.id);
        return ids;
    }();
    return heroes;
}

bool IsHero(int id) { return std::ranges::count(AllHeroes(), id) > 0; }

HeroOffer OfferOf(int id) {
    const auto offer = std::ranges::find(*heroOffers, id, &HeroOffer::id);
    return offer == heroOffers->end() ? HeroOffer{.id = id} : *offer;
}

std::vector<int> HeroesWith(std::string_view access) {
    std::vector<int> heroes = AllHeroes();
    std::erase_if(heroes, [&](int hero) { return OfferOf(hero).access != access; });
    return heroes;
}
}   // namespace DevServer
