#pragma once
#include "base/date_time.h"
#include "base/timer.h"
#include "core/app/universe_parts.h"
#include "lobby/games/bet/bet_records.h"
#include "lobby/games/bet/bet_shop.h"
#include <map>
#include <vector>

// The bets: for some weeks, players stake tokens on matches between teams, and on the champion. The lobby
// decides everything; this is the data it has sent.

struct BetGameTeamMsg {   // an outcome
    int TeamId = 0;       // or BetOutcome::Draw
    float Lines = 0;      // odds
    bool isOut = false;
};

struct BetGameTeamGroup {   // a match, or the championship with all its teams
    int PlayingId = 0;
    int SessionType = 0;                    // stage
    DateTime OpenDateTime, CloseDateTime;   // when bets are accepted
    DateTime GameStartDateTime, GameCloseDateTime;
    std::vector<BetGameTeamMsg> teams;   // for a match: blue team, red team, draw

    enum class State { NotOpen, Open, Close };
    State GetState() const;
    BetGameTeamMsg* GetTeam(int teamId);   // null if there is none
    // The team on that side, not counting the draw.
    const BetGameTeamMsg* Side(int side) const;
};

struct BetSituation {   // what the player has staked on an outcome
    int BetNum = 0, BetTimes = 0;
};

class BetGameDataMgr : public TDataSingleton<BetGameDataMgr>, public IClear {
public:
    enum BetGameActiveState { NotOpen, InProgress, Close };
    DateTime ActiveOpenDateTime, ActiveCloseDateTime;
    BetGameActiveState ActiveState = NotOpen;   // as last announced
    BetGameActiveState StateNow() const;
    void TickState();    // announces a change of the state
    int HaveMoney = 0;   // tokens

    struct {
        DateTime OpenDateTime, CloseDateTime;
        std::vector<BetGameTeamGroup> groups;
    } DailyBet;
    BetGameTeamGroup ChampionBet;
    BetGameTeamGroup* GetGroup(int playingId);             // null if there is none
    std::vector<BetGameTeamGroup*> GetTeamGroupInTime();   // the open ones; all if none is open
    BetSituation& Situation(int playingId, int teamId) { return situations_[{playingId, teamId}]; }

    void ForgetBets();   // the player's own bets

    BetGameRecordCache RecordCache;
    BetGameTaskCache TaskDataCache;
    BetGameExchangeShop ExchangeShop;

    bool IsShowTaskRedPoint() const { return TaskDataCache.IsHaveTaskCanGot(); }
    bool IsShowShopRedPoint() const { return ExchangeShop.IsHaveGoodsToExchange(); }
    bool IsShowRecordRedPoint() const { return RecordCache.DailyNew || RecordCache.ChampionNew; }

    bool IsShowActiveRedPoint() const {
        return IsShowShopRedPoint() || IsShowTaskRedPoint() || IsShowRecordRedPoint();
    }

    // Rounds odds to two decimals, halves downward.
    static float FixedLines(float odds);
    void Clear() override;

protected:
    void OnLoad() override;
    void OnUnload() override { Clear(); }

private:
    std::map<std::pair<int, int>, BetSituation> situations_;   // by match and team
};

// Announces when the bets open and close.
class BetGameBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnEnd() override;
    void BetGameActiveTimeListener() { BetGameDataMgr::Instance().TickState(); }
    Ref<ITimer> timer_;
};
