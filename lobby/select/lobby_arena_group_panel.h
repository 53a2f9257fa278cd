#pragma once
#include "core/panels/panel.h"

namespace GameUI {
// The screen on which the players of a room choose their heroes. It shows nothing itself: it opens the panels
// that make up the screen, and closes them. Opened with "IsObserve": the player only watches.
class LobbyArenaGroupPanel final : public UIPanelBusinessBase {
    void OnStart() override;
    void OnEnd() override;
    void OnShow() override;
    void OnHide() override;
    void ShowObserveView();
    void ShowNormalView();

    bool isBPMode_ = false, isObserve_ = false;   // which ones are open
};
}   // namespace GameUI
