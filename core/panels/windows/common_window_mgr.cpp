/*
 * Decides which confirmation window is on screen and which ones wait. ShowCommonWindow shows a
 * window at once or puts it into windowList_, sorted so that the next one is at the back. When a
 * window closes, an event leads to ShowNext, which does nothing until another event has cleared
 * current_. While the user check panel is shown, MayShow holds back the less urgent windows, and
 * closing that panel starts the queue again.
 */
#include "core/panels/windows/common_window_mgr.h"
#include "core/app/app_universe.h"
#include "core/panels/events.h"
#include "core/panels/ui_universe_manager.h"
#include "core/start/game_app.h"

namespace GameUI {
namespace {
// The less urgent one is, or the older one if they are equally urgent.
bool IsShownLater(const Ref<WindowConfirmStruct>& x, const Ref<WindowConfirmStruct>& y) {
    // A smaller number is more urgent: priorities 3, 1, 2 are sorted as 3, 2, 1, and the 1 at the
    // back is shown first.
    if (x->priority != y->priority) return x->priority > y->priority;
    return x->pushTime < y->pushTime;
}
}   // namespace

void CommonWindowMgr::Init() {
    timerMgr_ = make<TimerManagerBase>();
    timerMgr_->AddTimer(1000, bind<&CommonWindowMgr::OnTimeCallBack>(this), true);
    ListenTo<&CommonWindowMgr::OnPlayerCloseWindow>(listening_, this, LobbyEvent::LOBBY_COMMON_WINDOW_CLOSE);
    ListenTo<&CommonWindowMgr::OnUserCheckPanelShow>(listening_, this,
                                                     LobbyEvent::LOBBY_COMMON_WINDOW_USERCHECKPANEL_SHOW);
    ListenTo<&CommonWindowMgr::OnUserCheckPanelClose>(listening_, this,
                                                      LobbyEvent::LOBBY_COMMON_WINDOW_USERCHECKPANEL_CLOSE);
    ListenTo<&CommonWindowMgr::OnClearCurrWinStruct>(listening_, this,
                                                     LobbyEvent::LOBBY_COMMON_WINDOW_CLEAR_CURRWINDOW);
    ListenTo<&CommonWindowMgr::OnClearWindowList>(listening_, this,
                                                  LobbyEvent::LOBBY_COMMON_WINDOW_CLEAR_WINDOW_LIST);
}

void CommonWindowMgr::Dispose() {
    // Events and the timer stop first, so that neither refills or changes the queue while it is
    // cleared.
    listening_.Clear();
    timerMgr_ = nullptr;
    windowList_.clear();
    isShowUserCheckPanel_ = false;
    TSingleton::Dispose();
}

bool CommonWindowMgr::MayShow(const WindowConfirmStruct& winStruct) const {
    return !isShowUserCheckPanel_ || winStruct.priority <= UIEnum::WindowsPriority::FriendInvite;
}

void CommonWindowMgr::PushAndSort(const Ref<WindowConfirmStruct>& winStruct) {
    windowList_.push_back(winStruct);
    std::stable_sort(windowList_.begin(), windowList_.end(), IsShownLater);
}

void CommonWindowMgr::ShowCommonWindow(const Ref<WindowConfirmStruct>& winStruct) {
    if (!MayShow(*winStruct)) return PushAndSort(winStruct);
    const Ref<WindowConfirmStruct> current = current_;
    // The current window competes with the new one only if it is unanswered and its panel is
    // really started.
    if (!isShowUserCheckPanel_ && current && !current->answered &&
        UIUniverseManager::Instance().IsShow(current->panelName)) {
        // If the current priority is 2, a new window with 3 waits, while one with 1, or a later
        // one with 2, sends the current window back to the queue.
        if (!IsShownLater(current, winStruct)) return PushAndSort(winStruct);
        PushAndSort(current);
    }
    Show(winStruct);
}

void CommonWindowMgr::Withdraw(const std::string& content) {
    const auto says = [&](const Ref<WindowConfirmStruct>& window) { return window->content == content; };
    std::erase_if(windowList_, says);
    const Ref<WindowConfirmStruct> current = current_;
    if (!current || current->answered || !says(current)) return;
    UIUniverseManager::Instance().HideUI(current->panelName);
    // Asks for the next window, since the hidden one leaves its place free.
    OnPlayerCloseWindow();
}

bool CommonWindowMgr::HasWindow(const std::string& content) const {
    const auto says = [&](const Ref<WindowConfirmStruct>& window) { return window->content == content; };
    return std::ranges::any_of(windowList_, says) || (current_ && !current_->answered && says(current_));
}

void CommonWindowMgr::Show(const Ref<WindowConfirmStruct>& winStruct) {
    auto& panels = UIUniverseManager::Instance();
    // The local Ref keeps the old window's data alive if closing its panel clears current_.
    if (const Ref<WindowConfirmStruct> old = current_) panels.HideUI(old->panelName);
    // A panel that is already open would just come to the top and ignore the new intent, so it is
    // closed first. current_ is set after both calls, so that a clearing event raised by them
    // can't remove the new window.
    panels.HideUI(winStruct->panelName);
    current_ = winStruct;
    panels.Show(winStruct->panelName, &AppUniverse::Instance(), {confirmWindow = winStruct});
}

// The window is still closing, so the next one opens afterwards.
void CommonWindowMgr::OnPlayerCloseWindow() {
    GameApp::RunOnMainThread([] { Instance().ShowNext(); });
}

void CommonWindowMgr::ShowNext() {
    // The back is the most urgent window, so if it may not be shown, none of the others may
    // either.
    if (current_ || windowList_.empty() || !MayShow(*windowList_.back())) return;
    const Ref<WindowConfirmStruct> next = windowList_.back();
    windowList_.pop_back();
    Show(next);
}

void CommonWindowMgr::OnUserCheckPanelShow() {
    isShowUserCheckPanel_ = true;
    const Ref<WindowConfirmStruct> current = current_;
    if (!current || MayShow(*current)) return;
    // Goes back into the queue with its remaining time, to be shown again after the user check
    // panel.
    PushAndSort(current);
    UIUniverseManager::Instance().HideUI(current->panelName);
}

void CommonWindowMgr::OnUserCheckPanelClose() {
    isShowUserCheckPanel_ = false;
    OnPlayerCloseWindow();
}

void CommonWindowMgr::OnTimeCallBack() {
    // A waiting window with a timeout of 3 is dropped on the third tick. The current one just
    // counts down here and isn't removed.
    std::erase_if(windowList_,
                  [](const auto& waiting) { return waiting->hasTimeOut && --waiting->timeout <= 0; });
    if (current_ && current_->hasTimeOut) --current_->timeout;
}
}   // namespace GameUI
