#pragma once
#include "base/subscriptions.h"
#include "core/app/universe_ui.h"
#include "core/ui/ctl.h"
#include "core/ui/touch/ui_hot_area_group.h"
#include "engine/render/canvas.h"

namespace GameUI {
class UIButton;
class UIPanel;

// Base of every screen's logic. Its controls are there from OnInit on.
class UIPanelBusinessBase : public Object, public ControlOwner {
public:
    UIPanel* Proxy() const { return proxy_.get(); }
    CoreUtil* Core() const;   // panels, timers, assets, pools

    // What the panel was opened with this time; from OnStart on.
    template <class T> T GetIntentValue(std::string_view key) const { return GetIntent().Get<T>(key); }
    virtual void BackUI();   // to the page before
    void CloseUI();

    // Shows another panel as a part of this one: in its first object of that name; without a name, it fills
    // this one. It ends with this one, or before. Keep it as Weak<UIUniverse>.
    UIUniverse* ShowSub(const std::string& uiName, std::string_view mount = {}, const Intent& intent = {},
                        const ViewOptions& options = {});
    void HideSub(const UIUniverse* sub);
    void DestroySub(const UIUniverse* sub);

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

    // Hears an event of UIEventManager until the panel hides:
    // Listen<&MailPanel::Refresh>(LOBBY_EMAIL_REFRESH)
    template <auto Method> void Listen(int event) {
        Listen(event, whileShown.bind<Method>(static_cast<typename MethodOf<Method>::Class*>(this)));
    }
    // Until the panel hides: player.Gold.AddListener(whileShown.bind<…>(this))
    Subscriptions whileShown;

    void DelayedBtn(UIButton& button, int milliseconds);   // so long it can't be pressed

private:
    const Intent& GetIntent() const;
    static void Listen(int event, const Callback<void(const EventArg&)>& listener);
    Weak<UIPanel> proxy_;
};

// A screen, or a part of one that comes and goes by itself: the root of a layout. It is drawn on a canvas of
// its own, before or after other screens, and groups the hot areas in it.
class UIPanel : public UIContainer, public IUIHotAreaGroup {
public:
    int UIType() const override { return 9; }
    Canvas* GetCanvas() const { return canvas_.get(); }
    bool IsRoot() const { return isRoot_; }   // no other panel is around it

    // The universe that shows it; its name says which logic the panel has.
    UIUniverse* Context() const;
    void SetContext(UIUniverse& universe);
    void SetViewLogic(const Ref<UIPanelBusinessBase>& logic);
    const Ref<UIPanelBusinessBase>& ViewLogic() const { return logic_; }

    // Called after it was put where it stands. Of two screens, that of the higher order is on top.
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
    void Do(void (UIPanelBusinessBase::*step)());

    Weak<UIUniverse> context_;
    Ref<UIPanelBusinessBase> logic_;
    Weak<Canvas> canvas_;
    ListenerRef<IUIHotAreaGroup> hotAreaGroup_;
    bool isRoot_ = false;
};

// Shows a panel, or that of the template of that name, with this logic above all that is there. For tools and
// tests, which have no universes.
Ref<UIPanel> ShowPanel(const Ref<UIPanel>& panel, const Ref<UIPanelBusinessBase>& logic);
Ref<UIPanel> ShowPanel(const std::string& name, const Ref<UIPanelBusinessBase>& logic);
}   // namespace GameUI
