/*
 * Converts between pixels, units of the reference resolution and world units. Init has to find the
 * canvas before any scale is requested.
 */
#include "core/ui/ui_control.h"
#include "base/game_logging.h"
#include "core/ui/ui_root.h"

FIELDS(UIControl, FIELD(SafeArea))

UIControl& UIControl::Instance() {
    UIRoot::Instance();
    return MonoSingleton::Instance();
}

void UIControl::Init() {
    canvas_ = Owner().Get<Canvas>();
    if (!canvas_) GameLogging::Error("The UI has no canvas; no screen can be drawn");
}

float UIControl::DefaultScale() const {
    const Camera* camera = UIRenderCamera();
    // The camera's size is half its height: 3.6 at a reference height of 720 gives 0.01.
    return camera ? camera->orthographicSize / canvas_->referenceResolution.y * 2 : 1;
}

float UIControl::ScreenRatio() const {
    const Rect screen = GetSafeArea();
    return screenRatio_ > 0 ? screenRatio_ : screen.w / screen.h;
}

float UIControl::ResolutionRate() const {
    const Vector2& reference = canvas_->referenceResolution;
    // A screen of 2400x1080 with a reference of 1280x720 gives 2.222 / 1.778 = 1.25.
    return ScreenRatio() / (reference.x / reference.y);
}

Rect UIControl::GetSafeArea() const {
    const Vector2 screen = Engine::Get().ScreenSize();
    return {0, 0, screen.x, screen.y};
}

void UIControl::ApplySafeArea(const Rect& area) {
    const Vector2 screen = Engine::Get().ScreenSize();
    // On a screen of 2560x1440, a left inset of 100 pixels becomes 50.
    const float x = 1280 / screen.x, y = 720 / screen.y;
    SafeArea = {area.x * x, area.y * y, area.w * x, area.h * y};
}
