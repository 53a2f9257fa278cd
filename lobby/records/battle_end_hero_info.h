#pragma once
#include <vector>

// How a hero did in a battle.
struct BattleEndHeroInfo {
    int UserId = 0, HeroLevel = 0, KillNum = 0, DieNum = 0, AssistNum = 0, KillMonsterNum = 0,
        MoneyAmount = 0, MaxSerialKill = 0, MaxOnceKill = 0, BattleScore = 0, Flag = 0;
    std::vector<int> BagItems;
};
