/*
 * Works out each change on a copy of the hero's bag, which SetBag then puts in place of the real
 * one, so a refused purchase changes nothing. Buy and Sell record the old bag first, because
 * SetBag books the change in life and mana on the last recorded purchase. Undo takes these records
 * back, newest first.
 */
#include "battleserver/battle.h"
#include <algorithm>

namespace Combat {
// A part in the bag saves its full price, a missing one as much as its own parts save. If an item
// for 1000 needs a missing part for 400, and the hero has a piece of that part worth 150, the part
// would cost 250, so 150 is saved and 850 is left.
int Shop::PriceOf(const Item& item, std::array<BagItem, 6>& bag) const {
    int price = item.price;
    for (const int id : item.madeOf) {
        const auto owned = std::ranges::find_if(
            bag, [&](const BagItem& place) { return place.item && place.item->id == id; });
        const Item* const part = battle_.GetContent().FindItem(id);
        // The place is emptied at once, so a recipe that names a part twice can't count the same
        // place twice.
        if (owned != bag.end()) {
            price -= part->price;
            *owned = {};
        } else if (part)
            price -= part->price - PriceOf(*part, bag);   // the hero may have parts of this part
    }
    return std::max(price, 0);
}

void Shop::Buy(Unit& hero, int type) {
    const Item* const item = battle_.GetContent().FindItem(type);
    HeroPart& own = *hero.own;
    const bool byPet = !battle_.NearShop(hero);
    if (!item || (byPet && (!own.courier.pet || own.courier.state == PetStatus::Transport))) return;
    // Used parts leave this copy before a place is sought, so they can make room in a full bag.
    std::array<BagItem, 6> bag = own.bag;
    const int price = PriceOf(*item, bag);
    auto place = std::ranges::find_if(bag, [&](const BagItem& each) {
        return each.item == item && each.amount < item->maxStack && each.carriedByPet == byPet;
    });
    if (place == bag.end()) place = std::ranges::find(bag, nullptr, &BagItem::item);
    if (price > own.gold || place == bag.end()) return;
    if (!place->item) *place = {.id = ++lastItem_, .item = item, .carriedByPet = byPet};
    ++place->amount;
    own.undoablePurchases.push_back({.price = price, .bagBefore = own.bag});
    own.gold -= price;
    SetBag(hero, bag);
}

void Shop::SetBag(Unit& hero, const std::array<BagItem, 6>& bag) {
    const std::array<BagItem, 6> before = std::exchange(hero.own->bag, bag);
    const int life = hero.life, mana = hero.mana;
    battle_.UpdateAttributes(hero);
    if (!hero.own->undoablePurchases.empty()) {
        hero.own->undoablePurchases.back().life += hero.life - life;
        hero.own->undoablePurchases.back().mana += hero.mana - mana;
    }
    // The amount in the same place: bag or pet.
    const auto amount = [](const std::array<BagItem, 6>& in, const BagItem& item) {
        const auto found = std::ranges::find_if(in, [&](const BagItem& each) {
            return each.id == item.id && each.carriedByPet == item.carriedByPet;
        });
        return found == in.end() ? 0 : found->amount;
    };
    // An item that moves from the pet to the bag is reported twice: gone from the pet with amount
    // 0, then new in the bag.
    for (const BagItem& old : before)
        if (old.item && !amount(bag, old))
            audience_.OnItemChange(hero, {.id = old.id, .item = old.item, .carriedByPet = old.carriedByPet},
                                   old.amount);
    for (const BagItem& now : bag)
        if (const int previousAmount = amount(before, now); now.item && previousAmount != now.amount)
            audience_.OnItemChange(hero, now, previousAmount);
}

void Shop::Sell(Unit& hero, Id id) {
    std::array<BagItem, 6> bag = hero.own->bag;
    const auto place = std::ranges::find(bag, id, &BagItem::id);
    // Free places have id 0, so searching for 0 could find one, and its item is null.
    if (!id || place == bag.end() || !battle_.NearShop(hero)) return;
    const int price = place->item->price / 2;   // as the shop's screen says
    hero.own->undoablePurchases.push_back({.price = -price, .bagBefore = bag});
    hero.own->gold += price;
    if (!--place->amount) *place = {};
    SetBag(hero, bag);
}

// Undoes the purchase completely: the hero ends up with neither more gold nor more life than before.
void Shop::Undo(Unit& hero) {
    if (hero.own->undoablePurchases.empty() || !(battle_.NearShop(hero) || hero.own->PetIsLoaded())) return;
    const Purchase last = hero.own->undoablePurchases.back();
    const int life = hero.life - last.life, mana = hero.mana - last.mana;
    hero.own->gold = std::max(hero.own->gold + last.price, 0);
    SetBag(hero, last.bagBefore);
    // Removed after SetBag, so that the change made by undoing isn't booked on the purchase before
    // it.
    hero.own->undoablePurchases.pop_back();
    if (!hero.IsAlive()) return;
    // If a purchase gave 200 life and the hero now has 150, the result would be -50; undoing
    // leaves 1 instead.
    hero.life = std::clamp(life, 1, hero.now.maxLife);
    hero.mana = std::clamp(mana, 0, hero.now.maxMana);
}
}   // namespace Combat
