#pragma once
#include "base/interface_notifier_kinds.h"
#include "core/app/universe_parts.h"

// Plays a sound when a headset is plugged in or pulled out, and applies the volumes that the player has
// chosen for it.
class HeadsetBusiness : public BaseAppBusiness, public IPauseEvent {
    void OnStart() override;
    void OnPlugStateChange(bool plugged);
    void OnPauseChange(bool isPaused, bool wasPaused) override;
};
