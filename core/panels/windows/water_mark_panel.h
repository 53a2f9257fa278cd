#pragma once
#include "core/panels/panel.h"

namespace GameUI {
// Shows information for developers above all screens: whether the account has developer tools, whether the
// lobby has another version, the lobby's time, and the free memory.
class WaterMarkPanel final : public UIPanelBusinessBase {
    Ctl<UIText> PMInformation{this, "PMInformation"};
    Ctl<UIText> VersionInfomation{this, "VersionInfomation"};
    Ctl<UIText> ServerTime{this, "ServerTime"};
    Ctl<UIText> MemoryInfo{this, "MemoryInfo"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnUpdate() override;
    void OnPMWaterMark(bool marked) { PMInformation->SetActive(marked); }
    void OnVersionNotMatchWaterMark(bool differs) { VersionInfomation->SetActive(differs); }
};
}   // namespace GameUI
