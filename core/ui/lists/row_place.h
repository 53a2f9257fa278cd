#pragma once
#include "core/app/intent.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/ui_rect.h"

namespace GameUI {
// Whether something that opens beside the row must be placed above it, because the row is in the lower part
// of the list's view.
inline bool OpensUpward(UIListItem& row) {
    UIList& list = *row.Context();
    const Rect view = list.Parent()->UiRect().Rect();
    const float down = view.y + view.h - row.UiRect().PositionLocal().y - list.UiRect().PositionLocal().y;
    return down > 0.4f * view.h;
}

// A panel beside the row is opened with these.
inline constexpr PanelValue<bool> opensUpward{"IsUpResult"};
inline constexpr PanelValue<float> rowY{"ItemY"};   // in the world
}   // namespace GameUI
