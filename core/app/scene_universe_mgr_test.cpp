#include "core/app/app_universe.h"
#include "core/app/events.h"
#include "core/app/ports.h"
#include "core/app/scene_timer_business.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/start/app_fixture.h"
#include "core/start/battle_map_data.h"
#include "core/start/battle_universe.h"
#include "core/start/game_app.h"

namespace {
struct Shared : TDataSingleton<Shared> {
    void OnLoad() override { App::Say("load"); }
    void OnUnload() override { App::Say("unload"); }
};
struct LoginPart : BaseSceneBusiness {
    void OnStart() override { App::Say("login+"); }
    void OnEnd() override { App::Say("login-"); }
};
struct LobbyPart : BaseSceneBusiness {
    void OnStart() override { App::Say("lobby+"); }
};

class Scenes : public App {
protected:
    void SetUp() override {
        SceneObject::Create("GameApp").Add<GameApp>();
        UniverseClasses::Add<Shared>("FXDataMgr");   // used by login, lobby and battles
        UniverseClasses::Add<LoginPart>("LobbyGateAPI");
        UniverseClasses::Add<LobbyPart>("LobbyBusiness");
    }
    SceneUniverseMgr& scenes = SceneUniverseMgr::Instance();
    std::string All() {
        std::string all;
        for (const auto& scene : scenes.AllScenes())
            all += ToString(scene->sceneType()) + (scene->Started() ? "+ " : " ");
        return all;
    }
};

TEST_F(Scenes, SwitchAndKeepSharedDataLoaded) {
    scenes.RunWithScene(SceneType::Login);
    EXPECT_EQ(Taken(), "load login+ ");
    scenes.RunWithScene(SceneType::Login);
    EXPECT_EQ(Taken(), "");
    const Ref<SceneUniverse> login = scenes.FocusScene();
    scenes.RunWithScene(SceneType::Lobby);
    EXPECT_EQ(Taken(), "login- lobby+ ");   // shared data stays loaded
    EXPECT_FALSE(login);
    EXPECT_EQ(scenes.FocusScene()->sceneType(), SceneType::Lobby);
    EXPECT_EQ(scenes.FocusScene()->Core().SceneType(), SceneType::Lobby);
    EXPECT_EQ(scenes.LastSceneType(), SceneType::Login);
    EXPECT_EQ(UserInfoManager::Instance().UserState.Value(), UIEnum::UserState::Lobby_Main);
    scenes.RemoveWithScene(SceneType::Lobby);
    EXPECT_EQ(Taken(), "unload ");
    EXPECT_EQ(scenes.FocusScene(), nullptr);
}

TEST_F(Scenes, ABattlePreloadsDuringTheLoadingScene) {
    using enum SceneType;
    scenes.RunWithScene(MobaLoading);
    EXPECT_TRUE(scenes.PreloadScene(BattleScene5V5));
    EXPECT_FALSE(scenes.PreloadScene(BattleScene5V5));
    EXPECT_EQ(All(), "MobaLoading+ BattleScene5V5 ");
    EXPECT_FALSE(scenes.AddWithScene(BattleScene5V5));
    EXPECT_EQ(scenes.FocusScene()->sceneType(), BattleScene5V5);
    scenes.RemoveWithScene(MobaLoading);
    EXPECT_EQ(All(), "BattleScene5V5+ ");
    EXPECT_EQ(UserInfoManager::Instance().battleNum, 1);
    EXPECT_EQ(GameApp::Instance().LastBattleType(), BattleScene5V5);
    scenes.RunWithScene(BattleResult);
    EXPECT_EQ(All(), "BattleResult+ ");
    EXPECT_TRUE(SceneUniverseMgrHelper::LastSceneIsBattle(scenes));

    EXPECT_TRUE(scenes.PreloadScene(Lobby));
    scenes.RunWithScene(Lobby);   // it was preloaded, so the others stay
    EXPECT_EQ(All(), "BattleResult+ Lobby+ ");
    scenes.RemoveWithScene(Login);
    EXPECT_EQ(All(), "BattleResult+ Lobby+ ");
}

TEST_F(Scenes, InvalidTypesAreRejected) {
    scenes.RunWithScene(SceneType::Login);
    for (const SceneType none :
         {SceneType::CheckNetScene, SceneType::Root, SceneType::BattleFunctionTeach, SceneType(77)}) {
        EXPECT_THROW(scenes.RunWithScene(none), std::invalid_argument);
        EXPECT_THROW(scenes.AddWithScene(none), std::invalid_argument);
    }
    EXPECT_EQ(All(), "Login+ ");
}

// The scenes before the login switch to the next one as soon as they start if they have nothing to do.
TEST_F(Scenes, CanSwitchToTheNextWhileStarting) {
    struct SwitchOn : BaseSceneBusiness {
        void OnStart() override {
            using enum SceneType;
            const SceneType now = Core().SceneType();
            SceneUniverseMgr::Instance().RunWithScene(now == UnZipPackage     ? CheckApkUpdate
                                                      : now == CheckApkUpdate ? CheckAssetUpdate
                                                                              : Login);
        }
    };
    UniverseClasses::Add<SwitchOn>("UIEndBusiness");
    AppUniverse::Instance().Start();
    scenes.RunWithScene(SceneType::UnZipPackage);
    EXPECT_EQ(All(), "Login+ ");
    EXPECT_EQ(scenes.FocusScene()->sceneType(), SceneType::Login);
    EXPECT_EQ(AppUniverse::Instance().Children().size(), 1u);
}

TEST_F(Scenes, OnlyBattlesReceivePlayerInput) {
    const Gesture drag{.kind = GestureKind::Drag, .move = Vector2(100, 50)};
    Vector2 moved;
    bool dead = false, reversed = false, enlarged = false;
    std::vector<int> events;
    struct Ear : Object {
        std::vector<int>* events = nullptr;
        void OnView() { events->push_back(BattleEvent::Battle_Change_View); }
        void OnCamera(eCameraMode mode) { events->push_back(int(mode)); }
    };
    const auto ear = make<Ear>();
    ear->events = &events;
    UIEventManager::Instance().AddEventListener(BattleEvent::Battle_Change_View,
                                                bind<&Ear::OnView>(ear.get()));
    UIEventManager::Instance().AddEventListener(BattleEvent::Battle_Set_CameraMode,
                                                bind<&Ear::OnCamera>(ear.get()));
    Ports::BattleDataManager::IsActivePlayerDead = [&] { return dead; };
    Ports::BattleMinimapDataMgr::IsEnlargeMinimap = [&] { return enlarged; };
    Ports::BattleCameraHelper::OnMoveCamera = [&](const Vector2& move, bool reversal) {
        moved = move;
        reversed = reversal;
    };
    Ports::SkillInputMgr::OnKey = [](auto, auto) { return true; };

    scenes.RunWithScene(SceneType::Login);
    EXPECT_FALSE(scenes.OnKey(KeyboardEvent::KeyCode::Left, KeyboardEvent::KeyEvent::KeyDown));
    scenes.RunWithScene(SceneType::SingleWay1v1Arena);
    EXPECT_TRUE(scenes.OnKey(KeyboardEvent::KeyCode::Left, KeyboardEvent::KeyEvent::KeyDown));
    EXPECT_FALSE(scenes.OnGesture(drag));   // the hero is alive
    EXPECT_TRUE(scenes.OnGesture({.kind = GestureKind::Tap}));
    EXPECT_TRUE(events.empty());
    dead = true;
    EXPECT_TRUE(scenes.OnGesture(drag));
    EXPECT_EQ(moved, Vector2(2, 1));
    EXPECT_TRUE(reversed);
    scenes.OnGesture({.kind = GestureKind::Tap});
    enlarged = true;
    scenes.OnGesture({.kind = GestureKind::Tap});
    EXPECT_EQ(events, (std::vector<int>{int(eCameraMode::DeadMode), BattleEvent::Battle_Change_View}));
    EXPECT_FALSE(scenes.OnGesture({.kind = GestureKind::LongPress}));

    Ports::SummonerMgr::IsReferee = [] { return true; };
    scenes.RunWithScene(SceneType::BattleScene5V5);
    EXPECT_FALSE(scenes.OnKey(KeyboardEvent::KeyCode::Left, KeyboardEvent::KeyEvent::KeyDown));
    EXPECT_TRUE(scenes.OnGesture(drag));
    EXPECT_FALSE(reversed);
}

TEST_F(Scenes, HudDrawingSurroundsTheBattlesUpdate) {
    struct Actors : BaseSceneBusiness, IUpdate, ILateUpdate {
        void OnUpdate(float) override { App::Say("update"); }
        void LateUpdate() override { App::Say("late"); }
    };
    UniverseClasses::Add<Actors>("SceneDynamicCharacter");
    Ports::HUDDrawer::BeginDraw = [] { Say("begin"); };
    Ports::HUDDrawer::EndDraw = [] { Say("end"); };
    AppUniverse::Instance().Start();
    scenes.RunWithScene(SceneType::FireMatch5V5);
    Taken();
    AppUniverse::Instance().Update(1);
    AppUniverse::Instance().LateUpdate();
    EXPECT_EQ(Taken(), "begin update end late ");
}

using BattleFiles = App;
TEST_F(BattleFiles, AreReadBeforeTheBattle) {
    assets.Write(
        "configs/Map/map_BattleScene5V5.asset",
        R"({"staticData": {"SpecificMapMarks": [{"m_Id": 3}], "lstGameObjcet": [{"Path": "tree"}]}})");
    assets.Write("configs/Map/pre_BattleHeroPractice.asset", R"({"Acotors": [{"Id": 101}]})");
    assets.Write("configs/Map/Item/SKillBuff.asset", R"({"staticData": {"ids": [7]}})");
    assets.Open();
    Ports::MapDefaultMarksDataMgr::LoadAsset = [](const auto& marks) { Say(std::to_string(marks[0].m_Id)); };
    Ports::PreCacheDataCollection::LoadMapData = [](const auto& objects) { Say(objects[0].Path); };
    Ports::PreCacheDataCollection::LoadPrecacheData = [](const PreCacheActorDataObj& actors) {
        Say(std::to_string(actors.Acotors[0].Id));
    };
    Ports::PreCacheDataCollection::LoadSkillBuffData = [](const auto& ids) { Say(std::to_string(ids[0])); };
    BattleSceneManifest practice(BattleHeroPracticeManifest);
    practice.Load(), practice.Load();
    EXPECT_EQ(Taken(), "3 tree 101 7 ");
    EXPECT_TRUE(Logged(
        "The battle preload list is missing: Assets/EditorResources/configs/Map/sta_BattleScene5V5.asset"));
    practice.Unload();
    EXPECT_TRUE(practice.Loaded());
}

TEST(SceneTimerBusiness, ListsATimerForRemovalOnce) {
    const auto business = make<SceneTimerBusiness>();
    const Ref<ITimer> timer = TimerManager::Instance().AddTimer(10, {}, false);
    EXPECT_FALSE(business->AddToRemoveList(nullptr));
    EXPECT_TRUE(business->AddToRemoveList(timer));
    EXPECT_FALSE(business->AddToRemoveList(timer));
}
}   // namespace
