/*
 * Runs coroutines for components, a step at a time. Start runs a routine up to its first wait, and
 * OnFrameEnd resumes those whose wait is over. Nested routines share their task's waiting record,
 * in which the innermost one enters itself, so the runner resumes it directly. Stopping only marks
 * a task; Sweep destroys it later.
 */
#include "engine/routine.h"
#include "engine/engine.h"

Routine::Handle Routine::Awaiter::await_suspend(Handle caller) const noexcept {
    handle.promise().caller = caller;
    handle.promise().waiting = caller.promise().waiting;
    return handle;
}

// An inner routine's exception appears at the caller's co_await, where it can be caught.
void Routine::Awaiter::await_resume() const {
    if (handle.promise().error) std::rethrow_exception(handle.promise().error);
}

// Clears the time and condition of any earlier wait too.
std::suspend_always Routine::promise_type::await_transform(EndOfFrame) {
    waiting->next = Handle::from_promise(*this);
    waiting->until = 0;
    waiting->done = nullptr;
    return {};
}

std::suspend_always Routine::promise_type::await_transform(Seconds wait) {
    // Has to come first, since it resets until. Even zero seconds wait for a frame's end.
    await_transform(EndOfFrame{});
    waiting->until = Engine::Get().GameTime() + wait.seconds;
    return {};
}

Routine::promise_type::Condition Routine::promise_type::await_transform(Until wait) {
    if (wait.done()) return {true};
    await_transform(EndOfFrame{});
    waiting->done = std::move(wait.done);
    return {false};
}

RoutineId RoutineRunner::Start(Component& host, Routine routine, std::string name) {
    const RoutineId id{++last_};
    // Tasks are allocated singly, so the pointer to waiting stays valid when the list grows.
    tasks_.push_back(std::make_unique<Task>(Task{id, &host, std::move(name), std::move(routine), {}}));
    Task& task = *tasks_.back();
    task.waiting.next = task.routine.handle_;
    task.routine.handle_.promise().waiting = &task.waiting;
    Resume(task);
    Sweep();
    return id;
}

void RoutineRunner::Resume(Task& task) {
    // Holds the host while its routine runs.
    const Ref<Component> host = task.host.get();
    if (!host) {
        task.stopped = true;
        return;
    }
    // Keeps Sweep from destroying a routine that stops itself while it is executing.
    task.running = true;
    task.waiting.next.resume();
    task.running = false;
    const Routine::Handle outer = task.routine.handle_;
    if (!outer.done()) return;
    task.stopped = true;
    if (outer.promise().error) Guard(*host, [&] { std::rethrow_exception(outer.promise().error); });
}

// Routines that start during the loop have already run in this frame.
void RoutineRunner::OnFrameEnd() {
    // Sweep does nothing meanwhile, so the indices stay right when routines start or stop others.
    isIterating_ = true;
    const double now = Engine::Get().GameTime();
    for (std::size_t i = 0, end = tasks_.size(); i < end; ++i) {
        Task& task = *tasks_[i];
        if (task.stopped || task.waiting.until > now) continue;
        if (!task.host.get() || task.host->Destroyed())
            task.stopped = true;
        else if (!task.waiting.done || task.waiting.done())
            Resume(task);
    }
    isIterating_ = false;
    Sweep();
}

void RoutineRunner::Sweep() {
    if (isIterating_) return;
    // Destroying a routine may stop or start others, so the ended ones are taken out first.
    std::vector<std::unique_ptr<Task>> ended;
    for (auto& task : tasks_)
        if (task->stopped && !task->running) ended.push_back(std::move(task));
    // The emptied places go before ended is destroyed, whose routines may call back into this
    // list.
    if (!ended.empty()) std::erase(tasks_, nullptr);
}

// A running task goes on to its next wait, and isn't resumed after that.
template <class Which> void RoutineRunner::StopWhere(const Which& which) {
    for (const auto& task : tasks_)
        if (which(*task)) task->stopped = true;
    Sweep();
}

void RoutineRunner::Stop(RoutineId id) {
    StopWhere([&](const Task& t) { return t.id == id; });
}

void RoutineRunner::Stop(const Component& host, std::string_view name) {
    StopWhere([&](const Task& t) { return t.host.get() == &host && t.name == name; });
}

void RoutineRunner::Stop(const Component& host) {
    StopWhere([&](const Task& t) { return t.host.get() == &host; });
}

bool RoutineRunner::Running(RoutineId id) const {
    return std::any_of(tasks_.begin(), tasks_.end(),
                       [&](auto& t) { return t && t->id == id && !t->stopped; });
}

// The coroutine keeps its own copy of call while it waits.
Routine RoutineRunner::Later(float seconds, std::function<void()> call) {
    co_await Seconds{seconds};
    call();
}
