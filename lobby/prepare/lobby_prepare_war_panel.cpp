/*
 * Adds a navigation bar with the title key Title.Talent in OnInit.
 */
#include "lobby/prepare/lobby_prepare_war_panel.h"
#include "lobby/common/top_bar.h"

using namespace GameUI;

void LobbyPrepareWarPanel::OnInit(UIPanel& panel) { UINavigation::AddTo(panel, "Title.Talent"); }
