#include "battleserver/battle.h"
#include <algorithm>

// Blows, casts and what they take; what skills do beyond that is in effects.cpp.
namespace Combat {
namespace {
constexpr int shotSpeed = 800;                 // mm a frame
constexpr int farBlow = 2600;                  // longer ones are shot
constexpr int critical = 1, drained = 4;       // of SkillDamageArgs::Effect
constexpr int restored = 4, drainedLife = 5;   // of SkillDamageArgs::DamageType
}   // namespace

bool Battle::CanBeHit(const Unit& target) const {
    if (!target.Lives() || target.Is(Kinds::untouchable | Kinds::pets)) return false;
    if (!target.Is(Kinds::buildings)) return true;
    // One after the other: the posts of a lane from outside, then the base.
    const bool base = target.kind == RoleType::EROLE_HOME;
    std::vector<int> posts(map_.Ways().size());
    for (const auto& [id, unit] : units_) {
        if (unit.camp != target.camp || !unit.Is(Kinds::towers) || !unit.Lives()) continue;
        if (base)
            ++posts[std::size_t(unit.lane)];
        else if (unit.lane == target.lane && unit.role < target.role)
            return false;
    }
    return !base || std::ranges::count(posts, 0) > 0;
}

// ---- Blows

bool Battle::Blow(Unit& unit, Unit& target) {
    if (unit.action.Runs() || frame_ < unit.nextBlow || !unit.now.period || Has(unit, EffectKind::stun))
        return false;
    const int haste = unit.now.haste + Count(unit, EffectKind::rage);
    const int period = std::max(unit.now.period * 100 / (100 + haste), 5);
    Stop(unit);
    unit.mover.face = unit.Is(Kinds::buildings) ? unit.mover.face : FaceOf(target.mover.at - unit.mover.at);
    unit.nextBlow = frame_ + period;
    unit.foughtAt = frame_;
    unit.action = {.skillId = unit.role * 1000 + 1,
                   .target = target.id,
                   .place = target.mover.at,
                   .face = unit.mover.face,
                   .hits = frame_ + period * 3 / 10,
                   .ends = frame_ + period * 3 / 10 + 2,
                   .random = random_.Next() % 100};
    audience_.OnStage(unit, unit.action, Audience::Begins);
    return true;
}

void Battle::HitWithBlow(Unit& unit, Unit& target) {
    int amount = unit.now.attack, effect = 0;
    if (const int boon = Count(unit, EffectKind::barnacle)) amount += amount * boon / 100;
    if (unit.now.crit && random_.Below(100) < unit.now.crit) amount = amount * 175 / 100, effect = critical;
    for (State& state : unit.states) {
        if (state.kind != EffectKind::edge) continue;
        amount += state.value;
        if (--state.gathered <= 0) state.until = frame_;
        // What such a blow does besides.
        if (const SkillSlot* const slot = FindSkill(unit, state.skill))
            for (const Effect& also : slot->skill->effects)
                if (also.kind == EffectKind::slow)
                    Give(target, also.kind, also.percent, also.ms, unit, state.skill);
    }
    amount += RunesOnBlow(unit, target);
    if (unit.row && unit.role == 4003 && target.Is(Kinds::buildings)) amount *= 2;   // a barrow brings a ram
    if (unit.Is(Kinds::towers) && target.own) {   // it gets hotter on the same hero
        unit.heat = unit.target == target.id ? std::min(unit.heat + 1, 4) : 0;
        amount += amount * unit.heat / 4;
    }
    if (unit.own)
        for (BagItem& place : unit.own->bag) {
            if (!place.item) continue;
            if (place.item->special == Special::slowing) Give(target, EffectKind::slow, 15, 1000, unit, 0);
            if (place.item->special != Special::after || place.ready != -1) continue;
            amount = amount * 3 / 2;
            place.ready = frame_ + 2 * second;
        }
    if (Has(unit, EffectKind::redlegs)) Give(target, EffectKind::slow, 10, 1000, unit, 0);
    Lose(unit, EffectKind::hide);
    const int got = Hurt(&unit, target, amount, DamageType::Physic, unit.role * 1000 + 1, effect, true);
    if (unit.now.drain && got) Heal(unit, got * unit.now.drain / 100, -1, unit.id);
}

// ---- Casts

bool Battle::Cast(Unit& unit, SkillSlot& slot, const Order& order) {
    const Skill& skill = *slot.skill;
    const std::size_t level = std::size_t(slot.level - 1);
    const int cost =
        skill.cost.empty() || unit.own->tireless ? 0 : skill.cost[std::min(level, skill.cost.size() - 1)];
    const bool moves = std::ranges::any_of(skill.effects, [](const Effect& effect) {
        return effect.kind == EffectKind::dash || effect.kind == EffectKind::blink ||
               effect.kind == EffectKind::leap;
    });
    const bool held = Has(unit, EffectKind::stun) || Has(unit, EffectKind::silence) ||
                      (moves && Has(unit, EffectKind::root));
    if (unit.action.Runs() || (held && !skill.Frees()) || unit.mana < cost) return false;
    if (skill.charges ? !slot.charges || frame_ < slot.ready : frame_ < slot.ready) return false;
    // Of a place with a skill for riders, only one can be cast at a time.
    const bool forRiders = std::ranges::any_of(unit.own->skills, [&](const SkillSlot& other) {
        return skill.slot && other.skill->slot == skill.slot && other.skill->form == "ridden";
    });
    if (forRiders && unit.own->rides != (skill.form == "ridden")) return false;

    Unit* const target = Get(order.target);
    const Point from = unit.mover.at;
    Point place = order.place;
    if (skill.operation == Aim::ESOP_TARGET) {
        const bool forFoes = skill.effects.empty() || skill.effects[0].to == Whom::foes;
        if (!target || !target->Lives() || target->Is(Kinds::untouchable | Kinds::buildings) ||
            !Sees(unit, *target) || AreFoes(unit, *target) != forFoes ||
            (skill.creaturesOnly && target->Is(Kinds::heroes)) ||
            !Reaches(unit, *target, skill.rangeMm + 500))
            return false;
        place = target->mover.at;
    } else if (skill.operation == Aim::ESOP_INST)
        place = target && skill.effects[0].kind == EffectKind::travel ? target->mover.at : from;
    else if (skill.rangeMm && Distance(from, place) > skill.rangeMm && skill.show != Shape::ESST_CIRCLECAMERA)
        place = from + WithLength(place - from, skill.rangeMm);

    unit.mana -= cost;
    const int wait = skill.cooldownMs.empty() || unit.own->tireless
                         ? 0
                         : skill.cooldownMs[std::min(level, skill.cooldownMs.size() - 1)];
    slot.ready = frame_ + FramesOf(wait) * (100 - (skill.slot ? unit.now.cooldown : 0)) / 100;
    if (skill.charges && !unit.own->tireless) {
        SetCharges(unit, slot, slot.charges - 1);
        if (!slot.charges) slot.ready = slot.nextCharge;
    }
    audience_.OnCooldown(unit, slot.CurrentId(), slot.ready - frame_);
    for (BagItem& item : unit.own->bag)
        if (item.item && item.item->special == Special::after && frame_ >= item.ready) item.ready = -1;

    Stop(unit);
    if (place != from) unit.mover.face = FaceOf(place - from);
    if (moves || skill.castMs > 1000) unit.own->steered = unit.own->steered && skill.castMs <= 1000;
    const int hits = frame_ + std::max(FramesOf(skill.castMs), 1);
    unit.foughtAt = frame_;
    unit.action = {.skill = &skill,
                   .skillId = slot.CurrentId(),
                   .level = skill.slot ? slot.level - 1 : unit.level,   // common ones grow with the hero
                   .target = order.target,
                   .place = place,
                   .face = unit.mover.face,
                   .hits = hits,
                   .ends = hits + FramesOf(skill.channelMs) + 2};
    audience_.OnStage(unit, unit.action, Audience::Begins);
    return true;
}

// They come back one by one, the first a while after it was taken.
void Battle::SetCharges(Unit& unit, SkillSlot& slot, int charges) {
    const Skill& skill = *slot.skill;
    if (slot.charges == skill.charges || charges > slot.charges)
        slot.nextCharge = frame_ + FramesOf(skill.chargeMs);
    slot.charges = charges;
    if (!slot.chargesId) slot.chargesId = ++lastState_;
    audience_.OnCharges(unit, slot);
}

void Battle::Act(Unit& unit) {
    Action& action = unit.action;
    if (!action.Runs()) return;
    if (Has(unit, EffectKind::stun) && !(action.skill && action.skill->Frees())) return Break(unit);
    if (!action.hit && frame_ >= action.hits) {
        action.hit = true;
        audience_.OnStage(unit, action, Audience::Casts);
        audience_.OnStage(unit, action, Audience::Recovers);
        const Action done = action;
        Unit* const target = Get(done.target);
        if (done.skill)
            Release(unit, done);
        else if (target && CanBeHit(*target)) {
            if (unit.now.range < farBlow) {
                if (Reaches(unit, *target, RangeOf(unit) + 1500)) HitWithBlow(unit, *target);
            } else
                shots_.push_back({.by = unit.id,
                                  .target = target->id,
                                  .lands = frame_ + Distance(unit.mover.at, target->mover.at) / shotSpeed,
                                  .action = done});
        }
    }
    if (unit.action.Runs() && frame_ >= unit.action.ends) {
        audience_.OnStage(unit, unit.action, Audience::Ends);
        unit.action = {};
    }
}
void Battle::Break(Unit& unit) {
    if (!unit.action.Runs()) return;
    audience_.OnStage(unit, unit.action, unit.action.hit ? Audience::Ends : Audience::Fails);
    if (unit.action.skill && unit.action.skill->channelMs)
        std::erase_if(later_, [&](const Later& later) {
            return later.by == unit.id && later.action.skill == unit.action.skill;
        });
    unit.action = {};
}

void Battle::Land() {
    std::vector<Later> due;
    std::erase_if(later_,
                  [&](const Later& later) { return later.frame <= frame_ && (due.push_back(later), true); });
    for (const Later& later : due)
        if (Unit* const by = Get(later.by))
            Apply(*by, later.action, Targets(*by, later.action, later.action.place), by->mover.at);

    std::vector<Shot> landed;
    for (Shot& shot : shots_) {
        if (shot.target) {
            if (shot.lands <= frame_) landed.push_back(shot);
            continue;
        }
        // In a line, until it meets somebody.
        Unit* const by = Get(shot.by);
        const int step = std::min(shotSpeed * 3 / 2, shot.left);
        const Point next = shot.at + Toward(shot.action.face, step);
        Unit* met = nullptr;
        ForNear(shot.at + Toward(shot.action.face, step / 2), step / 2 + shot.action.skill->sizeMm / 2 + 500,
                ~Kinds::buildings, [&](Unit& unit) {
                    if (!met && by && AreFoes(*by, unit) && CanBeHit(unit)) met = &unit;
                });
        shot.at = next;
        shot.left = met || !map_.IsFree(next) ? 0 : shot.left - step;
        if (met) Apply(*by, shot.action, {met}, by->mover.at);
    }
    std::erase_if(shots_,
                  [&](const Shot& shot) { return shot.target ? shot.lands <= frame_ : shot.left <= 0; });
    for (const Shot& shot : landed) {
        Unit *const by = Get(shot.by), *const target = Get(shot.target);
        if (by && target && CanBeHit(*target)) HitWithBlow(*by, *target);
    }
}

// ---- Life

int Battle::Hurt(Unit* by, Unit& target, int amount, DamageType type, int skill, int effect, bool blow) {
    if (!target.Lives() || amount <= 0 || target.Is(Kinds::untouchable)) return 0;
    if (target.own && target.own->god) return 0;
    if (target.Is(Kinds::lamps)) amount = blow ? 1 : 0;
    if (by && !target.Is(Kinds::lamps)) {
        const int armour = target.now.armour + Count(target, EffectKind::armour);
        if (type == DamageType::Physic) amount = amount * 100 / (100 + armour * (100 - by->now.pierce) / 100);
        if (type == DamageType::Magic || type == DamageType::None)
            amount = amount * 100 / (100 + target.now.resist * (100 - by->now.magicPierce) / 100);
        amount -= amount * std::min(Count(*by, EffectKind::weak), 90) / 100;
        for (const Effect& passive : by->hero ? by->hero->passive : std::vector<Effect>()) {
            if (passive.kind == EffectKind::far && blow && Distance(by->mover.at, target.mover.at) > 5000)
                amount += amount * passive.percent / 100;
            if (passive.kind == EffectKind::ambush && blow &&
                (Has(*by, EffectKind::hide) || by->foughtAt < frame_ - 5 * second))
                amount += amount * passive.percent / 100;
        }
    }
    constexpr int calm = 5 * minute;   // then duels become deadlier, as two alone could go on for ever
    if (isDuel_ && by && frame_ > calm)
        amount += amount * world_.rules.duelHarmMinute * (frame_ - calm) / minute / 100;
    for (const Effect& passive : target.hero ? target.hero->passive : std::vector<Effect>()) {
        if (passive.kind == EffectKind::guard && target.life * 100 < target.now.life * 35)
            amount -= amount * passive.percent / 100;
        if (passive.kind == EffectKind::eighth && blow && ++target.heat % 8 == 0) amount = 0;
    }
    if (skill && !blow && by && by->own) amount = RunesOnSkill(target, amount);
    const int done = amount;
    for (State& state : target.states) {
        if (state.kind != EffectKind::shield && state.kind != EffectKind::absorb) continue;
        const int kept = std::min(amount, state.value);
        state.value -= kept;
        state.gathered += kept;
        amount -= kept;
        if (state.kind == EffectKind::shield && !state.value) state.until = frame_;
    }
    target.life -= amount;
    target.hurtAt = frame_;
    RunesOnHarm(target);
    audience_.OnHarm(by ? by->id : target.id, skill, target, amount,
                     int(type == DamageType::None ? DamageType::Magic : type), effect);
    if (target.action.Runs() && target.action.skill && target.action.skill->castMs > 1000 &&
        !target.action.hit)
        Break(target);
    Unit* const master = by && by->owner ? Get(by->owner) : by;
    if (target.Is(Kinds::wild) && master && !Get(target.target)) target.target = master->id;
    if (master && master->own) {
        master->own->record.damage += done;
        if (target.own) master->own->record.damageToHeroes += done;
        master->foughtAt = frame_;
    }
    if (target.own) {
        target.own->record.taken += done;
        if (master) target.own->wounds.push_back({master->id, skill, done, frame_, type});
        for (BagItem& place : target.own->bag) {
            if (!place.item || target.life <= 0) continue;
            if (place.item->special == Special::thorns && blow && by && by->Lives() && by != &target &&
                !by->Is(Kinds::buildings))
                Hurt(nullptr, *by, done * 15 / 100, DamageType::Real, 0);
            if (place.item->special == Special::spare && target.life * 10 < target.now.life * 3 &&
                frame_ >= place.ready) {
                Give(target, EffectKind::shield, 250, 4000, target, 0);
                place.ready = frame_ + minute;
            }
        }
    }
    if (target.life <= 0 && target.Lives()) Die(target, master);
    return done;
}

void Battle::Heal(Unit& unit, int amount, int skill, Id by) {
    if (!unit.Lives() || amount <= 0) return;
    const int healed = std::min(amount, unit.now.life - unit.life);
    if (healed <= 0) return;
    unit.life += healed;
    if (Unit* const healer = Get(by); healer && healer->own) healer->own->record.healed += healed;
    audience_.OnHarm(by, std::max(skill, 0), unit, -healed, skill < 0 ? drainedLife : restored,
                     skill < 0 ? drained : 0);
}

void Battle::Die(Unit& unit, Unit* by) {
    if (unit.kind == RoleType::EROLE_WOOD_HERO) {   // he takes everything
        unit.life = unit.now.life;
        return;
    }
    unit.life = 0;
    Break(unit);
    for (const State& state : std::exchange(unit.states, {}))
        audience_.OnState(unit, state, Audience::Removed);
    unit.way.clear();
    unit.order = {};
    unit.mover.kind = Going::Stands;
    if (unit.own) {
        const std::vector<int>& seconds = world_.rules.deadSeconds;
        unit.own->steered = false;
        const int late = std::max(frame_ / minute - world_.rules.deadLongerFromMinute, 0);
        unit.returns = frame_ + (seconds.at(0) + seconds.at(1) * unit.level + seconds.at(2) * late) * second;
        sight_.Forget(unit.id);
    }
    audience_.OnDeath(unit, unit.own ? unit.returns - frame_ : 0);
    Reward(unit, by);
    if (unit.kind == RoleType::EROLE_HOME) winner_ = 1 - unit.camp;
    if (unit.own)
        audience_.OnLooks(unit);
    else
        Remove(unit);
}

// ---- What lasts for a while

State& Battle::Give(Unit& unit, EffectKind kind, int value, int ms, const Unit& from, int skill) {
    constexpr EffectKind held[] = {EffectKind::stun, EffectKind::slow, EffectKind::root, EffectKind::silence};
    if (unit.own && std::ranges::count(held, kind))
        for (const BagItem& place : unit.own->bag)
            if (place.item && place.item->special == Special::sure) {
                ms = ms * 3 / 4;
                break;
            }
    value = RunesOnShield(unit, kind, value);
    const int until = frame_ + FramesOf(RunesOnTime(Get(from.id), kind, ms));
    for (State& state : unit.states)
        if (state.kind == kind && state.from == from.id && state.skill == skill) {   // the same again
            state.until = std::max(state.until, until);
            state.value = value;
            state.gathered = 0;
            state.since = frame_;
            audience_.OnState(unit, state, Audience::Renewed);
            return state;
        }
    unit.states.push_back({kind, value, until, from.id, skill, ++lastState_, 0, frame_});
    if (frame_) audience_.OnState(unit, unit.states.back(), Audience::Added);
    if (kind == EffectKind::hide || kind == EffectKind::reveal) audience_.OnLooks(unit);
    return unit.states.back();
}
// As long as a hero rides, that lasts on him: so clients know. The dead fall off, and come back as they were.
void Battle::Saddle(Unit& hero) {
    if (hero.own && hero.own->rides) Give(hero, EffectKind::ride, 1, 3600'000, hero, 0);
}
void Battle::Lose(Unit& unit, EffectKind kind) {
    for (State& state : unit.states)
        if (state.kind == kind) state.until = frame_;
}

void Battle::Age(Unit& unit) {
    std::vector<State> ended;
    const std::vector<State> before = unit.states;   // what hurts may change them
    for (const State& state : before) {
        const int since = frame_ - state.since;
        if (state.kind == EffectKind::heal && since && since % second == 0)
            Heal(unit, state.value, state.skill, unit.id);
        if (state.kind != EffectKind::burn || since % 10 || !since) continue;
        Hurt(Get(state.from), unit, state.value, DamageType::Magic, state.skill);
        if (!unit.Lives()) return;
    }
    std::erase_if(unit.states, [&](const State& state) {
        return state.until <= frame_ && (ended.push_back(state), true);
    });
    for (const State& state : ended) {
        audience_.OnState(unit, state, Audience::Removed);
        if (state.kind == EffectKind::hide || state.kind == EffectKind::reveal) audience_.OnLooks(unit);
        if (state.kind == EffectKind::absorb && state.gathered)   // it rings out
            ForNear(unit.mover.at, 4500, ~Kinds::buildings, [&](Unit& other) {
                if (AreFoes(unit, other)) Hurt(&unit, other, state.gathered, DamageType::Magic, state.skill);
            });
    }
    if (!unit.own) return;
    for (SkillSlot& slot : unit.own->skills) {
        if (slot.level && slot.charges < slot.skill->charges && frame_ >= slot.nextCharge)
            SetCharges(unit, slot, slot.charges + 1);
    }
}
}   // namespace Combat
