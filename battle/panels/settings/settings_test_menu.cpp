/*
 * Fills and serves a menu of switches, sliders and input modes for trying things out in a battle.
 * The switches are driven by one table: the constructor makes a check box per row, OnInit reads
 * its start state with get, and OnBox finds the row again by the box's name and calls set. Some
 * choices are stored in the current settings, others are just raised as events for the battle.
 */
#include "battle/panels/settings/settings_test_menu.h"
#include "battle/events/battle_ui_panel_helper.h"
#include "battle/panels/events.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/sound/wwise_controller.h"
#include "lobby/settings/events.h"
#include "lobby/settings/setting_views.h"

using namespace GameUI;

namespace {
struct Box {
    const char* name;
    bool (*get)();
    void (*set)(bool on);
};

// The setting is a template argument, so each use yields a plain function without captures, which
// fits the pointers in Box and a constexpr table.
template <auto Choice> bool Get() { return (CurrentSetting().*Choice).Value(); }
template <auto Choice> void Set(bool on) { (CurrentSetting().*Choice).SetValue(on); }
template <auto Choice> constexpr Box Setting(const char* name) { return {name, Get<Choice>, Set<Choice>}; }
template <auto event> void RaiseToggle(bool on) { Raise(event, on); }
// A start state for switches without a stored setting. It is also a mark: OnShow ticks the rows
// whose get is this very function.
bool On() { return true; }
bool Off() { return false; }

void ShowBattleUI(bool on) {
    Raise(BattleEvent::BATTLE_VIDEOACTION_BATTLEUI, on);
    // The settings close together with the battle's UI, so OnShow has to tick the box again when
    // they next open.
    if (!on) BattleUIPanelHelper::BattleUIPanel("BattleSettingPanelTab", false);
}

// A name both finds the control and leads back to its row, so it must be unique: with two alike,
// OnBox would take the first.
constexpr Box boxes[] = {
    Setting<&SettingConfig::SoliderName>("SoliderName"),
    Setting<&SettingConfig::BuildingName>("BuildingName"),
    Setting<&SettingConfig::HeroName>("HeroName"),
    Setting<&SettingConfig::Debug>("Debug"),
    Setting<&SettingConfig::AntiAliasing>("AntiAliasing"),
    Setting<&SettingConfig::Outline>("Outline"),
    Setting<&SettingConfig::SkillCD>("SkillCD"),
    Setting<&SettingConfig::RealShadow>("RealShadow"),
    {"Fog", Get<&SettingConfig::Fog>, RaiseToggle<BattleEvent::BATTLE_VIDEOACTION_FOG>},
    {"RealFog", Get<&SettingConfig::RealFog>, RaiseToggle<BattleEvent::BATTLE_VIDEOACTION_REALFOG>},
    {"BattleUI", On, ShowBattleUI},
    {"CameraY", Off, RaiseToggle<BattleEvent::BATTLE_VIDEOACTION_CAMERAY>},
    {"CameraXZ", Off, RaiseToggle<BattleEvent::BATTLE_VIDEOACTION_CAMERAXZ>},
    {"CameraMove", Off, RaiseToggle<BattleEvent::BATTLE_VIDEOACTION_CAMERAMOVE>}};

constexpr struct {
    const char* key;
    ESkillInputType type;
} operators[] = {{"Joystick", ESkillInputType::ESIT_Joystick},
                 {"Click", ESkillInputType::ESIT_Click},
                 {"Gesture", ESkillInputType::ESIT_Gesture}};
}   // namespace

SettingsTestMenu::SettingsTestMenu() {
    // Keeps the order of the table, since OnInit and OnShow pair the two by index.
    for (const Box& box : boxes) boxes_.emplace_back(this, box.name, click<&SettingsTestMenu::OnBox>);
}

void SettingsTestMenu::OnInit(UIPanel& panel) {
    SettingView::OnInit(panel);
    for (std::size_t i = 0; i < boxes_.size(); ++i) boxes_[i]->Set(boxes[i].get(), false);
    cameraYSlider->Set(0.5f, false);
    joystickSensitivity->SetValue(CurrentSetting().JoystickSensitivity.Value());
    rotateSpeed->SetValue(CurrentSetting().RotateSpeed.Value());
    testToggle->Set(false, false);
}

void SettingsTestMenu::OnStart() {
    for (const auto& [key, type] : operators)
        if (type == CurrentSetting().OperatorMode.Value()) Operator->SelectRadio(std::string_view(key));
}

void SettingsTestMenu::OnShow() {
    for (std::size_t i = 0; i < boxes_.size(); ++i)
        if (boxes[i].get == On) boxes_[i]->SetIsOn(true);
}

void SettingsTestMenu::OnToggleTest(UICheckBox&, bool on) {
    // With SupportStatistics the test panel stays hidden and a message appears instead.
    testPanel->SetActive(on && !DefineConfigMgr::SupportStatistics);
    if (!on) return;
    if (DefineConfigMgr::SupportStatistics) Window::Alert("BattleMessageAlert");
    WwiseHelper::PostUISoundEvent("ui_all_left_toggle");
}

void SettingsTestMenu::OnBox(UICheckBox& box, bool on) {
    const auto row = std::ranges::find(boxes, box.Name(), &Box::name);
    if (row != std::end(boxes)) row->set(on);
}

void SettingsTestMenu::OnSlider(UISlider& slider, float value) {
    if (&slider == cameraYSlider.get()) return Raise(BattleEvent::BATTLE_VIDEOACTION_CAMERAY_SLIDER, value);
    // A slider that is neither the camera's nor the joystick's counts as the rotation speed, so a
    // fourth one would need a case of its own.
    const bool isJoystick = &slider == joystickSensitivity.get();
    (isJoystick ? CurrentSetting().JoystickSensitivity : CurrentSetting().RotateSpeed).SetValue(value);
    (isJoystick ? joystickSensitivityValueText : rotateSpeedValueText)->SetText(Format("{0}", value));
}

void SettingsTestMenu::OnOperator(UIRadio& radio) {
    // A key that isn't in the table leaves the mode as it was.
    for (const auto& [key, type] : operators)
        if (radio.Key == key) CurrentSetting().OperatorMode.SetValue(type);
}

void SettingsTestMenu::OnInitSet() { SettingMgr::Instance().InitSet(true); }
