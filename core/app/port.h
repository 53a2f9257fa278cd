#pragma once
#include <functional>
#include <string_view>
#include <utility>
#include <vector>

// What a module asks of one that it can't include, because that stands on it or isn't built yet, is a port.
// It is called as the whole client names the operation, and stands in the header of those who answer:
// core/app/ports.h, net/ports.h, and lobby/ports/ with a header for each feature to come.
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
// Without one a call does nothing and gives a zero value; the start tells once how many are missing. Whoever
// builds a feature lets those who may include it call it directly: most of its ports go.
#define PORT(module, operation, ...)                                                                         \
    namespace module {                                                                                       \
    inline Port<__VA_ARGS__> operation{#module "." #operation};                                              \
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
