#pragma once

namespace GameUI {
// Registers all controls for layouts, by class name, with the looks of assets/ui/style.layout. Called once at
// startup.
void RegisterControls();
}   // namespace GameUI
