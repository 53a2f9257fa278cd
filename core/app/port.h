#pragma once
#include <functional>
#include <string_view>
#include <utility>
#include <vector>

// What a module asks of one that it can't include, because that stands on it, is a port. It is called as the
// whole client names the operation, and stands in the header of those who answer: core/app/ports.h,
// net/ports.h, battle/ports.h, and lobby/ports/ with a header for each feature.
//
//     namespace Ports {
//     PORT(NetManager, Update, void(float seconds));
//     }
//     Ports::NetManager::Update(0.1f);
//
// The module that answers gives each its function, from app/:
//
//     Ports::NetManager::Update = [](float seconds) { ::NetManager::Instance().Update(seconds); };
//
// Without one a call does nothing and gives a zero value; the start names those that are missing. Who may
// include a feature calls it directly.
#define PORT(module, operation, ...)                                                                         \
    namespace module {                                                                                       \
    inline Port<__VA_ARGS__> operation{#module "." #operation};                                              \
    }
// One that some devices have no answer to: who asks looks first, and the start doesn't miss it.
#define PORT_IF_ANY(module, operation, ...)                                                                  \
    namespace module {                                                                                       \
    inline Port<__VA_ARGS__> operation{""};                                                                  \
    }

class AnyPort {
public:
    AnyPort(const AnyPort&) = delete;
    AnyPort& operator=(const AnyPort&) = delete;

    static std::vector<std::string_view> Missing();
    static int Count();
    static void CloseAll();   // for tests

protected:
    explicit AnyPort(const char* name) : name_(name), next_(std::exchange(first, this)) {}
    ~AnyPort() = default;   // they live as long as the program
    virtual bool Open() const = 0;
    virtual void Close() = 0;

private:
    const char* const name_;
    AnyPort* const next_;
    static constinit inline AnyPort* first = nullptr;
};

template <class Signature> class Port;
template <class R, class... Args> class Port<R(Args...)> final : public AnyPort {
public:
    explicit Port(const char* name) : AnyPort(name) {}
    template <class Function> Port& operator=(Function function) {
        function_ = std::move(function);
        return *this;
    }

    explicit operator bool() const { return Open(); }
    R operator()(Args... args) const {
        if (function_) return function_(std::forward<Args>(args)...);
        return R();
    }

private:
    bool Open() const override { return bool(function_); }
    void Close() override { function_ = nullptr; }
    std::function<R(Args...)> function_;
};
