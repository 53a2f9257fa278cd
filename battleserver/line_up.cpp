/*
 * Draws by narrowing a list of candidates and then picking one entry by a random index. Apart from
 * the state of `random` nothing is kept between calls, so the caller must add each result to the
 * taken ones before the next draw.
 */
#include "battleserver/line_up.h"
#include <algorithm>
#include <set>

namespace Combat {
DrawnHero DrawHero(const Content& content, std::span<const int> taken, std::span<const int> side,
                   Random& random) {
    std::set<std::string> roles, missingRoles;
    for (const int id : side)
        if (const Hero* const hero = content.FindHero(id)) roles.insert(hero->role);
    std::vector<const Hero*> candidates;
    for (const Hero& hero : content.heroes) {
        // Nothing else excludes a hero, so banned ones must be in `taken` too.
        if (std::ranges::count(taken, hero.id)) continue;
        candidates.push_back(&hero);
        // Only free heroes count here, so whichever role is drawn below leaves at least one
        // candidate.
        if (!roles.contains(hero.role)) missingRoles.insert(hero.role);
    }
    if (!missingRoles.empty()) {   // every role is equally likely, however many heroes it has
        const std::string& role = *std::next(missingRoles.begin(), random.Below(int(missingRoles.size())));
        std::erase_if(candidates, [&](const Hero* hero) { return hero->role != role; });
    }
    if (candidates.empty()) return {};
    const Hero& hero = *candidates[random.Below(int(candidates.size()))];
    const std::vector<int>& talents = hero.talents;
    return {hero.id, talents.empty() ? 0 : talents[random.Below(int(talents.size()))]};
}

bool IsChinese(std::string_view name) {
    constexpr unsigned char firstChineseByte = 0xE3;   // lowest first byte of Chinese characters in UTF-8
    // Where char is signed, 0xE4 would be -28 and never reach the limit without the cast.
    return std::ranges::any_of(name, [](char each) { return std::uint8_t(each) >= firstChineseByte; });
}

std::string DrawName(const Content& content, std::span<const std::string> taken, std::string_view playersName,
                     Random& random) {
    // A copy, as the taken names are erased from it.
    std::vector<std::string> free = IsChinese(playersName) ? content.names.zh : content.names.en;
    std::erase_if(free, [&](const std::string& name) { return std::ranges::count(taken, name) > 0; });
    // Empty once the list for that language is used up; the other list isn't tried.
    return free.empty() ? std::string() : free[random.Below(int(free.size()))];
}
}   // namespace Combat
