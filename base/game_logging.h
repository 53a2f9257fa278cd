#pragma once
#include "base/format.h"

// The client's log, "game.log", and its fatal reports. Any thread may log.
// A message alone is written as it stands; with arguments it is a pattern for Format().
class GameLogging {
public:
    template <class... A> static void Debug(std::string_view message, const A&... args) {
        Write(Level::Debug, message, {FormatArg(args)...});
    }
    template <class... A> static void Info(std::string_view message, const A&... args) {
        Write(Level::Info, message, {FormatArg(args)...});
    }
    template <class... A> static void Warn(std::string_view message, const A&... args) {
        Write(Level::Warn, message, {FormatArg(args)...});
    }
    template <class... A> static void Error(std::string_view message, const A&... args) {
        Write(Level::Error, message, {FormatArg(args)...});
    }
    // A numbered fault for the crash reports; nothing of it goes to the log.
    template <class... A> static void Fatal(int code, std::string_view message, const A&... args) {
        Report(code, message, {FormatArg(args)...});
    }

private:
    enum class Level { Debug, Info, Warn, Error };
    static void Write(Level level, std::string_view message, std::initializer_list<FormatArg> args);
    static void Report(int code, std::string_view message, std::initializer_list<FormatArg> args);
};
