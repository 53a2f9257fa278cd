/*
 * Moves a hero's pet through its delivery states, one step for each call of Update. A loaded pet
 * waits, then walks after the hero. The goods are handed over as soon as the hero is near the shop
 * or the pet, even during the wait. Deliver merges them into the bag and clears their carried
 * marks.
 */
#include "battleserver/battle.h"
#include <algorithm>

namespace Combat {
namespace {
constexpr int waitFrames = 3 * second, restFrames = 2 * second;
constexpr int deliveryRangeMm = 1500;
}   // namespace

void Couriers::Update(Unit& pet, Unit& hero) {
    Courier& courier = hero.own->courier;
    const auto become = [&](PetStatus state, int frames) {
        courier.state = state;
        courier.next = battle_.Frame() + frames;
    };
    switch (courier.state) {
    case PetStatus::AtHome:
        if (hero.own->PetIsLoaded()) become(PetStatus::Wait, waitFrames);
        break;
    case PetStatus::Wait:
    case PetStatus::Transport:
        if (!hero.own->PetIsLoaded()) {
            become(PetStatus::Cancel, restFrames);   // the player has undone all purchases
        } else if (battle_.NearShop(hero) || Distance(pet.mover.at, hero.mover.at) <= deliveryRangeMm) {
            Deliver(hero);
            become(PetStatus::Arrive, restFrames);
        } else if (courier.state == PetStatus::Transport) {
            battle_.WalkTo(pet, hero.mover.at);
        } else if (battle_.Frame() >= courier.next) {
            become(PetStatus::Transport, 0);
            hero.own->undoablePurchases.clear();   // too late to undo: the pet is on its way
        }
        break;
    case PetStatus::Arrive:
    case PetStatus::Cancel:
        if (battle_.Frame() < courier.next) break;
        become(PetStatus::AtHome, 0);
        battle_.Teleport(pet, pet.home);
        break;
    case PetStatus::None: break;
    }
}

void Couriers::Deliver(Unit& hero) {
    std::array<BagItem, 6> bag = hero.own->bag;
    for (BagItem& item : bag) {
        // The mark goes even if no stack has room: the item then stays in its own place of the
        // bag.
        if (!std::exchange(item.carriedByPet, false)) continue;
        const auto stack = std::ranges::find_if(bag, [&](const BagItem& other) {
            // With a maxStack of 5, 2 carried pieces join a stack of 3, but not one of 4.
            return &other != &item && !other.carriedByPet && other.item == item.item &&
                   other.amount + item.amount <= item.item->maxStack;
        });
        if (stack == bag.end()) continue;
        stack->amount += item.amount;
        item = {};
    }
    shop_.SetBag(hero, bag);
    // The bags kept for undoing were saved with the old marks, which no longer hold after the
    // delivery.
    for (Purchase& purchase : hero.own->undoablePurchases)
        for (BagItem& item : purchase.bagBefore) item.carriedByPet = false;
}
}   // namespace Combat
