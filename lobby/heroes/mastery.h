#pragma once
#include "base/clear.h"
#include "base/ordered_map.h"
#include "core/assets/table_mgr.h"
#include <optional>

namespace GameMsg {
struct HeroQueryExtensionsResponse;
struct PushHeroMasteryUpsert;
}   // namespace GameMsg

// How well the player knows a hero, in points that he gets for playing him.
struct MasteryNetWorkData {
    int heroId = 0, mastery = 0;
};
class MasteryMgr : public TDataSingleton<MasteryMgr>, public IClear {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/Mastery/MasteryManifest.asset";

    const MasteryNetWorkData* GetMasteryData(int heroId) const;   // null: he hasn't played him
    int Mastery(int heroId) const;                                // or 0
    const MasteryNetWorkData* GetTopMasteryHero() const;          // null: he hasn't played any
    const OrderedMap<int, MasteryNetWorkData>& DicMasteries() const { return dicMasteries_; }

    void InitMasteryData(const GameMsg::HeroQueryExtensionsResponse& answer);
    void UpdateMasteryData(const GameMsg::PushHeroMasteryUpsert& push);
    void Clear() override { dicMasteries_ = {}; }

    // The levels by their ids, which are also the points from which on they hold; the lowest first.
    const std::vector<int>& MasteryData();

protected:
    void OnUnload() override { Clear(); }

private:
    OrderedMap<int, MasteryNetWorkData> dicMasteries_;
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
    std::string name;   // a key; see below
    int exp = 0;
    std::string iconPath, loadingIconPath;   // the latter while a battle loads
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
    static constexpr const char *path = "Assets/EditorResources/configs/Item/Mastery/item_{0}.asset",
                                *missing = "";

    const MasteryItemData* GetMasteryItemById(int levelId) { return Get(levelId); }
    // The level for that many points; fewer than any level asks for count as the first. Null: there are no
    // levels.
    const MasteryItemData* GetMasteryItemByValue(int value);

    // The level while a battle loads. Fewer points than any asks for have none: 0, or null.
    static int GetItemID(int heroMastery);
    const MasteryItemData* GetMasteryItemData(int heroMastery) { return Get(GetItemID(heroMastery)); }
};
