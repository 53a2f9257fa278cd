#pragma once
#include "core/app/intent.h"
#include "lobby/prepare/items/hero_recom_equip.h"

// What the screens for heroes and their equipment are opened with.
inline constexpr PanelValue<int> selectedHeroId{"SelectedHeroId"};
inline constexpr PanelValue<EHeroRecomEquipBattleType> equipmentBattleType{"BattleType"};
inline constexpr PanelValue<std::vector<HeroRecomPageData>> offeredPages{"Data"};
inline constexpr PanelValue<int> usedPageIndex{"Used"};   // in offeredPages; -1: none
inline constexpr PanelValue<int> editedHeroId{"HeroId"};
inline constexpr PanelValue<std::vector<int>> editedEquipment{"EquipIds"};
