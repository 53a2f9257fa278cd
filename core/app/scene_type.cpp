#include "core/app/scene_type.h"

namespace {
#define SCENE(name)                                                                                          \
    { #name, std::int32_t(SceneType::name) }
constexpr EnumText texts[] = {
    SCENE(CheckAssetUpdate),
    SCENE(UnZipPackage),
    SCENE(CheckApkUpdate),
    SCENE(CheckNetScene),
    SCENE(Root),
    SCENE(Login),
    SCENE(Lobby),
    SCENE(BattleScene5V5),
    SCENE(MobaLoading),
    SCENE(NewPlayerMap1V1),
    SCENE(NewPlayerMap5V5),
    SCENE(BattleResult),
    SCENE(SingleWayBattle),
    SCENE(BattleAdvanceTeach),
    SCENE(BattleWildTeach),
    SCENE(BattleFunctionTeach),
    SCENE(BattlePreciseTeach),
    SCENE(BattleHeroPractice),
    SCENE(WatchLoadingScene),
    SCENE(TrainingLoading),
    SCENE(SingleWay1v1),
    SCENE(SingleWay1v1Arena),
    SCENE(FireMatch5V5),
};
}   // namespace

std::span<const EnumText> EnumTexts(SceneType) { return texts; }
std::string ToString(SceneType type) { return PrintField(shapeOf<SceneType>, &type); }
