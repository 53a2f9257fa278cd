#include "lobby/windows/window_cp_invite_panel.h"
#include "base/lobby_timer_format.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "lobby/rooms/room_competition.h"

using namespace MobaRoom;

void WindowCpInvitePanel::OnUpdate() {
    const CpInvite* const invite = RoomCompetitionDataMgr::Instance().GetLastInvite();
    if (!invite) return;
    const int left = invite->CpRoomTime.LeftTime();
    if (left < 1) {
        m_ContentText->SetText("");
        return CloseUI();
    }
    m_ContentText->SetText(LocalText("Room_CpInviteWindowHint", LobbyTimerFormat::SetClockFormatMS(left)));
}
void WindowCpInvitePanel::OnOkButtonClick() {
    if (const CpInvite* const invite = RoomCompetitionDataMgr::Instance().GetLastInvite()) {
        if (UserInfoManager::Instance().IsInBattleDetail()) {
            RoomCompetitionBusiness::accepted = true;
            return SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);   // which closes this window
        }
        if (!RoomCompetitionBusiness::Enter(*invite)) return;   // the lobby is still being asked for the menu
    }
    CloseUI();
}
