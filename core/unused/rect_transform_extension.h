#pragma once
#include "engine/render/canvas.h"

struct RectTransformExtension {
    // The area of the screen that a rectangle covers, in pixels from the screen's upper left corner. For
    // things that the system draws over the client: web pages, keyboards.
    static Rect GetScreenRect(const RectObject& rect, const Canvas& canvas) {
        const Camera* const camera = canvas.RootCamera();
        const auto corners = rect.WorldCorners();
        const auto onScreen = [&](const Vector3& point) {
            return camera ? camera->WorldToScreen(point).XY() : point.XY();
        };
        const Vector2 upperLeft = onScreen(corners[1]), lowerRight = onScreen(corners[3]);
        return {upperLeft.x, canvas.Root().PixelRect().h - upperLeft.y, lowerRight.x - upperLeft.x,
                upperLeft.y - lowerRight.y};
    }
};
