/*
 * Finds and sets off the effects of items that heroes carry. Lasting effects are looked up with
 * WornEffect when needed, while others are set off by events in a fight or by the player, and act
 * through ApplySkill like any skill. Both ways share the cooldowns in itemReadyFrames, kept by the
 * item's skill id, so a second copy of an item is no way round them.
 */
#include "battleserver/battle.h"
#include <algorithm>

// What items do beyond their values.
namespace Combat {
namespace {
// Calls `act` once for each kind of item that the unit carries, however many there are.
template <class Do> void ForEachWornItem(const Unit& unit, Do act) {
    if (!unit.IsHero()) return;
    const auto& bag = unit.own->bag;
    for (auto place = bag.begin(); place != bag.end(); ++place) {
        const auto isSame = [&](const BagItem& other) {
            return other.item == place->item && !other.carriedByPet;
        };
        // Looks only at earlier places: of two equal items in places 2 and 5, the one in 2 counts.
        // Items carried by the pet are left out on both sides.
        if (place->item && !place->carriedByPet && std::none_of(bag.begin(), place, isSame))
            act(*place->item);
    }
}
}   // namespace

const Effect* Battle::WornEffect(const Unit& unit, EffectKind kind) {
    const Effect* found = nullptr;
    ForEachWornItem(unit, [&](const Item& item) {
        // Equal effects of different items don't add up; the last one found counts.
        for (const Effect& effect : item.effects)
            if (effect.when == When::always && effect.kind == kind) found = &effect;
    });
    return found;
}

bool Battle::IsTriggered(const Unit& unit, const Effect& effect, When when) {
    return effect.when == when && unit.HasLifeBelow(effect.belowLifePercent);
}

void Battle::TriggerWornItems(Unit& unit, When when, Unit* other, int damageDealt) {
    ForEachWornItem(unit, [&](const Item& item) {
        const bool isTriggered = std::ranges::any_of(
            item.effects, [&](const Effect& effect) { return IsTriggered(unit, effect, when); });
        if (!isTriggered || frame_ < unit.own->itemReadyFrames[item.skill.id]) return;
        // Starts before the effects, so that an item with a cooldown can't set itself off again
        // through the damage it does.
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
    // Changes are made to a copy, which SetBag receives at the end.
    std::array<BagItem, 6> bag = hero.own->bag;
    const auto place = std::ranges::find(bag, id, &BagItem::id);
    if (!id || place == bag.end() || place->carriedByPet) return;
    // Kept apart because the place may be emptied before clients are told what was used.
    const BagItem used = *place;
    const Item& item = *used.item;
    if (!item.HasTrigger(When::used) || frame_ < hero.own->itemReadyFrames[item.skill.id]) return;
    const Point at = hero.mover.at, way = goal - at;
    const Action use{.skill = &item.skill,
                     .skillId = item.skill.id,
                     .when = When::used,
                     .place = at + WithLength(way, std::min(Length(way), item.rangeMm))};
    ApplySkill(hero, use, FindTargets(hero, use, at));
    constexpr int consumablePage = 6;
    // Only items of this page are used up; the last one frees its place.
    if (item.page == consumablePage && !--place->amount) *place = {};
    hero.own->undoablePurchases.clear();
    audience_.OnItemUsed(hero, used);
    StartItemCooldown(hero, item);
    shop_.SetBag(hero, bag);
}
}   // namespace Combat
