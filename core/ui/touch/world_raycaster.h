#pragma once
#include "engine/render/camera.h"

// Finds what of the world a finger points at, by the boxes around what is drawn there. Off until a scene
// wants it.
struct WorldRaycaster {
    bool enabled = false;
    std::uint32_t layerMask = ~0u;   // a bit for each layer that can be pointed at

    SceneObject* Raycast(const Vector2& screenPoint) const;   // the nearest one; null: there is none
};
