#pragma once
#include "core/ui/ui_panel.h"
#include "lobby/home/red_point_config_mgr.h"

// The tasks have no points of this kind yet; what there is of them only says so.
class LobbyTaskRedPoint : public RedPointConfigBase {
public:
    void ShowRedPointState() override;
};

namespace GameUI {
class LobbyTaskRedPointPanel : public UIPanelBusinessBase {
protected:
    void OnInit(UIPanel&) override;
};
}   // namespace GameUI
