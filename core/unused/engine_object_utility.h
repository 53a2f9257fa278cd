#pragma once
#include "engine/engine.h"

// Small helper functions for scene objects.
struct EngineObjectUtilityEx {
    static void CustomSetActive(SceneObject* object, bool active) {   // `object` may be null
        if (object) object->SetActive(active);
    }

    // Moves the object and everything below it to a layer.
    static void ChangeLayersRecursively(SceneObject& object, std::string_view layer);
    // The same, but objects that distort the picture behind them are moved to "PostProcess".
    static void ChangeLayersRecursivelyExceptPPS(SceneObject& object, std::string_view layer);
    static std::string GetPath(const SceneObject& object) { return ::GetPath(object); }
    // Attaches the child at the parent's own position.
    static void SetParentEX(SceneObject& child, SceneObject& parent);
};
