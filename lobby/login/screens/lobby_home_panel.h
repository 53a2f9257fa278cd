#pragma once
#include "core/panels/panel.h"
#include "lobby/login/home_login.h"

struct ServerStatus;

// The first screen after the start, where the player logs in, chooses a game server and enters the game.
// HomeLogin does the work behind it.
class LobbyHomePanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    Ctl<GameUI::UIButton> btnStartGame{this, "btnStartGame",
                                       GameUI::click<&LobbyHomePanel::OnClickStartGame>};
    Ctl<GameUI::UIButton> offline{this, "OfflineBtn", GameUI::click<&LobbyHomePanel::OnClickOffline>};
    Ctl<GameUI::UIButton> btnOpenList{this, "btnOpenList", GameUI::click<&LobbyHomePanel::OnClickOpenList>};
    Ctl<GameUI::UIComponent> comLogin{this, "comLogin"};   // slides in after the login
    Ctl<GameUI::UIButton> exitBtn{this, "ExitBtn", GameUI::click<&LobbyHomePanel::OnClickExit>};
    Ctl<GameUI::UIButton> helpButton{this, "HelpButton", GameUI::click<&LobbyHomePanel::OnClickHelp>};
    Ctl<GameUI::UIText> txtServerName{this, "txtServerName"};
    Ctl<GameUI::UIImage> imgStatus{this, "imgStatus"};   // with a set of two lamps
    Ctl<GameUI::UIText> txtStatus{this, "txtStatus"};
    Ctl<GameUI::UIComponent> comChange{this, "comChange"};   // shown if there are other servers
    // Accounts of a publisher, in editions that support them.
    Ctl<GameUI::UIComponent> comPdArea{this, "comPdArea"};
    Ctl<GameUI::UIButton> btnPdSwitch{this, "btnPdSwitch", GameUI::click<&LobbyHomePanel::OnClick_PdSDK>};
    Ctl<GameUI::UIText> txtPdNameValue{this, "txtPdNameValue"};
    Ctl<GameUI::UIButton> cgButton{this, "CGButton", GameUI::click<&LobbyHomePanel::OnClickLookCG>};
    Ctl<GameUI::UIText> txtVersion{this, "txtVersion"};

    void OnInit(GameUI::UIPanel& panel) override;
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

    void OnLoggedIn(bool loggedIn, bool);
    void OnStartInteractable(bool interactable, bool) { btnStartGame->SetInteractable(interactable); }
    void OnSelectedServerRefresh();
    void RefreshSelectedServerView();
    void SetPdArea(bool show) { comPdArea->SetActive(show && pdAreaEnabled_); }
    void OnCGFinish();
    void OnPauseMusic(const EventArg& play);
    void BackToLogin();

    const Ref<HomeLogin> login_ = make<HomeLogin>();
    bool pdAreaEnabled_ = false;
    Subscriptions whileStarted_;
};
