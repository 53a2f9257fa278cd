#pragma once
#include "engine/render/texture.h"

class CoreUtil;
struct VipPrivilegeItemData;

// One of the two heroes in the announcement of a kill: its portrait, in a frame of its side. Higher VIP
// levels have better frames.
struct UIHeroTempInfo {
    int instanceID = 0;
    Ref<Sprite> blueFrame, redFrame, headIcon;   // for the player's own side, and for the other
    bool IsAlly = false;

    void Init(const VipPrivilegeItemData* frames, int id, CoreUtil& core);   // null: no frames of their own
    void deInit() { *this = {}; }
};
