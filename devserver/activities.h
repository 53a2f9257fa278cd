#pragma once
#include "devserver/calendar.h"
#include "devserver/goods.h"
#include "devserver/service.h"

// Activities, and the rewards that players can claim only so often.
namespace GameMsg {
struct QueryAllActivityResponse;
}
namespace DevServer {

using Gifts = std::vector<Goods>;

// A row in the table of an activity.
struct ActivityReward {
    int key = 0;   // the day or the level that it is for
    Gifts gifts;
    HAS_FIELDS;
};

bool IsGoldenHour();       // battles give more
bool AreAllHeroesFree();   // in the evening on weekends

// How often an entry of an activity was claimed. For entries that return every day, the day counts, too.
int TimesTaken(World& world, Role role, int activity, int entry, int day = 0);
void RecordTaken(World& world, Role role, int activity, int entry, int day, int times);

template <class List> void DescribeAll(const Gifts& gifts, List& list) {
    for (const Goods& gift : gifts) Describe(gift, list.emplace_back());
}

// Gives the gifts, and lists what the player got: a substitute for anything they already have.
template <class List> void GiveAll(World& world, Role role, const Gifts& gifts, List& list) {
    for (const Goods& gift : gifts) Describe(Give(world, role, gift), list.emplace_back());
}

// Gives the gifts once. Returns false if the player already has them.
template <class Answer>
bool GiveOnce(World& world, Role role, int activity, int entry, int day, const Gifts& gifts, Answer& answer) {
    if (TimesTaken(world, role, activity, entry, day)) return false;
    RecordTaken(world, role, activity, entry, day, 1);
    answer.HasRewards = true;
    GiveAll(world, role, gifts, answer.Rewards);
    return true;
}

// Adds an activity to the list of those that are running.
template <class Record> Record& Open(bool& has, Record& record) {
    has = true;
    if constexpr (requires {
                      record.StartTime;
                      record.EndTime;
                  }) {
        record.StartTime = YearBegin();
        record.EndTime = YearEnd();
    }
    return record;
}

template <class Record> Record& OpenThisMonth(bool& has, Record& record) {
    has = true;
    record.StartTime = MonthBegin();
    record.EndTime = MonthEnd();
    return record;
}

// ---- daily_gifts_services.cpp
void DescribeDailyGifts(World& world, Role role, GameMsg::QueryAllActivityResponse& answer);
void TellDailyGifts(World& world, Role role);

// ---- exchanges_services.cpp
void DescribeExchanges(World& world, Role role, GameMsg::QueryAllActivityResponse& answer);
void TellExchanges(World& world, Role role);
}   // namespace DevServer
