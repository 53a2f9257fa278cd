#pragma once
#include "battleserver/unit.h"

namespace Combat {
class Battle;
class RuneSkills;
struct Audience;

// What the other side gets for a death.
class Rewards {
public:
    Rewards(Battle& battle, std::map<Id, Unit>& units, RuneSkills& runes, Audience& audience)
        : battle_(battle), units_(units), runes_(runes), audience_(audience) {}

    void ForHero(Unit& fallen, Unit* attacker);
    void ForUnit(const Unit& fallen, Unit* attacker);   // soldiers, buildings, creatures and others
    // What wild creatures leave to those who beat them: redlegs or barnacle.
    void AddGift(Unit& hero, EffectKind gift, const Unit& from);

private:
    // `endedStreak`: how many kills in a row the fallen hero had
    void CountKill(Unit& killer, const Unit& fallen, int endedStreak, const std::vector<Id>& helpers);

    Battle& battle_;
    std::map<Id, Unit>& units_;
    RuneSkills& runes_;
    Audience& audience_;
    bool hadFirstBlood_ = false;
};
}   // namespace Combat
