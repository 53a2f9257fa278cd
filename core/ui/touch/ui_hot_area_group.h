#pragma once
#include "base/callback.h"
#include "base/singleton.h"
#include "engine/render/camera.h"

namespace GameUI {
class IUIHotAreaGroup;
class UIHotArea;
class UIRectMask2D;

// Where fingers can hit something: a control's hot area, or a screen full of them.
class IUIHotAreaElement {
public:
    virtual bool Visiable() const = 0;
    virtual RectObject* Trans() const = 0;
    virtual bool Covers(const Vector2& screenPoint, const Camera* camera) const {
        return ScreenPointInRect(*Trans(), screenPoint, camera);
    }
    virtual bool Raycast(const Vector2& screenPoint, const Camera* camera) = 0;   // where it covers the point
    virtual IUIHotAreaGroup* AsGroup() { return nullptr; }
    virtual UIHotArea* AsHotArea() { return nullptr; }

    int Order() const { return order_; }   // the highest is drawn on top, and hit first
    virtual void SetOrder(int order) { order_ = order; }

protected:
    ~IUIHotAreaElement() = default;

private:
    int order_ = 0;
};

// The hot areas of one screen, and the screens within it, sorted when somebody next asks where a finger is.
class IUIHotAreaGroup : public IUIHotAreaElement {
public:
    using Element = ListenerRef<IUIHotAreaElement>;
    void Add(const Element& element);
    void Remove(const Element& element);
    void SetSubsDirty() { subsDirty_ = true; }
    bool SubsDirty() const { return subsDirty_; }
    void CheckDirty();
    const std::vector<Element>& Elements() const { return elements_; }   // the topmost first

    IUIHotAreaGroup* AsGroup() override { return this; }
    bool Raycast(const Vector2&, const Camera*) override { return false; }

protected:
    ~IUIHotAreaGroup() = default;
    virtual void ForceSort();
    void RefreshGroupElementsOrder(const SceneObject& panel);   // as they are drawn, below that object

private:
    std::vector<Element> elements_;
    bool subsDirty_ = false;
};

// The screens that stand on the UI root itself.
class UIHotAreaRegistry : public Object, public TSingleton<UIHotAreaRegistry>, public IUIHotAreaGroup {
public:
    bool Visiable() const override { return true; }
    RectObject* Trans() const override { return nullptr; }

private:
    friend class OneInstance<UIHotAreaRegistry>;
    ~UIHotAreaRegistry() override = default;
};

struct UIHotAreaRaycaster {
    // Which hot areas of the topmost screen that has any there lie under the point, the topmost first.
    // Returns how many it wrote; what finds no room is left out.
    static int RaycastHotAreaNonAlloc(const Camera* camera, const Vector2& screenPoint,
                                      std::span<Ref<UIHotArea>> results);
};

// Finds where an object belongs among the groups above it.
struct UIHotAreaGroupHelper {
    struct Found {
        ListenerRef<IUIHotAreaGroup> group;
        Weak<UIRectMask2D> mask;      // the nearest one
        Weak<UIHotArea> responding;   // of the nearest control that takes part in its children's touches
    };
    static Found FindHotAreaGroupWithMoreInfo(const SceneObject& object);
    static ListenerRef<IUIHotAreaGroup> FindHotAreaGroup(const SceneObject& object) {
        return FindHotAreaGroupWithMoreInfo(object).group;
    }
    static ListenerRef<IUIHotAreaGroup> FindRootPanel(const SceneObject& object);   // the outermost one
};
}   // namespace GameUI
