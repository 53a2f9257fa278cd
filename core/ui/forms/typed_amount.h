#pragma once

namespace GameUI {
class UIInputField;

// Returns the amount that the player has typed so far; 0 if the field is empty. For the field's change
// listener. Only an amount above `max` is corrected in the field. Apply a minimum when the player has
// finished typing: in the field, it would become the first digits of what they type next.
int TypedAmount(UIInputField& field, int max);
}   // namespace GameUI
