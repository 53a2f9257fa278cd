#pragma once

namespace GameUI {
// Makes every control known to layouts, by the name of its class, with the looks of assets/ui/style.layout.
// Called once, at the program's start.
void RegisterControls();
}   // namespace GameUI
