/*
 * Checks the registered scene lists against the feature switches, and that starting the lobby sets
 * the user's state. The fixture registers just the lobby's scenes, so the lists are tested without
 * the features' own registrations.
 */
#include "core/app/user_info_manager.h"
#include "core/start/game_app.h"
#include "core/start/lists_fixture.h"
#include "lobby/lobby_module.h"

namespace {
struct LobbyLists : Lists {
    LobbyLists() { RegisterLobbyScenes(); }
};

TEST_F(LobbyLists, FollowTheFeatureSwitches) {
    using enum SceneType;
    ExpectOnlyWith("SupportDataCollect", Login, "LobbyAuxBusiness");
    ExpectOnlyWith("SupportLivePush", Login, "LivePushBusiness");
    ExpectOnlyWith("SupportLivePush", Lobby, "LivePushBusiness");
    ExpectOnlyWith("SupportLogCollect", Lobby, "LogFileManager");
    ExpectOnlyWith("SupportLivePush", MobaLoading, "LivePushBusiness");
}

TEST_F(LobbyLists, TheLobbyIsWhereThePlayerIs) {
    // StartLobby sets the frame rate through GameApp::Instance(), so the app object is created
    // before the scene runs.
    SceneObject::Create("GameApp").Add<GameApp>();
    SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
    EXPECT_EQ(UserInfoManager::Instance().UserState.Value(), UIEnum::UserState::Lobby_Main);
}
}   // namespace
