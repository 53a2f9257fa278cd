#include "lobby/windows/window_cp_invite_panel.h"
#include "base/lobby_timer_format.h"
#include "base/string_helper.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"

void WindowCpInvitePanel::OnUpdate() {
    m_Invite_ = WindowSources::RoomCompetitionDataMgr::GetLastInvite();
    if (!m_Invite_) return;
    if (m_Invite_->LeftTime < 1) {
        m_ContentText->SetText("");
        return CloseUI();
    }
    m_ContentText->SetText(StringHelper::Format(LocalText("Room_CpInviteWindowHint"),
                                                LobbyTimerFormat::SetClockFormatMS(m_Invite_->LeftTime)));
}
void WindowCpInvitePanel::OnOkButtonClick() {
    if (m_Invite_) {
        if (UserInfoManager::Instance().IsInBattleDetail())
            SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
        WindowSources::RoomHelper::EnterRoom(*m_Invite_);
    }
    CloseUI();
}
