/*
 * Turns orders and AI decisions into damage over several frames. Strike and Cast only fill in the
 * unit's action; ContinueAction carries it out at its hit frame and clears it at its end frame,
 * while shots and delayed skills wait in lists that LandShots works through. Blows pass through
 * HitWithBlow, and all damage through DealDamage, which may end in Die. States share one
 * convention: code that ends one sets its `until` to the current frame, and UpdateStates later
 * removes it, tells the clients and runs what follows from its end.
 */
#include "battleserver/battle.h"
#include <algorithm>

// Blows, casts and the damage they do. effects.cpp has the other effects of skills.
namespace Combat {
namespace {
// Shots at a target need their distance divided by this: 6000 mm take 7 frames. Shots that fly in
// a line cover one and a half times as much per frame, 1200 mm.
constexpr int shotSpeed = 800;          // mm per frame
constexpr int maxMeleeRangeMm = 2600;   // units with a longer range shoot

std::span<const Effect> PassiveOf(const Unit& unit) {
    return unit.heroRow ? std::span(unit.heroRow->passive) : std::span<const Effect>();
}

// Whether clients see the unit differently, or move it differently, while this state lasts.
bool ChangesLooks(EffectKind kind) {
    return kind == EffectKind::hide || kind == EffectKind::reveal || kind == EffectKind::taunt;
}
}   // namespace

// Buildings fall one after the other: the towers of a lane from the outside in, then the base. Clients are
// told, so that nobody attacks one in vain.
void Battle::ProtectBuildings() {
    // Works everything out anew from the units alive now, so an extra call does no harm: a
    // building that already has the state doesn't get it twice.
    for (auto& [id, building] : units_) {
        if (!building.Is(Kinds::buildings) || !building.IsAlive()) continue;
        std::vector<int> posts(map_.Ways().size());   // towers still standing in front of it, by lane
        for (const auto& [other, unit] : units_)
            if (unit.camp == building.camp && unit.Is(Kinds::towers) && unit.IsAlive() &&
                unit.role < building.role)
                ++posts[unit.lane];
        // A tower is open once no tower with a lower role stands in its own lane. Any other
        // building is open as soon as one lane has no such tower: with posts of 2, 0 and 1 it can
        // be attacked.
        const bool sheltered =
            building.Is(Kinds::towers) ? posts[building.lane] > 0 : std::ranges::count(posts, 0) == 0;
        if (!sheltered)
            EndStates(building, EffectKind::sheltered);
        else if (!building.Has(EffectKind::sheltered))
            AddState(building, EffectKind::sheltered, 0, forever, building);
    }
}

// ---- Blows

void Battle::Fight(Unit& unit, const Unit& target) {
    // Set even if the unit only walks for now. HitWithBlow compares it with the unit hit to decide
    // whether a tower's blow grows stronger.
    unit.target = target.id;
    if (!unit.Reaches(target, unit.RangeTo(target))) return WalkTo(unit, target.mover.at);
    // Units that fight side by side need some room.
    bool crowded = false;
    // Looked at only when a blow is due, so units don't shuffle about between blows. Heroes and
    // units without speed never make room.
    if (!unit.IsHero() && unit.now.speed && frame_ >= unit.nextBlowFrame)
        ForEachNear(units_, unit.mover.at, 500, Kinds::soldiers, [&](const Unit& other) {
            // The lower id has precedence. Without this, two neighbours would both give way to
            // each other and neither would strike.
            crowded |= other.id < unit.id && other.camp == unit.camp && !other.mover.IsMoving();
        });
    if (crowded && unit.way.empty() && random_.Below(3)) {
        // The new place lies on the circle round the target on which the unit stands already,
        // about 33 degrees further on, as 0x4000 is a quarter turn. Odd and even ids go opposite
        // ways, which spreads a crowd to both sides.
        const Point from = unit.mover.at - target.mover.at;
        const Face side = Face(FaceOf(from) + (unit.id % 2 ? 6000 : -6000));
        return WalkTo(unit, target.mover.at + Toward(side, Length(from)));
    }
    // A crowded unit that is still walking isn't halted here, but by Strike, once its blow really
    // begins.
    if (!crowded) Stop(unit);
    Strike(unit, target);
}

// Begins a blow, or returns false and changes nothing if the unit is busy, stunned, still waiting
// for its next blow or has no blows at all. Reach is the caller's business; damage comes later,
// from ContinueAction.
bool Battle::Strike(Unit& unit, const Unit& target) {
    if (unit.action.IsRunning() || frame_ < unit.nextBlowFrame || !unit.now.blowFrames ||
        unit.Has(EffectKind::stun))
        return false;
    const int attackSpeed = unit.now.attackSpeed + unit.Total(EffectKind::rage);
    // Attack speed is a percentage on top of 100: 15 frames at a speed of 50 become 1500 / 150 =
    // 10. Five frames are the least.
    const int blowFrames = std::max(unit.now.blowFrames * 100 / (100 + attackSpeed), 5);
    Stop(unit);
    unit.mover.face = unit.Is(Kinds::buildings) ? unit.mover.face : FaceOf(target.mover.at - unit.mover.at);
    unit.nextBlowFrame = frame_ + blowFrames;
    unit.foughtAt = frame_;
    // The blow hits after three tenths of its time. With 10 frames it hits at 3, ends at 5, and
    // the next may begin at 10. Even with the minimum of 5 it ends at 3, so the action is never
    // what delays the next blow.
    unit.action = {.skillId = unit.BlowId(),
                   .target = target.id,
                   .place = target.mover.at,
                   .face = unit.mover.face,
                   .hitFrame = frame_ + blowFrames * 3 / 10,
                   .endFrame = frame_ + blowFrames * 3 / 10 + 2,
                   .random = random_.Next() % 100};
    audience_.OnActionStage(unit, unit.action, SK_CP);
    return true;
}

// The order of the steps decides the result. Percentages apply to what has been added up so far:
// with an attack of 200, a buff of 10 percent and critical hits of 200 percent, the blow has 440,
// and an edge of 50 then makes it 490, as it isn't doubled.
void Battle::HitWithBlow(Unit& unit, Unit& target) {
    const Rules& rules = content_.rules;
    int amount = unit.now.attack, effects = 0;
    if (const int buffPercent = unit.Total(EffectKind::barnacle)) amount += amount * buffPercent / 100;
    if (unit.now.criticalHits && random_.Below(100) < unit.now.criticalHits) {
        amount = amount * rules.fighting.criticalHitPercent / 100;
        effects = DamageEffect_Crit;
    }
    for (State& state : unit.states) {
        // A state that has ended stays in the list until UpdateStates runs, so loops that use
        // states have to check `until` themselves.
        if (state.kind != EffectKind::edge || state.until <= frame_) continue;
        amount += state.value;
        // Each blow uses up one of the state's blows. The state is only marked as ended, as
        // erasing it here would upset the loop.
        if (--state.blowsLeft <= 0) state.until = frame_;
        // Further effects of such a blow.
        if (const SkillSlot* const slot = unit.IsHero() ? unit.own->FindSkill(state.skill) : nullptr)
            for (const Effect& sideEffect : slot->skill->effects)
                if (sideEffect.kind == EffectKind::slow)
                    AddState(target, sideEffect.kind, sideEffect.percent, sideEffect.ms, unit, state.skill);
    }
    amount += runes_.OnBlow(unit, target);
    // A barrow brings a ram.
    if (unit.row && unit.role == rules.soldiers.barrow && target.Is(Kinds::buildings))
        amount = amount * rules.soldiers.ramPercent / 100;
    if (unit.Is(Kinds::towers) && target.IsHero() && unit.target == target.id) {   // harder with each blow
        // The first blow adds nothing, since the count is still 0. With 40 percent per blow, the
        // second does 40 percent more and the third 80, until strongerBlows caps the count.
        amount += amount * unit.blowsOnTarget * rules.buildings.nextBlowPercent / 100;
        unit.blowsOnTarget = std::min(unit.blowsOnTarget + 1, rules.buildings.strongerBlows);
    }
    for (State& state : unit.states)
        if (state.kind == EffectKind::heavy && state.until > frame_) {
            // Applies to everything added above, including runes and tower bonuses, and is spent
            // by this one blow.
            amount += amount * state.value / 100;
            state.until = frame_;
        }
    TriggerWornItems(unit, When::blow, &target);
    if (unit.Has(EffectKind::redlegs))
        AddState(target, EffectKind::slow, rules.gifts.redlegsSlowPercent,
                 rules.gifts.redlegsSlowSeconds * 1000, unit);
    EndStates(unit, EffectKind::hide);
    const int damageDealt = DealDamage(&unit, target,
                                       {.amount = amount,
                                        .type = SkillDamageType::Physic,
                                        .skill = unit.BlowId(),
                                        .effects = effects,
                                        .isBlow = true});
    // Life steal counts what DealDamage returns: the damage after armour but before shields. A
    // blow that a shield swallows whole still heals.
    if (unit.now.lifeSteal && damageDealt)
        Heal(unit, damageDealt * unit.now.lifeSteal / 100, 0, unit.id, DamageType_VampareRestoreHealth);
}

// ---- Casts

int Battle::CooldownFrames(const Unit& unit, const Skill& skill, int ms) const {
    if (unit.own->hasNoCooldowns) return 0;
    if (!skill.slot) return FramesOf(ms);   // a talent
    // Only skills with a slot get the reduction and the limit below. SetCharges comes through here
    // too, so both also apply to the time in which a charge returns.
    int frames = FramesOf(ms) * (100 - unit.now.cooldownReduction) / 100;
    // No skill can hide its caster, or hold or silence an enemy, for more than half of the time.
    constexpr EffectKind limited[] = {EffectKind::hide, EffectKind::stun, EffectKind::root,
                                      EffectKind::silence, EffectKind::taunt};
    // Taken after the reduction, so that no reduction undercuts it: a skill that hides for 50
    // frames has a cooldown of at least 100.
    for (const Effect& effect : skill.effects)
        if (std::ranges::count(limited, effect.kind)) frames = std::max(frames, 2 * FramesOf(effect.ms));
    return frames;
}

// Makes all its checks before it changes anything, so after false the unit is as it was and the
// caller may try again or report the failure. True means only that the action has begun; its
// effects come at the hit frame.
bool Battle::Cast(Unit& unit, SkillSlot& slot, Point place, Id targetId) {
    const Skill& skill = *slot.skill;
    // Levels count from 1, so the slot must have been learnt; CastAsOrdered makes sure of that.
    // Above the last value in the list, that value stays: {60, 70} gives 70 at level 4.
    const auto atLevel = [&](const std::vector<int>& values) {
        return values.empty() ? 0 : values[std::min(std::size_t(slot.level), values.size()) - 1];
    };
    // Quick skills waive only the cost here. Cooldowns are waived in CooldownFrames, and just for
    // hasNoCooldowns.
    const int cost = unit.own->hasNoCooldowns || setup_.hasQuickSkills ? 0 : atLevel(skill.cost);
    const bool isHeld = unit.Has(EffectKind::stun) || unit.Has(EffectKind::silence) ||
                        (skill.MovesCaster() && unit.Has(EffectKind::root));
    if (unit.action.IsRunning() || (isHeld && !skill.FreesCaster()) || unit.mana < cost ||
        IsReplaced(unit, slot))
        return false;
    // Skills with charges need both a charge and the end of the short cooldown between two casts.
    if (skill.charges ? !slot.charges || frame_ < slot.readyFrame : frame_ < slot.readyFrame) return false;
    // If a slot has a skill for riders, only one of its skills can be cast at a time.
    const bool hasRiderSkill = std::ranges::any_of(unit.own->skills, [&](const SkillSlot& other) {
        return skill.slot && other.skill->slot == skill.slot && other.skill->form == SkillForm::ridden;
    });
    if (hasRiderSkill && unit.own->isRiding != (skill.form == SkillForm::ridden)) return false;

    Unit* const target = Get(targetId);
    const Point from = unit.mover.at;
    if (skill.aim == ESOP_TARGET) {
        // The first effect decides whom the skill may be aimed at; without effects, it is foes.
        const bool forFoes = skill.effects.empty() || skill.effects[0].to == Whom::foes;
        // Accepts 500 mm more than the skill's range, whereas CastAsOrdered lets the hero walk on
        // until the plain range is enough.
        if (!target || !target->CanBeHit() || target->Is(Kinds::buildings) || !Sees(unit, *target) ||
            AreFoes(unit, *target) != forFoes || (skill.creaturesOnly && target->Is(Kinds::heroes)) ||
            !unit.Reaches(*target, skill.rangeMm + 500))
            return false;
        // The place is where the target stands now, whatever the caller passed. Skills cast on the
        // spot use the caster's own place, unless they travel to a target; the others have a place
        // that is too far away pulled back to their range.
        place = target->mover.at;
    } else if (skill.aim == ESOP_INST)
        place = target && skill.effects[0].kind == EffectKind::travel ? target->mover.at : from;
    else if (skill.rangeMm && Distance(from, place) > skill.rangeMm && skill.shape != ESST_CIRCLECAMERA)
        place = from + WithLength(place - from, skill.rangeMm);

    // From here on the cast counts as made. If it is broken off before it hits, Interrupt gives
    // back what is taken here.
    unit.mana -= cost;
    slot.readyFrame = frame_ + CooldownFrames(unit, skill, atLevel(skill.cooldownMs));
    if (skill.charges && !unit.own->hasNoCooldowns) {
        // Has to come before the next line, as using a charge from a full stock is what sets
        // nextChargeFrame.
        SetCharges(unit, slot, slot.charges - 1);
        // After the last charge the slot is ready when the next one returns, so clients see that
        // time as the cooldown.
        if (!slot.charges) slot.readyFrame = slot.nextChargeFrame;
    }
    slot.cooldownFrames = slot.readyFrame - frame_;
    audience_.OnCooldown(unit, slot.CurrentId(), slot.cooldownFrames);

    Stop(unit);
    // A skill cast on the caster's own place has no direction, so the unit keeps the way it faces.
    if (place != from) unit.mover.face = FaceOf(place - from);
    // Even a skill without cast time hits no sooner than one frame later.
    const int hitFrame = frame_ + std::max(FramesOf(skill.castMs), 1);
    unit.foughtAt = frame_;
    // Skills with a slot store their level counted from 0, so slot level 3 becomes 2.
    unit.action = {.skill = &skill,
                   .skillId = slot.CurrentId(),
                   .level = skill.slot ? slot.level - 1 : unit.level,   // talents grow with the hero
                   .cost = cost,
                   .target = targetId,
                   .place = place,
                   .face = unit.mover.face,
                   .hitFrame = hitFrame,
                   .endFrame = hitFrame + FramesOf(skill.channelMs) + 2};
    audience_.OnActionStage(unit, unit.action, SK_CP);
    return true;
}

// Charges return one by one, the first some time after it was used.
void Battle::SetCharges(Unit& unit, SkillSlot& slot, int charges) {
    const Skill& skill = *slot.skill;
    // Compares with the old number, so it must stay above the assignment. Take 3 charges that need
    // 100 frames each: a cast at frame 0 starts the clock, and one at frame 30 leaves it running.
    // At frame 100 a charge returns and the clock starts again for the next, due at 200.
    if (slot.charges == skill.charges || charges > slot.charges) {
        slot.chargeFrames = CooldownFrames(unit, skill, skill.chargeMs);
        slot.nextChargeFrame = frame_ + slot.chargeFrames;
    }
    slot.charges = charges;
    // Comes from the counter that numbers the states, so it can't be mistaken for one of them. The
    // slot keeps it from then on.
    if (!slot.chargesStateId) slot.chargesStateId = ++lastState_;
    audience_.OnCharges(unit, slot);
}

void Battle::ContinueAction(Unit& unit) {
    Action& action = unit.action;
    if (!action.IsRunning()) return;
    if (unit.Has(EffectKind::stun) && !(action.skill && action.skill->FreesCaster())) return Interrupt(unit);
    if (action.Channels() && TauntedBy(unit)) return Interrupt(unit);
    if (!action.hit && frame_ >= action.hitFrame) {
        // Set before the effects happen. They may interrupt this very action, and Interrupt must
        // then see that it has hit, or it would give back the cost.
        action.hit = true;
        audience_.OnActionStage(unit, action, SK_CAST);
        audience_.OnActionStage(unit, action, SK_CBS);
        // A copy, because the effects may clear or replace the unit's action while it is still
        // being used.
        const Action copy = action;
        Unit* const target = Get(copy.target);
        if (copy.skill) {
            ReleaseSkill(unit, copy);
            TriggerWornItems(unit, When::cast);
        } else if (target && target->CanBeHit()) {
            // A melee blow misses a target that has got more than 1500 mm beyond reach since it
            // began. A shot follows its target however far that runs, and its time of arrival is
            // fixed here.
            if (unit.now.range < maxMeleeRangeMm) {
                if (unit.Reaches(*target, unit.Range() + 1500)) HitWithBlow(unit, *target);
            } else
                shots_.push_back({.by = unit.id,
                                  .target = target->id,
                                  .landFrame = frame_ + Distance(unit.mover.at, target->mover.at) / shotSpeed,
                                  .action = copy});
        }
    }
    // Asks the unit again, since the effects above may have ended the action already.
    if (unit.action.IsRunning() && frame_ >= unit.action.endFrame) {
        audience_.OnActionStage(unit, unit.action, SK_FINISH);
        unit.action = {};
    }
}

void Battle::Interrupt(Unit& unit) {
    // The action is taken away first, so the unit is idle for whatever follows. Calling this for
    // an idle unit does nothing.
    const Action action = std::exchange(unit.action, {});
    if (!action.IsRunning()) return;
    audience_.OnActionStage(unit, action, action.hit ? SK_FINISH : SK_FAIL);
    if (!action.skill) return;
    if (!action.hit) {   // nothing has happened yet, so cost and cooldown are returned
        // Relies on the skill being in one of the unit's own slots, which holds for actions that
        // Cast has begun.
        SkillSlot& slot = *std::ranges::find(unit.own->skills, action.skill, &SkillSlot::skill);
        unit.mana = std::min(unit.mana + action.cost, unit.now.maxMana);
        // Skips SetCharges, which would start the clock for the next charge anew. If the stock has
        // filled up in the meantime, there is nothing to give back.
        if (slot.charges < action.skill->charges) {
            ++slot.charges;
            audience_.OnCharges(unit, slot);
        }
        slot.readyFrame = frame_;
        audience_.OnCooldown(unit, action.skillId, 0);
    } else if (action.Channels()) {   // the effects end when the caster stops
        // Drops the parts of the skill that are still to come; the loop below ends the states it
        // has already given to anybody, the caster included.
        std::erase_if(delayed_, [&](const DelayedSkill& delayed) {
            return delayed.by == unit.id && delayed.action.skill == action.skill;
        });
        for (auto& [id, other] : units_)
            for (State& state : other.states)
                if (state.from == unit.id && state.skill == action.skillId) state.until = frame_;
    }
}

void Battle::LandShots() {
    // Due skills are moved out before any is applied, so that delayed_ isn't being walked through
    // if applying one changes it. Their targets are looked for now, not when the skill was cast,
    // and nothing happens if the caster is gone.
    std::vector<DelayedSkill> due;
    std::erase_if(delayed_, [&](const DelayedSkill& delayed) {
        return delayed.frame <= frame_ && (due.push_back(delayed), true);
    });
    for (const DelayedSkill& delayed : due)
        if (Unit* const caster = Get(delayed.by))
            ApplySkill(*caster, delayed.action, FindTargets(*caster, delayed.action, delayed.action.place));

    std::vector<Shot> landed;
    for (Shot& shot : shots_) {
        // A shot with a target only waits for its frame. One without a target is moved along its
        // line below.
        if (shot.target) {
            if (shot.landFrame <= frame_) landed.push_back(shot);
            continue;
        }
        // Flies in a line until it hits somebody.
        Unit* const caster = Get(shot.by);
        const int step = std::min(shotSpeed * 3 / 2, shot.left);
        const Point next = shot.at + Toward(shot.action.face, step);
        Unit* victim = nullptr;
        // The circle lies round the middle of this frame's path and covers all of it: for a full
        // step of 1200 mm and a size of 400 it has a radius of 600 + 200 + 500 = 1300 mm. The
        // first foe found is hit, not the nearest.
        ForEachNear(units_, shot.at + Toward(shot.action.face, step / 2),
                    step / 2 + shot.action.skill->sizeMm / 2 + 500, ~Kinds::buildings, [&](Unit& unit) {
                        if (!victim && caster && AreFoes(*caster, unit) && unit.CanBeHit()) victim = &unit;
                    });
        shot.at = next;
        // Nothing left means that the shot is erased below: it has hit somebody, struck an
        // obstacle or reached its range.
        shot.left = victim || !map_.IsFree(next) ? 0 : shot.left - step;
        if (victim) ApplySkill(*caster, shot.action, {victim});
    }
    std::erase_if(shots_,
                  [&](const Shot& shot) { return shot.target ? shot.landFrame <= frame_ : shot.left <= 0; });
    // These are copies, already gone from shots_, so the blows may do as they like with that list.
    // The damage is worked out with the attacker's values of this moment, not those at the time of
    // the shot.
    for (const Shot& shot : landed) {
        Unit *const attacker = Get(shot.by), *const target = Get(shot.target);
        if (attacker && target && target->CanBeHit()) HitWithBlow(*attacker, *target);
    }
}

// ---- Life

int Battle::DealDamage(Unit* attacker, Unit& target, const Hit& hit) {
    // Returns the damage after all reductions but before shields, or 0 if the target can't be
    // hurt. The attacker may be null, for instance when the one who set a unit on fire is gone;
    // armour, resistance and the attacker's own modifiers are then left out.
    const Rules::Fighting& rules = content_.rules.fighting;
    int amount = hit.amount;
    if (!target.IsAlive() || amount <= 0 || target.Is(Kinds::untouchable)) return 0;
    if (target.IsHero() && target.own->isInvulnerable) return 0;
    // Lamps lose one life with each blow, however strong, and nothing to skills.
    if (target.Is(Kinds::lamps)) amount = hit.isBlow ? 1 : 0;
    if (attacker && !target.Is(Kinds::lamps)) {
        // Penetration takes away a share of the armour, and 100 points of what remains halve the
        // damage. With an armour of 100 and a penetration of 40, 60 points count, and 500 becomes
        // 50000 / 160 = 312.
        const int armour = target.now.armour + target.Total(EffectKind::armour);
        if (hit.type == SkillDamageType::Physic)
            amount = amount * 100 / (100 + armour * (100 - attacker->now.armourPenetration) / 100);
        // Damage without a type is treated as magic, here and in what clients are told. Other
        // types than these and Physic aren't reduced by armour or resistance.
        if (hit.type == SkillDamageType::Magic || hit.type == SkillDamageType::None)
            amount = amount * 100 /
                     (100 + target.now.magicResistance * (100 - attacker->now.magicPenetration) / 100);
        amount -= amount * std::min(attacker->Total(EffectKind::weak), rules.maxWeakPercent) / 100;
        for (const Effect& passive : PassiveOf(*attacker)) {
            if (passive.kind == EffectKind::far && hit.isBlow &&
                Distance(attacker->mover.at, target.mover.at) > passive.mm)
                amount += amount * passive.percent / 100;
            if (passive.kind == EffectKind::ambush && hit.isBlow && attacker->Has(EffectKind::hide))
                amount += amount * passive.percent / 100;
        }
    }
    // Later, duels become deadlier, as two players could go on forever.
    const int lateFrames = frame_ - rules.duelDamageFromMinute * minute;
    // Grows steadily, not minute by minute: at 10 percent and a minute and a half past the start,
    // 200 becomes 230. Damage from items stays the same.
    if (mode_ == Mode::Duel && attacker && lateFrames > 0 && !IsItemSkill(hit.skill))
        amount += amount * rules.duelDamagePercent * lateFrames / minute / 100;
    for (const Effect& passive : PassiveOf(target)) {
        if (passive.kind == EffectKind::guard && target.HasLifeBelow(passive.belowLifePercent))
            amount -= amount * passive.percent / 100;
        // Counts only blows, and the 8th, 16th and so on do nothing. Such a blow still goes
        // through the rest of the method, so it can break off a slow action.
        if (passive.kind == EffectKind::eighth && hit.isBlow && ++target.own->blowsTaken % 8 == 0) amount = 0;
    }
    if (hit.skill && !hit.isBlow && attacker && attacker->IsHero() && !IsItemSkill(hit.skill))
        amount = runes_.OnSkillDamage(target, amount, attacker->id, hit.skill);
    // Kept before shields take their part, so statistics, wounds and life steal count absorbed
    // damage as well.
    const int damageDealt = amount;
    for (State& state : target.states) {
        if (state.kind != EffectKind::shield && state.kind != EffectKind::absorb) continue;
        // Shields are used up in the order of the list. Against 300 damage, shields of 100 and 250
        // lose 100 and 200, and no life is lost.
        const int absorbed = std::min(amount, state.value);
        state.value -= absorbed;
        state.absorbedDamage += absorbed;
        amount -= absorbed;
        // A used-up shield ends at once. An absorbing state runs its full time even when empty,
        // since UpdateStates releases what it has gathered at its end.
        if (state.kind == EffectKind::shield && !state.value) state.until = frame_;
    }
    target.life -= amount;
    target.hurtAt = frame_;
    runes_.OnDamage(target);
    const SkillDamageType type = hit.type == SkillDamageType::None ? SkillDamageType::Magic : hit.type;
    audience_.OnDamage(target, {.by = attacker ? attacker->id : target.id,
                                .skill = hit.skill,
                                .amount = amount,
                                .type = DamageType(type),
                                .effects = hit.effects});
    if (target.action.IsSlow()) Interrupt(target);
    // What an owned unit does is credited to its owner, including the kill.
    Unit* const master = attacker && attacker->owner ? Get(attacker->owner) : attacker;
    // A wild unit without a target turns on the owner, not on the owned unit that hurt it.
    if (target.Is(Kinds::wild) && master && !Get(target.target)) target.target = master->id;
    if (master && master->IsHero()) {
        master->own->statistics.damage += damageDealt;
        if (target.IsHero()) master->own->statistics.damageToHeroes += damageDealt;
        master->foughtAt = frame_;
    }
    if (target.IsHero()) {
        target.own->statistics.damageTaken += damageDealt;
        target.own->wounds.push_back({master ? master->id : 0, hit.skill, damageDealt, frame_, hit.type});
        // Items that answer a hit get the attacker only for blows from living units other than
        // buildings. Otherwise they are still triggered, but without a target.
        const bool hasAttacker =
            hit.isBlow && attacker && attacker->IsAlive() && !attacker->Is(Kinds::buildings);
        if (target.life > 0)
            TriggerWornItems(target, When::hurt, hasAttacker ? attacker : nullptr, damageDealt);
    }
    if (target.life <= 0 && target.IsAlive()) Die(target, master);
    return damageDealt;
}

void Battle::Heal(Unit& unit, int amount, int skill, Id healerId, DamageType type) {
    if (!unit.IsAlive() || amount <= 0) return;
    // Only life that was really missing counts: 80 points at 950 of 1000 heal 50, for the
    // statistics as well. Clients get healing as negative damage.
    const int healed = std::min(amount, unit.now.maxLife - unit.life);
    if (healed <= 0) return;
    unit.life += healed;
    if (Unit* const healer = Get(healerId); healer && healer->IsHero())
        healer->own->statistics.healed += healed;
    audience_.OnDamage(unit, {.by = healerId,
                              .skill = skill,
                              .amount = -healed,
                              .type = type,
                              .effects = type == DamageType_VampareRestoreHealth ? DamageEffect_Vampare : 0});
}

void Battle::Die(Unit& unit, Unit* attacker) {
    if (unit.kind == EROLE_WOOD_HERO) {   // the practice dummy never dies
        unit.life = unit.now.maxLife;
        return;
    }
    unit.life = 0;
    // Comes before the states go, and gives back cost and cooldown if the hero died before its
    // skill hit.
    Interrupt(unit);
    // The list is emptied here and not by UpdateStates, so an absorbing state doesn't release its
    // damage when its bearer dies.
    for (const State& state : std::exchange(unit.states, {}))
        audience_.OnState(unit, state, Audience::Removed);
    unit.way.clear();
    unit.mover.kind = MoveKind::Stands;
    if (unit.IsHero()) {
        unit.own->orders.OnDeath();
        const Rules::Heroes& rules = content_.rules.heroes;
        const std::vector<int>& seconds = rules.deadSeconds;
        const int lateMinutes = std::max(frame_ / minute - rules.deadLongerFromMinute, 0);
        // The three values are a base, seconds per level and seconds per late minute, and all
        // three must be there, as `at` throws otherwise. With 5, 2 and 1, a hero of level 10 waits
        // 5 + 20 + 3 = 28 seconds three minutes into the late phase.
        unit.reviveFrame =
            frame_ + (seconds.at(0) + seconds.at(1) * unit.level + seconds.at(2) * lateMinutes) * second;
        sight_.Forget(unit.id);
    }
    audience_.OnDeath(unit, unit.IsHero() ? unit.reviveFrame - frame_ : 0);
    if (unit.IsHero())
        rewards_.ForHero(unit, attacker);
    else
        rewards_.ForUnit(unit, attacker);
    // Camps are numbered 0 and 1, so this is the other one.
    if (unit.kind == EROLE_HOME) winner_ = 1 - unit.camp;
    if (unit.IsHero())
        audience_.OnLooksChange(unit);
    else
        Remove(unit);
    if (unit.Is(Kinds::towers)) ProtectBuildings();
}

// ---- States

State* Battle::AddState(Unit& unit, EffectKind kind, int value, int ms, const Unit& from, int skill) {
    // Null means that the state was resisted, so callers that want to change the new state have to
    // check.
    if (std::ranges::count(harmful, kind) && unit.Has(EffectKind::purify)) {
        audience_.OnResisted(unit, from.id);
        return nullptr;
    }
    constexpr EffectKind hindering[] = {EffectKind::stun, EffectKind::slow, EffectKind::root,
                                        EffectKind::silence};
    // Shortens only the four hindering kinds: at 35 percent, 2000 ms become 1300. Runes then work
    // on the shortened time.
    if (const Effect* const steady = WornEffect(unit, EffectKind::steady);
        steady && std::ranges::count(hindering, kind))
        ms -= ms * steady->percent / 100;
    value = runes_.OnShield(unit, kind, value);
    const int until = frame_ + FramesOf(runes_.OnDuration(Get(from.id), kind, ms));
    for (State& state : unit.states)
        if (state.kind == kind && state.from == from.id && state.skill == skill) {   // the same state again
            // A renewed state never ends sooner than before, but takes the new value even if that
            // is lower. The same kind from another unit or skill gets an entry of its own.
            state.until = std::max(state.until, until);
            state.value = value;
            state.absorbedDamage = 0;
            state.since = frame_;
            audience_.OnState(unit, state, Audience::Renewed);
            return &state;
        }
    unit.states.push_back({.kind = kind,
                           .value = value,
                           .until = until,
                           .from = from.id,
                           .skill = skill,
                           .id = ++lastState_,
                           .since = frame_});
    audience_.OnState(unit, unit.states.back(), Audience::Added);
    if (ChangesLooks(kind)) audience_.OnLooksChange(unit);
    // Points into the unit's list, so it holds only until that list changes.
    return &unit.states.back();
}

// Clients see riding as a permanent state. Heroes lose it when they die, and get it back when they revive.
void Battle::ShowRiding(Unit& unit) {
    if (unit.IsHero() && unit.own->isRiding) AddState(unit, EffectKind::ride, 1, forever, unit);
}

const Unit* Battle::TauntedBy(const Unit& unit) const {
    const auto taunt = std::ranges::find(unit.states, EffectKind::taunt, &State::kind);
    // Only the first taunt in the list counts, and it has no effect once the taunter is dead or
    // gone.
    const Unit* const taunter = taunt == unit.states.end() ? nullptr : Find(taunt->from);
    return taunter && taunter->IsAlive() ? taunter : nullptr;
}

// Leaves the entries in place, so it can be called while somebody goes through the list.
void Battle::EndStates(Unit& unit, EffectKind kind) {
    for (State& state : unit.states)
        if (state.kind == kind) state.until = frame_;
}

void Battle::UpdateStates(Unit& unit) {
    const int absorbMm = content_.rules.skills.absorbMm;
    std::vector<State> ended;
    const std::vector<State> before = unit.states;   // a copy, as damage may change the states
    for (const State& state : before) {
        const int ageFrames = frame_ - state.since;
        // Heals at each full second of the state's age but not at its start. As ended states are
        // removed further down, one of three seconds still heals a third time in its last frame.
        // Renewing it starts the count again.
        if (state.kind == EffectKind::heal && ageFrames && ageFrames % second == 0)
            Heal(unit, state.value, state.skill, unit.id);
        if (state.kind != EffectKind::burn || ageFrames % 10 || !ageFrames) continue;
        DealDamage(Get(state.from), unit,
                   {.amount = state.value, .type = SkillDamageType::Magic, .skill = state.skill});
        // Death has already cleared the states and told the clients.
        if (!unit.IsAlive()) return;
    }
    // Taken out before anything is done about them, since released damage may change the states of
    // units, this one included.
    std::erase_if(unit.states, [&](const State& state) {
        return state.until <= frame_ && (ended.push_back(state), true);
    });
    for (const State& state : ended) {
        audience_.OnState(unit, state, Audience::Removed);
        if (ChangesLooks(state.kind)) audience_.OnLooksChange(unit);
        if (state.kind == EffectKind::taunt) unit.way.clear();          // it led to the taunting unit
        if (state.kind == EffectKind::absorb && state.absorbedDamage)   // releases the absorbed damage
            ForEachNear(units_, unit.mover.at, absorbMm, ~Kinds::buildings, [&](Unit& other) {
                if (AreFoes(unit, other))
                    DealDamage(&unit, other,
                               {.amount = state.absorbedDamage,
                                .type = SkillDamageType::Magic,
                                .skill = state.skill});
            });
    }
    if (!unit.IsHero()) return;
    for (SkillSlot& slot : unit.own->skills) {
        // At most one charge returns per call. SetCharges then starts the clock for the next.
        if (slot.level && slot.charges < slot.skill->charges && frame_ >= slot.nextChargeFrame)
            SetCharges(unit, slot, slot.charges + 1);
    }
}
}   // namespace Combat
