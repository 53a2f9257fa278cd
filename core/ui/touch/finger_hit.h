#pragma once
#include "core/ui/touch/ui_hot_area.h"

namespace GameUI {
// Whom a finger that comes down there is meant for. It is thicker than small buttons: these get it, too, when
// it comes down just beside them, on what does nothing or on the scroll that they are in. Null where there is
// nobody.
Ref<UIHotArea> HitByFinger(const Vector2& screenPoint);
}   // namespace GameUI
