#include "engine/store/key_value_store.h"
#include "base/log.h"
#include "engine/files.h"
#include <charconv>
#include <fmt/format.h>

// A line is a kind, a key, "=" and a value; lines of keys and texts are kept apart by escapes. The last line
// tells how many there are, so that a file that was cut shows it.
namespace {
std::string Escaped(std::string_view text) {
    std::string out;
    for (const char c : text)
        if (c == '\n' || c == '\r' || c == '%' || c == '=')
            out += fmt::format("%{:02x}", unsigned(c));
        else
            out += c;
    return out;
}
bool Unescape(std::string_view text, std::string& out) {
    for (std::size_t i = 0; i < text.size(); ++i) {
        unsigned code = 0;
        if (text[i] != '%') {
            out += text[i];
        } else if (i + 2 < text.size() &&
                   std::from_chars(&text[i + 1], &text[i + 3], code, 16).ptr == &text[i + 3]) {
            out += char(code);
            i += 2;
        } else {
            return false;
        }
    }
    return true;
}
template <class T> std::optional<T> Number(std::string_view text) {
    T value{};
    const char* end = text.data() + text.size();
    return std::from_chars(text.data(), end, value).ptr == end && !text.empty() ? std::optional(value)
                                                                                : std::nullopt;
}
}   // namespace

KeyValueStore::KeyValueStore(std::string path) : path_(std::move(path)) {
    const auto file = ReadFile(path_);
    if (!file) return;
    std::string_view rest = *file;
    int lines = 0, wrong = 0, told = -1;
    while (!rest.empty()) {
        const auto end = std::min(rest.find('\n'), rest.size());
        const std::string_view line = rest.substr(0, end);
        if (line.starts_with("end "))
            told = Number<int>(line.substr(4)).value_or(-1);
        else if (++lines; !Read(line) && !wrong)
            wrong = lines;
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    if (!wrong && told == lines) return;
    const std::string aside = path_ + ".damaged";
    WriteFile(aside, *file);
    EngineError("{0}:{1}: the file is damaged; it is kept as {2}, and {3} values of it are used", path_,
                wrong ? wrong : lines + 1, aside, values_.size());
}

bool KeyValueStore::Read(std::string_view line) {
    const auto equals = line.find('=');
    std::string key;
    if (line.size() < 2 || line[1] != ' ' || equals == line.npos ||
        !Unescape(line.substr(2, equals - 2), key))
        return false;
    const std::string_view value = line.substr(equals + 1);
    std::string text;
    if (line[0] == 's' && Unescape(value, text)) return values_[key] = std::move(text), true;
    if (const auto number = Number<int>(value); line[0] == 'i' && number) return values_[key] = *number, true;
    if (const auto number = Number<float>(value); line[0] == 'f' && number)
        return values_[key] = *number, true;
    return false;
}

bool KeyValueStore::Save() const {
    std::string file;
    for (const auto& [key, value] : values_) {
        file += fmt::format("{} {}=", "ifs"[value.index()], Escaped(key));
        if (const auto* text = std::get_if<std::string>(&value))
            file += Escaped(*text);
        else if (const int* number = std::get_if<int>(&value))
            file += fmt::format("{}", *number);
        else
            file += fmt::format("{}", std::get<float>(value));
        file += '\n';
    }
    return WriteFile(path_, file + fmt::format("end {}\n", values_.size()));
}

void KeyValueStore::Set(std::string_view key, Value value) {
    const auto found = values_.find(key);
    if (found != values_.end())
        found->second = std::move(value);
    else
        values_.emplace(key, std::move(value));
}
void KeyValueStore::DeleteKey(std::string_view key) {
    if (const auto found = values_.find(key); found != values_.end()) values_.erase(found);
}
template <class T> const T* KeyValueStore::Find(std::string_view key) const {
    const auto found = values_.find(key);
    return found == values_.end() ? nullptr : std::get_if<T>(&found->second);
}
int KeyValueStore::GetInt(std::string_view key, int otherwise) const {
    const int* value = Find<int>(key);
    return value ? *value : otherwise;
}
float KeyValueStore::GetFloat(std::string_view key, float otherwise) const {
    const float* value = Find<float>(key);
    return value ? *value : otherwise;
}
std::string KeyValueStore::GetString(std::string_view key, std::string_view otherwise) const {
    const std::string* value = Find<std::string>(key);
    return value ? *value : std::string(otherwise);
}
