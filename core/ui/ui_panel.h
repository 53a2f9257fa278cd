#pragma once
#include "core/app/universe_ui.h"
#include "core/events/listen.h"
#include "core/ui/ctl.h"
#include "core/ui/touch/ui_hot_area_group.h"
#include "engine/render/canvas.h"

namespace GameUI {
class UIButton;
class UIPanel;

// Base class of every screen's logic. Its controls are available from OnInit on.
class UIPanelBusinessBase : public Object, public ControlOwner {
public:
    UIPanel* Proxy() const { return proxy_.get(); }
    CoreUtil* Core() const;   // panels, timers, assets, pools

    // A value that the panel was opened with this time; available from OnStart on.
    template <class T> T GetIntentValue(PanelValue<T> value) const { return GetIntent().Get(value); }
    virtual void BackUI();   // returns to the page before
    void CloseUI();

    // Shows another panel as a part of this one: in the first object named `mount`, or filling this panel if
    // no name is given. It ends with this panel or before it, so keep it as Weak<UIUniverse>.
    UIUniverse* ShowSub(const std::string& uiName, std::string_view mount = {}, const Intent& intent = {},
                        const ViewOptions& options = {});
    void HideSub(const UIUniverse* sub);
    void DestroySub(const UIUniverse* sub);

protected:
    friend class UIPanel;
    virtual void OnInit(UIPanel&) {}
    virtual void OnStart() {}   // called before it is shown for the first time
    virtual void OnShow() {}
    virtual void OnHide() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnEnd() {}
    virtual void OnDeinit() {}

    // Listens to one or more events until the panel hides:
    // Listen<&MailPanel::Refresh>(LOBBY_EMAIL_REFRESH, LOBBY_EMAIL_ADD)
    template <auto Method, class... T, class... Bus> void Listen(EventWith<T, Bus>... events) {
        ListenTo<Method>(whileShown, this, events...);
    }

    // Other subscriptions until the panel hides: player.Gold.AddListener(whileShown.bind<…>(this))
    Subscriptions whileShown;

    void DelayedBtn(UIButton& button, int milliseconds);   // disables the button for this time

private:
    const Intent& GetIntent() const;
    Weak<UIPanel> proxy_;
};

// A screen, or a separately opened part of one: the root of a layout. It is drawn on its own canvas, before
// or after other screens, and groups the hot areas inside it.
class UIPanel : public UIContainer, public IUIHotAreaGroup {
public:
    int UIType() const override { return 9; }
    Canvas* GetCanvas() const { return canvas_.get(); }
    bool IsRoot() const { return isRoot_; }   // isn't inside another panel

    // The universe that shows it. Its name determines the panel's logic.
    UIUniverse* Context() const;
    void SetContext(UIUniverse& universe);
    void SetViewLogic(const Ref<UIPanelBusinessBase>& logic);
    const Ref<UIPanelBusinessBase>& ViewLogic() const { return logic_; }

    // Called after it was placed below its parent. Screens with a higher order are on top.
    void Mount(int order);
    void UnMount();
    void SetOrder(int order) override;

    bool Visiable() const override { return UIContainer::Visiable(); }
    RectObject* Trans() const override { return &rectTransform(); }

    static UIPanel* GetRootPanel(const SceneObject& object);   // the screen that contains it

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
    void Do(void (UIPanelBusinessBase::*step)());

    Weak<UIUniverse> context_;
    Ref<UIPanelBusinessBase> logic_;
    Weak<Canvas> canvas_;
    ListenerRef<IUIHotAreaGroup> hotAreaGroup_;
    bool isRoot_ = false;
};

// Show a panel, or the panel of a template, with this logic above everything else. For tools and tests, which
// have no universes.
Ref<UIPanel> ShowPanel(const Ref<UIPanel>& panel, const Ref<UIPanelBusinessBase>& logic);
Ref<UIPanel> ShowPanel(const std::string& name, const Ref<UIPanelBusinessBase>& logic);
}   // namespace GameUI
