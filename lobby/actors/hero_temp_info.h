#pragma once
#include "engine/render/texture.h"

class CoreUtil;
struct VipPrivilegeItemData;

// One of the two heroes in the announcement of a kill: its portrait, in a frame of its side. Higher VIP
// levels have better frames.
struct UIHeroTempInfo {
    int instanceID = 0;
    Ref<Sprite> blueFrame, redFrame, headIcon;   // frames for the player's side and for the other; portrait
    bool IsAlly = false;

    void Init(const VipPrivilegeItemData* frames, int id, CoreUtil& core);   // null: the default frames
    void deInit() { *this = {}; }
};
