#pragma once
#include "core/ui/ctl.h"

// A layout for a screen that nobody has laid out yet, from the controls that its class declares. The screen
// is shown with it, and whoever wants a better one writes it to a file and goes on from there:
//
//     tools/build panel && build/dev/panel draft LobbyMailPanel
std::string DraftLayout(const std::string& uiName);   // empty: no class for it
std::string DraftLayout(const std::string& uiName, const GameUI::ControlOwner& logic, bool window);
