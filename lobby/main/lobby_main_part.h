#pragma once
#include "core/app/universe_classes.h"
#include "core/panels/panel.h"
#include "lobby/common/red_point_mgr.h"

namespace GameUI {
// A group of controls on the lobby's main screen, with their logic. The screen passes its own life cycle on
// to its parts: see UIPanelBusinessBase.
class LobbyMainPart : public Object, public ControlOwner {
public:
    explicit LobbyMainPart(const UIPanelBusinessBase& screen) : screen_(screen) {}

    void Init(UIPanel& panel) {
        BindControls(panel);
        OnInit(panel);
    }

    virtual void OnStart() {}
    virtual void OnShow() {}
    virtual void OnUpdate() {}
    virtual void OnHide() {}

    void Hide() {
        whileShown.Clear();
        OnHide();
    }

    void End() { whileStarted.Clear(); }

protected:
    using Button = Ctl<UIButton>;
    using Image = Ctl<UIImage>;
    using Text = Ctl<UIText>;

    virtual void OnInit(UIPanel&) {}
    CoreUtil& Core() const { return *screen_.Core(); }
    void Open(const std::string& panel, const Intent& intent = {}) const { Core().UI().Show(panel, intent); }

    // whileStarted continues while the screen is hidden; whileShown ends then.
    Subscriptions whileStarted, whileShown;

    template <auto Method, class... T, class... Bus>
    void Listen(Subscriptions& subscriptions, EventWith<T, Bus>... events) {
        ListenTo<Method>(subscriptions, this, events...);
    }

    // Calls the method with the value, now and whenever it changes. Does nothing for null.
    template <auto Method, class T> void Follow(Subscriptions& subscriptions, TSimpleNotifier<T>* value) {
        if (value) value->AddListener(subscriptions.bind<Method>(Me<Method>()));
    }

    static bool IsLit(RedPointType type) { return RedPointMgr::Instance().GetRedTypeState(type); }

private:
    template <auto Method> auto* Me() { return static_cast<typename MethodOf<Method>::Class*>(this); }
    const UIPanelBusinessBase& screen_;
};
}   // namespace GameUI
