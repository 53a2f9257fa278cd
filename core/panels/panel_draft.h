#pragma once
#include "core/panels/ui_info.h"
#include "core/ui/ctl.h"

// A layout for a screen that nobody has laid out yet, from the controls that its class declares and from what
// their names tell. The screen is shown with it, and whoever wants a better one writes it to a file and goes
// on from there:
//
//     tools/build panel && build/dev/panel draft LobbyEmailPanel
std::string DraftLayout(const std::string& uiName);   // empty: no class for it
std::string DraftLayout(const UIUniverseInfo& screen, const GameUI::ControlOwner& logic);
