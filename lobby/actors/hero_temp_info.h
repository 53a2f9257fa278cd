#pragma once
#include "engine/render/texture.h"

class CoreUtil;
struct VipPrivilegeItemData;

// How the battle announces a kill: the head of one of the two, in a frame of its side. Better frames come
// with a player's VIP level.
struct UIHeroTempInfo {
    int instanceID = 0;
    Ref<Sprite> blueFrame, redFrame, headIcon;   // of the player's own side, and of the other
    bool IsAlly = false;

    void Init(const VipPrivilegeItemData* frames, int id, CoreUtil& core);   // null: no frames of his own
    void deInit() { *this = {}; }
};
