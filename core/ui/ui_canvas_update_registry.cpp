/*
 * Keeps two queues of graphics, one for layouts and one for redraws, and works through both in
 * PerformUpdate(), which Init() ties to the engine's BeforeDraw event. An element stores its place
 * in each queue in queueIndexes_, with -1 for none, so duplicates are found and removals made
 * without a search. Whatever moves an element within a queue must therefore update that index.
 */
#include "core/ui/ui_canvas_update_registry.h"
#include "base/log.h"
#include "core/ui/graphics/ui_graphic.h"
#include "core/ui/graphics/ui_rect_mask_2d.h"

namespace GameUI {
namespace {
int ParentCount(const SceneObject& object) {
    int count = 0;
    for (const SceneObject* o = object.Parent(); o; o = o->Parent()) ++count;
    return count;
}
}   // namespace

void UICanvasUpdateRegistry::Init() {
    Engine::Get().BeforeDraw.Add(bind<&UICanvasUpdateRegistry::PerformUpdate>(this));
}

bool UICanvasUpdateRegistry::Queue::Add(IUICanvasElement& element) {
    int& place = element.queueIndexes_[number];
    if (place >= 0) return false;
    place = int(elements.size());
    elements.emplace_back(&element);
    return true;
}

void UICanvasUpdateRegistry::Queue::Remove(IUICanvasElement& element) {
    const int place = std::exchange(element.queueIndexes_[number], -1);
    if (place < 0) return;
    // The last element fills the gap, so nothing else moves. Removing A from A, B, C gives C the
    // index 0 and leaves C, B. If the element is itself the last, popping it is enough.
    if (elements.back().get() != &element) {
        elements.back()->queueIndexes_[number] = place;
        elements[place] = elements.back();
    }
    elements.pop_back();
}

bool UICanvasUpdateRegistry::TryRegisterCanvasElementForLayoutRebuild(IUICanvasElement& element) {
    return Instance().layout_.Add(element);
}

bool UICanvasUpdateRegistry::TryRegisterCanvasElementForGraphicRebuild(IUICanvasElement& element) {
    Queue& queue = Instance().graphic_;
    if (!queue.isPerforming) return queue.Add(element);
    EngineError("{0} requested a redraw during a redraw", GetPath(element.Owner()));
    return false;
}

void UICanvasUpdateRegistry::UnRegisterCanvasElementForRebuild(IUICanvasElement& element) {
    UICanvasUpdateRegistry* const registry = Reference();
    // With no registry, the completion methods aren't called. Otherwise they are called even for
    // an element that isn't waiting, unless that queue is performing.
    if (!registry) return;
    const auto remove = [&](Queue& queue, void (IUICanvasElement::*complete)()) {
        if (queue.isPerforming)
            return EngineError("{0} can't be removed during a redraw", GetPath(element.Owner()));
        (element.*complete)();
        queue.Remove(element);
    };
    remove(registry->layout_, &IUICanvasElement::LayoutComplete);
    remove(registry->graphic_, &IUICanvasElement::GraphicUpdateComplete);
}

void UICanvasUpdateRegistry::Queue::DropDestroyed(void (IUICanvasElement::*complete)()) {
    // Runs from the back because Remove() moves the last element into the gap: that one has been
    // checked already, so none is skipped. The local reference keeps the element for the call that
    // follows its removal.
    for (std::size_t i = elements.size(); i-- > 0;) {
        const Ref<IUICanvasElement> element = elements[i];
        if (element) continue;
        Remove(*element);
        (element.get()->*complete)();
    }
}

// If an element fails, this is logged, and the others continue.
void UICanvasUpdateRegistry::Queue::Perform(std::initializer_list<IUICanvasUpdate> phases,
                                            void (IUICanvasElement::*complete)()) {
    if (elements.empty()) return;
    isPerforming = true;
    // The size is read again at each step, so an element registered for layout during a layout
    // phase joins that phase and the later ones, but misses the earlier ones.
    for (const IUICanvasUpdate phase : phases)
        for (std::size_t i = 0; i < elements.size(); ++i)
            if (const Ref<IUICanvasElement> element = elements[i])
                Guard(*element, [&] { element->Rebuild(phase); });
    for (std::size_t i = 0; i < elements.size(); ++i) {
        const Ref<IUICanvasElement> element = elements[i];
        element->queueIndexes_[number] = -1;
        Guard(*element, [&] { (element.get()->*complete)(); });
    }
    elements.clear();
    isPerforming = false;
}

void UICanvasUpdateRegistry::SortLayoutList() {
    auto& elements = layout_.elements;
    std::stable_sort(elements.begin(), elements.end(),
                     [](auto& a, auto& b) { return ParentCount(a->Owner()) < ParentCount(b->Owner()); });
    // Remove() relies on these indexes, and sorting has moved the elements. If they had 2, 0 and 1
    // parents, the first one's index goes from 0 to 2.
    for (std::size_t i = 0; i < elements.size(); ++i) elements[i]->queueIndexes_[layout_.number] = int(i);
}

void UICanvasUpdateRegistry::PerformUpdate() {
    using enum IUICanvasUpdate;
    LayoutRebuilder::Rebuild();
    // Destroyed elements must go before the sort, which reads the owner of what it compares.
    layout_.DropDestroyed(&IUICanvasElement::LayoutComplete);
    graphic_.DropDestroyed(&IUICanvasElement::GraphicUpdateComplete);
    SortLayoutList();
    layout_.Perform({Prelayout, Layout, PostLayout}, &IUICanvasElement::LayoutComplete);
    UIClipperRegistry::instance().Cull();
    graphic_.Perform({PreRender, LatePreRender}, &IUICanvasElement::GraphicUpdateComplete);
}
}   // namespace GameUI
