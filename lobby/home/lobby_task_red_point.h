#pragma once
#include "core/ui/ui_panel.h"
#include "lobby/home/red_point_config_mgr.h"

// The tasks have no points of this kind yet; what there is of them only says so.
class LobbyTaskRedPoint : public RedPointConfigBase {
public:
    void SetRedPointImg(GameUI::UIPanelBusinessBase& panel) override { panel_ = &panel; }
    void ShowRedPointState() override;

private:
    Weak<GameUI::UIPanelBusinessBase> panel_;
};

namespace GameUI {
class LobbyTaskRedPointPanel : public UIPanelBusinessBase {
protected:
    void OnInit(UIPanel&) override;
};
}   // namespace GameUI
