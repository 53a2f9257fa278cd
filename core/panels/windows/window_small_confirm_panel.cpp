/*
 * Asks one question outside the queue. OnShow takes the request and starts the countdown, the
 * buttons and OnTimeOut end in Finish, and OnHide stops the timer. Unlike WindowConfirmPanel, it
 * answers false when the time is over and defaultConfirm is off.
 */
#include "core/panels/windows/window_small_confirm_panel.h"
#include "base/string_helper.h"
#include "core/panels/events.h"

namespace GameUI {
void WindowSmallConfirmPanel::OnShow() {
    request_ = GetIntentValue(confirmWindow);
    if (!request_) return CloseUI();
    contentText->SetText(LocalTextOr(request_->content));
    // Button texts of the caller are shown as they are; only the content is looked up as a key.
    okText->SetText(request_->okStr.empty() ? LocalText("Message.Determine") : request_->okStr);
    cancelText->SetText(request_->cancelStr.empty() ? LocalText("Message.Cancel") : request_->cancelStr);
    cutTime_ = request_->timeout;
    if (cutTime_ <= 0) return;
    timer_ = Core()->Timer().AddTimer(1000, bind<&WindowSmallConfirmPanel::OnTimeOut>(this), true);
    ShowTime();
}

void WindowSmallConfirmPanel::ShowTime() {   // on the button that is pressed when the time is over
    if (!request_->defaultConfirm)
        return cancelText->SetText(StringHelper::Format("{0} ({1})", LocalText("Message.Cancel"), cutTime_));
    okText->SetText(LocalText("WindowAlert.ButtonText", cutTime_));
}

void WindowSmallConfirmPanel::OnTimeOut() {
    if (--cutTime_ > 0) return ShowTime();
    Finish(request_->defaultConfirm);
}

void WindowSmallConfirmPanel::Finish(bool agreed) {
    // Emptying request_ first means that a second press during the callback finds nothing to
    // answer and only closes the panel.
    if (const Ref<WindowConfirmStruct> request = std::exchange(request_, nullptr))
        Guard(*Proxy(), [&] { request->okCallback(agreed); });
    CloseUI();
}

void WindowSmallConfirmPanel::OnHide() {
    if (timer_) Core()->Timer().RemoveTimer(std::exchange(timer_, nullptr));
    Raise(LobbyEvent::LOBBY_USER_CHECKSHOWMESSAGEPANEL);
}
}   // namespace GameUI
