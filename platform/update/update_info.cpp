#include "platform/update/update_info.h"
#include "base/format.h"
#include "base/numbers.h"
#include "native/packages/file_manager.h"
#include "native/packages/package_file.h"
#include <rapidjson/document.h>
#include <rapidjson/writer.h>
#include <set>
#include <stdexcept>

namespace {
using Value = rapidjson::Value;

const Value* Find(const Value& object, const char* key) {
    const auto found = object.FindMember(key);
    return found == object.MemberEnd() || found->value.IsNull() ? nullptr : &found->value;
}
std::string TextOf(const Value* value) {
    if (!value) return "";
    if (value->IsString()) return {value->GetString(), value->GetStringLength()};
    rapidjson::StringBuffer text;
    rapidjson::Writer writer(text);
    value->Accept(writer);
    return {text.GetString(), text.GetSize()};
}
template <class T> T NumberOf(const Value* value, T missing) {
    if (!value) return missing;
    const std::string text = TextOf(value);
    const auto number = parseNumber<T>(text);
    if (!number) throw std::invalid_argument("not a whole number: " + text);
    return *number;
}

AssetItemInfo ItemOf(const Value* json) {
    AssetItemInfo item;
    if (!json || !json->IsObject()) return item;
    if (const Value* urls = Find(*json, "urls"); urls && urls->IsArray())
        for (const Value& url : urls->GetArray()) item.urls.push_back(TextOf(&url));
    if (item.HasTask()) {
        item.fileName = FileManager::GetFullName(item.urls.front());
        if (!StaysInside(item.fileName)) throw std::invalid_argument("no file name: " + item.urls.front());
    }
    item.size = NumberOf<std::int64_t>(Find(*json, "size"), 0);
    item.version = NumberOf<int>(Find(*json, "version"), 0);
    item.md5 = TextOf(Find(*json, "md5"));
    return item;
}
}   // namespace

struct UpdateAnswer::Json {
    rapidjson::Document document;
};

UpdateAnswer::UpdateAnswer(std::string_view json) : json_(std::make_unique<Json>()) {
    json_->document.Parse<rapidjson::kParseIterativeFlag>(json.data(), json.size());
    if (json_->document.HasParseError() || !json_->document.IsObject())
        throw std::invalid_argument("Parse Json Format Error,String Data:" + std::string(json));
}
UpdateAnswer::UpdateAnswer(UpdateAnswer&&) noexcept = default;
UpdateAnswer::~UpdateAnswer() = default;

bool UpdateAnswer::Has(const char* key) const { return Find(json_->document, key); }
std::string UpdateAnswer::Text(const char* key) const { return TextOf(Find(json_->document, key)); }
int UpdateAnswer::Whole(const char* key, int missing) const {
    return NumberOf(Find(json_->document, key), missing);
}
AssetItemInfo UpdateAnswer::Item(const char* key) const { return ItemOf(Find(json_->document, key)); }
std::vector<AssetItemInfo> UpdateAnswer::Items(const char* key) const {
    std::vector<AssetItemInfo> items;
    const Value* const list = Find(json_->document, key);
    if (!list || !list->IsArray()) return items;
    std::set<std::string> names;
    for (const Value& item : list->GetArray()) {
        items.push_back(ItemOf(&item));
        if (!names.insert(items.back().fileName).second)
            throw std::invalid_argument("two files have the name " + items.back().fileName);
    }
    return items;
}

void AssetUpdateInfo::SetNoticeSize(std::int64_t size) {
    notice = Replaced(notice, "{size}", ToSizeString(size));
}

std::string ToSizeString(std::int64_t size) {
    constexpr float kilo = 1024, mega = kilo * 1024, giga = mega * 1024;
    const float bytes = float(size);
    if (bytes >= giga) return Format("{0:F2}GB", bytes / giga);
    return bytes < mega ? Format("{0:F2}KB", bytes / kilo) : Format("{0:F2}MB", bytes / mega);
}
