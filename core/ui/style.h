#pragma once

namespace GameUI {
// The looks that all layouts share, assets/ui/style.layout; anew, when an update may have changed them.
void LoadStyle();
}   // namespace GameUI
