#pragma once
#include "engine/component.h"

namespace GameUI {
// A button with it is pressed quickly on purpose, as a plus or the way to the next page: it takes every
// press. To all others a double click is one.
//
//     UIButton NextButton
//         + UIQuick
struct UIQuick : Component {};
}   // namespace GameUI
