#pragma once
#include "base/clear.h"
#include "lobby/ranks/ranked_player.h"
#include <map>
#include <vector>

namespace GameMsg {
struct LegionQueryLegionListRankResponse;
struct RankListGetSelfLadderRankResponse;
}   // namespace GameMsg

// What players are ranked by. The tabs of the screen have these names.
enum class RankInfoType : int {
    none,
    DonRank,   // the ladder
    Achievement,
    UnlockHero,   // new heroes and skins of this week
    UnlockSkin,
    Mastery,   // of the hero whom each knows best
    Legion,
    NameplateScore,
    VaFans,
    GreatPlayer,
    unlockhero_Count,   // all heroes and skins
    unlockskin_Count,
    BattleTeam,
    last
};
enum class RankAreaType : int { none, all, friends };
enum class LegionRankType : int { none, level, active };

// A row of any of the lists: a player with what he is ranked by, or a legion with its commander.
struct RankListUIData : RankedPlayer {
    bool outSideRank = false;   // he hasn't played for the ladder, or not in this season
    std::string donRankIconPath, donRankNamePath;
    int donRankPoint = 0;
    int achievement = 0;
    std::string masteryHeroName, masteryIconPath, masteryName;
    int masteryPoint = 0;
    int unlockHeroWeek = 0, unlockHeroCount = 0, unlockSkinWeek = 0, unlockSkinCount = 0;

    std::string legionId, legionName;
    std::string roleName, legionCreator;   // the commander's name and uid
    int medal = 0, legionLevel = 0, currNum = 0, maxMember = 0;
    std::int64_t lastWeekActiveness = 0, curWeekActiveness = 0;

    template <class Entry> void TakeValues(const Entry& entry) {
        if constexpr (requires { entry.LadderLevel; })
            ShowLadder(entry.LadderLevel, entry.LadderStatusFlag, entry.LadderScore);
        if constexpr (requires { entry.Achievement; }) achievement = entry.Achievement;
        if constexpr (requires { entry.Mastery; }) ShowMastery(entry.HeroId, entry.Mastery);
        if constexpr (requires { entry.TotalUnlockHero; }) {
            unlockHeroWeek = entry.WeeklyUnlockHero;
            unlockHeroCount = entry.TotalUnlockHero;
        }
        if constexpr (requires { entry.TotalUnlockSkin; }) {
            unlockSkinWeek = entry.WeeklyUnlockSkin;
            unlockSkinCount = entry.TotalUnlockSkin;
        }
    }
    void ShowLadder(int level, int statusFlag, int score);
    void ShowMastery(int heroId, int points);
};

// The lists of the best players and legions, each with the player's own place in it. They last as long as
// their screen is open.
class RankListUIDataMgr : public TDataSingleton<RankListUIDataMgr>, public IClear {
public:
    using List = std::vector<RankListUIData>;

    RankInfoType selectedInfo = RankInfoType::DonRank;
    RankAreaType selectedArea = RankAreaType::friends;
    LegionRankType selectedLegionType = LegionRankType::level;
    bool isDirtyMySelfRankInMain = true;   // his place on the lobby's main screen may have changed

    // The chosen list, and his own row of it. Null: they haven't come yet.
    const List* GetRankListUIItemData() const;
    const RankListUIData* GetRankListUIItemData_Myself() const;
    const RankListUIData& GetSelfDonInMain() { return selfDonInMain_[selectedArea]; }

    // Ask for the chosen list, or for his own place in it. False: that was asked for last, and isn't again.
    bool SendGetRankListTop100(bool isOnlyMyself);
    void SendGetRankList_Legion(bool isOnlyMyself) const;

    // What comes of that. Rows without a name are left out, and their places with them.
    void UpdateRankListUIItemData(RankInfoType info, RankAreaType area, List rows);
    void UpdateRankListUIItemData_Myself(RankInfoType info, RankAreaType area, const RankListUIData& mine);
    void UpdateRankListUIItemData_Legion(const GameMsg::LegionQueryLegionListRankResponse& answer);
    void UpdateRankListUIItemData_Myself_Legion(const GameMsg::LegionQueryLegionListRankResponse& answer);
    void SetSelfDonInMain(const GameMsg::RankListGetSelfLadderRankResponse& answer);

    void ForgetLists();   // their screen has closed
    void Clear() override;

protected:
    void OnLoad() override;
    void OnUnload() override { lists_.clear(); }

private:
    struct Key {
        RankInfoType info;
        int part;   // the area, or the kind of legion list
        auto operator<=>(const Key&) const = default;
    };
    Key Selected() const;
    Key KeyOf(const GameMsg::LegionQueryLegionListRankResponse& answer) const;
    // The place that a list tells replaces another one that is known, or only a worse one.
    void Offer(const Key& key, const RankListUIData& mine, bool onlyBetter);
    static RankListUIData FromThisDevice(RankInfoType info);

    std::map<Key, List> lists_;
    std::map<Key, RankListUIData> mine_;
    std::map<RankAreaType, RankListUIData> selfDonInMain_;
    struct Request {
        RankInfoType info{};
        RankAreaType area{};
        bool onlyMyself = false;
        bool operator==(const Request&) const = default;
    } last_;   // that was sent
};
