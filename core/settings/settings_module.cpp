#include "core/settings/settings_module.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/assets/asset_quality_mgr.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/dynamic_check_quality_module.h"
#include "core/settings/setting_mgr.h"

void RegisterSettings() {
    UniverseClasses::AddData<DefineConfigMgr>("DefineConfigMgr");
    UniverseClasses::AddData<SettingDataMgr>("SettingDataMgr");
    UniverseClasses::AddBusiness<DynamicCheckQualityModule>("DynamicCheckQualityModule");

    const auto follow = [](AssetStyle style, auto quality) {
        AssetQualityMgr::Instance().FollowSetting(
            style, [quality] { return int((SettingMgr::Instance().CurrentSetting().*quality).Value()); });
    };
    follow(AssetStyle::Role, &SettingConfig::ViewQuality);
    follow(AssetStyle::Scene, &SettingConfig::ViewQuality);
    follow(AssetStyle::Particle, &SettingConfig::EffectQuality);

    using Defines = Ports::DefineConfigMgr;
    Defines::InitData = [] { DefineConfigMgr::Instance().InitData(); };
    Defines::Supports = [](std::string_view feature) { return DefineConfigMgr::Supports(feature); };
    Defines::SetDefineConfigs = [](const std::vector<std::string>& features) {
        DefineConfigMgr::Defines defines;
        for (const std::string& feature : features) defines[feature] = true;
        DefineConfigMgr::Instance().SetDefineConfigs(std::move(defines));
    };
    Defines::StartConsole = [] { DefineConfigMgr::Instance().StartConsole(); };

    using Settings = Ports::SettingMgr;
    const auto now = []() -> SettingConfig& { return SettingMgr::Instance().CurrentSetting(); };
    Settings::Create = [] { SettingMgr::Instance(); };
    Settings::CheckNewApp = [] { SettingMgr::Instance().CheckNewApp(); };
    Settings::FulHD = [now] { return now().FulHD; };
    Settings::SvnVersion = [] { return SettingMgr::VersionConfig().SvnVersion; };
    Settings::GetCurrentQuality = [] { return SettingMgr::Instance().GetCurrentQuality(); };
    Settings::BattleFPS = [now] { return &now().BattleFPS; };
    Settings::CameraDragMoveSpeed = [now] { return now().CameraDragMoveSpeed.Value(); };
    Settings::NetDataCollect = [] { return SettingMgr::Instance().ServerSetting().NetDataCollect; };
    Settings::CloudNetMonitor = [] { return SettingMgr::Instance().ServerSetting().CloudNetMonitor; };
}
