/*
 * Loads the default settings, the quality table and the version files, and keeps them until they
 * are unloaded. OnLoad gets both tables through LoadAssets, which GetAppSettingData repeats if the
 * quality table is still absent. The FIELDS lists tie members to the names used in the assets, so
 * renaming a member changes the data format too.
 */
#include "core/settings/setting_data_mgr.h"
#include "core/assets/resources_mgr.h"
#include "core/settings/time_config.h"

FIELDS(QualityData, FIELD(quality), FIELD(hd), FIELD(outline), FIELD(shadow), FIELD(highCamera), FIELD(sfx),
       FIELD(role), FIELD(bones))
FIELDS(AppSettingData, FIELD(listQuality))
FIELDS(SettingData, FIELD(platform), FIELD(soliderName), FIELD(buildingName), FIELD(heroName),
       FIELD(operatorMode), FIELD(skillCasterMode), FIELD(acceleration), FIELD(livePushBall), FIELD(skillCD),
       FIELD(virbate), FIELD(aliveVirbate), FIELD(highScore), FIELD(normalScore), FIELD(midScore),
       FIELD(gpuScore), FIELD(targetSearchType), FIELD(m_ShoppingOptions), FIELD(targetLockMode),
       FIELD(lastHit), FIELD(auxiliaryMode), FIELD(cancelKey), FIELD(diySkillMode), FIELD(mRecommendMode),
       FIELD(research), FIELD(broadcast), FIELD(killbroadcast), FIELD(mFog), FIELD(mRealFog),
       FIELD(mBattleFPS))
FIELDS(TimeConfig::TimeFormat, FIELD(key), FIELD(value))
FIELDS(TimeConfig, FIELD(timeZone), FIELD(timeFormats))

namespace {
constexpr const char* settingPath = "Assets/EditorResources/configs/Set/Setting.asset";
constexpr const char* qualityPath = "Assets/EditorResources/configs/Set/AppSetting.asset";

// Mirrors the outermost object of the asset, whose only field is the list of rows.
struct SettingDataObject {
    std::vector<SettingData> m_listSetting;
    HAS_FIELDS;
};

struct AppSettingDataObject {
    AppSettingData setting;
    HAS_FIELDS;
};
FIELDS(SettingDataObject, FIELD(m_listSetting))
FIELDS(AppSettingDataObject, FIELD(setting))
}   // namespace

void SettingDataMgr::OnLoad() {
    LoadAssets();
    versionConfig_ = VersionConfig::Read();
    resVersionConfig_ = ResVersionConfig::Read();
    bsVersionConfig_ = BSVersionConfig::Read();
}

// The two assets are independent: if one can't be loaded, its member keeps what it held before.
void SettingDataMgr::LoadAssets() {
    if (auto settings = ResourcesMgr::Instance().GetRes<SettingDataObject>(settingPath))
        defaults_ = std::move(settings->m_listSetting);
    if (auto quality = ResourcesMgr::Instance().GetRes<AppSettingDataObject>(qualityPath))
        setting_ = std::move(quality->setting);
}

void SettingDataMgr::OnUnload() {
    defaults_.clear();
    setting_.reset();
    versionConfig_ = {};
    resVersionConfig_ = {};
}

// The first row wins if a platform occurs twice. The pointer leads into defaults_, so it is valid
// only until the tables are loaded again or unloaded; copy the row to keep it.
const SettingData* SettingDataMgr::GetSettingData(int platform) const {
    for (const SettingData& data : defaults_)
        if (data.platform == platform) return &data;
    return nullptr;
}

const AppSettingData* SettingDataMgr::GetAppSettingData() {
    // Tries again on each call while the table is absent. This can also replace defaults_, which
    // invalidates pointers from GetSettingData.
    if (!setting_) LoadAssets();
    if (setting_) return &*setting_;
    GameLogging::Error("The quality level table is missing: {0}", qualityPath);
    return nullptr;
}
