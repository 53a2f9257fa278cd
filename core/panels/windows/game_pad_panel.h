#pragma once
#include "core/panels/panel.h"

namespace GameUI {
// The cursor that a gamepad moves over the screen.
class GamePadPanel final : public UIPanelBusinessBase {
    Ctl<UIComponent> cursor{this, "Cursor"};
    Ctl<UIComponent> area{this, "Panel"};

    void OnStart() override { SetIntoCenter(); }
    void OnUpdate() override;
    void SetIntoCenter();
    void MoveTo(const Vector2& position);
    Vector2 CalcCursorPosition(const Vector2& position) const;   // within its area
};

// Explains the keys of the keyboard, and the buttons of a gamepad.
class LobbyGamepadPanel final : public UIPanelBusinessBase {
    void OnOpen() { Explain(true); }
    void OnClose() { Explain(false); }

    Ctl<UIImage> descriptionImage{this, "GamepadDesc"};
    Ctl<UIButton> closeButton{this, "CloseDescButton", click<&LobbyGamepadPanel::OnClose>},
        showButton{this, "ShowDescButton", click<&LobbyGamepadPanel::OnOpen>};
    Ctl<UIText> fightText{this, "Fight"}, helpText{this, "Help"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void Explain(bool show);
};
}   // namespace GameUI
