#pragma once
#include "base/callback.h"
#include "base/singleton.h"
#include "engine/render/camera.h"

namespace GameUI {
class IUIHotAreaGroup;
class UIHotArea;
class UIRectMask2D;

// Something that can be touched: a control's hot area, or a screen with several of them.
class IUIHotAreaElement {
public:
    virtual bool Visiable() const = 0;
    virtual RectObject* Trans() const = 0;

    virtual bool Covers(const Vector2& screenPoint, const Camera* camera) const {
        return ScreenPointInRect(*Trans(), screenPoint, camera);
    }

    // Only called if it covers the point.
    virtual bool Raycast(const Vector2& screenPoint, const Camera* camera) = 0;
    virtual IUIHotAreaGroup* AsGroup() { return nullptr; }
    virtual UIHotArea* AsHotArea() { return nullptr; }

    int Order() const { return order_; }   // the highest is drawn on top, and hit first
    virtual void SetOrder(int order) { order_ = order; }

protected:
    ~IUIHotAreaElement() = default;

private:
    int order_ = 0;
};

// The hot areas of one screen, and the screens within it. They are sorted when a touch is looked up.
class IUIHotAreaGroup : public IUIHotAreaElement {
public:
    using Element = ListenerRef<IUIHotAreaElement>;
    void Add(const Element& element);
    void Remove(const Element& element);
    void SetSubsDirty() { subsDirty_ = true; }
    bool SubsDirty() const { return subsDirty_; }
    void CheckDirty();
    const std::vector<Element>& Elements() const { return elements_; }   // topmost first

    IUIHotAreaGroup* AsGroup() override { return this; }
    bool Raycast(const Vector2&, const Camera*) override { return false; }

protected:
    ~IUIHotAreaGroup() = default;
    virtual void ForceSort();
    // Numbers the elements below `panel` in drawing order.
    void RefreshGroupElementsOrder(const SceneObject& panel);

private:
    std::vector<Element> elements_;
    bool subsDirty_ = false;
};

// The screens directly below the UI root.
class UIHotAreaRegistry : public Object, public TSingleton<UIHotAreaRegistry>, public IUIHotAreaGroup {
public:
    bool Visiable() const override { return true; }
    RectObject* Trans() const override { return nullptr; }

private:
    friend class OneInstance<UIHotAreaRegistry>;
    ~UIHotAreaRegistry() override = default;
};

struct UIHotAreaRaycaster {
    // Finds the hot areas under the point in the topmost screen that has any there, topmost first. Returns
    // how many were written; those that don't fit into `results` are left out.
    static int RaycastHotAreaNonAlloc(const Camera* camera, const Vector2& screenPoint,
                                      std::span<Ref<UIHotArea>> results);
};

// Finds the group that an object belongs to.
struct UIHotAreaGroupHelper {
    struct Found {
        ListenerRef<IUIHotAreaGroup> group;
        Weak<UIRectMask2D> mask;      // the nearest mask
        Weak<UIHotArea> responding;   // hot area of the nearest control that also gets its children's touches
    };

    static Found FindHotAreaGroupWithMoreInfo(const SceneObject& object);

    static ListenerRef<IUIHotAreaGroup> FindHotAreaGroup(const SceneObject& object) {
        return FindHotAreaGroupWithMoreInfo(object).group;
    }

    static ListenerRef<IUIHotAreaGroup> FindRootPanel(const SceneObject& object);   // the outermost group
};
}   // namespace GameUI
