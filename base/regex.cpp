#define PCRE2_CODE_UNIT_WIDTH 8
#include "base/regex.h"
#include "base/log.h"
#include <pcre2.h>
#include <unordered_map>

namespace {
// What \w stands for. The library's own definition lacks the marks with which many scripts write vowels.
constexpr std::string_view wordClass = "\\p{L}\\p{Mn}\\p{Nd}\\p{Pc}";

// Replaces \w by the class above. Outside brackets it gets its own, and within them only the
// contents are inserted, so [\w-] becomes [\p{L}\p{Mn}\p{Nd}\p{Pc}-]. A \W within brackets keeps
// the library's meaning, since a negated class can't be inserted there.
std::string WithWordClass(std::string_view pattern) {
    std::string out;
    bool inClass = false;
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        const char c = pattern[i];
        if (c == '\\' && i + 1 < pattern.size()) {
            // An escape is consumed as a pair, so \[ and \] don't open or close a class, and the w
            // in \\w stays a plain letter.
            const char escaped = pattern[++i];
            if (escaped == 'w')
                out.append(inClass ? "" : "[").append(wordClass).append(inClass ? "" : "]");
            else if (escaped == 'W' && !inClass)
                out.append("[^").append(wordClass).append("]");
            else
                out.append({c, escaped});
            continue;
        }
        out += c;
        if (c == '[' && !inClass) {
            inClass = true;
            // A closing bracket right at the start is one of the characters.
            for (const char first : {'^', ']'})
                if (i + 1 < pattern.size() && pattern[i + 1] == first) out += pattern[++i];
        } else if (c == ']') {
            inClass = false;
        }
    }
    return out;
}
}   // namespace

struct Regex::Code {
    pcre2_code* code;
    std::vector<std::pair<std::string, int>> names;

    explicit Code(std::string_view pattern) {
        const std::string fullPattern = WithWordClass(pattern);
        int error = 0;
        std::size_t errorOffset = 0;
        // Invalid UTF-8 in a searched text doesn't make the search fail; it just can't be part of
        // a match.
        code = pcre2_compile(reinterpret_cast<PCRE2_SPTR>(fullPattern.data()), fullPattern.size(),
                             PCRE2_UTF | PCRE2_UCP | PCRE2_MATCH_INVALID_UTF, &error, &errorOffset, nullptr);
        if (!code) {
            char text[256] = "";
            pcre2_get_error_message(error, reinterpret_cast<PCRE2_UCHAR*>(text), sizeof text);
            // Names the pattern as the caller wrote it, not the rewritten one.
            throw RegexError(std::string(text) + ": " + std::string(pattern));
        }
        std::uint32_t count = 0, size = 0;
        const char* entry = nullptr;   // two bytes with the group's number, then its name
        pcre2_pattern_info(code, PCRE2_INFO_NAMECOUNT, &count);
        pcre2_pattern_info(code, PCRE2_INFO_NAMEENTRYSIZE, &size);
        pcre2_pattern_info(code, PCRE2_INFO_NAMETABLE, &entry);
        // Entries have a fixed size, and the number's high byte comes first: bytes 1 and 4 give 1
        // * 256 + 4 = 260. Without the casts, a byte above 127 could count as negative.
        for (; count > 0; --count, entry += size)
            names.emplace_back(entry + 2, std::uint8_t(entry[0]) << 8 | std::uint8_t(entry[1]));
    }

    // A copy would free the same compiled pattern twice.
    Code(const Code&) = delete;
    ~Code() { pcre2_code_free(code); }
};

Regex::Regex(std::string_view pattern) {
    // The game uses few patterns, again and again; some are made from data.
    constexpr std::size_t maxCompiled = 200;
    // One cache per thread, so it needs no lock.
    thread_local std::unordered_map<std::string, std::shared_ptr<const Code>> compiled;
    std::string key(pattern);
    if (const auto found = compiled.find(key); found != compiled.end()) {
        code_ = found->second;
        return;
    }
    // Compiled before the cache is touched: an invalid pattern throws here and leaves the cache as
    // it was.
    code_ = std::make_shared<const Code>(pattern);
    // Drops everything at once instead of tracking use. Existing Regex objects share ownership of
    // their Code and keep working.
    if (compiled.size() >= maxCompiled) compiled.clear();
    compiled.emplace(std::move(key), code_);
}

// The offsets are byte positions in `text`, in pairs of start and end: first the whole match, then
// each group. The next search overwrites them, so `use` must not keep the span.
void Regex::ForEach(std::string_view text,
                    const std::function<bool(std::span<const std::size_t>)>& use) const {
    const std::unique_ptr<pcre2_match_context, void (*)(pcre2_match_context*)> limits(
        pcre2_match_context_create(nullptr), pcre2_match_context_free);
    const std::unique_ptr<pcre2_match_data, void (*)(pcre2_match_data*)> match(
        pcre2_match_data_create_from_pattern(code_->code, nullptr), pcre2_match_data_free);
    // Ends a search that backtracks excessively with an error, instead of letting it run on.
    pcre2_set_match_limit(limits.get(), 1000000);
    const std::span offsets(pcre2_get_ovector_pointer(match.get()), 2 * pcre2_get_ovector_count(match.get()));
    for (std::string_view rest = text;;) {
        // Searches the whole text from an offset, not just the rest, so that ^, \b and lookbehind
        // see what comes before: ^a matches only once in "aa".
        const int found = pcre2_match(code_->code, reinterpret_cast<PCRE2_SPTR>(text.data()), text.size(),
                                      text.size() - rest.size(), 0, match.get(), limits.get());
        if (found < 0 && found != PCRE2_ERROR_NOMATCH)
            EngineError("Regular expression match failed: {0}", found);
        if (found < 0 || !use(offsets)) return;
        rest = text.substr(offsets[1]);
        // An empty match would be found at the same place forever. With the skip, x* matches "ab"
        // three times, at 0, 1 and 2; the last one, at the end of the text, ends the loop.
        if (offsets[0] != offsets[1]) continue;
        if (rest.empty()) return;
        TakeCharacter(rest);   // after an empty match, skip one character
    }
}

bool Regex::IsMatch(std::string_view text) const {
    bool matched = false;
    ForEach(text, [&](auto) {
        matched = true;
        // The first match is enough, so the search stops.
        return false;
    });
    return matched;
}

std::vector<RegexMatch> Regex::Matches(std::string_view text) const {
    std::vector<RegexMatch> matches;
    ForEach(text, [&](std::span<const std::size_t> offsets) {
        RegexMatch& match = matches.emplace_back();
        match.names = code_->names;
        // The position in `groups` is the group's number, so a group that took no part still gets
        // an entry, without text: (a)|(b) on "b" gives "b", nothing, "b".
        for (std::size_t i = 0; i < offsets.size(); i += 2)
            match.groups.push_back(offsets[i] == PCRE2_UNSET
                                       ? MaybeText()
                                       : MaybeText(text.substr(offsets[i], offsets[i + 1] - offsets[i])));
        return true;
    });
    return matches;
}

// Copies the text between matches and puts `to` in place of each, literally, without references to
// groups. For \d+ and "#", "a1b22" becomes "a#b#".
std::string Regex::Replace(std::string_view text, std::string_view to) const {
    std::string out;
    std::size_t done = 0;
    ForEach(text, [&](std::span<const std::size_t> offsets) {
        out.append(text.substr(done, offsets[0] - done)).append(to);
        done = offsets[1];
        return true;
    });
    // Adds what follows the last match, or the entire text if there was none.
    return out.append(text.substr(done));
}
