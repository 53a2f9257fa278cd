#pragma once
#include "core/ui/ui_component.h"

namespace GameUI {
// Covers the screen except for a hole, so that new players can only touch what the guide shows them. Four
// controls around the hole, each with a hot area, are attached to the sides of the screen.
class UIThroughableArea : public UIComponent {
public:
    HAS_FIELDS;
    // The hole: in units from the center of the screen, and in pixels from its lower left corner.
    Rect canvasArena, screenArena;
    void SetCanvasArena(const Rect& rect);

    bool Raycast() const { return raycast_; }   // whether it blocks touches at all

    void SetRaycast(bool raycast) {
        raycast_ = raycast;
        SetActive(raycast);
    }

private:
    Weak<UIComponent> transLeft_, transRight_, transTop_, transBottom_;
    bool raycast_ = false;
};
}   // namespace GameUI
