#include "battleserver/battle.h"
#include <algorithm>

// Players' commands, and how their heroes carry them out.
namespace Combat {
namespace {
constexpr int levels = 18;
constexpr int patience = second;   // how long a skill waits if the hero is busy or still too far away
}   // namespace

const SkillSlot* Battle::FindSkill(const Unit& hero, int id) {
    if (!hero.own) return nullptr;
    const auto slot = std::ranges::find_if(hero.own->skills, [&](const SkillSlot& each) {
        return each.skill->id == id || std::ranges::count(each.skill->levelIds, id);
    });
    return slot == hero.own->skills.end() ? nullptr : &*slot;
}

bool Battle::IsReplaced(const Unit& hero, const SkillSlot& slot) {
    return std::ranges::any_of(hero.own->skills, [&](const SkillSlot& other) {
        return &other != &slot && other.skill->slot == slot.skill->slot && other.level &&
               other.skill->form == "enhanced";
    });
}

void Battle::GrantFavour(Unit& hero, const Command& wish) {
    HeroPart& own = *hero.own;
    int much = int(wish.item);
    const EffectKind boon = much == 1 ? EffectKind::redlegs : EffectKind::barnacle;
    const auto share = [&](int all) {
        return std::clamp(all * std::int64_t(much) / 100, std::int64_t(1), std::int64_t(all));
    };
    switch (Favour(wish.id)) {
    case Favour::Money: return Earn(hero, much - own.gold, 0);
    case Favour::UpLevel:
        for (int next; much-- > 0 && (next = NextLevel(hero.level));) Earn(hero, 0, next - own.experience);
        return;
    case Favour::Life:
        if (hero.IsAlive())
            hero.life = int(share(hero.now.life));
        else
            hero.returns = frame_;   // revives at once
        return;
    case Favour::Mana:
        if (hero.IsAlive() && hero.now.mana) hero.mana = int(share(hero.now.mana));
        return;
    case Favour::God: own.god = much; return;
    case Favour::NoCooldown: own.tireless = much; [[fallthrough]];
    case Favour::ClearCooldown:
        for (SkillSlot& slot : own.skills) {
            if (slot.level && slot.charges < slot.skill->charges) SetCharges(hero, slot, slot.skill->charges);
            if (slot.ready <= frame_) continue;
            slot.ready = frame_;
            audience_.OnCooldown(hero, slot.CurrentId(), 0);
        }
        return;
    case Favour::Win: return GiveUp(1 - hero.camp);
    case Favour::Lose: return GiveUp(hero.camp);
    case Favour::FirstLevel:
        for (SkillSlot& slot : own.skills)
            if (slot.skill->slot && slot.level) {
                audience_.OnSkillRemoved(hero, slot);
                slot.level = 0;
            }
        hero.level = own.points = 1;
        own.experience = 0;
        return UpdateNumbers(hero);
    case Favour::Boon: return void(AddState(hero, boon, much == 1 ? 10 : 15, 120'000, hero, 0));
    case Favour::NoBoon: return EndStates(hero, boon);
    case Favour::HoldWaves: wavesHeld_ = much; return;
    case Favour::ClearWaves:
        for (auto& [id, unit] : units_)
            if (unit.Is(EROLE_SOLIDER)) unit.until = frame_ + 1;
        return;
    case Favour::RefreshWild:
        for (Den& den : dens_) {
            const bool small = den.row->roleType == EROLE_SMALL_BOSS, great = den.row->roleType == EROLE_BOSS;
            if (den.next && (much == 3 ? small : much == 4 ? great : !small && !great)) den.next = frame_;
        }
        return;
    case Favour::Travel:
        if (hero.IsAlive()) Teleport(hero, wish.place);
        return;
    }
}

void Battle::Obey(const Command& command) {
    Unit* const unit = Get(command.unit);
    if (!unit || !unit->own) return;
    HeroPart& own = *unit->own;
    switch (command.kind) {
    case Command::Learn: return Learn(*unit, command.id);
    case Command::Enhance: return Enhance(*unit, command.id);
    case Command::Buy: return Buy(*unit, command.id);
    case Command::Sell: return Sell(*unit, command.item);
    case Command::Undo: return UndoPurchase(*unit);
    case Command::Favour: return GrantFavour(*unit, command);
    case Command::Lead:
        own.computer = command.id;
        own.spendsFrom = frame_ > second ? frame_ + 10 * second : 0;   // maybe just a bad connection
        own.goesHome = false;
        break;
    default: break;
    }
    // A hero whose player holds a direction walks that way as soon as it can; if it is then sent somewhere,
    // it goes there first (see Move). `turns`: the player only changes the direction.
    const bool turns = command.kind == Command::Steer && own.steered, sent = IsSent(*unit);
    if (command.kind == Command::Steer) own.steer = command.face;
    if (command.kind == Command::Steer || command.kind == Command::Hold || command.kind == Command::Lead)
        own.steered = command.kind == Command::Steer;
    if (!unit->IsAlive() || (command.kind == Command::Hold && sent)) return;
    const bool longCast =
        unit->action.Runs() && unit->action.skill && !unit->action.hit && unit->action.skill->castMs > 1000;
    // A player who keeps steering or striking still wants the skill they have just chosen.
    const bool casts = unit->order.kind == Order::Cast && frame_ - unit->order.given < patience;
    if (command.kind == Command::Attack || command.kind == Command::Cast)
        UpdateChase(*unit, command.target);
    else if (command.kind != Command::Use)
        own.chase.wished = -1000;
    switch (command.kind) {
    case Command::Steer:
        if (longCast || (unit->action.hit && !(turns && unit->action.Channels()))) Interrupt(*unit);
        if (!casts) unit->order = {};
        unit->way.clear();
        return;
    case Command::Lead:
    case Command::Hold:
        if (!casts) unit->order = {};
        return Stop(*unit);
    case Command::GoTo:
        if (longCast || unit->action.Channels()) Interrupt(*unit);
        // Moves the destination off obstacles.
        unit->order = {Order::GoTo, FreePlace(command.place, map_, obstacles_)};
        return;
    case Command::Attack:
        if (longCast) Interrupt(*unit);
        if (!casts) unit->order = {Order::Attack, {}, command.target};
        return;
    case Command::Cast:
        unit->order = {Order::Cast, command.place, command.target, command.id, frame_};
        return;
    case Command::Use: return UseItem(*unit, command);
    default: return;
    }
}

// While the attack key is held, the command is repeated: all of that is one chase. A new one begins after the
// player has steered, or released the key for a moment.
void Battle::UpdateChase(Unit& unit, Id target) {
    constexpr int pause = 12, atLeast = 6000, more = 3000;   // frames; mm
    Chase& chase = unit.own->chase;
    if (const Unit* const aim = Get(target); aim && frame_ - chase.wished > pause) {
        chase.from = unit.mover.at;
        chase.far = std::max(Distance(chase.from, aim->mover.at) + more, atLeast);
    }
    chase.wished = frame_;
}
bool Battle::CanChase(const Unit& unit, const Unit& target, int range) const {
    return unit.Reaches(target, range) || Distance(unit.mover.at, unit.own->chase.from) < unit.own->chase.far;
}

const Unit* Battle::TauntedBy(const Unit& unit) const {
    const auto taunt = std::ranges::find(unit.states, EffectKind::taunt, &State::kind);
    const Unit* const by = taunt == unit.states.end() ? nullptr : Find(taunt->from);
    return by && by->IsAlive() ? by : nullptr;
}

void Battle::FollowOrder(Unit& unit) {
    if (!unit.own || unit.action.Runs() || unit.pushes) return;
    const Order order = unit.order;
    SkillSlot* const slot =
        order.kind == Order::Cast ? const_cast<SkillSlot*>(FindSkill(unit, order.skill)) : nullptr;
    if (!slot || !slot->skill->Frees()) {
        if (unit.Has(EffectKind::stun)) return;
        if (const Unit* const by = TauntedBy(unit)) return Fight(unit, *by);
    }
    const Unit* const target = Find(order.target);
    const bool there = target && target->CanBeHit() && Sees(unit, *target);
    switch (order.kind) {
    case Order::GoTo:
        WalkTo(unit, order.place, 300);
        if (unit.way.empty()) unit.order = {};
        return;
    case Order::Attack:
        if (!there || !AreFoes(unit, *target) ||
            (!unit.own->steered && !CanChase(unit, *target, unit.Range()))) {
            unit.order = {};
            return Stop(unit);
        }
        if (!unit.own->steered) return Fight(unit, *target);
        // One blow in passing, if possible.
        if (!unit.Reaches(*target, unit.Range()) || Strike(unit, *target)) unit.order = {};
        return;
    case Order::Cast: {
        if (!slot || !slot->level) {
            unit.order = {};
            return;
        }
        const bool aims = slot->skill->operation == ESOP_TARGET, late = frame_ - order.given >= patience;
        if (aims && there && !unit.Reaches(*target, slot->skill->rangeMm)) {
            const bool steered = unit.own->steered;
            if (!steered && CanChase(unit, *target, slot->skill->rangeMm))
                return WalkTo(unit, target->mover.at);
            if (steered && !late) return;
        }
        unit.order = {};
        if ((late && !aims) || !Cast(unit, *slot, order)) {   // too late: no longer wanted
            Action failed{.skill = slot->skill, .skillId = slot->CurrentId()};
            audience_.OnStage(unit, failed, SK_FAIL);
            audience_.OnCooldown(unit, slot->CurrentId(), std::max(slot->ready - frame_, 0));
        }
        return;
    }
    default: return;
    }
}

// ---- Skills

void Battle::Learn(Unit& hero, int id) {
    const SkillSlot* const asked = FindSkill(hero, id);
    if (!asked || !asked->skill->slot || hero.own->points < 1) return;
    const Skill& skill = *asked->skill;
    const std::size_t next = std::size_t(asked->level);
    const auto mustBeEnhanced = [](const SkillSlot& slot) {
        return slot.skill->form == "enhanced" && !slot.level;
    };
    if (asked->level >= skill.levels || mustBeEnhanced(*asked) || next >= skill.needsHeroLevel.size() ||
        hero.level < skill.needsHeroLevel[next])
        return;
    --hero.own->points;
    for (SkillSlot& slot : hero.own->skills) {   // all skills of the slot
        if (slot.skill->slot != skill.slot || mustBeEnhanced(slot)) continue;
        const int before = slot.level ? slot.CurrentId() : 0;
        ++slot.level;
        audience_.OnSkill(hero, slot, before);
        if (!before && slot.skill->charges) SetCharges(hero, slot, slot.skill->charges);
    }
}

// Costs a skill point; the enhanced form then replaces the normal one.
void Battle::Enhance(Unit& hero, int id) {
    const SkillSlot* const asked = FindSkill(hero, id);
    if (!asked || !asked->level || hero.own->points < 1 || hero.level < 12) return;
    for (SkillSlot& slot : hero.own->skills) {
        if (slot.skill->slot != asked->skill->slot || slot.skill->form != "enhanced" || slot.level) continue;
        --hero.own->points;
        slot.level = asked->level;
        audience_.OnEnhanced(hero, slot, *asked);
        return;
    }
}

int Battle::NextLevel(int level) const {
    const std::vector<int>& next = world_.rules.nextLevel;
    return level >= levels ? 0 : next.at(0) + next.at(1) * (level - 1);
}
}   // namespace Combat
