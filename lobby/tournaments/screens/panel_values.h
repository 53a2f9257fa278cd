#pragma once
#include "core/app/intent.h"

// What the screens of tournaments are opened with.
inline constexpr PanelValue<int> tournamentId{"CpId"};
inline constexpr PanelValue<bool> isDraft{"IsBp"};   // the custom match
