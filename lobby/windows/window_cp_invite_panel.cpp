#include "lobby/windows/window_cp_invite_panel.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/settings/lobby_timer_format.h"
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
// In the lobby the window closes when he is there.
void WindowCpInvitePanel::OnOkButtonClick() {
    const CpInvite* const invite = RoomCompetitionDataMgr::Instance().GetLastInvite();
    if (!invite) return CloseUI();
    if (!UserInfoManager::Instance().IsInBattleDetail()) return void(RoomCompetitionBusiness::Enter(*invite));
    RoomCompetitionBusiness::answer = RoomCompetitionBusiness::Comes;
    CloseUI();
    SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
}
void WindowCpInvitePanel::OnCancelButtonClick() {
    RoomCompetitionBusiness::answer = RoomCompetitionBusiness::Stays;
    CloseUI();
}
