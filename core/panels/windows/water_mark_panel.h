#pragma once
#include "core/panels/panel.h"

namespace GameUI {
// Shows information for developers above all screens: whether the account has developer tools, whether the
// lobby has another version, the lobby's time, and the free memory.
class WaterMarkPanel final : public UIPanelBusinessBase {
    Ctl<UIText> pmInformation{this, "PMInformation"};
    Ctl<UIText> versionInfomation{this, "VersionInfomation"};
    Ctl<UIText> serverTime{this, "ServerTime"};
    Ctl<UIText> memoryInfo{this, "MemoryInfo"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnUpdate() override;
    void OnPMWaterMark(bool marked) { pmInformation->SetActive(marked); }
    void OnVersionNotMatchWaterMark(bool differs) { versionInfomation->SetActive(differs); }
};
}   // namespace GameUI
