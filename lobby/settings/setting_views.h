#pragma once
#include "core/assets/prefs_data_manager.h"
#include "core/panels/parts/setting_view.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/forms/ui_slider.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/ui_button.h"
#include "lobby/common/lobby_switch_view.h"

// The options of the settings, in the lobby and in battles. Tables have the differences between options of
// the same kind.
namespace GameUI {
inline SettingConfig& CurrentSetting() { return SettingMgr::Instance().CurrentSetting(); }

// Positions of switches and of sliders with three steps, as a value from 0 to 1.
struct SliderSteps {
    static bool IsOn(float value) { return value >= 0.5f; }
    static int Third(float value) { return value < 1 / 6.f ? 0 : value < 2 / 3.f ? 1 : 2; }   // nearest step

    static void Show(UISlider& slider, bool on) {
        slider.Set(on ? slider.maxValue() : slider.minValue(), false);
    }

    static void ShowThird(UISlider& slider, int step);
};

// A graphics option. If the device is hardly fast enough for it, the player has to confirm it.
struct PictureOption {
    const char *view, *slider;
    std::string_view key;   // for saving it when the page closes; empty: the surrounding screen saves it
    int steps;              // 2: off and on
    int (*get)();
    void (*set)(int);
    int (*allowed)(const QualityData& level);   // higher values need a confirmation; null: none does
    bool alwaysConfirms = false;                // even if the player has confirmed one before
};

class PictureView final : public SettingView {
public:
    explicit PictureView(const PictureOption& option)
        : option_(option), slider_(this, option.slider, click<&PictureView::OnSlider>) {}

    void OnShow() override;
    void OnHide() override;

private:
    void OnSlider(UISlider& slider, float value);
    void OnCallBack(bool agreed);
    void Refresh();

    const PictureOption& option_;
    Ctl<UISlider> slider_;
    int initialValue_ = 0;     // when the page was opened
    int requestedValue_ = 0;   // the player is asked to confirm it
};

extern const PictureOption characterEffectView, setCameraView, realShadowView, foliageView, fullHDView,
    viewQualityView, effectQualityView;

// A switch that takes effect immediately: SwitchView<&SettingConfig::Vibrate, 200>("ShakeSlider", key).
template <auto Choice, int On = 1> class SwitchView : public SettingView {
    using Value = std::remove_cvref_t<decltype((CurrentSetting().*Choice).Value())>;

public:
    SwitchView(std::string slider, std::string_view key)
        : slider(this, std::move(slider), click<&SwitchView::OnSlider>), key_(key) {}

    void OnStart() override { SliderSteps::Show(*slider, (CurrentSetting().*Choice).Value() != Value()); }

    void OnShow() override {
        (CurrentSetting().*Choice).AddListener(whileShown.bind<&SwitchView::OnChange>(this));
    }

protected:
    virtual void OnChange(Value value) { PrefsDataManager::WriteData(key_, value); }

    void OnSlider(UISlider&, float value) {
        (CurrentSetting().*Choice).SetValue(SliderSteps::IsOn(value) ? Value(On) : Value());
    }

    Ctl<UISlider> slider;

private:
    const std::string_view key_;
};

// Whether the device vibrates (for 200 milliseconds); only shown where it can.
template <auto Choice> class VibrationView final : public SwitchView<Choice, 200> {
public:
    VibrationView(const std::string& slider, std::string_view key)
        : SwitchView<Choice, 200>(slider, key), line(this, slider + "Line") {}

    void OnShow() override {
        SwitchView<Choice, 200>::OnShow();
        line->SetActive(SettingData::runningPlatform != SettingData::desktop);
    }

private:
    Ctl<UIComponent> line;
};

// A speed, chosen with a slider.
template <auto Choice> class SpeedView final : public SettingView {
public:
    SpeedView(std::string slider, std::string_view key)
        : slider_(this, std::move(slider), click<&SpeedView::OnSlider>), key_(key) {}

    void OnStart() override { slider_->Set((CurrentSetting().*Choice).Value(), false); }

private:
    void OnSlider(UISlider&, float value) {
        (CurrentSetting().*Choice).SetValue(value);
        PrefsDataManager::WriteData(key_, value);
    }

    Ctl<UISlider> slider_;
    const std::string_view key_;
};

// A choice between several values, with a radio button for each.
template <auto Choice> class RadioView : public SettingView {
public:
    using Value = std::remove_cvref_t<decltype((CurrentSetting().*Choice).Value())>;

    struct Row {
        const char* radio;
        Value value;
    };

    RadioView(std::string group, std::string_view key, std::span<const Row> rows)
        : group(this, std::move(group), click<&RadioView::OnSelected>), key_(key), rows_(rows) {}

    void OnStart() override { SelectRadio(); }

    void OnShow() override {
        (CurrentSetting().*Choice).AddListener(whileShown.bind<&RadioView::OnChange>(this));
    }

protected:
    void SelectRadio() {   // none if no radio has the value
        const auto row = std::ranges::find(rows_, (CurrentSetting().*Choice).Value(), &Row::value);
        group->SelectRadio(std::string_view(row == rows_.end() ? "" : row->radio));
    }

    virtual void Choose(Value value) { (CurrentSetting().*Choice).SetValue(value); }
    virtual void OnChange(Value value) { PrefsDataManager::WriteData(key_, int(value)); }
    Ctl<UIRadioGroup> group;

private:
    void OnSelected(UIRadio& radio) {
        const auto row = std::ranges::find(rows_, std::string_view(radio.Key), &Row::radio);
        if (row != rows_.end() && row->value != (CurrentSetting().*Choice).Value()) Choose(row->value);
    }

    const std::string_view key_;
    const std::span<const Row> rows_;
};

struct TargetSelectedView final : RadioView<&SettingConfig::TargetSearchType> {
    TargetSelectedView();
};

struct FriRemindSetView final : RadioView<&SettingConfig::RemindType> {
    FriRemindSetView();
};

// The side on which the battle's shop opens. The lobby stores it, too.
struct ShoppingOptionsView final : RadioView<&SettingConfig::ShoppingOptions> {
    ShoppingOptionsView();
    void Choose(::ShoppingOptions side) override;
};

// A higher frame rate needs the player's confirmation each time.
class FPSOptionsView final : public RadioView<&SettingConfig::BattleFPS> {
public:
    FPSOptionsView();
    void OnInit(UIPanel& panel) override;
    void OnStart() override;

private:
    void Choose(BattleFPSType rate) override;
    void OnCallBack(bool agreed);
    Weak<UIComponent> transformers_;
};

// Empty: the platform itself switches its accelerator.
struct AccelerationView final : SettingView {};

// Chooses whose equipment is recommended. Each account has its own choice.
class RecommendSettingView final : public SettingView {
public:
    void OnInit(UIPanel& panel) override;
    void OnStart() override;

private:
    void OnSelected(UIRadio& radio);
    Ctl<UIRadioGroup> group{this, "RecommendSettingGrounp", click<&RecommendSettingView::OnSelected>};
    std::vector<Ref<UIRadio>> radios_;
};

// How the battle's camera is moved away from the hero, and how fast.
class CameraMoveView final : public SettingView {
public:
    void OnStart() override;
    void OnShow() override;

private:
    void OnToggle(UISlider&, float value);
    void OnDragSpeed(UISlider&, float value);
    void OnJoystickSpeed(UISlider&, float value);
    void OnMode(::CameraMoveMode mode);
    void OnDevice(ESkillInputType device);
    Ctl<UISlider> mode_{this, "CameraToggleSlider", click<&CameraMoveView::OnToggle>},
        dragSpeed{this, "CameraDragMoveSpeed", click<&CameraMoveView::OnDragSpeed>},
        joystickSpeed{this, "CameraJoystickMoveSpeed", click<&CameraMoveView::OnJoystickSpeed>};
    Ctl<UIComponent> modeLine{this, "CameraToggleSliderLine"}, speedLine{this, "CameraMoveSpeedLine"};
};

// What attacks aim at. Choices made in hero practice end with it.
class TargetLockView final : public SettingView {
public:
    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;

private:
    void OnSelected(UIRadio& radio);
    void OnLastHitSlider(UISlider&, float value);
    void OnReSearchSlider(UISlider&, float value);
    void OnTargetLockMode(ETargetLockType mode);
    void OnDevice(ESkillInputType device);
    void OnLastHit(bool on);
    void RefreshAuxiliaryMode();
    void OnLockedTargetBtn();
    void Write(std::string_view key, int value);
    Ctl<UIButton> lockedTargetButton{this, "LockedTargetBtn", click<&TargetLockView::OnLockedTargetBtn>};
    CtlRow<UIImage> images{this, "LockedTargetImg{0}", 4, 1};   // explain the kinds of locking
    Ctl<UIImage> preciseImage{this, "LockedTargetImg4"};
    Ctl<UIRadioGroup> group{this, "TargetLockSelectGroup", click<&TargetLockView::OnSelected>};
    Ctl<UIRadio> preciseRadio{this, "TogglePrecise"};
    Ctl<UISlider> lastHit{this, "SetAttackKeyToggleSlider", click<&TargetLockView::OnLastHitSlider>},
        reSearch{this, "TargetFreeLockTargetSwitch", click<&TargetLockView::OnReSearchSlider>};
    Weak<UIPanel> panel_;
};

// Whether others may catch the player for their team. The lobby stores it.
class CatchSwitchView final : public LobbySwitchView {
public:
    CatchSwitchView();

private:
    bool IsOn() const override;
    void SendRequest(bool on) override;
};

// Whether others may invite the player to battles.
class BattleRequestsView final : public LobbySwitchView {
public:
    BattleRequestsView();

private:
    bool IsOn() const override;
    void SendRequest(bool on) override;
};

// The floating button for live streams, in editions that have them.
class LivePushView final : public SwitchView<&SettingConfig::LivePushBall> {
public:
    LivePushView();
    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;

private:
    void OnChange(bool on) override;
    void OnNotOpen();
    Ctl<UIButton> notOpenButton{this, "NotOpen", click<&LivePushView::OnNotOpen>};
    Weak<SettingPage> page_;
};
}   // namespace GameUI
