#include "core/panels/windows/game_pad_panel.h"
#include "core/app/ports.h"
#include "core/ui/ui_control.h"

void GamePadPanel::SetIntoCenter() {
    if (const auto* const model = Ports::GamePadMgr::GamePadCursor()) MoveTo(model->StartPos);
}
void GamePadPanel::MoveTo(const Vector2& position) {
    GameUI::UIRect place = cursor->UiRect();
    place.SetPositionUi(position);
    if (const Camera* const camera = UIControl::Instance().UIRenderCamera())
        Ports::GamePadMgr::GamePadCursor()->CurPos = camera->WorldToScreen(place.PositionWorld()).XY();
}
Vector2 GamePadPanel::CalcCursorPosition(const Vector2& position) const {
    const Vector2 half = area->rectTransform().Size() / 2;
    return {std::clamp(position.x, -half.x, half.x), std::clamp(position.y, -half.y, half.y)};
}
void GamePadPanel::OnUpdate() {
    const auto* const model = Ports::GamePadMgr::GamePadCursor();
    if (!model) return;
    const Vector2 before = cursor->UiRect().PositionUi(),
                  now = CalcCursorPosition(before + model->DeltaVector);
    if (now != before) MoveTo(now);
}
