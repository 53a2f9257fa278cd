/*
 * Sorts scene types into kinds with a single switch, which the SceneHelper checks compare against,
 * so a type has exactly one kind and the checks can't contradict each other.
 */
#include "core/app/scene_type.h"
#include "base/fields.h"

namespace {
enum SceneKind { NoBattle, Match, FirstBattle, Lesson, Practice };

SceneKind KindOf(SceneType type) {
    using enum SceneType;
    // A battle type that isn't listed here falls to the default and counts as no battle in all
    // four checks.
    switch (type) {
    case BattleScene5V5:
    case SingleWayBattle:
    case SingleWay1v1:
    case SingleWay1v1Arena:
    case FireMatch5V5: return Match;
    case NewPlayerMap1V1:
    case NewPlayerMap5V5: return FirstBattle;
    case BattleAdvanceTeach:
    case BattleWildTeach:
    case BattlePreciseTeach: return Lesson;
    case BattleHeroPractice: return Practice;
    default: return NoBattle;   // also BattleFunctionTeach, which has a number, but neither a map nor a scene
    }
}
}   // namespace

std::string ToString(SceneType type) { return PrintField(shapeOf<SceneType>, &type); }

// Hero practice is a battle too, though it passes none of the three narrower checks.
bool SceneHelper::IsBattle(SceneType type) { return KindOf(type) != NoBattle; }
bool SceneHelper::IsMatch(SceneType type) { return KindOf(type) == Match; }
bool SceneHelper::IsFirstBattle(SceneType type) { return KindOf(type) == FirstBattle; }
bool SceneHelper::IsLesson(SceneType type) { return KindOf(type) == Lesson; }
