#pragma once
#include "core/app/universe_parts.h"
#include "lobby/players/player_look.h"
#include "lobby/records/battle_records.h"
#include <optional>

namespace GameMsg {
struct QueryLastSeasonHonorResponse;
struct QueryPrimaryLadderResponse;
}   // namespace GameMsg

// The player's results in the last season, for the screens of a new one.
struct LastSeasonBaseInfo {
    struct : BattleCounts {
        int Rank = 0;                                             // best place on the server; 0: none
        int DanGrade = 0, DanGradeScore = 0, WinningStreak = 0;   // the highest level and score
    } SeasonInfo;

    struct : PlayerLook {
        std::string Uid;   // empty if there was none
        int TogetherNum = 0;
    } BestPartner;

    struct OftenUserHero {
        int HeroId = 0, SeasonTimes = 0;
    };

    std::vector<OftenUserHero> OftenUseHeroes;
};

struct LastSeasonDetailInfo {
    int KillHero = 0, KillArms = 0, KillMonster = 0, KillSmallDragon = 0, KillBigDragon = 0, DestroyTower = 0,
        DestroyCamp = 0, AmountAssist = 0, AmountDamages = 0, AmountBearDamages = 0, WinnerMVPTimes = 0,
        LoserMVPTimes = 0, LegendaryTimes = 0, PentaKillTimes = 0, QuadraKillTimes = 0, TripleKillTimes = 0,
        OftenUseSkinId = 0;
};

// The player's starting point in the new season.
struct NewSeasonAdvertiseInfo {
    int SeasonId = 0, PrimaryScore = 0, PrimaryLevel = 0;
};

class NewSeasonMgr : public TDataSingleton<NewSeasonMgr> {
public:
    std::optional<::LastSeasonBaseInfo> LastSeasonBaseInfo;
    std::optional<::LastSeasonDetailInfo> LastSeasonDetailInfo;
    std::optional<NewSeasonAdvertiseInfo> AdvertiseInfo;
    int LastSeasonId = 0;                       // below 1 if there was none
    int CurSeasonId = 0, SeasonBeginTime = 0;   // the season, and its first day as 20261231
    void Begin(int seasonId, int beginTime);    // also called while the player is online
    bool IsNewSeason(int showDay) const;        // whether it began at most that many days ago
    bool IsNewSeason() const;                   // for as long as the season's table says

protected:
    void OnUnload() override;
};

class NewSeasonBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void ReqNewSeasonAllInfo();
    void OnMsgBaseInfoReceive(const GameMsg::QueryLastSeasonHonorResponse& answer);
    void OnMsgNewseasonAdvertiseReceive(const GameMsg::QueryPrimaryLadderResponse& answer);
};
