#pragma once
#include "base/date_time.h"
#include <map>
#include <string>
#include <vector>

enum class BetTypeEnum : int { None, OneWin, Equal, Champion };

// A bet that the player has made, or what became of one.
struct BetRecord {
    bool isIncome = false;   // the second
    BetTypeEnum BetType{};
    DateTime RecordDate;
    std::vector<int> teams;   // that he has bet on; of a draw, and of a match that is over, both
    std::vector<int> scores;
    float Lines = 0;                          // the odds
    int amount = 0;                           // staked, or won; below 0: lost
    std::string CreateOneStrRecord() const;   // empty: a team isn't in the tables
};

// The player's bets by their days, the latest first.
struct BetGameRecordCache {
    using Days = std::map<DateTime, std::vector<BetRecord>, std::greater<>>;
    Days daily, champion;
    bool DailyNew = false, ChampionNew = false;   // the player hasn't seen the latest ones
    void AddRecord(BetRecord record);
};
