#pragma once
#include "core/panels/panel.h"

// The cursor that a gamepad moves over the screen.
class GamePadPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIComponent> cursor{this, "Cursor"};
    GameUI::Ctl<GameUI::UIComponent> area{this, "Panel"};

    void OnStart() override { SetIntoCenter(); }
    void OnUpdate() override;
    void SetIntoCenter();
    void MoveTo(const Vector2& position);
    Vector2 CalcCursorPosition(const Vector2& position) const;   // within its area
};

// Explains the keys of the keyboard, and the buttons of a gamepad.
class LobbyGamepadPanel final : public GameUI::UIPanelBusinessBase {
    void OnOpen() { Explain(true); }
    void OnClose() { Explain(false); }

    GameUI::Ctl<GameUI::UIImage> description{this, "GamepadDesc"};
    GameUI::Ctl<GameUI::UIButton> closeButton{this, "CloseDescButton",
                                              GameUI::click<&LobbyGamepadPanel::OnClose>},
        showButton{this, "ShowDescButton", GameUI::click<&LobbyGamepadPanel::OnOpen>};
    GameUI::Ctl<GameUI::UIText> fight{this, "Fight"}, help{this, "Help"};

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void Explain(bool show);
};
