/*
 * Shows one request at a time and reports its answer. OnShow takes the request from the intent,
 * fills the controls and starts the countdown; buttons, the countdown and a status that runs out
 * lead to Finish, which calls the request's callback once and then hides the panel. OnHide drops
 * the timer and the request and raises the events by which others learn that the panel is free.
 * The methods in between rely on request_, which is set only from OnShow to OnHide.
 */
#include "core/panels/windows/window_confirm_panel.h"
#include "base/string_helper.h"
#include "core/app/ports.h"
#include "core/app/user_info_manager.h"
#include "core/panels/events.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/must_choose.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/lobby_timer_format.h"
#include "core/ui/forms/ui_hotkey.h"

namespace GameUI {
using enum UIEnum::WindowsType;

void WindowConfirmPanel::OnShow() {
    request_ = GetIntentValue(confirmWindow);
    // Without a request an empty alert is shown, so that the methods below can use request_
    // unchecked.
    if (!request_) request_ = make<WindowConfirmStruct>(Alert, "", WindowOptions());
    const WindowConfirmStruct& r = *request_;
    isAnswered_ = false;
    cutTime_ = std::max(r.timeout, 0);

    titleText->SetText(LocalTextOr(r.title.empty() ? "Message.Title" : r.title));
    contentText->SetText(r.fromLanguage ? LocalTextOr(r.content) : r.content);
    okText->SetText(LocalTextOr(r.okStr.empty() ? "Message.Determine" : r.okStr));
    cancelText->SetText(LocalTextOr(r.cancelStr.empty() ? "Message.Cancel" : r.cancelStr));
    alertText->SetText(LocalText("Message.Determine"));

    okButton->SetActive(r.type != Alert);
    cancelButton->SetActive(r.type != Alert);
    alertButton->SetActive(r.type == Alert);
    closeButton->SetActive(r.type == ConfirmClose);
    // Escape must not cancel a question that needs a choice. target() only finds a MustChoose that
    // is stored as the callback itself, not one wrapped in a lambda. Both values are set, as the
    // panel is reused.
    if (auto* const escape = cancelButton->Owner().Get<UIHotkey>())
        escape->SetEnabled(!r.okCallback.target<MustChoose>());

    contentText->SetFontSize(r.contentFontSize);
    contentText->SetResizeTextMaxSize(r.contentFontSize);   // long texts are shown smaller
    contentText->SetAlignment(r.contentAlignment);
    // This reads the text after it was translated, with its placeholder still in it. Only the
    // presence of a value counts here: if 0 is left, the first OnUpdate answers OK.
    if (r.type == Alert && Ports::PropStatusManager::SurplusTimes(r.statusType))
        formatContent_ = contentText->text();
    if (cutTime_ > 0) {
        timer_ = Core()->Timer().AddTimer(1000, bind<&WindowConfirmPanel::OnTimeOut>(this), true);
        // With a timeout of 3, an alert shows 3 at once, while a Confirm keeps its plain button
        // for a second and then shows 2.
        if (r.type == Alert || r.type == MatchRoom) ShowTime();
    }
    // During a replay that plays by itself, there is no player to answer.
    if (DefineConfigMgr::SupportRecord && Ports::RecordInfoManager::AutoBackLobby() &&
        UserInfoManager::Instance().IsInBattle())
        Core()->Timer().AddTimer(3000, bind<&WindowConfirmPanel::OnClickOK>(this));
}

void WindowConfirmPanel::OnTimeOut() {
    // A timeout of 3 shows 2 and 1, and the third call acts. The type is tested before
    // defaultConfirm, which therefore has no effect on MatchRoom, ConfirmClose and Alert.
    if (--cutTime_ > 0) return ShowTime();
    if (request_->type == MatchRoom)
        Finish([](const WindowConfirmStruct& request) { request.timeoutCallback(); });
    else if (request_->type == ConfirmClose)
        OnClickClose();
    else if (request_->type == Alert || request_->defaultConfirm)
        OnClickOK();
    else {   // no answer, but the next window in the queue can be shown
        // The request itself isn't marked as answered, since no callback was called; this flag
        // only makes OnHide raise LOBBY_COMMON_WINDOW_CLOSE.
        isAnswered_ = true;
        Hide();
    }
}

void WindowConfirmPanel::ShowTime() {
    constexpr const char *button = "WindowAlert.ButtonText", *text = "WindowHint.TimeContent";
    // This chooses only where the time is shown. With isTimeoutCancel it stands on the cancel
    // button, but the answer still follows defaultConfirm.
    if (request_->type == MatchRoom)
        contentText->SetText(LocalText(text, request_->content, cutTime_));
    else if (request_->type == Alert)
        alertText->SetText(LocalText(button, cutTime_));
    else if (request_->isTimeoutCancel)
        cancelText->SetText(LocalText(text, LocalText("Message.Cancel"), cutTime_));
    else
        okText->SetText(LocalText(button, cutTime_));
}

void WindowConfirmPanel::OnUpdate() {
    if (formatContent_.empty()) return;
    // A status that no longer exists counts as run out, and the alert is answered with OK.
    const int left = Ports::PropStatusManager::SurplusTimes(request_->statusType).value_or(0);
    if (left <= 0) return OnClickOK();
    contentText->SetText(StringHelper::Format(formatContent_, LobbyTimerFormat::SetClockFormatMS(left)));
}

void WindowConfirmPanel::OnClickOK() {
    Finish([](const WindowConfirmStruct& request) { request.okCallback(true); });
}

void WindowConfirmPanel::OnClickCancel() {
    Finish([](const WindowConfirmStruct& request) { request.okCallback(false); });
}

void WindowConfirmPanel::OnClickClose() {
    Finish([](const WindowConfirmStruct& request) { request.closeCallback(); });
}

void WindowConfirmPanel::OnClickBoxClose() {
    // For types other than ConfirmClose, a tap outside counts as cancel, so even an alert gets
    // okCallback(false).
    if (!request_->model) {
        if (request_->type == ConfirmClose)
            OnClickClose();
        else
            OnClickCancel();
    }
}

void WindowConfirmPanel::HideAlertPanel() {
    // No callback is called, and isAnswered_ stays false, so LOBBY_COMMON_WINDOW_CLOSE isn't
    // raised.
    if (request_ && request_->type == Alert && request_->canInterrupt) Hide();
}

// Calls the callback first. It may have opened another window, in this panel or in another one.
void WindowConfirmPanel::Finish(void (*answer)(const WindowConfirmStruct& request)) {
    // This reference keeps the request alive if the callback closes the panel and OnHide clears
    // request_.
    const Ref<WindowConfirmStruct> request = request_;
    if (!request || request->answered) return;
    // Set before the callback, so that a second click or a timeout during it can't answer again.
    request->answered = isAnswered_ = true;
    Guard(*Proxy(), [&] { answer(*request); });
    // If the callback has opened another window in this panel, request_ is already the new one and
    // must stay visible.
    if (request_ == request) Hide();
}

void WindowConfirmPanel::Hide() { Core()->UI().Hide(request_->panelName); }

void WindowConfirmPanel::OnHide() {
    if (timer_) Core()->Timer().RemoveTimer(std::exchange(timer_, nullptr));
    // The state is cleared before the events, because a listener may show the next window here at
    // once, and clearing later would wipe its request.
    request_ = nullptr;
    formatContent_.clear();
    Raise(LobbyEvent::LOBBY_COMMON_WINDOW_CLEAR_CURRWINDOW);
    if (isAnswered_) Raise(LobbyEvent::LOBBY_COMMON_WINDOW_CLOSE);
    Raise(LobbyEvent::LOBBY_USER_CHECKSHOWMESSAGEPANEL);
}
}   // namespace GameUI
