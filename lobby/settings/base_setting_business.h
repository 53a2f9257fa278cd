#pragma once
#include "base/interface_notifier_kinds.h"
#include "core/app/universe_parts.h"

struct UserSettingArgs;

// Keeps the settings in sync with the lobby's copy and with the current account.
class BaseSettingBusiness : public BaseSceneBusiness, public IPauseEvent {
    void OnStart() override;
    void OnPauseChange(bool paused, bool) override;
    void OnUserSettingArgs(const UserSettingArgs& setting);
    void OnUID(const std::string& uid);
    void OnUserState();
    void OnFog(bool shown);
    void OnRealFog(bool shown);
};
