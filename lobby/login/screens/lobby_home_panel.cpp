/*
 * Runs the home screen between HomeLogin, which does the login, and the controls, which show its
 * state and the selected server. The login's reports decide which buttons are visible, and clicks
 * on the start button go back to it. Subscriptions made in OnStart last while the panel is hidden,
 * those made in OnShow serve the visible screen. The music is paused and resumed through an event
 * that this panel both raises and hears.
 */
#include "lobby/login/screens/lobby_home_panel.h"
#include "core/app/ports.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/parts/ui_com_dic_switch.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "core/sound/wwise_controller.h"
#include "core/start/events.h"
#include "core/start/game_app.h"
#include "core/ui/actions/ua_component.h"
#include "lobby/login/events.h"
#include "lobby/login/screens/lobby_login_help_panel.h"
#include "lobby/login/screens/server_status_view.h"
#include "lobby/login/user_enter_mgr.h"
#include "net/net_manager.h"
#include "platform/device/device.h"
#include "platform/device/events.h"
#include "platform/sdk/any_sdk.h"

using namespace GameUI;

void LobbyHomePanel::OnInit(UIPanel& panel) {
    UIComDicSwitch::RefreshToComDic("LobbyHomePanel", panel.DicComponent());
    // The account area needs support for switching and an edition without the official account.
    // SetPdArea combines this with the state of the login.
    pdAreaEnabled_ = !DefineConfigMgr::SupportOfficialAccount && DefineConfigMgr::SupportSwitchAccount;
    helpButton->SetActive(DefineConfigMgr::SupportLoginHelpPermission);
    cgButton->SetActive(Device::Instance().IsSupportCG());
}

void LobbyHomePanel::OnStart() {
    // Both go into whileStarted_, since they matter while the panel is hidden:
    // LobbyCreateRolePanel hides it when shown, and its back button raises this event.
    ListenTo<&LobbyHomePanel::BackToLogin>(whileStarted_, this,
                                           UILogicEventDefine::UILogicEvent_Return_LoginScene);
    ListenTo<&LobbyHomePanel::OnSelectedServerRefresh>(whileStarted_, this,
                                                       UILogicEventDefine::UILogicEvent_SelectGameServer);
}

void LobbyHomePanel::OnShow() {
    Listen<&LobbyHomePanel::RefreshSelectedServerView>(
        UILogicEventDefine::UILogicEvent_ServerStatusRefreshed);
    Listen<&LobbyHomePanel::OnCGFinish>(LobbyEvent::LOBBY_LOGIN_CG_FINISH);
    Listen<&LobbyHomePanel::OnPauseMusic>(LobbyEvent::LOBBY_LOGIN_CG_CONTROL_GAME_MUSIC);
    Raise(NormalEvent::Check_Unload_Scene);
    if (DefineConfigMgr::SupportRecord) Core()->UI().Show("SimulationPlayPanel");
    SetPdArea(false);
    // The listeners come before login_->OnShow, or they would miss whatever it reports during the
    // call.
    login_->LoggedIn.AddListener(whileShown.bind<&LobbyHomePanel::OnLoggedIn>(this));
    login_->StartInteractable.AddListener(whileShown.bind<&LobbyHomePanel::OnStartInteractable>(this));
    login_->OnShow();
    RefreshSelectedServerView();
    // With a single server there is nothing to choose, so the mark is hidden and the button
    // doesn't react. From two servers on, both are enabled.
    const bool hasChoice = ServerInfoManager::Instance().GameServers().size() > 1;
    change->SetActive(hasChoice);
    openListButton->SetInteractable(hasChoice);
}

void LobbyHomePanel::OnHide() {
    login_->OnHide();
    // While a record is playing, its panel stays.
    if (DefineConfigMgr::SupportRecord && !Ports::RecordInfoManager::IsPlay())
        Core()->UI().Hide("SimulationPlayPanel");
}

void LobbyHomePanel::OnLoggedIn(bool loggedIn) {
    constexpr int appearActionId = 1109;
    // If the player has closed the login window, this button opens it again.
    startGameButton->SetActive(loggedIn || DefineConfigMgr::SupportOfficialAccount);
    openListButton->SetActive(loggedIn);
    SetPdArea(loggedIn);
    pdSwitchButton->SetActive(loggedIn);
    // The animation belongs to a login. After a logout, hiding the controls above is enough.
    if (!loggedIn) return;
    if (auto* const action = login->GetTool<UAComponent>()) action->Play(appearActionId, 1);
}

void LobbyHomePanel::OnSelectedServerRefresh() {
    // The login hears of the new server first, then the view follows.
    login_->OnSelectedServerRefresh();
    RefreshSelectedServerView();
}

void LobbyHomePanel::RefreshSelectedServerView() {
    ServerInfoManager& servers = ServerInfoManager::Instance();
    // The server and its status are looked up separately, and each may be missing. Without a
    // server the name is empty; without a status the state is Unknown, which is neither Closed nor
    // Normal and so gets the text "ServerStatus.Crowd".
    const Ref<ServerInfo> server = servers.GetSelectedServer();
    const ServerStatus* const status = servers.GameServerStatus(servers.SelectedGameServer);
    serverNameText->SetText(server ? server->Name : "");
    const auto state = status ? status->WorkStatus : ServerStatus::Unknown;
    ShowServerLamp(*statusImage, state);
    statusText->SetText(LocalText(state == ServerStatus::Closed   ? "ServerStatus.Maintenance"
                                  : state == ServerStatus::Normal ? "ServerStatus.Normal"
                                                                  : "ServerStatus.Crowd"));
}

void LobbyHomePanel::OnClickExit() {
    Window::Confirm("Game.Exit", {.title = "Message.Title", .okCallback = [](bool quits) {
                                      // The window also calls back when the player declines, so
                                      // the answer has to be checked.
                                      if (quits) GameApp::Quit();
                                  }});
}

void LobbyHomePanel::OnClickHelp() {
    Core()->UI().Show("LobbyLoginHelpPanel", {helpType = ELoginHelpType::Login});
}

void LobbyHomePanel::OnClick_PdSDK() {
    // Hides what belongs to the current account at once and leaves the switch itself to a timer.
    // OnLoggedIn(true) brings the controls back.
    openListButton->SetActive(false);
    startGameButton->SetActive(false);
    SetPdArea(false);
    Core()->Timer().AddTimer(100, bind<&LobbyHomePanel::SwitchPdAccount>(this));
}

void LobbyHomePanel::SwitchPdAccount() { AnySDK::Instance().SwitchLogin(); }

void LobbyHomePanel::OnClickLookCG() {
    // Passing false silences the music for the clip. OnCGFinish raises the same event with true.
    Raise(LobbyEvent::LOBBY_LOGIN_CG_CONTROL_GAME_MUSIC, false);
    DelayedBtn(*cgButton, 2000);
    Device::Instance().PlayCG({});
}

void LobbyHomePanel::OnCGFinish() { Raise(LobbyEvent::LOBBY_LOGIN_CG_CONTROL_GAME_MUSIC, true); }

void LobbyHomePanel::OnPauseMusic(bool play) {
    WwiseController& sound = WwiseController::Instance();
    // The player's setting wins: if music is switched off there, the end of a clip doesn't turn it
    // on. Nothing is done either if the sound is in the wanted state already.
    if (SettingMgr::Instance().CurrentSetting().MusicEnable.Value() && sound.EnableMusic() != play)
        sound.SetEnableMusic(play);
}

// Returns from the creation of a role.
void LobbyHomePanel::BackToLogin() {
    Window::CloseAllTipPanel();
    NetManager::Instance().DisposeRemote(RemoteType::LOBBY);   // or it would log in without an account
    UserEnterMgr::ClearInfo();
    UIHelper::HidePanel("LobbyCreateRolePanel");
    // Showing the role panel has hidden the home panel and, with the official account, the account
    // panel, so both have to be shown again here.
    for (const char* const panel : {"LoginEffectPanel", "LobbyHomePanel", "StartingBackgroundPanel"})
        UIHelper::ShowPanel(panel);
    if (DefineConfigMgr::SupportOfficialAccount) UIHelper::ShowPanel("WinMoniSDKPanel");
}
