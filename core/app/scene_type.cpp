#include "core/app/scene_type.h"
#include "base/fields.h"

using enum SceneType;

std::string ToString(SceneType type) { return PrintField(shapeOf<SceneType>, &type); }

bool SceneHelper::IsBattle(SceneType type) {
    constexpr SceneType trainings[] = {NewPlayerMap1V1, NewPlayerMap5V5,    BattleAdvanceTeach,
                                       BattleWildTeach, BattlePreciseTeach, BattleHeroPractice};
    return IsMatch(type) || std::ranges::count(trainings, type);
}

bool SceneHelper::IsMatch(SceneType type) {
    constexpr SceneType matches[] = {BattleScene5V5, SingleWayBattle, SingleWay1v1, SingleWay1v1Arena,
                                     FireMatch5V5};
    return std::ranges::count(matches, type);
}
