#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/ui_tools.h"
#include "net/recovery/server_info_manager.h"

// The lamp that tells how a game server does: the first picture of its image's set for a normal one, the
// second for one that is crowded or hasn't answered yet; grey when the server is closed.
inline void ShowServerLamp(GameUI::UIImage& lamp, ServerStatus::ServerWorkStatus status) {
    UITools::SetGray(lamp, status == ServerStatus::Closed);
    if (status == ServerStatus::Closed) return;
    if (const auto* const lamps = lamp.Owner().Get<UISpriteSet>())
        lamp.SetUISpriteSetIndex(*lamps, status == ServerStatus::Normal ? 0 : 1);
}
