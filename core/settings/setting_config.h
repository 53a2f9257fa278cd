#pragma once
#include "base/interface_notifier_kinds.h"
#include "core/settings/setting_types.h"

// The player's settings. All code can read them and listen for changes. SettingMgr loads them at startup; the
// settings screens change and store them.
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

    // Battle: display.
    Choice<bool> SoliderName, BuildingName, HeroName{true};
    Choice<bool> Fog, RealFog;
    Choice<::CameraMoveMode> CameraMoveMode{::CameraMoveMode::Move};
    Choice<float> CameraDragMoveSpeed{0.08f}, CameraJoystickMoveSpeed{0.5f};
    Choice<::ShoppingOptions> ShoppingOptions;
    Choice<::RecommendMode> RecommendMode{::RecommendMode::TWO};   // for equipment

    // Graphics.
    TSimpleNotifierEnum<BattleFPSType> BattleFPS;
    bool FulHD = false;   // renders at the screen's full resolution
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

    // Other.
    Choice<int> Platform;   // see SettingData
    Choice<bool> Debug, Acceleration{true}, LivePushBall, ClientRecorded;
    Choice<RemindOptions> RemindType;
    Choice<bool> BroadCastState{true};
    Choice<int> KillBroadcast;    // the item that changes how kills are announced
    Choice<int> SettingVersion;   // version of the settings that the lobby stores
};
