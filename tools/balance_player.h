#pragma once
#include "battleserver/battle.h"

// Plays a hero by commands alone, like somebody who knows the game: takes last blows, stays out of the posts'
// reach, attacks the weakest enemy, steps back between blows, drinks potions, buys on the way and goes with
// friends.
class BalancePlayer {
public:
    BalancePlayer(const Combat::Battle& battle, Combat::Id hero) : battle_(battle), id_(hero) {}

    // What the player does next. Call it four times a second.
    std::vector<Combat::Command> Decide();
    // The same for somebody who plays for the first time: looks once a second, follows the soldiers, attacks
    // the nearest enemy, casts at its current position, buys at home, and flees late.
    std::vector<Combat::Command> DecideAsBeginner();

private:
    using Unit = Combat::Unit;
    void Learn();
    void Shop();
    bool Sees(const Unit& foe) const;
    bool IsGuarded(Point place) const;   // by a post that has nobody else to attack
    bool Cast(const Unit& foe);
    bool Leave();
    const Unit* Prize() const;
    const Unit* FightingFriend() const;   // the nearest one who is neither here nor too far away
    int LaneToPush() const;
    void Fight(const Unit& foe);
    void Follow(int lane);   // its soldiers
    void Do(Combat::Command command);
    template <class Score> const Unit* Best(int kinds, int range, Score score) const;

    const Combat::Battle& battle_;
    const Combat::Id id_;
    const Unit* me_ = nullptr;
    bool isGoingHome_ = false;   // on the way home, or healing there
    std::map<int, int> tried_;   // skill -> frame
    std::vector<Combat::Command> commands_;
};
