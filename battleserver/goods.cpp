#include "battleserver/battle.h"
#include <algorithm>

// Buying and selling, and what items are used for.
namespace Combat {
namespace {
constexpr int consumable = 6;   // item type
}

bool Battle::NearShop(const Unit& unit) const {
    constexpr int range = 6000;
    const std::size_t camp = std::size_t(unit.camp);
    return !unit.Lives() || Distance(unit.mover.at, shops_[camp]) <= range ||
           Distance(unit.mover.at, homes_[camp]) <= range;
}

// What is still to pay; its parts leave the bag.
int Battle::PriceOf(const Unit& hero, const Item& item, std::array<BagItem, 6>& bag) const {
    int price = item.price;
    for (const int child : item.children) {
        const auto own = std::ranges::find_if(
            bag, [&](const BagItem& place) { return place.item && place.item->id == child; });
        const Item* const part = world_.FindItem(child);
        if (own != bag.end()) {
            price -= part->price;
            *own = {};
        } else if (part)
            price -= part->price - PriceOf(hero, *part, bag);   // or it has parts of that
    }
    return std::max(price, 0);
}

void Battle::Buy(Unit& hero, int type) {
    const Item* const item = world_.FindItem(type);
    HeroPart& own = *hero.own;
    const bool away = !NearShop(hero);
    if (!item || (away && (!own.courier.pet || own.courier.state == Courier::Transport))) return;
    std::array<BagItem, 6> bag = own.bag;
    const int price = PriceOf(hero, *item, bag);
    auto place = std::ranges::find_if(bag, [&](const BagItem& each) {
        return each.item == item && each.amount < item->maxStack && each.away == away;
    });
    if (place == bag.end()) place = std::ranges::find(bag, nullptr, &BagItem::item);
    if (price > own.gold || place == bag.end()) return;
    if (!place->item) *place = {.id = ++lastItem_, .item = item, .away = away};
    ++place->amount;
    own.undo.emplace_back(own.gold, own.bag);
    own.gold -= price;
    SetBag(hero, bag);
}

void Battle::SetBag(Unit& hero, const std::array<BagItem, 6>& bag) {
    const std::array<BagItem, 6> before = std::exchange(hero.own->bag, bag);
    Fill(hero);
    const auto amount = [](const std::array<BagItem, 6>& in,
                           const BagItem& item) {   // there, or with the pet
        const auto found = std::ranges::find_if(
            in, [&](const BagItem& each) { return each.id == item.id && each.away == item.away; });
        return found == in.end() ? 0 : found->amount;
    };
    for (const BagItem& old : before)
        if (old.item && !amount(bag, old))
            audience_.OnItem(hero, {.id = old.id, .item = old.item, .away = old.away}, old.amount);
    for (const BagItem& now : bag)
        if (const int had = amount(before, now); now.item && had != now.amount)
            audience_.OnItem(hero, now, had);
}

void Battle::Sell(Unit& hero, Id id) {
    std::array<BagItem, 6> bag = hero.own->bag;
    const auto place = std::ranges::find(bag, id, &BagItem::id);
    if (!id || place == bag.end() || !NearShop(hero)) return;
    hero.own->undo.emplace_back(hero.own->gold, bag);
    hero.own->gold += place->item->price / 2;
    if (!--place->amount) *place = {};
    SetBag(hero, bag);
}

void Battle::TakeBack(Unit& hero) {
    if (hero.own->undo.empty() || !(NearShop(hero) || Carries(*hero.own))) return;
    const auto [gold, bag] = hero.own->undo.back();
    hero.own->undo.pop_back();
    hero.own->gold = gold;
    SetBag(hero, bag);
}

void Battle::Use(Unit& hero, const Command& command) {
    std::array<BagItem, 6> bag = hero.own->bag;
    const auto place = std::ranges::find(bag, command.item, &BagItem::id);
    if (!command.item || place == bag.end() || place->away || frame_ < place->ready) return;
    const Item& item = *place->item;
    if (item.special == Special::buoy) {
        place->ready = frame_ + minute;
        ForNear(hero.mover.at, 5000, Kinds::heroes, [&](Unit& unit) {
            if (!AreFoes(hero, unit)) Give(unit, EffectKind::shield, 200, 3000, hero, 0);
        });
    } else if (item.type == consumable && item.special == Special::use) {
        constexpr int potion = 1105, lamp = 4601;
        if (item.id == potion)
            Give(hero, EffectKind::heal, 150 / 10, 10'000, hero, item.id);   // each second
        else {
            const Point way = command.place - hero.mover.at;
            Summon(lamp, hero, hero.mover.at + WithLength(way, std::min(Length(way), 6000)), 90'000);
        }
        if (!--place->amount) *place = {};
    } else
        return;
    hero.own->undo.clear();
    const auto used = std::ranges::find(hero.own->bag, command.item, &BagItem::id);
    audience_.OnUsed(hero, *used);
    SetBag(hero, bag);
}
}   // namespace Combat
