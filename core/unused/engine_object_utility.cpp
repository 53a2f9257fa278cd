/*
 * Assigns layers through a whole object tree and attaches objects to a parent with a reset
 * transform. Both layer functions look up their layer numbers once, then share one recursive walk
 * that asks a callback for the number.
 */
#include "core/unused/engine_object_utility.h"
#include "engine/layers.h"
#include "engine/render/renderer.h"

namespace {
// The callback judges each object by itself, so an ordinary child below a distorting parent still
// gets the ordinary layer.
template <class LayerOf> void ChangeLayers(SceneObject& object, const LayerOf& layerOf) {
    object.SetLayer(layerOf(object));
    for (std::size_t i = 0; i < object.ChildCount(); ++i) ChangeLayers(object.Child(i), layerOf);
}

bool Distorts(const SceneObject& object) {
    const auto* renderer = object.Get<MeshRenderer>();
    return renderer &&
           std::any_of(renderer->materials.begin(), renderer->materials.end(), [](const Ref<Material>& m) {
               // Empty material slots are skipped; one matching shader name is enough.
               return m && m->ShaderName().find("Distortion") != std::string::npos;
           });
}
}   // namespace

void EngineObjectUtilityEx::ChangeLayersRecursively(SceneObject& object, std::string_view layer) {
    const int number = LayerByName(layer);
    ChangeLayers(object, [&](const SceneObject&) { return number; });
}

void EngineObjectUtilityEx::ChangeLayersRecursivelyExceptPPS(SceneObject& object, std::string_view layer) {
    const int number = LayerByName(layer), postProcessLayer = LayerByName("PostProcess");
    ChangeLayers(object, [&](const SceneObject& o) { return Distorts(o) ? postProcessLayer : number; });
}

void EngineObjectUtilityEx::SetParentEX(SceneObject& child, SceneObject& parent) {
    child.SetParent(&parent);
    // Overwrites whatever scale, position and rotation the child had before.
    child.SetScale({1, 1, 1});
    child.SetPosition({0, 0, 0});
    child.SetRotation({});
}
