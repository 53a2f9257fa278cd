#pragma once
#include "core/ui/ui_panel.h"
#include "lobby/home/red_point_config_mgr.h"

// The tasks' points come from the lobby; this entry has none of its own.
class LobbyTaskRedPoint : public RedPointConfigBase {};

namespace GameUI {
// Not used yet: LobbyTaskPanel has its own red points.
class LobbyTaskRedPointPanel : public UIPanelBusinessBase {
protected:
    void OnInit(UIPanel&) override;
};
}   // namespace GameUI
