#pragma once
#include "core/assets/table_mgr.h"
#include "protocol/messages/rank_types.h"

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
