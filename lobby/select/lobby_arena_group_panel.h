#pragma once
#include "core/panels/panel.h"

inline constexpr PanelValue<bool> isObserving{"IsObserve"};   // the player only watches

namespace GameUI {
// The screen on which a room's players choose their heroes. Shows nothing itself, but opens and closes the
// panels that make up the screen.
class LobbyArenaGroupPanel final : public UIPanelBusinessBase {
    void OnStart() override;
    void OnEnd() override;
    void OnShow() override;
    void OnHide() override;
    void ShowObserveView();
    void ShowNormalView();

    bool isBPMode_ = false, isObserve_ = false;   // which panels are open
};
}   // namespace GameUI
