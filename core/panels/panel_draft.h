#pragma once
#include "core/panels/ui_info.h"
#include "core/ui/ctl.h"

// Drafts a layout for a screen that has none yet, from the controls that its class declares and their names.
// The screen is shown with this draft. To improve it, write it to a file and continue from there:
//
//     tools/build panel && build/dev/panel draft LobbyEmailPanel
std::string DraftLayout(const std::string& uiName);   // empty if the screen has no class
std::string DraftLayout(const UIUniverseInfo& screen, const GameUI::ControlOwner& logic);
