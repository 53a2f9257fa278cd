/*
 * Switches the parts and texts of the waiting panels each time they are shown, hidden or told of
 * news. LoadingPanel passes its visibility on to the device's own indicator and to an event.
 * LoadingTipsPanel listens from OnInit to OnDeinit, so attempts also reach it while it is hidden.
 */
#include "lobby/loading/loading_panels.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/settings/setting_mgr.h"
#include "core/start/events.h"
#include "core/start/game_app.h"
#include "lobby/loading/events.h"
#include "net/recovery/events.h"
#include "platform/device/device.h"

using namespace GameUI;

namespace {
void RaiseLoading(bool shown) {
    Device::Instance().ShowLoading(shown);
    Raise(NormalEvent::UI_LoadingPanelShowStateChanged, shown);
}
}   // namespace

void LoadingPanel::OnShow() {
    strike->SetActive(!UserInfoManager::Instance().IsInBattleWithoutEnd());
    RaiseLoading(true);
}

void LoadingPanel::OnHide() { RaiseLoading(false); }

void LoadingTipsPanel::OnInit(UIPanel&) {
    ListenTo<&LoadingTipsPanel::OnLoadingTimes>(listening_, this, LobbyEvent::LOADING_REFRESH_TIMES);
}

void LoadingTipsPanel::OnLoadingTimes(int times) {
    // 0 attempts means there is no connection; 3 gives "Tip.ConnectTimes" with a 3 in it.
    tipText->SetText(times ? LocalText("Tip.ConnectTimes", times) : LocalText("Tip.NoConnection"));
}

void LoadingTipsPanel::OnHide() {
    Device::Instance().ShowLoading(false);
    tipText->SetText("");
}

void UnLoadingTipPanel::OnShow() {
    // Both controls are optional, and a layout that lacks either one is left as it is.
    if (!clearTip || !radiuTip) return;
    const bool isLogin = Core()->UI().IsShow("LobbyHomePanel");
    radiuTip->SetActive(isLogin);
    // After the lobby neither tip shows: this one needs a battle as the last scene.
    clearTip->SetActive(!isLogin && SceneUniverseMgrHelper::LastSceneIsBattle(SceneUniverseMgr::Instance()));
}

void StartingBackgroundPanel::OnShow() {
    Listen<&StartingBackgroundPanel::RefreshVersion>(UILogicEventDefine::UILogicEvent_ReLoad_GameData);
    RefreshVersion();
}

void StartingBackgroundPanel::RefreshVersion() {
    const ResVersionConfig& resources = SettingMgr::ResVersionConfig();
    const std::string app =
        Format("{0}({1})", Device::Instance().GetVersionName(), SettingMgr::VersionConfig().SvnVersion);
    const std::string res = Format("{0}({1})", resources.VersionName, resources.SvnVersion);
    // The labels below are filled even if no GameApp exists.
    if (GameApp* const client = GameApp::Reference()) {
        client->AppVersion = app;
        client->ResVersion = res;
    }
    appVersionText->SetText(app);
    resVersionText->SetText(res);
    bsVersionText->SetText(Format("({0})", SettingMgr::BSVersionConfig().Version));
}
