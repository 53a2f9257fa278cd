#pragma once
#include "core/panels/panel.h"

// The client waits for the network or the disk: "LoadingPanel" on the page, "GlobalLoadingPanel" above all.
class LoadingPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIComponent> strike{this, "strike"};   // keeps fingers from what is below
    GameUI::Ctl<GameUI::UIImage> loadingImg{this, "loadingImg"};

    void OnInit(GameUI::UIPanel&) override { loadingImg->SetActive(false); }
    void OnShow() override;
    void OnHide() override;
};
