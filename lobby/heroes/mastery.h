#pragma once
#include "base/clear.h"
#include "base/ordered_map.h"
#include "core/assets/table_mgr.h"
#include <optional>

namespace GameMsg {
struct HeroQueryExtensionsResponse;
struct PushHeroMasteryUpsert;
}   // namespace GameMsg

// The player's mastery of a hero, in points earned by playing it.
struct MasteryNetWorkData {
    int heroId = 0, mastery = 0;
};

class MasteryMgr : public TDataSingleton<MasteryMgr>, public IClear {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/Mastery/MasteryManifest.asset";

    const MasteryNetWorkData* GetMasteryData(int heroId) const;   // null if the player hasn't played the hero
    int Mastery(int heroId) const;                                // 0 if not played
    const MasteryNetWorkData* GetTopMasteryHero() const;          // null if no hero was played
    const OrderedMap<int, MasteryNetWorkData>& DicMasteries() const { return masteries_; }

    void InitMasteryData(const GameMsg::HeroQueryExtensionsResponse& answer);
    void UpdateMasteryData(const GameMsg::PushHeroMasteryUpsert& push);
    void Clear() override { masteries_ = {}; }

    // The levels' ids, lowest first. Each id is also the number of points that the level requires.
    const std::vector<int>& MasteryData();

protected:
    void OnUnload() override { Clear(); }

private:
    OrderedMap<int, MasteryNetWorkData> masteries_;
    std::optional<std::vector<int>> itemMastery_;
};

struct MasteryManifest {
    struct ItemMastery {
        std::vector<int> masteryItemId;
        HAS_FIELDS;
    };

    ItemMastery masteryData;
    HAS_FIELDS;
};

// How a level of mastery is shown.
struct MasteryItemData {
    int level = 0;
    std::string name;   // a text key
    int exp = 0;
    std::string iconPath, loadingIconPath;   // loadingIconPath: for loading screens and the hero's page
    int masteryLevel = 0;                    // the number beside the icon
    int nextLevelExp = 0;
    HAS_FIELDS;
    std::string Name() const;   // in the player's language
};

struct MasteryItemDataObject {
    MasteryItemData masteryData;
    HAS_FIELDS;
};

class MasteryItemDataMgr : public RowFilesMgr<MasteryItemDataMgr, &MasteryItemDataObject::masteryData> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/Mastery/item_{0}.asset";

    const MasteryItemData* GetMasteryItemById(int levelId) { return Get(levelId); }
    // The level for a number of points, at least the first one. Null if there are no levels.
    const MasteryItemData* GetMasteryItemByValue(int value);

    // The level shown while a battle loads. 0 or null if there are too few points for any level.
    static int GetItemID(int heroMastery);
    const MasteryItemData* GetMasteryItemData(int heroMastery) { return Get(GetItemID(heroMastery)); }
};
