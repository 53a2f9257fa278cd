#pragma once
#include "base/fields.h"
#include "base/singleton.h"
#include <map>

// Lists the ids of a table that keeps each record in its own file.
struct IdManifestDataObj {
    struct IdManifestData {
        std::vector<int> ids;
        HAS_FIELDS;
    };

    IdManifestData staticData;
    HAS_FIELDS;
};

struct IdManifestHelper {
    static std::vector<int> LoadIds(const std::string& path);   // empty if there is no list, which is logged
};

// Pairs of texts, and lists of them, used by several tables.
struct KVStringSerializable {
    std::string key, value;
    HAS_FIELDS;
};

// Not used yet.
struct ConsolingWordsObject {   // for players whose invitation was refused
    std::vector<std::string> staticData;
    HAS_FIELDS;
};

enum class H5PathType { CampWill = 1 };

// Web pages that the client opens, by their purpose.
struct H5PathObject {
    struct H5PathData {
        H5PathType type{};
        std::string path;
        HAS_FIELDS;
    };

    std::vector<H5PathData> data;   // the index is the type's number minus 1
    HAS_FIELDS;
};

class H5PathMgr : public TDataSingleton<H5PathMgr> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/H5Path/H5Path.asset";
    const H5PathObject::H5PathData* GetH5PathData(H5PathType type);   // null if there is none

protected:
    void OnUnload() override { pages_.clear(); }

private:
    std::map<H5PathType, H5PathObject::H5PathData> pages_;
};

struct H5PathHelp {
    static void SetH5URL(H5PathType type);                                // opens the page in a browser view
    static inline void (*WebLoadUrl)(const std::string& url) = nullptr;   // set to AnySDK's function
};
