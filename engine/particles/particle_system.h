#pragma once
#include "engine/render/renderer.h"
#include <random>

// A picture that stands in the world, of the size of its object's scale.
class SpriteRenderer : public Component {
public:
    HAS_FIELDS;
    Ref<Texture> texture;
    Color color;
    float opacity = 1;   // of the whole, for what fades
    float left = 1;      // also of the whole, for whoever ends it, whatever its clips do
    Vector2 size{1, 1};
    bool additive = false;   // lights up what is behind it
    bool covered = false;    // by bodies that stand before it
    int order = 0;           // among others of one SortingGroup

    void WhenCreated() override;
    void WhenStarted() override { WhenAnimated(); }
    void WhenAnimated() override;   // its fields have changed

private:
    Weak<MeshRenderer> renderer_;
};

// Throws out small pictures that fly, turn, grow and fade: sparks, stars, smoke. Sizes and speeds are in
// units of its object. Values that are pairs are drawn by lot between the two.
//
//     ParticleSystem Sparks texture=ui/effects/star burst=20 rate=0 speed=2,4 lifetime=0.3,0.6 gravity=-3
class ParticleSystem : public Component {
public:
    HAS_FIELDS;
    Ref<Texture> texture;
    bool additive = true;
    int order = 0;
    float duration = 1;   // of throwing out
    float delay = 0;      // of it: nothing comes before
    bool loop = false;
    float rate = 10;                                               // a second
    int burst = 0;                                                 // at once, at the beginning
    Vector2 lifetime{1, 1}, speed{1, 1}, size{0.2f, 0.2f}, spin;   // spin: degrees a second
    Vector2 area;                                                  // in which they begin, around the middle
    float direction = 90, spread = 360;   // degrees: upwards, and how far from that to both sides in all
    float gravity = 0;                    // upwards
    float endSize = 1;                    // of what each began with
    Color color, endColor{1, 1, 1, 0};
    int most = 200;

    void Play();
    void Stop() { emitting_ = false; }   // those in the air fly on
    void Clear();                        // nothing flies on
    bool IsEmitting() const { return emitting_; }
    bool IsPlaying() const { return emitting_ || !particles_.empty(); }
    float Time() const { return time_; }
    void Simulate(float time);   // from the beginning up to there
    std::size_t Count() const { return particles_.size(); }

    void WhenCreated() override;
    void EveryFrame() override;

private:
    struct Particle {
        Vector2 position, velocity;
        float age = 0, lifetime = 1, size = 1, angle = 0, spin = 0;
    };
    float Between(const Vector2& range);
    void Emit();
    void Step(float seconds);
    void Draw();

    std::vector<Particle> particles_;
    std::minstd_rand lots_;
    bool emitting_ = false;
    float time_ = 0, due_ = 0;   // how many are to come
    Weak<MeshRenderer> renderer_;
};

void RegisterParticles();   // makes these known to templates
