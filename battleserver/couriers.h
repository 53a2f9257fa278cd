#pragma once
#include "battleserver/shop.h"
#include "battleserver/unit.h"

namespace Combat {
class Battle;

// Players' pets bring them what they buy away from the shop. A pet waits at the shop for a moment, so that it
// can carry several purchases at once.
class Couriers {
public:
    Couriers(Battle& battle, Shop& shop) : battle_(battle), shop_(shop) {}
    void Update(Unit& pet, Unit& hero);   // called four times a second

private:
    void Deliver(Unit& hero);

    Battle& battle_;
    Shop& shop_;
};
}   // namespace Combat
