#pragma once
#include "engine/component.h"
#include <coroutine>
#include <functional>
#include <memory>
#include <string>
#include <vector>

// A function that continues over several frames. It runs at once up to its first wait, and then continues at
// the ends of frames:
//
//     Routine Panel::Blink() {
//         for (;;) {
//             caret.Flip();
//             co_await Seconds{0.5f};
//         }
//     }
//     Engine::Get().Routines().Start(*this, Blink());   // ends with the panel
//
// It can wait for EndOfFrame{}, Seconds{of game time}, Until{condition} and the end of another routine.
// Whatever its arguments refer to must outlive it, so members take them by value.
struct EndOfFrame {};

struct Seconds {
    float seconds;
};

struct Until {
    explicit Until(std::function<bool()> condition) : done(std::move(condition)) {}
    std::function<bool()> done;   // called at once, and then at the end of each frame
};

class Routine {
public:
    // What a whole chain of routines is waiting for.
    struct Waiting {
        std::coroutine_handle<> next;   // the routine that continues
        double until = 0;               // game time
        std::function<bool()> done;
    };

    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}

    Routine& operator=(Routine other) noexcept {
        std::swap(handle_, other.handle_);
        return *this;
    }

    ~Routine() {
        if (handle_) handle_.destroy();
    }

    struct Awaiter {
        Handle handle;
        bool await_ready() const noexcept { return false; }
        Handle await_suspend(Handle caller) const noexcept;
        void await_resume() const;
    };

private:
    friend class RoutineRunner;
    explicit Routine(Handle handle) : handle_(handle) {}
    Handle handle_;
};

struct Routine::promise_type {
    Waiting* waiting = nullptr;
    std::coroutine_handle<> caller;
    std::exception_ptr error;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }

    auto final_suspend() noexcept {
        struct Return {
            bool await_ready() const noexcept { return false; }

            std::coroutine_handle<> await_suspend(Handle ended) const noexcept {
                const auto caller = ended.promise().caller;
                return caller ? caller : std::noop_coroutine();
            }

            void await_resume() const noexcept {}
        };
        return Return{};
    }

    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }

    std::suspend_always await_transform(EndOfFrame);
    std::suspend_always await_transform(Seconds wait);

    struct Condition {
        bool met;
        bool await_ready() const noexcept { return met; }
        void await_suspend(std::coroutine_handle<>) const noexcept {}
        void await_resume() const noexcept {}
    };

    Condition await_transform(Until wait);
    Awaiter await_transform(const Routine& other) { return {other.handle_}; }
};

// Identifies a started routine; it has no effect once that has ended.
struct RoutineId {
    std::uint32_t value = 0;
    explicit operator bool() const { return value; }
    bool operator==(const RoutineId&) const = default;
};

class RoutineRunner {
public:
    // The routine stops when the host ends. An exception ends it and is logged.
    RoutineId Start(Component& host, Routine routine, std::string name = {});
    void Stop(RoutineId id);
    void Stop(const Component& host, std::string_view name);   // all of that name
    void Stop(const Component& host);
    bool Running(RoutineId id) const;

    // Calls the host's method after some game time.
    template <auto Method, class Host> RoutineId Delay(Host& host, float seconds) {
        return Start(host, Later(seconds, [h = &host] { (h->*Method)(); }));
    }

    void OnFrameEnd();

private:
    struct Task {
        RoutineId id;
        Weak<Component> host;
        std::string name;
        Routine routine;
        Routine::Waiting waiting;
        bool running = false, stopped = false;
    };

    static Routine Later(float seconds, std::function<void()> call);
    template <class Which> void StopWhere(const Which& which);
    void Resume(Task& task);
    void Sweep();

    std::vector<std::unique_ptr<Task>> tasks_;
    std::uint32_t last_ = 0;
    bool isIterating_ = false;
};
