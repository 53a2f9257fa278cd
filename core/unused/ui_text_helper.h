#pragma once
#include "core/ui/text/ui_text.h"

namespace GameUI {
// Not used yet: layouts have ContentSizeFitter.
// Makes its text control grow with the text, up to a limit.
//
//     UIText NameText
//         + UITextHelper autoSetWidth maxWidth=300
class UITextHelper : public UIToolComponent {
public:
    HAS_FIELDS;
    // These take effect with the next change of the text. A limit of 0 keeps the current size.
    bool AutoSetWidth = false, AutoSetHeight = false;
    int MaxWidth = 0, MaxHeight = 0;

    void OnTextSize();
    void OnStart() override;
    void OnEnd() override;

private:
    UIText* Text() const { return dynamic_cast<UIText*>(GetUiComponent()); }
};

// Initializes the controls below its object in a scene, so that they can be tried out without a screen.
class UITest : public Component {
public:
    void WhenStarted() override;
    void EveryFrame() override;

private:
    std::vector<Ref<UIComponent>> components_;
};
}   // namespace GameUI
