#pragma once
#include "engine/component.h"

namespace GameUI {
// Marks a button that players press quickly on purpose, such as a plus button or the one for the next page:
// every press counts. On all other buttons, a double click counts as one press.
//
//     UIButton NextButton
//         + UIQuick
struct UIQuick : Component {};
}   // namespace GameUI
