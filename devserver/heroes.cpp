#include "devserver/heroes.h"
#include "devserver/battles.h"
#include "devserver/tables.h"

namespace DevServer {
const Combat::World& BattleWorld() {
    static const Combat::World world = Combat::World::Read(Asset("configs/Battle/world.json"));
    return world;
}

const std::vector<int>& AllHeroes() {
    static const std::vector<int> heroes = [] {
        std::vector<int> ids;
        for (const Combat::Hero& hero : BattleWorld().heroes) ids.push_back(hero.id);
        return ids;
    }();
    return heroes;
}

bool IsHero(int id) { return std::ranges::count(AllHeroes(), id) > 0; }
}   // namespace DevServer
