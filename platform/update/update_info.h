#pragma once
#include "native/loose_json.h"

// One file that an update server lists.
struct AssetItemInfo {
    std::string fileName;            // in the download folder
    std::vector<std::string> urls;   // the same file at several places, the best first
    std::int64_t size = 0;
    int version = 0;
    std::string md5;
    bool HasTask() const { return !urls.empty(); }
};

enum EAssetUpdateNeedType { NOT_NEED_UPDATE = 0, NEED_UPDATE = 1 };   // others mean no update
enum EAssetUpdatePackageType {
    SUTYPE_FULL = 0,       // a whole application package
    SUTYPE_PATCH = 1,      // patches for the installed one
    SUTYPE_JUMP_URL = 2,   // to be had elsewhere: a market or a web page
    SUTYPE_PENDAR = 3,     // patches for an edition that keeps its sales channel in the package
    SUTYPE_HOTFIX = 4,     // archives of assets
};

// What an update server answers.
struct AssetUpdateInfo {
    EAssetUpdateNeedType needType = NOT_NEED_UPDATE;
    EAssetUpdatePackageType packageType = SUTYPE_FULL;
    std::string message, appName, notice, jumpURL, marketPackageName;
    float percent = 0;     // patches that are larger than this part of the whole package aren't worth it
    int baseVersion = 0;   // the oldest client that the patches fit
    AssetItemInfo full;
    std::vector<AssetItemInfo> patches;
    std::int64_t patchSize = 0;   // of all
    bool restartApp = false;
    AssetItemInfo advert;

    std::string Digests() const;             // of the patches
    void SetNoticeSize(std::int64_t size);   // in place of {size}
};

// An answer as it came: one JSON object, whose values are read as texts. What asks for a number throws
// std::invalid_argument when the text is none.
class UpdateAnswer {
public:
    // Throws std::invalid_argument for anything but a JSON object.
    explicit UpdateAnswer(const std::string& json);

    bool Has(const char* key) const { return json_.Has(key); }
    std::string Text(const char* key) const { return json_.Text(key); }
    int Whole(const char* key, int missing = 0) const;
    int Code() const;   // every answer has one
    bool IsOne(const char* key) const { return Text(key) == "1"; }
    bool RestartsApp() const { return json_.Int("restartApp") == 1; }   // true means it, too
    AssetItemInfo Item(const char* key) const;
    std::vector<AssetItemInfo> Items(const char* key) const;

private:
    LooseJson json_;
};

std::string ToSizeString(std::int64_t size);   // "1.50MB"
