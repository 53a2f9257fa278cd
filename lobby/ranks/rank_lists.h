#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "lobby/ranks/ranked_player.h"
#include "protocol/messages/rank_types.h"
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
    UnlockHero,   // heroes, or skins, unlocked this week
    UnlockSkin,
    Mastery,   // with each player's most practiced hero
    Legion,
    NameplateScore,
    VaFans,
    GreatPlayer,
    unlockhero_Count,   // all unlocked heroes, or skins
    unlockskin_Count,
    BattleTeam,
    last
};

// A row of any list: a player with what they are ranked by, or a legion with its commander. A new value is a
// field in each message of its list: for everybody, for friends, and for the player's own row. The small
// server fills it in `Tell` (devserver/ranks_services.cpp).
struct RankListUIData : RankedPlayer {
    bool outSideRank = false;   // no ranked matches yet, or none this season
    std::string donRankIconPath, donRankNamePath;
    int donRankPoint = 0;
    int achievement = 0;
    std::string masteryHeroName, masteryIconPath, masteryName;
    int masteryPoint = 0;
    int unlockHeroWeek = 0, unlockHeroCount = 0, unlockSkinWeek = 0, unlockSkinCount = 0;

    std::string legionId, legionName;
    std::string legionCreator;   // the commander's uid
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

// The lists of the best players and legions, each with the player's own row. They are kept while their screen
// is open.
class RankListUIDataMgr : public TDataSingleton<RankListUIDataMgr>, public IClear {
public:
    using List = std::vector<RankListUIData>;

    RankInfoType selectedInfo = RankInfoType::DonRank;
    RankAreaType selectedArea = RankAreaType::friends;
    LegionRankType selectedLegionType = LegionRankType::level;
    bool isDirtyMySelfRankInMain = true;   // the player's rank on the main screen may be out of date

    // The selected list, and the player's own row for it. Null until they have arrived.
    const List* GetRankListUIItemData() const;
    const RankListUIData* GetRankListUIItemData_Myself() const;
    const RankListUIData& GetSelfDonInMain() { return selfDonInMain_[selectedArea]; }

    // Request the selected list, or only the player's own row. False: the last request was the same, and
    // isn't repeated.
    bool SendGetRankListTop100(bool isOnlyMyself);
    void SendGetRankList_Legion(bool isOnlyMyself) const;

    // Take the responses. Most lists leave out rows without a name, and skip their ranks.
    void UpdateRankListUIItemData(RankInfoType info, RankAreaType area, List rows);
    void UpdateRankListUIItemData_Myself(RankInfoType info, RankAreaType area, const RankListUIData& row);
    void UpdateRankListUIItemData_Legion(const GameMsg::LegionQueryLegionListRankResponse& answer);
    void UpdateRankListUIItemData_Myself_Legion(const GameMsg::LegionQueryLegionListRankResponse& answer);
    void SetSelfDonInMain(const GameMsg::RankListGetSelfLadderRankResponse& answer);

    void ForgetLists();   // called when their screen closes, and for a new season
    void Clear() override;

protected:
    void OnLoad() override;
    void OnUnload() override { lists_.clear(); }

private:
    struct Key {
        RankInfoType info;
        int part;   // a RankAreaType, or for legions a LegionRankType
        auto operator<=>(const Key&) const = default;
    };

    Key Selected() const;
    Key KeyOf(const GameMsg::LegionQueryLegionListRankResponse& answer) const;
    // Updates the player's own row from a list. With onlyBetter, only a better rank counts. A row without a
    // rank stays.
    void UpdateOwnRow(const Key& key, const RankListUIData& row, bool onlyBetter);
    static RankListUIData OwnRow(RankInfoType info);

    std::map<Key, List> lists_;
    std::map<Key, RankListUIData> ownRows_;
    std::map<RankAreaType, RankListUIData> selfDonInMain_;

    struct Request {
        RankInfoType info{};
        RankAreaType area{};
        bool onlyMyself = false;
        bool operator==(const Request&) const = default;
    } last_;   // the last one sent
};
