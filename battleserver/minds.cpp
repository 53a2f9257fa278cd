#include "battleserver/battle.h"
#include <algorithm>

// How soldiers, towers, wild creatures and the computer's heroes act.
namespace Combat {
namespace {
constexpr int sandbag = 4102;
constexpr int fighters = Kinds::heroes | Kinds::soldiers;
constexpr int townPortal = 100870, potion = 1105, lamp = 1110;
constexpr int late = 14 * minute;      // from then on the dead stay away for long
constexpr int together = 7 * minute;   // from then on the computer's heroes fight side by side
}   // namespace

Unit* Battle::Nearest(const Unit& unit, int range, int kinds) {
    Unit* nearest = nullptr;
    int distance = 0;
    ForEachNear(unit.mover.at, range + 2000, kinds, [&](Unit& other) {
        if (!AreFoes(unit, other) || !CanBeHit(other) || !Sees(unit, other) || !Reaches(unit, other, range))
            return;
        if (other.kind == RoleType::EROLE_WOOD_HERO) return;   // the dummy is only for players
        const int far = other.role == sandbag ? 0 : Distance(unit.mover.at, other.mover.at) + 1;
        if (!nearest || far < distance) nearest = &other, distance = far;
    });
    return nearest;
}

void Battle::Fight(Unit& unit, Unit* target) {
    unit.target = target->id;
    if (!Reaches(unit, *target, RangeOf(unit))) return Lead(unit, target->mover.at);
    // Units that fight side by side need some room.
    bool crowded = false;
    if (!unit.own && unit.now.speed && frame_ >= unit.nextBlow)
        ForEachNear(unit.mover.at, 500, Kinds::soldiers, [&](Unit& other) {
            crowded |= other.id < unit.id && other.camp == unit.camp && !other.mover.Moves();
        });
    if (crowded && unit.way.empty() && random_.Below(3)) {
        const Point from = unit.mover.at - target->mover.at;
        const Face side = Face(FaceOf(from) + (unit.id % 2 ? 6000 : -6000));
        return Lead(unit, target->mover.at + Toward(side, Length(from)));
    }
    if (!crowded) Stop(unit);
    Blow(unit, *target);
}

void Battle::Think(Unit& unit) {
    if (unit.action.Runs() || unit.pushes || frame_ % 5 != int(unit.id) % 5) return;
    Unit* const tauntedBy = TauntedBy(unit);
    if (unit.own) {
        if (unit.own->computer) tauntedBy ? FreeItself(unit) : ThinkHero(unit);
        return;
    }
    if (unit.Is(Kinds::pets)) return ThinkPet(unit);
    if (tauntedBy && unit.now.period) return Fight(unit, tauntedBy);
    if (unit.Is(Kinds::towers)) return ThinkTower(unit);
    if (unit.kind == RoleType::EROLE_BASE) return ThinkKettle(unit);
    if (unit.Is(Kinds::wild)) return ThinkWild(unit);
    if (unit.Is(int(RoleType::EROLE_SOLIDER))) return ThinkSoldier(unit);
    if (!unit.Is(Kinds::soldiers) || !unit.now.period) return;
    // Summoned units don't move.
    if (Unit* const foe = Nearest(unit, unit.now.range, fighters)) Blow(unit, *foe);
}

void Battle::ThinkSoldier(Unit& unit) {
    constexpr int sight = 7000;
    Unit* foe = Nearest(unit, sight, fighters);
    if (!foe) foe = Nearest(unit, sight, Kinds::buildings);
    if (foe) return Fight(unit, foe);
    unit.target = 0;
    const std::vector<Point>& way = map_.Ways()[std::size_t(unit.lane)];
    const int step = unit.camp == 1 ? 1 : -1, last = unit.camp == 1 ? int(way.size()) - 1 : 0;
    while (unit.corner != last && Distance(unit.mover.at, way[std::size_t(unit.corner)]) < 3000)
        unit.corner += step;
    Lead(unit, way[std::size_t(unit.corner)], 1000);
}

void Battle::ThinkTower(Unit& unit) {
    const int range = unit.now.range;
    const auto canHit = [&](const Unit* other) {
        return other && CanBeHit(*other) && Sees(unit, *other) && Reaches(unit, *other, range);
    };
    // Targets in this order: a sandbag, then a hero who is attacking a friendly hero near the tower, if
    // possible the current target.
    Unit* const nearest = Nearest(unit, range, Kinds::soldiers);
    Unit* foe = nearest && nearest->role == sandbag ? nearest : nullptr;
    if (!foe)
        ForEachNear(unit.mover.at, range, Kinds::heroes, [&](Unit& friendly) {
            if (friendly.camp != unit.camp || !friendly.own) return;
            for (const Wound& wound : friendly.own->wounds) {
                Unit* const by = Get(wound.by);
                if (wound.frame >= frame_ - 2 * second && !IsItemSkill(wound.skill) && canHit(by) &&
                    by->own && AreFoes(unit, *by) && (!foe || by->id == unit.target))
                    foe = by;
            }
        });
    if (Unit* const before = Get(unit.target); !foe && canHit(before)) foe = before;
    if (!foe) foe = nearest;
    if (!foe) foe = Nearest(unit, range, Kinds::heroes);
    if (foe && Blow(unit, *foe)) {
        if (unit.target != foe->id) unit.heat = 0;
        unit.target = foe->id;
    } else if (!foe)
        unit.target = 0;
}

// The kettle burns everybody who comes near (see Live). Its target is one of them: clients show its beam
// there.
void Battle::ThinkKettle(Unit& unit) {
    const auto burns = [&](const Unit* hero) {
        return hero && hero->own && AreFoes(unit, *hero) && hero->IsAlive() && NearKettle(*hero, unit.camp);
    };
    if (burns(Get(unit.target))) return;
    unit.target = 0;
    for (const auto& [id, other] : units_)
        if (!unit.target && burns(&other)) unit.target = id;
}

void Battle::ThinkWild(Unit& unit) {
    constexpr int leash = 8000;
    Unit* const foe = Get(unit.target);
    const bool follows = foe && CanBeHit(*foe) && Sees(unit, *foe) &&
                         Distance(unit.home, foe->mover.at) < leash && frame_ - unit.hurtAt < 8 * second;
    if (follows) return Fight(unit, foe);
    unit.target = 0;
    if (Distance(unit.mover.at, unit.home) > 1500) return Lead(unit, unit.home, 800);
    if (frame_ - unit.hurtAt > 5 * second)
        unit.life = std::min(unit.life + unit.now.life / 20, unit.now.life);
}

// ---- The computer's heroes

bool Battle::TryCast(Unit& unit, Unit* foe) {
    const int far = foe ? Distance(unit.mover.at, foe->mover.at) : 1 << 20;
    Unit* weakest = &unit;   // among the allies nearby
    ForEachNear(unit.mover.at, 7000, Kinds::heroes, [&](Unit& other) {
        if (!AreFoes(unit, other) && other.life * weakest->now.life < weakest->life * other.now.life)
            weakest = &other;
    });
    for (auto slot = unit.own->skills.rbegin(); slot != unit.own->skills.rend(); ++slot) {
        const Skill& skill = *slot->skill;
        if (!slot->level || frame_ < slot->ready || skill.id == townPortal || skill.effects.empty()) continue;
        const auto does = [&](EffectKind kind) {
            return std::ranges::count(skill.effects, kind, &Effect::kind) > 0;
        };
        if (IsReplaced(unit, *slot) || does(EffectKind::travel) || (does(EffectKind::summon) && !skill.slot))
            continue;
        const bool harms =
            skill.effects[0].to == Whom::foes && (does(EffectKind::damage) || does(EffectKind::burn) ||
                                                  does(EffectKind::stun) || does(EffectKind::weak));
        const int reach = skill.rangeMm ? std::min(skill.rangeMm, 12000) : 6000;
        if (harms) {
            if (!foe || far > reach) continue;
            const bool saves = skill.slot != 1 || unit.mana * 5 < unit.now.mana * 3;
            if (skill.creaturesOnly ? bool(foe->own) : !foe->own && saves && !foe->Is(Kinds::bosses))
                continue;
            if (skill.slot == 4 && foe->life * 8 < foe->now.life) continue;
            if (does(EffectKind::dash) && unit.now.range > 3000) continue;   // shooters keep their distance
        } else if (does(EffectKind::heal)) {
            if (weakest->life * 4 > weakest->now.life * 3) continue;
        } else if (!foe || !foe->own || far > 7500 || does(EffectKind::blink) || does(EffectKind::dash))
            continue;
        const Unit& aim = harms || !foe ? (foe ? *foe : *weakest) : *weakest;
        if (Cast(unit, *slot, {Order::Cast, aim.mover.at, aim.id, slot->CurrentId()})) return true;
    }
    return false;
}

// A taunted hero can do nothing but free itself.
void Battle::FreeItself(Unit& unit) {
    for (SkillSlot& slot : unit.own->skills)
        if (slot.level && slot.skill->Frees() && frame_ >= slot.ready &&
            Cast(unit, slot, {Order::Cast, unit.mover.at, unit.id, slot.CurrentId()}))
            return;
}

// Uses any skill that helps the hero get home faster, if an enemy hero is near.
bool Battle::Escape(Unit& unit) {
    if (!Nearest(unit, 6000, Kinds::heroes)) return false;
    for (SkillSlot& slot : unit.own->skills) {
        const Skill& skill = *slot.skill;
        if (!slot.level || frame_ < slot.ready || skill.operation == Aim::ESOP_TARGET) continue;
        const bool helps = std::ranges::any_of(skill.effects, [](const Effect& effect) {
            return effect.kind == EffectKind::dash || effect.kind == EffectKind::blink ||
                   effect.kind == EffectKind::hide ||
                   (effect.kind == EffectKind::haste && effect.to == Whom::self);
        });
        if (helps && Cast(unit, slot, {Order::Cast, unit.home, unit.id, slot.CurrentId()})) return true;
    }
    return false;
}

// How many more heroes of this side than of the other can fight within the next seconds.
int Battle::Advantage(int camp) const {
    constexpr int soon = 8 * second;
    int more = 0;
    for (const auto& [id, unit] : units_)
        if (unit.own && unit.returns < frame_ + soon) more += unit.camp == camp ? 1 : -1;
    return more;
}

// The next creature in the woods: ordinary ones for heroes who roam there, bosses for everybody while the
// enemy is two heroes short.
Unit* Battle::FindPrey(const Unit& unit) {
    const bool free = Advantage(unit.camp) >= 2;
    Unit* nearest = nullptr;
    ForEachNear(unit.mover.at, 35000, Kinds::wild, [&](Unit& other) {
        const Point place = other.home;
        const bool ours = Distance(place, homes_[std::size_t(unit.camp)]) <
                          Distance(place, homes_[std::size_t(1 - unit.camp)]);
        if (other.Is(Kinds::bosses) ? !free && other.life == other.now.life
                                    : !unit.own->roams || !ours || frame_ > together)
            return;
        if (!nearest || Distance(unit.mover.at, place) < Distance(unit.mover.at, nearest->home))
            nearest = &other;
    });
    return nearest;
}

// The next building to attack: the base as soon as it can be hit, otherwise the nearest tower.
Unit* Battle::FindSiegeTarget(const Unit& unit) {
    Unit* best = nullptr;
    const auto far = [&](const Unit& other) {
        return other.kind == RoleType::EROLE_HOME ? 0 : Distance(unit.mover.at, other.mover.at);
    };
    for (auto& [id, other] : units_)
        if (other.Is(Kinds::buildings) && AreFoes(unit, other) && CanBeHit(other) &&
            (!best || far(other) < far(*best)))
            best = &other;
    return best;
}

// At first each hero has its own lane; later all meet where a tower is closest to falling.
int Battle::LaneOf(const Unit& hero) const {
    if (frame_ < together) return hero.own->lane;
    std::vector<std::array<int, 2>> lives(map_.Ways().size());
    for (const auto& [id, unit] : units_)
        if (unit.Is(Kinds::towers) && unit.IsAlive())
            lives[std::size_t(unit.lane)][std::size_t(unit.camp)] += unit.life;
    return int(
        std::ranges::min_element(lives, {}, [](const auto& each) { return std::min(each[0], each[1]); }) -
        lives.begin());
}

// The nearby enemy that a human player of the same side is fighting: the computer's heroes help.
Unit* Battle::FindPlayersTarget(const Unit& unit) {
    Unit* last = nullptr;
    int when = frame_ - 2 * second;
    ForEachNear(unit.mover.at, std::max(RangeOf(unit), 3000) + 5000, Kinds::heroes, [&](Unit& foe) {
        if (!foe.own || !AreFoes(unit, foe) || !CanBeHit(foe) || !Sees(unit, foe)) return;
        for (const Wound& wound : foe.own->wounds) {
            const Unit* const by = Get(wound.by);
            if (wound.frame > when && by && by->own && !by->own->computer && by->camp == unit.camp)
                last = &foe, when = wound.frame;
        }
    });
    return last;
}

void Battle::ThinkHero(Unit& unit) {
    HeroPart& own = *unit.own;
    const bool spends = frame_ >= own.spendsFrom;
    for (const bool first : {true, false})   // first one level of each, then the best ones
        for (const int slot : {4, 1, 3, 2})
            for (const SkillSlot& skill : own.skills) {
                if (!spends || !own.points || skill.skill->slot != slot || (first && skill.level)) continue;
                skill.level < skill.skill->levels ? Learn(unit, skill.skill->id)
                                                  : Enhance(unit, skill.skill->id);
            }
    if (spends && NearShop(unit)) BuyNextItem(unit);
    if (!unit.IsAlive()) return;
    UseGoods(unit);

    const Point at = unit.mover.at;
    const int health = unit.life * 100 / unit.now.life;
    // A won fight opens the way to the next building. A base that is about to fall is worth a life.
    const int enough = frame_ < late ? 3 : 2;
    Unit* const breach =
        frame_ > together && Advantage(unit.camp) >= enough ? FindSiegeTarget(unit) : nullptr;
    Unit* const base = Nearest(unit, RangeOf(unit) + 3000, int(RoleType::EROLE_HOME));
    if (base && (base == breach || base->life * 4 < base->now.life)) return Fight(unit, base);
    Unit* const struck = FindPlayersTarget(unit);
    Unit* const hero = struck ? struck : Nearest(unit, std::max(RangeOf(unit), 3000) + 3000, Kinds::heroes);
    own.goesHome |= health < 30;
    if (own.goesHome) {
        if (Distance(at, unit.home) < 3000) {
            own.goesHome = health < 90;
            return Stop(unit);
        }
        const bool calm = !Nearest(unit, 10000, Kinds::heroes) && frame_ - unit.hurtAt > 3 * second;
        if (calm && Distance(at, unit.home) > 25000) {
            unit.order = {Order::Cast, at, 0, townPortal, frame_};
            return;
        }
        if (!Escape(unit)) Lead(unit, unit.home, 500);
        return;
    }

    // A tower strikes heroes who come without soldiers, unless three heroes can share its blows.
    const auto isGuarded = [&](Point place) {
        bool guarded = false;
        ForEachNear(place, 10000, Kinds::towers, [&](Unit& post) {
            if (!AreFoes(unit, post) || Distance(post.mover.at, place) > post.now.range + 700) return;
            int soldiers = 0, heroes = 0;
            ForEachNear(post.mover.at, post.now.range + 3000, Kinds::soldiers | Kinds::heroes,
                        [&](Unit& other) {
                            if (other.camp != unit.camp) return;
                            if (other.own)
                                heroes += other.life * 2 > other.now.life;
                            else
                                soldiers += Distance(post.mover.at, other.mover.at) <= post.now.range;
                        });
            guarded |= soldiers < 2 && heroes < 3;
        });
        return guarded;
    };
    if (isGuarded(at) && !(hero && hero->life * 4 < hero->now.life)) return Lead(unit, unit.home, 500);

    int mine = 0, theirs = 0;
    ForEachNear(at, 9000, Kinds::heroes,
                [&](Unit& other) { (AreFoes(unit, other) ? theirs : mine) += other.life; });
    const bool dares = hero && mine * 10 > theirs * (struck ? 7 : 9) && !isGuarded(hero->mover.at);
    Unit* const soldier = Nearest(unit, 8000, Kinds::soldiers);
    Unit* const building = Nearest(unit, std::max(RangeOf(unit), 3000) + 3000, Kinds::buildings);
    Unit* foe = dares ? hero : soldier && !isGuarded(soldier->mover.at) ? soldier : nullptr;
    if (!foe && building && !isGuarded(building->mover.at)) foe = building;
    if (foe) {
        if (!TryCast(unit, foe->Is(Kinds::buildings) ? nullptr : foe)) Fight(unit, foe);
        return;
    }
    if (TryCast(unit, nullptr)) return;
    if (breach) return Lead(unit, breach->mover.at, std::max(RangeOf(unit), 3000) + 2000);
    if (Unit* const prey = FindPrey(unit)) {
        int friends = 0;
        ForEachNear(prey->mover.at, 9000, Kinds::heroes,
                    [&](Unit& other) { friends += other.camp == unit.camp; });
        if (prey->Is(Kinds::bosses) && friends < 3 && prey->life == prey->now.life)
            return Lead(unit, prey->home, 7500);   // waits for the others
        if (!TryCast(unit, prey)) Fight(unit, prey);
        return;
    }

    // Follows the most advanced wave, or goes to the outermost tower.
    const Point goal = homes_[std::size_t(1 - unit.camp)];
    const int lane = LaneOf(unit);
    const Unit* ahead = nullptr;
    for (const auto& [id, other] : units_) {
        if (other.camp != unit.camp || !other.IsAlive() || other.lane != lane) continue;
        if (!other.Is(int(RoleType::EROLE_SOLIDER) | Kinds::towers)) continue;
        if (!ahead || Distance(other.mover.at, goal) < Distance(ahead->mover.at, goal)) ahead = &other;
    }
    const Point back = unit.home - (ahead ? ahead->mover.at : at);
    Lead(unit, ahead ? ahead->mover.at + WithLength(back, 2500) : goal, 1500);
}

// Uses carried items: healing ones when hurt, shields when allies fight nearby, a lamp where there is none.
void Battle::UseGoods(Unit& unit) {
    const bool hurt = unit.life * 2 < unit.now.life, fights = frame_ - unit.hurtAt < second;
    int friends = 0, lamps = 0;
    ForEachNear(unit.mover.at, 12000, Kinds::heroes | Kinds::lamps, [&](Unit& other) {
        if (AreFoes(unit, other)) return;
        friends += other.own && Distance(unit.mover.at, other.mover.at) < 5000;
        lamps += !other.own;
    });
    for (const BagItem& place : unit.own->bag) {
        if (!place.item || place.away || !place.item->Does(When::used) ||
            frame_ < unit.own->rests[place.item->skill.id])
            continue;
        const EffectKind does = place.item->effects[0].kind;
        const bool now = does == EffectKind::shield   ? fights && (hurt || friends > 2)
                         : does == EffectKind::heal   ? hurt
                         : does == EffectKind::summon ? !lamps && Distance(unit.mover.at, unit.home) > 40000
                                                      : false;
        if (now) return Use(unit, {.place = unit.mover.at, .item = place.id});
    }
}

// Buys the next recommended item, or the most expensive part of it that the hero can afford.
void Battle::BuyNextItem(Unit& unit) {
    HeroPart& own = *unit.own;
    for (const int wanted : unit.hero->build) {
        if (std::ranges::any_of(own.bag,
                                [&](const BagItem& place) { return place.item && place.item->id == wanted; }))
            continue;
        for (const Item* item = world_.FindItem(wanted); item;) {
            std::array<BagItem, 6> bag = own.bag;
            if (PriceOf(unit, *item, bag) <= own.gold) return Buy(unit, item->id);
            const Item* next = nullptr;   // a part that the hero lacks
            for (const int child : item->children)
                if (std::ranges::none_of(
                        own.bag, [&](const BagItem& place) { return place.item && place.item->id == child; }))
                    if (const Item* const part = world_.FindItem(child);
                        part && (!next || part->price > next->price))
                        next = part;
            item = next;
        }
        break;
    }
    // Spends the rest while there is room in the bag.
    const auto has = [&](int id) {
        return std::ranges::any_of(own.bag,
                                   [&](const BagItem& place) { return place.item && place.item->id == id; });
    };
    const auto free = std::ranges::count(own.bag, nullptr, &BagItem::item);
    for (const int id : {potion, lamp})
        if (free > 2 && !has(id) && (id == potion || unit.hero->role == "Assist")) Buy(unit, id);
}
}   // namespace Combat
