#pragma once

namespace GameUI {
class UIInputField;

// How many the player has typed so far: 0 while there is nothing. For the field's listener of changes. Only
// the upper bound is put back into the field: a lower one would become the first digits of what he goes on
// typing, and counts once he has finished.
int TypedAmount(UIInputField& field, int most);
}   // namespace GameUI
