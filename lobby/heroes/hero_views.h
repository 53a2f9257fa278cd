#pragma once
#include "lobby/profile/society.h"

// What screens show of heroes and skins.

// How the player may use the hero of a cell.
enum class HeroSlotState : int {
    None,
    Own_Really,   // for good
    Own_Taste,    // for a time
    WeekFree,
    DayFree,
    DayFreeLock,       // he has done so today
    RandomHero,        // no hero: the cell that stands for any
    IsAllHeroAndSkin   // only because an activity lends him
};

// A cell of the grid from which a hero is chosen for a battle.
struct HeroSlotViewInfo {
    int heroId = 0;
    HeroSlotState state{};
    bool selected = false;    // by a player of the same side
    bool preSelect = false;   // the player has put him first
    int sort = 0;             // the smallest first
};
struct SkinSlotViewInfo {
    int skinId = 0;
    int ExpireTime = 0;   // as SummonerHeroSkin has it
    bool selectable = false;
};

// A hero's story on its page.
struct StoryData {
    std::string storyName, storyDes, imagePath, heroSlogan;
};

// Who has sent a letter.
struct SimpleHeroData {
    std::string RoleID, HeadPath, HeadBoxPath, Name;
    int vip = 0, headgear = 0, sex = 0;
    SocietyType society{};
    bool isAI = false;
};

// Whether a reward for buying a hero before he came out was taken.
enum class RewardState : int { GetReward, RewardOk };
