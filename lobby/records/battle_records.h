#pragma once
#include "base/object.h"
#include "lobby/players/player_look.h"
#include "protocol/messages/map_types.h"
#include <string>
#include <vector>

// A battle that has ended, as the screens of records show it.
struct BattleRecordsData : Object {
    enum QueryRecordKind { User = 1, BattleTeam };
    enum class SummonerType { RealPlayer, VirtualPlayer, AI };

    struct RecordData : PlayerLook {   // a player
        std::string uid;
        SummonerType summonerType = SummonerType::RealPlayer;
        int battleLevel = 0, camp = 0, pos = 0, heroId = 0, skinId = 0;
        float eval = 0;   // tenths of a point
        int money = 0, kill = 0, dead = 0, assists = 0;
        std::vector<int> items;
        int honor = 0, serialKill = 0, onceKill = 0;
        std::int64_t damage = 0, beHurt = 0, damageHero = 0, killMonster = 0;
        int destroyBuild = 0;
        std::string catchUid;   // the player who caught this mate
        int npId = 0;           // not 0: a computer player, caught as a mate
        int totalExp = 0, totalMoney = 0, totalLadderScore = 0;   // gained in the battle
    };

    std::string recordId;
    int rType = 0, winCamp = 0, QueryRecordType = User;
    std::int64_t startTime = 0, expendTime = 0;   // its start, since 1970, and its length; in seconds
    std::vector<RecordData> records;

    // Null if the player wasn't in it, which is logged.
    const RecordData* FindRecordsData(const std::string& uid) const;
    bool GetResultWin(const std::string& uid) const;
    void MoveSideToFront(const std::string& uid);   // the side of that player
};

// A page of a player's battles.
struct BattleRecordBook : Object {
    static constexpr int MAXPAGENUM = 10;   // battles on a page
    int pageId = 0, recordsNum = 0, gameType = 0;
    int lastPage() const { return (recordsNum + MAXPAGENUM - 1) / MAXPAGENUM; }
    std::vector<Ref<BattleRecordsData>> recordsList;
};

struct BattleCounts {
    int totalTimes = 0, winTimes = 0;

    int WinRate() const {   // percent, rounded up
        if (totalTimes <= 0 || winTimes <= 0) return 0;
        return int((std::int64_t(winTimes) * 100 + totalTimes - 1) / totalTimes);
    }
};

// How a player did in a season of the ladder.
struct HistoryRankData : BattleCounts {
    int SeasonId = 0, MaxLadderLevel = 0, MaxLadderScore = 0, StreakTimes = 0;

    struct HeroesInfo : BattleCounts {
        int heroId = 0;
    };

    std::vector<HeroesInfo> HeroesList;   // the three played most
};

// A player's statistics for one kind of battles.
struct BattleStatisticsData : Object, BattleCounts {
    struct HeroInfo : BattleCounts {
        int heroId = 0, mastery = 0;
        int skinID = 0;   // only set for other players
    };

    struct KDA20 : BattleCounts {
        int kill = 0, dead = 0, assists = 0;
    };

    MapType sType{};
    int score = 0, totalKill = 0, totalDead = 0, totalAssists = 0, tripleKill = 0, quadraKill = 0,
        pentaKill = 0, legendary = 0, mvp = 0, murderMachine = 0, bestAssists = 0, destructor = 0,
        richestPeople = 0, mvpOfFailSide = 0, ironMan = 0;
    std::vector<HeroInfo> firstThreeInfo;
    KDA20 kda20;
};
