#include "tools/panel_check.h"
#include "base/string_helper.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/touch/ui_interactable_component.h"
#include "core/ui/ui_root.h"

using namespace GameUI;

namespace {
// In units of the layouts, of which 720 are the height of a phone: 70 are the tip of a finger.
constexpr int finger = 70, smallestLetters = 18;

std::string PathOf(const SceneObject& object, const SceneObject& screen) {
    const SceneObject* const parent = object.Parent();
    return &object == &screen || !parent || parent == &screen ? object.Name()
                                                              : PathOf(*parent, screen) + "/" + object.Name();
}
Rect OnScreen(const RectObject& rect) {
    const auto corners = rect.WorldCorners();
    const Vector2 from = UIRoot::Instance().Camera()->WorldToScreen(corners[0]).XY();
    const Vector2 to = UIRoot::Instance().Camera()->WorldToScreen(corners[2]).XY();
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}
std::string Size(float width, float height) { return Format("{0}x{1}", int(width), int(height)); }

// A hot area may reach beyond its control, or be hit in a way of its own: so it is felt for.
int Reach(const UIHotArea& area, const Vector2& middle, const Vector2& way) {
    int reach = 0;
    while (reach < finger && area.Covers(middle + way * float(reach + 1), UIRoot::Instance().Camera()))
        ++reach;
    return reach;
}
void CheckFingers(SceneObject& screen, std::vector<ScreenFault>& faults) {
    for (const UIInteractableComponent* control : screen.GetAllBelow<UIInteractableComponent>()) {
        if (!control->Visiable() || !control->Interactable() || !control->HotArea()) continue;
        const UIHotArea& area = *control->HotArea();
        const Rect rect = OnScreen(control->rectTransform());
        const Vector2 middle{rect.x + rect.w / 2, rect.y + rect.h / 2};
        const int width = Reach(area, middle, {-1, 0}) + Reach(area, middle, {1, 0});
        const int height = Reach(area, middle, {0, -1}) + Reach(area, middle, {0, 1});
        if (std::min(width, height) < finger)
            faults.push_back({PathOf(control->Owner(), screen), "small for a finger", Size(width, height)});
    }
}

struct Written {
    Rect place;
    std::string path;
};
void CheckTexts(SceneObject& screen, std::vector<ScreenFault>& faults) {
    std::vector<Written> all;
    for (UIText* text : screen.GetAllBelow<UIText>()) {
        if (!text->Visiable() || text->text().empty()) continue;
        const Rect rect = OnScreen(text->rectTransform());
        const Vector2 room = text->rectTransform().Size();
        if (room.x <= 0 || room.y <= 0) continue;
        const std::string path = PathOf(text->Owner(), screen);
        const float scale = rect.w / room.x, letters = float(text->fontSize()) * scale;
        const float least = text->resizeTextForBestFit()
                                ? float(text->resizeTextMinSize()) / float(std::max(text->fontSize(), 1))
                                : 1;
        const Vector2 wanted{text->preferredWidth(), text->preferredHeight()};
        if (letters < smallestLetters) faults.push_back({path, "tiny letters", std::to_string(int(letters))});
        // Smaller letters save room both ways.
        const bool oneLine = room.y < 2.3f * float(text->fontSize()) * least;
        const bool cut =
            oneLine ? text->horizontalOverflow() == HorizontalWrapMode::Wrap && wanted.x * least > room.x + 2
                    : text->verticalOverflow() == VerticalWrapMode::Truncate &&
                          wanted.y * least * least > room.y + 4;
        if (cut)
            faults.push_back(
                {path, "cut",
                 Format("{0} in {1}: {2}", Size(wanted.x, wanted.y), Size(room.x, room.y), text->text())});
        const Vector2 size{std::min(wanted.x * scale, rect.w), std::min(wanted.y * scale, rect.h)};
        const Vector2 pivot = UIText::GetTextAnchorPivot(text->alignment());
        const Rect place{rect.x + (rect.w - size.x) * pivot.x, rect.y + (rect.h - size.y) * pivot.y, size.x,
                         size.y};
        for (const Written& other : all) {
            const Rect& at = other.place;
            const float wide = std::min(place.x + place.w, at.x + at.w) - std::max(place.x, at.x);
            const float high = std::min(place.y + place.h, at.y + at.h) - std::max(place.y, at.y);
            if (wide > 4 && high > 6) faults.push_back({path, "lies over", other.path});
        }
        all.push_back({place, path});
    }
}
}   // namespace

std::vector<ScreenFault> ScreenFaults(SceneObject& screen) {
    std::vector<ScreenFault> faults;
    CheckFingers(screen, faults);
    CheckTexts(screen, faults);
    return faults;
}
