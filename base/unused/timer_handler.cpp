/*
 * Keeps one running timer per key; a timer that fires or is replaced leaves the map by way of
 * RemoveTimerAction().
 */
#include "base/unused/timer_handler.h"

void TimerHandler::TimerAction::OnTime() {
    if (action) action();
    if (const Ref<TimerHandler> alive = handler.get()) alive->RemoveTimerAction(key);
}

void TimerHandler::AddTimer(int key, int milliseconds, const Callback<void()>& action) {
    // Without this, the old timer would go on running after its entry is overwritten.
    RemoveTimerAction(key);
    const auto added = make<TimerAction>();
    added->handler = this;
    added->key = key;
    added->action = action;
    added->timer = timers_->AddTimer(milliseconds, bind<&TimerAction::OnTime>(added.get()));
    actions_[key] = added;
}

bool TimerHandler::RemoveTimerAction(int key) {
    const auto found = actions_.find(key);
    if (found == actions_.end()) return false;
    // Keeps the entry alive after erase(), as its timer is needed below.
    const Ref<TimerAction> removed = found->second;
    actions_.erase(found);
    timers_->RemoveTimer(removed->timer);
    return true;
}

void TimerHandler::Clear() {
    while (!actions_.empty()) RemoveTimerAction(actions_.begin()->first);
}
