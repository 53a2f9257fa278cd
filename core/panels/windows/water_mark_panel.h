#pragma once
#include "core/panels/panel.h"

// Tells developers over all screens what runs: an account with their tools, a lobby of another version, the
// lobby's time, and how much memory is left.
class WaterMarkPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIText> PMInformation{this, "PMInformation"};
    GameUI::Ctl<GameUI::UIText> VersionInfomation{this, "VersionInfomation"};
    GameUI::Ctl<GameUI::UIText> ServerTime{this, "ServerTime"};
    GameUI::Ctl<GameUI::UIText> MemoryInfo{this, "MemoryInfo"};

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void OnUpdate() override;
    void OnPMWaterMark(bool marked) { PMInformation->SetActive(marked); }
    void OnVersionNotMatchWaterMark(bool differs) { VersionInfomation->SetActive(differs); }
};
