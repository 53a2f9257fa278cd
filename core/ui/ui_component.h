#pragma once
#include "base/callback.h"
#include "core/ui/ui_rect.h"

class CoreRes;
class CoreUtil;
class TimerManagerBase;

namespace GameUI {
class IUILayoutGroup;
class UIComponent;
class UIFxImage;

// Base class of what extends a control and lives with it: masks, meshes, sounds, hot areas. It sits on the
// control's object.
class UIToolComponent : public Component {
public:
    UIComponent* GetUiComponent() const { return host_.get(); }
    bool Visiable() const;

    virtual void OnInit(UIComponent& host) { host_ = &host; }
    virtual void OnStart() {}
    virtual void OnEnd() {}
    virtual void OnShow() {}
    virtual void OnHide() {}
    virtual void OnDispose() { host_ = {}; }
    virtual void OnSiblingChanged() {}
    virtual void OnUpdate(float) {}

private:
    Weak<UIComponent> host_;
};

// Something that a layout places: a control, or the cell of a list's row.
class IUILayoutElement {
public:
    virtual bool EnableLayout() const = 0;   // whether it takes part
    virtual void OnLayoutElement(const Vector2& anchor, const Vector2& position, const Vector2& size) = 0;
    virtual Vector2 OnGetElementSize(const Vector2& proposed) const = 0;

protected:
    ~IUILayoutElement() = default;
};

// Base class of every control and screen. Controls form their own tree, in which each one is visible while it
// is active and its parent is visible. A control is initialized once, started before it is first shown, shown
// and hidden any number of times, ended and disposed; then it can be initialized again.
class UIComponent : public Component, public IUILayoutElement {
public:
    HAS_FIELDS;

    // Creates a control from the template with that name. Returns null if there is no such template, which is
    // logged.
    static Ref<UIComponent> CreateUIComponent(const std::string& name);
    // The callback gets the control, or null. It isn't called after this control has been disposed.
    using Created = Callback<void(const Ref<UIComponent>&)>;

    void CreateUIComponent(const std::string& name, const Created& callback) {
        CreateUIComponent(name, callback, loading_);
    }

    // `loading` holds the number of the load until it ends. Its owner must stop the remaining loads before
    // dropping it.
    static void CreateUIComponent(const std::string& name, const Created& callback,
                                  std::vector<int>& loading);
    // Turns an object created from a template into a separate control, with the controls below it as its
    // children.
    static Ref<UIComponent> GetUIComponentFromSceneObject(SceneObject* object);
    static Ref<UIComponent> CloneUiComponent(const SceneObject* object);
    // Ends a control that was created from a template; others belong to their creator.
    static void RecycleUIComponent(const Ref<UIComponent>& component);
    bool IsStatic() const { return isStatic_; }

    bool Initialize();
    void Dispose();

    bool Visiable() const { return visible_; }
    bool Active() const { return active_; }   // its own switch, whatever its parents do
    virtual void SetActive(bool active);
    void MarkActive(bool active) { active_ = active; }
    void RestoreView();   // updates what is visible, here and below
    bool Started() const { return started_; }

    const std::string& Name() const { return Owner().Name(); }
    void SetName(std::string name) { Owner().SetName(std::move(name)); }
    virtual int UIType() const { return -1; }
    RectObject& rectTransform() const { return OwnerRect(); }
    UIRect UiRect() { return UIRect(*this); }
    void SetPosition(float x, float y, float z) { Owner().SetPosition({x, y, z}); }

    UIComponent* Parent() const { return parent_.get(); }
    const std::vector<Ref<UIComponent>>& Children() const { return children_; }
    bool HasChild(const UIComponent* child) const;
    // Places the child below the object with that name, or below this control's own object if there is none.
    UIComponent* AddChild(UIComponent* child, std::string_view anchor);
    UIComponent* AddChild(UIComponent* child, SceneObject& anchor);
    UIComponent* AddChild(const std::string& uiName, std::string_view anchor);   // created from its template
    void RemoveChild(UIComponent* child);

    CoreUtil* Core() const { return core_; }
    void SetCore(CoreUtil* core);   // also applies to all controls below
    // The assets and timers of its core, or those of the whole program if it has none.
    CoreRes& Resource() const;
    TimerManagerBase& Timer() const;

    template <class T> T& AddTool() {
        T& tool = Owner().Add<T>();
        Attach(tool);
        return tool;
    }

    template <class T> T* GetTool() const {
        for (const Ref<UIToolComponent>& tool : tools_)
            if (T* found = dynamic_cast<T*>(tool.get())) return found;
        return nullptr;
    }

    template <class T> std::vector<T*> GetTools() const {
        std::vector<T*> found;
        for (const Ref<UIToolComponent>& tool : tools_)
            if (T* t = dynamic_cast<T*>(tool.get())) found.push_back(t);
        return found;
    }

    void RemoveTool(UIToolComponent* tool);
    void OnSiblingChanged();

    virtual void OnUpdate(float elapse);
    // Plays an effect in front of the control. All its effects use the same image.
    UIFxImage* PlayUIEffect(int effectId, bool async = false, bool nativeSize = true);

    // Whether a layout group places it.
    bool EnableLayout() const override { return active_; }
    const ListenerRef<IUILayoutGroup>& LayoutGroup() const { return layoutGroup_; }
    void SetLayoutGroup(const ListenerRef<IUILayoutGroup>& group) { layoutGroup_ = group; }
    void OnLayoutElement(const Vector2& anchor, const Vector2& position, const Vector2& size) override;
    Vector2 OnGetElementSize(const Vector2&) const override { return rectTransform().Size(); }

    void WhenResized() override;

protected:
    // Called during a control's life. Each must call the version of its base class. If one throws, perhaps
    // because the layout lacks something, this is logged, and the rest of the screen continues.
    virtual void OnInit() {}
    virtual void OnStart() { started_ = true; }
    virtual void OnShow() {}
    virtual void OnHide() {}
    virtual void OnEnd() { started_ = false; }
    virtual void OnDispose();
    virtual void OnDeactivatedWhileHidden() {}   // deactivated while a parent hides it
    virtual void OnToolAdd(UIToolComponent&) {}
    virtual void OnToolRemove(UIToolComponent&) {}
    virtual void AddMissing() {}   // called before its tools are collected, to add those that it needs

private:
    void Call_Show();
    void Call_Hide();
    void Take(void (UIComponent::*step)(), void (UIToolComponent::*toolStep)());
    void Attach(UIToolComponent& tool);
    void DisposeInner();
    void NotifyDeactivated();
    static void Link(SceneObject& object, UIComponent* parent);

    CoreUtil* core_ = nullptr;
    Weak<UIComponent> parent_;
    std::vector<Ref<UIComponent>> children_;
    std::vector<Ref<UIToolComponent>> tools_;
    ListenerRef<IUILayoutGroup> layoutGroup_;
    std::vector<int> loading_;   // templates being loaded
    bool active_ = true, visible_ = false;
    bool wasShown_ = false;   // OnShow was called last, not OnHide
    bool init_ = false, begun_ = false, started_ = false;
    bool isStatic_ = true;
};

// Places the controls that belong to it.
class IUILayoutGroup {
public:
    virtual void OnElementDirty(UIComponent& element) = 0;

protected:
    ~IUILayoutGroup() = default;
};
}   // namespace GameUI
