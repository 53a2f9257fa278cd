#pragma once
#include "base/format.h"
#include <concepts>
#include <exception>
#include <functional>

// The client's log, "game.log", and its fatal reports. Any thread may log. A message alone is written as it
// is; with arguments it is a pattern for Format(); an exception's text is appended to it.
class GameLogging {
public:
    template <class... A> static void Debug(std::string_view message, const A&... args) {
        Log(Level::Debug, message, args...);
    }

    template <class... A> static void Info(std::string_view message, const A&... args) {
        Log(Level::Info, message, args...);
    }

    template <class... A> static void Warn(std::string_view message, const A&... args) {
        Log(Level::Warn, message, args...);
    }

    template <class... A> static void Error(std::string_view message, const A&... args) {
        Log(Level::Error, message, args...);
    }

    // Sends a numbered error to the crash reports, which call it fatal; the program goes on. It appears in
    // the log only if the reporter writes it there, as the one on desktops does.
    template <class... A> static void Fatal(int code, std::string_view message, const A&... args) {
        Report(code, message, {FormatArg(args)...}, false);
    }

    template <class... A>
    static void FatalFormatStackTrace(int code, std::string_view message, const A&... args) {
        Report(code, message, {FormatArg(args)...}, true);
    }

    static void Fatal(std::string_view message, const std::exception& error);

    struct Services {   // provided by the layers above; each may be missing
        std::function<MaybeText(const std::string& path)> readFile;        // from the packages
        std::function<int(const std::string& key, int missing)> readInt;   // from the key-value store
        std::function<void(const std::string& key, int value)> writeInt;
        std::string folder;   // where the log files are written
    };

    // Opens the log files listed in "XML/LogConfig.xml" in the packages. Before that, and without that file,
    // everything is written to the engine's log.
    //
    //     <log level="Info">
    //       <file name="{LogName}" maxKB="2048" keep="3"/>          game.log, game.1.log, game.2.log ...
    //       <file name="Date{Date}.log{LogTimes}" level="Warn"/>    a new one each day
    //       <console/>
    //     </log>
    static void Init(const Services& services);
    static void Close();   // lines are written to the engine's log again
    // How often the program was started before; part of the log files' names.
    static int LogTimes();

    // Receives fatal reports, on the thread that makes them. Until one is set, they are written to the
    // engine's log.
    using Reporter =
        std::function<void(const std::string& name, const std::string& text, const std::string& stack)>;
    static void SetReporter(Reporter reporter);

private:
    enum class Level { Debug, Info, Warn, Error };

    template <class... A> static void Log(Level level, std::string_view message, const A&... args) {
        Write(level, message, {FormatArg(args)...});
    }

    template <std::derived_from<std::exception> E>
    static void Log(Level level, std::string_view message, const E& error) {
        Write(level, "{0} {1}", {message, error.what()});
    }

    static void Write(Level level, std::string_view message, std::initializer_list<FormatArg> args);
    static void Report(int code, std::string_view message, std::initializer_list<FormatArg> args, bool stack);
};
