#pragma once
#include "core/app/intent.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/profile/society.h"

// What screens show of heroes and skins.

// A cell of the grid from which a hero is chosen for a battle.
struct HeroSlotViewInfo {
    int heroId = 0;
    HeroSlotState state{};
    bool selected = false;    // by a player on the same side
    bool preSelect = false;   // put first by the player
    int sort = 0;             // highest first; only set for practice
};

struct SkinSlotViewInfo {
    int skinId = 0;
    int ExpireTime = 0;   // see SummonerHeroSkin
    bool selectable = false;
};

// What LobbyHeroStoryPanel shows.
struct StoryData {
    std::string storyName, storyDes, imagePath, heroSlogan;
};

inline constexpr PanelValue<StoryData> heroStory{"HeroData"};

// The sender of a letter.
struct SimpleHeroData : PlayerLook {
    std::string RoleID;
    bool isAI = false;
};

// Whether a reward for booking a hero in the presale was collected.
enum class RewardState : int { GetReward, RewardOk };
