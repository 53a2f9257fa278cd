// A text, a picture and a button that responds to a click, drawn to a file:
//     tools/build hello && build/dev/hello hello.png
#include "core/ui/controls.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_button.h"
#include "core/ui/ui_panel.h"
#include "engine/render/picture_screen.h"
#include "engine/text/localization.h"

using namespace GameUI;

// The first screen. Its layout is assets/layouts/Hello.layout.
class HelloPanel : public UIPanelBusinessBase {
    Ctl<UIText> greetingText{this, "GreetingText"};
    Ctl<UIButton> okButton{this, "OkButton"};

    void OnInit(UIPanel&) override { okButton->onClick.Add(bind<&HelloPanel::OnOk>(this)); }
    void OnOk() { greetingText->SetText("Hello!"); }
};

int main(int count, char** arguments) {
    Engine engine;
    LoadTexts("en");
    RegisterControls();
    PictureScreen screen({1280, 720});
    ShowPanel("Hello", make<HelloPanel>());
    ScriptedFinger().Tap({640, 240});
    for (int i = 0; i < 10; ++i) engine.Frame(1 / 60.f);
    return screen.Save(count > 1 ? arguments[1] : "hello.png") ? 0 : 1;
}
