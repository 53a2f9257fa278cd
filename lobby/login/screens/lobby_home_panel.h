#pragma once
#include "core/panels/panel.h"
#include "lobby/login/home_login.h"

namespace GameUI {
// The first screen after the start, where the player logs in, chooses a game server and enters the game.
// HomeLogin does the work behind it.
class LobbyHomePanel final : public UIPanelBusinessBase {
    Ctl<UIButton> startGameButton{this, "btnStartGame", click<&LobbyHomePanel::OnClickStartGame>};
    Ctl<UIButton> offlineButton{this, "OfflineBtn", click<&LobbyHomePanel::OnClickOffline>};
    Ctl<UIButton> openListButton{this, "btnOpenList", click<&LobbyHomePanel::OnClickOpenList>};
    Ctl<UIComponent> login{this, "comLogin"};   // slides in after the login
    Ctl<UIButton> exitButton{this, "ExitBtn", click<&LobbyHomePanel::OnClickExit>};
    Ctl<UIButton> helpButton{this, "HelpButton", click<&LobbyHomePanel::OnClickHelp>};
    Ctl<UIText> serverNameText{this, "txtServerName"};
    Ctl<UIImage> statusImage{this, "imgStatus"};   // with a set of two lamps
    Ctl<UIText> statusText{this, "txtStatus"};
    Ctl<UIComponent> change{this, "comChange"};   // shown if there are other servers
    // Accounts of a publisher, in editions that support them.
    Ctl<UIComponent> pdArea{this, "comPdArea"};
    Ctl<UIButton> pdSwitchButton{this, "btnPdSwitch", click<&LobbyHomePanel::OnClick_PdSDK>};
    Ctl<UIText> pdNameValueText{this, "txtPdNameValue"};
    Ctl<UIButton> cgButton{this, "CGButton", click<&LobbyHomePanel::OnClickLookCG>};
    Ctl<UIText> versionText{this, "txtVersion"};

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnEnd() override { whileStarted_.Clear(); }
    void OnShow() override;
    void OnHide() override;

    void OnClickStartGame() { login_->OnClickStartGame(); }
    void OnClickOpenList() { Core()->UI().Show("LoginSelectServerPanel"); }
    void OnClickOffline() { Core()->UI().Show("OfflinePlayPanel"); }
    void OnClickExit();
    void OnClickHelp();
    void OnClickLookCG();
    void OnClick_PdSDK();
    void SwitchPdAccount();

    void OnLoggedIn(bool loggedIn);
    void OnStartInteractable(bool interactable) { startGameButton->SetInteractable(interactable); }
    void OnSelectedServerRefresh();
    void RefreshSelectedServerView();
    void SetPdArea(bool show) { pdArea->SetActive(show && pdAreaEnabled_); }
    void OnCGFinish();
    void OnPauseMusic(bool play);
    void BackToLogin();

    const Ref<HomeLogin> login_ = make<HomeLogin>();
    bool pdAreaEnabled_ = false;
    Subscriptions whileStarted_;
};
}   // namespace GameUI
