/*
 * Tests battles from several sides: which classes their lists ask for, how their scenes load, take
 * focus and go, who receives the player's input, when the HUD is drawn, and how the preload files
 * are read. Two of the fixtures first make battles known to core, since scenes are requested by
 * type. Ear listens to battle events: it notes views and camera modes in the text that Taken
 * returns, and keeps the latest camera request. Steps within a test build on the scene, role and
 * hero left by the steps before, so their order matters.
 */
#include "base/game_time.h"
#include "battle/actors/skills/hero_skill_model.h"
#include "battle/hud/hud_drawer.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/scene/battle_universe.h"
#include "battle/scene/pre_cache_data.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/events.h"
#include "battle/view/map_default_marks.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/start/game_app.h"
#include "core/start/lists_fixture.h"
#include "core/ui/touch/input_dispatcher.h"
#include "lobby/lobby_module.h"
#include "lobby/players/summoner_mgr.h"

namespace {
// Must run before a battle scene is created, because the universe reads the role while it fills in
// its businesses.
void WatchAsReferee() {
    SummonerCreator::CreateSummoner("judge")->Camp = MobaRoom::Camp::Referee;
    SummonerMgr::Instance().PlayerUid = "judge";
}

struct BattleLists : Lists {
    BattleLists() { SceneUniverseCreator::Add({&BSBaseUniverse::Create, &BSBaseUniverse::FindMissing}); }
};

// The classes come from different lists: AuxDataManager from datas, ActorResStatisticsManager from
// playing, CloudMonitorBusiness from the kind's own first, and the other two from businesses.
TEST_F(BattleLists, FollowTheFeatureSwitches) {
    using enum SceneType;
    ExpectOnlyWith("SupportLivePush", BattleScene5V5, "LivePushBusiness");
    ExpectOnlyWith("SupportDataCollect", BattleScene5V5, "AuxDataManager");
    ExpectOnlyWith("NetDataCollect", BattleScene5V5, "PingWriteBusiness");
    ExpectOnlyWith("CloudNetMonitor", BattleScene5V5, "CloudMonitorBusiness");
    ExpectOnlyWith("SupportStatistics", BattleScene5V5, "ActorResStatisticsManager");
}

TEST_F(BattleLists, DifferForReferees) {
    const auto wants = [](const char* name) { return Wants(SceneType::BattleScene5V5, name); };
    TurnOn("");
    EXPECT_TRUE(wants("BattleInputBusiness") && !wants("PullWatchDataBusiness"));
    WatchAsReferee();
    // The playing list has given way to watching. Of its two conditional classes, just the one
    // marked ?! is wanted while the switches are off.
    EXPECT_TRUE(!wants("BattleInputBusiness") && wants("PullWatchDataBusiness") &&
                !wants("WatchWriteBusiness"));
    TurnOn("SupportPlayLocalBattleServerWatch");
    EXPECT_FALSE(wants("PullWatchDataBusiness"));
    TurnOn("SupportWatchWriteToFile");
    EXPECT_TRUE(wants("WatchWriteBusiness"));
}

struct BattleScenes : App {
    BattleScenes() {
        // Starting a battle calls GameApp::Instance, so the component must exist before a battle
        // runs.
        SceneObject::Create("GameApp").Add<GameApp>();
        RegisterLobbyScenes();
        SceneUniverseCreator::Add({&BSBaseUniverse::Create, &BSBaseUniverse::FindMissing});
        UIEventManager& events = UIEventManager::Instance();
        // The member ear is declared further down, but members are initialised before this body
        // runs, so it can be used here.
        events.AddEventListener(BattleEvent::Battle_Change_View, bind<&Ear::OnView>(ear.get()));
        events.AddEventListener(BattleEvent::Battle_Set_CameraMode, bind<&Ear::OnMode>(ear.get()));
        events.AddEventListener(BattleEvent::BATTLE_CAMERA_ACTION, bind<&Ear::OnCamera>(ear.get()));
    }

    struct Ear : Object {
        void OnView() { Say("view"); }
        void OnMode(eCameraMode mode) { Say("mode" + std::to_string(int(mode))); }
        void OnCamera(const CameraActionArgs& args) { request = args; }
        CameraActionArgs request;
    };

    const Ref<Ear> ear = make<Ear>();
    SceneUniverseMgr& scenes = SceneUniverseMgr::Instance();
};

TEST_F(BattleScenes, AreKnownToCore) {
    for (int number = -4; number < 99; ++number) {
        const SceneType type{number};
        EXPECT_EQ(bool(BSBaseUniverse::Create(type)), SceneHelper::IsBattle(type)) << ToString(type);
    }
}

TEST_F(BattleScenes, PreloadDuringTheLoadingScene) {
    using enum SceneType;
    scenes.RunWithScene(MobaLoading);
    EXPECT_THROW(scenes.PreloadScene(BattleFunctionTeach), std::invalid_argument);   // there is none
    // True means that preloading is under way and must be asked for again; false means that the
    // scene can be added. BaseLoadingBusiness relies on this.
    EXPECT_TRUE(scenes.PreloadScene(BattleScene5V5));
    EXPECT_FALSE(scenes.PreloadScene(BattleScene5V5));
    // A plus marks a scene that is running; the battle is only preloaded so far.
    EXPECT_EQ(AllScenes(), "MobaLoading+ BattleScene5V5 ");
    EXPECT_FALSE(scenes.AddWithScene(BattleScene5V5));
    EXPECT_EQ(scenes.FocusScene()->sceneType(), BattleScene5V5);
    scenes.RemoveWithScene(MobaLoading);
    EXPECT_EQ(AllScenes(), "BattleScene5V5+ ");
    EXPECT_EQ(UserInfoManager::Instance().battleNum, 1);
    EXPECT_EQ(GameApp::Instance().LastBattleType(), BattleScene5V5);
    scenes.RunWithScene(BattleResult);
    EXPECT_EQ(AllScenes(), "BattleResult+ ");
    EXPECT_TRUE(SceneUniverseMgrHelper::LastSceneIsBattle(scenes));

    EXPECT_TRUE(scenes.PreloadScene(Lobby));
    scenes.RunWithScene(Lobby);   // it was preloaded, so the others stay
    EXPECT_EQ(AllScenes(), "BattleResult+ Lobby+ ");
    scenes.RemoveWithScene(Login);
    EXPECT_EQ(AllScenes(), "BattleResult+ Lobby+ ");
}

TEST_F(BattleScenes, AloneReceivePlayerInput) {
    using enum KeyboardEvent::KeyCode;
    using enum KeyboardEvent::KeyEvent;
    const Gesture drag{.kind = GestureKind::Drag, .move = Vector2(100, 50)};
    DynamicCharacterData role;
    const auto hero = make<DynamicCharacter>();
    hero->Init(role);
    hero->Alive.SetValue(true);
    // A living hero keeps the drag from moving the camera; setting Alive to false below is what
    // lets it through.
    BattleDataManager::Instance().ActivePlayer.SetValue(hero);

    scenes.RunWithScene(SceneType::Login);
    EXPECT_FALSE(scenes.OnKey(TownPortal, KeyDown));
    scenes.RunWithScene(SceneType::SingleWay1v1Arena);
    SkillData portal;
    portal.SkillModel.Type = SK_TOWN_PORTAL;
    portal.SkillModel.OperationType = ESOP_INST;
    portal.listLevel = {{.Level = 1}};
    const auto skill = make<HeroSkillModel>(portal, *hero, true);
    SkillInputMgr::Instance().CreateSkillInput(*skill)->SetContext(skill.get());
    EXPECT_TRUE(scenes.OnKey(TownPortal, KeyDown));
    EXPECT_FALSE(scenes.OnGesture(drag));   // the hero is alive
    EXPECT_TRUE(scenes.OnGesture({.kind = GestureKind::Tap}));
    // Also empties the text, so that the check after the hero's death sees only what follows.
    EXPECT_EQ(Taken(), "");
    hero->Alive.SetValue(false);
    EXPECT_TRUE(scenes.OnGesture(drag));
    // The drag of (100, 50) arrives divided by 50.
    EXPECT_EQ(ear->request.vec2Move, Vector2(2, 1));
    EXPECT_TRUE(ear->request.boolParam);   // reversed
    scenes.OnGesture({.kind = GestureKind::Tap});
    InputDispatcher::Instance().sceneFinger = 1;
    scenes.OnGesture({.kind = GestureKind::Tap, .finger = 1});   // was still meant to send the hero
    hero->DeathMoment = Clocks::Battle().Now();
    scenes.OnGesture({.kind = GestureKind::Tap});   // was still meant for an enemy
    // Moves the death 2000 back, past the span in which a tap still counts as aimed at an enemy.
    hero->DeathMoment -= 2000;
    scenes.OnGesture({.kind = GestureKind::Tap});
    BattleMinimapDataMgr::Instance().SetEnlargeScale(BattleMinimapDataMgr::enlarged);
    scenes.OnGesture({.kind = GestureKind::Tap});
    EXPECT_EQ(Taken(), "mode3 view view ");
    EXPECT_FALSE(scenes.OnGesture({.kind = GestureKind::LongPress}));

    // The role changes before the next scene is created, which therefore gets the handler for
    // watching: it refuses the key and doesn't reverse the drag.
    WatchAsReferee();
    scenes.RunWithScene(SceneType::BattleScene5V5);
    EXPECT_FALSE(scenes.OnKey(TownPortal, KeyDown));
    EXPECT_TRUE(scenes.OnGesture(drag));
    EXPECT_FALSE(ear->request.boolParam);
}

TEST_F(BattleScenes, ReceiveTouchesOutsideControls) {
    WatchAsReferee();
    scenes.RunWithScene(SceneType::BattleScene5V5);
    engine.Input().OnGesture({.kind = GestureKind::Drag, .move = {20, 10}});
    EXPECT_EQ(ear->request.action, CameraActionArgs::MOVE);
}

TEST_F(BattleScenes, DrawTheHudAroundTheirUpdate) {
    struct Bars : BaseSceneBusiness, IUpdate, ILateUpdate {
        // Read when Bars is created, so a HUDDrawer must exist before the battle starts.
        HudMesh& mesh = *HUDDrawer::Instance()->HUDMesh;
        std::uint32_t before = 0;

        void OnUpdate(float) override {
            // Noted before the quad is added. A higher count in LateUpdate shows that the mesh has
            // changed since.
            before = mesh.mesh()->ChangeCount();
            mesh.BuildQuad_Simple({0, 0, 8, 8}, Color{});
        }

        void LateUpdate() override {
            Say(std::to_string(mesh.mesh()->vertices.size()) +
                (mesh.mesh()->ChangeCount() > before ? " drawn" : ""));
        }
    };
    SceneObject::Create("HUD").Add<HUDDrawer>();
    engine.Frame(0.1f);
    // This name stands in the businesses list, so the battle creates Bars under it.
    UniverseClasses::Add<Bars>("SceneDynamicCharacter");
    AppUniverse::Instance().Start();
    scenes.RunWithScene(SceneType::FireMatch5V5);
    // A quad has 4 vertices. The second frame would report 8 if BeginDraw left the first frame's
    // quad in the batch.
    for (int frame = 0; frame < 2; ++frame) {
        AppUniverse::Instance().Update(1);
        AppUniverse::Instance().LateUpdate();
        EXPECT_EQ(Taken(), "4 drawn ");
    }
}

struct BattleFiles : App {};

TEST_F(BattleFiles, AreReadBeforeTheBattle) {
    assets.Write(
        "configs/Map/map_BattleScene5V5.asset",
        R"({"staticData": {"SpecificMapMarks": [{"m_Id": 3}], "lstGameObjcet": [{"Path": "tree"}]}})");
    assets.Write("configs/Map/pre_BattleHeroPractice.asset", R"({"Acotors": [{"Id": 101}]})");
    assets.Write("configs/Map/Item/SKillBuff.asset", R"({"staticData": {"ids": [7]}})");
    assets.Open();
    BattleSceneManifest practice(BattleHeroPracticeManifest);
    practice.Load();
    // A second Load must add nothing twice: one mark and one buff ID are expected below.
    practice.Load();
    const auto& marks = MapDefaultMarksDataMgr::Instance().Marks();
    ASSERT_EQ(marks.size(), 1u);
    EXPECT_EQ(marks[0].m_Id, 3);
    const PreCacheDataCollection& list = PreCacheDataCollection::Instance();
    EXPECT_TRUE(list.m_dicGos.contains("tree"));
    EXPECT_EQ(list.Sorted(PreCacheDataCollection::Actors).at(0).Id, 101);
    EXPECT_EQ(list.m_skillBuffData, std::vector{7});
    // This file wasn't written above. Its absence is logged, and the other files are read all the
    // same.
    EXPECT_TRUE(Logged(
        "The battle preload list is missing: Assets/EditorResources/configs/Map/sta_BattleScene5V5.asset"));
    practice.Unload();
    EXPECT_TRUE(practice.Loaded());
}

TEST_F(BattleFiles, IncludeAllLinkedActors) {
    constexpr int count = 30;
    // Actor 1 links to 2, 29 to 30, and 30 % 30 + 1 leads back to 1, a ring that the loader must
    // leave by itself.
    for (int id = 1; id <= count; ++id)   // each brings the next one along, and the last one the first
        assets.Write("configs/ActorResLink/" + std::to_string(id) + ".asset",
                     R"({"staticData": {"lstLinkActorSkin": [)" + std::to_string(id % count + 1) + "]}}");
    assets.Open();
    PreCacheActorDataObj map;
    map.Acotors.emplace_back().Id = 1;
    PreCacheDataCollection& list = PreCacheDataCollection::Instance();
    list.LoadPrecacheData(map);
    list.LoadFinish();
    // Only actor 1 was listed; the other 29 come through the links, and none is counted twice.
    EXPECT_EQ(list.m_uniqActorIDs.size(), std::size_t(count));
}
}   // namespace
