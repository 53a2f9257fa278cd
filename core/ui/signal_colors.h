#pragma once
#include "base/vector.h"

// Colors for texts with good or bad news, where code sets them. For the player's own line in a list, see
// GlobalDefine::ColorYellow. The colors of layouts are in assets/ui/style.layout.
namespace GameUI {
constexpr Color wellColor{0.42f, 0.84f, 0.5f, 1}, amissColor{1, 0.45f, 0.38f, 1};
constexpr Color amissOnGoldColor{0.42f, 0.05f, 0.04f, 1};   // on golden buttons
}   // namespace GameUI
