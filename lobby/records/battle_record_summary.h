/*
 * Plain structs for the numbers of a battle, without methods; numbers start at 0 and lists empty.
 */
#pragma once
#include <cstdint>
#include <string>
#include <vector>

// Summaries of battles.

// Not used yet.
struct BattleRecordSetdata {
    std::uint8_t instanceType = 0;
    int kill = 0, assists = 0, dead = 0;
    // As 8-bit numbers these hold at most 255, and 256 would become 0. Convert them to int before
    // printing, or streams write a character.
    std::uint8_t maxSerialKill = 0, maxMultiKill = 0;
    int outputDamage = 0, bearDamage = 0, earnMoney = 0;
    std::uint8_t destroyBuild = 0;
    int killSoldier = 0;
    std::string time;
    int exp = 0, money = 0, battleTime = 0, score = 0;
    std::uint8_t result = 0;
    std::vector<int> items, honor;
    int heroId = 0;
};

// How a hero did in a battle.
struct BattleEndHeroInfo {
    int UserId = 0, HeroLevel = 0, KillNum = 0, DieNum = 0, AssistNum = 0, KillMonsterNum = 0,
        MoneyAmount = 0, MaxSerialKill = 0, MaxOnceKill = 0, BattleScore = 0, Flag = 0;
    std::vector<int> BagItems;
};
