/*
 * Hands the panel to RedPointConfigMgr for the tasks' points at OnInit().
 */
#include "lobby/home/lobby_task_red_point.h"

void GameUI::LobbyTaskRedPointPanel::OnInit(UIPanel&) {
    RedPointConfigMgr::Instance().ShowRedPointConfig(RedPointConfigType::Task, *this);
}
