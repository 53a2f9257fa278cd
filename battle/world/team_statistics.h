#pragma once
#include "base/notifier.h"
#include "lobby/actors/character_define.h"
#include <map>

// What one side has done in this battle so far.
class TeamStatistics {
public:
    explicit TeamStatistics(TeamType team) : team_(team) {}

    TeamType Team() const { return team_; }
    TSimpleNotifier<int> ActiveActorID{-1};   // whom panels show of it
    TSimpleNotifier<int> m_DeadRoles, m_KillRoles, m_DestroyTower, m_KillBoss, m_KillSmallBoss;
    TSimpleNotifier<int> m_TotalGold, m_TotalEXP;

    // An actor has got so much in all; a report that comes twice adds nothing.
    void UpdateGold(int actorID, int newValue) { Update(gold_[actorID], newValue, m_TotalGold); }
    void UpdateEXP(int actorID, int newValue) { Update(exp_[actorID], newValue, m_TotalEXP); }

private:
    static void Update(int& known, int value, TSimpleNotifier<int>& total) {
        total.SetValue(total.Value() + value - std::exchange(known, value));
    }
    const TeamType team_;
    std::map<int, int> gold_, exp_;   // by actor
};
