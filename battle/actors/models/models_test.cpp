/*
 * Checks how bodies are animated, shaded, pooled and swapped, mostly with small node templates
 * built in memory and frames advanced by hand. The Bodies fixture registers the components that
 * the templates name; its Machine method loads a body and gives the new motion machine actor 7 as
 * context, so tests that use it create Hero(7) first. Tests whose machine needs its own Update
 * call Run, while plain stage frames are enough for states that end by a timer. The last test has
 * no battle stage and loads the prefabs of the asset folder instead.
 */
#include "base/test_listener.h"
#include "battle/actors/events.h"
#include "battle/actors/models/animator_motion.h"
#include "battle/actors/models/common_model_mgr.h"
#include "battle/actors/models/motion_states.h"
#include "battle/actors/models/role_skin.h"
#include "battle/actors/models/texture_motion.h"
#include "battle/battle_stage.h"
#include "battle/control/character_motion_controller.h"
#include "battle/unused/actor_state_behaviours.h"
#include "core/models/animation_scripts.h"
#include "engine/render/shape.h"
#include "engine/template.h"

using enum MotionState;

namespace {
struct Bodies : BattleStage, testing::Test {
    Bodies() {
        RegisterModels();
        RegisterComponent<SolidShape>("Shape");
        RegisterStateBehaviours();
        RegisterComponents<RaiseEventStateBehaviour>();
        Data<AnimatorMgr>().Data<CommonModelMgr>();
    }

    // Attaches a new motion machine to the hero, as if it belonged to the hero's model.
    Ref<IMotionStateMachine> Machine(const std::string& parts, MotionStateMachineType type) {
        // The parts are indented by four spaces because they become the content of the Body node.
        body = LoadTemplate("Node Body\n" + parts, "test", nullptr);
        Frames();
        const Ref<IMotionStateMachine> machine = MotionMachines::Create(*body, type);
        // Create returns null if the body lacks the component that the type needs, so only a real
        // machine gets the actor.
        if (machine) machine->SetContext(&(*this)[7]);
        return machine;
    }

    // Each round updates the machine and then advances the stage by one frame, so queued triggers
    // are handed out one per round.
    void Run(const Ref<IMotionStateMachine>& machine, int frames = 1) {
        while (frames-- > 0) {
            machine->Update();
            PanelStage::Frames(1);
        }
    }

    // The root that Machine loaded last; null before its first call.
    SceneObject* body = nullptr;
};

TEST_F(Bodies, SoldiersAreColoredBySide) {
    Write("actors/stage.prefab", "Node Body\n    + Shape side\n");
    Hero(7, {}, TeamB).Soldier(8, {}, TeamB).Soldier(9, {}, TeamA);
    const auto color = [&](int id) { return (*this)[id].graphic()->Get<SolidShape>()->color; };
    // Soldier 8 is on hero 7's team and has the color at index true; soldier 9 is on the other
    // team and has the one at index false.
    EXPECT_EQ(color(8), SolidShape::sides[true]);
    EXPECT_EQ(color(9), SolidShape::sides[false]);
}

TEST_F(Bodies, SoldiersPlayClipsAndReturnToIdle) {
    Hero(7);
    // Each clip holds the scale at a constant of its own, so the x scale tells which clip is
    // showing: 1 for stand, 2 for run, 3 for attack01 and 4 for die.
    const auto machine = Machine("    + Animation clip=stand\n"
                                 "    + AnimationTrack clip=stand of=scale keys=\"0:1 1:1\"\n"
                                 "    + AnimationTrack clip=run of=scale keys=\"0:2 1:2\"\n"
                                 "    + AnimationTrack clip=attack01 of=scale keys=\"0:3 0.4:3\"\n"
                                 "    + AnimationTrack clip=die of=scale keys=\"0:4 1:4\"\n",
                                 MotionStateMachineType::Motion_Animation_Solider);
    const auto shown = [&] { return int(body->Scale().x); };
    // No event was sent yet: SetContext itself enters the stand state.
    EXPECT_EQ(shown(), 1);
    machine->OnEvent(Motion_MOVE);
    EXPECT_EQ(shown(), 2);
    machine->OnTrigger("SK_ATTACK_0_0_SK_CP");
    EXPECT_EQ(shown(), 3);
    // The attack state's timer raises an event on the hero, and the machine answers it by changing
    // to stand. That is why no Update of the machine is needed here.
    Frames(12);   // its clip has ended
    EXPECT_EQ(shown(), 1);
    machine->OnTrigger("SK_SKILL_1_0_0_SK_CP");   // soldiers have no skills
    EXPECT_EQ(shown(), 1);
    machine->OnEvent(Motion_DEATH);
    EXPECT_EQ(shown(), 4);
    machine->Dispose();
}

TEST_F(Bodies, HeroesFollowTheirAnimator) {
    Hero(7);
    const auto machine = Machine("    + Animator\n"
                                 "    + AnimatorState state=stand when=Move=0\n"
                                 "    + AnimatorState state=run when=Move\n"
                                 "    + AnimatorState state=one when=One stays\n"
                                 "    + AnimatorState state=two when=Two stays\n"
                                 "    + AnimatorState state=dead when=Dead stays\n"
                                 "    + RaiseEventStateBehaviour name=two motionState=MotionStateAttackB\n",
                                 MotionStateMachineType::Motion_Animator);
    Animator& animator = *body->Get<Animator>();
    // Only state two has the behaviour that raises events, so this records entering and leaving
    // two and nothing about the other states.
    std::string said;
    const TestListener onState = [&](const ActorMotionStateArgs& args) {
        said += args.action == ActorMotionStateArgs::StateEnter ? "enter " : "exit ";
    };
    (*this)[7].AddEventListener(LevelEventDefine::ELE_ACTOR_MOTION_STATE, onState);
    machine->OnEvent(Motion_MOVE);
    Run(machine, 2);
    EXPECT_EQ(animator.State(), "run");
    machine->OnTrigger("One");   // played one after the other, one per frame
    machine->OnTrigger("Two");
    machine->OnTrigger("Unknown");
    // The first round plays One while Two still waits for a later one. Unknown matches no
    // parameter of this animator and is ignored.
    Run(machine);
    EXPECT_EQ(animator.State(), "one");
    Run(machine, 2);
    EXPECT_EQ(animator.State(), "two");
    machine->OnTrigger("One");
    machine->OnEvent(Motion_DEATH);   // discards waiting triggers
    Run(machine, 3);
    EXPECT_EQ(animator.State(), "dead");
    // Two was entered once and left once, by the death; the discarded One would have changed the
    // state in between.
    EXPECT_EQ(said, "enter exit ");
    // The machine remembers the speed from before the pause, here 1, and puts it back on resume.
    machine->OnEvent(Motion_PAUSE);
    EXPECT_EQ(animator.speed, 0);
    machine->OnEvent(Motion_RESUME);
    EXPECT_EQ(animator.speed, 1);
}

TEST_F(Bodies, AreAnimatedByTextures) {
    Hero(7);
    const auto config = make<TextureAnimConfig>();
    // The frame ranges are indexed by motion state: index 4 gives the run frames 10 to 34, index 1
    // the attack frames 40 to 58.
    config->StartFrame[4] = 10;
    config->EndFrame[4] = 34;
    config->StartFrame[1] = 40;
    config->EndFrame[1] = 58;
    config->arrWeaponPoint = {{0, {0, 0, 0}, {}}, {10, {1, 0, 0}, {}}, {20, {2, 0, 0}, {}}};
    const auto run = make<TexBaseAnimMotionState>(MotionStateRun, *config, true);
    run->SetContext(&(*this)[7]);
    run->OnEnter();
    // curFrameInU is the frame divided by 512, so multiplying by 512 gives the frame number again.
    EXPECT_FLOAT_EQ(run->curFrameInU() * 512, 10);
    // Both states share the config, but the weapon points apply to the attack and not to the run.
    EXPECT_FALSE(run->GetWeaponPosition());
    // One update now covers 0.5 seconds, which is 12 frames: the run goes from 10 to 22, and the
    // second update reaches the end at 34 and wraps to 10.
    engine.Frame(0.5f);
    run->OnUpdate();
    EXPECT_NEAR(run->curFrameInU() * 512, 22, 0.01f);
    run->OnUpdate();   // starts again
    EXPECT_NEAR(run->curFrameInU() * 512, 10, 0.01f);
    const auto attack = make<TexBaseAnimMotionState>(MotionStateAttack, *config, false);
    attack->SetContext(&(*this)[7]);
    attack->OnEnter();
    // The speed of 1.25 turns the 12 frames of an update into 15. Weapon points count from the
    // start of the clip, so 15 lies halfway between the points at 10 and 20, and x is 1.5.
    attack->SetSpeed(15.f / 12);
    attack->OnUpdate();
    EXPECT_NEAR(attack->GetWeaponPosition()->x, 1.5f, 0.01f);
    // The attack is at frame 55 by now; three more steps of 15 would lead to 100, far past its end
    // at 58.
    for (int i = 0; i < 3; ++i) attack->OnUpdate();   // stays at the last frame
    EXPECT_NEAR(attack->curFrameInU() * 512, 58, 0.01f);
}

TEST_F(Bodies, ShaderFlagsSelectTheShader) {
    const auto shader = [](unsigned flags) { return std::string(ShaderHelper::GetShaderName(flags)); };
    // Without WriteStencil the outline flag doesn't select the outline shader; the next check adds
    // it and gets one.
    EXPECT_EQ(shader(ShaderFlag_OutterOutline | ShaderFlag_Rim), "Character/Char");
    EXPECT_EQ(shader(ShaderFlag_OutterOutline | ShaderFlag_WriteStencil), "Character/Char_Outter");
    // Shadow has no part in the name when stencil and reflection are both set.
    EXPECT_EQ(shader(ShaderFlag_WaterReflect | ShaderFlag_Shadow | ShaderFlag_WriteStencil),
              "Character/Char_Stencil_Reflect");
    Material material("Old/Char_Outter_Flowlight_Alpha");
    // The flags are read back from the parts of the shader's name; the folder before the slash
    // doesn't matter.
    EXPECT_EQ(ShaderHelper::GetShaderFlag(material),
              unsigned(ShaderFlag_OutterOutline | FlowLightWorldSpace | ShaderFlag_Alpha));
    // Alpha doesn't appear in the new shader's name, yet GetShaderFlag must still report it at the
    // end of this test.
    ShaderHelper::GetShader(material, ShaderFlag_Alpha | ShaderFlag_Shadow);
    EXPECT_EQ(material.ShaderName(), "Character/Char_Shadow");
    EXPECT_EQ(material.Passes().size(), 1u);
    EXPECT_EQ(material.queue, 3000);
    EXPECT_EQ(ShaderHelper::GetShaderFlag(material), unsigned(ShaderFlag_Alpha | ShaderFlag_Shadow));
}

TEST_F(Bodies, CanBePolymorphedAndReverted) {
    Hero(7);
    CharacterModelData other;
    other.ModelID = 99;
    CommonModelMgr& shared = CommonModelMgr::Instance();
    shared.AddRoleModel(&other, 2);
    RoleSkin& skin = *(*this)[7].CurSkin;
    const Ref<RoleModelBase> own = skin.curModel(), ox = skin.AddModel(99);
    // Adding the same id again returns the model that the skin already has, so one of the two
    // pooled instances stays idle.
    EXPECT_EQ(skin.AddModel(99), ox);
    EXPECT_TRUE(ox->Enable);
    skin.Polymorph(ox);
    EXPECT_EQ((*this)[7].RoleModel(), ox.get());
    skin.RevertModel();
    EXPECT_EQ((*this)[7].RoleModel(), own.get());
    skin.DelModel(ox);
    EXPECT_FALSE(ox->Enable);
    // DelModel disables the model but doesn't return it to the pool. This call does, which raises
    // the idle count from 1 to 2 again.
    shared.RecycleModel(ox);
    // Each call takes a model out, so this line uses up both instances and the next call finds
    // none.
    EXPECT_TRUE(shared.GetRoleModel(99) && shared.GetRoleModel(99));
    EXPECT_FALSE(shared.GetRoleModel(99));
}

// Bone chains follow their root, and keep their length.
TEST_F(Bodies, HaveTailsThatSwing) {
    SceneObject& tail = *LoadTemplate("Node Root\n"
                                      "    + BoneControl_ChainSimulate\n"
                                      "    Node A position=0,0,-1\n"
                                      "        Node B position=0,0,-1\n",
                                      "test", nullptr);
    engine.Frame(0.02f);
    const SceneObject& end = *tail.Find("B");
    // B lies one unit behind A, which lies one unit behind the root, so it starts at z = -2.
    EXPECT_NEAR(end.WorldPosition().z, -2, 1e-4f);
    // A rigid tail would now have B at x = -2 at once. After one frame it must still lag behind,
    // with the distance from A to B unchanged at 1.
    tail.SetRotation(Quaternion::Euler({0, 90, 0}));
    engine.Frame(0.02f);
    EXPECT_GT(end.WorldPosition().x, -1.99f);
    EXPECT_NEAR(Distance(end.WorldPosition(), tail.Find("A")->WorldPosition()), 1, 1e-3f);
    // These are two seconds of simulation, enough for the swing to settle close to the rigid
    // position.
    for (int i = 0; i < 100; ++i) engine.Frame(0.02f);
    EXPECT_NEAR(end.WorldPosition().x, -2, 0.05f);
}

// All shipped models have the components for their animations.
TEST(ShippedBodies, LoadAndHaveAnimations) {
    Engine engine;
    GameUI::RegisterControls();
    RegisterModels();
    RegisterComponent<SolidShape>("Shape");
    RegisterStateBehaviours();
    int bodies = 0;
    for (const auto& file : std::filesystem::directory_iterator(AssetFolder() + "/actors")) {
        if (file.path().extension() != ".prefab") continue;
        std::vector<TemplateError> errors;
        SceneObject* const body =
            LoadTemplate(*ReadFile(file.path()), file.path().filename(), nullptr, &errors);
        // This ends the whole test, since the lines below use the body; template errors are only
        // recorded, so that one run lists them for all files.
        ASSERT_TRUE(body);
        for (const TemplateError& error : errors) ADD_FAILURE() << error.where << ": " << error.what;
        // No frame passes here, so this covers starting each clip and not how it plays.
        for (Animation* const animation : body->GetAll<Animation>())
            for (const Animation::State& state : animation->States()) animation->Play(state.name);
        EXPECT_TRUE(body->Get<Animation>() || body->Get<Animator>()) << file.path();
        body->Destroy();
        ++bodies;
    }
    // Without this check, a folder without prefabs would pass, because the loop would have tested
    // nothing.
    EXPECT_GT(bodies, 50);
}
}   // namespace
