/*
 * Shows the time left to accept the last room invitation, and passes on the player's answer.
 */
#include "lobby/windows/window_cp_invite_panel.h"
#include "core/settings/lobby_timer_format.h"
#include "lobby/rooms/room_competition.h"

using namespace GameUI;
using namespace MobaRoom;

void WindowCpInvitePanel::OnUpdate() {
    const CpInvite* const invite = RoomCompetitionDataMgr::Instance().GetLastInvite();
    if (!invite) return;
    const int left = invite->CpRoomTime.LeftTime();
    // The time is up: the window closes without an answer being sent from here.
    if (left < 1) {
        contentText->SetText("");
        return CloseUI();
    }
    contentText->SetText(LocalText("Room_CpInviteWindowHint", LobbyTimerFormat::SetClockFormatMS(left)));
}

// In the lobby the window stays open until the player is in the room.
void WindowCpInvitePanel::OnOkButtonClick() {
    // Fetched again, because the invitation may have gone since the last update.
    const CpInvite* const invite = RoomCompetitionDataMgr::Instance().GetLastInvite();
    // Closes at once if there is no invitation or entering fails at the start.
    if (!invite || !RoomCompetitionBusiness::Enter(*invite)) CloseUI();
}

void WindowCpInvitePanel::OnCancelButtonClick() {
    RoomCompetitionBusiness::Refuse();
    CloseUI();
}
