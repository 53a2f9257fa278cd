/*
 * Draws sprites and particles as colored quads in a mesh that each component adds to its own
 * object. A sprite rebuilds its single quad when its fields change. A particle system advances its
 * particles in Step, which also emits new ones, and then Draw turns those that are left into
 * quads. Both end in Show, which fills the mesh and picks one of four shared materials.
 */
#include "engine/particles/particle_system.h"
#include "engine/engine.h"
#include "engine/particles/trail_renderer.h"
#include "engine/template.h"

FIELDS(SpriteRenderer, FIELD(texture), FIELD(color), FIELD(opacity), FIELD(size), FIELD(additive),
       FIELD(covered), FIELD(order))
FIELDS(ParticleSystem, FIELD(texture), FIELD(additive), FIELD(order), FIELD(duration), FIELD(delay),
       FIELD(loop), FIELD(rate), FIELD(burst), FIELD(lifetime), FIELD(speed), FIELD(size), FIELD(spin),
       FIELD(area), FIELD(direction), FIELD(spread), FIELD(gravity), FIELD(endSize), FIELD(color),
       FIELD(endColor), FIELD(most))

void RegisterParticles() { RegisterComponents<SpriteRenderer, ParticleSystem, TrailRenderer>(); }

namespace {
const Ref<Material>& MaterialFor(bool additive, bool covered) {
    const auto makeMaterial = [](bool additive, bool covered) {
        auto material = make<Material>(covered ? "Mesh/Lying" : "Mesh/Unlit");
        if (additive) material->blend = Blend::Add;
        material->depthTest = covered;
        return material;
    };
    // The order must match the index below: additive counts 1 and covered 2, so a covered additive
    // picture gets the last one, 1 + 2 = 3.
    static const Ref<Material> materials[] = {makeMaterial(false, false), makeMaterial(true, false),
                                              makeMaterial(false, true), makeMaterial(true, true)};
    return materials[additive + 2 * covered];
}

MeshRenderer& AddRenderer(SceneObject& object) {
    MeshRenderer& renderer = object.Add<MeshRenderer>();
    renderer.mesh = make<Mesh>();
    return renderer;
}

void Show(MeshRenderer& renderer, const VertexBuilder& quads, const Ref<Texture>& texture, bool additive,
          int order, bool covered = false) {
    quads.CopyTo(*renderer.mesh);
    renderer.materials.assign(1, MaterialFor(additive, covered));
    renderer.texture = texture ? texture : Texture::White();
    renderer.sortingOrder = order;
}
}   // namespace

void SpriteRenderer::WhenCreated() { renderer_ = &AddRenderer(Owner()); }

void SpriteRenderer::WhenAnimated() {
    if (!renderer_) return;
    // Shared by all sprites and reused, so it must be cleared before each use.
    static VertexBuilder quad;
    quad.Clear();
    Color faded = color;
    faded.a *= opacity * left;
    quad.AddQuad(-size / 2, size / 2, faded, {0, 0}, {1, 1});
    Show(*renderer_, quad, texture, additive, order, covered);
}

void ParticleSystem::WhenCreated() { renderer_ = &AddRenderer(Owner()); }

float ParticleSystem::RandomBetween(const Vector2& range) {
    return std::lerp(range.x, range.y, std::uniform_real_distribution<float>()(random_));
}

// Does nothing while it emits, so a second call can't add another burst. The burst is only added
// to `due_` here, and Step emits it once the delay is over.
void ParticleSystem::Play() {
    if (emitting_) return;
    emitting_ = true;
    time_ = 0;
    due_ += float(burst);
}

void ParticleSystem::Clear() {
    emitting_ = false;
    particles_.clear();
    time_ = due_ = 0;
    Draw();
}

void ParticleSystem::Simulate(float time) {
    constexpr float step = 1 / 30.f;
    // Play would return at once if the system were still emitting, so it is cleared first.
    Clear();
    Play();
    // Small steps keep the flight close to what frames would give. The last one takes the rest:
    // 0.05 s is a step of 0.033 and one of 0.017.
    for (float left = time; left > 0; left -= step) Step(std::min(left, step));
    Draw();
}

void ParticleSystem::Emit() {
    Particle p;
    p.position = {RandomBetween({-area.x / 2, area.x / 2}), RandomBetween({-area.y / 2, area.y / 2})};
    p.velocity =
        RotateDegree({RandomBetween(speed), 0}, direction + RandomBetween({-spread / 2, spread / 2}));
    // Draw divides by the lifetime, so it must not be zero.
    p.lifetime = std::max(RandomBetween(lifetime), 0.001f);
    p.size = RandomBetween(size);
    p.spin = RandomBetween(spin);
    // Without spin, all particles stay upright.
    if (spin != Vector2()) p.angle = RandomBetween({0, 360});
    particles_.push_back(p);
}

void ParticleSystem::Step(float seconds) {
    for (Particle& p : particles_) {
        p.age += seconds;
        p.velocity.y += gravity * seconds;
        p.position += p.velocity * seconds;
        p.angle += p.spin * seconds;
    }
    // Removed before new ones are emitted, so that they make room under `most`.
    std::erase_if(particles_, [](const Particle& p) { return p.age >= p.lifetime; });
    if (!emitting_) return;
    time_ += seconds;
    // The clock includes the delay: with a delay of 0.4 and a duration of 1, it emits for about
    // 0.6 s.
    if (time_ < delay) return;
    due_ += rate * seconds;
    // The fraction waits for later steps: at a rate of 10 and steps of 0.03 s, the fourth brings
    // `due_` to 1.2, which emits one particle and leaves 0.2. Particles above `most` are dropped,
    // not postponed.
    for (; due_ >= 1; --due_)
        if (int(particles_.size()) < most) Emit();
    if (time_ < duration) return;
    emitting_ = false;
    // Play needs `emitting_` to be false. It restarts the clock, so each round has its delay and
    // burst again.
    if (loop) Play();
}

void ParticleSystem::EveryFrame() {
    if (!IsPlaying()) return;
    Step(Engine::Get().DeltaTime());
    // Also runs in the frame that removes the last particle, which empties the mesh.
    Draw();
}

void ParticleSystem::Draw() {
    if (!renderer_) return;
    static VertexBuilder quads;
    quads.Clear();
    constexpr Vector2 uvs[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    for (const Particle& p : particles_) {
        // A particle of size 0.2 with an `endSize` of 0.5 is 0.15 wide halfway through its life,
        // so `half` is 0.075.
        const float part = p.age / p.lifetime, half = p.size * std::lerp(1.f, endSize, part) / 2;
        const Color32 now(Lerp(color, endColor, part));
        Vertex corners[4];
        for (std::size_t i = 0; i < 4; ++i) {
            const Vector2 corner = RotateDegree((uvs[i] * 2 - Vector2{1, 1}) * half, p.angle);
            corners[i].position = p.position + corner;
            corners[i].uv0 = uvs[i];
            corners[i].color = now;
        }
        quads.AddQuad(corners);
    }
    Show(*renderer_, quads, texture, additive, order);
}
