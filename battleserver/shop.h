#pragma once
#include "battleserver/unit.h"

namespace Combat {
class Battle;
struct Audience;

// Where heroes buy and sell items, and can undo that.
class Shop {
public:
    Shop(Battle& battle, Audience& audience) : battle_(battle), audience_(audience) {}

    // What is left to pay for the item if its parts in `bag` are used. Removes these parts from `bag`.
    int PriceOf(const Item& item, std::array<BagItem, 6>& bag) const;
    void Buy(Unit& hero, int type);   // far from the shop, the hero's pet gets the item
    void Sell(Unit& hero, Id item);
    void Undo(Unit& hero);   // the last purchase or sale
    // Also for potions that are drunk, and for what pets bring. Attributes follow, and clients are told.
    void SetBag(Unit& hero, const std::array<BagItem, 6>& bag);

private:
    Battle& battle_;
    Audience& audience_;
    Id lastItem_ = 0;
};
}   // namespace Combat
