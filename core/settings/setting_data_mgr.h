#pragma once
#include "core/app/universe_parts.h"
#include "core/settings/quality.h"
#include "core/settings/version_config.h"

// The default settings of one platform: a row of the asset "configs/Set/Setting".
struct SettingData {
    static constexpr int desktop = 2, iPhone = 8, android = 11;
#if defined(__ANDROID__)
    static constexpr int runningPlatform = android;
#elif defined(__APPLE__)
    static constexpr int runningPlatform = iPhone;
#else
    static constexpr int runningPlatform = desktop;
#endif

    int platform = 0;
    bool soliderName = false, buildingName = false, heroName = false;
    ESkillInputType operatorMode = ESkillInputType::ESIT_None;
    ESkillCasterType skillCasterMode = ESkillCasterType::ESCT_None;
    bool acceleration = false, livePushBall = false, skillCD = false;
    int virbate = 0, aliveVirbate = 0;
    // Scores that a device must exceed for each quality level; gpuScore: for its graphics to count as fast.
    int highScore = 0, normalScore = 0, midScore = 0, gpuScore = 0;
    SearchType targetSearchType = SearchType::None;
    ShoppingOptions m_ShoppingOptions = ShoppingOptions::LeftShopping;
    ETargetLockType targetLockMode = ETargetLockType::None;
    bool lastHit = false;
    AuxiliaryMode auxiliaryMode = AuxiliaryMode::None;
    bool cancelKey = false;
    DiySkillMode diySkillMode = DiySkillMode::DiySkillMode_Default;
    RecommendMode mRecommendMode = RecommendMode::ONE;
    bool research = false, broadcast = false;
    int killbroadcast = 0;
    bool mFog = false, mRealFog = false;
    BattleFPSType mBattleFPS = BattleFPSType::NONE;
    HAS_FIELDS;
};

// The default settings, the quality levels, and the installed versions.
class SettingDataMgr : public TDataSingleton<SettingDataMgr>, public IReLoad {
public:
    const SettingData* GetSettingData(int platform) const;   // null if it has no row
    const AppSettingData* GetAppSettingData();               // null if there is no table, which is logged

    const ::VersionConfig& VersionConfig() const { return versionConfig_; }
    const ::ResVersionConfig& ResVersionConfig() const { return resVersionConfig_; }
    const ::BSVersionConfig& BSVersionConfig() const { return bsVersionConfig_; }

    bool NeedLoad() const override { return true; }

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    void LoadAssets();

    std::vector<SettingData> defaults_;
    std::optional<AppSettingData> setting_;
    ::VersionConfig versionConfig_;
    ::ResVersionConfig resVersionConfig_;
    ::BSVersionConfig bsVersionConfig_;
};
