#pragma once
#include "core/app/port.h"

// TODO(recharge): asked of it, see core/app/port.h.
namespace Ports {
PORT(RechargeItemDataMgr, HasVIPReward, bool());
}   // namespace Ports
