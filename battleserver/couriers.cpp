#include "battleserver/battle.h"
#include <algorithm>

// Players' pets bring them what they buy away from the shop. A pet waits at the shop for a moment, so that it
// can carry several purchases at once.
namespace Combat {
namespace {
constexpr int waitFrames = 3 * second, restFrames = 2 * second;
constexpr int deliveryRangeMm = 1500;
}   // namespace

void Battle::UpdateCourier(Unit& pet) {
    Unit* const hero = Get(pet.owner);
    if (!hero) return;
    Courier& courier = hero->own->courier;
    const auto become = [&](PetStatus state, int frames) {
        courier.state = state;
        courier.next = frame_ + frames;
    };
    switch (courier.state) {
    case PetStatus::AtHome:
        if (hero->own->PetIsLoaded()) become(PetStatus::Wait, waitFrames);
        break;
    case PetStatus::Wait:
    case PetStatus::Transport:
        if (!hero->own->PetIsLoaded()) {
            become(PetStatus::Cancel, restFrames);   // the player has undone all purchases
        } else if (NearShop(*hero) || Distance(pet.mover.at, hero->mover.at) <= deliveryRangeMm) {
            Deliver(*hero);
            become(PetStatus::Arrive, restFrames);
        } else if (courier.state == PetStatus::Transport) {
            WalkTo(pet, hero->mover.at);
        } else if (frame_ >= courier.next) {
            become(PetStatus::Transport, 0);
            hero->own->undoablePurchases.clear();   // too late to undo: the pet is on its way
        }
        break;
    case PetStatus::Arrive:
    case PetStatus::Cancel:
        if (frame_ < courier.next) break;
        become(PetStatus::AtHome, 0);
        Teleport(pet, pet.home);
        break;
    case PetStatus::None: break;
    }
}

void Battle::Deliver(Unit& hero) {
    std::array<BagItem, 6> bag = hero.own->bag;
    for (BagItem& item : bag) {
        if (!std::exchange(item.carriedByPet, false)) continue;
        const auto stack = std::ranges::find_if(bag, [&](const BagItem& other) {
            return &other != &item && !other.carriedByPet && other.item == item.item &&
                   other.amount + item.amount <= item.item->maxStack;
        });
        if (stack == bag.end()) continue;
        stack->amount += item.amount;
        item = {};
    }
    SetBag(hero, bag);
    for (Purchase& purchase : hero.own->undoablePurchases)
        for (BagItem& item : purchase.bagBefore) item.carriedByPet = false;
}
}   // namespace Combat
