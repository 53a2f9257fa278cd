#pragma once
#include "core/assets/table_mgr.h"

// A pet: it accompanies its hero in battles and makes it faster.
struct PetItemData {
    struct LevelData {
        int level = 0;
        int needCount = 0;   // price of the next level, in pet stones
        int moveSpeed = 0;   // speed that the hero gains
        HAS_FIELDS;
    };

    std::string name;   // a text key, like the descriptions
    int id = 0, star = 0;
    std::string descripts;
    std::string cardPath, headPath;      // sprite paths
    std::vector<LevelData> levelsData;   // from level 1 to the highest
    std::string featureDes;
    HAS_FIELDS;

    std::string Name() const;   // in the player's language, like the descriptions
    std::string Description() const;
    std::string FeatureDes() const;
    std::string FramePath() const;   // sprite of the frame with its stars
};

struct PetItemDataObject {
    std::vector<PetItemData> staticData;
    HAS_FIELDS;
};

struct PetItemDataMgr : TableMgr<PetItemDataMgr, &PetItemDataObject::staticData, &PetItemData::id> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/Pet/petitems.asset";
    static constexpr bool lastRowWins = true;
};
