/*
 * Counts timers down and calls their callbacks once they have run out. StaticUpdate goes through
 * the group of managers, and each Update through its own timers. Callbacks may add or remove
 * timers and managers in the middle of a round, so the loops use indices, read the end anew and
 * hold a Ref to what they work on.
 */
#include "base/timer.h"
#include "base/numbers.h"
#include <algorithm>

namespace {
// All managers. One that has left is null until the next round is over.
std::vector<TimerManagerBase*>& Group() {
    // Created by the first manager's constructor, so it is destroyed after the static
    // TimerManager, which still leaves the group then.
    static std::vector<TimerManagerBase*> group;
    return group;
}
}   // namespace

void Timer::Clear() {
    RemoveAllCallBack();
    expire_ = current_ = 0;
    loop_ = false;
    stop_ = recycled_ = true;
}

// Each callback is copied before the call, because it may clear the list that holds it; the end
// shrinks along with the list.
void Timer::Invoke() {
    // Callbacks that are added meanwhile are called next time.
    for (std::size_t i = 0, end = callbacks_.size(); i < std::min(end, callbacks_.size()); ++i)
        if (const TimePassedDelegate callback = callbacks_[i]) callback(current_);
}

bool Timer::IsOrphaned() const {
    // A timer without callbacks doesn't count as orphaned, as one may still be added.
    return !callbacks_.empty() && std::none_of(callbacks_.begin(), callbacks_.end(), std::identity{});
}

TimerManagerBase::TimerManagerBase() { Group().push_back(this); }
void TimerManagerBase::LeaveGroup() { std::replace(Group().begin(), Group().end(), this, {}); }

Ref<ITimer> TimerManagerBase::AddTimer(int expire, const TimePassedDelegate& timePassedCallback, bool loop) {
    const Ref<Timer> timer = make<Timer>(expire, timePassedCallback, loop);
    timers_.Add(timer);
    return timer;
}

void TimerManagerBase::RemoveTimer(const Ref<ITimer>& timer) {
    if (!timer || timer->IsRecycled()) return;
    timer->Clear();
    timers_.Remove(timer);
}

void TimerManagerBase::Update(float elapseTime) {
    const int elapsed = Saturate<int>(elapseTime * 1000.0f);
    for (std::size_t i = 0; i < timers_.EndIndex(); ++i) {
        const Ref<Timer> timer = timers_[i];
        if (!timer || timer->IsStop()) continue;
        // With 100 ms and updates of 60 ms, 40 and then -20 are left; the third update calls back
        // with -20 and takes no time off.
        if (!timer->Passed()) {
            timer->Update(elapsed);
            continue;
        }
        timer->Invoke();
        // The callback may have removed the timer, which must not be restarted or removed again.
        if (timer->IsRecycled()) continue;
        if (!timer->Loop() || timer->IsOrphaned()) {
            timer->RemoveAllCallBack();
            timers_.Remove(timer);
        } else if (!timer->IsStop()) {
            // Skipped if the callback stopped the timer, since Restart would undo that.
            timer->Restart();
        }
    }
}

void TimerManagerBase::Clear() {
    // Dropping the callbacks also ends an Invoke that is under way, and silences timers that
    // others still hold.
    for (std::size_t i = 0; i < timers_.EndIndex(); ++i)
        if (const Ref<Timer> timer = timers_[i]) timer->RemoveAllCallBack();
    timers_.Clear();
}

void TimerManagerBase::StaticUpdate(float elapseTime) {
    for (std::size_t i = 0; i < Group().size(); ++i)
        if (const Ref<TimerManagerBase> manager = Group()[i]) manager->Update(elapseTime);
    // Done after the loop, since erasing earlier would shift managers past the index.
    std::erase(Group(), nullptr);
}

void TimerManagerBase::StaticDispose() {
    for (std::size_t i = 0; i < Group().size(); ++i)
        if (const Ref<TimerManagerBase> manager = Group()[i]) manager->Clear();
}

TimerManager& TimerManager::Instance() {
    static const Ref<TimerManager> instance = make<TimerManager>();
    return *instance;
}
