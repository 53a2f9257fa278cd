#pragma once
#include "core/app/port.h"
#include <string>
#include <vector>

// TODO(guide): asked of it and of the training camp, see core/app/port.h.
namespace Ports {
namespace FunctionGuideDataMgr {
enum { RuneInlay = 10010, RuneShop };
}
PORT(FunctionGuideDataMgr, IsNeedGuide, bool(int guide));
PORT(FunctionGuideHelper, Check, void(int guide));   // begins it, if the player needs it
PORT(NoviceGuideManager, IsOpenGuide, bool());

PORT(TrainingItemDataMgr, FindBattleAndHaveRewardGuide, int());   // a lesson, above 0: there is one
PORT(TrainingItemDataMgr, RewardNotice, std::string(int lesson));
PORT(TrainingGlobalInfoMgr, SetTrainingSelfUseHeroes, void(const std::vector<int>& ids));
PORT(TrainingGlobalInfoMgr, SetTrainingTargetUseHeroes, void(const std::vector<int>& ids));
}   // namespace Ports
