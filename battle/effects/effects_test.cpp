/*
 * Tests effects, shots, floating numbers and attack announcements on a simulated battle stage. The
 * fixture registers the classes, adds the tools and businesses they need and replaces the fog by a
 * switch; tests then write small content files, place actors, raise events and advance frames. A
 * frame is 50 ms, which the expected times rely on. Some tests run through the shipped content
 * instead and check that it is complete.
 */
#include "battle/battle_module.h"
#include "battle/battle_stage.h"
#include "battle/behavior/ai_actor.h"
#include "battle/behavior/behavior_scene_business.h"
#include "battle/effects/battle_number_effect_panel.h"
#include "battle/effects/battle_special_sound.h"
#include "battle/effects/events.h"
#include "battle/effects/fx_actor_director.h"
#include "battle/events/effect_args.h"
#include "battle/view/battle_camera.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/fow_module.h"
#include "battle/view/water_manager.h"
#include "core/behavior/behavior_module.h"
#include "core/models/animation_scripts.h"
#include "net/message_args.h"
#include <filesystem>
#include <gmock/gmock.h>

using namespace GameUI;

namespace {
namespace Event = LevelEventDefine;
using enum EFXACTORTYPE;
using GameMsg::MsgState;
using testing::ElementsAre;

struct BattleEffects : testing::Test, BattleStage {
    BattleEffects() {
        RegisterModels();
        RegisterBattleEffects();
        RegisterBehavior();
        RegisterBattleBehavior();
        Data<FXDataMgr>().Data<FXSkinDataMgr>().Data<FXModelDataMgr>().Data<AICharacterDataMgr>();
        Scene().ToolSet().Add<BehaviorPlayer>();
        effects = &Scene().ToolSet().Add<FXActorDirector>();
        shots = &Scene().ToolSet().Add<AIActorDirector>();
        Business<FXActorBusiness>().Business<AIActorBusiness>().Business<BehaviorSceneBusiness>();
        // Replaces the computed visibility by the inFog switch, whatever the target is.
        FOWModuleDataMgr::VisibilityOverride = [](int, int& cause) {
            cause = inFog ? IN_FOG : 0;
            return !inFog;
        };
        // inFog is static, so a value left by the previous test has to be reset.
        inFog = false;
        // One lasts half a second, the other one forever, and fades when stopped.
        AddFile("effects/once.prefab",
                "Node Once\n    ParticleSystem Sparks burst=5 rate=0 duration=0.2 lifetime=0.3,0.3");
        AddFile("effects/lasting.prefab", "Node Lasting\n"
                                          "    ParticleSystem Sparks loop rate=9 lifetime=0.1,0.1\n"
                                          "    Node Picture\n"
                                          "        + Animation clip=stay moves=effects/battle/shows loop\n"
                                          "        SpriteRenderer Shape texture=ui/effects/disc\n");
    }

    // The override is static and would otherwise reach into tests that don't use this fixture.
    ~BattleEffects() override { FOWModuleDataMgr::VisibilityOverride = nullptr; }

    // Writes the files of one effect: the effect itself, its skin, and a model each for the keys 1
    // and -1. Effect(1, ...) gets the models 1 and 1001. `more` is inserted into the effect's data
    // and has to start with a comma.
    void Effect(int id, EFXACTORTYPE type, bool loops, const std::string& more = "") {
        const std::string number = std::to_string(id), name = loops ? "lasting" : "once";
        AddFile("configs/Effect/Effect/effect_" + number + ".json",
                R"({"staticData": {"id": )" + number + R"(, "defaultSkinID": )" + number +
                    R"(, "fXActorType": )" + std::to_string(int(type)) + R"(, "listSkin": [{"skinID": )" +
                    number + "}]" + more + "}}");
        AddFile("configs/Effect/EffectSkin/skin_" + number + ".json",
                R"({"staticData": {"id": )" + number +
                    R"(, "defaultModelKey": 1, "listModel": [{"key": 1, "modelID": )" + number +
                    R"(}, {"key": -1, "modelID": )" + std::to_string(id + 1000) + "}]}}");
        for (const auto& [key, model] : {std::pair(1, id), {-1, id + 1000}})
            AddFile(Format("configs/Effect/EffectModel/effect_{0}_{1}.json", key, model),
                    R"({"staticData": {"id": )" + std::to_string(model) +
                        R"(, "filePath": "Assets/EditorResources/effects/)" + name +
                        R"(.prefab", "isLoop": )" + (loops ? R"(true, "isFadeOut": true)" : "false") + "}}");
    }

    // Includes effects that are fading, since they stay in the director's list until they end.
    std::vector<int> Playing() const {
        std::vector<int> ids;
        for (const auto& effect : effects->FXActorAll()) ids.push_back(effect->ID());
        return ids;
    }

    static inline bool inFog = false;
    BattleStage& stage = *this;
    FXActorDirector* effects = nullptr;
    AIActorDirector* shots = nullptr;
};

TEST_F(BattleEffects, EndByThemselvesOrWithTheirLastUser) {
    Effect(1, EFX_CHARACTOR, false);
    Effect(2, EFX_CHARACTOR, true);
    Hero(7);
    const auto once = effects->Play(1, &stage[7]), lasting = effects->Play(2, &stage[7]);
    ASSERT_TRUE(once && lasting);
    EXPECT_FALSE(effects->Play(1, &stage[7]));   // already playing on the hero
    // Unlike the short effect, the looping one is shared: a second Play returns the same object
    // and adds a user.
    EXPECT_EQ(effects->Play(2, &stage[7]), lasting);
    // There is no file for effect 3.
    EXPECT_FALSE(effects->Play(3, &stage[7]));
    // The short effect lasts 0.5 s, which is ten frames: it is there after 5 and gone after 15.
    Frames(5);
    EXPECT_THAT(Playing(), ElementsAre(1, 2));
    Frames(10);
    EXPECT_THAT(Playing(), ElementsAre(2));
    // Takes away the first of two users, so the effect goes on.
    effects->Stop(lasting);
    Frames(2);
    EXPECT_THAT(Playing(), ElementsAre(2));
    // The last user is gone and the fade begins. The effect is still listed after two frames, but
    // not after ten more.
    effects->Stop(lasting);
    Frames(2);
    EXPECT_THAT(Playing(), ElementsAre(2));
    Frames(10);
    EXPECT_THAT(Playing(), ElementsAre());
    // Neither an ended nor a faded effect blocks a new one on the same hero.
    EXPECT_TRUE(effects->Play(1, &stage[7]));
    EXPECT_TRUE(effects->Play(2, &stage[7]));
}

// The previous ring may still be fading.
TEST_F(BattleEffects, ReselectedTargetsShowTheirRingAgain) {
    Hero(7).Soldier(8, {3, 0, 0});
    // Three frames aren't enough for the ring to fade, so the second selection meets the first
    // one's remains.
    for (const bool chosen : {true, false, true}) {
        stage[8].Selected.SetValue(chosen);
        Frames(3);
    }
    Frames(40);
    // One ring and one disc: the old pair has faded, the new pair is still there.
    EXPECT_THAT(Playing(), testing::UnorderedElementsAre(107, 185));
}

TEST_F(BattleEffects, AnAggroMarkEndsWithItsSoldier) {
    Hero(7).Soldier(8, {3, 0, 0});
    // The change of this value is what tells the soldier's effect controller about its target.
    stage[8].DynamicData.ModifyCurrentValue(HERO_CURR_TARGET, 7);
    Frames(3);
    EXPECT_THAT(Playing(), ElementsAre(FXDataDefine::MonsterHatred));
    Kill(8);
    Frames(10);
    EXPECT_TRUE(Has(8));   // the soldier's body is still there
    EXPECT_THAT(Playing(), testing::Not(testing::Contains(FXDataDefine::MonsterHatred)));
}

TEST_F(BattleEffects, SelectionRingsDifferForFriendsAndEnemies) {
    Hero(7).Soldier(8, {3, 0, 0}, TeamA).Soldier(9, {4, 0, 0}, TeamB);
    std::vector<int> models;
    for (const int id : {8, 9}) {
        stage[id].Selected.SetValue(true);
        for (const auto& effect : effects->FXActorAll()) models.push_back(effect->ModelKey());
        stage[id].Selected.SetValue(false);
        // Gives ring and disc time to fade, or they would be counted again with the next soldier.
        Frames(40);
    }
    // Ring and disc of the friend, then those of the enemy: 100 + 10 and 0 + 10, then 100 and 0.
    EXPECT_THAT(models, ElementsAre(110, 10, 100, 0));
}

TEST_F(BattleEffects, ThereAreNeverTooMany) {
    Effect(1, EFX_MAP, true);
    Effect(2, EFX_CHARACTOR, false, R"(, "limitEffectMaxNumber": 1)");
    Hero(7);
    // Eleven of the same map effect fit, the twelfth is refused. Removing one makes room for
    // exactly one more.
    for (int i = 0; i < 11; ++i) EXPECT_TRUE(effects->PlayCommonEffect(1, {float(i), 0, 0}));
    EXPECT_FALSE(effects->PlayCommonEffect(1, Vector3()));
    effects->RemoveActor(*effects->FXActorAll()[3]);
    EXPECT_TRUE(effects->PlayCommonEffect(1, Vector3()));
    // With a limit of 1 in its data, the effect is accepted twice on the same hero and refused the
    // third time.
    EXPECT_TRUE(effects->Play(2, &stage[7]));
    EXPECT_TRUE(effects->Play(2, &stage[7]));
    EXPECT_FALSE(effects->Play(2, &stage[7]));
}

TEST_F(BattleEffects, AreSeenWithTheirActor) {
    Effect(1, EFX_CHARACTOR, true);
    Hero(7).Soldier(8, {3, 0, 0});
    const auto own = effects->Play(1, &stage[7]), enemy = effects->Play(1, &stage[8]);
    // The same effect looks different for each side: the player's uses model key 1, the enemy's
    // key -1.
    EXPECT_EQ(own->ModelKey(), 1);
    EXPECT_EQ(enemy->ModelKey(), -1);   // the model for enemies
    inFog = true;
    Frames();
    // Fog doesn't hide the effects of the player's own hero.
    EXPECT_TRUE(own->Visible.Value());
    EXPECT_FALSE(enemy->Visible.Value());
    inFog = false;
    Frames();
    EXPECT_TRUE(enemy->Visible.Value());
    // An actor can also be hidden without fog, and its effects have to follow.
    stage[8].Disappear.SetValue(DynamicCharacter::EDISAPPEARTYPE_FXACTOR);
    Frames();
    EXPECT_FALSE(enemy->Visible.Value());
}

TEST_F(BattleEffects, SkillAreasCoverTheirShape) {
    using enum EffectAreaType;
    const auto points = [](EffectAreaType type, float length, float range, const Vector3& director) {
        SkillActionArea area(type, length, range);
        area.SetOrigin({10, 5, 20}, director);
        return area.Points();
    };
    EXPECT_EQ(points(Point, 0, 0, {}).size(), 1u);
    // The points lie on the ground: the origin's height of 5 isn't taken over.
    EXPECT_EQ(points(Circle, 3, 0, {})[1], Vector3(13, 0, 21));
    const std::vector<Vector3> strip = points(Rectangle, 8, 2, {0, 0, 1});
    ASSERT_EQ(strip.size(), 28u);
    // The strip is 8 long and 2 wide and points along z. Point 9 is the far end of the middle line
    // at 20 + 8; points 10 and 19 begin the two sides at 10 - 1 and 10 + 1.
    EXPECT_EQ(strip[9], Vector3(10, 0, 28));
    EXPECT_EQ(strip[10], Vector3(9, 0, 20));
    EXPECT_EQ(strip[19], Vector3(11, 0, 20));
    // This point lies 45 degrees off the direction, so x is 10 + 4 * 0.707, about 12.83.
    EXPECT_NEAR(points(Sector, 4, 180, {1, 0, 0})[2].x, 10 + 4 * std::sqrt(0.5f), 0.001f);

    SkillActionArea onActor(Actor, 0, 0);
    // For this type, the x of the director carries the id of the actor, here 7.
    onActor.SetOrigin({}, {7, 0, 0});
    FOWModuleDataMgr::VisibilityOverride = [](int target, int& cause) {
        cause = IN_GRASS;   // the player's team may still see the actor
        return target == 7;
    };
    EXPECT_TRUE(onActor.IsVisible());
    onActor.SetOrigin({}, {8, 0, 0});
    EXPECT_FALSE(onActor.IsVisible());
}

TEST_F(BattleEffects, LinesFollowTheirEnds) {
    Effect(1, FEX_LINKLINE, true);
    Hero(7).Soldier(8, {3, 0, 0});
    const auto line = effects->PlayLinkEffect(1, 7, 8);
    Frames();
    const SceneObject& drawn = *line->Model()->engineObject();
    // The model is stretched along z, so its scale is the distance between the two actors.
    EXPECT_NEAR(drawn.Scale().z, 3, 0.01f);
    Move(8, {0, 0, 5});
    Frames();
    EXPECT_NEAR(drawn.Scale().z, 5, 0.01f);
    // The line has turned from x to z together with its end.
    EXPECT_NEAR((drawn.ToWorld().Rotation() * Vector3(0, 0, 1)).z, 1, 0.01f);
    // Losing one end is enough to end the line. The frames below leave time for the fade.
    Kill(8);
    Frames(12);
    EXPECT_THAT(Playing(), ElementsAre());
}

TEST_F(BattleEffects, AShotFliesWhereItWasAimedWhileTheHeroTurns) {
    Effect(1, EFX_CHARACTOR, false);
    AddFile("shot.tree", "PlayEffect id=1");
    Hero(7, {2, 0, 0});
    const auto cast = make<SkillBehaviourData>();
    cast->actor = 7;
    cast->id = SkillOf(StageHero, 210);
    cast->stage = SK_CAST;
    // Straight ahead along z from the hero's place at x = 2.
    cast->pos = {2, 0, 8};
    Scene().FindTool<BehaviorPlayer>()->StartBehavior("Assets/EditorResources/shot.asset", 7, cast);
    // Turning and walking would change both direction and origin if the shot followed the hero. It
    // has to keep pointing along z and stay at x = 2.
    stage[7].SetFRotation(90);   // walks on to the side
    Move(7, {4, 0, 0}).Frames(2);
    ASSERT_THAT(Playing(), ElementsAre(1));
    const SceneObject& drawn = *effects->FXActorAll()[0]->Model()->engineObject();
    EXPECT_NEAR((drawn.ToWorld().Rotation() * Vector3(0, 0, 1)).z, 1, 0.01f);
    EXPECT_NEAR(drawn.WorldPosition().x, 2, 0.01f);
}

TEST_F(BattleEffects, StateEffectsEndWithTheirState) {
    Effect(5, EFX_CHARACTOR, true);
    // When the state is deleted, the first branch stops the effect and the selector ends there. In
    // other stages the condition fails and the second branch plays it.
    AddFile("state.tree", R"(
Selector {
    Sequence { SkillStageConditionals stage=SK_DEL  PlayEffect self=false id=5 play=false }
    PlayEffect self=false id=5
})");
    // Registered for the common role, so that the state finds its tree without data for the hero's
    // own role.
    SkillSkinReactable common{.ActorID = SkillSkinReactableMgr::commonRoleID};
    common.reactableData.listSkillActionReactable = {{900, {{{900}, "Assets/EditorResources/state.asset"}}}};
    SkillSkinReactableMgr::Instance().AddSkillSkinReactable(0, 0, common);
    Hero(7);
    State(7, 900, MsgState::acition_add, 2000);
    Frames(2);
    EXPECT_THAT(Playing(), ElementsAre(5));
    State(7, 900, MsgState::acition_del);
    // The looping effect fades, so it is gone only some frames after its state.
    Frames(12);
    EXPECT_THAT(Playing(), ElementsAre());
}

// Two heroes may slow or shield the same actor; each effect ends with its own state.
TEST_F(BattleEffects, ShippedStateEffectsEndWithTheirStates) {
    Hero(7);
    int count = 0;
    for (const auto& file : std::filesystem::directory_iterator(AssetFolder() + "/configs/SkillBehaviour")) {
        const std::string name = file.path().stem().string();
        if (!name.starts_with("state_")) continue;
        // The number of the state follows the six characters of "state_".
        const int kind = std::stoi(name.substr(6));
        SkillSkinReactable common{.ActorID = SkillSkinReactableMgr::commonRoleID};
        common.reactableData.listSkillActionReactable = {
            {kind, {{{kind}, "Assets/EditorResources/configs/SkillBehaviour/" + name + ".asset"}}}};
        SkillSkinReactableMgr::Instance().AddSkillSkinReactable(0, 0, common);
        const auto tell = [&](int instance, MsgState::Actiontype action) {
            // Raised directly, because both states have the same kind and actor and differ only in
            // their instance.
            ActorStateArgs args{.InstanceID = instance,
                                .action = action,
                                .actorID = 7,
                                .targetID = 7,
                                .stateID = kind,
                                .timeleft = 2000,
                                .duration = 2000};
            GameEventManager::Instance().RaiseEvent(Event::ELE_ACTOR_STATE, 7, args);
            Frames(2);
        };
        tell(1, MsgState::acition_add);
        tell(2, MsgState::acition_add);
        tell(1, MsgState::acition_del);
        // The second state is still active here, so its effect must have survived the end of the
        // first. States that show nothing aren't counted.
        count += !Playing().empty();
        tell(2, MsgState::acition_del);
        Frames(20);
        EXPECT_THAT(Playing(), ElementsAre()) << name;
    }
    // Without this, the test would also pass if no tree played anything.
    EXPECT_GT(count, 10);
}

TEST_F(BattleEffects, ShotsFlyToTheirTargets) {
    // Writes the data of a shot; `data` adds its type and the values of its flight.
    const auto shot = [&](int id, const char* data) {
        AddFile(Format("configs/ai/ai_{0}.json", id),
                R"({"Data": {"m_defaultSkinID": 12, "skinDataList": [{"skinID": 12}], "m_iRoleID": )" +
                    std::to_string(id) + ", " + data + "}}");
    };
    shot(1, R"("m_type": "TraceAIObject", "m_fSpeed": 10)");
    shot(2, R"("m_type": "FixedPointAIObject", "m_fSpeed": 10)");
    // The negative speed makes it fly back, from the target to the hero.
    shot(3, R"("m_type": "CubicBezierAIObject", "m_fSpeed": -10)");
    shot(
        4,
        R"("m_type": "ChangeSpeedAIObject", "m_JumpCount": 3, "m_fJumpEachTime": 0.2, "m_fJumpDistanceTimes": 0.5)");
    shot(5, R"("m_type": "LifeTimeAIObject", "m_fLifeTime": 0.5, "m_fFadeOut": 0.5)");
    shot(6, R"("m_type": "FixedPointAIObject", "m_fSpeed": 0)");
    Hero(7).Soldier(8, {5, 0, 0}).Soldier(9, {0, 0, 5});
    const auto cast = make<SkillBehaviourData>();
    cast->actor = cast->fromActor = 7;
    cast->pos = {10, 0, 0};
    cast->targetList = {{.id = 8}, {.id = 9}};
    struct Case {
        int id, count, frames;   // frames: flight time
        Vector3 end;             // position of the first object just before its end
    };
    // A speed of 10 covers 0.5 in a frame, so a target 5 away takes 10 frames and the point 10
    // away takes 20. Three jumps of 0.2 s take 12 frames, and 0.5 s of life plus 0.5 s of fading
    // take 20. Types that follow targets create one object for each of the two, the others a
    // single one.
    for (const Case& c : {Case{1, 2, 10, {4.75f, 1, 0}},
                          {2, 1, 20, {9.5f, 0, 0}},
                          {3, 2, 10, {0, 1, 0}},
                          {4, 2, 12, {18.7f, 0, 0}},
                          {5, 1, 20, {0, 0, 0}},
                          {6, 1, 0, {}}}) {
        CharacterCreateInfo info;
        info.mRoleId = c.id;
        info.mParentActorID = 7;
        shots->PlayAI(info, *cast);
        ASSERT_EQ(shots->AIActorAll().size(), std::size_t(c.count)) << c.id;
        // Keeps the shot readable even after the director has dropped it.
        const Ref<AIActor> first = shots->AIActorAll()[0];
        // Stops one frame before the expected end, where the shot must still be active and close
        // to its goal.
        Frames(std::max(c.frames - 1, 0));
        if (c.frames) {
            EXPECT_EQ(first->State, AIActor::EAIOS_ACTIVE) << c.id;
            EXPECT_LT(Distance(first->Position(), c.end), 1) << c.id << " " << PrintValue(first->Position());
        }
        // Carries each shot past its end. The list must be empty again, as the next case counts
        // from zero.
        Frames(4);
        EXPECT_TRUE(shots->AIActorAll().empty()) << c.id;
    }
}

// For all shipped content: each tree can be created, each effect is complete, and each skill shows one.
TEST_F(BattleEffects, ShippedTreesAndEffectsAreComplete) {
    const auto files = [](const std::string& folder) {
        std::vector<std::string> names;
        for (const auto& file : std::filesystem::directory_iterator(AssetFolder() + "/configs/" + folder))
            names.push_back(file.path().stem());
        return names;
    };
    Hero(7).Soldier(8, {3, 0, 0});
    for (const std::string& name : files("SkillBehaviour")) {
        const auto cast = make<SkillBehaviourData>();
        cast->actor = cast->fromActor = 7;
        cast->stage = SK_CAST;
        cast->targetList = {{.id = 8}};
        const std::string path = "Assets/EditorResources/configs/SkillBehaviour/" + name + ".asset";
        EXPECT_TRUE(Scene().FindTool<BehaviorPlayer>()->StartBehavior(path, 7, cast)) << name;
        // Names as long as this one are exempt from showing an effect.
        const bool carried = name.size() == std::string_view("skill_11050").size();   // only has a sound
        // The effects are removed after each tree, so what plays here comes from this tree alone.
        if (name.starts_with("skill_") && !carried) EXPECT_FALSE(Playing().empty()) << name;
        while (!effects->FXActorAll().empty()) effects->RemoveActor(*effects->FXActorAll()[0]);
    }
    for (const std::string& name : files("Effect/Effect")) {
        // The number follows the seven characters of "effect_".
        const FXData* const data = FXDataMgr::Instance().GetFXData(std::stoi(name.substr(7)));
        ASSERT_TRUE(data && data->DefaultSkinData()) << name;
        const auto skin = FXSkinFactory().Create(data->DefaultSkinID, {});
        ASSERT_TRUE(skin) << name;
        // A model without a helper couldn't be shown, so each one of the default skin is checked.
        for (const auto& model : skin->ModelList()) EXPECT_TRUE(model->Helper()) << name;
    }
    for (const std::string& name : files("ai"))
        EXPECT_TRUE(
            AICharacterDataMgr::Instance().GetData(std::stoi(name.substr(3)))->DefaultSkinData()->skinData());
}

TEST_F(BattleEffects, NumbersAddUpWithinAFrame) {
    // The effect that healing plays; it is checked at the end.
    Effect(102, EFX_CHARACTOR, false);
    Hero(7).Soldier(8, {3, 0, 0});
    auto& panel = Open<BattleNumberEffectPanel>("BattleNumberEffectPanel");
    const auto shown = [&] {
        std::string texts;
        for (const auto* const text : panel.Proxy()->Owner().GetAllBelow<UISpriteText>())
            if (text->Visiable()) texts += text->text() + " ";
        return texts;
    };
    const auto hit = [&](int attacker, int power, DamageType type, int effect = 0) {
        ActorDamageArgs args{attacker, 0, 8, power, -1, type, effect};
        stage[8].RaiseEvent(Event::ELE_ACTOR_DAMAGE, args);
    };
    hit(7, 50, DamageType_Normal);
    hit(7, 60, DamageType_Normal);
    hit(7, 5, DamageType_Magic);
    hit(9, 70, DamageType_Normal);   // another actor's damage
    PanelStage::Frames(1);
    // 50 and 60 have the same attacker, victim and type and become 110. The magic damage stays
    // separate, and the hit by actor 9 isn't shown because the player has no part in it.
    EXPECT_EQ(shown(), "-110 -5 ");
    PanelStage::Frames(10);
    std::vector<float> heights;
    for (auto* const number : panel.Proxy()->Owner().GetAllBelow<GameUtil::NumberEffectEntity>())
        if (number->Visiable()) heights.push_back(number->UiRect().PositionUi().y);
    ASSERT_EQ(heights.size(), 2u);
    // The older number has given way when the newer one was played.
    EXPECT_GT(heights[0], heights[1] + 25);   // neither covers the other
    Frames(40);
    EXPECT_EQ(shown(), "");
    // Negative power means healing, which appears with a plus sign and plays the effect as well.
    ActorDamageArgs healed{7, 0, 7, -35, -1, DamageType_PotionRestoreHealth};
    stage[7].RaiseEvent(Event::ELE_ACTOR_DAMAGE, healed);
    PanelStage::Frames(1);
    EXPECT_EQ(shown(), "+35 ");
    EXPECT_THAT(Playing(), ElementsAre(102));
}

TEST_F(BattleEffects, NumbersStayAboveTheirActor) {
    RegisterComponents<BattleCamera, Camera>();
    Data<BattleCameraDataMgr>();
    LoadTemplate("Node Eye rotation=55,0,0 position=0,13,-9\n"
                 "    + Camera fieldOfView=46 nearPlane=1 farPlane=80\n"
                 "    + BattleCamera\n",
                 "test", nullptr);
    Hero(7).Soldier(8);
    auto& panel = Open<BattleNumberEffectPanel>("BattleNumberEffectPanel");
    GameUtil::NumberEffectHelper::PlayNumberEffect(30, &stage[8], GameUtil::NumberEffectType::Heal);
    const auto place = [&] {
        PanelStage::Frames(2);
        for (auto* const number : panel.Proxy()->Owner().GetAllBelow<GameUtil::NumberEffectEntity>())
            if (number->Visiable()) return number->UiRect().PositionUi() * UIRoot::Instance().Scale();
        return Vector2();
    };
    const Vector2 before = place();
    // Camera and soldier are both at x = 0, so the number is in the middle.
    EXPECT_NEAR(before.x, 640, 1);
    stage[8].SetPosition({2, 0, 0});
    // The number is placed anew while it is shown, so it moves to the right with the soldier.
    EXPECT_GT(place().x, before.x + 50);
}

TEST_F(BattleEffects, SustainedAttacksAreAnnounced) {
    BattleSpecialSoundDataMgr attacks;
    std::vector<int> announced;
    for (int second = 0; second < 32; ++second)
        if (attacks.RecordHit(7, 100000 + second * 1000)) announced.push_back(second);
    // Second 3 is exactly 3000 ms after the start and not yet enough, so second 4 is the first. At
    // second 24, 20000 ms have passed, one less than the silence needs; second 25 starts a new
    // attack, which is announced at 29.
    EXPECT_THAT(announced, ElementsAre(4, 29));
    // Pauses of 3001 ms are just too long, so each hit starts a new attack and none lasts.
    for (int i = 1; i < 9; ++i) EXPECT_FALSE(attacks.RecordHit(8, i * 3001));
    attacks.Remove(7);
    EXPECT_FALSE(attacks.RecordHit(7, 200000));

    Data<BattleSpecialSoundDataMgr>().Business<BattleSpecialSoundBusiness>();
    constexpr int ally = 1, enemy = 2, boss = 3, tower = 4, soldier = 5, unknown = 9;
    Hero(ally).Hero(enemy, {}, TeamB).Add(boss, StageBoss, {}, TeamC).Add(tower, StageTower).Soldier(soldier);
    // Two pairs count: the ally against the boss and the enemy hero against the tower. The others
    // fail because the side is wrong, the attacker is no hero, or it doesn't exist.
    constexpr std::pair<int, int> hits[] = {{ally, boss},     {enemy, boss},  {ally, tower},
                                            {soldier, tower}, {enemy, tower}, {unknown, tower}};
    for (int second = 0; second < 6; ++second) {
        Seconds(1);
        for (const auto& [attacker, defender] : hits)
            RaiseActorEvent(defender, Event::ELE_ACTOR_DAMAGE,
                            ActorDamageArgs{.attacker = attacker, .defender = defender});
        // The boss dies before its attack has lasted long enough. Its record is dropped, and the
        // remaining hits are too few for a new announcement, which leaves the tower's line.
        if (second == 2) Kill(boss);
    }
    std::vector<std::string> lines;
    for (const auto& posted : WwiseController::Instance().Sound().Recent())
        if (posted.event.starts_with("talk_")) lines.push_back(posted.event);
    EXPECT_THAT(lines, ElementsAre("talk_enemy_attackmytower"));
}

TEST_F(BattleEffects, ARiderWhoMountsInTheWaterKeepsTheSameRipples) {
    constexpr int ripple = 187;
    Effect(ripple, EFX_CHARACTOR, true);
    Add(5, StageRider, {2, 0, 0});
    SceneObject::Create("Water").Add<WaterManager>();
    stage[5].InWater.SetValue(true);
    // Mounting and the repeated value both reach an actor that already has ripples, and must not
    // add a second effect.
    stage[5].RaiseEvent(Event::ELE_RIDE_SYSTEM_MOUNT);
    stage[5].InWater.SetValue(true);
    EXPECT_THAT(Playing(), ElementsAre(ripple));
    stage[5].InWater.SetValue(false);
    Frames(100);
    EXPECT_THAT(Playing(), ElementsAre());
    // WaterManager keeps static state that would otherwise remain for later tests.
    WaterManager::StaticClear();
}
}   // namespace
