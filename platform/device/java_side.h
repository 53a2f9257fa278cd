#pragma once
#include "core/start/game_app.h"
#include "native/loose_json.h"
#include <memory>

// The Java program beside the client on a phone: it has the stores' SDKs, and knows what only the phone
// itself knows. Each side calls methods of the other by name, with JSON as arguments and results. The client
// calls through JavaObject; what takes longer is answered later, by a call of AnySDKMono or DeviceMono.
class JavaSide {
public:
    virtual ~JavaSide() = default;
    virtual bool Has(std::string_view object) = 0;   // by its class name
    // `arguments` is a list of the method's arguments, "[300]"; the result is "null" if the method returns
    // none. Bytes are sent as Base64. Throws if the call fails.
    virtual std::string Call(std::string_view object, std::string_view method,
                             const std::string& arguments) = 0;

    // The platform connects its Java side before the client starts. Desktops have none.
    static void Connect(std::shared_ptr<JavaSide> side) { connected = std::move(side); }
    static JavaSide* Connected() { return connected.get(); }

    // The opposite direction, from any thread: calls the receiver in the next frame.
    template <class Receiver> static void Answer(std::string method, std::string text) {
        GameApp::RunOnMainThread([method = std::move(method), text = std::move(text)] {
            Receiver::Instance().Call(method, text);
        });
    }

private:
    static inline std::shared_ptr<JavaSide> connected;
};

// An object of the Java side.
class JavaObject {
public:
    explicit constexpr JavaObject(std::string_view name) : name_(name) {}

    explicit operator bool() const { return JavaSide::Connected() && JavaSide::Connected()->Has(name_); }

    // Returns `missing` if there is no such object, or it gives no such answer.
    template <class R, class... Args> R Ask(std::string_view method, R missing, const Args&... args) const {
        if (*this) LooseJson(Invoke(method, {LooseJson::Write(args)...})).Read(missing);
        return missing;
    }

    template <class... Args> void Tell(std::string_view method, const Args&... args) const {
        if (*this) Invoke(method, {LooseJson::Write(args)...});
    }

private:
    std::string Invoke(std::string_view method, std::initializer_list<std::string> arguments) const {
        std::string list;
        for (const std::string& argument : arguments) list += (list.empty() ? "[" : ",") + argument;
        return JavaSide::Connected()->Call(name_, method, list.empty() ? "[]" : list + "]");
    }

    std::string_view name_;
};
