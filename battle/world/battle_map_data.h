#pragma once
#include "base/key_values.h"
#include "base/vector.h"

// The contents of the files of a battle's map, below Assets/EditorResources/configs/Map/.

// A place that the minimap shows from the start.
struct MapDefaultMarksData {
    int m_Id = 0;   // its id in the table of marks, which has its icon
    Vector3 m_pos;
    std::string m_desc;   // a note for the map's designers
    HAS_FIELDS;
};

struct PreCacheGOData {   // an object, and how many copies a battle needs at once
    std::string Path;
    int Count = 0;
    HAS_FIELDS;
};

struct MapDataObject {
    struct BaseMapData {
        std::vector<MapDefaultMarksData> SpecificMapMarks;
        std::vector<PreCacheGOData> lstGameObjcet;
        HAS_FIELDS;
    };

    BaseMapData staticData;
    HAS_FIELDS;
};

// Actors and effects that are loaded ahead, the most important ones first.
struct PreCacheActorData {
    std::int64_t Id = 0;
    int Priority = 0, Important = 0;
    HAS_FIELDS;
};

struct PreCacheActorDataObj {
    std::vector<PreCacheActorData> Acotors, AiActors, FxActors, UiFxs;
    HAS_FIELDS;
};

// How many of each existed at the same time in earlier battles.
struct StatisticsDataObj {
    std::vector<Long_Int> statiActors, statiFXActors, statiAiActors, statiUIFxs;
    HAS_FIELDS;
};
