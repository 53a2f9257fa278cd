#pragma once
#include "core/ui/effects/ui_fx_varieties.h"
#include "engine/animation/animation.h"
#include "engine/particles/particle_system.h"

namespace GameUI {
// Sits on the root of an effect's template, and plays all animations and particles in it.
//
//     UIFXModel Flash
//         + UIFxVarietyPlayAnimation_Const key=OpenDoor ...
//         SpriteRenderer Ring texture=ui/ring ...
//         ParticleSystem Sparks ...
class UIFXModel : public Component {
public:
    void SetSimulate(float time);   // jumps to a time in seconds, and continues from there
    void Play();
    void Stop();
    bool IsPlaying() const;
    void SetGroupOrder(int order);   // drawing order among the screens
    void SetVariety(std::string_view key, const EventArg& parameter);
    void Clear();   // shows the beginning of every clip
    void PreloadFXAnim();

    void WhenStarted() override { Collect(); }

private:
    void Collect();   // called when its template is complete

    std::vector<Weak<ParticleSystem>> particleSystems_;
    std::vector<Weak<Animator>> animators_;
    std::vector<Weak<Animation>> animations_;
    std::vector<Weak<MeshRenderer>> renderers_;
    std::vector<Weak<UIFxVarietyBase>> fxVariety_;
    bool collected_ = false;
};
}   // namespace GameUI
