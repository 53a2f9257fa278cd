#pragma once
#include "core/assets/table_mgr.h"

// A level of the ladder, starting at 1. 0 stands for players who haven't played ranked matches yet.
struct RankNameIconData {
    int id = 0;
    std::string iconPath;                  // shown in place of the level's name
    std::string signPath, smallSignPath;   // its emblem
    std::string borderPath;                // around the player's card while a battle loads
    int cushionScore = 0, minScore = 0, maxScore = 0;
    std::string title, content, rankName;
    int battleEndEffectId = 0;   // plays on the emblem
    HAS_FIELDS;

    std::string RankName() const;   // in the player's language
    std::string Title() const;
    std::string Content() const;
};

struct UserRankNameIconDataObject {
    RankNameIconData staticData;
    HAS_FIELDS;
};

enum class ERankConfigType : int {
    RankLevel,                      // account level needed for ranked matches
    RankHeroCount,                  // heroes needed for ranked matches
    SingleLevel,                    // account level needed for the mode with one lane
    CustomHeadLevel,                // account level needed for a photo as portrait
    CustomHeadVipLevel,             // or this VIP level
    BPHeroCount,                    // heroes needed for ranked matches with bans
    RankFiveTeamLadderScoreLimit,   // ladder score from which teams of five are closed
    BattleTeamHeroLimit,            // heroes and level needed for battle teams
    BattleTeamLevelLimit,
    BattleTeamCreateCost,
    BattleTeamMemberLimit,
    BattleTeamApplyLimit,
    RankDoubleLadderScoreLimit,   // ladder score from which teams of two are closed
    VoiceLimitTime,               // seconds until the lobby's first window pops up
};

// The rules of the ladder: texts, indexed by type. Missing values and those that aren't numbers read as 0.
struct RankConfig {
    std::vector<std::string> lstParams;
    HAS_FIELDS;
    int GetIntParam(ERankConfigType type) const;
    float GetFloatParam(ERankConfigType type) const;
    std::string GetStringParam(ERankConfigType type) const;
};

// The names and pictures of the ladder's levels. A level is hidden until its player has been active in the
// season, which the status flag shows.
class UserRankNameIconDataMgr
    : public RowFilesMgr<UserRankNameIconDataMgr, &UserRankNameIconDataObject::staticData> {
public:
    static constexpr int MaxRankLevel = 27;
    static constexpr const char* path =
        "Assets/EditorResources/configs/Item/RankNameIcon/RankNameIcon_{0}.asset";

    const RankNameIconData* GetData(int level) { return level > 0 ? Need(level) : nullptr; }
    int GetRankNameCount();              // number of levels
    const RankConfig* GetRankConfig();   // null if missing

    static bool GetStatusFlag(int ladderStatusFlag) { return ladderStatusFlag & 1; }
    std::string GetRankName(int level);   // for the local player, who may be inactive
    std::string GetRankName(int level, int ladderStatusFlag);
    std::string GetRankNameForDesc(int level);     // also for inactive players
    std::string GetRankNameForLegion(int level);   // as required by a legion

    std::string GetRankIconPath(int level);   // empty if there is no such level
    std::string GetRankIconPath(int level, int ladderStatusFlag);
    std::string GetRankIconPathForDesc(int level);

protected:
    void OnUnload() override;

private:
    std::optional<RankConfig> config_;
    int count_ = 0;
};
