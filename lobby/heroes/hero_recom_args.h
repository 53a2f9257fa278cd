#pragma once
#include <string>
#include <vector>

// Kinds of battles for which a hero has separate equipment: with three lanes, and with one.
enum class EHeroRecomEquipBattleType : int { Normal5V5 = 1, SingleWay5V5 };

// A change of a hero's equipment pages for one kind of battle, carried by GameEventManager.
struct HeroRecomHeroUpdateArgs {
    int Code = 0;   // not 0: refused by the lobby, and nothing else is set
    EHeroRecomEquipBattleType battleType = EHeroRecomEquipBattleType::Normal5V5;
    int heroId = -1, selected = -1;   // selected: the page in use; -1: unchanged

    struct HeroRecomPageElement {
        int pageIdx = 0;
        std::string name;   // empty if something else has changed, like equips
        std::vector<int> equips;
    };

    std::vector<HeroRecomPageElement> pages;
};

struct HeroRecomUpdateAllHeroArgs {
    int Code = 0;
    std::vector<HeroRecomHeroUpdateArgs> HeroDatas;
};
