#pragma once
#include "core/app/intent.h"
#include "core/ui/forms/ui_radio.h"
#include <map>
#include <set>

class UIUniverse;

namespace GameUI {
// Tabs that each open a panel within the screen. The value of a radio is the panel's name.
//
//     UITab Tabs content=Page
//         UIRadio Heroes group=Tabs key=heroes value=LobbyProfileHeroPanel
//         UIRadio Records group=Tabs key=records value=LobbyProfileRecordPanel
//         UIComponent Page anchor=fill
class UITab : public UIRadioGroup {
public:
    HAS_FIELDS;
    int UIType() const override { return 0; }
    // Sets the values with which the panel of a radio is opened, by the radio's key.
    void AddParameter(const std::string& key, const Intent& parameter) { parameters_[key] = parameter; }

protected:
    void OnSelected(UIRadio& radio) override;
    void OnReRegister(UIRadio& radio) override;
    void OnUnRegister(UIRadio& radio) override;
    void OnShow() override;
    void OnHide() override;
    void OnDispose() override;

private:
    UIUniverse* Screen() const;
    void InverseFinish(UIUniverse& left);

    Weak<UIComponent> content_;
    Weak<UIUniverse> currPanel_;
    std::map<std::string, Intent> parameters_;
    std::set<std::string> radioValueSet_;   // the panels of all its radios
};
}   // namespace GameUI
