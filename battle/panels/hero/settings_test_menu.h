/*
 * Declares a settings view that connects its check boxes, sliders, radio group and button to
 * handlers when it is constructed. Controls of one kind share a handler, which receives the
 * control that was changed.
 */
#pragma once
#include "core/panels/parts/setting_view.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/forms/ui_slider.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_button.h"

// Options for developers to try out during a battle.
class SettingsTestMenu final : public GameUI::SettingView {
public:
    SettingsTestMenu();
    void OnInit(GameUI::UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;

private:
    // Spares the GameUI prefix in the members below.
    template <class T> using Ctl = GameUI::Ctl<T>;
    void OnToggleTest(GameUI::UICheckBox&, bool on);
    // Receives the box as well as its state, so that one handler can serve several boxes.
    void OnBox(GameUI::UICheckBox& box, bool on);
    void OnSlider(GameUI::UISlider& slider, float value);
    void OnOperator(GameUI::UIRadio& radio);
    void OnInitSet();

    Ctl<GameUI::UIComponent> TestPanel{this, "TestPanel"};
    Ctl<GameUI::UICheckBox> Toggle_Test{this, "Toggle_Test", GameUI::click<&SettingsTestMenu::OnToggleTest>};
    Ctl<GameUI::UIButton> InitSetButton{this, "InitSetButton", GameUI::click<&SettingsTestMenu::OnInitSet>};
    Ctl<GameUI::UIRadioGroup> Operator{this, "Operator", GameUI::click<&SettingsTestMenu::OnOperator>};
    // The three sliders share OnSlider, which has to tell them apart by its first argument.
    Ctl<GameUI::UISlider> CameraYSlider{this, "CameraYSlider", GameUI::click<&SettingsTestMenu::OnSlider>},
        JoystickSensitivity{this, "JoystickSensitivity", GameUI::click<&SettingsTestMenu::OnSlider>},
        RotateSpeed{this, "RotateSpeed", GameUI::click<&SettingsTestMenu::OnSlider>};
    Ctl<GameUI::UIText> JoystickSensitivityValue{this, "JoystickSensitivityValue"},
        RotateSpeedValue{this, "RotateSpeedValue"};
    // A deque keeps its elements in place when more are appended at the end, so references to the
    // boxes stay valid.
    std::deque<Ctl<GameUI::UICheckBox>> boxes_;   // one per row of the table in the source file
};
