/*
 * Drives the particle systems, animators, animations, renderers and varieties below one object as
 * a single effect. Collect gathers them on first use into weak references, and Each skips those
 * that have since been destroyed. Play and Stop switch the parts on and off, while SetSimulate
 * moves them to a given time.
 */
#include "core/ui/effects/ui_fx_model.h"

namespace GameUI {
namespace {
template <class T, class Use> void Each(const std::vector<Weak<T>>& parts, const Use& use) {
    for (const Weak<T>& part : parts)
        if (part) use(*part);
}

template <class T> void Find(const SceneObject& object, std::vector<Weak<T>>& parts) {
    for (T* const part : object.GetAllBelow<T>()) parts.emplace_back(part);
}
}   // namespace

void UIFXModel::Collect() {
    // The search runs once; parts added below the object afterwards are not controlled.
    if (std::exchange(collected_, true)) return;
    Find(Owner(), particleSystems_);
    Find(Owner(), animators_);
    Find(Owner(), animations_);
    Find(Owner(), renderers_);
    Find(Owner(), fxVariety_);
}

void UIFXModel::Play() {
    Collect();
    Each(particleSystems_, [](ParticleSystem& particles) { particles.Play(); });
    Each(renderers_, [](MeshRenderer& renderer) { renderer.SetEnabled(true); });
    Each(animators_, [](Animator& animator) { animator.SetEnabled(true); });
    Each(animations_, [](Animation& animation) {
        animation.SetEnabled(true);
        animation.SetTime(0);
        // An animation without playAutomatically is enabled and rewound but not started.
        if (animation.playAutomatically) animation.Play();
    });
}

void UIFXModel::Stop() {
    Collect();
    Each(particleSystems_, [](ParticleSystem& particles) { particles.Clear(); });
    Each(renderers_, [](MeshRenderer& renderer) { renderer.SetEnabled(false); });
    Each(animations_, [](Animation& animation) {
        // Animations, like the animators below, are reset first and disabled last.
        animation.Stop();
        animation.SetTime(0);
        animation.SetEnabled(false);
    });
    Each(animators_, [](Animator& animator) {
        animator.Rebind();
        animator.SetEnabled(false);
    });
}

void UIFXModel::SetSimulate(float time) {
    Collect();
    // The time is capped at the system's own: a system at 0.4 that is asked for 1.0 is simulated
    // to 0.4, so it is not moved ahead.
    Each(particleSystems_,
         [&](ParticleSystem& particles) { particles.Simulate(std::min(time, particles.Time())); });
    Each(animators_, [&](Animator& animator) {
        animator.Rebind();
        animator.SetTime(time);
    });
    Each(animations_, [&](Animation& animation) { animation.SetTime(time); });
}

bool UIFXModel::IsPlaying() const {
    if (!Owner().ActiveInHierarchy()) return false;
    // Only particle systems and animations count; animators do not. Before the first Collect both
    // lists are empty, so the result is false.
    const auto playing = [](const auto& part) { return part && part->IsPlaying(); };
    return std::ranges::any_of(particleSystems_, playing) || std::ranges::any_of(animations_, playing);
}

void UIFXModel::SetGroupOrder(int order) {
    SortingGroup* const group = Owner().Get<SortingGroup>();
    (group ? group : &Owner().Add<SortingGroup>())->sortingOrder = order;
}

void UIFXModel::SetVariety(std::string_view key, const EventArg& parameter) {
    Collect();
    // Every variety with this key gets the parameter; a key that none of them has changes nothing.
    Each(fxVariety_, [&](UIFxVarietyBase& variety) {
        if (variety.Key() == key) variety.SetParameter(parameter);
    });
}

// Works on the animations only; particles, animators and renderers are left as they are.
void UIFXModel::Clear() {
    Collect();
    Each(animations_, [](Animation& animation) { animation.SampleAll(); });
}

void UIFXModel::PreloadFXAnim() { Clear(); }
}   // namespace GameUI
