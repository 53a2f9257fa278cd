#pragma once
#include "core/panels/panel.h"

// Where the player prepares for battles, behind the lobby's button for that: the bar on top, and below it the
// pages that its layout names.
class LobbyPrepareWarPanel final : public GameUI::UIPanelBusinessBase {
    void OnInit(GameUI::UIPanel& panel) override;
};
