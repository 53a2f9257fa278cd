/*
 * Runs small templates through a real Engine in frames of 0.1 s and checks what clips, events,
 * animators and particles have done by then. The fixture registers the component classes before a
 * template is loaded. Some tests first call Frame(0), which starts the components without letting
 * time pass, so that the times in the template can be compared directly with the seconds run
 * afterwards.
 */
#include "engine/animation/animation.h"
#include "engine/engine.h"
#include "engine/particles/particle_system.h"
#include "engine/template.h"
#include <gtest/gtest.h>

namespace {
struct Moving : testing::Test {
    Moving() {
        RegisterAnimation();
        RegisterParticles();
    }

    SceneObject& Load(const char* text) { return *LoadTemplate(text, "test", nullptr); }

    // Rounds to whole frames, since a float product can lie just below a whole number and a plain
    // cast would then drop a frame.
    void Seconds(float seconds) {
        for (int i = 0; i < int(std::lround(seconds * 10)); ++i) engine.Frame(0.1f);
    }

    // It exists before the constructor's body runs and ends with its test. Engine::Engine throws
    // while another engine is running, so a test can't create a second one.
    Engine engine;
};

TEST_F(Moving, ClipsAnimateObjectsAndFields) {
    SceneObject& root = Load(R"(
Node Root
    + Animation clip=Go
    + AnimationTrack clip=Go of=Part.position keys="0:0,0,0 1:10,0,0"
    + AnimationTrack clip=Go of=Part.color keys="0:#ff0000 1:#0000ff"
    + AnimationTrack clip=Other of=Part.scale keys="0:3"
    SpriteRenderer Part
)");
    SceneObject& part = *root.Find("Part");
    engine.Frame(0);
    EXPECT_TRUE(root.Get<Animation>()->IsPlaying());
    Seconds(0.5f);
    EXPECT_NEAR(part.Position().x, 5, 0.01f);
    EXPECT_NEAR(part.Get<SpriteRenderer>()->color.b, 0.5f, 0.01f);
    Seconds(1);
    EXPECT_FALSE(root.Get<Animation>()->IsPlaying());
    // Exactly 10: after its last key a curve returns that key's value without interpolating.
    EXPECT_EQ(part.Position().x, 10);
    // No frame follows, so Play itself must apply the clip's first values. The single number 3
    // sets every part of the scale.
    root.Get<Animation>()->Play("Other");
    EXPECT_EQ(part.Scale().x, 3);
}

// Otherwise the screen would be drawn anew in each frame.
TEST_F(Moving, AFieldThatRestsChangesNoPicture) {
    SceneObject& root = Load(R"(
Node Root
    + Animation clip=Shine loop
    + AnimationTrack clip=Shine of=Light.color keys="0:#fff0c010 2:#fff0c010 3:#fff0c0d0"
    SpriteRenderer Light
)");
    const Mesh& light = *root.Find("Light")->Get<MeshRenderer>()->mesh;
    // The first two keys are equal, so from about 1 s to 1.5 s the mesh must stay as it is. About
    // 2.5 s lies between the second and third key, where the color does change.
    Seconds(1);
    const auto changeCount = light.ChangeCount();
    Seconds(0.5f);
    EXPECT_EQ(light.ChangeCount(), changeCount);
    Seconds(1);
    EXPECT_NE(light.ChangeCount(), changeCount);
}

TEST_F(Moving, ClipsRaiseEvents) {
    struct Ear : Component, AnimationListener {
        void OnAnimationEvent(const AnimationEvent& event) override { heard += event.call + event.with; }
        std::string heard;
    };
    SceneObject& root = Load(R"(
Node Root
    + Animation clip=Go loop
    + AnimationTrack clip=Go of=scale keys="0:1 1:2"
    + AnimationEvent clip=Go time=0 call=a
    + AnimationEvent clip=Go time=0.45 call=b with=1
    + AnimationEvent clip=Other time=0.5 call=c
    + AnimationEvent clip=Go time=1 call=d
)");
    const Ear& ear = root.Add<Ear>();
    engine.Frame(0);
    Seconds(0.4f);
    EXPECT_EQ(ear.heard, "a");
    // From 0.4 s to 1.2 s the clip passes b at 0.45 and d at its end, then begins again with a.
    // The event c belongs to a clip that isn't playing.
    Seconds(0.8f);
    EXPECT_EQ(ear.heard, "ab1da");
}

TEST_F(Moving, AnimatorsGoFromStateToState) {
    SceneObject& root = Load(R"(
Node Root
    + Animator
    + AnimatorState state=Rest clip=Small
    + AnimatorState state=Shown clip=Large when=Show
    + AnimationTrack clip=Small of=scale keys="0:1"
    + AnimationTrack clip=Large of=scale keys="0:1 1:2"
)");
    Animator& animator = *root.Get<Animator>();
    engine.Frame(0);
    EXPECT_EQ(animator.State(), "Rest");
    animator.SetTrigger("Show");
    Seconds(1);
    EXPECT_EQ(animator.State(), "Shown");
    EXPECT_NEAR(root.Scale().x, 2, 0.01f);
    animator.SetTrigger("Show");   // plays the clip again from the beginning
    // No time passes, so the scale is that of the first key. Without the restart it would still be
    // 2.
    engine.Frame(0);
    EXPECT_NEAR(root.Scale().x, 1, 0.01f);
    animator.Rebind();
    EXPECT_EQ(animator.State(), "Rest");
}

TEST_F(Moving, ParticlesComeAndGo) {
    auto& particles =
        *Load("ParticleSystem P burst=5 rate=10 duration=1 lifetime=0.45,0.45 most=8").Get<ParticleSystem>();
    EXPECT_FALSE(particles.IsPlaying());
    particles.Play();
    engine.Frame(0.1f);
    // The burst of 5, and one more for 0.1 s at a rate of 10.
    EXPECT_EQ(particles.Count(), 6u);
    Seconds(0.3f);
    // 5 + 4 would be 9, but `most` stops at 8.
    EXPECT_EQ(particles.Count(), 8u);
    // At 1.1 s the duration is over, yet the last particles live for 0.45 s; by 1.6 s they are
    // gone too.
    Seconds(0.7f);
    EXPECT_FALSE(particles.IsEmitting());
    EXPECT_TRUE(particles.IsPlaying());
    Seconds(0.5f);
    EXPECT_FALSE(particles.IsPlaying());
    particles.Simulate(0.3f);
    EXPECT_EQ(particles.Count(), 8u);
    particles.delay = 0.5f;
    // Each call simulates from the beginning: added to the 0.3 s before, 0.4 s would already be
    // past the delay of 0.5 s.
    particles.Simulate(0.4f);
    EXPECT_EQ(particles.Count(), 0u);
    particles.Simulate(0.6f);
    EXPECT_GE(particles.Count(), 5u);
}
}   // namespace
