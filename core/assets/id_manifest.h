#pragma once
#include "base/fields.h"
#include "base/singleton.h"
#include <map>

// Which ids a table has whose records lie in a file each.
struct IdManifestDataObj {
    struct IdManifestData {
        std::vector<int> ids;
        HAS_FIELDS;
    };
    IdManifestData staticData;
    HAS_FIELDS;
};
struct IdManifestHelper {
    static std::vector<int>
    LoadIds(const std::string& path);   // empty, with a line in the log: there is none
};

// Pairs of texts, and lists of them, as several tables have them.
struct KVStringSerializable {
    std::string key, value;
    HAS_FIELDS;
};
struct ConsolingWordsObject {   // with which players are greeted
    std::vector<std::string> staticData;
    HAS_FIELDS;
};

enum class H5PathType { CampWill = 1 };

// Web pages that the client opens, by what they are for.
struct H5PathObject {
    struct H5PathData {
        H5PathType type{};
        std::string path;
        HAS_FIELDS;
    };
    std::vector<H5PathData> data;   // the page of a type stands at its number, from 1 on
    HAS_FIELDS;
};
class H5PathMgr : public TDataSingleton<H5PathMgr> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/H5Path/H5Path.asset";
    const H5PathObject::H5PathData* GetH5PathData(H5PathType type);   // null: there is none

protected:
    void OnUnload() override { pages_.clear(); }

private:
    std::map<H5PathType, H5PathObject::H5PathData> pages_;
};
struct H5PathHelp {
    static void SetH5URL(H5PathType type);                                // opens the page
    static inline void (*WebLoadUrl)(const std::string& url) = nullptr;   // AnySDK's
};
