#pragma once
#include "core/ui/touch/ui_hot_area.h"

namespace GameUI {
// Returns the hot area that a touch at this point is meant for; null if there is none. A finger is wider than
// small buttons, so they also get touches just beside them, if there is nothing else that reacts, or only the
// scroll that they are in.
Ref<UIHotArea> HitByFinger(const Vector2& screenPoint);
}   // namespace GameUI
