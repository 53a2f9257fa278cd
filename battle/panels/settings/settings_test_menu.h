/*
 * Declares the developers' menu, in which controls of one kind share a handler that is passed the
 * control it was called for.
 */
#pragma once
#include "core/panels/parts/setting_view.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/forms/ui_slider.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_button.h"

namespace GameUI {
// Options for developers to try out during a battle.
class SettingsTestMenu final : public SettingView {
public:
    SettingsTestMenu();
    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;

private:
    void OnToggleTest(UICheckBox&, bool on);
    void OnBox(UICheckBox& box, bool on);
    void OnSlider(UISlider& slider, float value);
    void OnOperator(UIRadio& radio);
    void OnInitSet();

    Ctl<UIComponent> testPanel{this, "TestPanel"};
    Ctl<UICheckBox> testToggle{this, "Toggle_Test", click<&SettingsTestMenu::OnToggleTest>};
    Ctl<UIButton> initSetButton{this, "InitSetButton", click<&SettingsTestMenu::OnInitSet>};
    Ctl<UIRadioGroup> Operator{this, "Operator", click<&SettingsTestMenu::OnOperator>};
    // All three call OnSlider, which tells them apart by address.
    Ctl<UISlider> cameraYSlider{this, "CameraYSlider", click<&SettingsTestMenu::OnSlider>},
        joystickSensitivity{this, "JoystickSensitivity", click<&SettingsTestMenu::OnSlider>},
        rotateSpeed{this, "RotateSpeed", click<&SettingsTestMenu::OnSlider>};
    Ctl<UIText> joystickSensitivityValueText{this, "JoystickSensitivityValue"},
        rotateSpeedValueText{this, "RotateSpeedValue"};
    // The controls are built in place with a pointer to this menu. A deque leaves its elements
    // where they are when more are added at the end, while a vector would have to move them as it
    // grows.
    std::deque<Ctl<UICheckBox>> boxes_;   // one per row of the table in the source file
};
}   // namespace GameUI
