#pragma once
#include "battleserver/content.h"
#include "battleserver/random.h"
#include <span>

// Draws heroes and names for computer players at random, so that no match is like the last. For each seat
// that the computer takes:
//
//     seat.name = Combat::DrawName(content, namesInTheRoom, nameOfAPlayer, random);
//     const Combat::DrawnHero drawn = Combat::DrawHero(content, heroesInTheRoom, heroesOfTheirSide, random);
//     seat.hero = drawn.hero, seat.talent = drawn.talent;
//
// `content` is read from assets/configs/Battle/world.json; see Content::Read.
namespace Combat {
struct DrawnHero {
    int hero = 0;   // 0: all heroes are taken
    int talent = 0;
};

// Draws a hero that is neither taken nor banned, if possible with a role that the side still lacks.
DrawnHero DrawHero(const Content& content, std::span<const int> taken, std::span<const int> side,
                   Random& random);

bool IsChinese(std::string_view name);
// Draws a name like those that players choose, in the language of `playersName`.
std::string DrawName(const Content& content, std::span<const std::string> taken, std::string_view playersName,
                     Random& random);
}   // namespace Combat
