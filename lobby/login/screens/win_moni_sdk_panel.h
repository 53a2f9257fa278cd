#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_input_field.h"
#include "lobby/login/account_check.h"
#include "net/waiting.h"

struct LoginFinishArgs;

namespace GameMsg {
struct OfficialOfficialRegisterResponse;
}

namespace GameUI {
// The accounts on a desktop, where there is no platform: the player logs in with a name and a password, or
// creates an account on the game's login server. Only the SDK keeps the password, encrypted.
class WinMoniSDKPanel final : public UIPanelBusinessBase {
    Ctl<UIComponent> view{this, "comView", optional};
    Ctl<UIText> userAccountText{this, "UserTxt"};   // greets the player
    Ctl<UIComponent> topContent{this, "comTopContent"};
    Ctl<UIButton> topOpenButton{this, "btnTopOpen", click<&WinMoniSDKPanel::OnClick_OpenTopBar>};
    // Around the menu, to close it.
    Ctl<UIButton> topCoverButton{this, "TopCover", click<&WinMoniSDKPanel::CloseTopBar>};
    Ctl<UIButton> switchAccountButton{this, "SwitchBtn", click<&WinMoniSDKPanel::OnClick_SwitchAccount>};
    Ctl<UIButton> logOutButton{this, "LogoutBtn", click<&WinMoniSDKPanel::OnClick_LogOut>};

    Ctl<UIComponent> accountPanel{this, "comAccountPanel"};   // the window with both pages
    Ctl<UIButton> backButton{this, "btnBack", click<&WinMoniSDKPanel::CloseAccountPanel>};
    Ctl<UIComponent> loginPage{this, "comWindowLogin"};
    Ctl<UIInputField> loginAccountInput{this, "inputLoginAccount"};
    Ctl<UIInputField> loginPasswordInput{this, "inputLoginPassword"};
    Ctl<UIButton> enterButton{this, "btnEnter", click<&WinMoniSDKPanel::OnClick_Login>};
    Ctl<UIButton> goRegisterButton{this, "btnGoRegedit", click<&WinMoniSDKPanel::OnClick_GotoRegister>};
    Ctl<UIButton> offlineButton{this, "OfflineBtn", click<&WinMoniSDKPanel::OnClick_Offline>};
    Ctl<UIComponent> registerPage{this, "comWindowRegedit"};
    Ctl<UIInputField> regAccountInput{this, "inputRegAccount"};
    Ctl<UIInputField> regPasswordInput{this, "inputRegPassword"};
    Ctl<UIInputField> regPasswordInput2{this, "inputRegCPassword"};   // repeated
    Ctl<UICheckBox> registerCheckBox{this, "InfoToggle",
                                     click<&WinMoniSDKPanel::OnToggleAgree>};   // agrees to the terms
    Ctl<UIButton> termsButton{this, "TermsBtn", click<&WinMoniSDKPanel::OnClick_Terms>};
    Ctl<UIButton> registerButton{this, "btmRegedit", click<&WinMoniSDKPanel::OnClick_Register>};
    Ctl<UIButton> goLoginButton{this, "btnReturn", click<&WinMoniSDKPanel::OnClick_GoLogin>};

    void OnStart() override;
    void OnEnd() override { whileStarted_.Clear(); }
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;

    void ShowAccount();
    void OnSetLoginEvent(const LoginFinishArgs& finish);
    void OnOpenAccountPanel(int page);
    void OnPasswordKnown();
    void OpenAccountPanel(int page);
    void CloseAccountPanel() { accountPanel->SetActive(false); }
    void ShowPage(bool showsLogin);
    void OnClick_GoLogin();
    void OnClick_GotoRegister();
    void OnToggleAgree(UICheckBox& box, bool on);
    void OnClick_OpenTopBar();
    void CloseTopBar() { topContent->SetActive(false); }
    void OnClick_SwitchAccount();
    void OnClick_LogOut();
    void OnClick_Login();
    void OnClick_Register();
    static bool IsInvalidAccount(const std::string& account);
    static bool HasOtherCharacters(const std::string& text);   // than letters and digits
    void OnClick_Terms();
    void OnClick_Offline() { Core()->UI().Show("OfflinePlayPanel"); }
    void OnChecked(int code);
    void OnLoginConnected();
    void OnRegisterEvent(const GameMsg::OfficialOfficialRegisterResponse& answer);
    void FinishLogin();

    Callback<void()> Login_Finish_;   // from the SDK; called after the login
    std::pair<std::string, std::string>
        previousAccount_;   // with its password; kept until new ones are accepted
    const Ref<AccountCheck> check_ = make<AccountCheck>();
    Waiting waiting_;   // for check_
    Subscriptions whileStarted_;
};
}   // namespace GameUI
