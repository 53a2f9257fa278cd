/*
 * Sends a request whenever the slider crosses its middle and counts the responses still due; when
 * none is left, or after a timeout, the slider returns to what IsOn() reports.
 */
#include "lobby/common/lobby_switch_view.h"
#include "lobby/common/events.h"
#include "net/events.h"

namespace GameUI {
void LobbySwitchView::OnShow() {
    ListenTo<&LobbySwitchView::OnAnswer>(whileShown, this, LobbyEvent::SWITCH_ANSWERED);
    ListenTo<&LobbySwitchView::OnNoAnswer>(whileShown, this, LobbyEvent::LOBBY_MESSAGE_RECV_TIMEOUT);
    Show();
}

void LobbySwitchView::OnSlider(UISlider&, float value) {
    const bool on = value >= 0.5f;
    if (on == requestedState_) return;
    ++pendingResponses_;
    SendRequest(requestedState_ = on);
}

void LobbySwitchView::OnAnswer(int request) {
    // After two quick changes, the first response leaves 1 pending and the slider alone; the
    // second calls Show().
    if (request == request_ && --pendingResponses_ <= 0) Show();
}

void LobbySwitchView::OnNoAnswer(int request) {   // a timeout; the response may still arrive
    if (request == request_) Show();
}

void LobbySwitchView::Show() {
    pendingResponses_ = 0;
    requestedState_ = IsOn();
    slider_->Set(requestedState_ ? slider_->maxValue() : slider_->minValue(), false);
}
}   // namespace GameUI
