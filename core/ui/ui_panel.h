#pragma once
#include "core/ui/ctl.h"
#include "core/ui/ui_hot_area_group.h"
#include "engine/render/canvas.h"

namespace GameUI {
class UIPanel;

// Base of every screen's logic. Its controls are there from OnInit on.
class UIPanelBusinessBase : public Object, public ControlOwner {
public:
    UIPanel* Proxy() const { return proxy_.get(); }
    CoreUtil* Core() const;

protected:
    friend class UIPanel;
    virtual void OnInit(UIPanel&) {}
    virtual void OnStart() {}   // before it is shown for the first time
    virtual void OnShow() {}
    virtual void OnHide() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnEnd() {}
    virtual void OnDeinit() {}

private:
    Weak<UIPanel> proxy_;
};

// A screen, or a part of one that comes and goes by itself: the root of a layout. It is drawn on a canvas of
// its own, before or after other screens, and groups the hot areas in it.
class UIPanel : public UIContainer, public IUIHotAreaGroup {
public:
    int UIType() const override { return 9; }
    Canvas* GetCanvas() const { return canvas_.get(); }
    bool IsRoot() const { return isRoot_; }   // no other panel is around it

    // TODO(core/app): SetContext makes it, by the name of the universe that shows this panel.
    void SetViewLogic(const Ref<UIPanelBusinessBase>& logic);
    const Ref<UIPanelBusinessBase>& ViewLogic() const { return logic_; }

    // After it was put where it stands. Of two screens, that of the higher order is on top.
    void Mount(int order);
    void UnMount();
    void SetOrder(int order) override;

    bool Visiable() const override { return UIContainer::Visiable(); }
    RectObject* Trans() const override { return &rectTransform(); }

    static UIPanel* GetRootPanel(const SceneObject& object);   // the screen that it stands in

    void EveryFrame() override;
    void EveryFrameLate() override;
    void OnUpdate(float elapse) override;
    void WhenDestroyed() override { UnMount(); }

protected:
    void OnInit() override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnEnd() override;
    void OnDispose() override;
    void ForceSort() override;

private:
    void OnOrderChange();

    Ref<UIPanelBusinessBase> logic_;
    Weak<Canvas> canvas_;
    ListenerRef<IUIHotAreaGroup> hotAreaGroup_;
    bool isRoot_ = false;
};

// Shows a panel, or that of the layout assets/ui/NAME.layout, with this logic above all that is there.
// TODO(core/app): UIUniverseManager::Show.
Ref<UIPanel> ShowPanel(const Ref<UIPanel>& panel, const Ref<UIPanelBusinessBase>& logic);
Ref<UIPanel> ShowPanel(const std::string& name, const Ref<UIPanelBusinessBase>& logic);
}   // namespace GameUI
