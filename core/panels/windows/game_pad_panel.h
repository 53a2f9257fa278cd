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
