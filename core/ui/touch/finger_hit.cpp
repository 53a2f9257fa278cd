/*
 * Finds the hot area under a touch and, where that one doesn't react itself, looks for a small
 * button close by. HitByFinger() first asks the raycaster; a control that handles touches and
 * doesn't scroll is returned at once. Otherwise Nearest walks the registered areas from the top
 * down, keeps the closest candidate, and stops at the area that was hit. If no button qualifies,
 * that area is the answer.
 */
#include "core/ui/touch/finger_hit.h"
#include "core/ui/ui_root.h"

namespace GameUI {
namespace {
constexpr float finger = 70;   // width of a finger in units; a phone's screen is 720 high

template <class... Interfaces> bool Has(const SceneObject& object) {
    return std::ranges::any_of(object.Components(), [](const Ref<Component>& component) {
        return (dynamic_cast<Interfaces*>(component.get()) || ...);
    });
}

// Returns the control that scrolls when an object is dragged, which may be the object itself.
const SceneObject* ScrollOf(const SceneObject* object) {
    while (object && !Has<IUIResponseChildrenEvent>(*object)) object = object->Parent();
    return object;
}

struct Nearest {
    Vector2 point;
    const UIHotArea& hit;
    Ref<UIHotArea> area;
    float distance = 2 * finger;
    const Camera* camera = UIRoot::Instance().Camera();
    // Null unless the hit area scrolls. When set, it limits the search to controls inside that
    // same scroll.
    const SceneObject* scroll = Has<IUIResponseChildrenEvent>(hit.Owner()) ? &hit.Owner() : nullptr;

    // Returns false when it has reached the area that was hit: everything else is below that.
    bool Look(IUIHotAreaElement& element) {
        if (!element.Visiable()) return true;
        if (IUIHotAreaGroup* const group = element.AsGroup()) {
            for (const auto& below : group->Elements())
                if (below && !Look(*below.operator->().listener)) return false;
            return true;
        }
        UIHotArea* const other = element.AsHotArea();
        if (other != &hit) Try(*other);
        return other != &hit;
    }

    void Try(UIHotArea& other) {
        const auto local = ScreenPointToLocal(*other.Trans(), point, camera);
        if (!local) return;
        const Rect room = other.Trans()->Area();
        // Both are 0 inside the rectangle, and otherwise the distance to its nearest edge.
        const float x = std::max({room.x - local->x, local->x - room.x - room.w, 0.f});
        const float y = std::max({room.y - local->y, local->y - room.y - room.h, 0.f});
        // A control narrower than a finger reacts beyond its edge by half of the difference: 40
        // wide gives (70 - 40) / 2 = 15, and 70 or more gives 0. At equal distance the one found
        // first stays.
        if (x + y >= distance || x > std::max(finger - room.w, 0.f) / 2 ||
            y > std::max(finger - room.h, 0.f) / 2)
            return;
        if (!Has<IUITouchDownEvent, IUIClickEvent>(other.Owner()) || !other.Raycast(point, camera)) return;
        if (scroll && ScrollOf(&other.Owner()) != scroll) return;
        area = &other;
        distance = x + y;
    }
};
}   // namespace

Ref<UIHotArea> HitByFinger(const Vector2& screenPoint) {
    Ref<UIHotArea> hit[1];
    if (!UIHotAreaRaycaster::RaycastHotAreaNonAlloc(UIRoot::Instance().Camera(), screenPoint, hit))
        return nullptr;
    const SceneObject& owner = hit[0]->Owner();
    if (!Has<IUIResponseChildrenEvent>(owner) &&
        Has<IUITouchDownEvent, IUITouchUpEvent, IUIClickEvent, IUIDragEvent, IUICustomRaycast>(owner))
        return hit[0];
    Nearest nearest{screenPoint, *hit[0], hit[0]};
    for (const auto& screen : UIHotAreaRegistry::Instance().Elements())
        if (screen && !nearest.Look(*screen.operator->().listener)) break;
    return nearest.area;
}
}   // namespace GameUI
