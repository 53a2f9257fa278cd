/*
 * Keeps the texts of one language in a map that all functions here share. Loading replaces the
 * whole map, file by file, and lookups return references into it, so a reference must not be kept
 * across a load. Bad lines and failed placeholders are logged and never stop the caller.
 */
#include "engine/text/localization.h"
#include "base/files.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/program_files.h"
#include "engine/text/rich_text.h"
#include <functional>
#include <unordered_map>
#include <vector>

namespace {
// Together with std::equal_to<> this lets find take a string_view without building a string.
struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
};

std::unordered_map<std::string, std::string, Hash, std::equal_to<>> texts;

void AddTexts(const std::string& path) {
    const auto file = ReadFile(path);
    if (!file) return EngineError("Can't read the texts in {0}", path);
    std::string_view rest = *file;
    if (rest.starts_with("\xEF\xBB\xBF")) rest.remove_prefix(3);   // some editors write this at the beginning
    for (int number = 1; !rest.empty(); ++number) {
        const std::string_view line = TakeLine(rest);
        if (line.empty() || line[0] == '#') continue;
        // A key without a text leaves `start` at npos, whether or not blanks follow it; a line
        // that begins with a blank has no key.
        const auto blank = line.find_first_of(" \t"), start = line.find_first_not_of(" \t", blank);
        if (blank == 0 || start == line.npos) {
            EngineError("{0}:{1}: '{2}' isn't a key followed by a text", path, number, line);
            continue;
        }
        std::string text(line.substr(start));
        for (std::size_t at = 0; (at = text.find("\\n", at)) != text.npos; ++at) text.replace(at, 2, "\n");
        // Only logged: the text is still added, and its broken mark shows as plain text.
        if (const std::string broken = BrokenTextMark(text); !broken.empty())
            EngineError("{0}:{1}: {2} has no matching tag or an invalid value", path, number, broken);
        // emplace doesn't overwrite, so the first text of a key stays, also across files.
        if (!texts.emplace(line.substr(0, blank), std::move(text)).second)
            EngineError("{0}:{1}: '{2}' appears twice", path, number, line.substr(0, blank));
    }
}
}   // namespace

void LoadTexts(const std::string& language) {
    static std::string current;   // read again if `language` is empty
    if (language.empty() && current.empty()) return;
    const std::string newLanguage = language.empty() ? current : language;
    std::vector<std::string> files = ProgramFiles("texts/" + newLanguage);
    std::erase_if(files, [](const std::string& file) { return !file.ends_with(".txt"); });
    if (files.empty()) return EngineError("No texts found in {0}/texts/{1}", AssetFolder(), newLanguage);
    // Reached only if there are files, so an unknown language leaves both the texts and the
    // language to reload unchanged.
    current = newLanguage;
    texts.clear();
    for (const std::string& file : files) AddTexts(file);
}

const std::string& LocalText(std::string_view key) {
    static const std::string none;
    const auto found = texts.find(key);
    return found == texts.end() ? none : found->second;
}

std::string FilledText(std::string_view key, std::initializer_list<FormatArg> values) {
    const std::string& text = LocalText(key);
    try {
        // Filled separately, so that a text that fails halfway is dropped and the raw one
        // returned.
        std::string filled;
        AppendFormat(filled, text, values);
        return filled;
    } catch (const FormatError& error) {
        EngineError("Can't fill in text {0}: {1}", key, error.what());
        return text;
    }
}
