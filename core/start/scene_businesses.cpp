/*
 * Holds the small businesses that belong to no feature and registers them together with the entry
 * component. They are driven by events: one passes the end of the splash screen on to GameApp, the
 * other shows and hides the unloading tip. RegisterFrameClasses() has to run before the entry
 * template is loaded, since the template refers to GameApp by name.
 */
#include "core/start/scene_businesses.h"
#include "core/app/core_util.h"
#include "core/app/ports.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/universe_classes.h"
#include "core/app/user_info_manager.h"
#include "core/assets/unload_scene_data_mgr.h"
#include "core/events/analytics_log_define.h"
#include "core/gamepad/game_pad_business.h"
#include "core/start/events.h"
#include "core/start/game_app.h"
#include "engine/template.h"

namespace {
// Reports when the device has finished its splash screen: the search for updates waits for that.
class WaitSplashBusiness : public BaseAppBusiness {
    void OnStart() override { Listen<&WaitSplashBusiness::OnSplashOK>(LevelEventDefine::SPLASH_SCREEN_OK); }

    void OnSplashOK() {
        Ports::AnySDK::SetValue(AnalyticsLogDefine::category_login,
                                AnalyticsLogDefine::event_login_splash_ok);
        GameApp::Instance().SetSplashOK();
    }
};

// Shows a tip while a large scene is still being unloaded after the player has left it.
class UnloadSceneTipBusiness : public BaseSceneBusiness {
    void OnStart() override {
        Listen<&UnloadSceneTipBusiness::OnUnloading>(NormalEvent::Unload_Scene_Start);
        Listen<&UnloadSceneTipBusiness::OnCheck>(NormalEvent::Unload_Scene_Finished,
                                                 NormalEvent::Check_Unload_Scene);
    }

    void OnUnloading() { Note(1, 1000); }

    void OnCheck() {
        // Both events end here. If several scenes are being unloaded, the end of one only updates
        // the tip; it is hidden once none is left.
        if (SceneUniverseMgrHelper::HasUnloadScene(SceneUniverseMgr::Instance())) return Note(2, 2000);
        Core().UI().Hide("UnLoadingTipPanel");
        UnloadSceneDataMgr::Instance().ClearInfo();
    }

    void Note(int key, int info) {
        const SceneUniverseMgr& scenes = SceneUniverseMgr::Instance();
        const SceneUniverse* const scene = scenes.FocusScene();
        // The tip is meant for leaving a battle or for going back from the lobby to the login;
        // after other changes of scene Note() does nothing. There may be no focus scene, hence the
        // check for null.
        const bool isLogout =
            scenes.LastSceneType() == SceneType::Lobby && scene && scene->sceneType() == SceneType::Login;
        if (!isLogout && !SceneUniverseMgrHelper::LastSceneIsBattle(scenes)) return;
        Core().UI().Show("UnLoadingTipPanel");
        UnloadSceneDataMgr::Instance().AddInfo(key, info);
    }
};

// Every scene has this business, which does nothing itself.
class UIEndBusiness : public BaseSceneBusiness {};
}   // namespace

void RegisterFrameClasses() {
    RegisterComponents<GameApp>();
    UniverseClasses::Add<UserInfoManager>();
    RegisterGamePad();
    UniverseClasses::Add<WaitSplashBusiness, UnloadSceneTipBusiness, UIEndBusiness>();
}
