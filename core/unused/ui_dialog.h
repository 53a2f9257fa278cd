#pragma once
#include "core/ui/ui_panel.h"

namespace GameUI {
// Not used yet: all screens are panels, placed by their lines in uiuniverses.json.
// Flags for the placement of a dialog among others. They are kept in the dialogs' layouts; panels are placed
// by their lines in uiuniverses.json.
struct PanelStyle {
    enum : int {
        None = 0,
        TopWindow = 1,
        NotClose = 2,
        MessageWindowRoot = 8,
        NewPage = 16,
        LoadingWindowRoot = 32,
        MultiInstance = 64,
        ArtificialBatch = 128,
        NotFocus = 256,
        NotBringToTop = 512,
        NewbieRoot = 1024,
        GamepadRoot = 2048
    };
};

class UIDialog : public UIPanel {
public:
    HAS_FIELDS;
    int Style = PanelStyle::None;
};
}   // namespace GameUI
