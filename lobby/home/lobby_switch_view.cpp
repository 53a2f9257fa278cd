/*
 * Turns a slider into a switch whose state the lobby has the last word on: a turn sends a request,
 * and Show() puts the slider back to what IsOn() says.
 */
#include "lobby/home/lobby_switch_view.h"
#include "lobby/home/events.h"
#include "net/events.h"

namespace GameUI {
void LobbySwitchView::OnShow() {
    ListenTo<&LobbySwitchView::OnAnswer>(whileShown, this, LobbyEvent::SWITCH_ANSWERED);
    ListenTo<&LobbySwitchView::OnNoAnswer>(whileShown, this, LobbyEvent::LOBBY_MESSAGE_RECV_TIMEOUT);
    Show();
}
void LobbySwitchView::OnSlider(UISlider&, float value) {
    const bool on = value >= 0.5f;
    // A drag within the same half asks nothing.
    if (on == asked_) return;
    ++waits_;
    Ask(asked_ = on);
}
void LobbySwitchView::OnAnswer(int request) {
    // After two quick turns waits_ is 2; the first answer leaves 1 and the slider alone, the
    // second shows the result.
    if (request == request_ && --waits_ <= 0) Show();
}
void LobbySwitchView::OnNoAnswer(int request) {   // a timeout; the response may still arrive
    if (request == request_) Show();
}
void LobbySwitchView::Show() {
    waits_ = 0;
    asked_ = IsOn();
    slider_->Set(asked_ ? slider_->maxValue() : slider_->minValue(), false);
}
}   // namespace GameUI
