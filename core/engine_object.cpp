/*
 * Helpers for objects of the scene, and two components. The helpers set layers throughout a
 * subtree, or attach a child with its transform reset. RandomInCircle moves its owner along the x
 * axis towards positions from a fixed table while a renderer is enabled; Delay deactivates its
 * owner at the start and schedules DelayFunc.
 */
#include "core/engine_object.h"
#include "engine/layers.h"

FIELDS(RandomInCircle, FIELD_AS("relatedRenderer", relatedRenderer_), FIELD_AS("Duration", duration_),
       FIELD_AS("initAlpha", initAlpha_))
FIELDS(Delay, FIELD_AS("delayTime", delayTime_))

namespace {
// Asks layerOf for each object separately, so a child can get another layer than its parent.
template <class LayerOf> void ChangeLayers(SceneObject& object, const LayerOf& layerOf) {
    object.SetLayer(layerOf(object));
    for (std::size_t i = 0; i < object.ChildCount(); ++i) ChangeLayers(object.Child(i), layerOf);
}

bool Distorts(const SceneObject& object) {
    const auto* renderer = object.Get<MeshRenderer>();
    return renderer &&
           std::any_of(renderer->materials.begin(), renderer->materials.end(), [](const Ref<Material>& m) {
               // Slots without a material are skipped.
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
    child.SetScale({1, 1, 1});
    child.SetPosition({0, 0, 0});
    child.SetRotation({});
}

void RandomInCircle::EveryFrame() {
    static constexpr int RandomPos[] = {41, 1, 45, 33, 16, 88, 44, 71, 59, 20, 89, 0,  50, 10, 92,
                                        53, 5, 90, 7,  36, 31, 15, 51, 99, 49, 29, 82, 26, 78, 56};
    const MeshRenderer* renderer = relatedRenderer_.get();
    if (!relatedRenderer_) return;
    if (!renderer->Enabled()) {
        // Resetting the timer makes the owner pick a new target when the renderer is enabled
        // again.
        timer_ = 0;
        return Owner().SetPosition({0, 0, 0});
    }
    if (timer_ == 0) {
        // Maps the table's 0 to 99 to the range from -1 to 0.98: 0 gives -1, and 50 gives 0.
        targetPos_ = {float(RandomPos[index]) * 0.02f - 1, 0, 0};
        index = (index + 1) % std::size(RandomPos);
    }
    // The owner then stays at the target until the renderer is disabled. A duration of 0 also ends
    // here, before the division below.
    if (timer_ >= duration_) return Owner().SetPosition(targetPos_);
    // Starts from the current position, not from where the move began, so the steps add up. With
    // initAlpha_ = 0.5, the factor reaches 1 after half the duration, and the owner is at its
    // target.
    Owner().SetPosition(Lerp(Owner().Position(), targetPos_, std::min(1.f, timer_ / duration_ + initAlpha_)));
    timer_ += Engine::Get().DeltaTime();
}

void Delay::WhenStarted() {
    Owner().SetActive(false);
    Engine::Get().Routines().Delay<&Delay::DelayFunc>(*this, delayTime_);
}
