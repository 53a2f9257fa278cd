/*
 * Drives the life of an activity's page and keeps the panel's pages by activity id. Showing a page
 * subscribes it to the lobby's list response and fills it; each new response fills it again, and
 * hiding drops both sets of subscriptions. The panel's holder creates a page the first time its id
 * is shown, then only switches it on and off until it is disposed.
 */
#include "lobby/activities/screens/activity_content.h"
#include "base/game_logging.h"
#include "base/string_helper.h"
#include "engine/text/localization.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/activities/activity_kinds.h"
#include "lobby/activities/events.h"
#include "net/ask_lobby.h"

namespace GameUI {
void ActivityContent::OnInit() {
    UIContainer::OnInit();
    BindControls(*this);
}

void ActivityContent::OnShow() {
    UIContainer::OnShow();
    ListenTo<&ActivityContent::Refill>(listListening_, this, LobbyEvent::ACTIVITY_QUERY_RESPONSE);
    Refill();
}

void ActivityContent::Refill() {
    // Fill subscribes anew each time, so the old subscriptions must go first, or one event would
    // call the same handler twice after a second fill.
    whileShown.Clear();
    if (whatText) whatText->SetText(Head());
    Fill();
}

void ActivityContent::OnHide() {
    listListening_.Clear();
    whileShown.Clear();
    UIContainer::OnHide();
}

void ActivityContent::ShowBanner(UIImage& image) const {
    const Activity* const activity = Get<Activity>();
    const auto* const data = activity ? activity->Data<ActivityImageData>() : nullptr;
    if (data) image.SetSprite(data->imgPath);
}

std::string ActivityContent::Head(const std::string& suffix) const {
    const Activity* const activity = Get<Activity>();
    if (!activity) return "";
    const std::string days = ActivityHelper::FormatDays(activity->StartTime, activity->EndTime);
    return StringHelper::Format(activity->Data().Description(), days + suffix);
}

void ActivityContent::ShowHeading(UIHyperText& text, const std::string& suffix) const {
    if (const std::string head = Head(suffix); !head.empty()) text.SetText(head);
}

std::string DayPartsText(const std::vector<DayPartTime>& parts) {
    if (parts.empty()) return "";
    std::string times;
    for (const DayPartTime& part : parts)
        times += (times.empty() ? "" : "  ") + ActivityHelper::FormatDayPartTime(part.begin, false) + '-' +
                 ActivityHelper::FormatDayPartTime(part.end, false);
    return LocalText("Chat.Line", LocalText("Common.EveryDay"), times);
}

void LobbyActivityContent::ShowActivity(int id, EActivityType type) {
    // Showing the id that is already current skips the hiding, so the page does not go off and on
    // again.
    if (id != currId_) Hide();
    currId_ = id;
    // A failed creation leaves a null entry here, so the next call for that id tries again.
    Ref<ActivityContent>& content = contents_[id];
    if (!content) {
        const char* const name = ActivityDataMgr::ContentOf(type);
        const Ref<UIComponent> component = name ? CreateUIComponent(name) : nullptr;
        content = dynamic_cast<ActivityContent*>(component.get());
        if (!content) {
            if (component) RecycleUIComponent(component);
            return GameLogging::Error("Can't create the page of activity {0}", id);
        }
        content->SetName(Format("{0}_{1}", name, id));
        content->SetActivityID(id);
        AddChild(content.get(), "");
    }
    content->SetActive(true);
}

void LobbyActivityContent::Hide() {
    // The id is set to 0 before the lookup. When no page is current this looks up id 0, which
    // leaves a null entry, so the loop in OnDispose has to check for null.
    if (const Ref<ActivityContent> content = contents_[std::exchange(currId_, 0)]) content->SetActive(false);
}

void LobbyActivityContent::OnDispose() {
    UIComponent::OnDispose();
    for (const auto& [id, content] : std::exchange(contents_, {}))
        if (content) RecycleUIComponent(content);
}
}   // namespace GameUI
