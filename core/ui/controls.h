#pragma once

namespace GameUI {
// Makes every control known to layouts, by the name of its class. Called once, at the program's start.
void RegisterControls();
}   // namespace GameUI
