#pragma once
#include "core/ui/lists/ui_list.h"
#include "core/ui/ui_rect.h"

namespace GameUI {
// Whether what opens beside the row has to stand above it: in the list's view it is in the lower part.
inline bool StandsLow(UIListItem& row) {
    UIList& list = *row.Context();
    const Rect view = list.Parent()->UiRect().Rect();
    const float down = view.y + view.h - row.UiRect().PositionLocal().y - list.UiRect().PositionLocal().y;
    return down > 0.4f * view.h;
}
}   // namespace GameUI
