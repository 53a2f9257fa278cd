#pragma once
#include "core/panels/panel.h"

namespace GameUI {
// The screen for the preparation for battles: a bar on top, and below it the pages that its layout names.
class LobbyPrepareWarPanel final : public UIPanelBusinessBase {
    void OnInit(UIPanel& panel) override;
};
}   // namespace GameUI
