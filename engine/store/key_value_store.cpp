/*
 * Holds values in a map and mirrors them to a text file, with the file of the previous run beside
 * it as a backup. The constructor parses the file line by line and checks its checksum; if that
 * fails, values from the backup fill the gaps. Changes touch only memory and set changed_, until
 * Save() writes the backup first and the file second. loaded_ carries the intact text from loading
 * to the first Save() that needs it.
 */
#include "engine/store/key_value_store.h"
#include "base/files.h"
#include "base/log.h"
#include "base/numbers.h"
#include <charconv>
#include <filesystem>
#include <fmt/format.h>

// Each line has a kind, a key, "=" and a value; special characters in keys and texts are escaped. The last
// line is a checksum of those before it.
namespace {
// Turns "a=" into "a%3d", so that the first '=' of a line always ends its key and a line break
// always ends its line.
std::string Escaped(std::string_view text) {
    std::string out;
    for (const char c : text)
        if (c == '\n' || c == '\r' || c == '%' || c == '=')
            out += fmt::format("%{:02x}", unsigned(c));
        else
            out += c;
    return out;
}

// Appends to out, which may hold part of the text when this returns false. A '%' needs two
// hexadecimal digits: "%3d" gives '=', but "%3" at the end fails.
bool Unescape(std::string_view text, std::string& out) {
    for (std::size_t i = 0; i < text.size(); ++i) {
        unsigned code = 0;
        const char* const at = text.data() + i;
        if (*at != '%') {
            out += *at;
        } else if (i + 2 < text.size() && std::from_chars(at + 1, at + 3, code, 16).ptr == at + 3) {
            out += char(code);
            i += 2;
        } else {
            return false;
        }
    }
    return true;
}

std::string ChecksumLine(std::string_view lines) {
    std::uint64_t sum = 0xcbf29ce484222325;   // FNV-1a
    for (const char c : lines) sum = (sum ^ std::uint8_t(c)) * 0x100000001b3;
    return fmt::format("end {:016x}\n", sum);
}
}   // namespace

KeyValueStore::KeyValueStore(std::string path) : path_(std::move(path)) {
    const auto file = ReadFile(path_), last = ReadFile(BackupPath());
    std::error_code error;
    const bool unreadable = !file && std::filesystem::exists(path_, error);
    if (!file && !last && !unreadable) return;   // the first run
    const int wrongLine = Read(file.value_or(""));
    if (!wrongLine) {
        loaded_ = *file;
        return;
    }
    // The backup is read into an empty map and then overwritten by the readable values, so the
    // newer ones win. loaded_ stays empty, which makes Save() leave the existing backup alone.
    const auto readable = std::exchange(values_, {});
    if (last) Read(*last);
    for (const auto& [key, value] : readable) values_.insert_or_assign(key, value);
    changed_ = true;
    const std::string damagedPath = path_ + ".damaged";
    if (file)
        WriteFile(damagedPath, *file);
    else if (unreadable)
        std::rename(path_.c_str(), damagedPath.c_str());
    EngineError(
        "{0}:{1}: the file is damaged or missing; using {2} of its values and {3} of the previous run", path_,
        wrongLine, readable.size(), values_.size() - readable.size());
}

int KeyValueStore::Read(std::string_view file) {
    int number = 1, wrongLine = 0;
    for (std::string_view rest = file;; ++number) {
        const auto end = rest.find('\n');
        const std::string_view line = rest.substr(0, end);
        // Lines with values have a space as their second character, so none starts with "end ".
        // Text without a final line break also stops here, and its cut-off last line is not used.
        if (line.starts_with("end ") || end == rest.npos) {
            // Compares everything that is left, so text after the checksum line counts as damage
            // too.
            const bool isIntact = rest == ChecksumLine(file.substr(0, file.size() - rest.size()));
            return wrongLine ? wrongLine : isIntact ? 0 : number;
        }
        if (!ReadLine(line) && !wrongLine) wrongLine = number;
        rest.remove_prefix(end + 1);
    }
}

bool KeyValueStore::ReadLine(std::string_view line) {
    const auto equals = line.find('=');
    std::string key;
    if (line.size() < 2 || line[1] != ' ' || equals == line.npos ||
        !Unescape(line.substr(2, equals - 2), key))
        return false;
    const std::string_view value = line.substr(equals + 1);
    std::string text;
    if (line[0] == 's' && Unescape(value, text)) {
        values_[key] = std::move(text);
        return true;
    }
    if (const auto number = ParseNumber<int>(value); line[0] == 'i' && number) {
        values_[key] = *number;
        return true;
    }
    if (const auto number = ParseNumber<float>(value); line[0] == 'f' && number) {
        values_[key] = *number;
        return true;
    }
    return false;
}

bool KeyValueStore::Save() {
    if (!changed_) return true;
    std::string file;
    for (const auto& [key, value] : values_) {
        // The letters follow the order of the types in Value: index 0 is int, 1 is float, 2 is
        // text.
        file += fmt::format("{} {}=", "ifs"[value.index()], Escaped(key));
        if (const auto* text = std::get_if<std::string>(&value))
            file += Escaped(*text);
        else if (const int* number = std::get_if<int>(&value))
            file += fmt::format("{}", *number);
        else
            file += fmt::format("{}", std::get<float>(value));
        file += '\n';
    }
    // Later saves of this run skip this, so the backup stays that of the previous run. If only the
    // second write fails, changed_ remains set and the next Save() repeats just that write.
    if (!loaded_.empty() && !WriteFile(BackupPath(), loaded_)) return false;
    loaded_.clear();
    if (!WriteFile(path_, file + ChecksumLine(file))) return false;
    changed_ = false;
    return true;
}

void KeyValueStore::Set(std::string_view key, Value value) {
    if (const auto known = values_.find(key); known != values_.end() && known->second == value) return;
    constexpr std::ptrdiff_t maxGrowth = 1 << 20;
    // Only the lengths of keys and texts count. After a growth of 1,048,570 bytes, a number under
    // a new 10-byte key is refused, while a text of the same or a smaller length can still replace
    // another.
    const std::ptrdiff_t growth = SizeOf(key, value) - StoredSize(key);
    if (growth > 0 && growth_ + growth > maxGrowth)
        return EngineError("{0} has grown too much in this run to store {1}", path_, key.substr(0, 100));
    growth_ += growth;
    changed_ = true;
    values_.insert_or_assign(std::string(key), std::move(value));
}

void KeyValueStore::DeleteKey(std::string_view key) {
    if (const auto found = values_.find(key); found != values_.end()) {
        growth_ -= StoredSize(key);
        values_.erase(found);
        changed_ = true;
    }
}

void KeyValueStore::DeleteAll() {
    changed_ = true;
    growth_ = 0;
    loaded_ = ChecksumLine("");   // erased values must not return from the previous run
    values_.clear();
}

std::ptrdiff_t KeyValueStore::SizeOf(std::string_view key, const Value& value) {
    const auto* const text = std::get_if<std::string>(&value);
    return std::ssize(key) + (text ? std::ssize(*text) : 0);
}

std::ptrdiff_t KeyValueStore::StoredSize(std::string_view key) const {
    const auto found = values_.find(key);
    return found == values_.end() ? 0 : SizeOf(key, found->second);
}

// Null also if the key holds another type, so the getters return their default instead of
// converting.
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
