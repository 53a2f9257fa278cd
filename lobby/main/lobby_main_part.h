#pragma once
#include "base/event_with.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel.h"
#include "lobby/home/red_point_mgr.h"

// A group of controls on the lobby's main screen, with their logic. The screen passes its own life cycle on
// to its parts: see UIPanelBusinessBase.
class LobbyMainPart : public Object, public GameUI::ControlOwner {
public:
    explicit LobbyMainPart(const GameUI::UIPanelBusinessBase& screen) : screen_(screen) {}

    void Init(GameUI::UIPanel& panel) {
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
    template <class T> using Ctl = GameUI::Ctl<T>;
    using Button = Ctl<GameUI::UIButton>;
    using Image = Ctl<GameUI::UIImage>;
    using Text = Ctl<GameUI::UIText>;

    virtual void OnInit(GameUI::UIPanel&) {}
    CoreUtil& Core() const { return *screen_.Core(); }
    void Open(const std::string& panel, const Intent& intent = {}) const { Core().UI().Show(panel, intent); }

    // whileStarted continues while the screen is hidden; whileShown ends then.
    Subscriptions whileStarted, whileShown;
    template <auto Method> void Listen(Subscriptions& until, EventFor<Method> event) {
        UIEventManager::Instance().AddEventListener(event, until.bind<Method>(Me<Method>()));
    }
    // Calls the method with the value, now and whenever it changes. Does nothing for null.
    template <auto Method, class T> void Follow(Subscriptions& until, TSimpleNotifier<T>* value) {
        if (value) value->AddListener(until.bind<Method>(Me<Method>()));
    }
    static bool IsLit(RedPointType type) { return RedPointMgr::Instance().GetRedTypeState(type); }

private:
    template <auto Method> auto* Me() { return static_cast<typename MethodOf<Method>::Class*>(this); }
    const GameUI::UIPanelBusinessBase& screen_;
};
