#pragma once
#include "native/battle/point.h"
#include <functional>
#include <optional>
#include <vector>

namespace Combat {
using Id = std::uint32_t;   // a unit's id, as known to the client

class Battle;
struct Audience;
struct Command;
struct Skill;
struct Unit;

struct Chase {   // how far the hero follows a target on its own
    Point from;
    int maxDistance = 0;

    bool Includes(Point at) const { return Distance(from, at) < maxDistance; }
};

struct Order {
    enum Kind { None, GoTo, Attack, Cast } kind = None;
    Point place;
    Id target = 0;
    int skill = 0;   // the id used by the client
    int givenFrame = 0;
    Chase chase;
    bool isInFlight = false;   // the player was already fleeing when they pressed the attack key
};

// What a player wants of their hero: to walk in a direction, to cast skills, and to attack somebody or go to
// a place. This is what each thing that the player does leaves of it:
//
//     the player          skills that wait     a blow that          the way
//                                              has yet to come      to a place, or home
//     begins to steer     stay *               once *               ends
//     turns               stay *               stays, if in reach   ends
//     lets go             stay                 stays                stays
//     chooses a skill     stay, if in reach    stays **             stays ***
//     orders a blow       stay *               is replaced          ends
//     sends the hero      stay, if in reach    ends                 is replaced
//
// *   The hero no longer goes to the target if the direction leads away, or if the blow is for somebody else.
//     The same holds for a skill that is chosen while the direction leads away.
// **  If the hero is steered or may want to leave, only a blow in reach stays. Whoever dashes, leaps or hides
//     may want that, but not who dashes at the hero whom they fight.
// *** The way home ends, and so does any other if the hero dashes, leaps or has to go to the skill's target.
//
// A skill waits for a second, which begins anew when the skill before it is cast. It waits longer only while
// the hero is on its way to the skill's target.
//
// After the blow, a hero who stands goes on striking by itself, also after most skills, until the player does
// something else. One who is steered strikes again only while the attack key is held, or when it is pressed
// again. Whoever turns away from the target wants to flee, so the blow then only comes if the hero can strike
// at once.
class HeroOrders {
public:
    // ---- What the player does
    void Steer(Face face, int frame, const std::function<bool(Id target)>& leadsAwayFrom);
    void LetGo(int frame);
    void Stop();                     // a lesson stops the hero, or the player has switched to another program
    void Send(const Order& order);   // to a place, or home: by a skill that takes long to begin
    void Attack(Order order, bool flees);   // flees: the target
    // endsOthers: the hero may want to leave, or has to go to somebody else.
    void Cast(const Order& order, bool endsOthers);

    // ---- What the hero is to do
    const std::vector<Order>& Skills() const { return skills_; }   // come first
    static bool IsOld(const Order& skill, int frame);              // the player no longer expects it
    const Order& Current() const { return order_; }                // GoTo, Attack, or the way home
    std::optional<Face> Direction() const;   // null: it isn't to walk in any direction now
    bool IsSteered() const { return isSteered_; }
    // Whether the hero is on its way to a place although a direction is held, too. It continues in that
    // direction from there.
    bool IsSteeringSuspended() const { return isSteered_ && order_.kind == Order::GoTo; }
    bool HasJustLetGo(int frame) const;   // maybe of one key, to press the next

    // ---- What it has done
    void OnBlow();
    void OnCast(const Order& skill, int frame);   // those chosen after it have had to wait for it
    void ForgetSkill(int id);
    void ForgetOrder() { order_ = {}; }
    void OnDeath();   // the player can still steer

    // ---- The player's line
    void SetLineBroken(bool isBroken, int frame);
    bool IsLineBroken() const { return isLineBroken_; }
    bool AreLate(int frame) const;   // a broken line has held back what arrives now

private:
    void KeepOnlyNextBlow();
    void BeginStep(int frame);
    void EndChases();

    bool isSteered_ = false;   // towards `face_`
    Face face_ = 0;
    int letGoFrame_ = -1000;
    std::vector<Order> skills_;
    Order order_;
    Order attack_;                // the last one, also after the hero has given up
    int attackFrame_ = -1000;     // the last one's, whatever the player has done since
    Id attackTarget_ = 0;         // the same
    bool hasStruck_ = false;      // in this chase, since the attack key was pressed
    bool hasStepped_ = false;     // has begun to steer since then, so there will be just one blow
    bool isLineBroken_ = false;   // so the player can't stop steering; meanwhile the hero waits
    int lateUntil_ = 0;           // frame
};

// Has heroes do what their players want. `Minds` decides for all units that no player controls.
class OrderExecutor {
public:
    OrderExecutor(Battle& battle, Audience& audience) : battle_(battle), audience_(audience) {}

    void TakeOrder(Unit& hero, const Command& command);   // to steer, let go, go somewhere, strike or cast
    void FollowOrders(Unit& hero);                        // for one frame

private:
    bool EndsAction(const Unit& hero, const Command& command) const;
    void TakeSkill(Unit& hero, const Command& command);
    bool EndsOthers(const Unit& hero, const Skill& skill, const Command& command) const;
    const Unit* FindVisible(const Unit& hero, Id id) const;   // null if the hero can't see or hit it
    // Returns whether the hero casts the skill, or walks to its target.
    bool CastAsOrdered(Unit& hero, const Order& order);
    void AttackAsOrdered(Unit& hero);

    Battle& battle_;
    Audience& audience_;
};
}   // namespace Combat
