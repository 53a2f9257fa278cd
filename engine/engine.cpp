/*
 * Drives the components through each frame and keeps going when one of them throws. Register puts
 * a new component in the list of those to start and, if it overrides a step, in the list of those
 * to step; Frame starts them, runs the steps in a fixed order and frees destroyed objects last.
 * Hooks run under Guard, whose errors come back to IsNewError, so that one that recurs in every
 * frame is logged once.
 */
#include "engine/engine.h"
#include "base/log.h"

namespace {
constexpr float fixedStep = 0.02f;   // seconds of game time
Engine* running = nullptr;
}   // namespace

Engine::Engine() {
    if (running) throw std::logic_error("an engine is already running");
    // Set before the root is made, so that Engine::Get() already works while objects are created.
    // The destructor clears it last for the same reason.
    running = this;
    root_ = make<SceneObject>();
}

Engine::~Engine() {
    // Comes first, so that WhenQuitting still finds the whole tree.
    Quit();
    root_->Destroy();
    dead_.clear();
    stepping_.clear();
    starting_.clear();
    root_ = nullptr;
    running = nullptr;
}

Engine& Engine::Get() {
    if (!running) throw NullReference();
    return *running;
}

void Engine::Register(const Ref<Component>& component) {
    starting_.push_back(component);
    if (component->steps_) stepping_.push_back(component);
}

void Engine::Step(std::uint8_t step, void (Component::*hook)()) {
    // Goes by index and copies the Ref, because a hook may register components, which can move the
    // vector's elements, or destroy the component that is running.
    for (std::size_t i = 0; i < stepping_.size(); ++i) {
        const Ref<Component> component = stepping_[i];
        if (component->steps_ & step && component->started_ && component->ActiveAndEnabled())
            component->Tell(hook);
    }
}

void Engine::Tell(const char* step, Multicast<>& listeners) {
    // Each listener has its own Guard, so an exception from one doesn't keep the others from being
    // called.
    listeners.ForEach([&](const Callback<void()>& listener) { Guard(step, listener); });
}

void Engine::Frame(float seconds) {
    ++frame_;
    delta_ = seconds;
    realTime_ += seconds;
    // DeltaTime() uses delta_, which must be set by now. At a time scale of 0 game time and fixed
    // steps stop, but EveryFrame is still called.
    gameTime_ += DeltaTime();

    Guard("input", [&] { input_.OnFrame(seconds, screen_); });
    Guard("web", [&] { web_.OnFrame(); });

    // The size is read anew each time, so components created by WhenStarted are started in the
    // same frame.
    for (std::size_t i = 0; i < starting_.size(); ++i) {   // inactive components wait
        const Ref<Component> component = starting_[i];
        if (component->started_ || !component->ActiveAndEnabled()) continue;
        // Set before the call, so that a component whose WhenStarted throws isn't started again.
        component->started_ = true;
        component->Tell(&Component::WhenStarted);
    }
    std::erase_if(starting_, [](const Ref<Component>& c) { return c->started_ || c->Destroyed(); });

    // Carries the rest over: from 0, a frame of 0.05 s makes two steps and leaves about 0.01 s for
    // the next one.
    for (fixedStepRemainder_ += DeltaTime(); fixedStepRemainder_ >= fixedStep;
         fixedStepRemainder_ -= fixedStep)
        Step(Component::FixedUpdate, &Component::EveryFixedStep);
    Step(Component::Update, &Component::EveryFrame);
    Step(Component::LateUpdate, &Component::EveryFrameLate);
    Tell("layout", BeforeLayout);
    Tell("pictures", BeforeDraw);
    Tell("drawing", Draw);
    Guard("scenes", [&] { scenes_.OnFrameEnd(); });
    Guard("routines", [&] { routines_.OnFrameEnd(); });

    std::erase_if(stepping_, [](const Ref<Component>& c) { return c->Destroyed(); });
    // Destroying these may destroy more objects, whose memory is freed in the next frame.
    std::vector<Ref<Object>>().swap(dead_);
}

void Engine::Pause(bool paused) {
    for (std::size_t i = 0; i < stepping_.size(); ++i) {
        const Ref<Component> component = stepping_[i];
        if (component->steps_ & Component::Application && component->ActiveAndEnabled())
            Guard(*component, [&] { component->WhenPaused(paused); });
    }
}

void Engine::Quit() {
    // The destructor calls this again after the program has; components are told only the first
    // time.
    if (std::exchange(quitting_, true)) return;
    for (std::size_t i = 0; i < stepping_.size(); ++i) {
        const Ref<Component> component = stepping_[i];
        if (component->steps_ & Component::Application && !component->Destroyed())
            component->Tell(&Component::WhenQuitting);
    }
}

bool Engine::IsNewError(const std::string& error) {
    // An error seen in frames 7 to 9 is new only in frame 7, as each occurrence renews its entry.
    // If it returns in frame 11, the entry from frame 9 is dropped here and it is new again.
    std::erase_if(errors_, [&](const auto& entry) { return entry.second < frame_ - 1; });
    return errors_.insert_or_assign(error, frame_).second;
}

void LogStepError(const char* part, const char* what) {
    const std::string error = Format("{0}: {1}", part, what);
    if (!running || running->IsNewError(error)) EngineLog(error);
}

void LogStepError(const Component& component, const char* what) {
    LogStepError(GetPath(component.Owner()).c_str(), what);
}

std::string GetPath(const SceneObject& object) {
    std::string path = "/" + object.Name();
    // Leaves out the root, the only one above without a parent: C in B in A gives "/A/B/C".
    for (const SceneObject* above = object.Parent(); above && above->Parent(); above = above->Parent())
        path = "/" + above->Name() + path;
    return path;
}
