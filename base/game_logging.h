#pragma once
#include "base/format.h"
#include <concepts>
#include <exception>
#include <functional>

// The client's log, "game.log", and its fatal reports. Any thread may log.
// A message alone is written as it stands; with arguments it is a pattern for Format(), with an error the
// error's text follows it.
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

    // A numbered fault for the crash reports. It stands in the log only where the reporter writes it there,
    // as a desktop's does.
    template <class... A> static void Fatal(int code, std::string_view message, const A&... args) {
        Report(code, message, {FormatArg(args)...}, false);
    }
    template <class... A>
    static void FatalFormatStackTrace(int code, std::string_view message, const A&... args) {
        Report(code, message, {FormatArg(args)...}, true);
    }
    static void Fatal(std::string_view message, const std::exception& error);

    struct Services {   // of the layers above; each may be missing
        std::function<MaybeText(const std::string& path)> readFile;        // of the packages
        std::function<int(const std::string& key, int missing)> readInt;   // of the key-value store
        std::function<void(const std::string& key, int value)> writeInt;
        std::string folder;   // where the log files go
    };
    // Opens the log files that the packages' "XML/LogConfig.xml" names. Until then, and without that file,
    // everything goes to the engine's log.
    //
    //     <log level="Info">
    //       <file name="{LogName}" maxKB="2048" keep="3"/>          game.log, game.1.log, game.2.log ...
    //       <file name="Date{Date}.log{LogTimes}" level="Warn"/>    a new one each day
    //       <console/>
    //     </log>
    static void Init(const Services& services);
    static void Close();   // from now on lines go to the engine's log, as before it
    // How often the program had been started before, as it stands in the names of the log files.
    static int LogTimes();

    // Where fatal reports go, on the thread that makes them. Until it is known: to the engine's log.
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
