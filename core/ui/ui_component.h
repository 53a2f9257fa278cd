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

// What decorates a control and lives with it: masks, meshes, sounds, hot areas. It sits on the control's
// object.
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

// What a layout places: a control, or the place of a list's row.
class IUILayoutElement {
public:
    virtual bool EnableLayout() const = 0;   // it takes part
    virtual void OnLayoutElement(const Vector2& anchor, const Vector2& position, const Vector2& size) = 0;
    virtual Vector2 OnGetElementSize(const Vector2& proposed) const = 0;

protected:
    ~IUILayoutElement() = default;
};

// Base of every control and screen. Controls form a tree of their own, in which each one is visible while it
// is active and its parent is visible. A control is initialised once, started before it is first shown, shown
// and hidden any number of times, ended and disposed; then it can be initialised again.
class UIComponent : public Component, public IUILayoutElement {
public:
    HAS_FIELDS;

    // A control from the template of that name; none, with a line in the log, when there is no such template.
    static Ref<UIComponent> CreateUIComponent(const std::string& name);
    // The callback gets it, or none; nobody does once this control has been disposed.
    using Created = Callback<void(const Ref<UIComponent>&)>;
    void CreateUIComponent(const std::string& name, const Created& callback) {
        CreateUIComponent(name, callback, loading_);
    }
    // `loading` holds the number of the load until it ends; whoever drops that list stops what it holds.
    static void CreateUIComponent(const std::string& name, const Created& callback,
                                  std::vector<int>& loading);
    // Makes an object built from a template a control of its own, with the controls below as its children.
    static Ref<UIComponent> GetUIComponentFromSceneObject(SceneObject* object);
    static Ref<UIComponent> CloneUiComponent(const SceneObject* object);
    // Ends one that came from a template; others belong to whoever made them.
    static void RecycleUIComponent(const Ref<UIComponent>& component);
    bool IsStatic() const { return isStatic_; }

    bool Initialize();
    void Dispose();

    bool Visiable() const { return visible_; }
    bool Active() const { return active_; }   // its own switch
    virtual void SetActive(bool active);
    void SetActiveWithOutRestoreView(bool active) { active_ = active; }
    void RestoreView();   // works out again what is visible, here and below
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
    // Puts it below the object of that name, or below this control's own when there is none.
    UIComponent* AddChild(UIComponent* child, std::string_view anchor);
    UIComponent* AddChild(UIComponent* child, SceneObject& anchor);
    UIComponent* AddChild(const std::string& uiName, std::string_view anchor);   // made from its template
    void RemoveChild(UIComponent* child);

    CoreUtil* Core() const { return core_; }
    void SetCore(CoreUtil* core);   // also of those below
    // The assets and timers of its core; without one, those of the whole program.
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
    // Plays an effect in front of the control, on the image that its first effect made.
    UIFxImage* PlayUIEffect(int effectId, bool async, bool nativeSize);

    // Whether it takes part as an element of a layout group.
    bool EnableLayout() const override { return active_; }
    const ListenerRef<IUILayoutGroup>& LayoutGroup() const { return layoutGroup_; }
    void SetLayoutGroup(const ListenerRef<IUILayoutGroup>& group) { layoutGroup_ = group; }
    void OnLayoutElement(const Vector2& anchor, const Vector2& position, const Vector2& size) override;
    Vector2 OnGetElementSize(const Vector2&) const override { return rectTransform().Size(); }

    void WhenResized() override;

protected:
    // What a control does at each turn of its life; each calls the one of its base.
    virtual void OnInit() {}
    virtual void OnStart() { started_ = true; }
    virtual void OnShow() {}
    virtual void OnHide() {}
    virtual void OnEnd() { started_ = false; }
    virtual void OnDispose();
    virtual void OnParentDeActiveWhileNotVisible() {}   // switched off while a parent hid it
    virtual void OnToolAdd(UIToolComponent&) {}
    virtual void OnToolRemove(UIToolComponent&) {}
    virtual void AddMissing() {}   // before its tools are collected: those it can't do without

private:
    void Call_Show();
    void Call_Hide();
    void Attach(UIToolComponent& tool);
    void DisposeInner();
    void TellDeActive();
    static void Link(SceneObject& object, UIComponent* parent);

    CoreUtil* core_ = nullptr;
    Weak<UIComponent> parent_;
    std::vector<Ref<UIComponent>> children_;
    std::vector<Ref<UIToolComponent>> tools_;
    ListenerRef<IUILayoutGroup> layoutGroup_;
    std::vector<int> loading_;   // templates on their way
    bool active_ = true, visible_ = false;
    bool told_ = false;   // whether OnShow or OnHide came last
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
