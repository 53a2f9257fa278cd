#include "lobby/home/lobby_task_red_point.h"
#include "base/game_logging.h"

void LobbyTaskRedPoint::ShowRedPointState() { GameLogging::Error("我要显示红点"); }

void GameUI::LobbyTaskRedPointPanel::OnInit(UIPanel&) {
    RedPointConfigMgr::Instance().ShowRedPointConfig(RedPointConfigType::Task, *this);
}
