#include "lobby/prepare/lobby_prepare_war_panel.h"
#include "lobby/home/top_bar.h"

using namespace GameUI;

void LobbyPrepareWarPanel::OnInit(UIPanel& panel) { UINavigation::AddTo(panel, "Title.Talent"); }
