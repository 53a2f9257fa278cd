#pragma once
#include <functional>
#include <string_view>
#include <utility>
#include <vector>

// The frame of the client starts, steps and ends modules that it can't include, because they stand on it or
// aren't built yet. What it asks of them are ports, named as the whole client names the operation; ports.h
// has them all. The module gives each its function, from app/:
//
//     Ports::NetManager::Update = [](float seconds) { ::NetManager::Instance().Update(seconds); };
//
// Without one a call does nothing and gives a zero value; the start tells once how many are missing.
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
