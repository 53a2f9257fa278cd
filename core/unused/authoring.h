#pragma once
#include "core/assets/id_manifest.h"
#include "engine/component.h"

// Notes that asset authors leave for themselves and their tools; the client only preserves them.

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
    std::vector<KVStringSerializable> dataList;   // each text with its key
    HAS_FIELDS;
};

struct LanguageScriptObj {
    std::vector<std::string> spaceDesList;   // descriptions of the groups
    std::vector<LanguageSpace> spaceList;
    HAS_FIELDS;
};

// Says which packages a template goes into.
struct PackTagSelection : Component {
    bool m_NotUIPanel = false;
    int m_Selected = 0;   // one bit per tag
    HAS_FIELDS;
};

// Marks a point of a path in the editor.
struct PathFlag : Component {
    Weak<Component> textMesh;   // shows the point's number
    HAS_FIELDS;
};
