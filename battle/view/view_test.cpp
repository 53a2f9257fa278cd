/*
 * Tests what the battle view draws: shadows, effects, the fog and its grey tint, the camera,
 * buildings and plants. The fixture registers the models and the view first, as the tests create
 * components and actors from them. A test then sets up a small scene, runs some frames and
 * compares the resulting meshes, materials and positions. Settings and static hooks are reached
 * through their classes and not through the fixture, so a test sets those that it depends on.
 */
#include "battle/actors/models/role_model.h"
#include "battle/battle_module.h"
#include "battle/battle_stage.h"
#include "battle/effects/events.h"
#include "battle/minimap/minimap_drawer.h"
#include "battle/view/battle_camera.h"
#include "battle/view/battle_camera_business.h"
#include "battle/view/events.h"
#include "battle/view/foliage_manager.h"
#include "battle/view/fow_drawer.h"
#include "battle/view/fow_module.h"
#include "battle/view/mesh_combine_helper.h"
#include "core/models/animation_scripts.h"
#include "core/settings/setting_mgr.h"
#include "engine/render/camera.h"
#include "engine/render/shape.h"

namespace {
struct Views : BattleStage, testing::Test {
    Views() {
        RegisterModels();
        RegisterBattleView();
    }
};

TEST_F(Views, HaveAllShadowsInOneMesh) {
    auto& shadows = SceneObject::Create("Shadows").Add<MeshCombineHelper>();
    PanelStage::Frames(1);
    // Shadows are gathered in the mesh while real shadows are off. The end of the test turns them
    // on and expects ShowShadow to add nothing.
    SettingMgr::Instance().CurrentSetting().RealShadow.SetValue(false);
    for (int i = 0; i < 40; ++i) shadows.ShowShadow({float(i), 0, 3}, 0.5f);
    EXPECT_EQ(shadows.ShadowCount(), 40u);
    PanelStage::Frames(1);
    const Mesh& mesh = *shadows.Owner().Get<MeshRenderer>()->mesh;
    // Four vertices for each of the 40 shadows. Vertex 12 is thus the first one of the fourth
    // shadow, whose centre is at x = 3; minus its size of 0.5 that gives 2.5.
    EXPECT_EQ(mesh.vertices.size(), 160u);
    EXPECT_FLOAT_EQ(mesh.vertices[12].position.x, 2.5f);
    EXPECT_FLOAT_EQ(mesh.vertices[12].position.y, 0.05f);
    PanelStage::Frames(1);   // shadows must be added again every frame
    EXPECT_TRUE(mesh.vertices.empty());
    SettingMgr::Instance().CurrentSetting().RealShadow.SetValue(true);
    shadows.ShowShadow({}, 1);
    EXPECT_EQ(shadows.ShadowCount(), 0u);
}

// Good devices draw battles into a texture first.
TEST_F(Views, HaveEffectsThatFaceACameraWithATarget) {
    auto& camera = SceneObject::Create("Eye").Add<Camera>();
    camera.Owner().SetPosition({0, 13, -9});
    camera.target = make<RenderTarget>(4, 4);
    SceneObject& sparks = SceneObject::Create("Sparks");
    sparks.Add<Billboard>();
    // Turned sideways at first, so that its forward axis has a z of about 0. The -1 below can then
    // come only from the billboard turning itself towards the camera.
    sparks.SetRotation(Quaternion::Euler({0, 90, 0}));
    PanelStage::Frames(1);
    EXPECT_NEAR((sparks.Rotation() * Vector3{0, 0, 1}).z, -1, 0.01f);
}

TEST_F(Views, TurnGrayWhileThePlayerIsDead) {
    auto& fog = SceneObject::Create("Fog").Add<FOWDrawer>();
    PanelStage::Frames(1);
    fog.SetGrey(true);
    // The gray rises by 0.25 in each quarter of a second and stops at 0.9, which the fourth step
    // would otherwise pass.
    for (const float wanted : {0.25f, 0.5f, 0.75f, 0.9f, 0.9f}) {
        engine.Frame(0.25f);
        fog.ManualUpdate();
        EXPECT_NEAR(fog.GrayScale(), wanted, 0.01f);
    }
    // A repeated call starts the fade again from 0, even though the screen is already gray.
    fog.SetGrey(true);
    EXPECT_EQ(fog.GrayScale(), 0);
}

TEST_F(Views, StayAtTheFallenBaseWhileThePlayerDrags) {
    Data<BattleCameraDataMgr>().Business<BattleCameraBusiness>();
    const Vector3 base{50, 0, 50};
    BattleCameraHelper::SetPosition(base);
    // In this mode the drag that follows must leave the buffered position at the base.
    Raise(BattleEvent::Battle_Set_CameraMode, eCameraMode::EndMode);
    BattleCameraHelper::OnMoveCamera({5, 5}, false);
    EXPECT_EQ(BattleCameraHelper::BufferedPosition(), base);
}

TEST_F(Views, CanHideTheFogOnlyIfTheServerAllowsIt) {
    SceneObject& minimap = SceneObject::Create("Minimap");
    minimap.Add<MinimapDrawer>();
    PanelStage::Frames(1);
    // A white fog colour on the minimap's ground means that nothing on it is covered.
    const auto isOpen = [&] {
        const Material& ground = *minimap.Find("Back ground")->Get<MeshRenderer>()->materials.front();
        return ground.Get<Color>("_FogColor") == Color{1, 1, 1, 1};
    };
    SettingConfig& setting = SettingMgr::Instance().CurrentSetting();
    DistanceFog::Present().on = true;
    Business<FOWModule>();
    // Turns both settings on first, so that turning them off is a real change. The permission has
    // to be set before the battle's start is announced.
    const auto lift = [&](bool granted) {
        setting.Fog.SetValue(true);
        setting.RealFog.SetValue(true);
        battle.GrantsFavours = granted;
        Raise(UILogicEventDefine::UILogicEvent_BattleStart);
        setting.Fog.SetValue(false);
        setting.RealFog.SetValue(false);
        return isOpen() && !DistanceFog::Present().on;
    };
    EXPECT_FALSE(lift(false));
    EXPECT_TRUE(lift(true));
    // Permission to lift the fog doesn't prevent the player from bringing it back.
    setting.Fog.SetValue(true);
    setting.RealFog.SetValue(true);
    EXPECT_TRUE(!isOpen() && DistanceFog::Present().on);
    DistanceFog::Present().on = false;
}

TEST_F(Views, HaveBuildingsThatShowWhoIsBehindThem) {
    RegisterComponents<BattleCamera, Camera>();
    RegisterComponent<SolidShape>("Shape");
    Data<BattleCameraDataMgr>();
    // Pitched by 55 degrees from a height of 13, the camera looks at the ground 13 / tan 55 = 9.1
    // units ahead, at about z = 0.1. A hero with a positive z is therefore on the far side of a
    // tower at the origin.
    LoadTemplate("Node Eye rotation=55,0,0 position=0,13,-9\n"
                 "    + Camera fieldOfView=46 nearPlane=1 farPlane=80\n"
                 "    + BattleCamera\n",
                 "test", nullptr);
    AddFile("actors/stage.prefab", "Node Body\n"
                                   "    Node Dummy_head_0 position=0,3,0\n"
                                   "    Node Dummy_middle_0 position=0,1,0\n"
                                   "    Node Head position=0,2,0\n"
                                   "        + Shape kind=Cone\n");
    Hero(7).Add(8, StageTower);
    const auto isSeenThrough = [&](const Vector3& from) {
        Move(7, from);
        Frames(10);
        const auto& parts = (*this)[8].RoleModel()->Dummys()->PartRenderers;
        return parts.at(0)->materials[0]->blend == Blend::Alpha;
    };
    // Tried in turn: in front of the tower, behind it, and just as far back but 3 units to the
    // side, where the tower doesn't cover the hero.
    EXPECT_FALSE(isSeenThrough({0, 0, -2}));
    EXPECT_TRUE(isSeenThrough({0, 0, 1.5f}));
    EXPECT_FALSE(isSeenThrough({3, 0, 1.5f}));
    // See-through once more, so that the check below shows the fog turning the tower solid
    // although the hero stays in place.
    EXPECT_TRUE(isSeenThrough({0, 0, 1.5f}));
    // A hero in the fog isn't revealed.
    FOWModuleDataMgr::VisibilityOverride = [](int id, int&) { return id != 7; };
    EXPECT_FALSE(isSeenThrough({0, 0, 1.5f}));
    // The hook is static and would go on hiding hero 7 in later tests.
    FOWModuleDataMgr::VisibilityOverride = nullptr;
}

TEST_F(Views, HaveWeedsThatBendUnderHeroes) {
    SettingMgr::Instance().CurrentSetting().DynamicFoliage.SetValue(true);
    SceneObject::Create("Weeds").Add<FoliageManager>();
    const auto material = make<Material>("Mesh/Foliage");
    std::vector<DynamicFoliage*> plants;
    for (int i = 0; i < 30; ++i) {   // more than fit into one square of the ground
        SceneObject& place = SceneObject::Create("Plant");
        // Plants are 4 units apart, so plant 10 is at x = 40, where the hero appears, and plant 20
        // is far off at x = 80.
        place.SetPosition({float(i) * 4, 0, 20});
        auto& renderer = place.Add<MeshRenderer>();
        renderer.mesh = make<Mesh>();
        plants.push_back(&place.Add<DynamicFoliage>());
        plants.back()->movingMat = plants.back()->stillMat = material;
    }
    PanelStage::Frames(2);
    Hero(7, {40, 0, 20});
    Frames(3);
    EXPECT_FALSE(plants[10]->touched());   // the hero isn't moving
    // Steps of 0.3 take the hero to x = 42.7, moving all the time but still close to plant 10.
    for (int i = 0; i < 10; ++i) {
        Move(7, {40 + float(i) * 0.3f, 0, 20});
        Frames();
    }
    EXPECT_TRUE(plants[10]->touched());
    const auto blend = [&] { return plants[10]->Owner().Get<MeshRenderer>()->materials[0]->blend; };
    EXPECT_EQ(blend(), Blend::Alpha);   // transparent, to show the hero
    EXPECT_FALSE(plants[20]->touched());
    EXPECT_TRUE(material->Keywords().empty());   // the material shared by the other plants
    Move(7, {90, 0, 60});
    // Six seconds for the plant to come to rest after the hero has left.
    for (int i = 0; i < 60; ++i) engine.Frame(0.1f);
    EXPECT_FALSE(plants[10]->touched());
}
}   // namespace
