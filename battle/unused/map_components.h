#pragma once
#include "base/vector.h"
#include "engine/component.h"
#include "engine/particles/particle_system.h"

// Parent of the map's decorative effects; they are removed if the player has reduced effects.
struct MapEffectManager : Component {
    void WhenStarted() override;
};

// Sets the haze of a scene outside battles.
struct FogMudulator : Component {
    HAS_FIELDS;
    bool EnableFog = false;
    Color FogColor{0.5f, 0.5f, 0.5f, 1};
    float StartDistance = 0, EndDistance = 0;
    void WhenStarted() override;
};

// Component of an effect that shakes the camera some time after the effect starts, once or repeatedly.
class EffectCameraShake : public Component {
public:
    HAS_FIELDS;
    std::string shakeConfig;             // the path of a CameraShake
    float Delay = 0, LoopInterval = 0;   // seconds
    int LoopCount = 1;
    void Play();
    void WhenEnabled() override;
    void WhenDisabled() override { time_ = idle; }
    void EveryFrame() override;

private:
    static constexpr float idle = 1000;
    float time_ = idle;   // seconds until the next shake
    int loopCount_ = 0;
};

// Pauses a looping effect while the battle's camera doesn't see it.
class ParticlesStop : public Component {
public:
    HAS_FIELDS;
    float firstLife = 5;   // seconds before it can be paused
    void WhenStarted() override;
    void EveryFrame() override;

private:
    Weak<ParticleSystem> ps_;
};
