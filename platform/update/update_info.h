#pragma once
#include "native/loose_json.h"

// A file in an update server's list.
struct AssetItemInfo {
    std::string fileName;            // in the download folder
    std::vector<std::string> urls;   // several sources of the same file, the best one first
    std::int64_t size = 0;
    int version = 0;
    std::string md5;
    bool HasTask() const { return !urls.empty(); }
};

enum EAssetUpdateNeedType { NOT_NEED_UPDATE = 0, NEED_UPDATE = 1 };   // any other value means no update

enum EAssetUpdatePackageType {
    SUTYPE_FULL = 0,       // a whole application package
    SUTYPE_PATCH = 1,      // patches for the installed one
    SUTYPE_JUMP_URL = 2,   // available elsewhere: in a market or on a web page
    SUTYPE_PENDAR = 3,     // patches for an edition that stores its sales channel in the package
    SUTYPE_HOTFIX = 4,     // archives of assets
};

// An update server's response.
struct AssetUpdateInfo {
    EAssetUpdateNeedType needType = NOT_NEED_UPDATE;
    EAssetUpdatePackageType packageType = SUTYPE_FULL;
    std::string message, appName, notice, jumpURL, marketPackageName;
    float percent = 0;   // patches aren't used if their size times this reaches the size of the whole package
    int baseVersion = 0;   // the oldest client that the patches are for
    AssetItemInfo full;
    std::vector<AssetItemInfo> patches;
    std::int64_t patchSize = 0;   // total size
    bool restartApp = false;
    AssetItemInfo advert;

    std::string Digests() const;             // of all patches
    void SetNoticeSize(std::int64_t size);   // replaces {size}
};

// The response as it was received: one JSON object whose values are read as texts. Functions that return a
// number throw std::invalid_argument if the text isn't one.
class UpdateAnswer {
public:
    // Throws std::invalid_argument for anything but a JSON object.
    explicit UpdateAnswer(const std::string& json);

    bool Has(const char* key) const { return json_.Has(key); }
    std::string Text(const char* key) const { return json_.Text(key); }
    int Int(const char* key, int missing = 0) const;
    int Code() const;   // required in every response
    bool IsTrue(const char* key) const { return Text(key) == "1"; }
    bool RestartsApp() const { return json_.Int("restartApp") == 1; }   // also accepts true
    AssetItemInfo Item(const char* key) const;
    std::vector<AssetItemInfo> Items(const char* key) const;

private:
    LooseJson json_;
};

std::string ToSizeString(std::int64_t size);   // "1.50MB"
