#include "battleserver/battle.h"
#include <fstream>
#include <gtest/gtest.h>
#include <iostream>
#include <sstream>

namespace {
using namespace Combat;

std::string ReadFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(file), {});
}
const World& TheWorld() {
    static const World world = World::Read(ReadFile("assets/configs/Battle/world.json"));
    return world;
}

TEST(Battles, ComputersPlayToAnEnd) {
    const WalkMap map(ReadFile("assets/LocalConfigs/Maps/SingleWay1v1.map"));
    Audience audience;
    Battle battle(TheWorld(), map,
                  {.players = {{.hero = 1001, .camp = 0, .computer = true},
                               {.hero = 1002, .camp = 1, .computer = true}},
                   .random = 7},
                  audience);
    while (battle.Winner() < 0 && battle.Frame() < 40 * minute) {
        battle.Step({});
        if (battle.Frame() % (minute) == 0) {
            std::cout << battle.Frame() / minute << ": units " << battle.Units().size();
            for (const auto& [id, unit] : battle.Units()) {
                if (unit.own)
                    std::cout << "  hero" << id << " lv" << unit.level << " life " << unit.life << "/"
                              << unit.now.life << " at " << unit.mover.at.x / 1000 << ","
                              << unit.mover.at.y / 1000 << " gold " << unit.own->earned << " k"
                              << unit.own->record.kills << " d" << unit.own->record.deaths << " s"
                              << unit.own->record.soldiers;
                if (unit.Is(Kinds::buildings))
                    std::cout << " [" << unit.camp << ":" << unit.role << " " << unit.life << "]";
            }
            std::cout << "\n";
        }
    }
    std::cout << "winner " << battle.Winner() << " at " << battle.Frame() / double(minute) << "\n";
}
}   // namespace
