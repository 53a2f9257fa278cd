/*
 * Runs the login and registration pages of the account window. A login first stores the typed pair
 * in AnySDK and then has check_ ask about it; OnChecked finishes the login or takes the pair back.
 * A registration connects to the login server, sends its request from the connection callback and
 * stores the pair after an accepted answer. Both paths end in FinishLogin, which calls the
 * callback received through OnSetLoginEvent.
 */
#include "lobby/login/screens/win_moni_sdk_panel.h"
#include "base/regex.h"
#include "core/app/ports.h"
#include "core/events/analytics_log_define.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/forms/ui_hotkey.h"
#include "core/ui/ui_tools.h"
#include "lobby/login/events.h"
#include "lobby/login/user_enter_mgr.h"
#include "net/net_manager.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/sdk/events.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/login.h"

using namespace GameUI;

namespace {
// Two empty strings log the player out, because HasAccount needs both values.
void Save(const std::string& account, const std::string& password) {
    if (Ports::RecordInfoManager::IsPlay()) return;   // a replayed record has another player's account
    AnySDK::Instance().SaveUid(account);
    AnySDK::Instance().SaveSid(password);
}

// An account name alone isn't enough: after a refusal OnChecked may keep the name and empty the
// password, which counts as no account here.
bool HasAccount() {
    return !IsNullOrEmpty(AnySDK::Instance().GetUid()) && !IsNullOrEmpty(AnySDK::Instance().GetSid());
}

// If something is wrong, shows the hint and lets the player type in the field again.
bool Refuse(bool amiss, UIInputField& field, const char* hint) {
    // Returning the verdict lets callers join checks with ||, so the first failure ends the chain
    // and just one hint appears.
    if (!amiss) return false;
    Window::Hint(hint);
    UIKeyboard::Instance().Give(field);
    return true;
}

bool RefuseIfEmpty(UIInputField& field, const char* hint) {
    return Refuse(field.Text().empty(), field, hint);
}
}   // namespace

// Letters and digits of any script pass: "Anna7" gives false, "anna_7" gives true. An empty text
// gives false.
bool WinMoniSDKPanel::HasOtherCharacters(const std::string& text) {
    return Regex("[^\\p{L}\\p{Nd}]").IsMatch(text);
}

// An account is invalid only if it fails both tests. A mail address passes the first despite its @
// and dots, and "anna7" passes the second; "anna_7" fails both. An empty account is not invalid
// here, so callers check for that separately.
bool WinMoniSDKPanel::IsInvalidAccount(const std::string& account) {
    return !Regex("^\\s*([A-Za-z0-9_-]+(\\.\\w+)*@(\\w+\\.)+\\w{2,5})\\s*$").IsMatch(account) &&
           HasOtherCharacters(account);
}

// These subscriptions last until OnEnd rather than until the panel is hidden, so the SDK's
// callback can arrive before the panel is shown.
void WinMoniSDKPanel::OnStart() {
    ListenTo<&WinMoniSDKPanel::OnRegisterEvent>(whileStarted_, this, LobbyEvent::OFFICIAL_OFFICIAL_REGISTER);
    ListenTo<&WinMoniSDKPanel::OnOpenAccountPanel>(whileStarted_, this,
                                                   LobbyEvent::SDK_WIN_MONI_OPEN_ACCOUNT_PANEL);
    ListenTo<&WinMoniSDKPanel::OnSetLoginEvent>(whileStarted_, this, LevelEventDefine::SDK_LOGIN_FINISH);
}

void WinMoniSDKPanel::OnShow() {
    ShowAccount();
    ShowPage(true);
    Listen<&WinMoniSDKPanel::OnPasswordKnown>(LobbyEvent::SDK_PASSWORD_KNOWN);
}

void WinMoniSDKPanel::ShowAccount() {
    userAccountText->SetText(HasAccount() ? LocalText("Msg_Hello", *AnySDK::Instance().GetUid())
                                          : LocalText("Msg_Nobody"));
}

void WinMoniSDKPanel::OnHide() {
    check_->Stop();
    waiting_.End();
}

// The check gets its time from here, so it depends on the panel being updated.
void WinMoniSDKPanel::OnUpdate() { check_->Update(Engine::Get().DeltaTime()); }

void WinMoniSDKPanel::OnSetLoginEvent(const LoginFinishArgs& finish) { Login_Finish_ = finish.action; }
void WinMoniSDKPanel::OnOpenAccountPanel(int page) { OpenAccountPanel(page); }

// Logs in, as there is no need to type the password, unless the player has begun to.
void WinMoniSDKPanel::OnPasswordKnown() {
    const std::string account = *AnySDK::Instance().GetUid();
    // The name in the field must still be the stored one, or a player who has typed another name
    // would be logged in under the old one.
    const bool untouched =
        loginPage->Active() && loginAccountInput->Text() == account && loginPasswordInput->Text().empty();
    if (untouched && HasAccount()) FinishLogin();
}

// Page 0 is the login and 1 the registration; a negative page closes the window. Any other number
// opens it on the page it last had.
void WinMoniSDKPanel::OpenAccountPanel(int page) {
    enum { LoginPage, RegisterPage };
    ShowAccount();
    accountPanel->SetActive(page >= 0);
    if (page == LoginPage) OnClick_GoLogin();
    if (page == RegisterPage) OnClick_GotoRegister();
}

void WinMoniSDKPanel::ShowPage(bool showsLogin) {
    registerPage->SetActive(!showsLogin);
    loginPage->SetActive(showsLogin);
}

void WinMoniSDKPanel::OnClick_GoLogin() {
    ShowPage(true);
    loginAccountInput->SetText(*AnySDK::Instance().GetUid());
    loginPasswordInput->SetText(*AnySDK::Instance().GetSid());
    // With a stored name but no password, typing starts in the password field; otherwise it starts
    // in the account field.
    const bool needsOnlyPassword = !loginAccountInput->Text().empty() && loginPasswordInput->Text().empty();
    UIKeyboard::Instance().Give(needsOnlyPassword ? *loginPasswordInput : *loginAccountInput);
}

void WinMoniSDKPanel::OnClick_GotoRegister() {
    registerCheckBox->SetIsOn(false);   // the player has to agree in person
    // Called directly so that the register button turns gray even if the box was already off.
    OnToggleAgree(*registerCheckBox, false);
    ShowPage(false);
    for (const auto* const input : {&regAccountInput, &regPasswordInput, &regPasswordInput2})
        (*input)->SetText("");
    UIKeyboard::Instance().Give(*regAccountInput);
}

void WinMoniSDKPanel::OnToggleAgree(UICheckBox&, bool on) {
    UITools::SetButtonGray(registerButton.get(), !on);
}

void WinMoniSDKPanel::OnClick_OpenTopBar() {
    if (HasAccount())
        topContent->SetActive(true);
    else
        OnClick_SwitchAccount();   // no account: log in first
}

void WinMoniSDKPanel::OnClick_SwitchAccount() {
    CloseTopBar();
    accountPanel->SetActive(true);
    OnClick_GoLogin();
}

void WinMoniSDKPanel::OnClick_LogOut() {
    CloseTopBar();
    // Cleared before the event, so that its listeners no longer find an account.
    Save("", "");
    Raise(LobbyEvent::LOBBY_LOGIN_CALL);   // hides the buttons that need a login
}

void WinMoniSDKPanel::OnClick_Login() {
    if (RefuseIfEmpty(*loginAccountInput, "Login.UserRequired") ||
        RefuseIfEmpty(*loginPasswordInput, "Login.PswRequired"))
        return;
    AnySDK::Instance().SetValue(AnalyticsLogDefine::category_login,
                                AnalyticsLogDefine::event_login_login_sdk_start);
    // Must come before Save, which overwrites the pair. Save in turn must come before Ask, which
    // is given just the callback and no account.
    previousAccount_ = {*AnySDK::Instance().GetUid(), *AnySDK::Instance().GetSid()};
    Save(loginAccountInput->Text(), loginPasswordInput->Text());
    waiting_.Begin();
    check_->Ask(bind<&WinMoniSDKPanel::OnChecked>(this));
}

// Only the two codes tested here count as a refusal; every other code goes on to FinishLogin.
void WinMoniSDKPanel::OnChecked(int code) {
    waiting_.End();
    if (code != AnswerCode::NoSuchAccount && code != AnswerCode::LoginFailed) return FinishLogin();
    // The previous account stays logged in, unless this very account was refused.
    const bool same =
        previousAccount_ == std::pair(*AnySDK::Instance().GetUid(), *AnySDK::Instance().GetSid());
    // If anna with password x is stored and anna with y is refused, the pairs differ and x comes
    // back. If x itself is refused, the name stays and the password is emptied, so the refused
    // pair no longer counts as an account.
    if (same)
        AnySDK::Instance().SaveSid("");
    else
        Save(previousAccount_.first, previousAccount_.second);
    const bool isUnknownAccount = code == AnswerCode::NoSuchAccount;
    Window::Alert(isUnknownAccount ? "User.NotExist" : "LoginSDK.ServerSDKFailed");
    UIKeyboard::Instance().Give(isUnknownAccount ? *loginAccountInput : *loginPasswordInput);
}

void WinMoniSDKPanel::OnClick_Terms() {
    Window::Alert(
        "Login.Terms",
        {.title = "Login.TermsTitle", .contentFontSize = 20, .contentAlignment = TextAnchor::MiddleLeft});
}

// The checks for empty fields come first because the character checks let empty texts pass. The
// request waits for OnLoginConnected, as it needs the connection.
void WinMoniSDKPanel::OnClick_Register() {
    if (RefuseIfEmpty(*regAccountInput, "Login.UserRequired") ||
        RefuseIfEmpty(*regPasswordInput, "Login.PswRequired") ||
        RefuseIfEmpty(*regPasswordInput2, "Login.PswRequired"))
        return;
    const std::string& account = regAccountInput->Text();
    const std::string& password = regPasswordInput->Text();
    const std::string& again = regPasswordInput2->Text();
    if (Refuse(password != again, *regPasswordInput2, "Login.PswRepeatDiff") ||
        Refuse(IsInvalidAccount(account), *regAccountInput, "Login.UserCharacterDiff") ||
        Refuse(HasOtherCharacters(password), *regPasswordInput, "Login.PswCharacterDiff"))
        return;
    UserEnterMgr::ConnectLoginServer(bind<&WinMoniSDKPanel::OnLoginConnected>(this));
}

// Sends the request only; the answer comes later as an event to OnRegisterEvent.
void WinMoniSDKPanel::OnLoginConnected() {
    GameMsg::OfficialOfficialRegisterRequest request;
    request.Account = regAccountInput->Text();
    request.Password = regPasswordInput->Text();
    NetManager::Instance().SendToServerLoginProtocol(request, PackageType::PKG_DATA, true);
}

void WinMoniSDKPanel::OnRegisterEvent(const GameMsg::OfficialOfficialRegisterResponse& answer) {
    if (!accountPanel->Active() || !registerPage->Active()) return;   // the player has left the page
    if (ShowIfRefused(answer.Code)) return UIKeyboard::Instance().Give(*regAccountInput);
    NetManager::Instance().DisconnectServer(RemoteType::LOGIN);
    // Stored only now, so a refused registration leaves the previous account in place.
    Save(regAccountInput->Text(), regPasswordInput->Text());
    FinishLogin();
}

void WinMoniSDKPanel::FinishLogin() {
    // The callback is empty until the SDK's event has arrived. It is kept after the call, so a
    // later login calls it again.
    if (Login_Finish_) Login_Finish_();
    // The view is an optional control; without it the greeting and the closing of the window are
    // skipped.
    if (!view) return;
    userAccountText->SetText(LocalText("WinMoniSDK.Hello") + *AnySDK::Instance().GetUid());
    CloseAccountPanel();
}
