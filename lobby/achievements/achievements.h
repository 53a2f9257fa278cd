#pragma once
#include "base/clear.h"
#include "base/ordered_map.h"
#include "core/assets/table_mgr.h"
#include <array>
#include <map>
#include <optional>

namespace GameMsg {
struct PushAchievementScoreUpsert;
struct PushAchievementUpsert;
struct TaskQueryAllAchievmentsResponse;
}   // namespace GameMsg

enum class AchievementType : int { None, GrowUp, Gather, Social, Arena, Explore };

// A step of an achievement: its id has five digits, and the steps count from 1.
struct AchievementStep {
    int id = 0, level = 0;
    int ItemId() const;   // the digits of one behind those of the other
    bool operator==(const AchievementStep&) const = default;
};
struct AchievementData {
    int type = 0;           // an AchievementType
    std::string typeName;   // a key, as are the name and the state
    std::string typeIconPath, achievementIconPath;
    int id = 0;
    std::string name;
    int level = 0;
    std::string state;              // what is to be done
    int achievementRewardNum = 0;   // points
    int diamond = 0;                // pebbles
    std::string complete;           // so often; of the ladder's achievement a rank, like hj:3
    HAS_FIELDS;
    std::string Name() const;   // in the player's language
    std::string State() const;
};
struct AchievementDataObject {
    AchievementData achieveData;
    HAS_FIELDS;
};
struct AchievementDataMrg : RowFilesMgr<AchievementDataMrg, &AchievementDataObject::achieveData> {
    static constexpr const char *path = "Assets/EditorResources/configs/Item/Achievement/item_{0}.asset",
                                *missing = "";
    const AchievementData* GetAchievementItemData(const AchievementStep& step) { return Get(step.ItemId()); }
};

struct SameAchieveId {
    std::vector<int> id;   // of steps, as AchievementStep::ItemId
    HAS_FIELDS;
};
struct AchieveLevelId {
    int id = 0, maxLevel = 0;
    HAS_FIELDS;
};
struct TypeAchieveCout {
    int type = 0, achieveCout = 0;   // the points that there are
    HAS_FIELDS;
};
struct ItemAchievementId {
    std::vector<SameAchieveId> achievementTypeItemId;
    std::vector<SameAchieveId> achievementLevelItemId;   // the first has those that are shown at the start
    std::vector<AchieveLevelId> achieveMaxLevelId;
    std::vector<::TypeAchieveCout> typeAchieveCout;
    HAS_FIELDS;
    const ::TypeAchieveCout* GetTypeAchieveCount(AchievementType type) const;   // null: it isn't counted
    int MaxLevel(int achievement) const;
};
struct AchievementManifest {
    ItemAchievementId achievementData;
    HAS_FIELDS;
};
class AchievementManifestMgr : public TDataSingleton<AchievementManifestMgr> {
public:
    const ItemAchievementId& Manifest();

private:
    std::optional<ItemAchievementId> manifest_;
};

// How far the player is with one of them.
struct AchievementNetWorkData {
    int id = 0;
    int level = 0;   // the highest that he has reached
    std::int64_t number = 0;
    int flag = 0;   // a bit for each reward that he has taken
    bool Reached(int step) const { return level >= step; }
    bool IsGet(int step) const { return step <= 32 && flag >> (step - 1) & 1; }
};

class AchievementMgr : public TDataSingleton<AchievementMgr>, public IClear {
public:
    static constexpr int types = 5, ladder = 24000;   // the achievement of the ladder's ranks

    int achievementRankInFriends = 0;
    const OrderedMap<int, AchievementNetWorkData>& Achievements() const { return achievements_; }
    const AchievementNetWorkData* Find(int achievement) const;   // null: the lobby has told nothing of it
    int Score(AchievementType type) const;
    int Score() const;   // of all

    // The rewards to be taken come first, those that were taken last.
    std::vector<AchievementStep> Steps(AchievementType type) const;
    std::vector<AchievementStep> GetNoGetAchievementData() const;   // the rewards to be taken
    int ListAchievementNumbersCount() const { return int(GetNoGetAchievementData().size()); }
    std::array<bool, types> TogglesTypeRedPoint() const;   // there are some in each

    void InitAchievementData(const GameMsg::TaskQueryAllAchievmentsResponse& answer);
    void PushAchievementData(const GameMsg::PushAchievementUpsert& push);
    void InsertAchievementScoreData(const GameMsg::PushAchievementScoreUpsert& push);
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    template <class Record> void Take(const Record& record);
    void TellRedPoint() const;
    OrderedMap<int, AchievementNetWorkData> achievements_;
    std::map<int, int> scores_;   // by their types
};
