#pragma once
#include "core/app/port.h"

// TODO(tasks): asked of them, see core/app/port.h.
namespace Ports {
PORT(TaskDataMgr, TaskItemNumber, int());
PORT(MainTaskItemDataMgr, GetCompleteNotGetCount, int());

// Goods that are sold, or tasks that run, for some days.
enum class PanelActiveState { Close, Open, OutOfDate, GetReward, Rewardok, BuyOutTimes };
namespace FullScaleTaskMgr {
enum UserTaskState { NotComplete, CompleteNotGet, CompleteAndGet = 3 };
}
PORT(FullScaleTaskMgr, PanelState, PanelActiveState());
PORT(FullScaleTaskMgr, UserTkState, int());
PORT(FullScaleTaskMgr, TickState, void());
}   // namespace Ports
