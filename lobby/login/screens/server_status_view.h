#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/ui_tools.h"
#include "net/recovery/server_info_manager.h"

// Shows the state of a game server with a lamp: the first picture of its image's set if the load is normal,
// the second if the server is crowded or hasn't answered yet; gray if it is closed.
inline void ShowServerLamp(GameUI::UIImage& lamp, ServerStatus::ServerWorkStatus status) {
    UITools::SetGray(lamp, status == ServerStatus::Closed);
    if (status == ServerStatus::Closed) return;
    if (const auto* const lamps = lamp.Owner().Get<UISpriteSet>())
        lamp.SetUISpriteSetIndex(*lamps, status == ServerStatus::Normal ? 0 : 1);
}
