#pragma once
#include "core/app/port.h"
#include <string>

// TODO(recharge): asked of it, see core/app/port.h.
namespace Ports {
struct VipPrivilegeItemData {   // what a VIP level gives; here the frames of announced kills
    std::string ImagePath, ImagePathRed;
};
PORT(RechargeItemDataMgr, HasVIPReward, bool());
}   // namespace Ports
