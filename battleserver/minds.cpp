#include "battleserver/minds.h"
#include <algorithm>

namespace Combat {
namespace {
constexpr int fighters = Kinds::heroes | Kinds::soldiers;
constexpr int townPortal = SkillDefine::SKILL_TOWN_PORTAL;
constexpr int lateGameFrame = 14 * minute;   // from then on the dead stay away for long
constexpr int teamPlayFrame = 7 * minute;    // from then on the computer's heroes fight side by side
constexpr int quarter = 16384;               // of a full turn

bool Owns(const Unit& hero, int item) {
    return std::ranges::any_of(hero.own->bag,
                               [&](const BagItem& place) { return place.item && place.item->id == item; });
}
}   // namespace

const Unit* Minds::Nearest(const Unit& unit, int range, int kinds) const {
    const Unit* nearest = nullptr;
    int distance = 0;
    ForEachNear(units_, unit.mover.at, range + 2000, kinds, [&](const Unit& other) {
        if (!AreFoes(unit, other) || !other.CanBeHit() || !battle_.Sees(unit, other) ||
            !unit.Reaches(other, range))
            return;
        if (other.kind == EROLE_WOOD_HERO) return;   // the dummy is only for players
        const int newDistance =
            other.role == UnitRole::Sandbag ? 0 : Distance(unit.mover.at, other.mover.at) + 1;
        if (!nearest || newDistance < distance) {
            nearest = &other;
            distance = newDistance;
        }
    });
    return nearest;
}

void Minds::Think(Unit& unit) {
    const Unit* const taunter = battle_.TauntedBy(unit);
    if (unit.IsHero()) {
        if (unit.own->playedByComputer) {
            if (taunter)
                FreeItself(unit);
            else
                ThinkHero(unit);
        }
        return;
    }
    if (taunter && unit.now.blowFrames) return battle_.Fight(unit, *taunter);
    if (unit.Is(Kinds::towers)) return ThinkTower(unit);
    if (unit.kind == EROLE_BASE) return ThinkKettle(unit);
    if (unit.Is(Kinds::wild)) return ThinkWild(unit);
    if (unit.Is(EROLE_SOLIDER)) return ThinkSoldier(unit);
    if (!unit.Is(Kinds::soldiers) || !unit.now.blowFrames) return;
    // Summoned units don't move.
    if (const Unit* const foe = Nearest(unit, unit.now.range, fighters)) battle_.Strike(unit, *foe);
}

void Minds::ThinkSoldier(Unit& unit) {
    const int sight = battle_.GetContent().rules.soldiers.attackMm;
    const Unit* foe = Nearest(unit, sight, fighters);
    if (!foe) foe = Nearest(unit, sight, Kinds::buildings);
    if (foe) return battle_.Fight(unit, *foe);
    unit.target = 0;
    const std::vector<Point>& way = battle_.Map().Ways()[unit.lane];
    const int step = unit.camp == 1 ? 1 : -1, last = unit.camp == 1 ? int(way.size()) - 1 : 0;
    while (unit.corner != last && Distance(unit.mover.at, way[unit.corner]) < 3000) unit.corner += step;
    battle_.WalkTo(unit, way[unit.corner], 1000);
}

void Minds::ThinkTower(Unit& unit) {
    const int range = unit.now.range,
              defendFrames = battle_.GetContent().rules.buildings.defendSeconds * second;
    const auto canHit = [&](const Unit* other) {
        return other && other->CanBeHit() && battle_.Sees(unit, *other) && unit.Reaches(*other, range);
    };
    // Targets in this order: a sandbag, then a hero who is attacking a friendly hero near the tower, if
    // possible the current target.
    const Unit* const nearest = Nearest(unit, range, Kinds::soldiers);
    const Unit* foe = nearest && nearest->role == UnitRole::Sandbag ? nearest : nullptr;
    if (!foe)
        ForEachNear(units_, unit.mover.at, range, Kinds::heroes, [&](const Unit& friendly) {
            if (friendly.camp != unit.camp || !friendly.IsHero()) return;
            for (const Wound& wound : friendly.own->wounds) {
                const Unit* const attacker = battle_.Find(wound.by);
                if (wound.frame >= frame_ - defendFrames && !IsItemSkill(wound.skill) && canHit(attacker) &&
                    attacker->IsHero() && AreFoes(unit, *attacker) && (!foe || attacker->id == unit.target))
                    foe = attacker;
            }
        });
    if (const Unit* const before = battle_.Find(unit.target); !foe && canHit(before)) foe = before;
    if (!foe) foe = nearest;
    if (!foe) foe = Nearest(unit, range, Kinds::heroes);
    if (foe && battle_.Strike(unit, *foe)) {
        if (unit.target != foe->id) unit.blowsOnTarget = 0;
        unit.target = foe->id;
    } else if (!foe)
        unit.target = 0;
}

// The kettle burns everybody who comes near (see Battle::UpdateEachSecond). Its target is one of them:
// clients show its beam there.
void Minds::ThinkKettle(Unit& unit) {
    const auto burns = [&](const Unit* other) {
        return other && other->IsHero() && AreFoes(unit, *other) && other->IsAlive() &&
               battle_.NearKettle(*other, unit.camp);
    };
    if (burns(battle_.Find(unit.target))) return;
    unit.target = 0;
    for (const auto& [id, other] : units_)
        if (!unit.target && burns(&other)) unit.target = id;
}

void Minds::ThinkWild(Unit& unit) {
    const Rules::Creatures& rules = battle_.GetContent().rules.creatures;
    const Unit* const foe = battle_.Find(unit.target);
    // A creature that can't walk gives up whoever has stepped back, and strikes the next who hurts it.
    const bool follows = foe && foe->CanBeHit() && battle_.Sees(unit, *foe) &&
                         (unit.now.speed || unit.Reaches(*foe, unit.Range())) &&
                         Distance(unit.home, foe->mover.at) < rules.leashMm &&
                         frame_ - unit.hurtAt < rules.angrySeconds * second;
    if (follows) return battle_.Fight(unit, *foe);
    unit.target = 0;
    if (Distance(unit.mover.at, unit.home) > 1500) return battle_.WalkTo(unit, unit.home, 800);
    if (!unit.mover.IsMoving()) unit.mover.face = wildFace;
    if (frame_ - unit.hurtAt > rules.healAfterSeconds * second)
        unit.life = std::min(unit.life + unit.now.maxLife * rules.healPercent / 100, unit.now.maxLife);
}

// ---- The computer's heroes

// Leaves the spot of a friend if there is room: players couldn't tell the two apart. If both are walking, the
// friend goes ahead.
bool Minds::StepsAside(Unit& unit) {
    if (frame_ < unit.own->stepsAsideUntil) return true;   // else it would turn back at once
    const auto mateAt = [&](Point place) {
        const Unit* mate = nullptr;
        ForEachNear(units_, place, 800, Kinds::heroes, [&](const Unit& other) {
            if (other.camp == unit.camp && other.id < unit.id) mate = &other;
        });
        return mate;
    };
    const Point at = unit.mover.at;
    const Unit* const mate = mateAt(at);
    const bool isWalking = unit.mover.IsMoving();
    if (!mate || mate->mover.IsMoving() != isWalking || unit.Has(EffectKind::root)) return false;
    if (isWalking) {
        battle_.Stop(unit);
        return true;
    }
    const Unit* const foe = battle_.Find(unit.target);
    const bool fights = foe && unit.Reaches(*foe, unit.RangeTo(*foe));
    for (const int turn : {0, quarter, -quarter}) {
        const Point place = at + Toward(Face(FaceOf(at - mate->mover.at) + turn), 1100);
        if (!battle_.IsFree(at, place) || mateAt(place)) continue;
        if (fights && Distance(place, foe->mover.at) > Distance(at, foe->mover.at) + 500) continue;
        unit.way.clear();
        battle_.WalkTo(unit, place, 100);
        unit.own->stepsAsideUntil = frame_ + second / 2;
        return true;
    }
    return false;
}

void Minds::ThinkHero(Unit& unit) {
    if (frame_ >= unit.own->spendsFromFrame) {
        LearnSkills(unit);
        if (battle_.NearShop(unit)) BuyNextItem(unit);
    }
    if (!unit.IsAlive()) return;
    UseGoods(unit);

    const Point at = unit.mover.at;
    const int range = std::max(unit.Range(), 3000);
    // A won fight opens the way to the next building. A base that is about to fall is worth a life.
    const int neededAdvantage = frame_ < lateGameFrame ? 3 : 2;
    const Unit* const breach =
        frame_ > teamPlayFrame && Advantage(unit.camp) >= neededAdvantage ? FindSiegeTarget(unit) : nullptr;
    const Unit* const base = Nearest(unit, unit.Range() + 3000, EROLE_HOME);
    if (base && (base == breach || base->life * 4 < base->now.maxLife)) return battle_.Fight(unit, *base);
    unit.own->isRetreating |= unit.life * 100 / unit.now.maxLife < 30;
    if (unit.own->isRetreating) return GoHome(unit);
    if (StepsAside(unit)) return;

    const Unit* const playersTarget = FindPlayersTarget(unit);
    const Unit* const enemy = playersTarget ? playersTarget : Nearest(unit, range + 3000, Kinds::heroes);
    if (IsGuarded(unit, at) && !(enemy && enemy->life * 4 < enemy->now.maxLife))
        return battle_.WalkTo(unit, unit.home, 500);
    int ourLife = 0, theirLife = 0;
    ForEachNear(units_, at, 9000, Kinds::heroes, [&](const Unit& other) {
        int& life = AreFoes(unit, other) ? theirLife : ourLife;
        life += other.life;
    });
    const auto isOpen = [&](const Unit* foe) { return foe && !IsGuarded(unit, foe->mover.at); };
    const bool shouldFight = ourLife * 10 > theirLife * (playersTarget ? 7 : 9) && isOpen(enemy);
    const Unit* const soldier = Nearest(unit, 8000, Kinds::soldiers);
    const Unit* const building = Nearest(unit, range + 3000, Kinds::buildings);
    const Unit* const foe = shouldFight        ? enemy
                            : isOpen(soldier)  ? soldier
                            : isOpen(building) ? building
                                               : nullptr;
    if (foe) {
        if (!TryCast(unit, foe->Is(Kinds::buildings) ? nullptr : foe)) battle_.Fight(unit, *foe);
        return;
    }
    if (TryCast(unit, nullptr)) return;
    const bool wasWalking = unit.mover.IsMoving();
    if (breach) {
        battle_.WalkTo(unit, breach->mover.at, range + 2000);
        return WaitBeforeTower(unit, wasWalking);
    }
    if (const Unit* const prey = FindPrey(unit)) return Hunt(unit, *prey);
    FollowSoldiers(unit);
}

void Minds::LearnSkills(Unit& unit) {
    for (const bool first : {true, false})   // first one level of each, then the best ones
        for (const int slot : {4, 1, 3, 2})
            for (const SkillSlot& skill : unit.own->skills) {
                if (!unit.own->points || skill.skill->slot != slot || (first && skill.level)) continue;
                if (skill.level < skill.skill->levels)
                    battle_.Learn(unit, skill.skill->id);
                else
                    battle_.Enhance(unit, skill.skill->id);
            }
}

const Item* Minds::NextItem(const Battle& battle, const Unit& hero) {
    const Content& content = battle.GetContent();
    for (const int wanted : hero.heroRow->build) {
        if (Owns(hero, wanted)) continue;
        for (const Item* item = content.FindItem(wanted); item;) {
            std::array<BagItem, 6> bag = hero.own->bag;
            if (battle.PriceOf(*item, bag) <= hero.own->gold) return item;
            const Item* next = nullptr;   // a part that the hero lacks
            for (const int id : item->madeOf)
                if (const Item* const part = content.FindItem(id);
                    part && !Owns(hero, id) && (!next || part->price > next->price))
                    next = part;
            item = next;
        }
        break;
    }
    return nullptr;
}

void Minds::BuyNextItem(Unit& unit) {
    if (const Item* const item = NextItem(battle_, unit)) return battle_.Buy(unit, item->id);
    // Spends the rest while there is room in the bag.
    const auto free = std::ranges::count(unit.own->bag, nullptr, &BagItem::item);
    for (const int id : {ItemType::Potion, ItemType::Lamp})
        if (free > 2 && !Owns(unit, id) && (id == ItemType::Potion || unit.heroRow->role == "Assist"))
            battle_.Buy(unit, id);
}

// Uses carried items: healing ones when hurt, shields when under attack and either hurt or near two allies, a
// lamp where there is none.
void Minds::UseGoods(Unit& unit) {
    const bool isHurt = unit.life * 2 < unit.now.maxLife, isUnderAttack = frame_ - unit.hurtAt < second;
    int friends = 0, lamps = 0;
    ForEachNear(units_, unit.mover.at, 12000, Kinds::heroes | Kinds::lamps, [&](const Unit& other) {
        if (AreFoes(unit, other)) return;
        friends += other.IsHero() && Distance(unit.mover.at, other.mover.at) < 5000;
        lamps += !other.IsHero();
    });
    for (const BagItem& place : unit.own->bag) {
        if (!place.item || place.carriedByPet || !place.item->HasTrigger(When::used) ||
            frame_ < unit.own->itemReadyFrames[place.item->skill.id])
            continue;
        const EffectKind kind = place.item->effects[0].kind;
        const bool isUseful = kind == EffectKind::shield ? isUnderAttack && (isHurt || friends > 2)
                              : kind == EffectKind::heal ? isHurt
                              : kind == EffectKind::summon
                                  ? !lamps && Distance(unit.mover.at, unit.home) > 40000
                                  : false;
        if (isUseful) return battle_.UseItem(unit, place.id, unit.mover.at);
    }
}

bool Minds::TryCast(Unit& unit, const Unit* foe) {
    const int distance = foe ? Distance(unit.mover.at, foe->mover.at) : 1 << 20;
    const Unit* weakest = &unit;   // among the allies nearby
    ForEachNear(units_, unit.mover.at, 7000, Kinds::heroes, [&](const Unit& other) {
        if (!AreFoes(unit, other) && other.life * weakest->now.maxLife < weakest->life * other.now.maxLife)
            weakest = &other;
    });
    for (auto slot = unit.own->skills.rbegin(); slot != unit.own->skills.rend(); ++slot) {
        const Skill& skill = *slot->skill;
        if (!slot->level || frame_ < slot->readyFrame || skill.id == townPortal || skill.effects.empty())
            continue;
        if (Battle::IsReplaced(unit, *slot) || skill.Has(EffectKind::travel) ||
            (skill.Has(EffectKind::summon) && !skill.slot))
            continue;
        const bool isHarmful = skill.effects[0].to == Whom::foes &&
                               (skill.Has(EffectKind::damage) || skill.Has(EffectKind::burn) ||
                                skill.Has(EffectKind::stun) || skill.Has(EffectKind::weak));
        const int reach = skill.rangeMm ? std::min(skill.rangeMm, 12000) : 6000;
        if (isHarmful) {
            if (!foe || distance > reach) continue;
            const bool savesMana = skill.slot != 1 || unit.mana * 5 < unit.now.maxMana * 3;
            if (skill.creaturesOnly ? foe->IsHero() : !foe->IsHero() && savesMana && !foe->Is(Kinds::bosses))
                continue;
            if (skill.slot == 4 && foe->life * 8 < foe->now.maxLife) continue;
            const bool isShooter = unit.now.range > 3000;   // they keep their distance
            if (isShooter && skill.Has(EffectKind::dash)) continue;
        } else if (skill.Has(EffectKind::heal)) {
            if (weakest->life * 4 > weakest->now.maxLife * 3) continue;
        } else if (!foe || !foe->IsHero() || distance > 7500 || skill.Has(EffectKind::blink) ||
                   skill.Has(EffectKind::dash))
            continue;
        const Unit& aim = isHarmful || !foe ? (foe ? *foe : *weakest) : *weakest;
        if (battle_.Cast(unit, *slot, aim.mover.at, aim.id)) return true;
    }
    return false;
}

// A taunted hero can do nothing but free itself.
void Minds::FreeItself(Unit& unit) {
    for (SkillSlot& slot : unit.own->skills)
        if (slot.level && slot.skill->FreesCaster() && frame_ >= slot.readyFrame &&
            battle_.Cast(unit, slot, unit.mover.at, unit.id))
            return;
}

// Retreats until it is nearly healed.
void Minds::GoHome(Unit& unit) {
    const int distance = Distance(unit.mover.at, unit.home);
    if (distance < 3000) {
        unit.own->isRetreating = unit.life * 100 / unit.now.maxLife < 90;
        return battle_.Stop(unit);
    }
    const bool isSafe = !Nearest(unit, 10000, Kinds::heroes) && frame_ - unit.hurtAt > 3 * second;
    if (isSafe && distance > 25000 && unit.own->FindSkill(townPortal))
        unit.own->orders.Send({Order::Cast, unit.mover.at, 0, townPortal, frame_});
    else if (!Escape(unit))
        battle_.WalkTo(unit, unit.home, 500);
}

// Uses any skill that helps the hero get home faster, if an enemy hero is near.
bool Minds::Escape(Unit& unit) {
    if (!Nearest(unit, 6000, Kinds::heroes)) return false;
    for (SkillSlot& slot : unit.own->skills) {
        const Skill& skill = *slot.skill;
        if (!slot.level || frame_ < slot.readyFrame || skill.aim == ESOP_TARGET) continue;
        const bool helps = std::ranges::any_of(skill.effects, [](const Effect& effect) {
            return effect.kind == EffectKind::dash || effect.kind == EffectKind::blink ||
                   effect.kind == EffectKind::hide ||
                   (effect.kind == EffectKind::haste && effect.to == Whom::self);
        });
        if (helps && battle_.Cast(unit, slot, unit.home, unit.id)) return true;
    }
    return false;
}

void Minds::Hunt(Unit& unit, const Unit& prey) {
    int friends = 0;
    ForEachNear(units_, prey.mover.at, 9000, Kinds::heroes,
                [&](const Unit& other) { friends += other.camp == unit.camp; });
    if (prey.Is(Kinds::bosses) && friends < 3 && prey.life == prey.now.maxLife)
        return battle_.WalkTo(unit, prey.home, 7500);   // waits for the others
    if (!TryCast(unit, &prey)) battle_.Fight(unit, prey);
}

// Follows the most advanced wave of its lane, or goes to the outermost tower.
void Minds::FollowSoldiers(Unit& unit) {
    const Point goal = battle_.HomeOf(1 - unit.camp);
    const int lane = LaneOf(unit);
    const Unit* ahead = nullptr;
    bool hasMates = false;
    for (const auto& [id, other] : units_) {
        if (other.camp != unit.camp) continue;
        hasMates |= other.IsHero() && id != unit.id;
        if (!other.IsAlive() || other.lane != lane) continue;
        if (!other.Is(EROLE_SOLIDER | Kinds::towers)) continue;
        if (!ahead || Distance(other.mover.at, goal) < Distance(ahead->mover.at, goal)) ahead = &other;
    }
    if (!ahead) return battle_.WalkTo(unit, goal, 1500);
    const Point at = ahead->mover.at;
    const Face back = FaceOf(unit.home - at);
    const Point behind = at + Toward(back, 2500);
    const bool wasWalking = unit.mover.IsMoving();
    if (hasMates) {   // each has a place of its own, and stays there until the soldiers have gone on a little
        const int sideways = (Battle::PlayerOf(unit.id) % 5 - 2) * 1500;
        battle_.WalkTo(unit, behind + Toward(Face(back + quarter), sideways), wasWalking ? 1000 : 4000);
    } else {
        battle_.WalkTo(unit, behind, 1500);
    }
    if (!IsWayGuarded(unit)) return WaitBeforeTower(unit, wasWalking);
    // Once the hero has gone a quarter of the lane, the way to the soldiers follows it.
    const std::vector<Point>& way = battle_.Map().Ways()[lane];
    const std::size_t corner = way.size() / 4;
    battle_.WalkTo(unit, way[unit.camp == 1 ? corner : way.size() - 1 - corner], 500);
}

// Stops out of the tower's reach until there are more soldiers or heroes. Those who wait there go on only if
// they can go a little further, or they would soon be back.
void Minds::WaitBeforeTower(Unit& unit, bool wasWalking) {
    if (unit.way.empty()) return;
    const Point way = unit.way.front() - unit.mover.at;
    const int length = std::min(wasWalking ? 1000 : 2000, Length(way));
    if (IsGuarded(unit, unit.mover.at + WithLength(way, length))) battle_.Stop(unit);
}

// At first each hero has its own lane; later all meet on the one where the towers of a side have least life
// left.
int Minds::LaneOf(const Unit& hero) const {
    if (frame_ < teamPlayFrame) return hero.own->lane;
    std::vector<std::array<int, 2>> lives(battle_.Map().Ways().size());
    for (const auto& [id, unit] : units_)
        if (unit.Is(Kinds::towers) && unit.IsAlive()) lives[unit.lane][unit.camp] += unit.life;
    return int(
        std::ranges::min_element(lives, {}, [](const auto& each) { return std::min(each[0], each[1]); }) -
        lives.begin());
}

// How many more heroes of this side than of the other can fight within the next seconds.
int Minds::Advantage(int camp) const {
    constexpr int soonFrames = 8 * second;
    int difference = 0;
    for (const auto& [id, unit] : units_)
        if (unit.IsHero() && unit.reviveFrame < frame_ + soonFrames) difference += unit.camp == camp ? 1 : -1;
    return difference;
}

// A tower strikes heroes who come without soldiers, unless three heroes can share its blows.
bool Minds::IsGuarded(const Unit& unit, Point place) const {
    bool guarded = false;
    ForEachNear(units_, place, 10000, Kinds::towers, [&](const Unit& post) {
        if (!AreFoes(unit, post) || Distance(post.mover.at, place) > post.now.range + 700) return;
        int soldiers = 0, heroes = 0;
        ForEachNear(units_, post.mover.at, post.now.range + 3000, Kinds::soldiers | Kinds::heroes,
                    [&](const Unit& other) {
                        if (other.camp != unit.camp) return;
                        if (other.IsHero())
                            heroes += other.life * 2 > other.now.maxLife;
                        else
                            soldiers += Distance(post.mover.at, other.mover.at) <= post.now.range;
                    });
        guarded |= soldiers < 2 && heroes < 3;
    });
    return guarded;
}

// Whether a tower would strike the unit on its way. The end of the way doesn't count, as its soldiers are
// there.
bool Minds::IsWayGuarded(const Unit& unit) const {
    Point from = unit.mover.at;
    for (const Point corner : unit.way) {
        for (int walked = 0; walked < Distance(from, corner); walked += 3000) {
            const Point place = from + WithLength(corner - from, walked);
            if (Distance(place, unit.way.back()) > 12000 && IsGuarded(unit, place)) return true;
        }
        from = corner;
    }
    return false;
}

// The next creature in the woods: ordinary ones for heroes who roam there, bosses for everybody while the
// enemy is two heroes short, or once a boss has been hurt.
const Unit* Minds::FindPrey(const Unit& unit) const {
    const bool hasAdvantage = Advantage(unit.camp) >= 2;
    const Unit* nearest = nullptr;
    ForEachNear(units_, unit.mover.at, 35000, Kinds::wild, [&](const Unit& other) {
        const Point place = other.home;
        const bool isOurs =
            Distance(place, battle_.HomeOf(unit.camp)) < Distance(place, battle_.HomeOf(1 - unit.camp));
        if (other.Is(Kinds::bosses) ? !hasAdvantage && other.life == other.now.maxLife
                                    : !unit.own->roamsWoods || !isOurs || frame_ > teamPlayFrame)
            return;
        if (!nearest || Distance(unit.mover.at, place) < Distance(unit.mover.at, nearest->home))
            nearest = &other;
    });
    return nearest;
}

// The next building to attack: the base as soon as it can be hit, otherwise the nearest tower.
const Unit* Minds::FindSiegeTarget(const Unit& unit) const {
    const Unit* best = nullptr;
    const auto distanceTo = [&](const Unit& other) {
        return other.kind == EROLE_HOME ? 0 : Distance(unit.mover.at, other.mover.at);
    };
    for (const auto& [id, other] : units_)
        if (other.Is(Kinds::buildings) && AreFoes(unit, other) && other.CanBeHit() &&
            (!best || distanceTo(other) < distanceTo(*best)))
            best = &other;
    return best;
}

// The nearby enemy that a human player of the same side is fighting: the computer's heroes help.
const Unit* Minds::FindPlayersTarget(const Unit& unit) const {
    const Unit* last = nullptr;
    int lastHitFrame = frame_ - 2 * second;
    ForEachNear(units_, unit.mover.at, std::max(unit.Range(), 3000) + 5000, Kinds::heroes,
                [&](const Unit& foe) {
                    if (!foe.IsHero() || !AreFoes(unit, foe) || !foe.CanBeHit() || !battle_.Sees(unit, foe))
                        return;
                    for (const Wound& wound : foe.own->wounds) {
                        const Unit* const attacker = battle_.Find(wound.by);
                        if (wound.frame > lastHitFrame && attacker && attacker->IsHero() &&
                            !attacker->own->playedByComputer && attacker->camp == unit.camp) {
                            last = &foe;
                            lastHitFrame = wound.frame;
                        }
                    }
                });
    return last;
}
}   // namespace Combat
