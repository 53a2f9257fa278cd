#include "battleserver/battle.h"
#include <algorithm>

// Buying, selling and using items.
namespace Combat {
namespace {
// Calls `act` once for each kind of item that the unit carries, however many there are.
template <class Do> void ForEachWornItem(const Unit& unit, Do act) {
    if (!unit.own) return;
    const auto& bag = unit.own->bag;
    for (auto place = bag.begin(); place != bag.end(); ++place) {
        const auto isSame = [&](const BagItem& other) {
            return other.item == place->item && !other.carriedByPet;
        };
        if (place->item && !place->carriedByPet && std::none_of(bag.begin(), place, isSame))
            act(*place->item);
    }
}
}   // namespace

bool Battle::NearShop(const Unit& unit) const {
    const std::size_t camp = unit.camp;
    return !unit.IsAlive() || Distance(unit.mover.at, shops_[camp]) <= shopRangeMm_ ||
           Distance(unit.mover.at, homes_[camp]) <= kettleRangeMm_;
}

int Battle::PriceOf(const Item& item, std::array<BagItem, 6>& bag) const {
    int price = item.price;
    for (const int child : item.children) {
        const auto owned = std::ranges::find_if(
            bag, [&](const BagItem& place) { return place.item && place.item->id == child; });
        const Item* const part = content_.FindItem(child);
        if (owned != bag.end()) {
            price -= part->price;
            *owned = {};
        } else if (part)
            price -= part->price - PriceOf(*part, bag);   // the hero may have parts of this part
    }
    return std::max(price, 0);
}

void Battle::Buy(Unit& hero, int type) {
    const Item* const item = content_.FindItem(type);
    HeroPart& own = *hero.own;
    const bool byPet = !NearShop(hero);
    if (!item || (byPet && (!own.courier.pet || own.courier.state == PetStatus::Transport))) return;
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

void Battle::SetBag(Unit& hero, const std::array<BagItem, 6>& bag) {
    const std::array<BagItem, 6> before = std::exchange(hero.own->bag, bag);
    const int life = hero.life, mana = hero.mana;
    UpdateAttributes(hero);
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
    for (const BagItem& old : before)
        if (old.item && !amount(bag, old))
            audience_.OnItemChange(hero, {.id = old.id, .item = old.item, .carriedByPet = old.carriedByPet},
                                   old.amount);
    for (const BagItem& now : bag)
        if (const int previousAmount = amount(before, now); now.item && previousAmount != now.amount)
            audience_.OnItemChange(hero, now, previousAmount);
}

void Battle::Sell(Unit& hero, Id id) {
    std::array<BagItem, 6> bag = hero.own->bag;
    const auto place = std::ranges::find(bag, id, &BagItem::id);
    if (!id || place == bag.end() || !NearShop(hero)) return;
    const int price = place->item->price / 2;   // as the shop's screen says
    hero.own->undoablePurchases.push_back({.price = -price, .bagBefore = bag});
    hero.own->gold += price;
    if (!--place->amount) *place = {};
    SetBag(hero, bag);
}

// Undoes the purchase completely: the hero ends up with neither more gold nor more life than before.
void Battle::UndoPurchase(Unit& hero) {
    if (hero.own->undoablePurchases.empty() || !(NearShop(hero) || hero.own->PetIsLoaded())) return;
    const Purchase last = hero.own->undoablePurchases.back();
    const int life = hero.life - last.life, mana = hero.mana - last.mana;
    hero.own->gold = std::max(hero.own->gold + last.price, 0);
    SetBag(hero, last.bagBefore);
    hero.own->undoablePurchases.pop_back();
    if (!hero.IsAlive()) return;
    hero.life = std::clamp(life, 1, hero.now.life);
    hero.mana = std::clamp(mana, 0, hero.now.mana);
}

// ---- Effects of items beyond their values

const Effect* Battle::WornEffect(const Unit& unit, EffectKind kind) {
    const Effect* found = nullptr;
    ForEachWornItem(unit, [&](const Item& item) {
        for (const Effect& effect : item.effects)
            if (effect.when == When::always && effect.kind == kind) found = &effect;
    });
    return found;
}

bool Battle::IsTriggered(const Unit& unit, const Effect& effect, When when) {
    return effect.when == when && unit.HasLifeBelow(effect.below);
}

void Battle::TriggerWornItems(Unit& unit, When when, Unit* other, int damageDealt) {
    ForEachWornItem(unit, [&](const Item& item) {
        const bool isTriggered = std::ranges::any_of(
            item.effects, [&](const Effect& effect) { return IsTriggered(unit, effect, when); });
        if (!isTriggered || frame_ < unit.own->itemReadyFrames[item.skill.id]) return;
        StartItemCooldown(unit, item);
        const std::vector<Unit*> others(other != nullptr, other);
        ApplySkill(unit, {.skill = &item.skill, .skillId = item.skill.id, .when = when}, others, damageDealt);
    });
}

void Battle::StartItemCooldown(Unit& hero, const Item& item) {
    if (!item.cooldownMs) return;
    hero.own->itemReadyFrames[item.skill.id] = frame_ + FramesOf(item.cooldownMs);
    audience_.OnCooldown(hero, item.skill.id, FramesOf(item.cooldownMs));
}

void Battle::UseItem(Unit& hero, Id id, Point goal) {
    std::array<BagItem, 6> bag = hero.own->bag;
    const auto place = std::ranges::find(bag, id, &BagItem::id);
    if (!id || place == bag.end() || place->carriedByPet) return;
    const BagItem used = *place;
    const Item& item = *used.item;
    if (!item.HasTrigger(When::used) || frame_ < hero.own->itemReadyFrames[item.skill.id]) return;
    const Point at = hero.mover.at, way = goal - at;
    const Action use{.skill = &item.skill,
                     .skillId = item.skill.id,
                     .when = When::used,
                     .place = at + WithLength(way, std::min(Length(way), item.rangeMm))};
    ApplySkill(hero, use, FindTargets(hero, use, at));
    constexpr int consumableType = 6;
    if (item.type == consumableType && !--place->amount) *place = {};
    hero.own->undoablePurchases.clear();
    audience_.OnItemUsed(hero, used);
    StartItemCooldown(hero, item);
    SetBag(hero, bag);
}
}   // namespace Combat
