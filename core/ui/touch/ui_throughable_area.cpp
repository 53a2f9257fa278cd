/*
 * Moves the guide's hole by resizing the four covers so that each reaches from its side of the
 * screen to the hole's edge, and keeps the hole in canvas units and in pixels.
 */
#include "core/ui/touch/ui_throughable_area.h"
#include "core/ui/ui_root.h"
#include "engine/render/renderer.h"

namespace GameUI {
FIELDS_ON(UIThroughableArea, UIComponent, FIELD_AS("left", transLeft_), FIELD_AS("right", transRight_),
          FIELD_AS("top", transTop_), FIELD_AS("bottom", transBottom_))

void UIThroughableArea::SetCanvasArena(const Rect& rect) {
    canvasArena = rect;
    const Vector2 size = UIRoot::Instance().Mount().Size(), screen = Renderer::ScreenSize();
    const Vector2 half = size / 2;
    const float x = screen.x / size.x, y = screen.y / size.y;
    screenArena = {(rect.x + half.x) * x, (rect.y + half.y) * y, rect.w * x, rect.h * y};
    const auto resize = [](const Weak<UIComponent>& side, const Vector2& to) {
        if (side) side->UiRect().SetSize(to);
    };
    // On a canvas 1280 wide, a hole with x = -100 and w = 200 leaves 640 - 100 = 540 on either
    // side.
    resize(transLeft_, {half.x + rect.x, size.y});
    resize(transRight_, {half.x - rect.Right(), size.y});
    resize(transTop_, {size.x, half.y - rect.Top()});
    resize(transBottom_, {size.x, half.y + rect.y});
}
}   // namespace GameUI
