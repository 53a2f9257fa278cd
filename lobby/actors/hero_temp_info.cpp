#include "lobby/actors/hero_temp_info.h"
#include "core/app/core_util.h"
#include "lobby/ports/recharge.h"

void UIHeroTempInfo::Init(const Ports::VipPrivilegeItemData* frames, int id, CoreUtil& core) {
    instanceID = id;
    if (!frames) return;
    if (!frames->ImagePath.empty()) blueFrame = core.Resource().GetRes<Sprite>(frames->ImagePath);
    if (!frames->ImagePathRed.empty()) redFrame = core.Resource().GetRes<Sprite>(frames->ImagePathRed);
}
