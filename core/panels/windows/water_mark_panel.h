#pragma once
#include "core/panels/panel.h"

// Shows information for developers above all screens: whether the account has developer tools, whether the
// lobby has another version, the lobby's time, and the free memory.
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
