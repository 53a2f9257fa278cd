#pragma once
#include "core/panels/panel.h"
#include "lobby/runeshop/lobby_rune_shop_panel.h"

namespace GameUI {
// Explains what friends are for, page by page.
struct FunctionGuideFriendPanel final : FunctionGuideRunePanel {};
}   // namespace GameUI
