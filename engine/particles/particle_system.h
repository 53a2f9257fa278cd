#pragma once
#include "engine/render/renderer.h"
#include <random>

// A picture in the world, scaled with its object.
class SpriteRenderer : public Component {
public:
    HAS_FIELDS;
    Ref<Texture> texture;
    Color color;
    float opacity = 1;   // of the whole picture, for fading it
    float left = 1;      // a second opacity, for removing the picture smoothly whatever its clips do
    Vector2 size{1, 1};
    bool additive = false;   // brightens what is behind it
    bool covered = false;    // hidden by bodies in front of it
    int order = 0;           // within its SortingGroup

    void WhenCreated() override;
    void WhenStarted() override { WhenAnimated(); }
    void WhenAnimated() override;   // its fields have changed

private:
    Weak<MeshRenderer> renderer_;
};

// Emits small pictures that fly, turn, grow and fade: sparks, stars, smoke. Sizes and speeds are in units of
// its object. Pairs are ranges from which each particle gets a random value.
//
//     ParticleSystem Sparks texture=ui/effects/star burst=20 rate=0 speed=2,4 lifetime=0.3,0.6 gravity=-3
class ParticleSystem : public Component {
public:
    HAS_FIELDS;
    Ref<Texture> texture;
    bool additive = true;
    int order = 0;
    float duration = 1;   // seconds until it stops emitting
    float delay = 0;      // seconds before the first particles
    bool loop = false;
    float rate = 10;                                               // particles per second
    int burst = 0;                                                 // particles at once, at the beginning
    Vector2 lifetime{1, 1}, speed{1, 1}, size{0.2f, 0.2f}, spin;   // spin: degrees per second
    Vector2 area;                                                  // where particles start, around the center
    float direction = 90, spread = 360;   // degrees: 90 is upwards; `spread` is the whole angle around it
    float gravity = 0;                    // upward acceleration
    float endSize = 1;                    // relative to the initial size
    Color color, endColor{1, 1, 1, 0};
    int most = 200;

    void Play();
    void Stop() { emitting_ = false; }   // existing particles fly on
    void Clear();                        // also removes existing particles
    bool IsEmitting() const { return emitting_; }
    bool IsPlaying() const { return emitting_ || !particles_.empty(); }
    float Time() const { return time_; }
    void Simulate(float time);   // from the beginning to that time
    std::size_t Count() const { return particles_.size(); }

    void WhenCreated() override;
    void EveryFrame() override;

private:
    struct Particle {
        Vector2 position, velocity;
        float age = 0, lifetime = 1, size = 1, angle = 0, spin = 0;
    };

    float RandomBetween(const Vector2& range);
    void Emit();
    void Step(float seconds);
    void Draw();

    std::vector<Particle> particles_;
    std::minstd_rand random_;
    bool emitting_ = false;
    float time_ = 0, due_ = 0;   // due_: particles to be emitted
    Weak<MeshRenderer> renderer_;
};

void RegisterParticles();   // registers these components for templates
