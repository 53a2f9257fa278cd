#pragma once
#include <string>
#include <vector>

// The battles for which a hero's equipment is kept apart: on three lanes, and on one.
enum class EHeroRecomEquipBattleType : int { Normal5V5 = 1, SingleWay5V5 };

// News of a hero's own equipment pages for one kind of battle, as GameEventManager brings it.
struct HeroRecomHeroUpdateArgs {
    int Code = 0;   // not 0: the lobby has refused, and told nothing else
    EHeroRecomEquipBattleType battleType = EHeroRecomEquipBattleType::Normal5V5;
    int heroId = -1, selected = -1;   // the latter: the page that he uses; -1: as before
    struct HeroRecomPageElement {
        int pageIdx = 0;
        std::string name;   // empty in news of something else, like the next
        std::vector<int> equips;
    };
    std::vector<HeroRecomPageElement> pages;
};
struct HeroRecomUpdateAllHeroArgs {
    int Code = 0;
    std::vector<HeroRecomHeroUpdateArgs> HeroDatas;
};
