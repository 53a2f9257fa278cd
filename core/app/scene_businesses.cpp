/*
 * Holds small businesses that react to events while they run, and registers them by name together
 * with the user's data. Those that listen subscribe in OnStart through a Subscriptions member and
 * clear it in OnEnd, so that no event reaches them after their end.
 */
#include "core/app/scene_businesses.h"
#include "base/subscriptions.h"
#include "core/app/core_util.h"
#include "core/app/game_app.h"
#include "core/app/game_event_manager.h"
#include "core/app/ports.h"
#include "core/app/ui_event_manager.h"
#include "core/app/universe_classes.h"
#include "core/app/user_info_manager.h"
#include "core/assets/unload_scene_data_mgr.h"
#include "core/events/frame.h"
#include "core/events/level.h"

namespace {
// Knows when the device has shown its splash screen to the end: the search for updates begins then.
class WaitSplashBusiness : public BaseAppBusiness {
    void OnStart() override {
        GameEventManager::Instance().AddEventListener(LevelEventDefine::SPLASH_SCREEN_OK,
                                                      listening_.bind<&WaitSplashBusiness::OnSplashOK>(this));
    }
    void OnEnd() override { listening_.Clear(); }
    void OnSplashOK(const EventArg&, const EventArg&) {
        Ports::AnySDK::SetValue("1", "1011");
        GameApp::Instance().SetSplashOK();
    }
    Subscriptions listening_;
};

// Takes away the tip that a scene is being unloaded.
class UnloadSceneTipBusiness : public BaseSceneBusiness {
    void OnStart() override {
        // Both events lead to the same handler, so the tip goes away whichever of them comes.
        for (const int event : {NormalEvent::Unload_Scene_Finished, NormalEvent::Check_Unload_Scene})
            UIEventManager::Instance().AddEventListener(
                event, listening_.bind<&UnloadSceneTipBusiness::OnUnloaded>(this));
    }
    void OnEnd() override { listening_.Clear(); }
    void OnUnloaded(const EventArg&) {
        Core().UI().Hide("UnLoadingTipPanel");
        // The stored unload information goes together with the tip that it belongs to.
        UnloadSceneDataMgr::Instance().ClearInfo();
    }
    Subscriptions listening_;
};

// Marks a scene whose panels end with it.
class UIEndBusiness : public BaseSceneBusiness {};
}   // namespace

// The businesses are in an unnamed namespace, so other files can get them only by the names
// registered here. This has to run before a scene that lists one of them is filled.
void RegisterFrameClasses() {
    UniverseClasses::AddData<UserInfoManager>("UserInfoManager");
    UniverseClasses::AddBusiness<WaitSplashBusiness>("WaitSplashBusiness");
    UniverseClasses::AddBusiness<UnloadSceneTipBusiness>("UnloadSceneTipBusiness");
    UniverseClasses::AddBusiness<UIEndBusiness>("UIEndBusiness");
}
