#include "lobby/home/lobby_switch_view.h"
#include "core/events/ui_event_manager.h"
#include "lobby/home/events.h"
#include "net/events.h"

namespace GameUI {
void LobbySwitchView::OnShow() {
    UIEventManager& events = UIEventManager::Instance();
    for (const int event : {LobbyEvent::SWITCH_REFUSED, LobbyEvent::LOBBY_MESSAGE_RECV_TIMEOUT})
        events.AddEventListener(event, whileShown.bind<&LobbySwitchView::OnRefused>(this));
    Show();
}
void LobbySwitchView::OnSlider(UISlider&, float value) {
    if (const bool on = value >= 0.5f; on != asked_) Ask(asked_ = on);
}
void LobbySwitchView::OnRefused(const EventArg& request) {
    if (const int* const id = request.As<int>(); id && *id == request_) Show();
}
void LobbySwitchView::Show() {
    asked_ = IsOn();
    slider_->Set(asked_ ? slider_->maxValue() : slider_->minValue(), false);
}
}   // namespace GameUI
