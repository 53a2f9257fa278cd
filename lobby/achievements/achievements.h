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

// One step of an achievement. Achievement ids have five digits; steps count from 1.
struct AchievementStep {
    int id = 0, level = 0;
    int ItemId() const;   // the achievement's digits followed by the step's
    bool operator==(const AchievementStep&) const = default;
};

struct AchievementData {
    AchievementType type{};
    std::string typeName;   // a text key, like name and state
    std::string typeIconPath, achievementIconPath;
    int id = 0;
    std::string name;
    int level = 0;
    std::string state;              // what the player has to do
    int achievementRewardNum = 0;   // points
    int diamond = 0;                // pebbles
    std::string complete;           // how often; for the ladder's achievement a rank, like hj:3
    HAS_FIELDS;
    std::string Name() const;   // in the player's language
    std::string State() const;
};

struct AchievementDataObject {
    AchievementData achieveData;
    HAS_FIELDS;
};

struct AchievementDataMrg : RowFilesMgr<AchievementDataMrg, &AchievementDataObject::achieveData> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/Achievement/item_{0}.asset";
    const AchievementData* GetAchievementItemData(const AchievementStep& step) { return Get(step.ItemId()); }
};

struct SameAchieveId {
    std::vector<int> id;   // ids of steps, as from AchievementStep::ItemId
    HAS_FIELDS;
};

struct AchieveLevelId {
    int id = 0, maxLevel = 0;
    HAS_FIELDS;
};

struct TypeAchieveCout {
    AchievementType type{};
    int achieveCout = 0;   // the points available
    HAS_FIELDS;
};

struct ItemAchievementId {
    std::vector<SameAchieveId> achievementTypeItemId;
    std::vector<SameAchieveId> achievementLevelItemId;   // the first entry lists the steps shown at first
    std::vector<AchieveLevelId> achieveMaxLevelId;
    std::vector<::TypeAchieveCout> typeAchieveCout;
    HAS_FIELDS;
    const ::TypeAchieveCout* GetTypeAchieveCount(AchievementType type) const;   // null if not counted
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

// The player's progress in one achievement.
struct AchievementNetWorkData {
    int id = 0;
    int level = 0;   // the highest step reached
    std::int64_t number = 0;
    int flag = 0;   // one bit for each reward taken
    bool Reached(int step) const { return level >= step; }
    bool IsGet(int step) const { return step <= 32 && flag >> (step - 1) & 1; }
};

class AchievementMgr : public TDataSingleton<AchievementMgr>, public IClear {
public:
    static constexpr int types = 5, ladder = 24000;   // ladder: the achievement for ranks in the ladder

    int achievementRankInFriends = 0;
    const OrderedMap<int, AchievementNetWorkData>& Achievements() const { return achievements_; }
    const AchievementNetWorkData* Find(int achievement) const;   // null if the lobby hasn't reported it
    int Score(AchievementType type) const;
    int Score() const;   // of all types together

    // Steps with a reward to take come first, those whose reward was taken last.
    std::vector<AchievementStep> Steps(AchievementType type) const;
    std::vector<AchievementStep> GetNoGetAchievementData() const;   // steps with a reward to take
    int ListAchievementNumbersCount() const { return int(GetNoGetAchievementData().size()); }
    std::array<bool, types> TogglesTypeRedPoint() const;   // for each type, whether it has rewards to take

    void InitAchievementData(const GameMsg::TaskQueryAllAchievmentsResponse& answer);
    void PushAchievementData(const GameMsg::PushAchievementUpsert& push);
    void InsertAchievementScoreData(const GameMsg::PushAchievementScoreUpsert& push);
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    template <class Record> void ApplyRecord(const Record& record);
    void RefreshRedPoint() const;
    OrderedMap<int, AchievementNetWorkData> achievements_;
    std::map<int, int> scores_;   // by type
};
