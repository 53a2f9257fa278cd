#pragma once
#include "base/notifier.h"
#include "lobby/actors/character_define.h"
#include <map>

// Statistics of one team in the current battle.
class TeamStatistics {
public:
    explicit TeamStatistics(TeamType team) : team_(team) {}

    TeamType Team() const { return team_; }
    TSimpleNotifier<int> ActiveActorID{-1};   // the team's actor that panels show; nothing sets it yet
    TSimpleNotifier<int> m_DeadRoles, m_KillRoles, m_DestroyTower, m_KillBoss, m_KillSmallBoss;
    TSimpleNotifier<int> m_TotalGold, m_TotalEXP;

    // Set an actor's total so far; reporting the same total twice changes nothing.
    void UpdateGold(int actorID, int newValue) { Update(gold_[actorID], newValue, m_TotalGold); }
    void UpdateEXP(int actorID, int newValue) { Update(exp_[actorID], newValue, m_TotalEXP); }

private:
    static void Update(int& oldValue, int value, TSimpleNotifier<int>& total) {
        total.SetValue(total.Value() + value - std::exchange(oldValue, value));
    }

    const TeamType team_;
    std::map<int, int> gold_, exp_;   // by actor
};
