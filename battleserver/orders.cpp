#include "battleserver/battle.h"
#include <algorithm>

// Players' commands, and how their heroes carry them out.
namespace Combat {
namespace {
constexpr int skillWaitFrames = second;   // if the hero is busy or still too far away
constexpr int blowWaitFrames = 4;    // if a steered hero is too far away: the player may be about to stop
constexpr int keyChangeFrames = 4;   // before a fleeing hero turns back: the player may just change keys
// Orders from the time of a broken line arrive within 350 ms after it is back. Later ones come from players
// who see the fight again.
constexpr int lateOrderFrames = 8;

bool IsBehind(const Unit& hero, const Unit& enemy) {
    const auto turn = std::int16_t(FaceOf(enemy.mover.at - hero.mover.at) - hero.mover.face);
    return std::abs(turn) > 0x4000;   // a quarter of a circle
}
}   // namespace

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
    const auto share = [&](int all) {
        return std::clamp(all * std::int64_t(amount) / 100, std::int64_t(1), std::int64_t(all));
    };
    switch (command.cheat) {
    case Cheat::Money: return Earn(hero, amount - own.gold, 0);
    case Cheat::UpLevel:
        for (int next; amount-- > 0 && (next = ExperienceForNextLevel(hero.level));)
            Earn(hero, 0, next - own.experience);
        return;
    case Cheat::Life:
        if (hero.IsAlive())
            hero.life = int(share(hero.now.life));
        else
            hero.reviveFrame = frame_;
        return;
    case Cheat::Mana:
        if (hero.IsAlive() && hero.now.mana) hero.mana = int(share(hero.now.mana));
        return;
    case Cheat::God: own.isInvulnerable = amount; return;
    case Cheat::NoCooldown: own.hasNoCooldowns = amount; [[fallthrough]];
    case Cheat::ClearCooldown:
        for (SkillSlot& slot : own.skills) {
            if (slot.level && slot.charges < slot.skill->charges) SetCharges(hero, slot, slot.skill->charges);
            if (slot.readyFrame <= frame_) continue;
            slot.readyFrame = frame_;
            audience_.OnCooldown(hero, slot.CurrentId(), 0);
        }
        return;
    case Cheat::Win: return GiveUp(1 - hero.camp);
    case Cheat::Lose: return GiveUp(hero.camp);
    case Cheat::ResetLevel:
        for (SkillSlot& slot : own.skills)
            if (slot.skill->slot && slot.level) {
                audience_.OnSkillRemoved(hero, slot);
                slot.level = 0;
                slot.readyFrame = frame_;   // clients take it for a new one
            }
        hero.level = own.points = 1;
        own.experience = 0;
        return UpdateAttributes(hero);
    case Cheat::AddBuff: return AddGift(hero, gift, hero);
    case Cheat::RemoveBuff: return EndStates(hero, gift);
    case Cheat::HoldWaves: wavesHeld_ = amount; return;
    case Cheat::ClearWaves:
        for (auto& [id, unit] : units_)
            if (unit.Is(EROLE_SOLIDER)) unit.expireFrame = frame_ + 1;
        return;
    case Cheat::RespawnWild:
        for (Den& den : dens_) {
            const bool isSmallBoss = den.row->roleType == EROLE_SMALL_BOSS,
                       isBigBoss = den.row->roleType == EROLE_BOSS;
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
    if (!unit || !unit->own) return;
    HeroPart& own = *unit->own;
    switch (command.kind) {
    case Command::Learn: return Learn(*unit, command.skill);
    case Command::Enhance: return Enhance(*unit, command.skill);
    case Command::Buy: return Buy(*unit, command.itemType);
    case Command::Sell: return Sell(*unit, command.item);
    case Command::Undo: return UndoPurchase(*unit);
    case Command::Cheat: return ApplyCheat(*unit, command);
    case Command::SetComputerControl:
        own.playedByComputer = command.playedByComputer;
        own.spendsFromFrame = frame_ > second ? frame_ + 10 * second : 0;   // maybe just a bad connection
        own.isRetreating = false;
        own.isLineBroken = false;
        break;
    case Command::SetLineBroken:
        own.isLineBroken = command.isLineBroken;
        own.lateOrdersUntil = frame_ + lateOrderFrames;
        return;
    default: break;
    }
    // Blows and skills that a broken line has held back would surprise the player: the enemy has moved on.
    const bool isFighting =
        command.kind == Command::Attack || command.kind == Command::Cast || command.kind == Command::Use;
    if (isFighting && (own.isLineBroken || frame_ < own.lateOrdersUntil)) {
        // But the player no longer wants the hero to go where they have sent it before.
        if (command.kind == Command::Use || unit->order.kind != Order::GoTo) return;
        unit->order = {};
        return Stop(*unit);
    }
    // A hero whose player holds a direction walks that way as soon as it can; if it is then sent somewhere,
    // it goes there first (see Move).
    const bool onlyTurns = command.kind == Command::Steer && own.steered,
               letsGo = command.letsGo && own.steered, suspended = IsSteeringSuspended(*unit);
    if (command.kind == Command::Steer) own.steerFace = command.face;
    if (command.kind == Command::Steer || command.kind == Command::Hold ||
        command.kind == Command::SetComputerControl)
        own.steered = command.kind == Command::Steer;
    if (!unit->IsAlive() || (command.kind == Command::Hold && suspended)) return;
    const bool longCast = unit->action.IsRunning() && unit->action.skill && !unit->action.hit &&
                          unit->action.skill->castMs > 1000;
    // A player who keeps steering or striking still wants the skill they have just chosen.
    const bool hasPendingCast =
        unit->order.kind == Order::Cast && frame_ - unit->order.givenFrame < skillWaitFrames;
    // A player who lets go of the stick right after ordering a blow still wants that blow.
    const bool hasPendingBlow = letsGo && unit->order.kind == Order::Attack;
    if (command.kind == Command::Attack || command.kind == Command::Cast)
        UpdateChase(*unit, command);
    else if (command.kind != Command::Use)
        own.chase.lastRequestFrame = -1000;
    switch (command.kind) {
    case Command::Steer:
        if (longCast || (unit->action.hit && !(onlyTurns && unit->action.Channels()))) Interrupt(*unit);
        if (!hasPendingCast) unit->order = {};
        unit->way.clear();
        return;
    case Command::SetComputerControl:
    case Command::Hold:
        if (!hasPendingCast && !hasPendingBlow) unit->order = {};
        if (letsGo) own.letGoFrame = frame_;
        return Stop(*unit);
    case Command::GoTo:
        if (longCast || unit->action.Channels()) Interrupt(*unit);
        // Moves the destination off obstacles.
        unit->order = {Order::GoTo, FreePlace(command.place, map_, obstacles_)};
        return;
    case Command::Attack:
        if (longCast) Interrupt(*unit);
        if (!hasPendingCast) unit->order = {Order::Attack, {}, command.target, 0, frame_};
        return;
    case Command::Cast: {
        const SkillSlot* const slot = own.FindSkill(command.skill);
        const bool isReady = slot && slot->level && frame_ >= slot->readyFrame;
        if (longCast && isReady && slot->skill != unit->action.skill) Interrupt(*unit);
        unit->order = {Order::Cast, command.place, command.target, command.skill, frame_};
        return;
    }
    case Command::Use: return UseItem(*unit, command.item, command.place);
    default: return;
    }
}

// While the attack key is held, the command is repeated: all of that is one chase. A new one begins whenever
// the player steers, casts a skill, or has released the key for a moment, and when the enemy no longer flees.
void Battle::UpdateChase(Unit& unit, const Command& command) {
    constexpr int pauseFrames = 12, minDistance = 6000, extraDistance = 3000;   // mm
    const Unit* const aim = Get(command.target);
    Chase& chase = unit.own->chase;
    const bool isNew =
        command.kind == Command::Cast || unit.own->steered || frame_ - chase.lastRequestFrame > pauseFrames;
    if (aim && (isNew || !aim->mover.IsMoving())) {
        chase.from = unit.mover.at;
        chase.maxDistance = std::max(Distance(chase.from, aim->mover.at) + extraDistance, minDistance);
    }
    chase.lastRequestFrame = aim && command.kind == Command::Attack ? frame_ : -1000;
}

bool Battle::CanChase(const Unit& unit, const Unit& target, int range) const {
    return unit.Reaches(target, range) ||
           Distance(unit.mover.at, unit.own->chase.from) < unit.own->chase.maxDistance;
}

const Unit* Battle::TauntedBy(const Unit& unit) const {
    const auto taunt = std::ranges::find(unit.states, EffectKind::taunt, &State::kind);
    const Unit* const taunter = taunt == unit.states.end() ? nullptr : Find(taunt->from);
    return taunter && taunter->IsAlive() ? taunter : nullptr;
}

void Battle::FollowOrder(Unit& unit) {
    if (!unit.own || unit.action.IsRunning() || unit.pushFrames) return;
    const Order order = unit.order;
    SkillSlot* const slot = order.kind == Order::Cast ? unit.own->FindSkill(order.skill) : nullptr;
    if (!slot || !slot->skill->FreesCaster()) {
        if (unit.Has(EffectKind::stun)) return;
        if (const Unit* const taunter = TauntedBy(unit)) return Fight(unit, *taunter);
    }
    const Unit* const target = Find(order.target);
    const bool isTargetVisible = target && target->CanBeHit() && Sees(unit, *target);
    switch (order.kind) {
    case Order::GoTo:
        WalkTo(unit, order.place, goalRadiusMm);
        if (unit.way.empty()) unit.order = {};
        return;
    case Order::Attack: {
        if (!isTargetVisible || !AreFoes(unit, *target) ||
            (!unit.own->steered && !CanChase(unit, *target, unit.RangeTo(*target)))) {
            unit.order = {};
            return Stop(unit);
        }
        const bool reaches = unit.Reaches(*target, unit.RangeTo(*target));
        if (!unit.own->steered) {
            const bool mayFlee = frame_ - unit.own->letGoFrame < keyChangeFrames && IsBehind(unit, *target);
            if (reaches || !mayFlee) Fight(unit, *target);
            return;
        }
        // One blow in passing, if possible.
        if (reaches ? Strike(unit, *target) : frame_ - order.givenFrame >= blowWaitFrames) unit.order = {};
        return;
    }
    case Order::Cast: {
        if (!slot || !slot->level) {
            unit.order = {};
            return;
        }
        const bool needsTarget = slot->skill->operation == ESOP_TARGET,
                   isLate = frame_ - order.givenFrame >= skillWaitFrames;
        if (needsTarget && isTargetVisible && !unit.Reaches(*target, slot->skill->rangeMm)) {
            const bool steered = unit.own->steered;
            if (!steered && CanChase(unit, *target, slot->skill->rangeMm))
                return WalkTo(unit, target->mover.at);
            if (steered && !isLate) return;
        }
        unit.order = {};
        const bool isUnwanted = isLate && !needsTarget;
        if (isUnwanted || !Cast(unit, *slot, order.place, order.target)) {
            Action failed{.skill = slot->skill, .skillId = slot->CurrentId()};
            audience_.OnActionStage(unit, failed, SK_FAIL);
            audience_.OnCooldown(unit, slot->CurrentId(), std::max(slot->readyFrame - frame_, 0));
        }
        return;
    }
    default: return;
    }
}

// ---- Skills

void Battle::Learn(Unit& hero, int id) {
    const SkillSlot* const requested = hero.own->FindSkill(id);
    if (!requested || !requested->skill->slot || hero.own->points < 1) return;
    const Skill& skill = *requested->skill;
    const std::size_t next = requested->level;
    const auto mustBeEnhanced = [](const SkillSlot& slot) {
        return slot.skill->form == SkillForm::enhanced && !slot.level;
    };
    if (requested->level >= skill.levels || mustBeEnhanced(*requested) ||
        next >= skill.needsHeroLevel.size() || hero.level < skill.needsHeroLevel[next])
        return;
    --hero.own->points;
    for (SkillSlot& slot : hero.own->skills) {   // all skills of the slot
        if (slot.skill->slot != skill.slot || mustBeEnhanced(slot)) continue;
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
        hero.level < world_.rules.heroes.enhanceLevel)
        return;
    for (SkillSlot& slot : hero.own->skills) {
        if (slot.skill->slot != requested->skill->slot || slot.skill->form != SkillForm::enhanced ||
            slot.level)
            continue;
        --hero.own->points;
        slot.level = requested->level;
        audience_.OnSkillEnhanced(hero, slot, *requested);
        return;
    }
}

int Battle::ExperienceForNextLevel(int level) const {
    const Rules::Heroes& rules = world_.rules.heroes;
    return level >= rules.maxLevel ? 0 : rules.nextLevel.at(0) + rules.nextLevel.at(1) * (level - 1);
}
}   // namespace Combat
