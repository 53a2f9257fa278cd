#pragma once
#include <functional>
#include <string_view>
#include <utility>
#include <vector>

// A port lets a library call an operation of one above it, which it can't include. It has the name by which
// the whole client knows the operation, and is declared in core/app/ports.h, net/ports.h, lobby/ports/ or, a
// few, next to the only class that calls them.
//
//     namespace Ports {
//     PORT(Device, IsNewVersion, bool());
//     }
//     if (Ports::Device::IsNewVersion()) ...
//
// The library above connects it to its function in its Register...():
//
//     Ports::Device::IsNewVersion = [] { return ::Device::Instance().IsNewVersion(); };
//
// A call to an unconnected port does nothing and returns a zero value; the log names those ports at the
// start.
#define PORT(module, operation, ...)                                                                         \
    namespace module {                                                                                       \
    inline Port<__VA_ARGS__> operation{#module "." #operation};                                              \
    }

class AnyPort {
public:
    AnyPort(const AnyPort&) = delete;
    AnyPort& operator=(const AnyPort&) = delete;

    static std::vector<std::string_view> Missing();
    static void CloseAll();   // for tests

protected:
    explicit AnyPort(const char* name) : name_(name), next_(std::exchange(first, this)) {}
    ~AnyPort() = default;   // ports live as long as the program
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
