/*
 * Stores a hero's id, then loads a frame sprite for each path that isn't empty; otherwise the
 * frame already there stays.
 */
#include "lobby/actors/hero_temp_info.h"
#include "core/app/core_util.h"
#include "lobby/recharge/vip_tables.h"

void UIHeroTempInfo::Init(const VipPrivilegeItemData* frames, int id, CoreUtil& core) {
    instanceID = id;
    if (!frames) return;
    if (!frames->imagePath.empty()) blueFrame = core.Resource().GetRes<Sprite>(frames->imagePath);
    if (!frames->imagePathRed.empty()) redFrame = core.Resource().GetRes<Sprite>(frames->imagePathRed);
}
