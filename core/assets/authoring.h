#pragma once
#include "core/assets/id_manifest.h"
#include "engine/component.h"

// What those who make the assets note in them, for themselves and for their tools. The client only keeps it.

struct PathManifestDataObj {
    struct PathManifestData {
        std::vector<std::string> paths;
        HAS_FIELDS;
    };
    PathManifestData staticData;
    HAS_FIELDS;
};

struct ResManifestObject {
    std::vector<int> resManifest;   // keys of assets
    HAS_FIELDS;
};

// Texts to be translated, in groups.
struct LanguageSpace {
    std::vector<std::string> keyList;
    std::vector<KVStringSerializable> dataList;   // a text by its key
    HAS_FIELDS;
};
struct LanguageScriptObj {
    std::vector<std::string> spaceDesList;   // what each group is about
    std::vector<LanguageSpace> spaceList;
    HAS_FIELDS;
};

// Says on a template into which packages that goes.
struct PackTagSelection : Component {
    bool m_NotUIPanel = false;
    int m_Selected = 0;   // a bit for each of the tags
    HAS_FIELDS;
};
// Stands on a mark that shows where a path leads.
struct PathFlag : Component {
    Weak<Component> textMesh;   // with its number
    HAS_FIELDS;
};

void RegisterAuthoring();
