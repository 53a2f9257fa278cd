/*
 * Turns an update server's JSON response into typed values. The text is parsed once, when an
 * UpdateAnswer is constructed; later calls pick single values and convert them, so a malformed
 * number or file name shows up as std::invalid_argument only when that value is asked for. The
 * functions at the end work on the result: a digest text for a set of patches, and sizes for the
 * player.
 */
#include "platform/update/update_info.h"
#include "base/format.h"
#include "base/numbers.h"
#include "native/packages/file_manager.h"
#include "native/packages/package_file.h"
#include <set>

namespace {
// Numbers may be sent as texts.
template <class T> T Number(const LooseJson& json, const char* key, T missing = 0) {
    const std::string text = json.Text(key);
    // Empty text gives the default, but text that can't be parsed throws rather than silently
    // becoming 0.
    if (text.empty()) return missing;
    const auto number = ParseNumber<T>(text);
    if (!number) throw std::invalid_argument("not a whole number: " + text);
    return *number;
}

AssetItemInfo ItemOf(const LooseJson& json) {
    AssetItemInfo item;
    for (const LooseJson& url : json.List("urls")) url.Read(item.urls.emplace_back());
    // Without urls the name stays empty and there is nothing to download.
    if (item.HasTask()) {
        item.fileName = FileManager::GetFullName(item.urls.front());
        if (!StaysInside(item.fileName))
            throw std::invalid_argument("invalid file name: " + item.urls.front());
    }
    item.size = Number<std::int64_t>(json, "size");
    item.version = Number<int>(json, "version");
    item.md5 = json.Text("md5");
    return item;
}
}   // namespace

// The try block also covers the construction of json_, so a std::invalid_argument from parsing and
// the one from the object check end in the same message.
UpdateAnswer::UpdateAnswer(const std::string& json) try : json_(json) {
    if (!json_.IsObject()) throw std::invalid_argument("");
} catch (const std::invalid_argument&) {
    throw std::invalid_argument("Parse Json Format Error,String Data:" + json);
}

int UpdateAnswer::Int(const char* key, int missing) const { return Number(json_, key, missing); }

int UpdateAnswer::Code() const {
    if (std::string text; !Has("code") && json_.Read(text))
        throw std::invalid_argument("Parse Json Dont Contains Code,String Data:" + text);
    return Int("code");
}

AssetItemInfo UpdateAnswer::Item(const char* key) const { return ItemOf(json_.Part(key)); }

std::vector<AssetItemInfo> UpdateAnswer::Items(const char* key) const {
    std::vector<AssetItemInfo> items;
    std::set<std::string> names;
    for (const LooseJson& item : json_.List(key)) {
        items.push_back(ItemOf(item));
        // Files of one list share the download folder, so equal names would overwrite each other.
        // Entries without urls have the empty name; a second one throws, too.
        if (!names.insert(items.back().fileName).second)
            throw std::invalid_argument("two files have the name " + items.back().fileName);
    }
    return items;
}

std::string AssetUpdateInfo::Digests() const {
    std::string digests;
    // The line break separates the digests, and the order of the patches counts.
    for (const AssetItemInfo& patch : patches) digests += patch.md5 + "\n";
    return digests;
}

void AssetUpdateInfo::SetNoticeSize(std::int64_t size) {
    notice = Replaced(notice, "{size}", ToSizeString(size));
}

std::string ToSizeString(std::int64_t size) {
    constexpr float kilo = 1024, mega = kilo * 1024, giga = mega * 1024;
    const float bytes = float(size);
    // 1572864 bytes become "1.50MB". KB is the smallest unit: 512 bytes become "0.50KB".
    if (bytes >= giga) return Format("{0:F2}GB", bytes / giga);
    return bytes < mega ? Format("{0:F2}KB", bytes / kilo) : Format("{0:F2}MB", bytes / mega);
}
