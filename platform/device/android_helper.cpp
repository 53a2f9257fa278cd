#include "platform/device/android_helper.h"
#include "base/game_logging.h"
#include "base/regex.h"
#include "native/packages/file_manager.h"
#include "platform/update/native_libraries.h"

void AndroidHelper::LoadSo(const std::string& path) {
    const std::string updates = FileManager::Instance().GetSOPath("so/");
    if (path.starts_with(updates) && !MayLoadLibrary(updates, path.substr(updates.size()))) return;
    if (!System) return;
    GameLogging::Info("Loading library {0}", path);
    System.Tell("load", path);
}

void AndroidHelper::RecordException(const std::string& name, const std::string& reason,
                                    const std::string& stackTraceString) {
    Crashlytics.Tell("logException", name + " : " + reason, ParseStackTraceString(stackTraceString));
}

std::vector<TextMap> AndroidHelper::ParseStackTraceString(const std::string& stackTraceString) {
    const std::string frame = R"((?<class>[^\s]+)\.(?<method>[^\s\.]+)\s?\(.*\))";
    const Regex patterns[] = {Regex(frame + R"( .*[/|\\](?<file>.+):(?<line>\d+))"), Regex(frame)};

    std::vector<TextMap> frames;
    const Regex* pattern = nullptr;
    for (std::string_view rest = stackTraceString; !rest.empty();) {
        const std::string_view line = rest.substr(0, rest.find('\n'));
        rest.remove_prefix(std::min(line.size() + 1, rest.size()));
        for (const Regex& candidate : patterns)   // the first line decides which one is used
            if (!pattern && frames.empty() && candidate.Matches(line).size() == 1) pattern = &candidate;
        if (!pattern) return {};
        const auto matches = pattern->Matches(line);
        if (matches.empty()) continue;
        const auto group = [&](const char* name) { return matches[0].Group(name); };
        const MaybeText file = group("file");
        const bool isKnown = file && file != "<filename unknown>";
        frames.push_back({{"class", *group("class")},
                          {"method", *group("method")},
                          {"file", isKnown ? *file : *group("class")},
                          {"line", isKnown ? *group("line") : "0"}});
    }
    return frames;
}
