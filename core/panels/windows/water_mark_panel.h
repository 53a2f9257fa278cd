#pragma once
#include "core/panels/panel.h"

namespace GameUI {
// Shows information for developers above all screens: whether the account has developer tools, whether the
// lobby has another version, the lobby's time, and the free memory.
class WaterMarkPanel final : public UIPanelBusinessBase {
    Ctl<UIText> pmInformationText{this, "PMInformation"};
    Ctl<UIText> versionInformationText{this, "VersionInfomation"};
    Ctl<UIText> serverTimeText{this, "ServerTime"};
    Ctl<UIText> memoryInfoText{this, "MemoryInfo"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnUpdate() override;
    void OnPMWaterMark(bool marked) { pmInformationText->SetActive(marked); }
    void OnVersionNotMatchWaterMark(bool differs) { versionInformationText->SetActive(differs); }
};
}   // namespace GameUI
