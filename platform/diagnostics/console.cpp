/*
 * Splits a typed line into words, finds the command by the first one, ignoring case, and hands the
 * others to it. Completion and help use the same splitting and lookup, so a hint is found by the
 * same rules as the command itself. The map keeps pointers into the tables passed to Add, so a
 * table must stay in place until it has been removed.
 */
#include "platform/diagnostics/console.h"
#include "base/ascii.h"
#include "base/format.h"
#include "base/game_logging.h"

namespace {
constexpr auto blank = [](char c) { return c == ' ' || c == '\t'; };

// Quotes are dropped and merely switch whether a blank ends the word: PM "uplevel 17" 1,2 gives
// PM, uplevel 17 and 1,2. An unclosed quote runs to the end of the line.
std::vector<std::string> Words(std::string_view line) {
    std::vector<std::string> words;
    for (std::size_t i = 0; i < line.size();) {
        if (blank(line[i])) {
            ++i;
            continue;
        }
        // Added before its characters are read, so a pair of quotes with nothing between them
        // still counts as an empty word.
        std::string& word = words.emplace_back();
        for (bool inQuotes = false; i < line.size() && (inQuotes || !blank(line[i])); ++i)
            if (line[i] == '"')
                inQuotes = !inQuotes;
            else
                word += line[i];
    }
    return words;
}
}   // namespace

void ConsoleCommand::Add(std::string_view& names, const char* type, bool optional, Suggestions& suggestions) {
    static constexpr const char* onOff[] = {"on", "off"};
    const std::string_view name = names.substr(0, names.find(' '));
    // The last name has no blank after it, so the length is capped: "x z" first loses two
    // characters, then the one that is left.
    names.remove_prefix(std::min(name.size() + 1, names.size()));
    const bool isSwitch = std::string_view(type) == "on/off";
    arguments.push_back({std::string(name), type, optional, isSwitch ? onOff : suggestions});
    // Emptied for the calls that follow, as the suggestions belong to the first argument.
    suggestions = {};
}

std::string ConsoleCommand::Usage() const {
    std::string usage = name;
    for (const Argument& argument : arguments)
        usage += Format(argument.optional ? " [{0}:{1}]" : " {0}:{1}", argument.name, argument.type);
    return usage;
}

void Console::Add(std::span<const ConsoleCommand> commands) {
    for (const ConsoleCommand& command : commands) commands_[ToLower(command.name)] = &command;
}

void Console::Remove(std::span<const ConsoleCommand> commands) {
    for (const ConsoleCommand& command : commands) commands_.erase(ToLower(command.name));
}

const ConsoleCommand* Console::Find(std::string_view name) const {
    const auto found = commands_.find(ToLower(name));
    return found == commands_.end() ? nullptr : found->second;
}

std::string Console::Run(std::string_view line) {
    const std::vector<std::string> words = Words(line);
    if (words.empty()) return "";
    if (words[0] == "help") {
        if (words.size() > 1) return Help(words[1]);
        std::string names = "help COMMAND explains a command. There are";
        constexpr int commandsPerLine = 10;
        for (int i = 0; const auto& [name, command] : commands_)
            names += (i++ % commandsPerLine == 0 ? "\n" : "  ") + command->name;
        return names;
    }
    const ConsoleCommand* const command = Find(words[0]);
    if (!command) return Format("Unknown command {0}; help lists all", words[0]);
    try {
        // The command gets the words after its name; if they don't fit its parameters, the answer
        // is its usage.
        return command->run(std::span(words).subspan(1)) ? "" : Help(words[0]);
    } catch (const std::exception& error) {
        GameLogging::Warn("{0}: {1}", command->name, error.what());
        return Format("{0}: {1}", command->name, error.what());
    }
}

std::vector<std::string> Console::Complete(std::string_view line) const {
    std::vector<std::string> lines;
    // Without a blank, find_last_of gives npos, and adding 1 wraps around to 0, so the whole line
    // is the word.
    const std::size_t begin = line.find_last_of(" \t") + 1;   // start of the last word
    const auto offer = [&](std::string_view word) {
        if (ToLower(word).starts_with(ToLower(line.substr(begin))))
            lines.push_back(std::string(line.substr(0, begin)).append(word));
    };
    const std::vector<std::string> before = Words(line.substr(0, begin));
    if (before.empty()) {
        for (const auto& [name, command] : commands_) offer(command->name);
    } else if (const ConsoleCommand* const command = Find(before[0]);
               command && before.size() <= command->arguments.size()) {
        // For "PM up" one word comes before the last, so index 0 picks the first argument; the
        // check above keeps the index within the list.
        for (const char* word : command->arguments[before.size() - 1].suggestions) offer(word);
    }
    return lines;
}

std::string Console::Help(std::string_view line) const {
    const std::vector<std::string> words = Words(line);
    const ConsoleCommand* const command = words.empty() ? nullptr : Find(words[0]);
    return command ? Format("{0}   {1}", command->Usage(), command->help) : "";
}
