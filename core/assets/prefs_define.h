#pragma once
#include <string_view>

// Keys of the settings store, see PrefsDataManager. Some features have additional keys of their own.
struct PrefsDefine {
    using Key = std::string_view;

    // The player's settings.
    static constexpr Key SettingOutline = "Setting_Outline", SettingMusic = "Setting_Music",
                         SettingAudio = "Setting_Audio", SettingMusicVolume = "Setting_MusicVolume",
                         SettingAudioVolume = "Setting_AudioVolume",
                         SettingMusicVolumePlugIn = "Setting_MusicVolumePlugIn",
                         SettingAudioVolumePlugIn = "Setting_AudioVolumePlugIn",
                         SettingOperatorMode = "Setting_OperatorMode",
                         SettingSkillCasterMode = "Setting_SkillCasterMode",
                         SettingVibrate = "Setting_Virbate",
                         SettingBattleVoiceType = "Setting_BattleVoiceType",
                         SettingAliveVibrate = "Setting_AliveVirbate",
                         SettingRoleQuality = "Setting_RoleQuality",
                         SettingEffectQuality = "Setting_EffectQuality",
                         SettingLastHitMode = "Setting_LastHitMode",
                         SettingRecordAction = "Setting_RecordAction",
                         SettingCancelKeyMode = "Setting_CancelKeyMode", SettingReSearch = "SettingReSearch",
                         SettingAuxiliaryMode = "SettingAuxiliaryMode",
                         SettingTargetLockMode = "SettingTargetLockMode",
                         SettingJoystickPositionCenter = "Setting_JoystickPositionCenter",
                         SettingTargetSearchType = "Setting_TargetSearchType",
                         SettingHighCamera = "Setting_HighCamera",
                         SettingCameraMoveMode = "Setting_CameraMoveMode", SettingFullHD = "Setting_FullHD",
                         SettingDynamicFoliage = "Setting_DynamicFoliage",
                         SettingAcceleration = "Setting_Acceleration",
                         SettingLivePushBall = "Setting_LivePushBall",
                         SettingRealShadow = "Setting_RealShadow",
                         SettingJoystickSensitivity = "Setting_JoystickSensitivity",
                         SettingRotateSpeed = "Setting_RotateSpeed",
                         SettingCameraDragMoveSpeed = "Setting_CameraDragMoveSpeed",
                         SettingCameraJoystickMoveSpeed = "Setting_CameraJoystickMoveSpeed",
                         SettingClientRecord = "Setting_ClientRecord",
                         SettingDiySkillMode = "Setting_DiySkillMode",
                         SettingRecommendMode = "Setting_RecommendMode_{0}", SettingBroad = "Setting_Broad",
                         SettingBattleFPS = "Setting_BattleFPS",
                         SettingKillBroadcast = "SettingKillBroadcast", ShoppingOptions = "ShoppingOptions",
                         RemindType = "RemindType", SettingVersion = "SettingVersion",
                         IsHighEndGPU = "HighEngGPU";

    // The measured speed of the device, and with which version and graphics card it was measured.
    static constexpr Key CheckQualityDeviceScore = "CheckQuality_DeviceScore",
                         CheckQualityRatedDevice = "CheckQuality_RatedDevice",
                         CheckQualityRecommendRank = "CheckQuality_Recommend",
                         CheckQualityCoolDown = "CheckQuality_CoolDown";

    // Updates and startup.
    static constexpr Key SettingDebugUserUID = "Setting_DebugUserUID",
                         GAME_UPDATELIST_VER = "game_updatelist_version", AppVersion = "AppVersion",
                         AppInfoLastWriteTime = "AppInfoLastWriteTime", GameRepairing = "GameRepair";

    // The game server that was chosen last.
    static constexpr Key GameDefaultServer = "defaultSelectServer";

    // Switches of the developer console.
    static constexpr Key PMConfigLobbyMsg = "PMConfigLobbyMsg", RecordIsOpen = "RecordIsOpen",
                         WwiseLogIsOpen = "WwiseLogIsOpen", MapHack = "MapHack",
                         WwiseRunInBackground = "WwiseRunInBackground", GuideIsOpen = "GuideIsOpen",
                         StatisticsIsOpen = "StatisticsIsOpen", DebugInputDispatcher = "DebugInputDispatcher",
                         Development = "Development";

    // The last login on a desktop.
    static constexpr Key WinSDKPassword = "WinSDK_Password", WinSDKAccount = "WinSDK_Account";

    // The position, as floats, of the floating ball that controls a live broadcast.
    static constexpr Key LivePushBallPosX = "LivePushBallPosX", LivePushBallPosY = "LivePushBallPosY";

    // How often the local battle server was started and failed.
    static constexpr Key StartLocalBattleServerTimes = "StartLocalBattleServerTimes",
                         LoadingTimeout = "LoadingTimeout",
                         StartLocalBattleServerFail = "StartLocalBattleServerFail";

    // What the player has already seen in the lobby and the store.
    static constexpr Key OpenGWTime = "OpenGWTime", DiscountRed = "DiscountRed",
                         DiscountRedTime = "DiscountRedTime", RecommendRedMd5 = "RecommendRedMds",
                         RecommendAdMds = "RecommendAdMds";
};
