#pragma once
#include "base/interface_notifier_kinds.h"
#include "core/settings/setting_types.h"

// What the player has chosen. Everybody reads it and listens to it; SettingMgr fills it at the start, and the
// screens of the settings change it and write it down.
struct SettingConfig {
    template <class T> using Choice = TSimpleNotifier<T>;

    // Battle: aiming and attacking.
    Choice<ESkillInputType> OperatorMode;
    Choice<ESkillCasterType> ESkillCasterMode;
    Choice<ETargetLockType> TargetLockMode;
    Choice<SearchType> TargetSearchType{SearchType::BloodFirst};
    Choice<::AuxiliaryMode> AuxiliaryMode;
    Choice<bool> LastHit, ReSearch;
    Choice<::DiySkillMode> DiySkillMode;
    Choice<bool> CancelKey{true}, SkillCD{true};
    Choice<bool> JoystickPositionCenter{true};
    Choice<float> JoystickSensitivity{6.6f}, RotateSpeed{25};

    // Battle: what is shown.
    Choice<bool> SoliderName, BuildingName, HeroName{true};
    Choice<bool> Fog, RealFog;
    Choice<::CameraMoveMode> CameraMoveMode{::CameraMoveMode::Move};
    Choice<float> CameraDragMoveSpeed{0.08f}, CameraJoystickMoveSpeed{0.5f};
    Choice<::ShoppingOptions> ShoppingOptions;
    Choice<::RecommendMode> RecommendMode{::RecommendMode::TWO};   // of equipment

    // The picture.
    TSimpleNotifierEnum<BattleFPSType> BattleFPS;
    bool FulHD = false;   // as sharp as the screen
    OutLineNotifier Outline{true};
    RealShadowNotifier RealShadow;
    Choice<bool> AntiAliasing, DynamicFoliage, HighCamera{true};
    Choice<::EffectQuality> EffectQuality;
    Choice<RoleQuality> ViewQuality{RoleQuality::Normal};

    // Sound and vibration.
    Choice<bool> MusicEnable{true}, SoundEnable{true};
    Choice<float> BackgroundVolume{1}, EffectVolume{1};   // 0 to 1
    Choice<bool> Voip, Mic;
    Choice<int> Vibrate, AliveVibrate;

    // Others.
    Choice<int> Platform;   // see SettingData
    Choice<bool> Debug, Acceleration{true}, LivePushBall, ClientRecorded;
    Choice<RemindOptions> RemindType;
    Choice<bool> BroadCastState{true};
    Choice<int> KillBroadcast;    // the item with which kills are told
    Choice<int> SettingVersion;   // of what the lobby keeps of this
};
