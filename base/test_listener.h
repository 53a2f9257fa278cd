#pragma once
#include "base/callback.h"

template <class Signature> struct TestFunction;

template <class... Args> struct TestFunction<void(Args...)> : Object {
    explicit TestFunction(std::function<void(Args...)> function) : function(std::move(function)) {}
    void Call(Args... args) const { function(static_cast<Args&&>(args)...); }
    const std::function<void(Args...)> function;
};

// For tests: a function that listens to events, or to anything else that takes a callback, as long as this
// object lives.
//
//     std::vector<int> pings;
//     const TestListener onPing = [&](int ping) { pings.push_back(ping); };
//     UIEventManager::Instance().AddEventListener(LobbyEvent::REFRESH_PING, onPing);
//
// Members have to name what the function takes: const TestListener<void(int)> onPing = …
template <class Signature> class TestListener : public Bound<&TestFunction<Signature>::Call> {
public:
    template <class F>
    TestListener(F function) : function_(make<TestFunction<Signature>>(std::move(function))) {
        this->object = function_.get();
    }

private:
    Ref<TestFunction<Signature>> function_;
};

template <class F, class... Args> std::type_identity<void(Args...)> SignatureOf(void (F::*)(Args...) const);
template <class F> TestListener(F) -> TestListener<typename decltype(SignatureOf(&F::operator()))::type>;
