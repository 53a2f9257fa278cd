#pragma once

namespace GameUI {
// Loads the looks shared by all layouts, assets/ui/style.layout. Called again when an update may have changed
// them.
void LoadStyle();
}   // namespace GameUI
