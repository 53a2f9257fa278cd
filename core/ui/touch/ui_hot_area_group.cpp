/*
 * Keeps the touchable things of each screen in a tree of groups and finds those under a point. A
 * lookup starts at the registry and goes down depth first, and each group that is marked dirty is
 * cleaned and sorted just before it is read. Changes therefore only need to set the flag, however
 * many come between two touches. The order comes from numbers given in drawing order, and the
 * helper climbs the parents to find where an object belongs.
 */
#include "core/ui/touch/ui_hot_area_group.h"
#include "core/ui/graphics/ui_rect_mask_2d.h"
#include "core/ui/touch/ui_interactable_component.h"
#include "core/ui/ui_root.h"
#include "engine/render/canvas.h"
#include <unordered_map>

namespace GameUI {
void IUIHotAreaGroup::Add(const Element& element) {
    // Adding twice has no effect, so callers needn't check whether an element is already in the
    // group.
    if (!element || std::find(elements_.begin(), elements_.end(), element) != elements_.end()) return;
    elements_.push_back(element);
    subsDirty_ = true;
}

void IUIHotAreaGroup::Remove(const Element& element) {
    if (std::erase(elements_, element)) subsDirty_ = true;
}

void IUIHotAreaGroup::CheckDirty() {
    // The flag is cleared before sorting, so a change that is reported during the sort is kept for
    // the next lookup. Dead elements have to go first because the comparison reads their order.
    if (!std::exchange(subsDirty_, false)) return;
    std::erase_if(elements_, [](const Element& e) { return !e; });
    ForceSort();
}

void IUIHotAreaGroup::ForceSort() {
    // Elements with equal numbers stay in the order in which they were before.
    std::stable_sort(elements_.begin(), elements_.end(),
                     [](const Element& a, const Element& b) { return a->Order() > b->Order(); });
}

// Walks the tree with parents before children and earlier siblings before later ones, as they are
// drawn. For a panel with A, an inner panel and C, the numbers are 1, 2 and 3, so C is hit first.
// All elements must be alive, which CheckDirty ensures before it sorts.
void IUIHotAreaGroup::RefreshGroupElementsOrder(const SceneObject& panel) {
    std::unordered_map<const SceneObject*, IUIHotAreaElement*> byObject;
    for (const Element& e : elements_) {
        const auto element = e.operator->();
        byObject.try_emplace(element->Trans(), element.listener);
    }
    // For canvases with their own order, which are drawn above everything else on the screen.
    constexpr int canvasLift = 1 << 24;
    int order = 0;
    const auto number = [&](const auto& below, const SceneObject& object, int lift) -> void {
        for (std::size_t i = 0; i < object.ChildCount(); ++i) {
            const SceneObject& child = object.Child(i);
            const auto found = byObject.find(&child);
            if (found != byObject.end()) {
                // The count goes on under a lifted canvas: a third element there gets 16777216 +
                // 3, which is above any plain number.
                found->second->SetOrder(++order + lift);
                if (found->second->AsGroup()) continue;   // it numbers its own elements
            }
            const Canvas* const canvas = child.Get<Canvas>();
            below(below, child, canvas && canvas->overrideSorting ? canvasLift : lift);
        }
    };
    number(number, panel, 0);
}

namespace {
int Collect(IUIHotAreaElement& element, const Camera* camera, const Vector2& point,
            std::span<Ref<UIHotArea>> results) {
    if (!element.Visiable()) return 0;
    // A group isn't tested against the point itself, so elements that extend beyond their panel
    // can still be hit. Each call writes behind the results that are already there.
    if (IUIHotAreaGroup* group = element.AsGroup()) {
        group->CheckDirty();
        std::size_t count = 0;
        for (std::size_t i = 0; i < group->Elements().size() && count < results.size(); ++i)
            if (const auto& below = group->Elements()[i])
                count +=
                    std::size_t(Collect(*below.operator->().listener, camera, point, results.subspan(count)));
        return int(count);
    }
    if (results.empty() || !element.Covers(point, camera) || !element.Raycast(point, camera)) return 0;
    results[0] = element.AsHotArea();
    return 1;
}
}   // namespace

int UIHotAreaRaycaster::RaycastHotAreaNonAlloc(const Camera* camera, const Vector2& screenPoint,
                                               std::span<Ref<UIHotArea>> results) {
    UIHotAreaRegistry& registry = UIHotAreaRegistry::Instance();
    registry.CheckDirty();
    // The first screen with a hit ends the search, so areas of different screens never mix in one
    // result.
    for (std::size_t i = 0; i < registry.Elements().size(); ++i)
        if (const auto& screen = registry.Elements()[i])
            if (const int count = Collect(*screen.operator->().listener, camera, screenPoint, results))
                return count;
    return 0;
}

namespace {
bool IsUIRoot(const SceneObject& object) {
    const UIRoot* root = UIRoot::Reference();
    return root && &root->Owner() == &object;
}
}   // namespace

UIHotAreaGroupHelper::Found UIHotAreaGroupHelper::FindHotAreaGroupWithMoreInfo(const SceneObject& object) {
    Found found;
    // Starts at the parent, so a mask or scroll doesn't apply to its own hot area. Only what lies
    // below the nearest group is considered, and the first mask found is kept. Without a UI root
    // or a group above, the group stays null.
    for (const SceneObject* o = object.Parent(); o; o = o->Parent()) {
        if (IsUIRoot(*o)) {
            found.group = &UIHotAreaRegistry::Instance();
            break;
        }
        for (const Ref<Component>& c : o->Components()) {
            if (auto* group = dynamic_cast<IUIHotAreaGroup*>(c.get())) {
                found.group = {c.get(), group};
                return found;
            }
            if (auto* mask = dynamic_cast<UIRectMask2D*>(c.get()); mask && !found.mask) found.mask = mask;
            if (!found.responding && dynamic_cast<IUIResponseChildrenEvent*>(c.get()))
                if (auto* control = dynamic_cast<UIInteractableComponent*>(c.get()))
                    found.responding = control->HotArea();
        }
    }
    return found;
}

ListenerRef<IUIHotAreaGroup> UIHotAreaGroupHelper::FindRootPanel(const SceneObject& object) {
    ListenerRef<IUIHotAreaGroup> outermost;
    for (const SceneObject* o = object.Parent(); o; o = o->Parent()) {
        if (IsUIRoot(*o)) return outermost ? outermost : &UIHotAreaRegistry::Instance();
        // Each group farther up replaces the one before, so the last one found is the outermost.
        for (const Ref<Component>& c : o->Components())
            if (auto* group = dynamic_cast<IUIHotAreaGroup*>(c.get())) outermost = {c.get(), group};
    }
    return outermost;
}
}   // namespace GameUI
