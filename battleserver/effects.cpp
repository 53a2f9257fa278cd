/*
 * Turns a released skill into what happens to the units. ReleaseSkill queues delayed skills and
 * flying arrows and applies others at once to the enemies from FindTargets. ApplySkill goes
 * through the effects in their order, works out the strength and the units concerned, and calls
 * ApplyEffect, which adds a state or acts directly. The damage dealt so far is handed on from
 * effect to effect, so drain and thorns depend on what stands before them in the skill.
 */
#include "battleserver/battle.h"
#include <algorithm>

// Carries out the effects of skills.
namespace Combat {
namespace {
constexpr int areaMarginMm = 400;   // areas also hit units that stand at their drawn edge
// These act on the caster once, whatever the effect's `to` says. Applied to the targets, a dash
// that hits three enemies would be carried out three times.
constexpr EffectKind ofItself[] = {EffectKind::dash,   EffectKind::blink,  EffectKind::leap, EffectKind::wall,
                                   EffectKind::summon, EffectKind::travel, EffectKind::drain};

// With base 100, 50 per level, level 3, and 80 percent of 200 attack, this is 100 + 150 + 160 =
// 410; a barnacle total of 10 makes it 451. Multiplying before dividing keeps the loss by rounding
// small.
int StrengthOf(const Unit& caster, const Effect& effect, int level) {
    const int buffPercent = caster.Total(EffectKind::barnacle);
    const int bonus = (effect.attackPercent * caster.now.attack + effect.magicPercent * caster.now.magic +
                       effect.ownLifePercent * caster.now.maxLife) /
                      100;
    return (effect.base + effect.perLevel * level + bonus) * (100 + buffPercent) / 100;
}
}   // namespace

// The enemies that are hit; for a skill cast on an ally, the enemies around that ally.
std::vector<Unit*> Battle::FindTargets(Unit& unit, const Action& action, Point from) {
    const Skill& skill = *action.skill;
    std::vector<Unit*> targets;
    Point place = action.place;
    if (skill.aim == ESOP_TARGET) {
        Unit* const target = Get(action.target);
        if (!target || !target->IsAlive()) return targets;
        if (AreFoes(unit, *target) && target->CanBeHit()) targets.push_back(target);
        // Without a size, the skill hits nobody but its target.
        if (!skill.sizeMm) return targets;
        place = target->mover.at;
    }
    const bool isAroundCaster = skill.aim == ESOP_INST;
    const bool isDirected = skill.aim == ESOP_DIR;
    // An area at a place or around a target reaches at least 800 mm. A reach of 0 is thus left to
    // skills around the caster or in a direction that have no range.
    const int reach = isAroundCaster || isDirected ? skill.rangeMm : std::max(skill.sizeMm, 800);
    if (!reach) return targets;
    // Buildings are left out here, so they are hit only as the chosen target. That target is
    // already in the list and must not be added again.
    ForEachNear(units_, isAroundCaster || isDirected ? from : place, reach + areaMarginMm, ~Kinds::buildings,
                [&](Unit& other) {
                    if (!AreFoes(unit, other) || !other.CanBeHit() || std::ranges::count(targets, &other))
                        return;
                    if (isDirected) {
                        const Point way = other.mover.at - from;
                        // A full turn is 65536, and the cast brings the difference into the half
                        // turn to either side: a way at 500 and a face of 65000 are 1036 apart,
                        // not -64500.
                        const int angle = std::int16_t(FaceOf(way) - action.face);
                        if (skill.shape == ESST_SECTOR) {
                            // The skill's angle is the whole opening in degrees, so dividing by
                            // 720 gives half of it: 90 degrees become 8192, plus 1500 of
                            // tolerance. Within 800 mm the direction doesn't matter, as the angle
                            // changes too much with small steps there.
                            if (std::abs(angle) > skill.angle * 65536 / 720 + 1500 && Length(way) > 800)
                                return;
                        } else {   // a rectangle
                            // The way is turned so that the skill points along x: x is then the
                            // distance ahead and y the distance to the side. A size of 1200 hits
                            // up to 600 + 400 = 1000 mm to either side.
                            const Point along = Toward(Face(angle), Length(way));
                            if (along.x < 0 || std::abs(along.y) > skill.sizeMm / 2 + areaMarginMm) return;
                        }
                    }
                    targets.push_back(&other);
                });
    return targets;
}

void Battle::ReleaseSkill(Unit& unit, const Action& action) {
    const Skill& skill = *action.skill;
    // The targets aren't looked for yet, and the caster is noted by its id rather than by its
    // address.
    if (skill.delayMs) return void(delayed_.push_back({frame_ + FramesOf(skill.delayMs), unit.id, action}));
    // An arrow starts at the caster with its whole range left. One that moves the caster is
    // applied at once instead.
    if (skill.shape == ESST_ARROW && skill.aim == ESOP_DIR && !skill.MovesCaster())
        return void(
            shots_.push_back({.by = unit.id, .at = unit.mover.at, .left = skill.rangeMm, .action = action}));
    ApplySkill(unit, action, FindTargets(unit, action, unit.mover.at));
}

void Battle::ApplySkill(Unit& unit, const Action& action, const std::vector<Unit*>& targets,
                        int damageDealt) {
    const Rules::Skills& rules = content_.rules.skills;
    const Skill& skill = *action.skill;
    const bool isAtPlace = skill.aim == ESOP_POSITION;
    // How far away allied heroes may be: from the chosen place for a skill at a place, otherwise
    // from the caster.
    const int reach = isAtPlace                                 ? skill.sizeMm + areaMarginMm
                      : skill.aim == ESOP_INST && skill.rangeMm ? skill.rangeMm
                                                                : rules.alliesMm;
    for (const Effect& effect : skill.effects) {
        if (!IsTriggered(unit, effect, action.when)) continue;
        const int strength = StrengthOf(unit, effect, action.level);
        std::vector<Unit*> concerned;
        // May be missing, dead or an enemy; an effect for an ally then goes to the caster.
        Unit* const friendly = Get(action.target);
        if (std::ranges::count(ofItself, effect.kind) || effect.to == Whom::self)
            concerned = {&unit};
        else if (effect.to == Whom::ally)
            concerned = {friendly && friendly->IsAlive() && !AreFoes(unit, *friendly) ? friendly : &unit};
        else if (effect.to == Whom::allies)
            for (auto& [id, other] : units_) {   // always includes the caster
                const int distance = Distance(other.mover.at, isAtPlace ? action.place : unit.mover.at);
                if (&other == &unit ||
                    (other.IsHero() && !AreFoes(unit, other) && other.IsAlive() && distance <= reach))
                    concerned.push_back(&other);
            }
        else
            concerned = targets;
        // Jumps from the first target to at most `count` other enemies nearby, each taking half
        // the strength of the skill's first effect: 300 there means 150 here. This damage also
        // counts for the effects that follow.
        if (effect.kind == EffectKind::bounce) {
            int left = effect.count;
            if (targets.empty()) continue;
            ForEachNear(units_, targets[0]->mover.at, rules.bounceMm, ~Kinds::buildings, [&](Unit& other) {
                if (!left || !AreFoes(unit, other) || !other.CanBeHit() ||
                    std::ranges::count(targets, &other))
                    return;
                --left;
                damageDealt += DealDamage(&unit, other,
                                          {.amount = StrengthOf(unit, skill.effects[0], action.level) / 2,
                                           .type = skill.damageType,
                                           .skill = action.skillId});
            });
            continue;
        }
        for (Unit* const target : concerned)
            ApplyEffect(unit, action, effect, *target, strength, damageDealt);
    }
}

void Battle::PushOrPull(const Unit& caster, const Action& action, const Effect& effect, Unit& target) {
    constexpr int frames = 5, gapMm = 1000;   // gapMm: pulled units end that far from the caster
    const bool isPull = effect.kind == EffectKind::pull;
    const Point fromCaster = target.mover.at - caster.mover.at;
    // With the gap of 1000 and an effect of 1500 mm, a unit 3000 away is pulled by 1500 and one
    // 1800 away by 800. One that is already nearer than the gap stays there instead of being
    // pushed off.
    const int distance = isPull ? std::clamp(Length(fromCaster) - gapMm, 0, effect.mm) : effect.mm;
    // Units at the same spot have no direction between them, so the face of the action decides.
    // The 1000 gives only a direction, as WithLength sets the length.
    const Point offset = WithLength(fromCaster == Point{} ? Toward(action.face, 1000) : fromCaster, distance);
    Push(target, isPull ? Point{} - offset : offset, frames);
    AddState(target, EffectKind::stun, 0, 250, caster, action.skillId);
}

// A dash in a direction always has its full length. Any other dash ends at its goal, if not before.
void Battle::Dash(Unit& caster, const Action& action, const Effect& effect) {
    const ESkillOperationType aim = action.skill->aim;
    const Point way = action.place - caster.mover.at;
    // A dash at a unit stops 900 mm before it: with 3000 mm to go and an effect of 5000, it covers
    // 2100 mm in 3 frames.
    const int gapMm = aim == ESOP_TARGET ? 900 : 0;
    const int distance = aim == ESOP_DIR ? effect.mm : std::min(effect.mm, Length(way) - gapMm);
    // The distance is negative if the caster already stands within the gap; it then stays instead
    // of dashing backwards.
    if (distance > 0)
        Push(caster, aim == ESOP_DIR ? Toward(action.face, distance) : WithLength(way, distance),
             std::max(distance / 700, 2));
}

// To the tower or lamp nearest to the place, as the chosen one may have fallen meanwhile.
void Battle::TravelTo(Unit& caster, Point place) {
    const Unit* nearest = nullptr;
    for (const auto& [id, unit] : units_) {
        if (unit.camp != caster.camp || !unit.IsAlive() || !unit.Is(Kinds::towers | Kinds::lamps)) continue;
        if (!nearest || Distance(unit.mover.at, place) < Distance(nearest->mover.at, place)) nearest = &unit;
    }
    // If no such unit is left, the caster stays where it is. Otherwise it arrives 900 mm outside
    // the unit's radius. The other camp is 1 - camp, which relies on camps being numbered 0 and 1.
    if (nearest)
        Teleport(caster, nearest->mover.at + Toward(FaceOfCamp(1 - caster.camp), nearest->now.radius + 900));
}

void Battle::BuildWall(const Unit& caster, const Action& action, const Effect& effect) {
    constexpr int width = 1400;
    // A size of 4200 gives 3 parts at -1400, 0 and 1400 mm from the place. They stand across the
    // direction of the action, as 16384 is a quarter turn. A size below one width still gives one
    // part.
    const int parts = std::max(action.skill->sizeMm / width, 1);
    for (int i = 0; i < parts; ++i)
        Summon(UnitRole::Wall, caster,
               action.place + Toward(Face(action.face + 16384), (2 * i + 1 - parts) * width / 2), effect.ms);
}

// The helper appears at the chosen place. If the caster stands there, it appears in front of the caster.
void Battle::SummonHelper(const Unit& caster, const Action& action, const Effect& effect) {
    const Rules::Skills& rules = content_.rules.skills;
    // A skill whose slot is 0 gives its helper no additional life or attack, whatever the level.
    const int extraLevels = action.skill->slot ? action.level : 0,
              minDistance = caster.now.radius + content_.FindUnit(effect.unit)->radiusMm;
    // With radii of 500 and 400, a place 600 mm away would make the two overlap, so the helper is
    // put 900 mm ahead of the caster.
    const bool onCaster = Distance(action.place, caster.mover.at) < minDistance;
    Summon(effect.unit, caster,
           onCaster ? caster.mover.at + Toward(caster.mover.face, minDistance) : action.place, effect.ms,
           rules.helperLifePerLevel * extraLevels, rules.helperAttackPerLevel * extraLevels);
}

// How strong a state is, for effects that are nothing but a state of the unit.
static std::optional<int> StateOf(const Effect& effect, int strength, int percent) {
    // 0 is for states that matter just by being there. No value means that ApplyEffect has to
    // carry out the effect itself, so a new kind needs a case either here or there.
    switch (effect.kind) {
    case EffectKind::stun:
    case EffectKind::root:
    case EffectKind::silence:
    case EffectKind::taunt:
    case EffectKind::hide:
    case EffectKind::reveal: return 0;
    case EffectKind::slow:
    case EffectKind::haste:
    case EffectKind::rage:
    case EffectKind::weak: return percent;
    case EffectKind::armour:
    case EffectKind::shield:
    case EffectKind::absorb: return strength;
    case EffectKind::range: return effect.mm;
    default: return {};
    }
}

void Battle::ApplyEffect(Unit& caster, const Action& action, const Effect& effect, Unit& target, int strength,
                         int& damageDealt) {
    // Checked for each effect, as an earlier one of the same skill may have killed the unit.
    if (!target.IsAlive()) return;
    const bool movesTarget = effect.kind == EffectKind::push || effect.kind == EffectKind::pull;
    if (movesTarget && target.Is(Kinds::lamps)) return;   // clients would leave them where they are
    // A creature that can't walk couldn't return to its den, and doesn't fight elsewhere.
    const bool isFirm = target.Has(EffectKind::purify) || (target.Is(Kinds::wild) && !target.now.speed);
    if (movesTarget && isFirm) return audience_.OnResisted(target, caster.id);
    const Skill& skill = *action.skill;
    // The level raises only a percentage that exists: 20 with 5 per level is 35 at level 3, but 0
    // stays 0, as perLevel then serves the strength alone.
    const int id = action.skillId,
              percent = effect.percent + (effect.percent ? effect.perLevel * action.level : 0);
    if (const auto state = StateOf(effect, strength, percent))
        return void(AddState(target, effect.kind, *state, effect.ms, caster, id));
    const Point way = action.place - caster.mover.at;
    switch (effect.kind) {
    case EffectKind::damage:
        damageDealt +=
            DealDamage(&caster, target, {.amount = strength, .type = skill.damageType, .skill = id});
        break;
    case EffectKind::finish:
        // A share of the life already lost: at 500 of 2000 life, 20 percent deal 300.
        damageDealt += DealDamage(&caster, target,
                                  {.amount = (target.now.maxLife - target.life) * percent / 100,
                                   .type = skill.damageType,
                                   .skill = id});
        break;
    case EffectKind::burn:
        // The strength is meant for the whole duration and is stored as the share of half a
        // second: 300 over 3000 ms gives 50. The lower limit of 500 also prevents a division by
        // zero.
        AddState(target, effect.kind, strength * 500 / std::max(effect.ms, 500),
                 effect.ms + VirtualTime::ONE_FRAME_TIME, caster, id);
        break;
    case EffectKind::drain: Heal(caster, damageDealt * percent / 100, id, caster.id); break;
    case EffectKind::push:
    case EffectKind::pull: PushOrPull(caster, action, effect, target); break;
    case EffectKind::edge:
        // The state is needed again right away, to note how many blows it is good for: at least
        // one, even if the skill names none.
        AddState(target, effect.kind, strength, content_.rules.skills.edgeSeconds * 1000, caster, skill.id)
            ->blowsLeft = std::max(skill.blows, 1);
        break;
    case EffectKind::heavy: AddState(target, effect.kind, percent, forever, caster, id); break;
    case EffectKind::thorns:
        // Returns a share of the damage counted so far, which may come from the caller of
        // ApplySkill. What it deals isn't added to that count, so later effects don't build on it.
        DealDamage(&caster, target,
                   {.amount = damageDealt * percent / 100, .type = SkillDamageType::Real, .skill = id});
        break;
    case EffectKind::heal:
        // A strength of 600 over 3000 ms is stored as 200.
        if (effect.ms)   // spread over the duration, once a second
            AddState(target, effect.kind, strength * 1000 / effect.ms, effect.ms, caster, id);
        else
            Heal(target, strength, id, caster.id);
        break;
    case EffectKind::mana:
        target.mana = std::min(target.mana + target.now.maxMana * percent / 100, target.now.maxMana);
        break;
    case EffectKind::purify:
        for (const EffectKind kind : harmful) EndStates(target, kind);
        if (effect.ms)
            AddState(target, effect.kind, 0, effect.ms, caster, id);   // and immune to them for a while
        break;
    case EffectKind::dash: Dash(caster, action, effect); break;
    case EffectKind::blink:
        // A place within reach is met exactly; for one farther away, the caster gets as far as the
        // effect allows in that direction.
        Teleport(caster, caster.mover.at + WithLength(way, std::min(effect.mm, Length(way))));
        break;
    case EffectKind::leap:
        // The target may have died or gone since the cast; the caster then doesn't move.
        if (Unit* const other = Get(action.target); other && other->IsAlive())
            Teleport(caster, other->mover.at + Toward(FaceOfCamp(caster.camp), 900));
        break;
    case EffectKind::home:
        Teleport(target, target.home);
        // The haste comes on top for units whose rune answers; the others get no rune power here.
        if (const RunePower* const ground = runes_.Trigger(target, RuneSkillId::firmGround))
            AddState(target, EffectKind::haste, ground->percent, ground->ms, target, ground->id);
        break;
    case EffectKind::travel: TravelTo(caster, action.place); break;
    case EffectKind::wall: BuildWall(caster, action, effect); break;
    case EffectKind::summon: SummonHelper(caster, action, effect); break;
    case EffectKind::ride:
        // The same skill starts and ends the ride, so the flag is switched first and its new value
        // decides what follows.
        caster.own->isRiding = !caster.own->isRiding;
        if (caster.own->isRiding)
            ShowRiding(caster);
        else
            EndStates(caster, effect.kind);
        break;
    default: break;
    }
}
}   // namespace Combat
