#pragma once
#include "core/ui/text/ui_text.h"

namespace GameUI {
// Sets the text of a bubble and fits the bubble to it. If the bubble has an animation, it plays again.
void FillBubble(UIComponent& bubble, UIText& text, const std::string& content);

// The center of a bubble of this height in a battle, relative to the middle of the screen's lower edge:
// between the joystick and the skills, above the carried items.
constexpr Vector2 PositionBesideSkills(float height) { return {-70, 184 + height / 2}; }
}   // namespace GameUI
