#pragma once
#include "battleserver/random.h"
#include "battleserver/world.h"
#include <span>

// Whom the computer plays: drawn by lot, so that no match is like the last one. For each seat that it takes:
//
//     seat.name = Combat::DrawName(world, namesInTheRoom, nameOfAPlayer, random);
//     const Combat::Lot lot = Combat::DrawHero(world, heroesInTheRoom, heroesOfHisSide, random);
//     seat.hero = lot.hero, seat.talent = lot.talent;
//
// `world` is assets/configs/Battle/world.json, see World::Read.
namespace Combat {
struct Lot {
    int hero = 0;   // 0: all are taken
    int talent = 0;
};
// Draws a hero whom nobody has taken, or banned; of a role that his side still lacks, while there is one.
Lot DrawHero(const World& world, std::span<const int> taken, std::span<const int> side, Random& random);

bool IsChinese(std::string_view name);
// Like one that players give themselves, and in the language of the name `like`.
std::string DrawName(const World& world, std::span<const std::string> taken, std::string_view like,
                     Random& random);
}   // namespace Combat
