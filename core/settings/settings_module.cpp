/*
 * Connects the settings with the rest of the client: it registers the data managers, gives
 * LobbyTimerFormat its sources of texts, dates and server time, and lets the asset quality follow
 * the graphics options.
 */
#include "core/settings/settings_module.h"
#include "base/game_time.h"
#include "core/app/universe_classes.h"
#include "core/assets/asset_quality_mgr.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/lobby_timer_format.h"
#include "core/settings/setting_mgr.h"
#include "core/settings/time_helper.h"
#include "engine/text/localization.h"

void RegisterSettings() {
    UniverseClasses::Add<DefineConfigMgr, SettingDataMgr, TimeHelper>();
    LobbyTimerFormat::Init(
        {.text = [](const std::string& key) { return LocalText(key); },
         .date = [](DateTime time, const std::string& key) { return TimeHelper::GetTimeString(time, key); },
         .serverTime = [] { return Clocks::Lobby().NowSeconds(); }});

    // Captures a pointer to the member, not its value, so each call of the inner function reads
    // the setting as it is then.
    const auto follow = [](AssetStyle style, auto quality) {
        AssetQualityMgr::Instance().FollowSetting(
            style, [quality] { return int((SettingMgr::Instance().CurrentSetting().*quality).Value()); });
    };
    follow(AssetStyle::Role, &SettingConfig::ViewQuality);
    follow(AssetStyle::Scene, &SettingConfig::ViewQuality);
    follow(AssetStyle::Particle, &SettingConfig::EffectQuality);
}
