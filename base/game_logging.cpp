/*
 * Turns an XML configuration into an spdlog logger and sends each line to it or, while none is
 * open, to the engine's log. Init gets the document and the start counter through the given
 * services and must set the counter before it calls Configure, because file names can contain it.
 * Configure builds the sinks and publishes the finished logger through an atomic pointer, which
 * Write reads without a lock. Fatal reports take another path: they become text, pass no level
 * filter and go to the reporter, which a mutex guards.
 */
#include "base/game_logging.h"
#include "base/call_stack.h"
#include "base/class_name.h"
#include "base/log.h"
#include <atomic>
#include <mutex>
#include <pugixml.hpp>
#include <spdlog/logger.h>
#include <spdlog/sinks/base_sink.h>
#include <spdlog/sinks/basic_file_sink.h>
#include <spdlog/sinks/daily_file_sink.h>
#include <spdlog/sinks/rotating_file_sink.h>

namespace {
constexpr const char* configuration = "XML/LogConfig.xml";

// Null while no configured sink is open; Write then falls back to the engine's log.
std::atomic<spdlog::logger*> logger;
std::atomic<int> logTimes;

std::mutex reporterMutex;
GameLogging::Reporter reporter;

struct DatedName {
    // The daily sink asks for a name with each new day. tm_year counts from 1900 and tm_mon from
    // 0, so 124, 0 and day 5 give 2024-01-05.
    static std::string calc_filename(const std::string& name, const std::tm& day) {
        return Replaced(name, "{Date}",
                        Format("{0}-{1:D2}-{2:D2}", day.tm_year + 1900, day.tm_mon + 1, day.tm_mday));
    }
};

// Shows the game's log among the engine's lines, which tests collect.
struct Console final : spdlog::sinks::base_sink<std::mutex> {
    void sink_it_(const spdlog::details::log_msg& message) override {
        spdlog::memory_buf_t line;
        formatter_->format(message, line);
        EngineLog({line.data(), line.size() - 1});   // without the line break
    }

    void flush_() override {}
};

spdlog::sink_ptr OpenFile(const pugi::xml_node& file, const std::string& folder) {
    std::string name = Replaced(file.attribute("name").value(), "{LogName}", "game.log");
    name = Replaced(name, "{LogTimes}", std::to_string(logTimes));
    if (!folder.empty()) name = folder + '/' + name;
    const unsigned maxKilobytes = file.attribute("maxKB").as_uint();
    // {Date} is still in the name here, because DatedName fills it in for each day. Such a file
    // changes at 0:00 and ignores maxKB; without keep the limit is 0, which deletes no old files.
    if (name.find("{Date}") != name.npos)
        return std::make_shared<spdlog::sinks::daily_file_sink<std::mutex, DatedName>>(
            name, 0, 0, false, std::uint16_t(file.attribute("keep").as_uint()));
    // maxKB="2048" allows 2,097,152 bytes per file, and keep counts the older files beside the
    // current one. If maxKB is missing or 0, a single file grows without a limit.
    if (maxKilobytes > 0)
        return std::make_shared<spdlog::sinks::rotating_file_sink_mt>(name, std::size_t(maxKilobytes) * 1024,
                                                                      file.attribute("keep").as_uint(3));
    return std::make_shared<spdlog::sinks::basic_file_sink_mt>(name);
}

// A missing or unknown level, also one in other letter case, reads as Debug and so filters
// nothing.
spdlog::level::level_enum ReadLevel(const pugi::xml_node& node) {
    const std::string_view level = node.attribute("level").value();
    return level == "Error"  ? spdlog::level::err
           : level == "Warn" ? spdlog::level::warn
           : level == "Info" ? spdlog::level::info
                             : spdlog::level::debug;
}

void Configure(const std::string& document, const std::string& folder) {
    pugi::xml_document xml;
    // A malformed document returns before the logger is touched, so lines go on to wherever they
    // went before.
    if (const auto parsed = xml.load_buffer(document.data(), document.size()); !parsed)
        return EngineError("{0}: {1}", configuration, parsed.description());
    std::vector<spdlog::sink_ptr> sinks;
    for (const pugi::xml_node& node : xml.child("log")) {
        // Caught per node, so that a log file that can't be opened costs its own sink and not the
        // others.
        try {
            const bool isConsole = node.name() == std::string_view("console");
            sinks.push_back(isConsole ? std::make_shared<Console>() : OpenFile(node, folder));
            sinks.back()->set_level(ReadLevel(node));
        } catch (const spdlog::spdlog_ex& error) {
            EngineError("{0}: {1}", configuration, error.what());
        }
    }
    // Never destroyed: any thread may still write.
    static auto& all = *new std::vector<std::unique_ptr<spdlog::logger>>;
    spdlog::logger& newLogger =
        *all.emplace_back(std::make_unique<spdlog::logger>("Release", sinks.begin(), sinks.end()));
    // Has to follow the creation of the sinks, since it hands a formatter to each sink the logger
    // holds.
    newLogger.set_pattern("%Y-%m-%d %H:%M:%S.%e %L %t %v");
    // A line must pass this level and then its sink's: with Info here and Error at a file, a
    // warning is accepted but stays out of that file.
    newLogger.set_level(ReadLevel(xml.child("log")));
    newLogger.flush_on(spdlog::level::info);
    newLogger.set_error_handler([](const std::string& error) { EngineLog(error); });
    // Stored last, so other threads never see a half-configured logger. Without sinks it becomes
    // null, because a logger without sinks would swallow the lines.
    logger = sinks.empty() ? nullptr : &newLogger;
}
}   // namespace

void GameLogging::Init(const Services& services) {
    const MaybeText document = services.readFile ? services.readFile(configuration) : MaybeText();
    if (!document) return EngineError("The log configuration is missing: {0}", configuration);
    logTimes = services.readInt ? services.readInt("LogTimes", 0) : 0;
    // Stores the count for the next start. After INT32_MAX it goes on at 1, as adding one would
    // overflow.
    if (services.writeInt) services.writeInt("LogTimes", logTimes == INT32_MAX ? 1 : logTimes + 1);
    Configure(*document, services.folder);
}

void GameLogging::Close() { logger = nullptr; }
int GameLogging::LogTimes() { return logTimes; }

void GameLogging::Write(Level level, std::string_view message, std::initializer_list<FormatArg> args) {
    // Indexed by Level, so the order must match that enumeration.
    constexpr spdlog::level::level_enum levels[] = {spdlog::level::debug, spdlog::level::info,
                                                    spdlog::level::warn, spdlog::level::err};
    // Read once, because Init or Close on another thread may change the pointer between the check
    // and the use.
    spdlog::logger* const open = logger;
    if (open && !open->should_log(levels[int(level)])) return;
    // Declared outside the condition because message may refer to its characters until the line is
    // written.
    std::string formatted;
    if (args.size() > 0) message = formatted = StringHelper::FormatLogged(message, args);
    if (open)
        open->log(levels[int(level)], message);
    else
        EngineLog(message);
}

void GameLogging::SetReporter(Reporter next) {
    const std::lock_guard lock(reporterMutex);
    reporter = std::move(next);
}

static void Send(const std::string& name, const std::string& text, const std::string& stack) {
    std::unique_lock lock(reporterMutex);
    // Called from a copy after unlocking, so a reporter may itself report or call SetReporter
    // without a deadlock. A replaced reporter can therefore still receive a report that was
    // already under way.
    const GameLogging::Reporter send = reporter;
    lock.unlock();
    if (send)
        send(name, text, stack);
    else
        EngineLog(text);
}

void GameLogging::Report(int code, std::string_view message, std::initializer_list<FormatArg> args,
                         bool stack) {
    // Filled in before the prefix is added; the result is then an argument, so braces in it are
    // not read as placeholders. Code 1030 with "Login Fail,code:{0}" and 5 gives "1030:->Login
    // Fail,code:5".
    const std::string text =
        args.size() > 0 ? StringHelper::FormatLogged(message, args) : std::string(message);
    Send(Format("GameException({0})", code), Format("{0}:->{1}", code, text), stack ? CallStack() : "");
}

void GameLogging::Fatal(std::string_view message, const std::exception& error) {
    // typeid on the reference yields the thrown object's own class, not std::exception.
    Send(ClassName(typeid(error)), Format("{0} {1}", message, error.what()), "");
}
