#include "battleserver/line_up.h"
#include <algorithm>

namespace Combat {
Lot DrawHero(const World& world, std::span<const int> taken, std::span<const int> side, Random& random) {
    const auto has = [&](const std::string& role) {
        return std::ranges::any_of(side, [&](int id) {
            const Hero* const hero = world.FindHero(id);
            return hero && hero->role == role;
        });
    };
    std::vector<const Hero*> free, lacking;
    for (const Hero& hero : world.heroes) {
        if (std::ranges::count(taken, hero.id)) continue;
        free.push_back(&hero);
        if (!has(hero.role)) lacking.push_back(&hero);
    }
    const std::vector<const Hero*>& from = lacking.empty() ? free : lacking;
    if (from.empty()) return {};
    const Hero& hero = *from[std::size_t(random.Below(int(from.size())))];
    const std::vector<int>& talents = hero.talents;
    return {hero.id, talents.empty() ? 0 : talents[std::size_t(random.Below(int(talents.size())))]};
}

std::string DrawName(const World& world, std::span<const std::string> taken, std::string_view like,
                     Random& random) {
    constexpr unsigned char chinese = 0xE3;   // what such signs begin with in UTF-8, or more
    const bool isChinese = std::ranges::any_of(like, [](char each) { return std::uint8_t(each) >= chinese; });
    std::vector<std::string> free = isChinese ? world.names.zh : world.names.en;
    std::erase_if(free, [&](const std::string& name) { return std::ranges::count(taken, name) > 0; });
    return free.empty() ? std::string() : free[std::size_t(random.Below(int(free.size())))];
}
}   // namespace Combat
