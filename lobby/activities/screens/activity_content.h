#pragma once
#include "core/events/listen.h"
#include "core/ui/ctl.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/lists/ui_attach_content.h"
#include "core/ui/text/ui_hyper_text.h"
#include "core/ui/ui_button.h"
#include "lobby/activities/activity.h"
#include "protocol/message.h"

namespace GameUI {
// The page of the activities panel for one activity. Each kind has a class and a template: see
// activity_kinds.cpp.
class ActivityContent : public UIContainer, public ControlOwner {
public:
    int ActID() const { return actId_; }
    void SetActivityID(int id) { actId_ = id; }
    std::vector<int> SortList;   // the entries that its rows show, in order

protected:
    // Called when the page is shown, and when the lobby has sent a new list; the activity may be gone.
    virtual void Fill() {}
    void OnInit() override;
    void OnShow() override;
    void OnHide() override;

    template <class A> A* Get() const { return ActivityManager::Instance().GetActivity<A>(actId_); }

    // Listens until the page is hidden.
    template <auto Method, class... T, class... Bus> void Listen(EventWith<T, Bus>... events) {
        ListenTo<Method>(whileShown, this, events...);
    }

    Subscriptions whileShown;

    // Shows the activity's banner, and its description, in which {0} stands for the days on which it runs.
    void ShowBanner(UIImage& image) const;
    void ShowHeading(UIHyperText& text, const std::string& suffix = {}) const;

private:
    void Refill();
    std::string Head(const std::string& suffix = {}) const;
    Subscriptions listListening_;
    Ctl<UIText> whatText{this, "WhatText", optional};   // the description, for kinds that show nothing else
    int actId_ = 0;
};

// "Daily: 11:00-14:00  17:00-20:00". Empty if there are no periods.
std::string DayPartsText(const std::vector<DayPartTime>& parts);

// Holds the panel's pages by activity id. Each is created once and kept.
class LobbyActivityContent final : public UIComponent {
public:
    void ShowActivity(int id, EActivityType type);
    void Hide();

protected:
    void OnDispose() override;

private:
    int currId_ = 0;
    std::map<int, Ref<ActivityContent>> contents_;
};
}   // namespace GameUI
