#pragma once
#include "core/assets/table_mgr.h"

// A pet: it goes into battles beside its hero, and makes him faster.
struct PetItemData {
    struct LevelData {
        int level = 0;
        int needCount = 0;   // pet stones that the next level costs
        int moveSpeed = 0;   // that it gives
        HAS_FIELDS;
    };
    static constexpr int petStone = 103010;   // the item that raises its level

    std::string name;   // a key, like the descriptions
    int id = 0, star = 0;
    std::string descripts;
    std::string cardPath, headPath;      // its pictures
    std::vector<LevelData> levelsData;   // from level 1 to the highest
    std::string featureDes;
    HAS_FIELDS;

    std::string Name() const;   // in the player's language, like the next two
    std::string Description() const;
    std::string FeatureDes() const;
    std::string FramePath() const;   // the picture of the frame that shows its stars
};
struct PetItemDataObject {
    std::vector<PetItemData> staticData;
    HAS_FIELDS;
};
struct PetItemDataMgr : TableMgr<PetItemDataMgr, &PetItemDataObject::staticData, &PetItemData::id> {
    static constexpr const char *path = "Assets/EditorResources/configs/Item/Pet/petitems.asset",
                                *missing = "There is no pet {0}";
    static constexpr bool lastCounts = true;
};
