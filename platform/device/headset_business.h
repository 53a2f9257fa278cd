#pragma once
#include "base/interface_notifier_kinds.h"
#include "base/subscriptions.h"
#include "core/app/universe_parts.h"

// Lets the player hear that a headset was plugged in or pulled out, and gives it the volumes that he has
// chosen for it.
class HeadsetBusiness : public BaseAppBusiness, public IPauseEvent {
    void OnStart() override;
    void OnPlugStateChange(bool plugged, bool);
    void OnPauseChange(bool cur, bool last) override;
};
