#pragma once
#include "core/ui/text/ui_text.h"

namespace GameUI {
// Words in a bubble that is as large as they need. The bubble may have an action, which then plays again.
void FillBubble(UIComponent& bubble, UIText& text, const std::string& words);

// Where the middle of a bubble of this height stands in a battle, from the middle of the lower side: between
// the stick and the skills, above what is carried.
constexpr Vector2 BesideSkills(float height) { return {-70, 184 + height / 2}; }
}   // namespace GameUI
