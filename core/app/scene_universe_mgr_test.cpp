/*
 * Tests how the scene manager switches, rejects and removes scenes. SetUp registers two scenes
 * that name the same shared data, along with small businesses whose callbacks say a word. A test
 * then switches scenes and compares the words said since its last look, which checks both the
 * steps and their order.
 */
#include "core/app/app_universe.h"
#include "core/start/app_fixture.h"
#include "core/start/game_app.h"

namespace {
// Both scenes list this data, so "unload" may be heard only once neither holds it.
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
        static const SceneKind kinds[] = {{SceneType::Login, "Login", "", "Shared", "", "LoginPart"},
                                          {SceneType::Lobby, "Lobby", "", "Shared", "", "LobbyPart",
                                           [](SceneUniverse&) { Say("start"); },
                                           [](SceneUniverse&) { Say("end"); }}};
        SceneUniverseCreator::Add(kinds);
        // Registers the classes under their short names, which the texts in the kinds above must
        // match.
        UniverseClasses::Add<Shared, LoginPart, LobbyPart>();
    }

    SceneUniverseMgr& scenes = SceneUniverseMgr::Instance();
};

TEST_F(Scenes, SwitchAndKeepSharedDataLoaded) {
    scenes.RunWithScene(SceneType::Login);
    EXPECT_EQ(Taken(), "load login+ ");
    scenes.RunWithScene(SceneType::Login);
    EXPECT_EQ(Taken(), "");
    const Ref<SceneUniverse> login = scenes.FocusScene();
    scenes.RunWithScene(SceneType::Lobby);
    // The lobby takes hold of the shared data before the login scene lets go. "start" precedes
    // "lobby+" because a universe runs its own OnStart before its businesses.
    EXPECT_EQ(Taken(), "login- start lobby+ ");   // shared data stays loaded
    // A reference to a disposed scene tests false, although it is still held here.
    EXPECT_FALSE(login);
    EXPECT_EQ(scenes.FocusScene()->sceneType(), SceneType::Lobby);
    EXPECT_EQ(scenes.FocusScene()->Core().SceneType(), SceneType::Lobby);
    EXPECT_EQ(scenes.LastSceneType(), SceneType::Login);
    scenes.RemoveWithScene(SceneType::Lobby);
    EXPECT_EQ(Taken(), "end unload ");
    EXPECT_EQ(scenes.FocusScene(), nullptr);
}

TEST_F(Scenes, InvalidTypesAreRejected) {
    scenes.RunWithScene(SceneType::Login);
    for (const SceneType none : {SceneType::CheckNetScene, SceneType::Root, SceneType(77)}) {
        EXPECT_THROW(scenes.RunWithScene(none), std::invalid_argument);
        EXPECT_THROW(scenes.AddWithScene(none), std::invalid_argument);
    }
    // The exception comes before the running scene is touched.
    EXPECT_EQ(AllScenes(), "Login+ ");
}

// The scenes before the login switch to the next one as soon as they start if they have nothing to do.
TEST_F(Scenes, CanSwitchToTheNextWhileStarting) {
    struct SwitchOn : BaseSceneBusiness {
        void OnStart() override {
            using enum SceneType;
            const SceneType now = Core().SceneType();
            // Each call runs inside the OnStart of the scene it replaces, so the whole chain
            // happens within the one RunWithScene below. It ends at Login, which has no such
            // business.
            SceneUniverseMgr::Instance().RunWithScene(now == UnZipPackage     ? CheckApkUpdate
                                                      : now == CheckApkUpdate ? CheckAssetUpdate
                                                                              : Login);
        }
    };
    UniverseClasses::Add<SwitchOn>("UIEndBusiness");
    AppUniverse::Instance().Start();
    scenes.RunWithScene(SceneType::UnZipPackage);
    EXPECT_EQ(AllScenes(), "Login+ ");
    EXPECT_EQ(scenes.FocusScene()->sceneType(), SceneType::Login);
    // The three scenes passed through have left the tree.
    EXPECT_EQ(AppUniverse::Instance().Children().size(), 1u);
}
}   // namespace
