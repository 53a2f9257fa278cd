/*
 * Applies players' commands to their heroes. ExecuteCommand carries out purchases, learning and
 * the like at once, and hands movement, blows and skills to TakeOrder, which stores them in the
 * hero's HeroOrders. FollowOrders later works through what is stored: skills that wait come first,
 * then the current order, with CastAsOrdered and AttackAsOrdered deciding whether to act, walk,
 * wait or give up. Actions may outlast a frame, so an order stays until it is done, dropped or
 * replaced.
 */
#include "battleserver/battle.h"
#include <algorithm>

// Players' commands, and how their heroes carry them out.
namespace Combat {
namespace {
// How far the hero may follow, measured from where it stands now: 3 m more than the distance to
// the target, but at least 6 m. A target 5 m away gives 8000 mm, one 2 m away or none at all gives
// 6000.
Chase ChaseOf(const Unit& hero, const Unit* target) {
    constexpr int minDistance = 6000, extraDistance = 3000;   // mm
    const int distance = target ? Distance(hero.mover.at, target->mover.at) : 0;
    return {hero.mover.at, std::max(distance + extraDistance, minDistance)};
}

bool LeadsAway(Face direction, const Unit& hero, const Unit& enemy) {
    constexpr int quarter = 0x4000;   // of a circle
    // Faces are 16 bits for a full circle, and the cast takes the shorter way round: 0xF000 -
    // 0x1000 becomes -0x2000, an eighth of a circle. The limit below is 20480, or 112.5 degrees to
    // either side.
    const auto turn = std::int16_t(FaceOf(enemy.mover.at - hero.mover.at) - direction);
    return std::abs(turn) > quarter * 5 / 4;   // not just aside
}

bool IsBehind(const Unit& hero, const Unit& enemy) { return LeadsAway(hero.mover.face, hero, enemy); }
}   // namespace

// True if a learned enhanced skill shares the slot. The slot itself is left out, so an enhanced
// skill doesn't count as replaced by itself.
bool Battle::IsReplaced(const Unit& hero, const SkillSlot& slot) {
    return std::ranges::any_of(hero.own->skills, [&](const SkillSlot& other) {
        return &other != &slot && other.skill->slot == slot.skill->slot && other.level &&
               other.skill->form == SkillForm::enhanced;
    });
}

void Battle::ApplyCheat(Unit& hero, const Command& command) {
    HeroPart& own = *hero.own;
    int amount = command.amount;
    const EffectKind gift = amount == 1 ? EffectKind::redlegs : EffectKind::barnacle;
    // A percentage of all, at least 1 and at most all, so 0 percent doesn't kill and 250 percent
    // doesn't overfill. The product has 64 bits, lest it overflow. all must be at least 1, as
    // clamp needs ordered bounds; hence the test of now.mana below.
    const auto share = [&](int all) {
        return std::clamp(all * std::int64_t(amount) / 100, std::int64_t(1), std::int64_t(all));
    };
    switch (command.cheat) {
    // Earns the difference, which may be negative, so that the hero ends up with exactly this
    // amount.
    case Cheat::Money: return Earn(hero, amount - own.gold, 0);
    case Cheat::UpLevel:
        // Gives just the missing experience, level by level, and ends early at the highest level,
        // where the next step costs 0.
        for (int next; amount-- > 0 && (next = ExperienceForNextLevel(hero.level));)
            Earn(hero, 0, next - own.experience);
        return;
    case Cheat::Life:
        // A dead hero isn't healed but returns in the current frame.
        if (hero.IsAlive())
            hero.life = int(share(hero.now.life));
        else
            hero.reviveFrame = frame_;
        return;
    case Cheat::Mana:
        if (hero.IsAlive() && hero.now.mana) hero.mana = int(share(hero.now.mana));
        return;
    case Cheat::God: own.isInvulnerable = amount; return;
    // Goes on to the next case, so that cooldowns already running end as well.
    case Cheat::NoCooldown: own.hasNoCooldowns = amount; [[fallthrough]];
    case Cheat::ClearCooldown:
        for (SkillSlot& slot : own.skills) {
            if (slot.level && slot.charges < slot.skill->charges) SetCharges(hero, slot, slot.skill->charges);
            // Skills that are ready need no news; for the others, 0 frames tell the clients to end
            // the wait.
            if (slot.readyFrame <= frame_) continue;
            slot.readyFrame = frame_;
            audience_.OnCooldown(hero, slot.CurrentId(), 0);
        }
        return;
    // GiveUp takes the losing side, so a win means that the other camp gives up.
    case Cheat::Win: return GiveUp(1 - hero.camp);
    case Cheat::Lose: return GiveUp(hero.camp);
    case Cheat::ResetLevel:
        for (SkillSlot& slot : own.skills)
            if (slot.skill->slot && slot.level) {
                // Comes before the level is reset, because the id told to the clients depends on
                // it.
                audience_.OnSkillRemoved(hero, slot);
                slot.level = 0;
                slot.readyFrame = frame_;   // clients take it for a new one
            }
        hero.level = own.points = 1;
        own.experience = 0;
        return UpdateAttributes(hero);
    case Cheat::AddBuff: return rewards_.AddGift(hero, gift, hero);
    case Cheat::RemoveBuff: return EndStates(hero, gift);
    case Cheat::HoldWaves: wavesHeld_ = amount; return;
    case Cheat::ClearWaves:
        // The soldiers expire in the next frame instead of being erased here, which leaves units_
        // unchanged during the loop.
        for (auto& [id, unit] : units_)
            if (unit.Is(EROLE_SOLIDER)) unit.expireFrame = frame_ + 1;
        return;
    case Cheat::RespawnWild:
        for (Den& den : dens_) {
            const bool isSmallBoss = den.row->type == EROLE_SMALL_BOSS,
                       isBigBoss = den.row->type == EROLE_BOSS;
            // Only dens that are waiting (next isn't 0) are hurried. 3 selects small bosses, 4 big
            // ones, and other amounts the ordinary creatures.
            if (den.next && (amount == 3   ? isSmallBoss
                             : amount == 4 ? isBigBoss
                                           : !isSmallBoss && !isBigBoss))
                den.next = frame_;
        }
        return;
    case Cheat::Teleport:
        if (hero.IsAlive()) Teleport(hero, command.place);
        return;
    }
}

void Battle::ExecuteCommand(const Command& command) {
    Unit* const unit = Get(command.unit);
    // Commands for units that are gone or have no hero part are dropped, so the code below can
    // rely on own.
    if (!unit || !unit->own) return;
    HeroPart& own = *unit->own;
    switch (command.kind) {
    case Command::Learn: return Learn(*unit, command.skill);
    case Command::Enhance: return Enhance(*unit, command.skill);
    case Command::Buy: return Buy(*unit, command.itemType);
    case Command::Sell: return shop_.Sell(*unit, command.item);
    case Command::Undo: return shop_.Undo(*unit);
    case Command::Cheat: return ApplyCheat(*unit, command);
    case Command::Use:
        if (unit->IsAlive() && !own.orders.AreLate(frame_)) UseItem(*unit, command.item, command.place);
        return;
    case Command::SetComputerControl:
        own.playedByComputer = command.playedByComputer;
        // After the first second of the battle, the computer waits ten more before it spends
        // anything; earlier than that it may start at once.
        own.spendsFromFrame = frame_ > second ? frame_ + 10 * second : 0;   // maybe just a bad connection
        own.isRetreating = false;
        own.orders = {};
        return Stop(*unit);
    case Command::SetLineBroken: return own.orders.SetLineBroken(command.isLineBroken, frame_);
    default: return TakeOrder(*unit, command);
    }
}

void Battle::TakeOrder(Unit& hero, const Command& command) {
    HeroOrders& orders = hero.own->orders;
    // A dead hero still takes these two, so a direction pressed or released meanwhile isn't lost.
    const bool steers = command.kind == Command::Steer || command.kind == Command::Hold,
               fights = command.kind == Command::Attack || command.kind == Command::Cast;
    if (!hero.IsAlive() && !steers) return;
    // Blows and skills that a broken line has held back would surprise the player: the enemy has moved on.
    // But the player no longer wants the hero to go where they have sent it before.
    if (fights && orders.AreLate(frame_)) {
        if (orders.Current().kind != Order::GoTo) return;
        orders.ForgetOrder();
        return Stop(hero);
    }
    // Must come before the order is stored: EndsAction asks whether the hero was already being
    // steered before this command.
    if (EndsAction(hero, command)) Interrupt(hero);
    const Unit* const target = Find(command.target);
    Chase chase = ChaseOf(hero, target);
    const auto leadsAway = [&](Face direction, const Unit* unit) {
        return unit && LeadsAway(direction, hero, *unit);
    };
    switch (command.kind) {
    case Command::Steer:
        hero.way.clear();
        // Passes a test along, so that the orders can judge their own targets against the new
        // direction. A target that no longer exists counts as not left behind.
        return orders.Steer(command.face, frame_, [&](Id id) { return leadsAway(command.face, Find(id)); });
    case Command::Hold:
        if (command.letsGo)
            orders.LetGo(frame_);
        else
            orders.Stop();
        if (orders.Current().kind != Order::GoTo) Stop(hero);
        return;
    case Command::GoTo: return orders.Send({Order::GoTo, FreePlace(command.place, map_, obstacles_)});
    case Command::Attack: {
        // During a blow, the hero looks at the target, wherever it is steered.
        const Face direction = orders.Direction().value_or(hero.mover.face);
        // Notes that the player was already steering away when they ordered the blow.
        // AttackAsOrdered then doesn't take the direction for a change of mind.
        const bool isInFlight = orders.IsSteered() && leadsAway(direction, target);
        return orders.Attack({Order::Attack, {}, command.target, 0, frame_, chase, isInFlight},
                             target && target->mover.IsMoving());
    }
    case Command::Cast: {
        const SkillSlot* const slot = hero.own->FindSkill(command.skill);
        // A hero steered away from the target doesn't follow it for a skill.
        if (orders.Direction() && leadsAway(*orders.Direction(), target)) chase.maxDistance = 0;
        const Order order{Order::Cast, command.place, command.target, command.skill, frame_, chase};
        if (!slot) return;
        const Skill& skill = *slot->skill;
        const Unit* const enemy = Find(orders.Current().target);
        const Face direction = FaceOf(command.place - hero.mover.at);
        // Tells whether the skill takes the hero away from the enemy it is attacking. A dash
        // towards an enemy hero is a charge and keeps the fight going; a dash the other way leaves
        // it, and so does hiding. A target out of range other than the present one also draws the
        // hero away.
        const bool hasTarget = skill.aim == ESOP_TARGET && target,
                   charges =
                       enemy && enemy->own && (hasTarget ? target == enemy : !leadsAway(direction, enemy)),
                   leaves = skill.MovesCaster() ? !charges : enemy && skill.Has(EffectKind::hide),
                   goesToOther = hasTarget && target != enemy && !hero.Reaches(*target, skill.rangeMm);
        // A quick skill waits in a list beside the current order, while a slow one takes that
        // order's place.
        if (!skill.IsSlow()) return orders.Cast(order, leaves || goesToOther);
        if (&skill != hero.action.skill) orders.Send(order);   // else it has already begun
        return;
    }
    default: return;
    }
}

// Whether the order ends what the hero is doing. Blows and most skills always come once they have begun.
bool Battle::EndsAction(const Unit& hero, const Command& order) const {
    const Action& action = hero.action;
    switch (order.kind) {
    // A slow action ends in any case. One that has already hit ends too, unless it channels and
    // the hero was steered before: then the player is merely turning.
    case Command::Steer: {
        const bool onlyTurns = hero.own->orders.IsSteered();
        return action.IsSlow() || (action.hit && !(onlyTurns && action.Channels()));
    }
    case Command::GoTo: return action.IsSlow() || action.Channels();
    case Command::Attack: return action.IsSlow();
    case Command::Cast: {
        const SkillSlot* const slot = hero.own->FindSkill(order.skill);
        // A skill that can't be cast yet, or the one already under way, mustn't cost the hero the
        // action it has begun.
        const bool isReady = slot && slot->level && frame_ >= slot->readyFrame;
        return action.IsSlow() && isReady && slot->skill != action.skill;
    }
    default: return false;
    }
}

// Null as well if the taunt remains but the one who caused it is gone or dead, so the hero is then
// free again.
const Unit* Battle::TauntedBy(const Unit& unit) const {
    const auto taunt = std::ranges::find(unit.states, EffectKind::taunt, &State::kind);
    const Unit* const taunter = taunt == unit.states.end() ? nullptr : Find(taunt->from);
    return taunter && taunter->IsAlive() ? taunter : nullptr;
}

// Null for a target that is gone, can't be hit or is out of sight; callers treat these cases
// alike.
const Unit* Battle::FindVisible(const Unit& unit, Id id) const {
    const Unit* const target = Find(id);
    return target && target->CanBeHit() && Sees(unit, *target) ? target : nullptr;
}

// A fleeing hero doesn't step back while the player changes keys.
bool Battle::MayFlee(const Unit& hero, const Unit& enemy) const {
    return IsBehind(hero, enemy) && hero.own->orders.HasJustLetGo(frame_);
}

void Battle::FollowOrders(Unit& hero) {
    // A running action or a push comes first. The orders stay stored and are looked at again
    // later.
    if (!hero.own || hero.action.IsRunning() || hero.pushFrames) return;
    HeroOrders& orders = hero.own->orders;
    std::vector skills = orders.Skills();   // a copy, as it changes meanwhile
    // A slow skill is the current order, so it is tried after the quick ones that wait.
    if (orders.Current().kind == Order::Cast) skills.push_back(orders.Current());
    for (const Order& skill : skills)
        if (CastAsOrdered(hero, skill)) return;
    // Tested only after the skills, since some of them free the caster from a stun or taunt. A
    // taunt then overrides the orders below without erasing them.
    if (hero.Has(EffectKind::stun)) return;
    if (const Unit* const taunter = TauntedBy(hero)) return Fight(hero, *taunter);
    if (orders.Current().kind == Order::Attack) return AttackAsOrdered(hero);
    if (orders.Current().kind == Order::GoTo) {
        WalkTo(hero, orders.Current().place, goalRadiusMm);
        // An empty way after WalkTo means that there is nowhere left to go, so the order is
        // finished.
        if (hero.way.empty()) orders.ForgetOrder();
    } else if (!hero.own->playedByComputer) {
        Stop(hero);   // it may still be on its way to a skill's target
    }
}

// Returns whether the hero casts the skill, or walks to its target.
bool Battle::CastAsOrdered(Unit& hero, const Order& order) {
    HeroOrders& orders = hero.own->orders;
    SkillSlot* const slot = hero.own->FindSkill(order.skill);
    const bool isHeld = hero.Has(EffectKind::stun) || TauntedBy(hero);
    // Returns without forgetting the skill, so it may still come once the hero is free.
    if (isHeld && !(slot && slot->skill->FreesCaster())) return false;
    if (!slot || !slot->level) {
        orders.ForgetSkill(order.skill);
        return false;
    }
    const bool needsTarget = slot->skill->aim == ESOP_TARGET;
    const Unit* const target = needsTarget ? FindVisible(hero, order.target) : nullptr;
    // Following takes a targeted skill, no other movement wanted by the player, and a hero still
    // within the chase distance. Without that, the skill is wanted only while the order is fresh.
    const bool goesElsewhere = orders.IsSteered() || orders.Current().kind == Order::GoTo,
               mayFollow = needsTarget && !goesElsewhere && order.chase.Includes(hero.mover.at),
               isWanted = mayFollow || !HeroOrders::IsOld(order, frame_);
    if (target && !hero.Reaches(*target, slot->skill->rangeMm)) {
        if (mayFollow) {
            if (!MayFlee(hero, *target)) WalkTo(hero, target->mover.at);
            // True even if the hero doesn't step, so that FollowOrders leaves it at that and
            // doesn't turn to other orders.
            return true;
        }
        if (isWanted) return false;   // the target may come nearer
    }
    // Forgotten before the attempt, so a skill that fails isn't tried again in the next frame.
    orders.ForgetSkill(order.skill);
    // Another skill may have moved the hero since then. The direction stays.
    const Point moved = slot->skill->aim == ESOP_DIR ? hero.mover.at - order.chase.from : Point{};
    // For a skill with a direction, the place moves along with the hero. Ordered at (1000, 0)
    // towards (4000, 0) and cast from (1000, 2000), it aims at (4000, 2000), which is the same
    // direction.
    if (isWanted && Cast(hero, *slot, order.place + moved, order.target)) {
        orders.OnCast(order, frame_);
        return true;
    }
    Action failed{.skill = slot->skill, .skillId = slot->CurrentId()};
    audience_.OnActionStage(hero, failed, SK_FAIL);
    // Tells the player the true rest, or 0 if the skill was ready and failed for another reason.
    audience_.OnCooldown(hero, slot->CurrentId(), std::max(slot->readyFrame - frame_, 0));
    return false;
}

void Battle::AttackAsOrdered(Unit& hero) {
    HeroOrders& orders = hero.own->orders;
    // A copy, as the orders may change below.
    const Order order = orders.Current();
    const Unit* const target = FindVisible(hero, order.target);
    const bool isSteered = orders.IsSteered(),
               reaches = target && hero.Reaches(*target, hero.RangeTo(*target));
    // A hero who is steered doesn't walk to its target, but the player may be about to let go. If the target
    // is in reach, the hero waits until it can strike. But whoever has turned away since then, or has only
    // held the attack key, wants to flee without a last blow.
    const Face direction = orders.Direction().value_or(hero.mover.face);
    const bool flees = target && LeadsAway(direction, hero, *target) && !order.isInFlight;
    // Patience counts in frames and matters only to a steered hero. With the target ahead and in
    // reach, an order 20 frames old may still strike; for one who flees it has lapsed at 8, and
    // out of reach at 4.
    const int age = frame_ - order.givenFrame, patience = !reaches ? 4 : flees ? 8 : 30;
    const bool mayStrike = isSteered ? age < patience : reaches || order.chase.Includes(hero.mover.at);
    if (!target || !AreFoes(hero, *target) || !mayStrike) {
        orders.ForgetOrder();
        return Stop(hero);
    }
    // A steered hero strikes from where it is or waits; one who isn't may also walk to the target.
    if (isSteered && reaches)
        Strike(hero, *target);
    else if (!isSteered && (reaches || !MayFlee(hero, *target)))
        Fight(hero, *target);
    // The orders hear of a blow only if one has really begun, as both calls above may end without
    // one.
    if (hero.action.IsRunning()) orders.OnBlow();
}

// ---- Skills

void Battle::Learn(Unit& hero, int id) {
    const SkillSlot* const requested = hero.own->FindSkill(id);
    if (!requested || !requested->skill->slot || hero.own->points < 1) return;
    const Skill& skill = *requested->skill;
    // The present level is also the index of the next one's requirement: level 0 looks at
    // needsHeroLevel[0].
    const std::size_t next = requested->level;
    // An enhanced skill can't be learned with an ordinary point until Enhance has given it a
    // level.
    const auto mustBeEnhanced = [](const SkillSlot& slot) {
        return slot.skill->form == SkillForm::enhanced && !slot.level;
    };
    if (requested->level >= skill.levels || mustBeEnhanced(*requested) ||
        next >= skill.needsHeroLevel.size() || hero.level < skill.needsHeroLevel[next])
        return;
    --hero.own->points;
    // One point raises the plain skill and its learned enhanced form together, which keeps their
    // levels equal.
    for (SkillSlot& slot : hero.own->skills) {   // all skills of the slot
        if (slot.skill->slot != skill.slot || mustBeEnhanced(slot)) continue;
        // Taken before the level rises, because the id changes with it; 0 marks a skill that is
        // new.
        const int previousId = slot.level ? slot.CurrentId() : 0;
        ++slot.level;
        audience_.OnSkillLearned(hero, slot, previousId);
        if (!previousId && slot.skill->charges) SetCharges(hero, slot, slot.skill->charges);
    }
}

// Costs a skill point; the enhanced form then replaces the normal one.
void Battle::Enhance(Unit& hero, int id) {
    const SkillSlot* const requested = hero.own->FindSkill(id);
    if (!requested || !requested->level || hero.own->points < 1 ||
        hero.level < content_.rules.heroes.enhanceLevel)
        return;
    for (SkillSlot& slot : hero.own->skills) {
        if (slot.skill->slot != requested->skill->slot || slot.skill->form != SkillForm::enhanced ||
            slot.level)
            continue;
        // Spent only once an unlearned enhanced form has been found, so a skill without one costs
        // nothing. The new form starts at the level already reached.
        --hero.own->points;
        slot.level = requested->level;
        audience_.OnSkillEnhanced(hero, slot, *requested);
        return;
    }
}

int Battle::ExperienceForNextLevel(int level) const {
    const Rules::Heroes& rules = content_.rules.heroes;
    // Grows evenly with the level: with values of 100 and 50, level 1 needs 100 and level 3 needs
    // 100 + 50 * 2 = 200. 0 means that there is no further level.
    return level >= rules.maxLevel ? 0 : rules.nextLevel.at(0) + rules.nextLevel.at(1) * (level - 1);
}
}   // namespace Combat
