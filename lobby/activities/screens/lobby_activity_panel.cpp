/*
 * Runs the activity panel, where choosing a title fills the tabs and choosing a tab fills the
 * content beside them. OnShow builds titleTypes_ and activities_ and selects a title; the title
 * row calls OnTitleSelected, which builds tabIds_ and selects a tab; the tab row then calls
 * OnSwitchShowActivity or OnSwitchShowNotice. Rows look up their entry in the panel's vectors, so
 * a vector has to be set before its list is shown. Red point events redraw rows without selecting
 * anything again. An unread notice is requested from the lobby and drawn when an event reports its
 * contents.
 */
#include "lobby/activities/screens/lobby_activity_panel.h"
#include "base/numbers.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "lobby/activities/events.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/mail/events.h"
#include "lobby/rooms/events.h"
#include "net/ask_lobby.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/messages/notices.h"
#include <numeric>

namespace GameUI {
namespace Event = LobbyEvent;
static ActivityManager& Activities() { return ActivityManager::Instance(); }

// Gives an empty string for a type that has no entry among its texts, so the key of its tab is
// then empty too.
static std::string NameOf(EActivityType type) {
    for (const EnumText& text : EnumTexts(type))
        if (text.value == int(type)) return text.name;
    return "";
}

// ---- Titles and tabs

void LobbyActivityPanel::TitleListItemBusiness::OnRefresh() {
    // Indexed by the numeric value of the title, so these rows have to stay in the order of
    // ETitleType: Novice is 1 and picks the second row.
    constexpr struct {
        const char *key, *text;
        RedPointType red;
    } kinds[] = {{"Daily", "Activity.DayActivity", RedPointType::ActivityDay},
                 {"Novice", "Activity.NoviceActivity", RedPointType::ActivityNewReward},
                 {"Notice", "Activity.GameNotice", RedPointType::ActivityNotice}};
    const auto title = Entry(panel.titleTypes_);
    if (!title) return redImage->SetActive(false);
    const auto& kind = kinds[int(*title)];
    Item()->Key = kind.key;
    titleText->SetText(LocalText(kind.text));
    redImage->SetActive(RedPointMgr::Instance().GetRedTypeState(kind.red));
}

void LobbyActivityPanel::TitleListItemBusiness::OnSelected(bool selected) {
    selectedImage->SetActive(selected);
    if (!selected) return;
    // The exchange returns the old value and sets the flag, so the first selection after OnShow is
    // silent and later ones are heard. playedTitleSound_ has to be set before OnTitleSelected is
    // called below, because the tab selected there reads it to stay silent.
    if (std::exchange(panel.playsTitleSounds_, true)) {
        panel.playedTitleSound_ = true;
        WwiseHelper::PostUISoundEvent("ui_all_top_toggle");
    }
    if (const auto title = Entry(panel.titleTypes_)) panel.OnTitleSelected(*title);
}

void LobbyActivityPanel::ListTabItemBusiness::Show(const std::string& name, bool isLimited, bool hasRedPoint,
                                                   const std::string& key) {
    normalNameText->SetText(name);
    highlightNameText->SetText(name);
    limitedImage->SetActive(isLimited);
    redImage->SetActive(hasRedPoint);
    Item()->Key = key;
}

void LobbyActivityPanel::ListTabItemBusiness::OnRefresh() {
    const auto shown = Entry(panel.tabIds_);
    if (!shown) return;
    const int id = *shown;
    if (panel.title_ == ETitleType::Notice) {
        if (const auto* const notice = NoticeMgr::Instance().Item(id))
            Show(notice->name, false, !notice->IsRead(), std::to_string(id));
    } else if (const Activity* const activity = Activities().GetActivity(id)) {
        // GetRedTypeState takes no id, so the state is set for this activity just before it is
        // read for the tab.
        RedPointMgr::Instance().SetListItemRedPoint(RedPointType::ActivityDayIndex, id);
        Show(activity->Data().Name(), activity->IsLimitedTime,
             RedPointMgr::Instance().GetRedTypeState(RedPointType::ActivityDayIndex),
             NameOf(activity->Data().type));
    }
}

void LobbyActivityPanel::ListTabItemBusiness::OnSelected(bool selected) {
    selectedEffect->SetActive(selected);
    highlightNameText->SetActive(selected);
    normalNameText->SetActive(!selected);
    if (!selected) return;
    if (const auto shown = Entry(panel.tabIds_)) {
        // Remembered so that OnShow can select the same tab when the panel comes back.
        const int id = panel.tab_ = *shown;
        if (panel.title_ == ETitleType::Notice)
            panel.OnSwitchShowNotice(id);
        else
            panel.OnSwitchShowActivity(id);
    }
    // After a title's sound, the tab that comes with it is silent and uses up playedTitleSound_,
    // so the next tab the player picks is heard again.
    if (std::exchange(panel.playsTabSounds_, true) && !std::exchange(panel.playedTitleSound_, false))
        WwiseHelper::PostUISoundEvent("ui_all_left_toggle");
}

// ---- The panel

void LobbyActivityPanel::OnShow() {
    Listen<&This::RefreshTitles>(Event::ACTIVITY_MGR_RED_POINT_CHANGE);
    Listen<&This::OnNoticeTabRedPointChanged>(Event::SHOW_MAIN_PANEL_REDIMAGE);
    Listen<&This::ShowNoticeContentText>(Event::SHOW_NOTICE_CONTENT_DATA);
    Listen<&This::RefreshTabs>(Event::ACTIVITY_RED_POINT_CHANGE);
    Listen<&This::OnMonthlyCardRewardUISkip>(Event::MONTHLYCARDREWARDS_UISKIP);
    Listen<&This::OnPayRewardUISkip>(Event::PAYREWARD_UISKIP);

    specialId_ = GetIntentValue(shownActivityId);
    // The activity noted when the player left for another screen counts only if the caller asked
    // for none. Reading it clears it, so it affects a single opening.
    if (specialId_ == 0) specialId_ = int(std::exchange(activityToReopen_, {}));
    playsTitleSounds_ = playsTabSounds_ = playedTitleSound_ = false;
    const Activity* const special = Activities().GetActivity(specialId_);
    // The exchange stands first so that the flag is cleared even when a particular activity was
    // asked for; after the && it could survive until a later opening.
    const bool isReturning = std::exchange(hiddenByScreen_, false) && specialId_ == 0;
    // This is an activity id or the index of a notice, depending on title_, which still holds the
    // title from before the panel was hidden.
    if (isReturning) specialId_ = tab_;

    activities_.clear();
    titleTypes_.clear();
    int chosenIndex = 0;
    constexpr std::pair<ETitleType, EActivityFamily> families[] = {
        {ETitleType::Daily, EActivityFamily::Daily}, {ETitleType::Novice, EActivityFamily::Novice}};
    for (const auto& [title, family] : families) {
        std::vector<int> open = Activities().GetOpenActivities(family);
        if (open.empty()) continue;
        // The sort is stable, so activities with equal sortOrder stay in the order in which
        // GetOpenActivities gave them.
        std::ranges::stable_sort(open, {},
                                 [](int id) { return Activities().GetActivity(id)->Data().sortOrder; });
        // The size before push_back is the position that this title is about to take. Titles
        // without open activities are skipped, so positions can differ from enum values: with only
        // Novice open, titleTypes_ becomes {Novice, Notice}, and Novice sits at 0 although its
        // value is 1.
        if (isReturning ? title == title_ : special && special->Data().family == family)
            chosenIndex = int(titleTypes_.size());
        activities_[title] = std::move(open);
        titleTypes_.push_back(title);
    }
    if (isReturning && title_ == ETitleType::Notice) chosenIndex = int(titleTypes_.size());
    // Notices are added even when there are none, so the list has a title to select when no
    // activity is open.
    titleTypes_.push_back(ETitleType::Notice);
    titleList->Show(titleTypes_);
    titleList->UnSelect();
    titleList->SelectAtIndex(chosenIndex);
}

void LobbyActivityPanel::OnClose() {
    // Set before BackUI, so that OnHide can tell closing by the player from being covered by
    // another screen.
    isClosing_ = true;
    BackUI();
}

void LobbyActivityPanel::OnHide() {
    // Hiding without OnClose marks the panel to reopen on the same title and tab. The exchange
    // resets isClosing_ for the next time.
    hiddenByScreen_ = !std::exchange(isClosing_, false);
    Raise(Event::PUSH_EVALUATE_NOTIFY);
    activityContent->Hide();
    Core()->Timer().RemoveTimer(std::exchange(timer_, nullptr));
    // The player came from the window that announced a new level, and continues from there.
    if (GetIntentValue(shownActivityId) == int(EActivityType::NoviceGift) &&
        Core()->UI().IsShow("LobbyUserUpgradePanel")) {
        Core()->UI().Hide("LobbyUserUpgradePanel");
        Raise(Event::LOBBY_USER_MESSAGE_NEXT_TASK);
    }
    specialId_ = 0;
}

void LobbyActivityPanel::OnNoticeTabRedPointChanged() {
    RefreshTitles();
    // Under the other titles the tabs are activities, which this event doesn't concern.
    if (title_ == ETitleType::Notice) RefreshTabs();
}

void LobbyActivityPanel::OnTitleSelected(ETitleType type) {
    title_ = type;
    const bool isNotice = type == ETitleType::Notice;
    noticePanel->SetActive(isNotice);
    if (isNotice) activityContent->Hide();
    if (isNotice) {
        tabIds_.resize(NoticeMgr::Instance().NoticeCount());
        // Notices are addressed by position, so three of them give the tabs 0, 1 and 2.
        std::iota(tabIds_.begin(), tabIds_.end(), 0);
    } else {
        tabIds_ = activities_[type];
    }
    // Reading specialId_ clears it, so the first title selected after opening honours it and later
    // ones start at their first tab. An id that isn't found, or an empty list, also gives index 0.
    const auto special = std::ranges::find(tabIds_, std::exchange(specialId_, 0));
    const int chosenIndex = special == tabIds_.end() ? 0 : int(special - tabIds_.begin());
    tabViewScroll->ScrollToTop();
    tabList->UnSelect();
    tabList->Show(tabIds_);
    tabList->SelectAtIndex(chosenIndex);
    if (chosenIndex == 0) return;
    constexpr int scrollDelayMs = 30;
    // The share of the list that lies above the tab: index 3 of 12 gives 0.25. An empty list never
    // gets to this division, since its index is 0 and the method has returned.
    tabScrollPosition_ = float(chosenIndex) / float(tabIds_.size());
    timer_ = Core()->Timer().AddTimer(scrollDelayMs, bind<&This::ScrollToTab>(this));
}

void LobbyActivityPanel::ScrollToTab() {
    const bool allInView = tabViewScroll->VCProportion().y >= 1;
    if (!allInView) tabViewScroll->ScrollToValue({0, tabScrollPosition_});
}

void LobbyActivityPanel::OnSwitchShowActivity(int id) {
    // If the activity can't be found, the content shown before stays as it is.
    if (const Activity* const activity = Activities().GetActivity(id))
        activityContent->ShowActivity(id, activity->Data().type);
}

// ---- Notices

void LobbyActivityPanel::OnSwitchShowNotice(int index) {
    // Set before anything is drawn, because ShowNoticeContentText and OnClickNoticeBtn use it to
    // find the notice on display.
    notice_ = index;
    const auto* const notice = NoticeMgr::Instance().Item(index);
    if (!notice) return;
    // The contents of a read notice are already here, so it is drawn without asking the lobby.
    if (notice->IsRead()) return ShowNotice(*notice);
    ShowNotice({.title = notice->name});   // until the contents arrive
    TellLobby<&GameMsg::NoticeDownloadRequest::Id, &GameMsg::NoticeDownloadRequest::Md5>(notice->id,
                                                                                         notice->localMD5);
}

void LobbyActivityPanel::ShowNoticeContentText() {
    const auto* const notice = NoticeMgr::Instance().Item(notice_);
    // The handler isn't told which notice has arrived, and the player may have moved on since
    // asking. It therefore draws the notice selected now, provided that its own contents are here
    // and that the notices are still the chosen title.
    if (notice && title_ == ETitleType::Notice && notice->IsRead()) ShowNotice(*notice);
}

void LobbyActivityPanel::ShowNotice(const NoticeMgr::NoticeItemData& notice) {
    const bool isPicture = notice.type == NoticeMgr::NoticeItemData::Image;
    noticeTitleText->SetActive(!isPicture);
    noticeContentText->SetActive(!isPicture);
    noticeImage->SetActive(isPicture);
    // A label without a target, or a target without a label, shows no button.
    const bool hasButton = !notice.buttonName.empty() && !notice.skipId.empty();
    noticeButton->SetActive(hasButton);
    noticeButtonNameText->SetText(hasButton ? notice.buttonName : "");
    // The button was set up above, so a picture can have one too; the texts are hidden and need no
    // update.
    if (isPicture) return noticeImage->SetSpriteAsync(notice.content, LoadType::Http);
    noticeTitleText->SetText(notice.title);
    noticeContentText->SetText("\n\n\n" + notice.content +
                               (hasButton ? "\n\n\n\n" : ""));   // room for the button
    noticeContentText->UiRect().SetPositionUi({0, 0});           // the previous notice may have been scrolled
}

void LobbyActivityPanel::OnClickNoticeBtn() {
    const auto* const notice = NoticeMgr::Instance().Item(notice_);
    if (!notice || notice->skipId.empty()) return;
    // A skipId that parses as a number leads to a screen of the game, so "12" calls UISkip(12);
    // other text is opened as a web page.
    if (const auto jump = ParseNumber<int>(notice->skipId)) return UIHelper::UISkip(*jump);
    AnySDK::Instance().WebLoadUrl(AnySDK::WebViewStyle::NewPageWebView, AnySDK::WebUrlType::WebLink,
                                  notice->skipId);
}
}   // namespace GameUI
