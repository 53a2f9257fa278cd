#pragma once
#include "core/panels/panel.h"

// The screen for the preparation for battles: a bar on top, and below it the pages that its layout names.
class LobbyPrepareWarPanel final : public GameUI::UIPanelBusinessBase {
    void OnInit(GameUI::UIPanel& panel) override;
};
