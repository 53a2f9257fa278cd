/*
 * Closes the hint after OK has raised an event for the broadcast, and keeps the inverted check box
 * state in BroadcastMgr.
 */
#include "lobby/windows/window_send_broad_cast_hint_panel.h"
#include "core/events/ui_event_manager.h"
#include "lobby/chat/events.h"
#include "lobby/main/broadcasts/broadcast_mgr.h"

using namespace GameUI;

void WindowSendBroadCastHintPanel::OnBtnOkClick() {
    Raise(LobbyEvent::LOBBY_REFRESH_SEND_BROAD_SERVER);
    CloseUI();
}

void WindowSendBroadCastHintPanel::OnSelectHaveToggleClick(UICheckBox&, bool isOn) {
    // Stored with the tap itself, so it holds even if the player then cancels.
    BroadcastMgr::Instance().IsOneControl = !isOn;
}
