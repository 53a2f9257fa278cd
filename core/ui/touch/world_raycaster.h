#pragma once
#include "engine/render/camera.h"

// Finds the object in the world that a finger points at, by the bounding boxes of what is drawn. Off until a
// scene enables it.
struct WorldRaycaster {
    bool enabled = false;
    std::uint32_t layerMask = ~0u;   // one bit for each layer that can be pointed at

    SceneObject* Raycast(const Vector2& screenPoint) const;   // the nearest one; null if there is none
};
