#pragma once
#include "core/assets/table_mgr.h"

// A level of the ladder, from 1 on. 0 is that of who hasn't played for it yet.
struct RankNameIconData {
    int id = 0;
    std::string iconPath;                  // stands for the level's name
    std::string signPath, smallSignPath;   // its emblem
    std::string borderPath;                // around the player's card while a battle loads
    int cushionScore = 0, minScore = 0, maxScore = 0;
    std::string title, content, rankName;
    int battleEndEffectId = 0;   // plays on the emblem
    HAS_FIELDS;

    std::string RankName() const;   // in the player's language, like the next
    std::string Title() const;
    std::string Content() const;
};
struct UserRankNameIconDataObject {
    RankNameIconData staticData;
    HAS_FIELDS;
};

enum class ERankConfigType : int {
    RankLevel,                      // to play for the ladder, the player needs this account level
    RankHeroCount,                  // to play for the ladder, he needs so many heroes
    SingleLevel,                    // the account level for matches on one's own
    CustomHeadLevel,                // for a photo as head he needs this account level
    CustomHeadVipLevel,             // or this VIP level
    BPHeroCount,                    // heroes for the ladder with bans
    RankFiveTeamLadderScoreLimit,   // who has so much can't play for it in a team of five
    BattleTeamHeroLimit,            // battle teams: heroes and level to be in one
    BattleTeamLevelLimit,
    BattleTeamCreateCost,
    BattleTeamMemberLimit,
    BattleTeamApplyLimit,
    RankDoubleLadderScoreLimit,   // as for the team of five, of two
    VoiceLimitTime,               // seconds until the lobby's first window pops up
};
// The rules of the ladder, each a text at the place of its type. What is missing or no number reads as 0.
struct RankConfig {
    std::vector<std::string> lstParams;
    HAS_FIELDS;
    int GetIntParam(ERankConfigType type) const;
    float GetFloatParam(ERankConfigType type) const;
    std::string GetStringParam(ERankConfigType type) const;
};

// What the levels of the ladder are called, and how they look. Until the player has been active in the season
// his level is hidden: his status flag tells.
class UserRankNameIconDataMgr
    : public RowFilesMgr<UserRankNameIconDataMgr, &UserRankNameIconDataObject::staticData> {
public:
    static constexpr int MaxRankLevel = 27;
    static constexpr const char *path =
                                    "Assets/EditorResources/configs/Item/RankNameIcon/RankNameIcon_{0}.asset",
                                *missing = "There is no rank {0}";

    const RankNameIconData* GetData(int level) { return level > 0 ? Get(level) : nullptr; }
    int GetRankNameCount();              // how many levels there are
    const RankConfig* GetRankConfig();   // null: there is none

    static bool GetStatusFlag(int ladderStatusFlag) { return ladderStatusFlag & 1; }
    std::string GetRankName(int level);   // of the local player, who may be inactive
    std::string GetRankName(int level, int ladderStatusFlag);
    std::string GetRankNameForDesc(int level);     // whoever has it
    std::string GetRankNameForLegion(int level);   // which a legion wants of its members

    std::string GetRankIconPath(int level);   // empty: there is no such level
    std::string GetRankIconPath(int level, int ladderStatusFlag);
    std::string GetRankIconPathForDesc(int level);

protected:
    void OnUnload() override;

private:
    std::optional<RankConfig> config_;
    int count_ = 0;
};
