#pragma once
#include "base/date_time.h"
#include <map>
#include <string>
#include <vector>

enum class BetTypeEnum : int { None, OneWin, Equal, Champion };

// A bet that the player has placed, or the result of one.
struct BetRecord {
    bool isIncome = false;   // whether it is a result
    BetTypeEnum BetType{};
    DateTime RecordDate;
    std::vector<int> teams;   // the team bet on; both teams for a draw and for the result of a match
    std::vector<int> scores;
    float Lines = 0;                          // the odds
    int amount = 0;                           // staked, or won; below 0: lost
    std::string CreateOneStrRecord() const;   // empty if the tables lack a team
};

// The player's bets by day, latest first.
struct BetGameRecordCache {
    using Days = std::map<DateTime, std::vector<BetRecord>, std::greater<>>;
    Days daily, champion;
    bool DailyNew = false, ChampionNew = false;   // the player hasn't seen the latest records
    void AddRecord(BetRecord record);
};
