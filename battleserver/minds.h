#pragma once
#include "battleserver/battle.h"

namespace Combat {
// Where wild creatures look at rest. One side sees the map from the south, the other from the north: so both
// see more of an anchor than its edge.
constexpr Face wildFace = 0xD800;

// Decides for the units that no player controls: soldiers, towers, wild creatures, and the heroes that the
// computer plays. It changes only the unit that it decides for, and acts through the functions that Battle
// lists under "What a unit can do".
class Minds {
public:
    explicit Minds(Battle& battle) : battle_(battle), units_(battle.Units()), frame_(battle.Frame()) {}

    void Think(Unit& unit);   // called four times a second, but not while the unit is busy

    // The next recommended item. If the hero can't afford it, its most expensive missing part, or the most
    // expensive missing part of that; null if the hero can't afford any.
    static const Item* NextItem(const Battle& battle, const Unit& hero);

private:
    void ThinkSoldier(Unit& unit);
    void ThinkTower(Unit& unit);
    void ThinkKettle(Unit& unit);
    void ThinkWild(Unit& unit);
    const Unit* Nearest(const Unit& unit, int range, int kinds) const;   // enemy that it sees and can hit

    // ---- The computer's heroes
    void ThinkHero(Unit& unit);
    bool StepsAside(Unit& unit);
    void LearnSkills(Unit& unit);
    void BuyNextItem(Unit& unit);
    void UseGoods(Unit& unit);
    bool TryCast(Unit& unit, const Unit* foe);
    void FreeItself(Unit& unit);
    void GoHome(Unit& unit);
    bool Escape(Unit& unit);
    void Hunt(Unit& unit, const Unit& prey);
    void FollowSoldiers(Unit& unit);
    void WaitBeforeTower(Unit& unit, bool wasWalking);
    int LaneOf(const Unit& unit) const;
    int Advantage(int camp) const;
    bool IsGuarded(const Unit& unit, Point place) const;
    bool IsWayGuarded(const Unit& unit) const;
    const Unit* FindPrey(const Unit& unit) const;
    const Unit* FindSiegeTarget(const Unit& unit) const;
    const Unit* FindPlayersTarget(const Unit& unit) const;

    Battle& battle_;
    const std::map<Id, Unit>& units_;
    const int frame_;
};
}   // namespace Combat
