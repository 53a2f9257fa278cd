#pragma once
#include "base/date_time.h"
#include "core/app/universe_parts.h"
#include "lobby/games/bet/bet_records.h"
#include "lobby/games/bet/bet_shop.h"
#include <map>
#include <vector>

// The bets: for some weeks the player stakes tokens on matches of teams, and on who becomes the champion. The
// lobby decides everything; here is what it has told.

struct BetGameTeamMsg {   // an outcome
    int TeamId = 0;
    float Lines = 0;   // its odds
    bool isOut = false;
};
struct BetGameTeamGroup {            // a match, or the championship with all of its teams
    static constexpr int draw = 1;   // as a team

    int PlayingId = 0;
    int SessionType = 0;                    // the stage
    DateTime OpenDateTime, CloseDateTime;   // for bets
    DateTime GameStartDateTime, GameCloseDateTime;
    std::vector<BetGameTeamMsg> teams;   // of a match first the blue one, then the red one; and the draw

    enum class State { NotOpen, Open, Close };
    State GetState() const;
    BetGameTeamMsg* GetTeam(int teamId);   // null: there is none
    // The team at that place; the draw doesn't count.
    const BetGameTeamMsg* Side(int side) const;
};
struct BetSituation {   // what the player has staked on an outcome
    int BetNum = 0, BetTimes = 0;
};

class BetGameDataMgr : public TDataSingleton<BetGameDataMgr>, public IClear {
public:
    enum BetGameActiveState { NotOpen, InProgress, Close };
    DateTime ActiveOpenDateTime, ActiveCloseDateTime;
    BetGameActiveState ActiveState = NotOpen;   // as everybody was last told
    BetGameActiveState StateNow() const;
    void TickState();    // tells them, if it has changed
    int HaveMoney = 0;   // tokens

    struct {
        DateTime OpenDateTime, CloseDateTime;
        std::vector<BetGameTeamGroup> groups;
    } DailyBet;
    BetGameTeamGroup ChampionBet;
    BetGameTeamGroup* GetGroup(int playingId);             // null: there is none
    std::vector<BetGameTeamGroup*> GetTeamGroupInTime();   // those that are open, or else all
    BetSituation& Situation(int playingId, int teamId) { return situations_[{playingId, teamId}]; }

    void ForgetBets();   // that the player has made

    BetGameRecordCache RecordCache;
    BetGameTaskCache TaskDataCache;
    BetGameExchangeShop ExchangeShop;

    bool IsShowTaskRedPoint() const { return TaskDataCache.IsHaveTaskCanGot(); }
    bool IsShowShopRedPoint() const { return ExchangeShop.IsHaveGoodsToExchange(); }
    bool IsShowRecordRedPoint() const { return RecordCache.DailyNew || RecordCache.ChampionNew; }
    bool IsShowActiveRedPoint() const {
        return IsShowShopRedPoint() || IsShowTaskRedPoint() || IsShowRecordRedPoint();
    }

    // The odds to two decimals, a half downwards.
    static float FixedLines(float odds);
    void Clear() override;

protected:
    void OnLoad() override;
    void OnUnload() override { Clear(); }

private:
    std::map<std::pair<int, int>, BetSituation> situations_;   // by match and team
};

// Tells everybody when the bets open and close.
class BetGameBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnEnd() override;
    void BetGameActiveTimeListener() { BetGameDataMgr::Instance().TickState(); }
    Ref<ITimer> timer_;
};
