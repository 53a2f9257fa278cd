#pragma once
#include "core/mono_singleton.h"

namespace GameUI {
class UIGraphic;
using IUICanvasElement = UIGraphic;

// The steps in which graphics are rebuilt.
enum class IUICanvasUpdate : int { Prelayout, Layout, PostLayout, PreRender, LatePreRender, MaxUpdateValue };

// Collects the graphics that must be rebuilt, and does so just before the frame is drawn: first layouts,
// parents before children, then clipping by masks, then meshes and materials.
class UICanvasUpdateRegistry : public MonoSingleton<UICanvasUpdateRegistry> {
public:
    // These return true if the element was added, and false if it was there already. While meshes are
    // rebuilt, the second one adds nothing, and logs this.
    static bool TryRegisterCanvasElementForLayoutRebuild(IUICanvasElement& element);
    static bool TryRegisterCanvasElementForGraphicRebuild(IUICanvasElement& element);
    static void UnRegisterCanvasElementForRebuild(IUICanvasElement& element);
    static bool IsRebuildingLayout() { return Instance().layout_.isPerforming; }
    static bool IsRebuildingGraphics() { return Instance().graphic_.isPerforming; }

    void Init() override;

private:
    // Waiting elements, in the order of registration. When one is removed, the last one takes its place.
    struct Queue {
        const int number;
        std::vector<Ref<IUICanvasElement>> elements{};
        bool isPerforming = false;
        bool Add(IUICanvasElement& element);
        void Remove(IUICanvasElement& element);
        void DropDestroyed(void (IUICanvasElement::*complete)());
        void Perform(std::initializer_list<IUICanvasUpdate> phases, void (IUICanvasElement::*complete)());
    };

    void PerformUpdate();
    void SortLayoutList();

    Queue layout_{0}, graphic_{1};
};
}   // namespace GameUI
