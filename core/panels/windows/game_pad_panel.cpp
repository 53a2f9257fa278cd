/*
 * Moves a gamepad cursor within an area and shows or hides the explanation of the keys. On each
 * update the cursor's movement is added to its position and limited to the area; MoveTo then
 * places it and passes the matching screen point to GamePadMgr.
 */
#include "core/panels/windows/game_pad_panel.h"
#include "core/gamepad/game_pad_mgr.h"
#include "core/ui/ui_control.h"
#include "engine/input/key_labels.h"

using namespace GameUI;

static GamePadCursor& PadCursor() { return GamePadMgr::Instance().GamePadCursor; }

void GamePadPanel::SetIntoCenter() { MoveTo(PadCursor().StartPos); }

void GamePadPanel::MoveTo(const Vector2& position) {
    UIRect place = cursor->UiRect();
    place.SetPositionUi(position);
    // Without a camera the cursor image still moves, but CurPos keeps its old value.
    if (const Camera* const camera = UIControl::Instance().UIRenderCamera())
        PadCursor().CurPos = camera->WorldToScreen(place.PositionWorld()).XY();
    GamePadMgr::Instance().Point();
}

Vector2 GamePadPanel::CalcCursorPosition(const Vector2& position) const {
    // Positions count from the center: in an area of 800 by 600, (450, -100) becomes (400, -100).
    const Vector2 half = area->rectTransform().Size() / 2;
    return {std::clamp(position.x, -half.x, half.x), std::clamp(position.y, -half.y, half.y)};
}

void GamePadPanel::OnUpdate() {
    const Vector2 before = cursor->UiRect().PositionUi(),
                  now = CalcCursorPosition(before + PadCursor().DeltaVector());
    if (now != before) MoveTo(now);
}

void LobbyGamepadPanel::OnInit(UIPanel&) { Explain(false); }

void LobbyGamepadPanel::OnShow() {   // the keyboard layout may have changed
    fightText->SetText(WithKeyLabels(LocalText("UI.Keys.Fight")));
    helpText->SetText(WithKeyLabels(LocalText("UI.Keys.Help")));
}

void LobbyGamepadPanel::Explain(bool show) {
    descriptionImage->SetActive(show);
    closeButton->SetActive(show);
}
