#pragma once
#include "base/format.h"
#include "base/ordered_map.h"
#include <memory>
#include <rapidjson/document.h>
#include <stdexcept>

using Bytes = std::vector<std::uint8_t>;
using TextMap = OrderedMap<std::string, std::string>;

// JSON from sources that aren't strict: update servers, the Java side of a phone. Numbers may be written as
// texts, and texts as numbers.
class LooseJson {
public:
    // What reading a member does if it is missing or has another type: returns 0, false or an empty text, or
    // throws.
    enum class Missing { IsEmpty, Fails };
    // Throws if the text isn't JSON.
    explicit LooseJson(const std::string& text, Missing missing = Missing::IsEmpty);
    static std::optional<LooseJson> Object(const std::string& text, Missing missing = Missing::IsEmpty);

    template <class T> T Get(const char* key) const {
        T value{};
        const rapidjson::Value* const member = Find(key);
        if ((!member || !Read(*member, value)) && missing_ == Missing::Fails)
            throw std::invalid_argument(Format("{0} is missing or has another type", key));
        return value;
    }

    int Int(const char* key) const { return Get<int>(key); }
    std::string Text(const char* key) const { return Get<std::string>(key); }
    LooseJson Part(const char* key) const;   // null if there is none
    std::vector<LooseJson> List(const char* key) const { return Part(key).Elements(); }
    bool Has(const char* key) const { return !Part(key).json_->IsNull(); }
    bool IsObject() const { return json_->IsObject(); }
    bool IsList() const { return json_->IsArray(); }
    std::vector<LooseJson> Elements() const;                          // of a list; empty for anything else
    std::vector<std::pair<std::string, LooseJson>> Members() const;   // of an object, in their order

    // Reads the whole value. If it has another type, returns false and changes nothing.
    template <class T> bool Read(T& value) const { return Read(*json_, value); }
    std::string Text() const;   // empty for null; anything else but a text is returned as JSON

    // Write a value as JSON.
    static std::string Write(bool value) { return value ? "true" : "false"; }
    static std::string Write(const MaybeText& value);
    static std::string Write(const std::string& value) { return Write(MaybeText(value)); }
    static std::string Write(const char* value) { return Write(MaybeText(value)); }
    static std::string Write(const TextMap& value);

    template <class T> static std::string Write(const std::vector<T>& values) {
        std::string list = "[";
        for (const T& value : values) list += (list.size() > 1 ? "," : "") + Write(value);
        return list + "]";
    }

    template <class T>
        requires std::is_arithmetic_v<T> || std::is_enum_v<T>
    static std::string Write(T value) {
        return Format("{0}", value);
    }

private:
    const rapidjson::Value* Find(const char* key) const;
    static bool Read(const rapidjson::Value& json, bool& value);
    static bool Read(const rapidjson::Value& json, int& value);
    static bool Read(const rapidjson::Value& json, std::int64_t& value);
    static bool Read(const rapidjson::Value& json, float& value);
    static bool Read(const rapidjson::Value& json, double& value);
    static bool Read(const rapidjson::Value& json, std::string& value);   // like Text()
    static bool Read(const rapidjson::Value& json, MaybeText& value);
    static bool Read(const rapidjson::Value& json, Bytes& value);
    static bool Read(const rapidjson::Value& json, TextMap& value);

    std::shared_ptr<rapidjson::Document> document_ = std::make_shared<rapidjson::Document>();
    const rapidjson::Value* json_ = document_.get();   // the document, or a part of it
    Missing missing_;
};
